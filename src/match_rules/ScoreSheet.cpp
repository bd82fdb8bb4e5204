/*
 * Keeps the throws of one player as a flat list and works out frames, bonuses and scores from it.
 * The list normally ends with an open throw that knows only its standing pins; making that throw
 * closes it and then either opens the next one or ends the match. Where each frame starts is
 * derived from the strikes in the list and has to be laid anew after a change to the throws. The
 * scoring queries walk from a frame's start through at most three throws, up to a chosen last
 * throw, so a past state can be shown as well.
 */
#include "match_rules/ScoreSheet.h"

#include <algorithm>

#include "match_rules/MatchModuleHelper.h"
#include "model/match/Constants.h"

namespace Shared::Messages {
namespace {

using enum ThrowInfo::ThrowScoreType;

bool IsSpare(ThrowResult result) { return result == ThrowResult::Spare || result == ThrowResult::SpareAfterSplit; }

/// A throw that is still to be made equals no other, not even another such throw.
bool IsEqual(const ThrowData& a, const ThrowData& b)
{
    return a.IsThrowClosed == b.IsThrowClosed && a.ThrowIndex == b.ThrowIndex && a.StartPinsUp == b.StartPinsUp
        && !a.EndPinsUp.IsAbsent() && a.EndPinsUp == b.EndPinsUp && a.FamePoints == b.FamePoints
        && a.PinLayout == b.PinLayout;
}

} // namespace

// Only the frame starts live in the view, while the throws stay in the shared data. When another
// view adds throws, the starts in this one are out of date, so a change and the reads after it
// belong to one view, or to a new one.
ScoreSheet::ScoreSheet(MatchData& data)
    : _data(&data)
{
    LayFrames();
}

std::shared_ptr<MatchData> ScoreSheet::Create()
{
    const auto data = std::make_shared<MatchData>();
    ScoreSheet(*data).AddThrow(MatchModuleHelper::FullRack());
    return data;
}

void ScoreSheet::LayFrames()
{
    _frameCount = 0;
    // A strike takes one throw and any other frame two, so a strike, 7, 2 and an open throw start
    // frames at 0, 1 and 3. Throws behind the start of the last frame belong to it, and start no
    // frame of their own.
    for (int32_t i = 0; i < ThrowCount() && _frameCount < Constants::FRAME_COUNT;) {
        _frameStarts[static_cast<size_t>(_frameCount++)] = i;
        const bool isStrike = !Throw(i).EndPinsUp.IsAbsent() && Throw(i).EndPinsUp.empty();
        i += isStrike ? 1 : 2;
    }
}

void ScoreSheet::AddThrow(const List<int32_t>& startPinsUp)
{
    const auto next = std::make_shared<ThrowData>();
    // The index is the count before the new throw is added. `EndPinsUp` stays absent, which is how
    // `LayFrames` and `LastMadeThrow` know an open throw.
    next->ThrowIndex = ThrowCount();
    next->StartPinsUp = startPinsUp;
    _data->Throws.push_back(next);
    LayFrames();
}

void ScoreSheet::SetThrowPinsUpAndProceedGame(const List<int32_t>& pinsUp, int32_t throwIndex, bool isPerfectThrow,
                                              const Text& selectedBall, const Text& pinLayout)
{
    // Only the last throw of a running match can be made. For an earlier throw the call does
    // nothing, so its result cannot be changed here.
    if (throwIndex < 0 || throwIndex != ThrowCount() - 1 || _data->IsCompleted)
        return;
    ThrowData& made = *_data->Throws.back();
    // More pins than before cannot stand, whatever a replay says: that throw hit nothing.
    made.EndPinsUp = pinsUp.size() > made.StartPinsUp.size() ? made.StartPinsUp : pinsUp;
    made.EndPinsUp.Items(); // The list is present from here on, even when it stays empty.
    made.IsThrowClosed = true;
    made.IsPerfect = isPerfectThrow;
    made.SelectedBall = selectedBall;
    made.PinLayout = pinLayout;

    // The frame starts were laid while this throw was open and still hold, because its result only
    // moves frames that begin after it.
    const FrameInfo frame = StateTill(Start(_frameCount), throwIndex);
    const bool isLastFrame = _frameCount == Constants::FRAME_COUNT;
    // In the last frame a strike clears the rack, so a new one is set; if the next throw then
    // leaves 3 pins, the third throw gets those 3. In the other frames a closed frame is followed
    // by a full rack, and an open one by the pins that are left.
    if (isLastFrame && frame.IsCompleted)
        _data->IsCompleted = true;
    else if (frame.IsClosed && (!isLastFrame || made.EndPinsUp.empty()))
        AddThrow(MatchModuleHelper::FullRack());
    else
        AddThrow(made.EndPinsUp);
}

void ScoreSheet::SetThrowFamePoints(int32_t famePoints, int32_t throwIndex)
{
    // Unlike the pins, the points can also be set on an earlier throw.
    if (throwIndex >= 0 && throwIndex < ThrowCount())
        _data->Throws[static_cast<size_t>(throwIndex)]->FamePoints = famePoints;
}

void ScoreSheet::Sync(const MatchData& syncData)
{
    _data->IsCompleted = syncData.IsCompleted;
    for (size_t i = 0; i < syncData.Throws.size(); ++i) {
        if (!syncData.Throws[i])
            continue;
        // New throws are copied and known ones overwritten in place, so whoever holds a throw of
        // this sheet sees the change. Throws that go beyond the end of `syncData` stay.
        if (i >= _data->Throws.size())
            _data->Throws.push_back(std::make_shared<ThrowData>(*syncData.Throws[i]));
        else if (!IsEqual(*_data->Throws[i], *syncData.Throws[i]))
            *_data->Throws[i] = *syncData.Throws[i];
    }
    // An overwritten throw may have become a strike or stopped being one, which moves the frames
    // after it.
    LayFrames();
}

std::optional<int32_t> ScoreSheet::FindThrow(int32_t frameNumber, int32_t throwNumber) const
{
    // The upper bound on the throw number also keeps the sum below from overflowing.
    if (!HasFrame(frameNumber) || throwNumber < 1 || throwNumber > ThrowCount())
        return std::nullopt;
    // After a strike in frame 1, its throw 2 would be index 1, but frame 2 starts there, so the
    // answer is empty.
    const int32_t end = frameNumber < _frameCount ? Start(frameNumber + 1) : ThrowCount();
    const int32_t index = Start(frameNumber) + throwNumber - 1;
    return index < end ? std::optional(index) : std::nullopt;
}

int32_t ScoreSheet::GetThrowIndex(int32_t frameNumber, int32_t throwNumber) const
{
    if (!HasFrame(frameNumber))
        return 0;
    const int32_t start = Start(frameNumber);
    // This is looser than `FindThrow`: a throw that is not reached falls back to the first one of
    // its frame, and throw 2 of a strike frame gives the throw of the next frame.
    const bool isReached = throwNumber >= 1 && throwNumber <= 3 && start + throwNumber <= ThrowCount();
    return isReached ? start + throwNumber - 1 : start;
}

List<int32_t> ScoreSheet::GetThrowPinsUp(int32_t throwIndex) const
{
    // Only the throw at the end of the sheet gives its pins; the list is empty for any other
    // index.
    return throwIndex >= 0 && throwIndex == ThrowCount() - 1 ? Throw(throwIndex).StartPinsUp : List<int32_t>(EMPTY);
}

int32_t ScoreSheet::GetThrowCountWithAllStartPinsUpFor(int32_t frameNumber, int32_t throwNumber) const
{
    int32_t count = 0;
    // The throw asked for is counted too: after a strike and a 7, the second throw of frame 2
    // gives 2. The bound on the count covers an empty sheet, for which the index is 0.
    for (int32_t i = 0; i <= GetThrowIndex(frameNumber, throwNumber) && i < ThrowCount(); ++i)
        count += Throw(i).StartPinsUp.Count() == Constants::PIN_COUNT;
    return count;
}

List<Text> ScoreSheet::GetPlayedBalls() const
{
    List<Text> balls = EMPTY;
    // An open throw is listed as well, so places in this list match throw indices.
    for (const auto& made : _data->Throws)
        balls.push_back(made->SelectedBall);
    return balls;
}

int32_t ScoreSheet::GetFamePointsTillThrowIndex(int32_t throwIndex) const
{
    uint32_t points = 0; // The sum wraps around as the server's does.
    for (int32_t i = 0; i <= throwIndex && i < ThrowCount(); ++i)
        points += static_cast<uint32_t>(Throw(i).FamePoints);
    return static_cast<int32_t>(points);
}

int32_t ScoreSheet::GetFamePointsTill(int32_t frameNumber, int32_t throwNumber) const
{
    return GetFamePointsTillThrowIndex(GetThrowIndex(frameNumber, throwNumber));
}

int32_t ScoreSheet::GetFamePointsTill(int32_t frameNumber) const
{
    if (!HasFrame(frameNumber))
        return 0;
    // The last frame can have a bonus throw behind its second one, so it takes the whole sheet.
    return frameNumber == Constants::FRAME_COUNT ? GetFamePoints()
                                                 : GetFamePointsTillThrowIndex(GetCloseThrowIndex(frameNumber));
}

int32_t ScoreSheet::GetScore() const
{
    int32_t score = 0;
    for (const FrameInfo& frame : GetFrameInfo())
        if (frame.IsValid())
            score += frame.FullScore();
    return score;
}

bool ScoreSheet::IsStrike(int32_t start) const { return Throw(start).GetScore() == Constants::PIN_COUNT; }

int32_t ScoreSheet::GetCloseThrowIndex(int32_t frameNumber) const
{
    // Callers check `HasFrame` first. A frame whose second throw is not on the sheet yet ends at
    // its first.
    const int32_t start = Start(frameNumber);
    const bool hasSecond = start + 1 < ThrowCount();
    return IsStrike(start) || !hasSecond ? start : start + 1;
}

bool ScoreSheet::IsFrameClosedFor(int32_t frameNumber, int32_t throwNumber) const
{
    if (!HasFrame(frameNumber))
        return false;
    if (frameNumber == Constants::FRAME_COUNT)
        return IsMatchCompletedFor(frameNumber, throwNumber);
    const int32_t start = Start(frameNumber);
    return (throwNumber == 1 && IsStrike(start)) || (throwNumber == 2 && start + 1 < ThrowCount());
}

bool ScoreSheet::IsMatchCompletedFor(int32_t frameNumber, int32_t throwNumber) const
{
    if (!HasFrame(frameNumber) || frameNumber < Constants::FRAME_COUNT)
        return false;
    // A third throw ends the match, and a first one does not. A second ends it only when pins are
    // left: 7 and 2 make 9 and end it, but 7 and 3 earn one more throw.
    if (throwNumber != 2)
        return throwNumber == 3;
    const int32_t start = Start(frameNumber);
    return !IsStrike(start) && start + 1 < ThrowCount()
        && Throw(start).GetScore() + Throw(start + 1).GetScore() < Constants::PIN_COUNT;
}

std::vector<FrameInfo> ScoreSheet::GetFrameInfoTillThrowIndex(int32_t throwIndex) const
{
    std::vector<FrameInfo> frames;
    // A frame that starts after `throwIndex` still gets an entry, though an empty one, so entry n
    // - 1 belongs to frame n.
    for (int32_t frame = 1; frame <= _frameCount; ++frame)
        frames.push_back(StateTill(Start(frame), throwIndex));
    return frames;
}

std::vector<FrameInfo> ScoreSheet::GetFrameInfoTill(int32_t frameNumber, int32_t throwNumber) const
{
    return GetFrameInfoTillThrowIndex(GetThrowIndex(frameNumber, throwNumber));
}

std::vector<FrameInfo> ScoreSheet::GetFrameInfoTill(int32_t frameNumber) const
{
    if (!HasFrame(frameNumber))
        return {};
    // Stopping at the closing throw leaves out the bonuses that later frames bring.
    return frameNumber == Constants::FRAME_COUNT ? GetFrameInfo()
                                                 : GetFrameInfoTillThrowIndex(GetCloseThrowIndex(frameNumber));
}

int32_t ScoreSheet::LastMadeThrow() const
{
    const int32_t last = ThrowCount() - 1;
    // The answer is -1 when no throw has been made, and `StateTill` then gives empty frames.
    return last >= 0 && Throw(last).EndPinsUp.IsAbsent() ? last - 1 : last;
}

ThrowResult ScoreSheet::First(int32_t index) const
{
    return MatchModuleHelper::GetResultForFirstThrowInFrame(Throw(index).EndPinsUp, Throw(index).PinLayout);
}

ThrowResult ScoreSheet::Second(int32_t index, ThrowResult previous) const
{
    return MatchModuleHelper::GetResultForSecondThrowInFrame(Throw(index).StartPinsUp, Throw(index).EndPinsUp,
                                                             previous);
}

FrameInfo ScoreSheet::StateTill(int32_t start, int32_t last) const
{
    // `IsClosed` says that the frame's own throws are over, `IsCompleted` that its bonus throws
    // are in too. A strike is closed at once, but completed only two throws later: with 7 and 2
    // after it, the parts are 10, 7 and 2.
    FrameInfo frame;
    last = std::min(last, ThrowCount() - 1);
    if (start > last)
        return frame;

    const ThrowResult first = First(start);
    frame.AddThrowScore(Throw(start).GetScore(), CurrentFrame, first);
    frame.IsClosed = first == ThrowResult::Strike;
    if (start + 1 > last)
        return frame;

    const int32_t second = start + 1;
    const int32_t third = start + 2;
    if (first == ThrowResult::Strike) {
        const ThrowResult bonus = First(second);
        frame.AddThrowScore(Throw(second).GetScore(), ExtraFromNextOneFrame, bonus);
        if (third > last)
            return frame;
        // After two strikes the third throw opens the frame after the next. Otherwise it is the
        // second throw of the next frame, made at the pins that the bonus throw left, so it is
        // judged together with that one.
        if (bonus == ThrowResult::Strike)
            frame.AddThrowScore(Throw(third).GetScore(), ExtraFromNextSecondFrame, First(third));
        else
            frame.AddThrowScore(Throw(third).GetScore(), ExtraFromNextOneFrame, Second(third, bonus));
        frame.IsCompleted = true;
        return frame;
    }

    const ThrowResult result = Second(second, first);
    frame.AddThrowScore(Throw(second).GetScore(), CurrentFrame, result);
    frame.IsClosed = true;
    // A spare waits for one more throw: 7 and 3 followed by 5 give the parts 7, 3 and 5. Without a
    // spare the frame is completed right away.
    if (IsSpare(result)) {
        if (third > last)
            return frame;
        frame.AddThrowScore(Throw(third).GetScore(), ExtraFromNextOneFrame, First(third));
    }
    frame.IsCompleted = true;
    return frame;
}

} // namespace Shared::Messages
