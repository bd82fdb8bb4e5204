#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "model/BaseMessage.h"

namespace Shared::Messages {

namespace Entities {
struct BaseEntity;
}

namespace Fame {

/// Signs a sponsor for the player's fame level.
struct SelectSponsorRequest : BaseMessage {
    Text SponsorId;

    CATEGORY(Meta)
    MEMBERS(MEMBER(SponsorId), MEMBERS_OF(BaseMessage))
};
struct SelectSponsorResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Claims the reward of a tower that was just won.
struct GetPveLevelRewardRequest : BaseMessage {
    int32_t FameLevel = 0;
    Text FameStep;
    Text PveLevel;

    CATEGORY(Meta)
    MEMBERS(MEMBER(FameLevel), MEMBER(FameStep), MEMBER(PveLevel), MEMBERS_OF(BaseMessage))
};
struct GetPveLevelRewardResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    std::shared_ptr<Entities::BaseEntity> AddedEntity;
    std::optional<uint64_t> Silver;
    int32_t RewardPoints = 0;

    MEMBERS(MEMBER(AddedEntity), MEMBER(Silver), MEMBER(RewardPoints), MEMBERS_OF(DeltaResponse))
};

/// Reports that a tower was lost.
struct OnPveLooseRequest : BaseMessage {
    Text PveLevel;

    CATEGORY(Meta)
    MEMBERS(MEMBER(PveLevel), MEMBERS_OF(BaseMessage))
};
struct OnPveLooseResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Buys another try at the lost frame; the frames before it stay won.
struct PurchaseSaveProgressRequest : BaseMessage {
    CATEGORY(Meta)
};
struct PurchaseSaveProgressResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    bool Saved = false;

    MEMBERS(MEMBER(Saved), MEMBERS_OF(DeltaResponse))
};

struct GainDailyPVEGoldRequest : BaseMessage {
    CATEGORY(Meta)
};
struct GainDailyPVEGoldResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Fame
} // namespace Shared::Messages
