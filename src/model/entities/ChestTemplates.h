#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "model/BaseConfig.h"
#include "model/entities/Templates.h"

namespace Shared::Messages {

namespace Configs {

struct RarityParametrizedUint {
    Entities::EntityRarity Rarity{};
    uint32_t Value = 0;

    MEMBERS(MEMBER(Rarity), MEMBER(Value))
};

struct RarityParametrizedFloat {
    Entities::EntityRarity Rarity{};
    float Value = 0.0f;

    MEMBERS(MEMBER(Rarity), MEMBER(Value))
};

struct ConsumableParametrizedUint {
    Configs::ConsumableType ConsumableType{};
    uint32_t Value = 0;
    uint32_t MinCount = 0;
    uint32_t MaxCount = 0;

    MEMBERS(MEMBER(ConsumableType), MEMBER(Value), MEMBER(MinCount), MEMBER(MaxCount))
};

} // namespace Configs

namespace Entities {

/// One row of a drop table: an item that a chest or a card pack can give.
struct DropItemInfo {
    EntityRarity Rarity{};
    Text EntityId = "";
    uint32_t Weight = 0; ///< The item's weight among those of its rarity.

    MEMBERS(MEMBER(Rarity), MEMBER(EntityId), MEMBER(Weight))
};

namespace Templates {

/// The cards that a chest or a card pack holds. A list may name one rarity several times; then its values add up.
struct IRandomRarityPack {
    List<Configs::RarityParametrizedUint> RarityCards = EMPTY;
    List<Configs::RarityParametrizedFloat> RarityChances = EMPTY;
    List<Configs::RarityParametrizedUint> RarityUniques = EMPTY; ///< How many different items of each rarity there are.
    List<std::shared_ptr<DropItemInfo>> RarityDropTable = EMPTY;

    uint32_t GetTotalCardCount() const;
    uint32_t GetCardsCountByRarity(EntityRarity rarity) const;
    /// Gives the greatest of the chances. It fails when there is none.
    float GetNewCardChance() const;

protected:
    ~IRandomRarityPack() = default;
    uint32_t TotalUniques() const;
    /// Answers whether every rarity that has cards can also drop.
    bool HasDropsForCards(const Text& id, std::string& errorMessage) const;
};

/// What a chest may hold. The server draws the contents; the client shows the counts.
struct ChestTemplate : IEntityTemplate, IRandomRarityPack, Configs::IValidableConfig {
    uint32_t MinGold = 0;
    uint32_t MaxGold = 0;
    uint32_t MinSilver = 0;
    uint32_t MaxSilver = 0;
    bool GiveAdCard = false; ///< One more card of this chest is offered for watching an advertisement.
    float NewCardChance = 0.0f;
    float ConsumableDropChance = 0.0f;
    int32_t ConsumableUniques = 0;
    List<Configs::ConsumableParametrizedUint> ConsumableChances = EMPTY;

    ChestTemplate() { Type = EntityType::Chest; }
    std::shared_ptr<BaseEntity> CreateEntity() const override;
    /// Counts the different things inside: gold, silver and the items.
    uint32_t GetTotalEntitiesInside() const;
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(MinGold), MEMBER(MaxGold), MEMBER(MinSilver), MEMBER(MaxSilver), MEMBER(GiveAdCard),
            MEMBER(NewCardChance), MEMBER(RarityCards), MEMBER(RarityChances), MEMBER(RarityUniques),
            MEMBER(ConsumableDropChance), MEMBER(ConsumableUniques), MEMBER(ConsumableChances), MEMBER(RarityDropTable),
            MEMBERS_OF(IEntityTemplate))
};

struct CardPackTemplate : IEntityTemplate, IRandomRarityPack, Configs::IValidableConfig {
    CardPackTemplate() { Type = EntityType::CardPack; }
    std::shared_ptr<BaseEntity> CreateEntity() const override;
    uint32_t GetTotalEntitiesInside() const { return TotalUniques(); }
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(RarityCards), MEMBER(RarityChances), MEMBER(RarityUniques), MEMBER(RarityDropTable),
            MEMBERS_OF(IEntityTemplate))
};

struct ChestsInRoom {
    uint32_t RoomId = 0;
    Text ChestId = "";

    MEMBERS(MEMBER(RoomId), MEMBER(ChestId))
};

/// A group stands for another chest in each room.
struct ChestGroupTemplate : IEntityTemplate {
    List<std::shared_ptr<ChestsInRoom>> ChestsInRooms = EMPTY;

    ChestGroupTemplate() { Type = EntityType::ChestGroup; }
    std::shared_ptr<BaseEntity> CreateEntity() const override;
    /// Fails when the room has no chest. The answer is null when the chest's id names no chest template.
    std::shared_ptr<ChestTemplate> GetChestTemplate(int32_t lastUnlockedRoomId, const IEquipTemplates& templates) const;

    MEMBERS(MEMBER(ChestsInRooms), MEMBERS_OF(IEntityTemplate))
};

struct CardPacksInRoom {
    uint32_t RoomId = 0;
    Text CardPackId = "";

    MEMBERS(MEMBER(RoomId), MEMBER(CardPackId))
};

/// A group stands for another card pack in each room.
struct CardPackGroupTemplate : IEntityTemplate {
    List<std::shared_ptr<CardPacksInRoom>> CardPacksInRooms = EMPTY;

    CardPackGroupTemplate() { Type = EntityType::CardPackGroup; }
    std::shared_ptr<BaseEntity> CreateEntity() const override;
    /// Fails when the room has no card pack. The answer is null when the pack's id names no card pack template.
    std::shared_ptr<CardPackTemplate> GetCardPackTemplate(int32_t lastUnlockedRoomId,
                                                          const IEquipTemplates& templates) const;

    MEMBERS(MEMBER(CardPacksInRooms), MEMBERS_OF(IEntityTemplate))
};

/// The looks of a chest.
struct ChestVisualTemplate {
    enum class ChestSize : int32_t { small, medium, big, pve };

    Text ChestId;
    Text Name;
    Text Icon;
    bool NewCardChanceDisplay = false;
    bool RoomNumberDisplay = false;
    ChestSize Size{};
    Text MainTexture; ///< The picture that is put on the box when the chest opens.
    float NewCardDropChance = 0.0f;

    MEMBERS(MEMBER(ChestId), MEMBER(Name), MEMBER(Icon), MEMBER(NewCardChanceDisplay), MEMBER(RoomNumberDisplay),
            MEMBER(Size), MEMBER(MainTexture), MEMBER(NewCardDropChance))
};

} // namespace Templates
} // namespace Entities
} // namespace Shared::Messages
