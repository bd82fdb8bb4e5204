/*
 * Lights up one control, locks out the rest of the screen, and separately draws the bent path of a
 * thrown ball. The light keeps its state between layout passes: each pass measures the control
 * anew, closes the light in on it, then shows the words and later unlocks the tap. Until then the
 * light itself takes the touches; afterwards a blocker on the same area takes them and hands a tap
 * on to what lies beneath. The spin line shares nothing with the light and rebuilds its mesh when
 * its step changes.
 */
#include "tutorial/TutorialRectMask.h"

#include <algorithm>
#include <array>

#include "engine/base/Clock.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiTweens.h"
#include "ui/windows/BaseView.h"

using Engine::Clamp01;
using Engine::Lerp;
using Engine::Rect;
using Engine::Rectangle;
using Engine::Vector2;

namespace Tutorial {

// --- The one control

void TutorialRectBlocker::OnPointerClick(Engine::PointerEvent& event)
{
    // The hit that follows the blocker's own entry is what it covers at this point. The event is
    // used up before the early returns, so a tap that finds no control is swallowed too.
    const std::vector<Engine::PointerHit> hits = Engine::HitsAt(event.Position);
    const auto own = std::ranges::find(hits, Owner(), &Engine::PointerHit::Object);
    event.Use();
    if (own == hits.end() || own + 1 == hits.end())
        return;
    Engine::SceneObject* control = Engine::FindListener<Engine::IPointerClick>((own + 1)->Object);
    if (!control)
        return;
    // The control gets the whole tap, as a button counts only the finger that has pressed it.
    Engine::SendTo(*control, &Engine::IPointerDown::OnPointerDown, event);
    Engine::SendTo(*control, &Engine::IPointerUp::OnPointerUp, event);
    Engine::SendTo(*control, &Engine::IPointerClick::OnPointerClick, event);
    OnTapped.Raise(*control);
}

// --- The light

namespace {

constexpr float SHOW_ANIMATION_DURATION = 0.5f;
/// The margin of the light around a control, whose badge or clock stands over its edge.
constexpr float MARGIN = 16.0f;
constexpr float TOOLTIP_DISTANCE = 50.0f;
constexpr float HAND_OUTSIDE = 0.75f; ///< This share of the hand lies outside of the control.
constexpr float FRAMES_REACH = 35.0f; ///< How far the last frame reaches beyond the light.
constexpr float FRAME_SECONDS = 0.35f;
constexpr float FRAME_DELAY = 0.1f;

/// Anchors a rectangle in the middle of its parent, like everything that follows the light.
void PlaceAt(Rectangle& rectangle, Vector2 center)
{
    rectangle.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rectangle.SetAnchoredPosition(center);
}

} // namespace

void TutorialRectMask::OnCreated()
{
    _objTargetBlocker->OnTapped.Add({*this, &TutorialRectMask::OnTapped});
    for (const auto& button : _buttons)
        button->Clicked.Add({*this, &TutorialRectMask::PlayFrameSelection});
    SwitchAll(false);
}

// Hand, blocker, tooltip and frames go off in either case, as they come on later, when the light
// has closed in or the control unlocks.
void TutorialRectMask::SwitchAll(bool isShown)
{
    for (const auto& shadow : {_topShadow, _bottomShadow, _leftShadow, _rightShadow})
        shadow->Owner()->SetActive(isShown);
    _imgMask->Owner()->SetActive(isShown);
    _objPressHand->Owner()->SetActive(false);
    _objTargetBlocker->Owner()->SetActive(false);
    _objTooltipRoot->Owner()->SetActive(false);
    _objFrameSelection->Owner()->SetActive(false);
}

// Dropping the target stops the placing in later layout passes. A tap already noted survives, so
// IsTapped can still be asked until the next light starts.
void TutorialRectMask::Hide()
{
    _target = {};
    SwitchAll(false);
}

void TutorialRectMask::BlockInputs()
{
    Hide();
    _imgMask->Owner()->SetActive(true);
    _imgMask->SetTakesHits(true);
    // With the whole area lit, the light catches touches everywhere, while the shadows stay off.
    PlaceLight(Rectangle::Of(*Owner()).Area());
}

void TutorialRectMask::RunShowAnimation(std::string_view tooltipMessage, TooltipPosition position, Rectangle& target,
                                        bool showHand, float unlockDelay)
{
    _target = target;
    _tooltipPosition = position;
    _showHand = showHand;
    _unlockDelay = unlockDelay;
    _showTime = 0.0f;
    _isShowAnimationEnded = _isUnlocked = _isTapped = false;
    _lblTooltip->SetText(tooltipMessage);
    SwitchAll(true);
    // An earlier unlock has switched this off, so each new light has to take the touches again.
    _imgMask->SetTakesHits(true);
    PlaceLight(Rectangle::Of(*Owner()).Area());
}

void TutorialRectMask::UpdateTooltip(std::string_view tooltipMessage)
{
    _lblTooltip->SetText(tooltipMessage);
    _objTooltipRoot->Owner()->SetActive(!tooltipMessage.empty());
}

/// Follows the control, which may move: a page glides to its rest, a list is scrolled.
void TutorialRectMask::OnAfterLayout()
{
    const Rect whole = Rectangle::Of(*Owner()).Area();
    const Rect target = _target ? TargetArea() : Rect();
    // Time counts while the light is on and its control is absent, inactive, off the screen or
    // covered. A single pass with the control in reach starts it from zero, so the closing-in and
    // the unlock delay don't count by themselves.
    const bool isLocked = _imgMask->Owner()->IsActive()
        && !(_target && _target->Owner()->IsActive() && whole.Contains(target.Center()) && !IsCovered());
    _lockedTime = isLocked ? _lockedTime + Engine::Clock::DeltaTime() : 0.0f;
    if (!_target)
        return;
    // Halfway, at 0.25 seconds, a screen from -500 to 500 and a control from 100 to 300 give a
    // light from -200 to 400. Time is added at the end of the pass, so the first pass lights the
    // whole screen.
    const float share = Clamp01(_showTime / SHOW_ANIMATION_DURATION);
    const Vector2 corner = Lerp(whole.Min(), target.Min(), share);
    PlaceLight({corner.x, corner.y, std::lerp(whole.width, target.width, share),
                std::lerp(whole.height, target.height, share)});
    if (share >= 1.0f) {
        // The exchange runs this once per light, and sets the flag first because
        // PlayFrameSelection returns early without it.
        if (!std::exchange(_isShowAnimationEnded, true)) {
            _objTooltipRoot->Owner()->SetActive(!_lblTooltip->Text().empty());
            PlayFrameSelection();
        }
        PlaceTooltip(target);
        if (!_isUnlocked && _showTime >= SHOW_ANIMATION_DURATION + _unlockDelay)
            Unlock();
        if (_isUnlocked)
            PlaceHand(target);
    }
    _showTime += Engine::Clock::DeltaTime();
}

void TutorialRectMask::OnTapped(Engine::SceneObject& control)
{
    // The light is wider than the control, so a player who taps its edge has to tap again.
    _isTapped |= _target && _target->Owner()->Holds(control);
}

void TutorialRectMask::Unlock()
{
    _isUnlocked = true;
    // The light and the blocker fill the same area, so one must stop taking hits as the other
    // starts. The event comes last, when listeners find everything switched.
    _imgMask->SetTakesHits(false);
    _objTargetBlocker->Owner()->SetActive(true);
    _objPressHand->Owner()->SetActive(_showHand);
    OnInteractionUnlocked.Raise();
}

Rect TutorialRectMask::TargetArea() const
{
    const Rectangle& root = Rectangle::Of(*Owner());
    const Rect world = root.WorldArea();
    const Rect target = _target->WorldArea();
    const Rect own = root.Area();
    // One factor serves both axes, so the root must be scaled evenly. If the root is 1920 wide in
    // the world and 960 in its own space, a control 200 wide becomes 100, plus 32 for the margins.
    // The lower bound of 1 prevents a division by zero.
    const float scale = own.width / std::max(world.width, 1.0f);
    return {own.x + (target.x - world.x) * scale - MARGIN, own.y + (target.y - world.y) * scale - MARGIN,
            target.width * scale + 2.0f * MARGIN, target.height * scale + 2.0f * MARGIN};
}

/// Answers whether another window covers the control, as one may have opened late, below the light.
bool TutorialRectMask::IsCovered() const
{
    const auto* window = _target->Owner()->FindOnAncestors<UISystem::BaseView>();
    const Engine::BaseCamera* camera = Engine::Canvas::Of(*_target->Owner())->Camera();
    // Hits on this mask are skipped, and the first other hit decides: it covers the control if it
    // lies outside the control's window. A control without a window never counts as covered.
    for (const Engine::PointerHit& hit : Engine::HitsAt(Engine::WorldToScreenPoint(camera, _target->WorldCenter())))
        if (!Owner()->Holds(*hit.Object))
            return window && !window->Owner()->Holds(*hit.Object);
    return false;
}

void TutorialRectMask::PlaceLight(const Rect& area)
{
    const Rect whole = Rectangle::Of(*Owner()).Area();
    // Edges become shares of the whole: from -200 to 400 on a screen from -500 to 500 gives 0.3
    // and 0.9. Clamping keeps the bands from turning inside out when the control leaves the
    // screen.
    const float left = Clamp01((area.x - whole.x) / whole.width);
    const float right = Clamp01((area.x + area.width - whole.x) / whole.width);
    const float bottom = Clamp01((area.y - whole.y) / whole.height);
    const float top = Clamp01((area.y + area.height - whole.y) / whole.height);
    const auto place = [](Rectangle& band, Vector2 min, Vector2 max) {
        band.SetAnchors(min, max);
        band.SetAnchoredPosition({});
        band.SetSizeDelta({});
    };
    place(*_topShadow, {0.0f, top}, {1.0f, 1.0f});
    place(*_bottomShadow, {0.0f, 0.0f}, {1.0f, bottom});
    // The side bands reach only from bottom to top of the light, so they don't overlap the
    // full-width bands above and below.
    place(*_leftShadow, {0.0f, bottom}, {left, top});
    place(*_rightShadow, {right, bottom}, {1.0f, top});
    place(_imgMask->Rectangle(), {left, bottom}, {right, top});
    place(Rectangle::Of(*_objTargetBlocker->Owner()), {left, bottom}, {right, top});
}

void TutorialRectMask::PlaceTooltip(const Rect& area)
{
    Rectangle& tooltip = *_objTooltipRoot;
    const bool isAbove = _tooltipPosition == TooltipPosition::Top;
    // The hand lies over the control's edge, and words on the same side begin beyond it.
    const bool isBehindHand = _showHand && isAbove != IsHandBelow(area);
    const float distance = isBehindHand ? HAND_OUTSIDE * _objPressHand->Height() : TOOLTIP_DISTANCE;
    // This is measured from centre to centre: a control 100 high and a tooltip 80 high, with no
    // hand between, give 50 + 50 + 40 = 140.
    const float way = area.height * 0.5f + distance + tooltip.Height() * 0.5f;
    PlaceAt(tooltip, {0.0f, area.Center().y + (isAbove ? way : -way)});
    // The box stays centred while its tail follows the control, stopping 50 short of either end.
    // The box must be at least 100 wide, or the clamp's bounds would cross.
    const float edge = tooltip.Width() * 0.5f - TOOLTIP_DISTANCE;
    PlaceAt(*_objTooltipTail, {std::clamp(area.Center().x, -edge, edge), (isAbove ? -0.5f : 0.5f) * tooltip.Height()});
}

/// Answers whether the hand has room below the control.
bool TutorialRectMask::IsHandBelow(const Rect& area) const
{
    return area.y - _objPressHand->Height() > Rectangle::Of(*Owner()).Area().y;
}

void TutorialRectMask::PlaceHand(const Rect& area)
{
    const float reach = _objPressHand->Height() * 0.5f;
    const bool isBelow = IsHandBelow(area);
    // A tab is touched on its sign, beside the badge in its corner. Elsewhere the hand leaves the words free.
    const bool isTab = !isBelow && area.width < 4.0f * reach;
    // With a hand 200 high above a control 300 wide, the limit is 400, so it counts as a tab and
    // the hand moves 10 to the left. Below the same control it would move 75 to the right.
    const float side = isTab ? -0.1f * reach : std::min(area.width * 0.25f, 200.0f);
    const float outside = reach * (isTab ? 0.1f : 0.4f);
    PlaceAt(*_objPressHand, {area.Center().x + side, isBelow ? area.y - outside : area.y + area.height + outside});
    _objPressHand->Owner()->SetLocalRotation(Engine::Quaternion::FromEuler({0.0f, 0.0f, isBelow ? 0.0f : 180.0f}));
}

void TutorialRectMask::PlayFrameSelection()
{
    if (!_target || !_isShowAnimationEnded)
        return;
    // A tap on a dark part can restart this midway, and two timelines would pull at the same
    // frames.
    if (_selectionFrameSequence)
        _selectionFrameSequence->Kill();
    _selectionFrameSequence = Engine::Timeline::Make();
    _objFrameSelection->Owner()->SetActive(true);
    const Rect area = TargetArea();
    const auto count = static_cast<float>(_objSelectionFrames.size());
    float number = 0.0f;
    for (const auto& frame : _objSelectionFrames) {
        Rectangle& rectangle = frame->Rectangle();
        PlaceAt(rectangle, area.Center());
        rectangle.SetSize(area.Size());
        frame->SetAlpha(0.0f);
        frame->Owner()->SetLocalScale({1.0f, 1.0f, 1.0f});
        // Three frames grow by about 23, 47 and 70 in all, half of it on each side. Dividing by
        // width and height separately keeps the rim equally wide all round.
        const float reach = 2.0f * FRAMES_REACH * (number + 1.0f) / count;
        const Engine::Vector3 scale{1.0f + reach / area.width, 1.0f + reach / area.height, 1.0f};
        _selectionFrameSequence->Insert(FRAME_DELAY * number, Engine::ScaleTo(*frame->Owner(), scale, FRAME_SECONDS));
        _selectionFrameSequence->Insert(FRAME_DELAY * number,
                                        Engine::FadeTo(*frame, 1.0f - 0.3f * number, FRAME_SECONDS));
        number += 1.0f;
    }
    _selectionFrameSequence->SetOwner(*this);
}

// --- The spin

namespace {

constexpr int POINT_COUNT = 15;
// Fifteen points leave fourteen gaps, so the first point lies on the bottom edge and the last on
// the top.
constexpr float POINT_DISTANCE = 1.0f / (POINT_COUNT - 1); ///< The distance is a share of the rectangle's height.
constexpr float LAST_MAX_STEP = 10.0f;
constexpr float LAST_NORMAL_STEP = 15.0f;

/// These are the points' distances to the side, for a way of 700.
constexpr std::array<float, POINT_COUNT> MAX_LINE{0, 0, 4, 5, 7, 10, 16, 24, 38, 54, 67, 85, 98, 114, 140};
constexpr std::array<float, POINT_COUNT> NORMAL_LINE{0, 0, 4, 5, 7, 10, 16, 24, 34, 45, 59, 72, 86, 100, 108};
constexpr float WAY = 700.0f;

} // namespace

// The mesh is rebuilt only when the step has changed, and FillMeshes reads the copy taken here.
void TutorialSpinLine::OnUpdate()
{
    if (_step == _currentStep)
        return;
    _currentStep = _step;
    MarkShape();
}

void TutorialSpinLine::FillMeshes(std::vector<Engine::DrawMesh>& meshes)
{
    const Rect area = Rectangle().Area();
    const float toMax = Clamp01(_currentStep / LAST_MAX_STEP);
    const float toNormal = Clamp01((_currentStep - LAST_MAX_STEP) / (LAST_NORMAL_STEP - LAST_MAX_STEP));
    Engine::DrawMesh& mesh = meshes.emplace_back();
    Vector2 last;
    for (size_t i = 0; i < MAX_LINE.size(); ++i) {
        // For a height of 1400, the last point stands 140 to the side at step 5, 280 at step 10,
        // and 248 at step 12.5, halfway between the two tables.
        const float side = std::lerp(toMax * MAX_LINE[i], NORMAL_LINE[i], toNormal) / WAY * area.height;
        const Vector2 point{area.Center().x + side, area.y + area.height * POINT_DISTANCE * static_cast<float>(i)};
        const Vector2 half{_width * 0.5f, 0.0f};
        // Each piece starts on the edge where the one before ended, so the line has no gaps. The
        // first point has nothing to join to.
        if (i > 0)
            mesh.AddQuad({last - half, {}}, {last + half, {}}, {point + half, {}}, {point - half, {}});
        last = point;
    }
}

} // namespace Tutorial
