/*
 * Moves the ball through its rolls, its reset and its launch, and passes its contacts on as sounds
 * and events. Physics drives the body, while rolls move and turn the visible ball, its shadow and
 * its effects. `SetAnimatedThrowSpeed` has to come before `ThrowBall`, which compares the two
 * speeds and may leave the easing to `OnFixedUpdate`. `ResetBall` ends that easing and clears the
 * launch.
 */
#include "lane/Ball.h"

#include <array>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/constants/Lane.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/scene/Layers.h"
#include "foundation/Logger.h"
#include "lane/PhysicHelper.h"
#include "model/match/Constants.h"

namespace Gameplay {

using Engine::Ease;
using Engine::Quaternion;
using Engine::Vector3;

void Ball::OnCreated()
{
    _body->SetMaxDepenetrationVelocity(UNLIMITED_VELOCITY);
    _body->SetMaxAngularVelocity(UNLIMITED_VELOCITY);
    // The names are looked up once here, so that `OnContact` compares plain numbers.
    _pinLayer = Engine::LayerNumber(Game::Constants::PIN_LAYER_NAME);
    _trackLayer = Engine::LayerNumber(Game::Constants::TRACK_LAYER_NAME);
    _gutterLayer = Engine::LayerNumber(Game::Constants::GUTTER_LAYER_NAME);
    HideBall();
}

// --- Look

void Ball::SetupVisual(std::string_view id)
{
    // Without `Init`, or with an unknown id, the ball keeps the look it had.
    if (const auto* data = _entityTemplatesHolder ? _entityTemplatesHolder->GetVisualBallData(id) : nullptr)
        _ballVisualBehaviour->Setup(*data);
    else
        Logger::Global().LogWarning("Nobody knows how the ball {0} looks", id);
}

void Ball::ShowBall()
{
    _ballRender->Show();
    _shadow->SetActive(true);
}

// Switches the effects off too; `ShowBall` does not bring them back.
void Ball::HideBall()
{
    _ballRender->Hide();
    _shadow->SetActive(false);
    SwitchCritFX(false);
    SwitchBallBlasterFX(false);
}

void Ball::Roll(bool isOut)
{
    // Both rolls move the same objects and share `_prevRollProgress`, so one still running is
    // finished first.
    for (const auto& running : {_rollOutSequence, _rollInSequence})
        if (running && running->IsPlaying())
            running->Complete();

    constexpr float SECONDS = 0.45f;
    constexpr float DISTANCE = 1.3f; ///< The distance behind the ball's place.
    constexpr float TURN = 720.0f;
    const Ease ease = isOut ? Ease::OutBack : Ease::InBack;
    const auto timeline = Engine::Timeline::Make();
    for (Engine::SceneObject* object : {&RotatedRoot(), _shadow.Get(), _objCritFX.Get(), _objBallBlasterFX.Get()}) {
        // Rolling out starts at -1.3 and ends at 0, but the blaster effect comes from +1.3.
        // Rolling in takes all four from 0 to -1.3.
        const float start = !isOut ? 0.0f : object == _objBallBlasterFX.Get() ? DISTANCE : -DISTANCE;
        object->SetLocalPosition({0.0f, 0.0f, start});
        timeline->Insert(0.0f, LocalMoveZTo(*object, isOut ? 0.0f : -DISTANCE, SECONDS)->SetEase(ease));
    }
    timeline->SetOwner(*this);
    // The turn follows the same ease as the movement, so the ball also turns back where the ease
    // overshoots.
    timeline->OnUpdated(
        [this, ease, isOut](float share) { TurnRollingBall(Evaluate(ease, share), isOut ? TURN : -TURN); });
    timeline->OnCompleted([this, isOut] {
        // Otherwise the next roll would measure its first step from the end of this one and jump
        // by about two full turns.
        _prevRollProgress = NO_PROGRESS;
        OnRollAnimationEnded.Raise(isOut);
    });
    (isOut ? _rollOutSequence : _rollInSequence) = timeline;
}

void Ball::TurnRollingBall(float progress, float degrees)
{
    // The first update only notes where the roll starts. After that the difference counts: from
    // 0.25 to 0.5 of 720 degrees is a turn of 180. Multiplying from the left turns about the
    // parent's axis, whatever the ball's own tilt.
    if (_prevRollProgress != NO_PROGRESS) {
        const float turned = (progress - _prevRollProgress) * degrees;
        RotatedRoot().SetLocalRotation(Quaternion::FromAxis(Vector3::RIGHT, turned) * RotatedRoot().LocalRotation());
    }
    _prevRollProgress = progress;
}

// --- Throw

void Ball::ResetBall()
{
    _fitSpeed = false;
    _throwForce = Vector3::ZERO;
    _body->SetVelocity(Vector3::ZERO);
    _body->SetAngularVelocity(Vector3::ZERO);
    // The ball is switched off while it is moved, so that nobody on the way feels it.
    Engine::SceneObject& object = *_body->Owner();
    object.SetActive(false);
    object.SetPosition(Game::Constants::BallPosition);
    object.SetRotation({});
    object.SetActive(true);
    // Only the visible ball gets the random tilt; the body's rotation stays cleared.
    RotatedRoot().SetRotation(Quaternion::FromEuler({0.0f, 90.0f, Engine::Random::Shared().Range(20.0f, 27.0f)}));
    SwitchFreeze(false);
    _soundHolder->ResetState();
}

void Ball::PutOnStart()
{
    // The reset puts the ball in the middle, so the step aside has to follow it.
    ResetBall();
    Owner()->SetPosition(Game::Constants::BallPosition
                         + Vector3::RIGHT * Shared::Messages::Constants::THROW_START_ASIDE);
}

void Ball::SwitchForAim(bool isForAim)
{
    // The strong drag brakes the body while aiming; a launch needs it back at 0.
    constexpr float HELD = 100.0f;
    _body->SetDrag(isForAim ? HELD : 0.0f);
}

void Ball::ThrowBall(Vector3 force, Vector3 torque)
{
    _throwForce = force;
    _body->AddForce(force, Engine::ForceMode::VelocityChange);
    _body->AddTorque(torque, Engine::ForceMode::VelocityChange);
    // An arm faster than the launch would make the ball seem to brake, so one speed is eased into the other.
    if (_throwSpeed > force.Length()) {
        // Starts at 1, so the first physics step already counts as one of the `count` steps.
        _time = 1.0f;
        _fitSpeed = true;
    }
}

void Ball::OnFixedUpdate()
{
    if (!_fitSpeed)
        return;
    const float share = Evaluate(Ease::OutCubic, Engine::Clamp01(_time / count));
    _time += 1.0f;
    if (share >= 1.0f) {
        _fitSpeed = false;
        return;
    }
    const Vector3 velocity = _body->Velocity();
    const float speed = velocity.Length();
    // The push shrinks with each step and leaves the velocity alone. With an arm at 9, a launch at
    // 7, `count` at 5 and steps of 0.02 s, the first share is 0.488, so the ball moves 0.512 * 2 *
    // 0.02, about 0.02 m, further. The fifth step reaches 1 and ends the easing.
    const float ahead = (1.0f - share) * (_throwSpeed - speed) * Engine::Clock::FixedDeltaTime();
    // Height is left out, so the push neither lifts nor sinks the ball.
    const Vector3 way = Vector3(velocity.x, 0.0f, velocity.z).Normalized();
    _body->MoveTo(Owner()->Position() + way * ahead, _body->Rotation());
}

void Ball::OnContact(const Engine::Contact& contact)
{
    const int layer = contact.Object->Layer;
    // The sound starts before the event, so a listener that stops the sounds has the last word.
    if (layer == _pinLayer && !OnCollisionWithPin.Empty()) {
        _soundHolder->OnBallHitPin(contact);
        OnCollisionWithPin.Raise(contact);
    }
    if (layer == _trackLayer && !OnCollisionWithTrack.Empty()) {
        _soundHolder->OnBallHitTrack();
        OnCollisionWithTrack.Raise();
    }
    if (layer == _gutterLayer && !OnCollisionWithGutter.Empty()) {
        _soundHolder->OnBallHitGutter();
        OnCollisionWithGutter.Raise();
    }
}

Replayer::ReplayObject Ball::ToReplayObject(Replayer::ReplayObjectType type) const
{
    return {type, *Owner(), *_body->Owner()};
}

} // namespace Gameplay
