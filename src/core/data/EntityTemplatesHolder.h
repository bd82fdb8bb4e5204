#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Format.h"
#include "engine/base/Map.h"
#include "model/entities/EntityType.h"
#include "model/entities/Templates.h"

namespace Shared::Messages::Entities::Templates {
struct ChestVisualConfig;
struct ChestVisualTemplate;
} // namespace Shared::Messages::Entities::Templates

namespace Client {

struct BallsVisualData;
struct LeagueVisualConfigData;
struct NotBallsVisualData;
struct SeasonsVisualData;
class BallsVisualDataConfig;
class LeagueVisualConfig;
class NotBallsVisualDataConfig;
class SeasonsVisualDataConfig;
class SpecialOfferData;
class SpecialOfferDatas;

using Engine::Text;
using Shared::Messages::Entities::EntityRarity;
using Shared::Messages::Entities::EntityType;
using Shared::Messages::Entities::Templates::BaseEntityTemplate;
using Shared::Messages::Entities::Templates::CardTemplate;
using Shared::Messages::Entities::Templates::ChestVisualConfig;
using Shared::Messages::Entities::Templates::ChestVisualTemplate;

/// The folder of one kind of pictures in the content packages. Called with a name, it answers the path.
struct AssetPath {
    const char* Pattern;

    std::string operator()(std::string_view name) const { return Engine::Format(Pattern, name); }
};

/// The name and picture of an item. They are empty where the designers' tables have nothing.
struct ItemLook {
    Text Name = ""; ///< The name and the description are keys of the texts.
    Text Description = "";
    Text Icon = ""; ///< The name of the picture's file, without folder and extension.
    std::string IconPath;
};

/// Knows every kind of item by its id, with what the screens show of it. It is filled after each login from the
/// server's configs and the content packages.
class EntityTemplatesHolder final : public Engine::Object {
public:
    EntityTemplatesHolder();
    ~EntityTemplatesHolder();

    Engine::Event<> OnInited;

    void Setup();
    bool IsInited() const { return _isInited; }
    /// Counts the items of this rarity that a player can collect, which are those that rise by levels.
    uint64_t TotalItems(EntityRarity rarity) const { return _totalItems.Get(rarity); }

    // --- Templates. The answers are null for an unknown id, and for a template of another class

    std::shared_ptr<BaseEntityTemplate> GetTemplateById(std::string_view id) const { return _templates.Get(Text(id)); }
    /// Gives the item's own template. The answer is also null when the template is of another kind than the item, which
    /// then counts for nothing.
    std::shared_ptr<BaseEntityTemplate> GetTemplateOf(const Shared::Messages::Entities::BaseEntity& item) const;
    template <class T>
    std::shared_ptr<T> GetCastedTemplateById(std::string_view id) const
    {
        return std::dynamic_pointer_cast<T>(GetTemplateById(id));
    }
    std::vector<std::shared_ptr<BaseEntityTemplate>> GetTemplatesOfType(EntityType type) const;
    /// Gives the templates of this type that are of the class T.
    template <class T>
    std::vector<std::shared_ptr<T>> GetCastedTemplatesOfType(EntityType type) const
    {
        std::vector<std::shared_ptr<T>> found;
        for (const auto& itemTemplate : GetTemplatesOfType(type))
            if (auto casted = std::dynamic_pointer_cast<T>(itemTemplate))
                found.push_back(std::move(casted));
        return found;
    }
    /// Gives the card that upgrades the item.
    std::shared_ptr<CardTemplate> GetCardTemplateForId(std::string_view itemId) const;
    /// Gives the chest itself, or the group's chest for the room, and an empty text for anything else.
    Text GetChestFromGroup(const Text& chestId, int32_t lastUnlockedRoomId) const;
    Text GetCardPackFromGroup(const Text& cardPackId, int32_t lastUnlockedRoomId) const;

    /// Gives the look of anything that a player can get, except boosters, whose pictures stand in
    /// `VisualConsumablesConfig`. A group looks like what it gives in the room.
    ItemLook GetLook(const BaseEntityTemplate& itemTemplate, int32_t lastUnlockedRoomId = 0) const;
    ItemLook GetLook(std::string_view id, int32_t lastUnlockedRoomId = 0) const;

    // --- Display data. The answers are null where there are none

    const BallsVisualData* GetVisualBallData(std::string_view id) const;
    const NotBallsVisualData* GetVisualEquipData(std::string_view id) const;
    std::shared_ptr<ChestVisualTemplate> GetVisualChestData(std::string_view id) const;
    const LeagueVisualConfigData* GetVisualLeagueData(std::string_view id) const;
    const SeasonsVisualData* GetVisualSeasonData(std::string_view id) const;
    std::shared_ptr<SpecialOfferData> GetVisualSpecialOfferData(std::string_view id) const;
    Text GetPathToLegendaryItemCardBackground(std::string_view itemID) const;

    // --- Paths in the content packages

    static constexpr AssetPath GetPathToBallIcon{"Assets/AssetBundles/Textures/Items/Balls/ItmIcons/{0}.png"};
    static constexpr AssetPath GetPathToEquipIcon{"Assets/AssetBundles/Textures/Items/Equip/ItmIcons/{0}.png"};
    static constexpr AssetPath GetPathToBallTexture{"Assets/AssetBundles/Textures/Items/Balls/ItmTextures/{0}.png"};
    static constexpr AssetPath GetPathToChestIcon{"Assets/AssetBundles/Textures/Items/Chests/ItmIcons/{0}.png"};
    static constexpr AssetPath GetPathToChestTexture{"Assets/AssetBundles/Textures/Items/Chests/ItmTextures/{0}.png"};
    static constexpr AssetPath GetPathToLeagueIcon{"Assets/AssetBundles/Textures/Leagues/{0}.png"};
    static constexpr AssetPath GetPathToBallInsert{"Assets/AssetBundles/BallInserts/{0}.prefab"};
    static constexpr AssetPath GetPathToEmojiIcon{"Assets/AssetBundles/Textures/Emojis/{0}.png"};
    static constexpr AssetPath GetPathToSponsorIcon{"Assets/AssetBundles/Textures/Sponsors/{0}.png"};
    static constexpr AssetPath GetPathToCurrencyIcon{"Assets/AssetBundles/Textures/Items/Currency/{0}.png"};
    static constexpr AssetPath GetPathToSeasonPassBanner{"Assets/AssetBundles/Textures/SeasonPass/Banners/{0}.png"};
    static constexpr AssetPath GetPathToSeasonPassPopupPrint{"Assets/AssetBundles/Textures/SeasonPass/Prints/{0}.png"};
    static constexpr AssetPath GetPathToConsumableIcon{"Assets/AssetBundles/Textures/UI/Consumables/BigIcons/{0}.png"};
    /// Gives the path of an icon for this kind of item. It is empty for a kind without pictures.
    static std::string GetPathToIcon(const BaseEntityTemplate& itemTemplate, std::string_view iconName);
    static std::string GetPathToCardPackIcon(EntityRarity rarity);
    static std::string GetPathToBigCardPackIcon(EntityRarity rarity);

private:
    template <class Config>
    void AddTemplates();
    void Add(const std::shared_ptr<BaseEntityTemplate>& itemTemplate);

    bool _isInited = false;
    Engine::Map<Text, std::shared_ptr<BaseEntityTemplate>> _templates;
    Engine::Map<EntityRarity, uint64_t> _totalItems;
    std::shared_ptr<BallsVisualDataConfig> _ballsVisual;
    std::shared_ptr<NotBallsVisualDataConfig> _equipVisual;
    std::shared_ptr<ChestVisualConfig> _chestVisual;
    std::shared_ptr<SeasonsVisualDataConfig> _seasonsVisual;
    std::shared_ptr<SpecialOfferDatas> _specialOfferData;
    std::shared_ptr<LeagueVisualConfig> _leaguesVisual;
};

} // namespace Client
