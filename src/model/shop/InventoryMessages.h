#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "model/BaseMessage.h"

namespace Shared::Messages {

namespace Entities {
struct ArsenalPreset;
struct BaseEntity;
struct RackspotPreset;
} // namespace Entities
namespace Models {
struct PlayerSharedInventory;
}
namespace SpecialOffer {
struct OneTimeOffer;
}

/// Asks for the whole inventory; the client does not send it.
struct GetArsenalRequest : BaseMessage {
    CATEGORY(Meta)
};
struct GetArsenalResponse : BaseMessage {
    RESPONSE(GetArsenalResponse)
    std::shared_ptr<Models::PlayerSharedInventory> PlayerInventory;

    MEMBERS(MEMBER(PlayerInventory), MEMBERS_OF(BaseMessage))
};

/// Sets what the player wears: all presets in the inventory's order, with the change made.
struct ArsenalPresetRequest : BaseMessage {
    Operation Command{};
    List<std::shared_ptr<Entities::ArsenalPreset>> Presets;
    int32_t ActivePreset = 0; ///< The first preset is 0.

    CATEGORY(Meta)
    MEMBERS(MEMBER(Command), MEMBER(Presets), MEMBER(ActivePreset), MEMBERS_OF(BaseMessage))
};
struct ArsenalPresetResponse : BaseMessage, IResponseWithComponentsDelta {
    List<std::shared_ptr<Entities::ArsenalPreset>> Preset; ///< All presets of the player.
    int32_t ActivePreset = 0;
    uint64_t EquipRate = 0;

    std::string ToString() const override;
    MEMBERS(MEMBER(Preset), MEMBER(ActivePreset), MEMBER(EquipRate), MEMBER(ChangedComponents), MEMBERS_OF(BaseMessage))
};

/// Sets the balls of the rack.
struct RackspotPresetRequest : BaseMessage {
    Operation Command{};
    std::shared_ptr<Entities::RackspotPreset> Preset;

    CATEGORY(Meta)
    MEMBERS(MEMBER(Command), MEMBER(Preset), MEMBERS_OF(BaseMessage))
};
struct RackspotPresetResponse : BaseMessage, IResponseWithComponentsDelta {
    std::shared_ptr<Entities::RackspotPreset> Preset;
    uint64_t EquipRate = 0;

    MEMBERS(MEMBER(Preset), MEMBER(EquipRate), MEMBER(ChangedComponents), MEMBERS_OF(BaseMessage))
};

/// Buys from the shop for silver or gold, whichever the row is priced in.
struct PurchaseItemRequest : BaseMessage {
    Text ShopItemId; ///< The template id of the row, or of a card.
    uint32_t Count = 1;

    CATEGORY(Meta)
    MEMBERS(MEMBER(ShopItemId), MEMBER(Count), MEMBERS_OF(BaseMessage))
};
struct PurchaseItemResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    std::shared_ptr<Entities::BaseEntity> Entity;

    MEMBERS(MEMBER(Entity), MEMBERS_OF(DeltaResponse))
};

/// Raises an owned item by one level.
struct UpgradeEntityRequest : BaseMessage {
    Text EntityId; ///< The item's template id.

    CATEGORY(Meta)
    MEMBERS(MEMBER(EntityId), MEMBERS_OF(BaseMessage))
};
struct UpgradeEntityResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    uint64_t Gold = 0; ///< The gold that the player has left.
    uint64_t Silver = 0;
    std::shared_ptr<Entities::BaseEntity> Entity;

    MEMBERS(MEMBER(Gold), MEMBER(Silver), MEMBER(Entity), MEMBERS_OF(DeltaResponse))
};

struct GetCurrentOneTimeOfferRequest : BaseMessage {
    CATEGORY(Meta)
};
struct GetCurrentOneTimeOfferResponse : BaseMessage {
    RESPONSE(GetCurrentOneTimeOfferResponse)
    std::shared_ptr<SpecialOffer::OneTimeOffer> OneTimeOffer; ///< The pending offer, or null.

    MEMBERS(MEMBER(OneTimeOffer), MEMBERS_OF(BaseMessage))
};

/// Brings the running special offers up to date, once the time of one has run out.
struct UpdateSpecialOffersRequest : BaseMessage {
    CATEGORY(Meta)
};
struct UpdateSpecialOffersResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Shared::Messages
