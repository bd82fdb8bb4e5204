#pragma once

#include <array>
#include <vector>

#include "engine/base/Map.h"
#include "engine/base/Text.h"
#include "match_rules/FrameInfo.h"
#include "model/match/PlayerMatchData.h"
#include "model/match/Replay.h"

namespace Gameplay {

class ThrowHelper final {
public:
    /// Tells what a recorded throw was, such as a strike or a split. The answer is `None` when the frame does not tell
    /// yet.
    static Shared::Messages::ThrowResult
    GetReplayResult(const Shared::Messages::ReplayTurnData& replay, const Shared::Messages::PlayerFrameData& frameData,
                    const Engine::Map<Engine::Text, std::vector<Shared::Messages::FrameInfo>>& matchFrameInfos);
};

/// Draws whether pins are tossed at all, and which.
class PinTossHelper final {
public:
    /// Answers for a first and a second pin.
    static std::array<bool, 2> IsPinsCanBeTossed(float tossPower);
    static std::array<int32_t, 2> GetTossedIndices();
};

} // namespace Gameplay
