/*
 * Shows the points of a throw on their way into a frame, the frame's own mark and a player's
 * running sum. The animated labels share one pattern: a flag is set at the start, and the end is
 * told only if the flag is still set, so that a tween's callback and a forced finish cannot both
 * report it. Clearing drops the flag and so ends a movement silently. The sum works without tweens
 * and counts on a scheduler instead.
 */
#include "screens/match/hud/FrameMonitorLabels.h"

#include <algorithm>

#include "engine/motion/ObjectTweens.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"

using namespace Engine;
using Shared::Messages::FrameInfo;
using Shared::Messages::ThrowInfo;
using Shared::Messages::ThrowResult;

namespace UISystem {

namespace {

constexpr float STEP = 0.175f; ///< The seconds of each part of a movement.
constexpr float LONG_WAIT = 0.3f;
constexpr float SIDE_ROOM = 1.15f;
constexpr float SWOLLEN = 1.1f;
constexpr float COUNT_INTERVAL = 0.02f;
constexpr Vector3 ABOVE{0.0f, FrameMonitorAnimatedLabel::MOVE_Y_OFFSET, 0.0f};

// A completed frame shows its full points. One that is closed but not completed shows X or /, or
// its own points if it is neither strike nor spare. In a frame still open, a last throw that
// missed gives a dash. After a first strike, the second throw is looked at only with
// showAllResults.
std::string MarkOf(const FrameInfo& info, bool showAllResults)
{
    if (info.IsCompleted)
        return std::to_string(info.FullScore());
    const auto& throws = info.ThrowInfos();
    if (info.IsClosed) {
        if (throws[0].Result == ThrowResult::Strike)
            return showAllResults && throws[1].Result == ThrowResult::Strike ? "XX" : "X";
        const bool isSpare = throws[1].Result == ThrowResult::Spare || throws[1].Result == ThrowResult::SpareAfterSplit;
        return isSpare ? "/" : std::to_string(info.FrameScore());
    }
    return info.GetLastThrowResult() == ThrowResult::Miss ? "-" : std::to_string(info.FrameScore());
}

} // namespace

// --- New points

void FrameMonitorAnimatedLabel::Begin(std::string_view text)
{
    _isAnimated = true;
    _label->SetText(text);
}

void FrameMonitorAnimatedLabel::End()
{
    if (!std::exchange(_isAnimated, false))
        return;
    _label->SetText({}); // From here on, the frame shows the points.
    OnAnimationEnded();
}

void FrameMonitorAnimatedLabel::Clear()
{
    // The flag goes before the sequence is killed, so that a late End() finds nothing to report.
    _isAnimated = false;
    if (_sequence)
        _sequence->Kill();
    _label->SetText({});
}

void FrameMonitorAnimatedLabel::AnimateScore(int score, bool /*hasExtraDelay*/)
{
    // The text stays here until Clear() or End() takes it away, although the end is told at once.
    Begin(std::to_string(score));
    OnAnimationEnded();
}

void FrameMonitorAnimatedLabel::ForceFinish()
{
    if (_sequence)
        _sequence->Complete();
    // Does nothing if completing the sequence has already run End(). It is needed when there is no
    // sequence.
    End();
}

void FrameMonitorThrowScoreAnimatedLabel::AnimateScore(int score, bool hasExtraDelay)
{
    if (score < 1) {
        // End() reports only after Begin() has set the flag, so this pair tells the end at once
        // for a throw without points.
        Begin({});
        End();
        return;
    }
    Begin(std::to_string(score));
    SceneObject& object = *_label->Owner();
    object.SetLocalPosition(ABOVE);
    _sequence = Timeline::Make();
    // Growing, waiting and dropping take 0.65 seconds with the extra delay (0.175 + 0.3 + 0.175)
    // and 0.525 without it.
    _sequence->Append(ScaleTo(object, 1.0f, STEP)->From(Vector3()))
        .AppendWait(hasExtraDelay ? LONG_WAIT : STEP)
        .Append(LocalMoveTo(object, {}, STEP)->From(ABOVE))
        .AppendCall({*this, &FrameMonitorThrowScoreAnimatedLabel::End});
}

void FrameMonitorExtraScoreAnimatedLabel::AnimateScore(int score, bool /*hasExtraDelay*/)
{
    Begin(std::to_string(score));
    SceneObject& object = *_label->Owner();
    // With a label 100 wide and the default coefficient of -1, the start lies at x = -115 and y =
    // 125.
    const Vector3 side = ABOVE + Vector3(_xOffsetCoefficient * SIDE_ROOM * _label->Rectangle().Width(), 0.0f, 0.0f);
    // The label is almost invisible during the first wait, until the call below gives it its full
    // size. The whole way takes four steps, 0.7 seconds.
    object.SetLocalScale(Vector3::ONE * 0.01f);
    object.SetLocalPosition(side);
    _sequence = Timeline::Make();
    _sequence->AppendWait(STEP)
        .AppendCall([shown = Ref(&object)] {
            if (shown)
                shown->SetLocalScale(Vector3::ONE);
        })
        .Append(LocalMoveTo(object, ABOVE, STEP)->From(side))
        .AppendWait(STEP)
        .Append(LocalMoveTo(object, {}, STEP)->From(ABOVE))
        .AppendCall({*this, &FrameMonitorExtraScoreAnimatedLabel::End});
}

// --- The frame

void FrameMonitorFrameScoreLabel::SetScore(const FrameInfo& info, bool animated, bool showAllResults)
{
    _lblFrameScore->SetText(MarkOf(info, showAllResults));
    _isAnimated = true;
    if (!animated) {
        End();
        return;
    }
    if (!_scaleTweener) {
        _scaleTweener = ScaleTo(*_lblFrameScore->Owner(), SWOLLEN, STEP);
        // The curve passes 2 at 60 percent of the time, so the scale rises to 1.2 and then settles
        // at 1.1. It stays there until Clear() rewinds the tween.
        _scaleTweener->SetEase(Curve::Smooth({{0.0f, 0.0f}, {0.6f, 2.0f}, {1.0f, 1.0f}}))
            .OnCompleted({*this, &FrameMonitorFrameScoreLabel::End});
    }
    _scaleTweener->From(Vector3::ONE).Restart();
}

void FrameMonitorFrameScoreLabel::End()
{
    if (std::exchange(_isAnimated, false))
        OnAnimationEnded();
}

void FrameMonitorFrameScoreLabel::Clear()
{
    _lblFrameScore->SetText({});
    _isAnimated = false;
    if (_scaleTweener)
        _scaleTweener->Rewind();
}

void FrameMonitorFrameScoreLabel::ForceFinish()
{
    if (_isAnimated && _scaleTweener)
        _scaleTweener->Complete();
}

// --- The sum

void FrameMonitorTotalScoreLabel::IncrementBy(int score, bool animated)
{
    // Points that arrive during a count join it without a second schedule. A score of 0 also
    // starts one, whose first Count() adds nothing and reports the end.
    if (_scoreToIncrement < 1)
        Director::Instance().StateScheduler().ScheduleUpdate({*this, &FrameMonitorTotalScoreLabel::Count},
                                                             COUNT_INTERVAL);
    _scoreToIncrement += std::max(score, 0);
    if (!animated)
        ForceEnd();
}

void FrameMonitorTotalScoreLabel::Count()
{
    const int step = std::min(_scoreToIncrement, 1);
    _scoreToIncrement -= step;
    _currentScore += step;
    Show();
    if (_scoreToIncrement < 1)
        Stop();
}

void FrameMonitorTotalScoreLabel::ForceEnd()
{
    _currentScore += std::exchange(_scoreToIncrement, 0);
    Show();
    Stop();
}

void FrameMonitorTotalScoreLabel::Clear()
{
    _currentScore = _scoreToIncrement = 0;
    Show();
}

void FrameMonitorTotalScoreLabel::Show() { _lblTotalScore->SetText(std::to_string(_currentScore)); }

void FrameMonitorTotalScoreLabel::Stop()
{
    // Unscheduling comes before the event, as a handler may call IncrementBy() and its new
    // schedule would be removed otherwise.
    Director::Instance().StateScheduler().Unschedule({*this, &FrameMonitorTotalScoreLabel::Count});
    OnIncrementEnded.Raise();
}

} // namespace UISystem
