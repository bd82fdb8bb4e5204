/*
 * Gathers the item templates of many configs into one map by id, and joins them with the display
 * tables to tell how an item is named and drawn. Setup fills both sides and has to run before the
 * lookups are of use. GetLook is where the paths meet: it resolves a group to the chest or card
 * pack of the player's room, finds the visual entry for that id, and builds the icon's path from
 * the kind of template. What is missing on the way gives null or an empty text, not an exception.
 */
#include "core/data/EntityTemplatesHolder.h"

#include "core/data/ConfigLocator.h"
#include "core/data/DisplayData.h"
#include "model/Lookups.h"
#include "model/chests/ChestConfigs.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/Entities.h"
#include "model/entities/TemplateConfigs.h"
#include "resources/LoadedAsset.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities::Templates;

namespace Client {
namespace {

/// Gives the group's entry for the room, or an empty text.
template <class Entries, class Member>
Text EntryForRoom(const Entries& entries, int32_t room, Member member)
{
    // The room must match exactly: with entries for rooms 1 and 2, room 3 gives an empty text.
    // Negative rooms are ruled out before the cast, which would turn -1 into 4294967295.
    for (const auto& entry : entries)
        if (room >= 0 && entry && entry->RoomId == static_cast<uint32_t>(room))
            return (*entry).*member;
    return "";
}

// True if the template is of one of the classes or derived from it. The casts stop at the first
// that succeeds.
template <class... Classes>
bool IsAnyOf(const BaseEntityTemplate& itemTemplate)
{
    return (dynamic_cast<const Classes*>(&itemTemplate) || ...);
}

/// Loads an asset that the screens cannot do without.
template <class T>
std::shared_ptr<T> LoadNeeded(const char* path)
{
    // A missing asset is logged but does not stop Setup. The null is stored, and the GetVisual
    // methods test for it.
    auto asset = LoadFromContent<T>(path);
    if (!asset)
        Logger::Global().LogError("The content lacks {0}", path);
    return asset;
}

} // namespace

EntityTemplatesHolder::EntityTemplatesHolder() = default;
EntityTemplatesHolder::~EntityTemplatesHolder() = default;

void EntityTemplatesHolder::Setup()
{
    _ballsVisual = LoadNeeded<BallsVisualDataConfig>("Assets/Data/ExportData/ballsVisual.asset");
    _equipVisual = LoadNeeded<NotBallsVisualDataConfig>("Assets/Data/ExportData/notBallsVisual.asset");
    _chestVisual = ConfigLocator::GetTypedConfig<ChestVisualConfig>(); // The config is kept for the whole run.
    _seasonsVisual = LoadNeeded<SeasonsVisualDataConfig>("Assets/Data/ExportData/seasonsVisual.asset");
    _specialOfferData = LoadNeeded<SpecialOfferDatas>("Assets/AssetBundles/Data/PackDatas.asset");
    _leaguesVisual = LoadNeeded<LeagueVisualConfig>("Assets/Data/ExportData/LeagueVisualConfig.asset");

    // Both are emptied together, so that a second Setup neither reports each template as a
    // duplicate nor counts the items twice.
    _templates.clear();
    _totalItems.clear();
    AddTemplates<BallTemplateConfig>();
    AddTemplates<GlovesTemplateConfig>();
    AddTemplates<ShoesTemplateConfig>();
    AddTemplates<CharacterTemplateConfig>();
    AddTemplates<AccessoryTemplateConfig>();
    AddTemplates<TrainingTemplateConfig>();
    AddTemplates<CardTemplateConfig>();
    AddTemplates<GlassesTemplateConfig>();
    AddTemplates<ChestTemplateConfig>();
    AddTemplates<CardPackTemplateConfig>();
    AddTemplates<CardPackGroupTemplateConfig>();
    AddTemplates<SilverPackTemplatesConfig>();
    AddTemplates<GoldPackTemplatesConfig>();
    AddTemplates<ChestGroupTemplateConfig>();
    AddTemplates<SpecialOfferItemTemplateConfig>();
    AddTemplates<ConsumableBoostersConfig>();

    // Set before the event, so that listeners find the holder ready.
    _isInited = true;
    OnInited.Raise();
}

template <class Config>
void EntityTemplatesHolder::AddTemplates()
{
    // The config is needed only during the loop: _templates shares ownership of each template,
    // which so outlives it. If the config is missing, its items are simply unknown afterwards.
    const auto config = ConfigLocator::BorrowTypedConfig<Config>();
    if (!config)
        return;
    for (const auto& itemTemplate : config->AsEnumerable())
        Add(itemTemplate);
}

void EntityTemplatesHolder::Add(const std::shared_ptr<BaseEntityTemplate>& itemTemplate)
{
    // A repeated id is logged and left before the count below, so that _totalItems does not grow
    // for it.
    if (!_templates.Add(itemTemplate->Id, itemTemplate)) {
        Logger::Global().LogError("Two templates have the id {0}", itemTemplate->Id);
        return;
    }
    const auto* upgradeable = dynamic_cast<const IUpgradeableEntityTemplate*>(itemTemplate.get());
    // Only items that can rise at least once are counted, by rarity: a highest level of 1 adds
    // nothing, 2 adds one.
    if (upgradeable && upgradeable->GetMaxLevel() >= 2)
        ++_totalItems[itemTemplate->Rarity];
}

// Gives null if the template does not suit the class of the item, for instance when the id of an
// upgradeable item leads to a template without levels. A caller may thus rely on the matching
// template class when the result is not null.
std::shared_ptr<BaseEntityTemplate> EntityTemplatesHolder::GetTemplateOf(const Entities::BaseEntity& item) const
{
    auto itemTemplate = GetTemplateById(item.TemplateId);
    const bool isOfOtherKind = (dynamic_cast<const Entities::BaseUpgradeableEntity*>(&item)
                                && !std::dynamic_pointer_cast<IUpgradeableEntityTemplate>(itemTemplate))
        || (dynamic_cast<const Entities::ConsumableItem*>(&item)
            && !std::dynamic_pointer_cast<ConsumableTemplate>(itemTemplate));
    return isOfOtherKind ? nullptr : itemTemplate;
}

std::vector<std::shared_ptr<BaseEntityTemplate>> EntityTemplatesHolder::GetTemplatesOfType(EntityType type) const
{
    std::vector<std::shared_ptr<BaseEntityTemplate>> found;
    // This walks the whole map, so the result has the map's order and is empty if nothing fits.
    for (const auto& [id, itemTemplate] : _templates)
        if (itemTemplate->Type == type)
            found.push_back(itemTemplate);
    return found;
}

// The id is that of the item which the card is for, not the card's own. The map is keyed by the
// latter, hence the search through all templates.
std::shared_ptr<CardTemplate> EntityTemplatesHolder::GetCardTemplateForId(std::string_view itemId) const
{
    for (const auto& [id, itemTemplate] : _templates)
        if (auto card = std::dynamic_pointer_cast<CardTemplate>(itemTemplate); card && card->For == itemId)
            return card;
    return nullptr;
}

// A group gives the chest of the room, a plain chest gives its own id, and anything else, an
// unknown id included, gives an empty text. GetLook uses that empty text as the sign that the item
// is no chest.
Text EntityTemplatesHolder::GetChestFromGroup(const Text& chestId, int32_t lastUnlockedRoomId) const
{
    const auto itemTemplate = GetTemplateById(chestId);
    if (const auto* group = dynamic_cast<const ChestGroupTemplate*>(itemTemplate.get()))
        return EntryForRoom(group->ChestsInRooms, lastUnlockedRoomId, &ChestsInRoom::ChestId);
    return itemTemplate && itemTemplate->Type == EntityType::Chest ? chestId : Text("");
}

// Works as GetChestFromGroup does, for card packs.
Text EntityTemplatesHolder::GetCardPackFromGroup(const Text& cardPackId, int32_t lastUnlockedRoomId) const
{
    const auto itemTemplate = GetTemplateById(cardPackId);
    if (const auto* group = dynamic_cast<const CardPackGroupTemplate*>(itemTemplate.get()))
        return EntryForRoom(group->CardPacksInRooms, lastUnlockedRoomId, &CardPacksInRoom::CardPackId);
    return itemTemplate && itemTemplate->Type == EntityType::CardPack ? cardPackId : Text("");
}

ItemLook EntityTemplatesHolder::GetLook(const BaseEntityTemplate& itemTemplate, int32_t lastUnlockedRoomId) const
{
    // Takes a plain or a shared pointer to any type with Name and Icon. Null gives an empty look,
    // so the calls below need not test what they found.
    const auto look = [&](const auto& visual) {
        ItemLook found;
        if (!visual)
            return found;
        found = {visual->Name, "", visual->Icon, ""};
        // Without an icon name the path stays empty, instead of naming a file that has no name.
        if (!visual->Icon.empty())
            found.IconPath = GetPathToIcon(itemTemplate, visual->Icon);
        // Decided at compile time for each type: one without a Description still compiles and
        // keeps the empty text.
        if constexpr (requires { visual->Description; })
            found.Description = visual->Description;
        return found;
    };
    // These packs carry their name and icon in the template, so no display table is asked.
    if (IsAnyOf<SilverPackTemplate, GoldPackTemplate>(itemTemplate))
        return look(&itemTemplate);
    // The look is that of the room's chest, but the icon's path is still built from the template
    // passed in. GetPathToIcon therefore has to know ChestGroupTemplate as well.
    if (const Text chest = GetChestFromGroup(itemTemplate.Id, lastUnlockedRoomId); !chest.empty())
        return look(GetVisualChestData(chest));
    // Card packs have no entry in a table: the name is fixed and the picture follows from the
    // rarity of the pack found for the room.
    if (const auto pack =
            GetCastedTemplateById<CardPackTemplate>(GetCardPackFromGroup(itemTemplate.Id, lastUnlockedRoomId)))
        return {"Card Pack", "", "", GetPathToCardPackIcon(pack->Rarity)};
    // All other kinds are looked for in the gear table, and an id that is not there gives an empty
    // look.
    return itemTemplate.Type == EntityType::Ball ? look(GetVisualBallData(itemTemplate.Id))
                                                 : look(GetVisualEquipData(itemTemplate.Id));
}

ItemLook EntityTemplatesHolder::GetLook(std::string_view id, int32_t lastUnlockedRoomId) const
{
    const auto itemTemplate = GetTemplateById(id);
    return itemTemplate ? GetLook(*itemTemplate, lastUnlockedRoomId) : ItemLook();
}

// The pointer leads into the list of the loaded asset. It should not be kept beyond the next
// Setup, which replaces that asset. The same holds for gear, leagues and seasons.
const BallsVisualData* EntityTemplatesHolder::GetVisualBallData(std::string_view id) const
{
    return _ballsVisual ? FindBy(_ballsVisual->Data, &BallsVisualData::ID, id) : nullptr;
}
const NotBallsVisualData* EntityTemplatesHolder::GetVisualEquipData(std::string_view id) const
{
    return _equipVisual ? FindBy(_equipVisual->Data, &NotBallsVisualData::ID, id) : nullptr;
}
// Unlike the plain pointers of the other tables, this one shares ownership, so the entry may be
// kept.
std::shared_ptr<ChestVisualTemplate> EntityTemplatesHolder::GetVisualChestData(std::string_view id) const
{
    return _chestVisual ? FindBy(_chestVisual->VisualTemplates, &ChestVisualTemplate::ChestId, id) : nullptr;
}
const LeagueVisualConfigData* EntityTemplatesHolder::GetVisualLeagueData(std::string_view id) const
{
    return _leaguesVisual ? FindBy(_leaguesVisual->Data, &LeagueVisualConfigData::LeagueId, id) : nullptr;
}
const SeasonsVisualData* EntityTemplatesHolder::GetVisualSeasonData(std::string_view id) const
{
    return _seasonsVisual ? FindBy(_seasonsVisual->Data, &SeasonsVisualData::Id, id) : nullptr;
}
// An unknown id still gives the default pack if the table has one, so a result does not prove that
// the id exists.
std::shared_ptr<SpecialOfferData> EntityTemplatesHolder::GetVisualSpecialOfferData(std::string_view id) const
{
    return _specialOfferData ? _specialOfferData->GetPackData(id) : nullptr;
}

// Only the ball table has such a picture, so the id of any other item gives an empty text.
Text EntityTemplatesHolder::GetPathToLegendaryItemCardBackground(std::string_view itemID) const
{
    const BallsVisualData* ball = GetVisualBallData(itemID);
    return ball ? ball->LegendaryImgBack : Text("");
}

std::string EntityTemplatesHolder::GetPathToIcon(const BaseEntityTemplate& itemTemplate, std::string_view iconName)
{
    // Balls are tested before upgradeable items, so that a template which is both gets the path
    // for balls and not the one for gear.
    if (IsAnyOf<BallTemplate>(itemTemplate))
        return GetPathToBallIcon(iconName);
    if (IsAnyOf<IUpgradeableEntityTemplate>(itemTemplate))
        return GetPathToEquipIcon(iconName);
    if (IsAnyOf<ChestTemplate, ChestGroupTemplate>(itemTemplate))
        return GetPathToChestIcon(iconName);
    if (IsAnyOf<GoldPackTemplate, SilverPackTemplate>(itemTemplate))
        return GetPathToCurrencyIcon(iconName);
    if (IsAnyOf<ConsumableBoosterTemplate, ConsumableBoosterPackTemplate>(itemTemplate))
        return GetPathToConsumableIcon(iconName);
    // Kinds without a folder of their own, such as card packs, end here.
    return "";
}

std::string EntityTemplatesHolder::GetPathToCardPackIcon(EntityRarity rarity)
{
    switch (rarity) {
    case EntityRarity::Common:
        return "Assets/AssetBundles/Textures/UI/IngameShop/PIC_card_stat_blue.png";
    case EntityRarity::Rare:
        return "Assets/AssetBundles/Textures/UI/IngameShop/PIC_card_stat_gold.png";
    case EntityRarity::Epic:
        return "Assets/AssetBundles/Textures/UI/IngameShop/PIC_card_stat_violet.png";
    case EntityRarity::Legendary:
        return "Assets/AssetBundles/Textures/UI/IngameShop/ICN_card_stat_legendary.png";
    }
    // Reached only by a number outside the enum. As the switch has no default, compilers can warn
    // when a new rarity is not handled.
    return "";
}

// The larger pictures, with the same empty answer for an unknown rarity.
std::string EntityTemplatesHolder::GetPathToBigCardPackIcon(EntityRarity rarity)
{
    switch (rarity) {
    case EntityRarity::Common:
        return "Assets/AssetBundles/Textures/UI/AdCinema/ICN_card_common.png";
    case EntityRarity::Rare:
        return "Assets/AssetBundles/Textures/UI/AdCinema/ICN_card_rare.png";
    case EntityRarity::Epic:
        return "Assets/AssetBundles/Textures/UI/AdCinema/ICN_card_epic.png";
    case EntityRarity::Legendary:
        return "Assets/AssetBundles/Textures/UI/AdCinema/ICN_card_legendary.png";
    }
    return "";
}

} // namespace Client
