#include "lane/control/SlingshotHud.h"

#include <algorithm>

#include "core/data/Localization.h"
#include "core/data/constants/Tutorial.h"
#include "engine/motion/ObjectTweens.h"
#include "engine/ui/UiTweens.h"
#include "foundation/Director.h"

namespace Gameplay {

using Engine::Ease;
using Engine::Rectangle;
using Engine::Vector2;

namespace {

/// A point seen from the pivot of a rectangle, seen from its middle.
Vector2 FromMiddle(const Rectangle& rectangle, float x, float y)
{
    const Vector2 pivot = rectangle.Pivot();
    return {x + (pivot.x - 0.5f) * rectangle.Width(), y + (pivot.y - 0.5f) * rectangle.Height()};
}

} // namespace

// --- ReleaseBar

void ReleaseBar::OnCreated()
{
    for (const auto& image : {_positiveSide, _positiveBack, _negativeSide, _negativeBack})
        image->SetType(Engine::ImageType::Filled);
    for (const auto& image : {_negativeSide, _negativeBack})
        image->SetFill(Engine::FillMethod::Horizontal, Engine::FillOrigin::Right);
}

void ReleaseBar::SetValue(float signedProgress)
{
    _positiveSide->SetFillAmount(std::max(signedProgress, 0.0f));
    _negativeSide->SetFillAmount(std::max(-signedProgress, 0.0f));
}

void ReleaseBar::SetMaxValue(float progress)
{
    _positiveBack->SetFillAmount(progress);
    _negativeBack->SetFillAmount(progress);
}

// --- SlingshotControlHolder

void SlingshotControlHolder::OnEnabled()
{
    _activeControlsCount = 0;
    for (const auto& control : {_directionControl, _twistControl}) {
        _subscriptions.Add(control->OnControlStarted, {*this, &SlingshotControlHolder::HandleControlStarted});
        _subscriptions.Add(control->OnControlEnded, {*this, &SlingshotControlHolder::HandleControlEnded});
    }
    _subscriptions.Add(_directionControl->OnControlMoved, {*this, &SlingshotControlHolder::HandleDirectionMoved});
    _subscriptions.Add(_twistControl->OnControlMoved, {*this, &SlingshotControlHolder::HandleTwistMoved});
}

void SlingshotControlHolder::Switch(bool& flag, bool isEnabled)
{
    flag = isEnabled;
    UpdateControlVisibility();
}

void SlingshotControlHolder::UpdateControlVisibility()
{
    const bool isAnyShown = _isPlayerTurn && _isControlsEnabled;
    _directionControl->Owner()->SetActive(isAnyShown && _isDirectionEnabled);
    _twistControl->Owner()->SetActive(isAnyShown && _isTwistEnabled);
    _twistBar->Owner()->SetActive(isAnyShown && _isTwistEnabled);
}

void SlingshotControlHolder::SetTwistMask(float positive, float negative)
{
    _twistControl->SetProgressMask({.HorizontalNegative = negative, .HorizontalPositive = positive});
}

void SlingshotControlHolder::ResetControls()
{
    for (const auto& control : {_directionControl, _twistControl}) {
        control->SetupInitialProgress({});
        control->SetupMaxProgress({1.0f, 1.0f});
    }
    _twistBar->SetValue(0.0f);
    _twistBar->SetMaxValue(1.0f);
}

void SlingshotControlHolder::SetDirectionProgress(float progress)
{
    _directionControl->SetupInitialProgress({progress, 0.0f});
}

void SlingshotControlHolder::SetTwistProgress(float currentProgress, float maxProgress)
{
    constexpr float TUTORIAL_SPIN = -Game::Constants::TUTORIAL_SPIN_VALUE * 0.01f;
    _twistModifierToMax = ShouldModifyTwistToMax ? 1.0f / TUTORIAL_SPIN : 1.0f;
    const float current = _twistModifierToMax * currentProgress;
    const float max = _twistModifierToMax * maxProgress;
    _twistControl->SetupInitialProgress({current, 0.0f});
    _twistControl->SetupMaxProgress({max, 0.0f});
    _twistBar->SetValue(current);
    _twistBar->SetMaxValue(max);
}

void SlingshotControlHolder::SetupPosition(float x, float y)
{
    constexpr float DIRECTION_OFFSET = 535.0f;
    constexpr float TWIST_OFFSET = 240.0f;
    const Vector2 place = FromMiddle(Rectangle::Of(*Owner()), x, y);
    Rectangle::Of(*_directionControl->Owner()).SetAnchoredPosition({place.x, place.y - DIRECTION_OFFSET});
    Rectangle::Of(*_twistControl->Owner()).SetAnchoredPosition({place.x, place.y - TWIST_OFFSET});
}

void SlingshotControlHolder::HandleControlStarted()
{
    if (_activeControlsCount == 0)
        OnAnyControlStarted.Raise();
    ++_activeControlsCount;
}

void SlingshotControlHolder::HandleControlEnded()
{
    if (--_activeControlsCount == 0)
        OnAllControlStopped.Raise();
}

void SlingshotControlHolder::HandleTwistMoved(Vector2 progress)
{
    if (!_isTwistLogicEnabled)
        return;
    OnTwistProgressChagned.Raise(progress.x / _twistModifierToMax);
    _twistBar->SetValue(progress.x);
}

// --- SlingshotHelpHand

void SlingshotHelpHand::OnEnabled()
{
    if (!_timer)
        _timer = std::make_unique<GameTimer>(Director::Instance().StateScheduler());
    _timer->OnTimerEnded.Add({*this, &SlingshotHelpHand::ShowHand});
}

void SlingshotHelpHand::OnDisabled()
{
    StopTimer();
    HideHand();
    _timer->OnTimerEnded.Clear();
}

void SlingshotHelpHand::StartTimer(float delay)
{
    if (!_timer)
        return;
    StopTimer();
    _timer->Reset();
    _timer->Start(delay > 0.0f ? delay : Game::Constants::DELAY_IN_SECONDS_FOR_SWIPE_HELP);
}

void SlingshotHelpHand::StopTimer()
{
    if (_timer)
        _timer->Stop();
}

void SlingshotHelpHand::SetupPosition(float x, float y)
{
    Rectangle::Of(*_ojbHandRoot).SetAnchoredPosition(FromMiddle(Rectangle::Of(*Owner()), x, y));
}

// --- SlingshotThrowResult

void SlingshotThrowResult::OnEnabled()
{
    _lblResult->SetText("");
    _imgShining->SetAlpha(0.0f);
}

void SlingshotThrowResult::ShowResult(SlingshotThrowStatus status)
{
    struct Look {
        const char* Text;
        float LabelAlpha;
        float ShiningAlpha; ///< At 0 it does not shine.
    };
    static constexpr Look LOOKS[] = {
        {"LabelControlGood", 0.35f, 0.0f},
        {"LabelControlGreat", 0.7f, 0.5f},
        {"LabelControlPerfect", 1.0f, 1.0f},
    };
    constexpr float FADE_SECONDS = 0.15f;
    constexpr float SHOWN_SECONDS = 0.4f;
    const Look& look = LOOKS[static_cast<size_t>(status)];

    if (_sequence)
        _sequence->Kill();
    Engine::SceneObject& label = *_lblResult->Owner();
    Engine::SceneObject& shining = *_imgShining->Owner();
    _lblResult->SetText(Client::Localization::GetTranslation(look.Text));
    _lblResult->SetMaterial(status == SlingshotThrowStatus::Good ? _outlineMaterial : _defaultMaterial);
    _lblResult->SetColor(Engine::Color::WHITE.WithAlpha(0.0f));
    _imgShining->SetColor(Engine::Color::WHITE.WithAlpha(0.0f));
    label.SetLocalScale(Engine::Vector3::ONE * 0.5f);

    _sequence = Engine::Timeline::Make();
    const auto change = [&](float at, float labelAlpha, float shiningAlpha, float scale, Ease labelEase,
                            Ease shiningEase) {
        _sequence->Insert(at, FadeTo(*_lblResult, labelAlpha, FADE_SECONDS)->SetEase(labelEase));
        _sequence->Insert(at, ScaleTo(label, scale, FADE_SECONDS)->SetEase(labelEase));
        if (look.ShiningAlpha > 0.0f) {
            _sequence->Insert(at, FadeTo(*_imgShining, shiningAlpha, FADE_SECONDS)->SetEase(shiningEase));
            _sequence->Insert(at, ScaleTo(shining, scale, FADE_SECONDS)->SetEase(shiningEase));
        }
    };
    change(0.0f, look.LabelAlpha, look.ShiningAlpha, 1.0f, Ease::InQuad, Ease::InQuart);
    change(FADE_SECONDS + SHOWN_SECONDS, 0.0f, 0.0f, 1.5f, Ease::OutQuad, Ease::OutQuart);
    _sequence->SetOwner(*this);
}

void SlingshotThrowResult::SetupPosition(float x, float y)
{
    constexpr float ABOVE_BALL = 300.0f;
    const Rectangle* parent = _rt->Parent();
    const Vector2 place = parent ? FromMiddle(*parent, x, y) : Vector2{x, y};
    _rt->SetAnchoredPosition({place.x, place.y + ABOVE_BALL});
}

} // namespace Gameplay
