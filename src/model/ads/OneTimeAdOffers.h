#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"
#include "model/entities/EntityType.h"

namespace Shared::Messages {

namespace Entities {
struct BaseEntity;
}

/// A reward that is put before the player once, for an advertisement or for gold.
struct OneTimeAdOffer {
    Text AdOfferId; ///< The id of the offer's template.
    Text Reward; ///< The template id of the reward.
    uint32_t Count = 0;
    uint32_t GoldPrice = 0;

    MEMBERS(MEMBER(AdOfferId), MEMBER(Reward), MEMBER(Count), MEMBER(GoldPrice))
};

/// Takes the offer for gold; the client does not send it.
struct BuyAdOneTimeOfferRequest : BaseMessage {
    CATEGORY(Meta)
};
struct BuyAdOneTimeOfferResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
    std::shared_ptr<Entities::BaseEntity> OfferEntity;

    MEMBERS(MEMBER(OfferEntity), MEMBERS_OF(DeltaResponse))
};

namespace OneTimeAdOffers::Requests {

/// Drops the offer.
struct DiscardOneTimeAdOfferRequest : BaseMessage {
    CATEGORY(Meta)
};
struct DiscardOneTimeAdOfferResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace OneTimeAdOffers::Requests

namespace Configs {

struct OneTimeAdOfferTemplate {
    enum class RewardVisual : int32_t { Cards, Gold, Chest };
    enum class RewardItemsGeneration : int32_t { None, NewItemCards };

    Text AdOfferId;
    RewardVisual Visual{};
    uint64_t GameOrder = 0; ///< The offer comes after this game of the player.
    RewardItemsGeneration ItemsGeneration{};
    Text EntityId;
    uint32_t Count = 0;
    uint32_t GoldPrice = 0;

    MEMBERS(MEMBER(AdOfferId), MEMBER(Visual), MEMBER(GameOrder), MEMBER(ItemsGeneration), MEMBER(EntityId),
            MEMBER(Count), MEMBER(GoldPrice))
};

/// How many cards of new items an offer holds, for players who have reached a room.
struct OneTimeAdNewItemCardsTemplate {
    struct RarityCount {
        using DeclaredIn = OneTimeAdNewItemCardsTemplate;

        Entities::EntityRarity Rarity{};
        uint32_t Count = 0;

        MEMBERS(MEMBER(Rarity), MEMBER(Count))
    };

    int32_t LastUnlockedRoom = 0;
    List<std::shared_ptr<RarityCount>> RarityCounts = EMPTY;

    /// Gives the number of cards in the first row for the rarity, or 0 without one.
    uint32_t GetCardsCount(Entities::EntityRarity rarity) const
    {
        const auto found = FindBy(RarityCounts, &RarityCount::Rarity, rarity);
        return found ? found->Count : 0;
    }

    MEMBERS(MEMBER(LastUnlockedRoom), MEMBER(RarityCounts))
};

struct OneTimeAdOffersConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "OneTimeAdOffersConfig";
    List<std::shared_ptr<OneTimeAdOfferTemplate>> Offers = EMPTY;
    List<std::shared_ptr<OneTimeAdNewItemCardsTemplate>> NewItemCards = EMPTY;

    MEMBERS(MEMBER(Offers), MEMBER(NewItemCards), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages
