#pragma once

#include <cstdint>
#include <memory>

#include "model/RewardResponse.h"

namespace Shared::Messages {

namespace Quests {
struct QuestBase;
}

namespace RewardLine {

enum class RewardLineType : int32_t;
enum class RewardStatus : int32_t;

/// Asks for the player's seasons; they come as a changed component.
struct GetSeasonPassRequest : BaseMessage {
    CATEGORY(Meta)
};
struct GetSeasonPassResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Claims the free or the paid reward of one level.
struct GetSeasonPassRewardRequest : BaseMessage {
    RewardLine::RewardLineType RewardLineType{};
    Text SeasonId;
    int32_t RewardLevel = 0;

    CATEGORY(Meta)
    MEMBERS(MEMBER(RewardLineType), MEMBER(SeasonId), MEMBER(RewardLevel), MEMBERS_OF(BaseMessage))
};
struct GetSeasonPassRewardResponse : RewardResponse {
    using RewardResponse::RewardResponse;
    RewardLine::RewardStatus RewardStatus{}; ///< The status that the claimed slot has from now on.
    Text RewardEntityId;
    RewardLine::RewardLineType RewardLineType{};
    Text SeasonId;
    int32_t RewardLevel = 0;
    List<std::shared_ptr<Messages::Quests::QuestBase>> Quests; ///< All quests of the player.

    MEMBERS(MEMBER(RewardStatus), MEMBER(RewardEntityId), MEMBER(Reward), MEMBER(RewardLineType), MEMBER(SeasonId),
            MEMBER(RewardLevel), MEMBER(Quests), MEMBERS_OF(DeltaResponse))
};

/// Buys some levels with gold.
struct BuyRewardLevelsRequest : BaseMessage {
    int32_t Tier = 0; ///< The number of an offer in `RewardLevelConfig`.

    CATEGORY(Meta)
    MEMBERS(MEMBER(Tier), MEMBERS_OF(BaseMessage))
};
struct BuyRewardLevelsResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace RewardLine
} // namespace Shared::Messages
