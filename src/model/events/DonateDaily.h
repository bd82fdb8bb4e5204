#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"

/// A bought subscription that pays gold every day.
namespace Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily {

struct DonateDailyReward {
    uint64_t Gold = 0;
    Text RewardTemplate;

    MEMBERS(MEMBER(Gold), MEMBER(RewardTemplate))
};

struct DonateDailyConfig : BaseConfig {
    int32_t ActivationLastUnlockedRoom = 0; ///< The subscription is offered to players who have reached this room.
    int32_t DaysLength = 0; ///< The number of days that one purchase lasts.
    Text InAppId; ///< The product's id in the store. It does not travel.
    std::shared_ptr<DonateDailyReward> InstantReward;
    uint64_t DailyGoldReward = 0;

    MEMBERS(MEMBER(ActivationLastUnlockedRoom), MEMBER(DaysLength), MEMBER(InstantReward), MEMBER(DailyGoldReward),
            MEMBERS_OF(BaseConfig))
};

/// Takes the gold of the day.
struct ClaimDonateDailyRewardRequest : BaseMessage {
    CATEGORY(Meta)
};
struct ClaimDonateDailyRewardResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily
