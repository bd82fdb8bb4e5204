/*
 * Writes small JSON tables into content in memory, loads them through the world and checks what
 * their lookups return. Most cases are about the rules that differ from table to table: which of
 * two entries with the same key wins, and what a missing key gives. Read stores and loads one
 * table, while the last two tests fill the fixed paths from which LocalConfigHolder and
 * GameParameters load themselves. Classes have to be registered and the source set before anything
 * is read, which the fixture does.
 */
#include <gtest/gtest.h>

#include "core/data/AdjustEvents.h"
#include "core/data/DisplayData.h"
#include "core/data/EffectVisuals.h"
#include "core/data/GameParameters.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/RegisterGameData.h"
#include "engine/base/Log.h"
#include "engine/scene/Content.h"
#include "engine/scene/World.h"
#include "engine/ui/RegisterUi.h"
#include "model/match/MatchTuning.h"

using namespace Client;
using Shared::Messages::Entities::EntityRarity;

namespace {

/// Gives each test tables as designers write them.
class DisplayData : public testing::Test {
protected:
    DisplayData()
    {
        // Some tests leave out content on purpose, so log lines are swallowed.
        Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) { });
        Engine::RegisterUi(World.Classes());
        RegisterGameData(World.Classes());
        // The content keeps this pointer, so files that a test adds later are found too. Files is
        // declared before World and outlives it.
        World.Content().SetSource(&Files);
    }
    ~DisplayData() override { Engine::Log::SetSink(nullptr); }

    template <class T>
    std::shared_ptr<T> Read(const std::string& json)
    {
        // The number of files present makes each path new, as tests only add files. After two
        // pictures the first table is "Assets/2".
        const std::string path = "Assets/" + std::to_string(Files.Files.size());
        Files.Files[path] = json;
        return World.Content().Load<T>(path);
    }

    Engine::MemoryContent Files;
    Engine::World World;
};

} // namespace

// Two entries for one key are settled differently: of item stats the last wins, of ball stats the
// first. The pictures tell them apart, as their names come from their files.
TEST_F(DisplayData, LooksOfItems)
{
    Files.Files["Old.png"] = Files.Files["New.png"] = "picture";
    const auto items = Read<VisualItemsConfig>(R"({
        "ItemStatSetups": [{"Type": "Speed", "Icon": "Old.png"}, {"Type": "Speed", "Icon": "New.png"}],
        "BallStatSetups": [{"Type": "Spin", "Icon": "Old.png"}, {"Type": "Spin", "Icon": "New.png"}],
        "ItemClassSetups": [
            {"ClassType": "Common", "Setup": {"CellBackPath": "plain"}}, {"ClassType": "Legendary"},
            {"ClassType": "Beginner", "Setup": {"CellBackPath": "first"}}
        ]
    })");
    ASSERT_TRUE(items);
    ASSERT_TRUE(items->GetStatSetup(PlayerStatTypes::Speed) && items->GetBallStatIcon(BallStatTypes::Spin));
    EXPECT_EQ(items->GetStatSetup(PlayerStatTypes::Speed)->Name, "New");
    EXPECT_EQ(items->GetBallStatIcon(BallStatTypes::Spin)->Name, "Old");
    EXPECT_FALSE(items->GetBallStatIcon(BallStatTypes::Power));
    EXPECT_EQ(items->GetSetupForRarity(EntityRarity::Common)->CellBackPath, "plain");
    EXPECT_EQ(items->GetSetupForBeginnerRarity()->CellBackPath, "first");
    // No entry has this rarity, and nothing stands in for it.
    EXPECT_FALSE(items->GetSetupForRarity(EntityRarity::Epic));
}

TEST_F(DisplayData, WhatStandsInForMissingEntries)
{
    const auto tints = Read<VisualHSVConfig>(R"({
        "ButtonData": [{"Type": "Blue", "Settings": {"Hue": 0.5}}, {"Type": "Blue", "Settings": {"Hue": 0.1}}]
    })");
    // Of two tints for one button the first wins. A tower without an entry gets settings whose
    // range is 0.
    EXPECT_EQ(tints->GetHSVSettingForButton(VisualHSVConfig::HSVButtonType::Blue).Hue, 0.5f);
    EXPECT_EQ(tints->GetHSVSettingForTower(VisualHSVConfig::HSVTowerType::Blue).Range, 0.0f);

    const auto flows = Read<VisualItemFlowConfig>(R"({
        "FlowData": [{"Type": "Gold", "UseTextureSheet": false, "TextureSheetCycles": 3}]
    })");
    EXPECT_FALSE(flows->UseTextureSheetForType(VisualItemFlowConfig::FlowType::Gold));
    // Types without an entry use the texture sheet with one cycle. Gold has an entry, so its own
    // false holds.
    EXPECT_TRUE(flows->UseTextureSheetForType(VisualItemFlowConfig::FlowType::Rating));
    EXPECT_EQ(flows->TextureSheetCyclesForType(VisualItemFlowConfig::FlowType::Rating), 1);

    const auto players = Read<VisualPlayerConfig>(R"({
        "AvatarData": [{"ID": "first"}, {"ID": "second"}], "TutorialAvatarData": [{"ID": "coach"}]
    })");
    // Both lists are searched, and an unknown id gets the first ordinary avatar.
    for (const auto& [id, shown] : {std::pair("second", "second"), {"coach", "coach"}, {"unknown", "first"}})
        EXPECT_EQ(players->GetAvatarData(id)->ID, shown);

    const auto offers = Read<SpecialOfferDatas>(R"({
        "PackData": [
            {"TitleLocKey": "any"}, {"PackID": "a", "TitleLocKey": "old"}, {"PackID": "a", "TitleLocKey": "new"}
        ]
    })");
    // Here the later of two equal ids wins. An unknown pack gets the entry at the top, which names
    // no id.
    EXPECT_EQ(offers->GetPackData("a")->TitleLocKey, "new");
    EXPECT_EQ(offers->GetPackData("b")->TitleLocKey, "any");

    const auto trails = Read<VisualTrailConfig>(R"({"TrailDatas": [{"Type": "Default"}]})");
    EXPECT_TRUE(trails->GetDataForType(VisualTrailConfig::VisualTrailType::Default));
    EXPECT_FALSE(trails->GetDataForType(VisualTrailConfig::VisualTrailType::BallBlaster));

    const auto events = Read<AdjustEvents>(R"({
        "EventDatas": [
            {"EventName": "a", "IosToken": "1"}, {"EventName": "b", "IosToken": "2"},
            {"EventName": "b", "IosToken": "3"}
        ]
    })");
    EXPECT_EQ(events->GetEventToken("b"), "3");
    // An unknown event gets the token of the first entry, while of two equal names the last
    // counts.
    EXPECT_EQ(events->GetEventToken("c"), "1");
}

// Textures are looked up by file name without folder and ending. "star" is in both lists and comes
// from the glows, "moon" is only among the masks.
TEST_F(DisplayData, LeaguesTakeGlowsBeforeMasks)
{
    Files.Files["glows/star.png"] = Files.Files["masks/star.png"] = Files.Files["masks/moon.png"] = "picture";
    const auto leagues = Read<VIsualNewLeagueConfig>(
        R"({"LeagueGlows": ["glows/star.png"], "LeagueGlossMasks": ["masks/star.png", "masks/moon.png"]})");
    EXPECT_EQ(leagues->GetLeagueTexture("star")->Path, "glows/star.png");
    EXPECT_EQ(leagues->GetLeagueTexture("moon")->Path, "masks/moon.png");
    EXPECT_FALSE(leagues->GetLeagueTexture("sun"));
}

TEST_F(DisplayData, DesignersReplacePicturesByObjects)
{
    Files.Files["tree.png"] = Files.Files["bush.png"] = "picture";
    Files.Files["tree.json"] = R"({"Name": "Tree"})";
    const auto fame = Read<VisualFameLevelConfig>(R"({
        "Image": "tree.png", "Object": "tree.json", "StartFillerDecors": [{"Decor": "bush.png"}],
        "FameLevelVisualDatas": [{"ID": 1, "FameStepVisualDatas": [{"ID": "a", "Decors": [{"Decor": "tree.png"}]}]}]
    })");
    fame->ReplaceImageWithGO();
    // A reference into the table, so the checks below also show that both replacements change the
    // entries in place.
    const auto& decor = fame->GetFameLvlData(1)->GetStepData("a")->Decors[0];
    EXPECT_FALSE(decor.Decor);
    EXPECT_TRUE(decor.Prefab);
    // Its picture is not the one named by "Image", so it stays.
    EXPECT_TRUE(fame->StartFillerDecors[0].Decor);
    fame->ReplaceGOWithImage();
    EXPECT_TRUE(decor.Decor);
    EXPECT_FALSE(decor.Prefab);
}

TEST_F(DisplayData, EveryTableIsThereEvenWithoutContent)
{
    // Nothing lies at the path yet. The tables must be there all the same, and with no avatars at
    // all there is no first one to stand in, so the lookup gives null.
    EXPECT_FALSE(LocalConfigHolder::Default().VisualSponsorConfig->GetSponsorData("any"));
    EXPECT_FALSE(LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarData("any"));
    Files.Files[LocalConfigHolder::DATA_PATH] = R"({"VisualRoomsConfig": "rooms", "VisualTrailConfig": "missing"})";
    Files.Files["rooms"] = R"({"VisualRoomDatas": [{"ID": 3, "VisualSceneName": "Room03"}]})";
    // The file was added after the first call, so the empty tables must not have been kept for
    // good. One table is loaded, one names a path without a file and one is not named; none may be
    // null.
    const LocalConfigHolder& tables = LocalConfigHolder::Default();
    EXPECT_EQ(tables.VisualRoomsConfig->GetRoomData(3)->VisualSceneName, "Room03");
    EXPECT_TRUE(tables.VisualTrailConfig);
    EXPECT_TRUE(tables.VisualHSVConfig);
}

// Values that the server sets replace those of the file, and the others stay: PinMass goes from 1
// to 2 while BallMass remains 6.
TEST_F(DisplayData, ServerTunesTheThrow)
{
    Files.Files[GameParameters::DATA_PATH] =
        R"({"PinMass": 1, "BallMass": 6, "AimNormalColor": "#FFFFFF", "AimOverpowerColor": "#FF0000"})";
    Shared::Messages::Configs::GameParametersConfig config;
    config.PinMass = 2.0f;
    GameParameters::Default().ApplyConfig(&config);
    // Null changes nothing and does not take back what was applied before.
    GameParameters::Default().ApplyConfig(nullptr);
    EXPECT_EQ(GameParameters::Default().PinMass, 2.0f);
    EXPECT_EQ(GameParameters::Default().BallMass, 6.0f);
    // The colour does not blend on the way: 0.99 still gives the normal one, and 1.0 gives that
    // for too much power.
    EXPECT_EQ(GameParameters::GetColorForAimProgress(0.99f), Engine::Color::WHITE);
    EXPECT_EQ(GameParameters::GetColorForAimProgress(1.0f), Engine::Color::RED);
}
