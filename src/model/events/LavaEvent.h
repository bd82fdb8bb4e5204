#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"

/// Players win match after match while others drop out; those who stay to the end share gold.
namespace Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent {

enum class LavaEventState : int32_t { NotStarted, Started, Win, Loose };

struct LavaEventStage {
    int32_t GameOrder = 0; ///< The matches that the player has won so far.
    int32_t Players = 0; ///< The players who are still in the race.

    MEMBERS(MEMBER(GameOrder), MEMBER(Players))
};

/// Enters the player for the race. The event comes as a changed component.
struct StartLavaEventRequest : BaseMessage {
    CATEGORY(Meta)
};
struct StartLavaEventResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

namespace Config {

/// How many players drop out after a number of wins.
struct PlayerChurn {
    int32_t WinCount = 0;
    int32_t MinChurn = 0;
    int32_t MaxChurn = 0;

    MEMBERS(MEMBER(WinCount), MEMBER(MinChurn), MEMBER(MaxChurn))
};

struct PlayerChurnByPattern {
    int32_t Pattern = 0;
    List<std::shared_ptr<PlayerChurn>> Churns;

    MEMBERS(MEMBER(Pattern), MEMBER(Churns))
};

struct LavaEventConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "LavaEventConfig";
    int32_t GoldReward = 0;
    int32_t StartHour = 0;
    int32_t StartMinute = 0;
    int32_t PlayerCount = 0; ///< The number of players at the start.
    List<std::shared_ptr<PlayerChurnByPattern>> PlayerChurns;

    MEMBERS(MEMBER(GoldReward), MEMBER(StartHour), MEMBER(StartMinute), MEMBER(PlayerCount), MEMBER(PlayerChurns),
            MEMBERS_OF(BaseConfig))
};

} // namespace Config
} // namespace Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent
