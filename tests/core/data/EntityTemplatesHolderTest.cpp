/*
 * Checks the catalogue of item templates from two sides. One test fills a few configs by hand and
 * looks at how the holder gathers, counts, casts and looks up templates. The other reads the
 * packaged content and checks that what the configs name has a look, a text and a picture. Both
 * create a world and then the TestConfigs before they call Setup(), because the holder finds no
 * template until then. The log sink is shared by the whole program, so each test gives it back
 * before it ends.
 */
#include "core/data/EntityTemplatesHolder.h"

#include <set>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/data/DisplayData.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/RegisterGameData.h"
#include "core/data/Vocabulary.h"
#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "engine/ui/RegisterUi.h"
#include "model/chests/ChestConfigs.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/TemplateConfigs.h"
#include "model/fame/FameLevels.h"
#include "model/fame/Sponsors.h"
#include "model/leagues/LeaguesConfig.h"
#include "model/match/EmojiChat.h"
#include "model/quests/QuestTemplates.h"
#include "model/season/SeasonPass.h"
#include "tests/core/data/TestConfigs.h"
#include "tools/content_builder/SourceContent.h"

using namespace Client;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Entities::Templates;

namespace {

// Builds a template with levels numbered from 1, so `levels` = 10 gives Level 1 to 10 and the
// default of 0 leaves the list empty.
template <class Template>
std::shared_ptr<Template> Item(const char* id, EntityRarity rarity = EntityRarity::Common, int levels = 0)
{
    const auto item = std::make_shared<Template>();
    item->Id = id;
    item->Rarity = rarity;
    // For a template type without LevelParams the loop is discarded at compile time, so the same
    // helper also serves kinds that have no levels.
    if constexpr (requires { item->LevelParams; })
        for (int level = 1; level <= levels; ++level)
            item->LevelParams.emplace_back().Level = level;
    return item;
}

// The member pointer says which list of the config to fill. It also fixes both template arguments,
// since a braced list cannot be deduced from, and so callers can write their items in plain
// braces.
template <class Config, class Template>
std::shared_ptr<Config> Filled(Shared::List<std::shared_ptr<Template>> Config::* list,
                               std::vector<std::shared_ptr<Template>> items)
{
    // A shared_ptr has no ->* operator, so it is dereferenced before the member pointer is
    // applied.
    const auto config = std::make_shared<Config>();
    (*config).*list = std::move(items);
    return config;
}

} // namespace

TEST(EntityTemplatesHolder, GathersTheTemplatesOfAllConfigs)
{
    Engine::World world;
    Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) { });
    const auto group = Item<ChestGroupTemplate>("group");
    // Room 2 is left out on purpose of the list; the lookups below use room 3, which is listed,
    // and -1, which lies below every room here.
    group->ChestsInRooms = {std::make_shared<ChestsInRoom>(ChestsInRoom{1, "small"}),
                            std::make_shared<ChestsInRoom>(ChestsInRoom{3, "big"})};
    const auto card = Item<CardTemplate>("card");
    // Links the card to the ball. Its own Id differs, so a lookup by "hammer" can only reach it
    // through this field.
    card->For = "hammer";
    const TestConfigs configs({
        Filled(&BallTemplateConfig::Ball,
               {Item<BallTemplate>("hammer", EntityRarity::Common, 10),
                Item<BallTemplate>("plain", EntityRarity::Common, 1),
                Item<BallTemplate>("titan", EntityRarity::Legendary, 2)}),
        Filled(&ShoesTemplateConfig::Shoes, {Item<ShoesTemplate>("sneakers", EntityRarity::Common, 5)}),
        Filled(&CardTemplateConfig::Cards, {card}),
        Filled(&ChestTemplateConfig::Chests, {Item<ChestTemplate>("small"), Item<ChestTemplate>("big")}),
        Filled(&ChestGroupTemplateConfig::ChestGroupTemplates, {group}),
    });

    EntityTemplatesHolder holder;
    int raised = 0;
    // Attached before the first Setup(), so that both calls are counted.
    holder.OnInited.Add([&] { ++raised; });
    EXPECT_FALSE(holder.GetTemplateById("hammer"));
    holder.Setup();
    // A second Setup() stands for another sign-in. It has to raise the event again but replace
    // what was gathered: if it added to it, the common items below would count 4 instead of 2.
    holder.Setup();
    Engine::Log::SetSink(nullptr);
    EXPECT_EQ(raised, 2);
    // "hammer" with 10 levels and "sneakers" with 5 are counted. "plain" is common too but has a
    // single level, and the card, the chests and the group have none.
    EXPECT_EQ(holder.TotalItems(EntityRarity::Common), 2u) << "what can be upgraded, once";
    EXPECT_EQ(holder.TotalItems(EntityRarity::Legendary), 1u);

    std::string balls;
    // The templates come back in the order of their config, which the joined string makes part of
    // the check.
    for (const auto& ball : holder.GetCastedTemplatesOfType<BallTemplate>(EntityType::Ball))
        balls += ball->Id.Str() + " ";
    EXPECT_EQ(balls, "hammer plain titan ");
    // "big" is known, but as a chest. Asking for it as a ball gives an empty pointer rather than a
    // wrong cast.
    EXPECT_FALSE(holder.GetCastedTemplateById<BallTemplate>("big"));
    EXPECT_EQ(holder.GetCardTemplateForId("hammer")->Id, "card");
    EXPECT_FALSE(holder.GetCardTemplateForId("titan"));

    // The id of a plain chest is returned as it is, whatever the room. Only a group is resolved by
    // room, and an unlisted room or an id that is neither chest nor group gives an empty id.
    EXPECT_EQ(holder.GetChestFromGroup("small", 3), "small");
    EXPECT_EQ(holder.GetChestFromGroup("group", 3), "big");
    EXPECT_EQ(holder.GetChestFromGroup("group", -1), "");
    EXPECT_EQ(holder.GetChestFromGroup("card", 3), "");
    EXPECT_EQ(EntityTemplatesHolder::GetPathToBallIcon("a"), "Assets/AssetBundles/Textures/Items/Balls/ItmIcons/a.png");
}

TEST(EntityTemplatesHolder, ShowsAllThatTheServerNames)
{
    Engine::World world;
    Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) { });
    // The classes of the interface and of the game data are registered in the world before
    // SourceContent is built from it.
    Engine::RegisterUi(world.Classes());
    RegisterGameData(world.Classes());
    const ContentSource source = ContentSource::Read("content");
    const SourceContent content(source, world);
    const TestConfigs configs;
    EntityTemplatesHolder holder;
    holder.Setup();

    // Gaps are collected instead of failing one by one, so a single run names them all, and the
    // set drops repeats such as an icon shared by several items.
    std::set<std::string> missing;
    const auto expectTexts = [&](std::string_view id, std::initializer_list<Text> keys) {
        for (const Text& key : keys)
            if (Localization::GetTranslation(key).empty())
                missing.insert(Engine::Format("{0}: no text for {1}", id, key));
    };
    // `keys` are pointers to the text fields of whichever visual type is passed. A null look is
    // noted once and its texts are skipped; with no keys, only the presence of the look is
    // checked.
    const auto expectLook = [&](std::string_view id, const auto* look, auto... keys) {
        if (look)
            expectTexts(id, {(*look).*keys...});
        else
            missing.insert(Engine::Format("{0} has no look", id));
    };
    // Looks the path up among the packaged files; the picture itself is not loaded.
    const auto expectPicture = [&](const std::string& path) {
        if (!source.Packaged.contains(path))
            missing.insert("no picture " + path);
    };
    // An item whose look has an empty IconPath is passed over here; the loops further down check
    // the looks themselves.
    for (const EntityType type : {EntityType::Ball, EntityType::Character, EntityType::Shoes, EntityType::Gloves,
                                  EntityType::Glasses, EntityType::Accessory, EntityType::Workout, EntityType::Chest,
                                  EntityType::CardPack, EntityType::SilverPack, EntityType::GoldPack})
        for (const auto& item : holder.GetTemplatesOfType(type))
            if (const ItemLook look = holder.GetLook(*item); !look.IconPath.empty())
                expectPicture(look.IconPath);
    for (const auto& ball : holder.GetTemplatesOfType(EntityType::Ball))
        expectLook(ball->Id, holder.GetVisualBallData(ball->Id), &BallsVisualData::Name, &BallsVisualData::Description);
    // These six kinds share one visual table, while balls have their own with a different data
    // type.
    for (const EntityType type : {EntityType::Character, EntityType::Shoes, EntityType::Gloves, EntityType::Glasses,
                                  EntityType::Accessory, EntityType::Workout})
        for (const auto& item : holder.GetTemplatesOfType(type))
            expectLook(item->Id, holder.GetVisualEquipData(item->Id), &NotBallsVisualData::Name,
                       &NotBallsVisualData::Description);
    for (const auto& chest : holder.GetTemplatesOfType(EntityType::Chest)) {
        const auto look = holder.GetVisualChestData(chest->Id);
        expectLook(chest->Id, look.get(), &ChestVisualTemplate::Name);
        // A chest without a look was already noted by expectLook, and there is no texture name to
        // read from it.
        if (look)
            expectPicture(EntityTemplatesHolder::GetPathToChestTexture(look->MainTexture));
    }
    for (const auto& group : holder.GetCastedTemplatesOfType<ChestGroupTemplate>(EntityType::ChestGroup))
        for (const auto& given : group->ChestsInRooms) {
            // A group has no look of its own to compare: in a given room it has to show the name
            // and icon of the chest that it gives there.
            const ItemLook look = holder.GetLook(*group, static_cast<int32_t>(given->RoomId));
            const auto chest = holder.GetVisualChestData(given->ChestId);
            EXPECT_EQ(look.Name, chest->Name) << group->Id.Str();
            EXPECT_EQ(look.IconPath, EntityTemplatesHolder::GetPathToChestIcon(chest->Icon)) << group->Id.Str();
        }

    const LocalConfigHolder& tables = LocalConfigHolder::Default();
    for (const auto& pack : holder.GetTemplatesOfType(EntityType::ConsumableBoosterPack))
        expectLook(pack->Id, tables.VisualConsumablesConfig->GetPackDataByID(pack->Id), &ConsumablePackData::Name);
    const auto boosters = holder.GetCastedTemplatesOfType<ConsumableBoosterTemplate>(EntityType::ConsumableBooster);
    // Boosters find their look by ConsumableType, unlike the packs above, which use their Id.
    for (const auto& booster : boosters)
        expectLook(booster->Id, tables.VisualConsumablesConfig->GetDataForType(booster->ConsumableType),
                   &ConsumableData::Name, &ConsumableData::Description);
    for (const auto& sponsor : ConfigLocator::GetTypedConfig<SponsorsConfig>()->SponsorsTemplates)
        expectLook(sponsor->Id, tables.VisualSponsorConfig->GetSponsorData(sponsor->Id), &SponsorVisualData::Name);
    for (const auto& league : ConfigLocator::GetTypedConfig<LeaguesConfig>()->LeagueDescriptions)
        expectLook(league->Id, holder.GetVisualLeagueData(league->Id), &LeagueVisualConfigData::Name);
    for (const auto& season : ConfigLocator::GetTypedConfig<SeasonsConfig>()->SeasonTemplates) {
        // No keys are passed because the season's name is a text key of the template, checked on
        // the next line, and not a field of the look.
        expectLook(season->Id, holder.GetVisualSeasonData(season->Id));
        expectTexts(season->Id, {season->Name});
    }
    for (const auto& level : ConfigLocator::GetTypedConfig<FameLevelConfig>()->FameLevels)
        expectLook(std::to_string(level->Id), tables.VisualFameLevelConfig->GetFameLvlData(level->Id),
                   &FameLevelVisualData::Title);
    // The name of a quest is a text key itself, and the key of its description is derived from it.
    for (const auto& quest : ConfigLocator::GetTypedConfig<QuestsConfig>()->QuestTemplates)
        expectTexts(quest->Id, {quest->Name, Vocabulary::GetQuestDescriptionLocKey(quest->Name)});
    // An emoji may carry a picture, a message or both, so an empty field is no gap.
    for (const auto& emoji : ConfigLocator::GetTypedConfig<Shared::Messages::EmojiChat::EmojiConfig>()->Emojis) {
        if (!emoji->Visual.empty())
            expectPicture(EntityTemplatesHolder::GetPathToEmojiIcon(emoji->Visual));
        if (!emoji->Message.empty())
            expectTexts(emoji->Id, {emoji->Message});
    }
    Engine::Log::SetSink(nullptr);
    // The matcher prints the content of the set when it fails, which gives the full list of gaps.
    EXPECT_THAT(missing, testing::IsEmpty());
}
