/*
 * Builds a replay of a single throw out of two snapshots of the pins, one before the throw at time
 * 0 and one after it at time 3. Replay fills in the turn and the throw command, while Sample turns
 * a list of standing pins into object positions. FirstOf can supply the second list, and its
 * `left` must lie between 0 and the size of `pins`.
 */
#pragma once

#include <memory>
#include <string>

#include "model/match/Constants.h"
#include "model/match/Replay.h"

/// Makes recorded throws for tests, by the pins that they leave standing.
namespace TestThrows {

using namespace Shared;
using namespace Shared::Messages;

inline std::shared_ptr<ReplayFrame> Sample(const List<int32_t>& standing, float time = 0.0f)
{
    const auto frame = std::make_shared<ReplayFrame>();
    frame->Time = time;
    // A fallen pin keeps its entry and its position and is merely tilted by 88, so a fall shows in
    // the rotation alone.
    for (const int32_t pin : Constants::AllPinsUpIndices)
        frame->PositionDatas.push_back({static_cast<ReplayObjectType>(pin),
                                        {0.1f * static_cast<float>(pin), 0.0f, 18.0f},
                                        {0.0f, 0.0f, standing.Contains(pin) ? 0.0f : 88.0f}});
    return frame;
}

/// Gives the pins after a throw that leaves the first `left` of the pins that stood.
inline List<int32_t> FirstOf(const List<int32_t>& pins, int32_t left) { return {pins.begin(), pins.begin() + left}; }

inline std::shared_ptr<ReplayTurnData> Replay(const Text& player, int32_t frame, int32_t throwNumber,
                                              const List<int32_t>& before, const List<int32_t>& after,
                                              float thrownAt = 4.0f)
{
    const auto replay = std::make_shared<ReplayTurnData>(player);
    replay->SetTurnInfo(frame, throwNumber);
    replay->PinLayout = Constants::PIN_LAYOUT_DEFAULT_PATTERN;
    replay->FrameCompression = 1;
    ReplayCommand thrown(ReplayCommandSource::AimBallWindow);
    thrown.Type = ReplayCommandType::ThrowBall;
    // By default the throw is stamped 4, later than both samples, which stand at 0 and 3.
    thrown.Time = thrownAt;
    replay->AddReplayCommand(thrown);
    replay->AddReplayFrame(Sample(before));
    replay->AddReplayFrame(Sample(after, 3.0f));
    return replay;
}

} // namespace TestThrows
