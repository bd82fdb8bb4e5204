#pragma once

#include <cstdint>
#include <memory>

#include "model/Members.h"
#include "model/entities/EntityType.h"

namespace Shared::Messages {
enum class ErrorType : int32_t;
}

namespace Shared::Messages::Entities {

namespace Templates {
struct BallLevelParam;
struct CardPackTemplate;
struct ChestTemplate;
struct IBaseParam;
struct IEntityLevelParam;
struct IEntityTemplate;
} // namespace Templates

/// One item that a player owns or receives. Inside an inventory it is known by the id of the template it was made from,
/// which also holds whatever is the same for all its items. Templates make items: `IEntityTemplate::CreateEntity`.
struct BaseEntity {
    Text TemplateId;
    Text Icon;
    int32_t SortOrder = 0;
    EntityType Type{};

    virtual ~BaseEntity() = default;
    MEMBERS(MEMBER(TemplateId), MEMBER(Icon), MEMBER(SortOrder), MEMBER(Type))
};

/// An item that is used up.
struct IConsumable {
    virtual void Consume() = 0;
    virtual bool IsValid(const Templates::IEntityTemplate& itemTemplate) const = 0;

protected:
    ~IConsumable() = default;
};

/// An item whose template has parameters. The template given to these functions is the item's own; where it has no
/// parameters for a level, the answer is null.
struct BaseParametrizedEntity : BaseEntity {
    /// Fails for this class: only the kinds derived from it know which parameters are theirs.
    virtual const Templates::IBaseParam* GetParams(const Templates::IEntityTemplate& itemTemplate) const;
    virtual const Templates::IBaseParam* GetNextLevelParams(const Templates::IEntityTemplate& itemTemplate) const;
};

/// An item that rises level by level, for cards and for silver or gold.
struct BaseUpgradeableEntity : BaseParametrizedEntity {
    int32_t Level = 0;
    uint32_t CardsCount = 0; ///< The cards collected towards the next level.

    const Templates::IBaseParam* GetParams(const Templates::IEntityTemplate& itemTemplate) const override;
    const Templates::IBaseParam* GetNextLevelParams(const Templates::IEntityTemplate& itemTemplate) const override;
    const Templates::IEntityLevelParam* GetMaxParams(const Templates::IEntityTemplate& itemTemplate) const;
    /// Answers `Ok`, `FullyUpgraded`, `NotEnoughUpgradeCards`, or `BadConfig` when the template lacks the next level.
    /// The price in silver or gold is not looked at.
    ErrorType IsEnoughCardsForUpgrade(const Templates::IEntityTemplate& itemTemplate) const;

    MEMBERS(MEMBER(Level), MEMBER(CardsCount), MEMBERS_OF(BaseEntity))
};

struct BallItem : BaseUpgradeableEntity {
    /// The answer is also null when the template's parameters are not those of a ball.
    const Templates::BallLevelParam* GetMaxParams(const Templates::IEntityTemplate& itemTemplate) const;
};
struct Character : BaseUpgradeableEntity { };
struct AccessoryItem : BaseUpgradeableEntity { };
struct GlassesItem : BaseUpgradeableEntity { };
struct GlovesItem : BaseUpgradeableEntity { };
struct ShoesItem : BaseUpgradeableEntity { };
struct UpgradeableInventoryItem : BaseUpgradeableEntity { };
struct WorkoutItem : UpgradeableInventoryItem { };

/// A consumable lasts for a number of games or until a time.
struct ConsumableItem : BaseParametrizedEntity, IConsumable {
    int32_t UseTypeRemain = 0; ///< The games that are left, or the Unix time at which the item runs out.

    const Templates::IBaseParam* GetParams(const Templates::IEntityTemplate& itemTemplate) const override;
    void Consume() override { }
    bool IsValid(const Templates::IEntityTemplate& itemTemplate) const override;

    MEMBERS(MEMBER(UseTypeRemain), MEMBERS_OF(BaseEntity))
};

struct CardItem : BaseEntity {
    Text CardForItem; ///< The template id of the item that the card upgrades.

    MEMBERS(MEMBER(CardForItem), MEMBERS_OF(BaseEntity))
};

struct CardPack : BaseEntity {
    Map<Text, uint32_t> Items; ///< The number of cards of each item, by template id.
    List<Text> NewItems; ///< The ids of the items that the player did not own before.
    bool Consumed = false;

    static std::shared_ptr<CardPack> CreateNew(const Templates::CardPackTemplate& itemTemplate,
                                               Map<Text, uint32_t> items, List<Text> newItems);
    void Consume() { Consumed = true; }
    bool IsValid(const Templates::IEntityTemplate&) const { return !Consumed; }

    MEMBERS(MEMBER(Items), MEMBER(NewItems), MEMBER(Consumed), MEMBERS_OF(BaseEntity))
};

struct ChestItem : BaseEntity, IConsumable {
    uint32_t Gold = 0;
    uint32_t Silver = 0;
    Map<Text, uint32_t> Items; ///< The number of cards or pieces of each item, by template id.
    List<Text> NewItems; ///< The ids of the items that are new to the player.
    bool Consumed = false;

    static std::shared_ptr<ChestItem> CreateNew(const Templates::ChestTemplate& itemTemplate, uint32_t gold,
                                                uint32_t silver, Map<Text, uint32_t> items, List<Text> newItems);
    void Consume() override { Consumed = true; }
    bool IsValid(const Templates::IEntityTemplate&) const override { return !Consumed; }

    MEMBERS(MEMBER(Gold), MEMBER(Silver), MEMBER(Items), MEMBER(NewItems), MEMBER(Consumed), MEMBERS_OF(BaseEntity))
};

struct GoldPackItem : BaseEntity {
    uint32_t GoldAmount = 0;

    MEMBERS(MEMBER(GoldAmount), MEMBERS_OF(BaseEntity))
};

struct SilverPackItem : BaseEntity {
    uint32_t SilverAmount = 0;

    MEMBERS(MEMBER(SilverAmount), MEMBERS_OF(BaseEntity))
};

struct ConsumableBooster : BaseEntity {
    Configs::ConsumableType ConsumableType{};

    MEMBERS(MEMBER(ConsumableType), MEMBERS_OF(BaseEntity))
};

struct ConsumableBoosterPack : BaseEntity {
    Configs::ConsumableType ConsumableType{};
    int32_t Count = 0;

    MEMBERS(MEMBER(ConsumableType), MEMBER(Count), MEMBERS_OF(BaseEntity))
};

/// A bundle sold for real money.
struct SpecialOfferItem : BaseEntity {
    uint32_t Silver = 0;
    uint32_t Gold = 0;
    /// How many pieces of each item the bundle holds. Two equal items stay two keys.
    Map<std::shared_ptr<BaseEntity>, uint32_t> Items;

    MEMBERS(MEMBER(Silver), MEMBER(Gold), MEMBER(Items), MEMBERS_OF(BaseEntity))
};

/// The items that a daily donation gives at once.
struct DonateDailyInstantReward : BaseEntity {
    std::shared_ptr<BaseEntity> Reward;
    uint64_t Gold = 0;

    MEMBERS(MEMBER(Reward), MEMBER(Gold), MEMBERS_OF(BaseEntity))
};

/// How many boosters of a kind the player holds.
struct Consumable {
    int32_t Count = 0;
    Configs::ConsumableType Type{};

    MEMBERS(MEMBER(Count), MEMBER(Type))
};

} // namespace Shared::Messages::Entities
