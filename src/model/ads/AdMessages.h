#pragma once

#include <memory>

#include "model/RewardResponse.h"

namespace Shared::Messages {

namespace Placements::Configs {
enum class PlacementId : int32_t;
}

/// A reward on the player's line of those for watched advertisements. Locked ones are not in it.
struct AdRewardLineItem {
    Text TemplateId;
    bool Claimed = false;

    MEMBERS(MEMBER(TemplateId), MEMBER(Claimed))
};

/// The reward of a watched advertisement.
struct PlacementRewardResponse : RewardResponse {
    using RewardResponse::RewardResponse;
    Placements::Configs::PlacementId PlacementId{};
    Text EntityId;

    MEMBERS(MEMBER(PlacementId), MEMBER(EntityId), MEMBERS_OF(RewardResponse))
};

/// The server pushes this by itself.
struct AdPlacementRewardReceivedResponse : PlacementRewardResponse {
    using PlacementRewardResponse::PlacementRewardResponse;
    std::string ToString() const override;
};

namespace MainMenuChests {

/// Asks how many advertisements the player can still watch, after a cooldown.
struct GetActualPlacementsRequest : BaseMessage {
    CATEGORY(Meta)
};
struct GetActualPlacementsResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Tells that an advertisement was watched; the client does not send it.
struct OnAdPlacementViewedRequest : BaseMessage {
    Placements::Configs::PlacementId Placement{};
    Text EventId;
    Text Payload;

    CATEGORY(Meta)
    MEMBERS(MEMBER(Placement), MEMBER(EventId), MEMBER(Payload), MEMBERS_OF(BaseMessage))
};
struct OnAdPlacementViewedResponse : PlacementRewardResponse {
    using PlacementRewardResponse::PlacementRewardResponse;
};

/// Claims an unlocked reward of the line.
struct ClaimAdRewardLineItemRequest : BaseMessage {
    Text TemplateId;

    CATEGORY(Meta)
    MEMBERS(MEMBER(TemplateId), MEMBERS_OF(BaseMessage))
};
struct ClaimAdRewardLineItemResponse : RewardResponse {
    using RewardResponse::RewardResponse;
};

} // namespace MainMenuChests
} // namespace Shared::Messages
