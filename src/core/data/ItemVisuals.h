#pragma once

#include <memory>
#include <string_view>

#include "core/data/StatTypes.h"
#include "engine/picture/Sprite.h"
#include "engine/scene/Fields.h"
#include "model/entities/EntityType.h"

// The looks that all items of a kind share. Every lookup answers null when the table has no entry.

namespace Client {

using Engine::List;
using Engine::Text;

/// The paths of the pictures that dress an item's card.
struct ItemRaritySetup {
    Text CellBackPath;
    Text ItemCardTitlePath;
    Text ProgressFillPath;

    FIELDS(FIELD(CellBackPath), FIELD(ItemCardTitlePath), FIELD(ProgressFillPath))
};

/// The rarities under their own numbers, and the plain items that a player begins with.
enum class ItemClassType : int32_t { Beginner = -1, Common, Rare, Epic, Legendary };

struct ItemStatSetup {
    PlayerStatTypes Type{};
    std::shared_ptr<Engine::Sprite> Icon;

    FIELDS(FIELD(Type), OPTIONAL(Icon))
};

struct BallStatSetup {
    BallStatTypes Type{};
    std::shared_ptr<Engine::Sprite> Icon;

    FIELDS(FIELD(Type), OPTIONAL(Icon))
};

struct ItemClassSetup {
    ItemClassType ClassType{};
    ItemRaritySetup Setup;

    FIELDS(FIELD(ClassType), FIELD(Setup))
};

struct ItemTypeSetup {
    Shared::Messages::Entities::EntityType Type{};
    Text IconPlaceholderPath;

    FIELDS(FIELD(Type), FIELD(IconPlaceholderPath))
};

struct ExtraEffectSetup {
    ExtraEffectType EffectType{};
    std::shared_ptr<Engine::Sprite> Icon;

    FIELDS(FIELD(EffectType), OPTIONAL(Icon))
};

class VisualItemsConfig final : public Engine::Asset {
public:
    List<ItemStatSetup> ItemStatSetups;
    List<BallStatSetup> BallStatSetups;
    List<ItemClassSetup> ItemClassSetups;
    List<ItemTypeSetup> ItemTypeSetups;
    List<ExtraEffectSetup> ExtraEffectSetups;
    Text UpgradeProgressFillPath;

    /// Where a player's stat has several entries the last one counts. In all other tables it is the first.
    std::shared_ptr<Engine::Sprite> GetStatSetup(PlayerStatTypes type) const;
    std::shared_ptr<Engine::Sprite> GetBallStatIcon(BallStatTypes type) const;
    const ItemRaritySetup* GetSetupForRarity(Shared::Messages::Entities::EntityRarity rarity) const;
    const ItemRaritySetup* GetSetupForBeginnerRarity() const;
    const ItemTypeSetup* GetSetupForType(Shared::Messages::Entities::EntityType type) const;
    const ExtraEffectSetup* GetSetupForExtraEffect(ExtraEffectType type) const;

    FIELDS(FIELD(ItemStatSetups), FIELD(BallStatSetups), FIELD(ItemClassSetups), FIELD(ItemTypeSetups),
           FIELD(ExtraEffectSetups), FIELD(UpgradeProgressFillPath))
};

/// The sections of the arsenal that explain themselves.
enum class ArsenalSectionType : int32_t {
    None,
    BallPower,
    BallAccuracy,
    BallSpinning,
    BallNewbiew,
    Characters,
    Glasses,
    Gloves,
    Shoes,
    Accessory,
    Workout,
};

struct ArsenalSectionData {
    ArsenalSectionType Type{};
    Text Title;
    Text Message;

    FIELDS(FIELD(Type), FIELD(Title), FIELD(Message))
};

class VisualArsenalSectionConfig final : public Engine::Asset {
public:
    List<ArsenalSectionData> Sections;

    const ArsenalSectionData* GetDataForSection(ArsenalSectionType type) const;

    FIELDS(FIELD(Sections))
};

struct ConsumableData {
    Shared::Messages::Configs::ConsumableType Type{};
    std::shared_ptr<Engine::Sprite> BigIcon;
    std::shared_ptr<Engine::Sprite> SmallIcon;
    Text Name;
    Text Description;

    FIELDS(FIELD(Type), OPTIONAL(BigIcon), OPTIONAL(SmallIcon), FIELD(Name), FIELD(Description))
};

struct ConsumablePackData {
    Text ID; ///< The id of the pack's template.
    Shared::Messages::Configs::ConsumableType Type{};
    std::shared_ptr<Engine::Sprite> Icon;
    Text Name;

    FIELDS(FIELD(ID), FIELD(Type), OPTIONAL(Icon), FIELD(Name))
};

class VisualConsumablesConfig final : public Engine::Asset {
public:
    List<ConsumableData> ConsumableDataList;
    List<ConsumablePackData> ConsumablePackDataList;

    const ConsumableData* GetDataForType(Shared::Messages::Configs::ConsumableType type) const;
    const ConsumablePackData* GetPackDataByID(std::string_view id) const;

    FIELDS(FIELD(ConsumableDataList), FIELD(ConsumablePackDataList))
};

} // namespace Client
