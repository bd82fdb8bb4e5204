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
    /// What a recorded throw was: a strike, a split. `None` when the frame so far does not allow to say.
    static Shared::Messages::ThrowResult
    GetReplayResult(const Shared::Messages::ReplayTurnData& replay, const Shared::Messages::PlayerFrameData& frameData,
                    const Engine::Map<Engine::Text, std::vector<Shared::Messages::FrameInfo>>& matchFrameInfos);
};

/// Chances that pins are tossed at all, and which.
class PinTossHelper final {
public:
    /// Of a first and a second pin.
    static std::array<bool, 2> IsPinsCanBeTossed(float tossPower);
    static std::array<int32_t, 2> GetTossedIndices();
};

} // namespace Gameplay
