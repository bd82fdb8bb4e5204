/*
 * Keeps a value and its maximum in the owner's units, and hands the bar a share from 0 to 1 and a
 * formatted text. The bar must be bound first, which UIProgressBarView::Extension does. Until then
 * the setters only store. An animated run stores its start, way and duration, waits for the end of
 * the frame, and is then moved on by AnimationUpdate through SetCurrentValue. One further update
 * after the last step ends the run and calls the callback.
 */
#include "ui/widgets/UIProgressBarExtention.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/scene/SceneObject.h"
#include "foundation/Director.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/EffectView.h"

namespace UISystem {

// --- The text

void UIProgressBarExtention::SetTitleType(ProgressBarTitleType type)
{
    _titleType = type;
    UpdateTitleType();
}

void UIProgressBarExtention::SetPercentMaxModifier(float modifier)
{
    _percentMaxModifier = modifier;
    UpdateTitle();
}

void UIProgressBarExtention::SetTitleFormat(std::string format)
{
    _titleFormat = std::move(format);
    UpdateTitle();
}

void UIProgressBarExtention::UpdateTitleType()
{
    // The type is the index, so the order must be that of ProgressBarTitleType. With Value, 50 of
    // 200 reads "50/200".
    constexpr const char* FORMATS[] = {"", "{0:0}%", "{0:0}/{1:0}"};
    _titleFormat = FORMATS[static_cast<size_t>(_titleType)];
}

void UIProgressBarExtention::UpdateTitle()
{
    if (!_progressBar)
        return;
    if (_titleType == ProgressBarTitleType::Value) {
        _progressBar->SetProgressTitle(Engine::Format(_titleFormat, _currValue, _maxValue));
    } else if (_titleType == ProgressBarTitleType::Percent) {
        // A maximum of zero or less counts as full, which also avoids the division. Unlike the
        // bar, the share is not limited here: with the modifier 100, a value of 250 of 200 reads
        // 125%.
        const float share = _maxValue > 0.0f ? _currValue / _maxValue : 1.0f;
        _progressBar->SetProgressTitle(Engine::Format(_titleFormat, share * _percentMaxModifier));
    }
}

// --- Values

void UIProgressBarExtention::SetMaxValue(float maxValue)
{
    _maxValue = maxValue;
    UpdateTitleType();
    UpdateTitle();
    UpdateBar();
}

void UIProgressBarExtention::SetCurrentValue(float currValue)
{
    _currValue = currValue;
    UpdateTitle();
    UpdateBar();
}

void UIProgressBarExtention::UpdateBar()
{
    if (_progressBar)
        _progressBar->SetProgress(_maxValue <= 0.0f ? 1.0f : std::clamp(_currValue / _maxValue, 0.0f, 1.0f));
}

void UIProgressBarExtention::Reset()
{
    _startValue = _deltaValue = _updateTime = _currValue = 0.0f;
    // The maximum is 1 and not 0, because UpdateBar shows a full bar for 0.
    _maxValue = 1.0f;
    _isAnimationRunning = false;
    Director::Instance().StateScheduler().Unschedule({*this, &UIProgressBarExtention::AnimationUpdate});
    ShowEffect(false);
    UpdateTitleType();
}

// --- The way to another value

void UIProgressBarExtention::RunAnimatedProgress(float targetValue, Engine::Action<> callback)
{
    _animationCallback = std::move(callback);
    _startValue = _currValue;
    // The target is cut to the maximum first: from 150 to 260 with a maximum of 200, the way is
    // 50.
    _deltaValue = std::min(targetValue, _maxValue) - _currValue;
    _duration = AnimationTime;
    // At 380 units a second, 190 units take 0.5 seconds. Without a positive speed the run takes
    // one second, or no time if there is no way to go.
    if (AnimationType == ProgressBarAnimationType::ConstantSpeed)
        _duration = ValueAnimationSpeed > 0.0f ? _deltaValue / ValueAnimationSpeed : _deltaValue != 0.0f ? 1.0f : 0.0f;
    ShowEffect(true);
    // An earlier start may still be waiting. Stopping it leaves one start for several calls in the
    // same frame, and that start uses the latest values.
    _start.Stop();
    // The routine holds a Ref and tests it after the wait, since the extension may be gone by
    // then.
    _start = Director::Instance().StartCoroutine([self = Engine::Ref(this)]() -> Engine::Routine {
        co_await Engine::EndOfFrame{};
        if (self)
            self->Begin();
    });
}

void UIProgressBarExtention::Begin()
{
    _isAnimationRunning = true;
    _updateTime = 0.0f;
    Director::Instance().StateScheduler().ScheduleUpdate({*this, &UIProgressBarExtention::AnimationUpdate}, 0.0f);
}

void UIProgressBarExtention::AnimationUpdate()
{
    if (!_isAnimationRunning) {
        ShowEffect(false);
        // The effect and the schedule are ended before the callback, so that a new run begun
        // inside it is not undone here.
        Director::Instance().StateScheduler().Unschedule({*this, &UIProgressBarExtention::AnimationUpdate});
        // The callback is copied because it may start another run, which replaces the member
        // during the call.
        const Engine::Action<> callback = _animationCallback;
        callback();
        return;
    }
    const float share = _duration > 0.0f ? _updateTime / _duration : 1.0f;
    SetCurrentValue(_startValue + _deltaValue * (_curve.Empty() ? share : _curve.Evaluate(share)));
    // The test comes before the time moves on, so the end is always drawn. With a duration of 0.5
    // and frames of 0.2, the steps are at 0, 0.2, 0.4 and 0.5, where the share is exactly 1.
    _isAnimationRunning = _updateTime < _duration;
    _updateTime = std::min(_updateTime + Engine::Clock::DeltaTime(), _duration);
}

// --- The bar and the effect at its edge

void UIProgressBarExtention::ShowEffect(bool isShown)
{
    if (_updateProgressFX)
        _updateProgressFX->Owner()->SetActive(isShown);
}

void UIProgressBarExtention::Bind(UIProgressBarView& bar)
{
    _progressBar = bar;
    // Extension binds at each call, so the effect is attached here only while a run is going on.
    if (_updateProgressFX && _isAnimationRunning) {
        bar.RegisterAnimationFX(*_updateProgressFX);
        ShowEffect(true);
    }
}

void UIProgressBarExtention::Hide()
{
    if (_progressBar && _updateProgressFX) {
        _progressBar->UnregisterAnimationFX();
        _updateProgressFX->Owner()->DestroyNow();
    }
    Director::Instance().StateScheduler().Unschedule({*this, &UIProgressBarExtention::AnimationUpdate});
}

} // namespace UISystem
