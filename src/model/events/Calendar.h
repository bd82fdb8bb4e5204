#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "model/BaseConfig.h"
#include "model/RewardResponse.h"

namespace Orvel::Vesk::Serializer::Prototypes::Messages::Calendar {

enum class CalendarRewardType : int32_t { Common, Rare };

/// One day of a player's calendar: a reward for free and another for watching an advertisement.
struct CalendarReward {
    std::optional<CalendarRewardType> Type;
    Text FreeReward; ///< The template id of the reward.
    std::optional<uint32_t> FreeRewardCount;
    Text AdReward;
    std::optional<uint32_t> AdRewardCount;
    int32_t Day = 0;
    bool Claimed = false;

    MEMBERS(MEMBER(Type), MEMBER(FreeReward), MEMBER(FreeRewardCount), MEMBER(AdReward), MEMBER(AdRewardCount),
            MEMBER(Day), MEMBER(Claimed))
};

struct CalendarRewardTemplate {
    CalendarRewardType Type{};
    Text FreeReward;
    uint32_t FreeRewardCount = 1;
    Text AdReward;
    uint32_t AdRewardCount = 1;
    int32_t Day = 0;
    uint32_t GoldPrice = 0;

    MEMBERS(MEMBER(Type), MEMBER(FreeReward), MEMBER(FreeRewardCount), MEMBER(AdReward), MEMBER(AdRewardCount),
            MEMBER(Day), MEMBER(GoldPrice))
};

struct RewardsCalendarConfig : BaseConfig {
    List<std::shared_ptr<CalendarRewardTemplate>> Rewards = EMPTY;

    MEMBERS(MEMBER(Rewards), MEMBERS_OF(BaseConfig))
};

/// Asks for the calendar once its time to renew has come.
struct RefreshCalendarRequest : BaseMessage {
    CATEGORY(Meta)
};
struct RefreshCalendarResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Takes the free reward of the open day.
struct ClaimFreeCalendarRewardRequest : BaseMessage {
    CATEGORY(Meta)
};
struct ClaimFreeCalendarRewardResponse : RewardResponse {
    using RewardResponse::RewardResponse;

    MEMBERS(MEMBER(ChangedComponents), MEMBER(Reward), MEMBERS_OF(BaseMessage))
};

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages::Calendar

namespace Shared::Messages {

/// Buys the open day's other reward for gold; the client does not send it.
struct BuyAdCalendarRewardRequest : BaseMessage {
    CATEGORY(Meta)
};
struct BuyAdCalendarRewardResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    std::shared_ptr<Entities::BaseEntity> RewardEntity;

    MEMBERS(MEMBER(RewardEntity), MEMBERS_OF(DeltaResponse))
};

} // namespace Shared::Messages
