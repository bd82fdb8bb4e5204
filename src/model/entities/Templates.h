#pragma once

#include <algorithm>
#include <cstdint>
#include <memory>
#include <string_view>

#include "model/Members.h"
#include "model/entities/Entities.h"
#include "model/entities/LevelParams.h"

namespace Shared::Messages::Entities {

namespace Templates {

enum class UnlockCondition : int32_t { Fame, Room, FortuneWheel, Exclusive, Any };
enum class ItemsGeneration : int32_t { None, BallAndGear };

/// What all items of one kind have in common. Owned items, shop rows and rewards name it by its id.
struct IEntityTemplate {
    Text Id = "";
    Text Name = "";
    Text Icon = "";
    int32_t SortOrder = 0;
    EntityType Type{};
    EntityRarity Rarity{};

    virtual ~IEntityTemplate() = default;
    /// Makes a new item as the player would get it. Fails for chests, card packs and their groups, as the server draws
    /// those.
    virtual std::shared_ptr<BaseEntity> CreateEntity() const = 0;

    MEMBERS(MEMBER(Id), MEMBER(Name), MEMBER(Icon), MEMBER(SortOrder), MEMBER(Type), MEMBER(Rarity))
};
using BaseEntityTemplate = IEntityTemplate;

/// Somebody who holds the templates.
struct IEquipTemplates {
    virtual ~IEquipTemplates() = default;
    /// The answer is null for an unknown id.
    virtual std::shared_ptr<IEntityTemplate> GetTemplate(std::string_view id) const = 0;
};

struct IParametrizedEntityTemplate : IEntityTemplate {
    /// Gives the parameters of the first level, or null.
    virtual const IBaseParam* GetLevelParam() const = 0;
    virtual int32_t GetMaxLevel() const { return 1; }
};

struct IUpgradeableEntityTemplate : IParametrizedEntityTemplate {
    int32_t StartLevel = 0; ///< The level of a new item.
    int32_t CardRoomTypeId = 0; ///< The room that unlocks the item.
    Templates::UnlockCondition UnlockCondition = UnlockCondition::Room;
    int32_t FameLevel = 0; ///< The fame level that unlocks the item, where fame is the condition.

    using IParametrizedEntityTemplate::GetLevelParam;
    /// Gives the parameters of exactly this level, or null.
    virtual const IEntityLevelParam* GetLevelParam(int32_t level) const = 0;
};

/// Balls and gear. `Param` holds what one level is worth; levels may come in any order.
template <class Param>
struct UpgradeableEntityTemplate : IUpgradeableEntityTemplate {
    List<Param> LevelParams = EMPTY;

    using IUpgradeableEntityTemplate::GetLevelParam;
    const IBaseParam* GetLevelParam() const override { return LevelParams.empty() ? nullptr : &LevelParams.front(); }
    const Param* GetLevelParam(int32_t level) const override
    {
        for (const Param& param : LevelParams)
            if (param.Level == level)
                return &param;
        return nullptr;
    }
    /// The highest level is 0 when there are no levels.
    int32_t GetMaxLevel() const override
    {
        int32_t highest = LevelParams.empty() ? 0 : LevelParams.front().Level;
        for (const Param& param : LevelParams)
            highest = std::max(highest, param.Level);
        return highest;
    }

    MEMBERS(MEMBER(StartLevel), MEMBER(CardRoomTypeId), MEMBER(UnlockCondition), MEMBER(FameLevel), MEMBER(LevelParams),
            MEMBERS_OF(IEntityTemplate))
};

/// Gear of one kind: the player wears it or trains with it, while balls are thrown.
template <class Item, EntityType TYPE>
struct GearTemplate : UpgradeableEntityTemplate<EquipLevelUpgradeableParam> {
    GearTemplate() { Type = TYPE; }
    std::shared_ptr<BaseEntity> CreateEntity() const override;
};
struct AccessoryTemplate : GearTemplate<AccessoryItem, EntityType::Accessory> { };
struct CharacterTemplate : GearTemplate<Character, EntityType::Character> { };
struct GlassesTemplate : GearTemplate<GlassesItem, EntityType::Glasses> { };
struct GlovesTemplate : GearTemplate<GlovesItem, EntityType::Gloves> { };
struct ShoesTemplate : GearTemplate<ShoesItem, EntityType::Shoes> { };
struct WorkoutTemplate : GearTemplate<WorkoutItem, EntityType::Workout> { };

struct BallTemplate : UpgradeableEntityTemplate<BallLevelParam> {
    BallCategory Category{};

    BallTemplate() { Type = EntityType::Ball; }
    std::shared_ptr<BaseEntity> CreateEntity() const override;

    MEMBERS(MEMBER(Category), MEMBERS_OF(UpgradeableEntityTemplate))
};

struct ConsumableTemplate : IParametrizedEntityTemplate {
    enum class ConsumableType : int32_t { ByGamesCount, ByDurationHrs };

    ConsumableType UseType{};
    int32_t UseTypeQuantity = 0; ///< The number of games, or of hours from the moment when the item is made.
    List<EquipLevelParam> LevelParams = EMPTY;

    ConsumableTemplate() { Type = EntityType::Consumable; }
    const IBaseParam* GetLevelParam() const override { return LevelParams.empty() ? nullptr : &LevelParams.front(); }
    std::shared_ptr<BaseEntity> CreateEntity() const override;

    MEMBERS(MEMBER(UseType), MEMBER(UseTypeQuantity), MEMBER(LevelParams), MEMBERS_OF(IEntityTemplate))
};

/// The `Type` of a booster comes from the server; nothing sets it here.
struct ConsumableBoosterTemplate : IEntityTemplate {
    Configs::ConsumableType ConsumableType{};

    std::shared_ptr<BaseEntity> CreateEntity() const override;

    MEMBERS(MEMBER(ConsumableType), MEMBERS_OF(IEntityTemplate))
};

struct ConsumableBoosterPackTemplate : IEntityTemplate {
    Configs::ConsumableType ConsumableType{};
    int32_t Count = 0;

    std::shared_ptr<BaseEntity> CreateEntity() const override;

    MEMBERS(MEMBER(ConsumableType), MEMBER(Count), MEMBERS_OF(IEntityTemplate))
};

struct CardTemplate : IEntityTemplate {
    Text For = ""; ///< The template id of the item that the card upgrades.

    CardTemplate() { Type = EntityType::Card; }
    std::shared_ptr<BaseEntity> CreateEntity() const override;

    MEMBERS(MEMBER(For), MEMBERS_OF(IEntityTemplate))
};

struct GoldPackTemplate : IEntityTemplate {
    uint32_t GoldAmount = 0;

    GoldPackTemplate() { Type = EntityType::GoldPack; }
    std::shared_ptr<BaseEntity> CreateEntity() const override;

    MEMBERS(MEMBER(GoldAmount), MEMBERS_OF(IEntityTemplate))
};

struct SilverPackTemplate : IEntityTemplate {
    uint32_t SilverAmount = 0;

    SilverPackTemplate() { Type = EntityType::SilverPack; }
    std::shared_ptr<BaseEntity> CreateEntity() const override;

    MEMBERS(MEMBER(SilverAmount), MEMBERS_OF(IEntityTemplate))
};

struct ItemWithCount {
    Text EntityId = "";
    uint32_t Count = 1;

    MEMBERS(MEMBER(EntityId), MEMBER(Count))
};

/// A bundle sold for real money.
struct SpecialOfferItemTemplate : IEntityTemplate {
    uint32_t Silver = 0;
    uint32_t Gold = 0;
    ItemsGeneration Generate{}; ///< Tells whether the server adds a ball or gear of its choice.
    Text ERImproverVisual; ///< The name of the look for the improvement of the equip rate.
    List<std::shared_ptr<ItemWithCount>> Items = EMPTY;

    SpecialOfferItemTemplate() { Type = EntityType::SpecialOfferItem; }
    /// Makes an item without contents: `Items` is not carried over.
    std::shared_ptr<BaseEntity> CreateEntity() const override;

    MEMBERS(MEMBER(Silver), MEMBER(Gold), MEMBER(Generate), MEMBER(ERImproverVisual), MEMBER(Items),
            MEMBERS_OF(IEntityTemplate))
};

} // namespace Templates
} // namespace Shared::Messages::Entities
