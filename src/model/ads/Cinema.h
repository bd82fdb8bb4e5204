#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/BaseMessage.h"
#include "model/entities/EntityType.h"

namespace Shared::Messages {

namespace Entities::Templates {
struct IEquipTemplates;
}

/// A row of rewards, each for watching an advertisement, collected one after the other.
namespace Cinema {

/// One place in a player's row. Those before the place that the player stands at are collected, those after it locked.
struct CinemaAd {
    int32_t Order = 0;
    bool CanClaim = false;
    Text EntityId; ///< The template id of the reward.
    int32_t Count = 0;

    MEMBERS(MEMBER(Order), MEMBER(CanClaim), MEMBER(EntityId), MEMBER(Count))
};

enum class CinemaAdRewardGeneration : int32_t { None, Common, Rare, Epic };

struct CinemaAdTemplate {
    int32_t LastUnlockedRoom = 0;
    Text EntityId;
    CinemaAdRewardGeneration GenerationMode{};
    int32_t Count = 0;
    int32_t Order = 0;

    MEMBERS(MEMBER(LastUnlockedRoom), MEMBER(EntityId), MEMBER(GenerationMode), MEMBER(Count), MEMBER(Order))
};

struct CinemaItemRarityCounts {
    struct RarityCount {
        using DeclaredIn = CinemaItemRarityCounts;

        Entities::EntityRarity Rarity{};
        int32_t Count = 0;

        MEMBERS(MEMBER(Rarity), MEMBER(Count))
    };

    int32_t Room = 0;
    List<std::shared_ptr<RarityCount>> RarityCounts;

    MEMBERS(MEMBER(Room), MEMBER(RarityCounts))
};

struct CinemaItemWeights {
    struct ItemWithWeight {
        using DeclaredIn = CinemaItemWeights;

        /// The rarity of the item's template, filled in by `CinemaConfig::BuildCache`.
        Entities::EntityRarity Rarity{};
        Text Id;
        int32_t Weight = 0;

        MEMBERS(MEMBER(Id), MEMBER(Weight))
    };

    int32_t Room = 0;
    List<std::shared_ptr<ItemWithWeight>> Weights;

    MEMBERS(MEMBER(Room), MEMBER(Weights))
};

/// The server fills the players' rows from this.
struct CinemaConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "CinemaConfig";
    /// The rarities of each room, filled in by `BuildCache`. The lightest items come first.
    Map<int32_t, List<std::shared_ptr<CinemaItemRarityCounts::RarityCount>>> RarityCountsCache;
    Map<int32_t, List<std::shared_ptr<CinemaItemWeights::ItemWithWeight>>> WeightsCache;
    int32_t CinemaDurationInHours = 0;
    int32_t ViewIntentLifetimeInMinutes = 5;
    Text FallbackItem;
    List<std::shared_ptr<CinemaAdTemplate>> Ads;
    List<std::shared_ptr<CinemaItemRarityCounts>> RarityCounts;
    List<std::shared_ptr<CinemaItemWeights>> ItemWeights;

    /// Fills the caches; fails and leaves them when a room comes twice. Items without a template are left out.
    void BuildCache(const Entities::Templates::IEquipTemplates& equipmentTemplates);

    MEMBERS(MEMBER(CinemaDurationInHours), MEMBER(ViewIntentLifetimeInMinutes), MEMBER(FallbackItem), MEMBER(Ads),
            MEMBER(RarityCounts), MEMBER(ItemWeights), MEMBERS_OF(Configs::BaseConfig))
};

/// Asks for the player's row once it has run out.
struct CheckCinemaRequest : BaseMessage {
    CATEGORY(Meta)
};
struct CheckCinemaResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

/// Tells that the player is about to watch the advertisement at the place that was reached.
struct SetCinemaViewIntentRequest : BaseMessage {
    CATEGORY(Meta)
};
struct SetCinemaViewIntentResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Cinema
} // namespace Shared::Messages
