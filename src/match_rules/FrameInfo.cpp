#include "match_rules/FrameInfo.h"

#include <algorithm>

namespace Shared::Messages {

using enum ThrowInfo::ThrowScoreType;

void FrameInfo::AddThrowScore(int32_t score, ThrowInfo::ThrowScoreType type, ThrowResult result)
{
    if (const auto free = std::ranges::find(_throws, None, &ThrowInfo::Type); free != _throws.end())
        *free = {score, type, result};
}

int32_t FrameInfo::FullScore() const
{
    int32_t score = 0;
    for (const ThrowInfo& made : _throws)
        if (made.Score != INVALID_SCORE)
            score += made.Score;
    return score;
}

int32_t FrameInfo::FrameScore() const
{
    int32_t score = 0;
    for (const ThrowInfo& made : _throws)
        if (made.Type == CurrentFrame)
            score += made.Score;
    return score;
}

bool FrameInfo::IsValid() const
{
    return _throws[0].Type != None && _throws[0].Score != INVALID_SCORE && _throws[0].Result != ThrowResult::None;
}

ThrowResult FrameInfo::GetThrowResult(int32_t throwNumber) const
{
    if (throwNumber < 1 || throwNumber > MAX_THROW_SCORE_COUNT)
        return ThrowResult::None;
    return _throws[static_cast<size_t>(throwNumber - 1)].Result;
}

ThrowInfo FrameInfo::GetLastThrowInfo() const
{
    ThrowInfo last;
    for (const ThrowInfo& made : _throws) {
        if (made.Type == None)
            break;
        last = made;
    }
    return last;
}

void FrameInfo::CloneStatesFrom(const FrameInfo& other)
{
    IsClosed = other.IsClosed;
    IsCompleted = other.IsCompleted;
}

ThrowInfo FrameInfo::CalculateThrowInfoDelta(const FrameInfo& previous) const
{
    for (size_t i = 0; i < _throws.size(); ++i)
        if (_throws[i].Score > previous._throws[i].Score)
            return _throws[i];
    return NO_THROW;
}

} // namespace Shared::Messages
