#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "model/Members.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/TemplateConfigs.h"

namespace Shared::Messages {

namespace Configs {

struct ChestTemplateConfig : BaseConfig, IEntityTemplateList, IValidableConfig {
    static constexpr std::string_view SECTION_NAME = "ChestTemplateConfig";
    List<std::shared_ptr<Entities::Templates::ChestTemplate>> Chests = EMPTY;
    List<RarityParametrizedUint> RarityMinCards = EMPTY; ///< The least number of cards of each rarity, in every chest.
    uint32_t MultiplyChance = 1;

    EntityTemplates AsEnumerable() const override { return Join(Chests); }
    /// The message tells what is wrong with the first bad chest.
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(Chests), MEMBER(RarityMinCards), MEMBER(MultiplyChance), MEMBERS_OF(BaseConfig))
};

struct ChestGroupTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "ChestGroupTemplateConfig";
    TEMPLATE_LIST(ChestGroupTemplates, ChestGroupTemplate)

    /// Gives the id of the chest that a group stands for in the room. Any other id is its own answer, and an unknown
    /// one is an error.
    static Text GetChestNormalizedTemplate(std::string_view templateId, int32_t lastUnlockedRoom,
                                           const Entities::Templates::IEquipTemplates& templates);
    /// Gives the chest that a group stands for. For anything but a group the answer is false and the id empty.
    static bool TryGetChestNormalizedTemplate(std::string_view templateId, int32_t lastUnlockedRoom,
                                              const Entities::Templates::IEquipTemplates& templates,
                                              Text& chestTemplate);
};

struct CardPackGroupTemplateConfig : BaseConfig, IEntityTemplateList {
    static constexpr std::string_view SECTION_NAME = "CardPackGroupTemplateConfig";
    TEMPLATE_LIST(CardPackGroupTemplates, CardPackGroupTemplate)

    /// Gives the id of the card pack that a group stands for in the room, as it is done for chests.
    static Text GetCardPackNormalizedTemplate(std::string_view templateId, int32_t lastUnlockedRoom,
                                              const Entities::Templates::IEquipTemplates& templates);
    static bool TryGetCardPackNormalizedTemplate(std::string_view templateId, int32_t lastUnlockedRoom,
                                                 const Entities::Templates::IEquipTemplates& templates,
                                                 Text& cardPackTemplate);
};

struct ItemWeigthsByRoom {
    Text ItemId;
    int32_t Room = 0;
    int32_t Weight = 0;

    MEMBERS(MEMBER(ItemId), MEMBER(Room), MEMBER(Weight))
};

struct RarityCountsByRoom {
    Entities::EntityRarity Rarity{};
    uint32_t Count = 0;
    int32_t Room = 0;

    MEMBERS(MEMBER(Rarity), MEMBER(Count), MEMBER(Room))
};

/// The cards that a chest can add for an advertisement.
struct ChestAdCardsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ChestAdCardsConfig";
    List<std::shared_ptr<Configs::ItemWeigthsByRoom>> ItemWeigthsByRoom;
    List<Configs::RarityCountsByRoom> RarityCountsByRoom;
    // The weight of each item by room. It is absent until `BuildIndex`.
    Map<int32_t, Map<Text, int32_t>> ItemWeigthsByRoomCache;
    Map<int32_t, Map<Entities::EntityRarity, uint32_t>> RarityCountsByRoomCache;

    /// Fails when a room names an item or a rarity twice. Each cache is replaced once its own list has been read.
    void BuildIndex();

    MEMBERS(MEMBER(ItemWeigthsByRoom), MEMBER(RarityCountsByRoom), MEMBERS_OF(BaseConfig))
};

/// The free chest of the main menu.
struct MainMenuChestsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "MainMenuChestsConfig";
    Text ChestGroupId = "";
    int32_t UnlockTimeInSeconds = 0;
    int32_t FistUnlockTimeInSeconds = 0; ///< The time until a new player's first free chest opens.
    int32_t UnlockToleranceInSeconds = 5;

    MEMBERS(MEMBER(ChestGroupId), MEMBER(UnlockTimeInSeconds), MEMBER(FistUnlockTimeInSeconds),
            MEMBER(UnlockToleranceInSeconds), MEMBERS_OF(BaseConfig))
};

} // namespace Configs

namespace NoobyChestPool::Template {

struct NoobyChestStage {
    Text ChestId = "";
    int32_t Order = 0;

    MEMBERS(MEMBER(ChestId), MEMBER(Order))
};

} // namespace NoobyChestPool::Template

namespace Configs {

/// The chests of a new player's first stages.
struct NoobyChestPoolConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "NoobyChestPoolConfig";
    List<std::shared_ptr<NoobyChestPool::Template::NoobyChestStage>> NoobyChestStages = EMPTY;

    MEMBERS(MEMBER(NoobyChestStages), MEMBERS_OF(BaseConfig))
};

} // namespace Configs

namespace Entities::Templates {

struct CardPackTemplateConfig : Configs::BaseConfig, Configs::IEntityTemplateList, Configs::IValidableConfig {
    static constexpr std::string_view SECTION_NAME = "CardPackTemplateConfig";
    List<std::shared_ptr<CardPackTemplate>> CardPacks = EMPTY;
    /// The least number of cards of each rarity, in every pack.
    List<Configs::RarityParametrizedUint> RarityMinCards = EMPTY;
    uint32_t MultiplyChance = 1;

    Configs::EntityTemplates AsEnumerable() const override { return Join(CardPacks); }
    bool IsValid(IConfigProvider& configProvider, std::string& errorMessage) override;

    MEMBERS(MEMBER(CardPacks), MEMBER(RarityMinCards), MEMBER(MultiplyChance), MEMBERS_OF(BaseConfig))
};

struct ChestVisualConfig : Configs::BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ChestVisualConfig";
    List<std::shared_ptr<ChestVisualTemplate>> VisualTemplates = EMPTY;

    MEMBERS(MEMBER(VisualTemplates), MEMBERS_OF(BaseConfig))
};

} // namespace Entities::Templates
} // namespace Shared::Messages
