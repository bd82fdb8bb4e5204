/*
 * Shows one step of a throw's count in four views: a bar, a number, a label for the source and a
 * label for the result. The bar and the counter both hold a confirmed value and a pending one:
 * ordinary steps move the pending value, and the final step either confirms it or goes back to the
 * confirmed one. The views raise their event when their animation has ended, and a caller waits
 * for that before it starts the next step.
 */
#include "screens/match/famepoints/GameplayFamePointParts.h"

#include <algorithm>
#include <cmath>

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiTweens.h"
#include "ui/widgets/UIProgressBarView.h"

namespace UISystem {

namespace {

// The bars leave a margin at both ends, so that a little can be told from nothing, and almost all from all.
constexpr float BAR_LIGHT_FILL_OFFSET = 0.022f;
constexpr float BAR_ROOM = 1.0f - 2.0f * BAR_LIGHT_FILL_OFFSET;
constexpr float FP_HIGHLIGHT_DURATION = 0.3f; ///< The seconds for which the plate behind the numbers is lit.

// Turns a share into a position on the bar: 0 stays 0, 0.25 becomes 0.022 + 0.956 * 0.25 = 0.261,
// and 1 fills the bar.
float ToBar(float share)
{
    constexpr float ROUNDING = 0.0001f; // The sum of ten tenths has to count as one.
    if (std::abs(share - 1.0f) < ROUNDING)
        return 1.0f;
    return share == 0.0f ? 0.0f : BAR_LIGHT_FILL_OFFSET + BAR_ROOM * std::clamp(share, 0.0f, 1.0f);
}

float FromBar(const UIProgressBarView& bar)
{
    const float shown = std::clamp(bar.Progress(), BAR_LIGHT_FILL_OFFSET, 1.0f - BAR_LIGHT_FILL_OFFSET);
    return (shown - BAR_LIGHT_FILL_OFFSET) / BAR_ROOM;
}

void SwitchEffect(const Engine::Ref<Engine::ParticleSystem>& effect, bool isOn)
{
    if (effect)
        isOn ? effect->Play() : effect->Stop();
}

void MoveEffect(UIProgressBarView& effect, float from, float to)
{
    effect.Extension().SetCurrentValue(from);
    effect.Extension().RunAnimatedProgress(to);
}

} // namespace

// --- The bar

void GameplayFamePointBar::Clear()
{
    constexpr float FP_PROGRESS_DURATION = 0.175f;
    for (const auto& bar : {_progress, _fillProgress, _fxRoot}) {
        bar->Extension().AnimationType = ProgressBarAnimationType::ConstantTime;
        bar->Extension().AnimationTime = FP_PROGRESS_DURATION;
        bar->Extension().SetCurrentValue(0.0f);
    }
    for (const auto& effect : {_objFillFX, _ojbApplyFillFX, _objRejectFillFX})
        SwitchEffect(effect, false);
    _imgHighlight->SetColor(_highlightDisabledColor);
    _fillCoroutine.Stop();
    _finalFillCoroutine.Stop();
}

void GameplayFamePointBar::SwitchHighlight(bool isOn)
{
    constexpr float HIGHLIGHT_FADE_DURATION = 0.08f;
    Engine::FadeTo(*_imgHighlight, isOn ? 1.0f : 0.0f, HIGHLIGHT_FADE_DURATION);
}

void GameplayFamePointBar::AddFillProgressStep(float progressStep, float delay, bool animated)
{
    _fillCoroutine.Stop();
    _fillCoroutine = StartRoutine(Fill(progressStep, delay, animated));
}

Engine::Routine GameplayFamePointBar::Fill(float step, float delay, bool animated)
{
    co_await Engine::Seconds{delay};
    // The share is read after the delay, from where the pending bar stands by then. At 0.261, a
    // step of 0.25 gives a share of 0.5, which is also position 0.5.
    const float share = FromBar(*_fillProgress) + step;
    if (!animated) {
        _fillProgress->Extension().SetCurrentValue(ToBar(share));
        EndFill();
        co_return;
    }
    _fillProgress->Extension().RunAnimatedProgress(ToBar(share), {*this, &GameplayFamePointBar::EndFill});
    MoveEffect(*_fxRoot, 0.0f, share);
    SwitchEffect(_objFillFX, true);
}

void GameplayFamePointBar::EndFill()
{
    SwitchEffect(_objFillFX, false);
    OnFillAnimationEnded.Raise();
}

void GameplayFamePointBar::AddFinalFillProgressStep(float progressStep, bool shouldApplyFill, float delay,
                                                    bool animated)
{
    _finalFillCoroutine.Stop();
    _finalFillCoroutine = StartRoutine(Finish(progressStep, shouldApplyFill, delay, animated));
}

Engine::Routine GameplayFamePointBar::Finish(float step, bool apply, float delay, bool animated)
{
    co_await Engine::Seconds{delay};
    // A success adds the last step to the pending fill, a failure takes the confirmed bar as the
    // target. With 0.261 confirmed and 0.5 pending, a last step of 0.25 brings both bars to 0.739,
    // while a failure brings the pending one back to 0.261.
    const float filled = apply ? ToBar(FromBar(*_fillProgress) + step) : _progress->Progress();
    if (!animated) {
        _fillProgress->Extension().SetCurrentValue(filled);
        _progress->Extension().SetCurrentValue(filled);
        EndFinal();
        co_return;
    }
    if (apply)
        MoveEffect(*_fxRoot, 0.0f, 1.0f);
    else
        MoveEffect(*_fxRoot, FromBar(*_fillProgress), FromBar(*_progress));
    SwitchEffect(apply ? _ojbApplyFillFX : _objRejectFillFX, true);
    _fillProgress->Extension().RunAnimatedProgress(filled);
    // The end is tied to one of the two bars, so that a final step raises its event once and not
    // twice.
    _progress->Extension().RunAnimatedProgress(filled, {*this, &GameplayFamePointBar::EndFinal});
}

void GameplayFamePointBar::EndFinal()
{
    SwitchEffect(_ojbApplyFillFX, false);
    SwitchEffect(_objRejectFillFX, false);
    OnFinalAnimationEnded.Raise();
}

// --- The numbers

void GameplayFamePointCounter::Clear()
{
    // A count that is still running has to end first, as it would go on writing its numbers over
    // the ones reset below.
    if (_counting)
        _counting->Kill();
    HideHighlight();
    _fpDelta = 0;
    SetCurrentFP(0);
    SetMaxFP(0);
}

void GameplayFamePointCounter::HideHighlight() { _imgFollowerHighlight->SetColor(_highlightDisabledColor); }

void GameplayFamePointCounter::SetMaxFP(int32_t count) { _lblMaxFP->SetText(std::to_string(count)); }

void GameplayFamePointCounter::SetCurrentFP(int32_t count)
{
    _currentFPCount = count;
    ShowCount(static_cast<float>(count));
}

void GameplayFamePointCounter::ShowCount(float count)
{
    // The count runs over fractions, so the label gets the nearest whole number: 12.6 shows as 13.
    _lblCurrentFP->SetText(std::to_string(static_cast<int32_t>(std::lround(count))));
}

void GameplayFamePointCounter::AddFP(int32_t fpStep, float delay, bool animated)
{
    const int32_t from = _currentFPCount + _fpDelta;
    // The pending sum grows before the animation starts. With 100 confirmed and 20 pending, a step
    // of 15 counts from 120 to 135, and a following step starts from 135 even if the label hasn't
    // got there yet.
    _fpDelta += fpStep;
    Count(from, from + fpStep, Pending::Keep, delay, animated);
}

void GameplayFamePointCounter::AddFinalFP(int32_t fpStep, float delay, bool animated)
{
    const int32_t from = _currentFPCount + _fpDelta;
    _fpDelta += fpStep;
    Count(from, from + fpStep, Pending::Apply, delay, animated);
}

void GameplayFamePointCounter::ClearFinalFP(float delay, bool animated)
{
    // The pending sum is kept until End drops it. With 100 confirmed and 35 pending, the label
    // runs from 135 back to 100.
    Count(_currentFPCount + _fpDelta, _currentFPCount, Pending::Drop, delay, animated);
}

void GameplayFamePointCounter::Count(int32_t from, int32_t to, Pending then, float delay, bool animated)
{
    constexpr float FP_COUNTER_DURATION = 0.218f;
    constexpr float FP_FINAL_HIGHLIGHT_DURATION = 0.0175f;
    if (!animated) {
        ShowCount(static_cast<float>(to));
        return End(then);
    }
    const auto count = Engine::ChangeTo<float>({}, {*this, &GameplayFamePointCounter::ShowCount},
                                               static_cast<float>(to), FP_COUNTER_DURATION);
    count->From(static_cast<float>(from)).SetEase(Engine::Ease::InCubic);
    _counting = Engine::Timeline::Make();
    _counting->AppendWait(delay).Append(count);
    if (then == Pending::Keep) {
        // The plate flashes up, and out again.
        const auto flash = Engine::FadeTo(*_imgFollowerHighlight, 1.0f, FP_HIGHLIGHT_DURATION);
        // Over the 0.3 seconds the plate is fully lit after 0.09, stays so until 0.285 and is dark
        // at the end, since the curve returns to 0 although the fade aims at 1.
        flash->SetEase(Engine::Curve({{0.0f, 0.0f}, {0.3f, 1.0f}, {0.95f, 1.0f}, {1.0f, 0.0f}}));
        _counting->Join(flash);
    } else {
        _counting->Append(Engine::FadeTo(*_imgFollowerHighlight, 1.0f, FP_FINAL_HIGHLIGHT_DURATION));
    }
    // The counter may be gone when the timeline completes, so the callback holds a reference that
    // it tests first.
    _counting->OnCompleted([self = Engine::Ref(this), then] {
        if (self)
            self->End(then);
    });
}

// Settles the pending sum and then raises the event. The event has to come last, because a
// listener may start the next step from within it, and that step reads both counts.
void GameplayFamePointCounter::End(Pending then)
{
    if (then == Pending::Apply)
        _currentFPCount += _fpDelta;
    if (then != Pending::Keep) {
        _fpDelta = 0;
        Engine::FadeTo(*_imgFollowerHighlight, 0.0f, FP_HIGHLIGHT_DURATION);
    }
    OnFPAnimationEnded.Raise();
}

// --- The side of the throw

void GameplayFamePointSource::Clear()
{
    // Ending the routine keeps a clip that was cut short from raising OnAnimationEnded later.
    StopRoutines();
    _lblSource->SetText("");
    _imgLike->SetColor({0.0f, 0.0f, 0.0f, 0.0f});
}

void GameplayFamePointSource::ShowFamePointSource(FamePointsValuesTypes fpType, std::string_view fpDescription)
{
    const auto color = std::ranges::find(_colorData, fpType, &ColorData::Type);
    _imgLike->SetColor(color != _colorData.end() ? color->Color : Engine::Color{0.0f, 0.0f, 0.0f, 0.0f});
    _lblSource->SetText(fpDescription);
    StartRoutine(Play());
}

Engine::Routine GameplayFamePointSource::Play()
{
    _animation->Stop();
    _animation->Play();
    co_await Engine::Seconds{_animation->Length()};
    OnAnimationEnded.Raise();
}

// --- The result

void GameplayFamePointResult::Clear()
{
    StopRoutines();
    for (const char* clip : {SUCCESS_CLIP_NAME, FAIL_CLIP_NAME}) {
        _animation->Play(clip);
        _animation->Sample();
        _animation->Stop();
    }
}

void GameplayFamePointResult::ShowFamePointResult(FamePointsValuesTypes fpType, std::string_view fpDescription)
{
    // For a type that is neither success nor failure the event is raised at once, so that a caller
    // who waits for it can go on.
    const bool isSuccess = fpType == FamePointsValuesTypes::ThrowResultSuccess;
    if (!isSuccess && fpType != FamePointsValuesTypes::ThrowResultFail)
        return OnAnimationEnded.Raise();
    (isSuccess ? _lblResultSuccess : _lblResultFail)->SetText(fpDescription);
    StartRoutine(Play(isSuccess ? SUCCESS_CLIP_NAME : FAIL_CLIP_NAME));
}

Engine::Routine GameplayFamePointResult::Play(const char* clip)
{
    _animation->Stop();
    _animation->Play(clip);
    co_await Engine::Seconds{_animation->Length(clip)};
    OnAnimationEnded.Raise();
}

} // namespace UISystem
