/*
 * Collects the recording of one throw and answers questions about it. Commands and frames are kept
 * in order of arrival, and `FirstFrame` and `LastFrame` share their objects with the frame list.
 * Whether the replay counts is read off its last command.
 */
#include "model/match/Replay.h"

#include <limits>

#include "model/Lookups.h"

namespace Shared::Messages {

const ReplayPositionData* ReplayFrame::GetPositionDataForObjectType(ReplayObjectType type) const
{
    return FindBy(PositionDatas, &ReplayPositionData::ObjectType, type);
}

void ReplayTurnData::AddReplayFrame(std::shared_ptr<ReplayFrame> replayFrame)
{
    if (!FirstFrame)
        FirstFrame = replayFrame;
    LastFrame = replayFrame;
    _frames.List.push_back(std::move(replayFrame));
}

void ReplayTurnData::SetTurnInfo(int32_t frameNumber, int32_t throwNumber)
{
    Frame = static_cast<uint8_t>(frameNumber);
    Throw = static_cast<uint8_t>(throwNumber);
}

void ReplayTurnData::Clear()
{
    _commands = {};
    _frames = {};
    CommandsData = {};
    FramesData = {};
    FirstFrame = nullptr;
    LastFrame = nullptr;
    FrameCompression = 1;
}

// The mark must stay last: a command added after it would make `IsValid` answer true again.
void ReplayTurnData::MarkAsInvalid()
{
    ReplayCommand mark;
    mark.Type = ReplayCommandType::InvalidReplay;
    mark.State = ReplayCommandState::Invoke;
    mark.Time = std::numeric_limits<float>::max();
    AddReplayCommand(std::move(mark));
}

// A replay without commands counts as valid.
bool ReplayTurnData::IsValid() const
{
    return GetCommands().empty() || GetCommands().back().Type != ReplayCommandType::InvalidReplay;
}

} // namespace Shared::Messages
