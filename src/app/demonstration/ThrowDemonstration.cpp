/*
 * Lets a player pull the ball back, release it and see how many pins fell. OnUpdate turns the
 * pointer into a pull, Aim shows it, and Throw sets the ball rolling and starts WatchThrow, which
 * adds a result and calls Restart. The flags _isAiming and _isRolling keep these phases apart.
 * OnStart must first record where ball and pins stand, since Restart puts them back there.
 */
#include "app/demonstration/ThrowDemonstration.h"

#include <algorithm>
#include <ranges>

#include "engine/base/Format.h"
#include "engine/ui/Input.h"

using namespace Engine;

namespace {

constexpr float GRIP_METRES = 0.35f;   ///< around the ball where it can be taken
constexpr float LONGEST_PULL = 0.7f;   ///< metres; that is full power
constexpr float SHORTEST_PULL = 0.08f; ///< less lets the ball lie
constexpr float MAX_SIDEWAYS = 0.05f;  ///< metres a metre down the lane
constexpr float SIDE_SHARE = 0.25f;    ///< of a pull to the side: the lane is long, and the hand is not so steady
constexpr float SLOWEST = 5.0f;        ///< m/s
constexpr float FASTEST = 11.0f;
constexpr float LINE_HEIGHT = 0.01f;   ///< metres above the lane
constexpr float LONGEST_THROW = 7.0f;  ///< seconds
constexpr float LANE_END = 19.0f;
constexpr float UPRIGHT_DEGREES = 5.0f;
constexpr float SUNK_METRES = 0.05f;   ///< below the lane: a pin in the gutter has fallen, however it stands

const Color WEAK = Color::FromBytes(34, 211, 245), STRONG = Color::FromBytes(240, 56, 158);

} // namespace

void ThrowDemonstration::OnStart()
{
    _start = _ball->Owner()->Position();
    // Despite its name, _standing holds each pin with its first spot, also after it has fallen.
    for (RigidBody* pin : _pins->AllOnDescendants<RigidBody>())
        _standing.push_back({pin, pin->Owner()->LocalPosition()});
    Restart();
}

void ThrowDemonstration::OnEnabled() { _restart->Clicked.Add({*this, &ThrowDemonstration::Restart}); }

void ThrowDemonstration::OnDisabled()
{
    if (_restart)
        _restart->Clicked.Remove({*this, &ThrowDemonstration::Restart});
}

void ThrowDemonstration::Restart()
{
    // The button can come in the middle of a throw. A WatchThrow left running would add a result
    // and restart once more later.
    StopRoutines();
    _isRolling = _isAiming = false;
    _ball->SetKinematic(true);
    _ball->Owner()->SetPosition(_start);
    _ball->Owner()->SetRotation({});
    for (const Pin& pin : _standing) {
        // Off and on again it is a new body, at rest.
        pin.Body->Owner()->SetActive(false);
        pin.Body->SetVelocity({});
        pin.Body->SetAngularVelocity({});
        pin.Body->Owner()->SetLocalPosition(pin.Spot);
        pin.Body->Owner()->SetLocalRotation({});
        pin.Body->Owner()->SetActive(true);
    }
    _aim->SetPositions({});
    _power->SetFillAmount(0.0f);
}

std::optional<Vector3> ThrowDemonstration::FloorAt(Vector2 screenPoint) const
{
    const Ray ray = _camera->ScreenPointToRay(screenPoint);
    // The plane lies at the height of the ball's start, not on the lane, so the pull has no
    // vertical part. A ray that misses it gives nothing.
    const std::optional<float> distance = Plane(Vector3::UP, _start).Hit(ray);
    return distance ? std::optional(ray.At(*distance)) : std::nullopt;
}

void ThrowDemonstration::OnUpdate()
{
    if (_isRolling || Input::Pointers().empty())
        return;
    const Finger pointer = Input::Pointers().front();
    const std::optional<Vector3> place = FloorAt(pointer.Position);
    if (!place)
        return;
    // Decided only when the touch begins: a finger that slides onto the ball later does not take
    // it.
    if (pointer.Began)
        _isAiming = (*place - _start).Length() < GRIP_METRES;
    if (!_isAiming)
        return;
    Aim(*place);
    if (!pointer.Ended)
        return;
    _isAiming = false;
    // A pull of 0.35 m gives power 0.5 and thus 8 m/s. One that is too short, or a cancelled
    // touch, puts everything back.
    if (_pull.Length() > SHORTEST_PULL && !pointer.Cancelled)
        Throw(Sideways(), _pull.Length() / LONGEST_PULL);
    else
        Restart();
}

void ThrowDemonstration::Aim(Vector3 pointer)
{
    _hint->SetActive(false);
    _pull = pointer - _start;
    // Pulling towards the pins counts as no pull in that direction. Afterwards the length is cut:
    // 1 m straight back becomes 0.7 m, which is power 1.
    _pull.z = std::min(_pull.z, 0.0f);
    _pull = _pull.Normalized() * std::min(_pull.Length(), LONGEST_PULL);
    const float power = _pull.Length() / LONGEST_PULL;
    const Color color = Lerp(WEAK, STRONG, power);
    _power->SetFillAmount(power);
    _power->SetColor(color);
    // The ball follows the hand by only 0.4 of the pull, so 0.28 m at most.
    const Vector3 ball = _start + _pull * 0.4f;
    _ball->Owner()->SetPosition(ball);

    std::vector<Vector3> line;
    // The line starts just before the ball and ends 1 m ahead of it at no power, 6 m at full
    // power.
    for (const float distance : {0.15f, 1.0f + 5.0f * power})
        line.push_back({ball.x + Sideways() * distance, LINE_HEIGHT, ball.z + distance});
    _aim->SetPositions(std::move(line));
    _aim->SetColors(color, color.WithAlpha(0.0f));
}

float ThrowDemonstration::Sideways() const
{
    // The throw goes against the pull: 0.04 m to the right and 0.4 m back give -0.04 / 0.4 * 0.25
    // = -0.025, a little to the left. The lower bound of the divisor prevents a division by zero.
    return std::clamp(-_pull.x / std::max(-_pull.z, SHORTEST_PULL) * SIDE_SHARE, -MAX_SIDEWAYS, MAX_SIDEWAYS);
}

void ThrowDemonstration::Throw(float sideways, float power)
{
    // Normalized, so that a slanted throw is no faster than a straight one.
    const Vector3 way = Vector3(sideways, 0.0f, 1.0f).Normalized();
    _isRolling = true;
    _aim->SetPositions({});
    _ball->SetKinematic(false);
    _ball->AddForce(way * Lerp(SLOWEST, FASTEST, power), ForceMode::VelocityChange);
    StartRoutine(WatchThrow());
}

Routine ThrowDemonstration::WatchThrow()
{
    constexpr float LOOK_SECONDS = 0.25f;
    // Looks up to 28 times, every quarter of a second, so a ball that gets stuck ends the throw as
    // well.
    for (float seconds = 0.0f; seconds < LONGEST_THROW; seconds += LOOK_SECONDS) {
        if (_ball->Owner()->Position().z > LANE_END)
            break;
        co_await Seconds{LOOK_SECONDS};
    }
    co_await Seconds{2.0f}; // for pins that still make up their minds
    AddResult();
    co_await Seconds{1.0f};
    Restart();
}

int ThrowDemonstration::FallenPins() const
{
    return static_cast<int>(std::ranges::count_if(_standing, [](const Pin& pin) {
        const SceneObject& object = *pin.Body->Owner();
        return Angle(object.Up(), Vector3::UP) > UPRIGHT_DEGREES || object.LocalPosition().y < -SUNK_METRES;
    }));
}

void ThrowDemonstration::AddResult()
{
    const int fallen = FallenPins();
    // A strike means that no recorded pin is left, however many the scene has.
    const bool isStrike = fallen == static_cast<int>(_standing.size());
    Label& row = Instantiate(*_row, _row->Owner()->Parent());
    row.SetText(Format(isStrike ? "<b>{0}.</b>  <color=#FFD166><b>STRIKE!</b></color>" : "<b>{0}.</b>  {1} pins",
                       ++_throws, fallen));
    row.Owner()->MakeFirstSibling();
    // The template is hidden after the first result, and later copies of it would start hidden
    // too.
    row.Owner()->SetActive(true);
    _row->Owner()->SetActive(false); // it only says that there was no throw yet
    _list->GoToTop();
}
