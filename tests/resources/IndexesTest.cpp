/*
 * Parses small JSON indexes from literals and checks what lookups find, what merging and removing
 * leave behind and which entries reading drops. Each test builds its own index with ParseIndex and
 * asks it directly, so the tests share no state and can run in any order. A lookup that finds
 * nothing returns an empty entry instead of failing, which is why misses are checked through
 * absent names and zero sizes. The last test turns from indexes to the addresses that content is
 * fetched from.
 */
#include "resources/bundles/Indexes.h"

#include <gtest/gtest.h>

#include "engine/base/Format.h"
#include "tests/foundation/TestLog.h"

using namespace AssetBundles;

TEST(ListWithIndex, FindsTheLastOfEqualKeysAndRemovesAll)
{
    // Both entries named "a" are kept, so the count is 3, and the unknown member "More" is passed
    // over without failing the parse.
    auto list = ParseIndex<BundleInfoIndex>(
        R"({"values": [{"Name": "a", "Size": 1}, {"Name": "b", "Size": 2}, {"Name": "a", "Size": 3}], "More": 1})");
    EXPECT_EQ(list.Count(), 3u);
    EXPECT_EQ(list["a"].Size, 3u);
    // Keys are compared with their case, so "A" misses and yields an entry with size 0 and no
    // name.
    EXPECT_EQ(list["A"].Size, 0u);
    EXPECT_TRUE(list["A"].Name.IsAbsent());
    list.Add({"b", 9});
    EXPECT_EQ(list["b"].Size, 2u) << "the first stays";
    EXPECT_EQ(WriteIndex(ParseIndex<BundleInfoIndex>(WriteIndex(list))), WriteIndex(list));
    list.Remove("a");
    EXPECT_EQ(WriteIndex(list), R"({"values":[{"Name":"b","Size":2}]})");

    ListWithIndex<Text, BundleInfo> first({{"a", 1}, {"b", 2}, {"d", 4}});
    // Only keys already present are overwritten: "b" takes the size 20 and moves to the end, while
    // "c" has nothing to replace and is left out, so the count stays 3.
    decltype(first)::MergeOverwrite(first, decltype(first)({{"b", 20}, {"c", 30}}));
    EXPECT_EQ(first.Count(), 3u);
    EXPECT_EQ((--first.end())->Size, 20u) << "what was replaced is the last now";
}

TEST(Indexes, FindGroupsAndFiles)
{
    const auto info = ParseIndex<RuntimeAssetBundlesInfo>(R"({
        "Version": "7",
        "BallsIndex": {"Balls": [
            {"Name": "ROOM_01", "AssetBundles": ["old"]},
            {"Name": "ROOM_01", "AssetBundles": ["room", "lane"], "Archives": ["texts"], "Dependencies": ["FULLGAME"]}
        ]},
        "Index": {"assetToAssetBundleIndex": {"values": [{"AssetPath": "Assets/A.asset", "BundleName": "room"}]}}
    })");
    const BundleBall& room = info.BallsIndex.BallByName("ROOM_01");
    // The last of the two groups named ROOM_01 is found, so "old" is missing here. Bundles come
    // before archives, and dependencies are not files of the group.
    EXPECT_EQ(room.Files(),
              (std::vector<std::pair<std::string, ResourceFileType>>{{"room", ResourceFileType::AssetBundle},
                                                                     {"lane", ResourceFileType::AssetBundle},
                                                                     {"texts", ResourceFileType::Archive}}));
    EXPECT_TRUE(info.BallsIndex.BallByName("ROOM_02").Name.IsAbsent());
    EXPECT_EQ(info.Index.AssetBundleContainingAsset("Assets/A.asset"), "room");
    EXPECT_TRUE(info.Index.AssetBundleContainingAsset("Assets/a.asset").IsAbsent());
    // Numbers are padded to two digits but never cut: 1 gives 01, and 123 stays as it is.
    for (const auto& [number, name] : {std::pair(1, "ROOM_01"), {12, "ROOM_12"}, {123, "ROOM_123"}})
        EXPECT_EQ(Engine::Format(BundleBallIndex::ROOM_BALL_TEMPLATE, number), name);
    for (const char* damaged : {"", "{", "[]", R"({"BallsIndex": 3})", R"({"BallsIndex": {"Balls": [1]}})"})
        EXPECT_ANY_THROW(ParseIndex<RuntimeAssetBundlesInfo>(damaged)) << damaged;
}

TEST(Indexes, DropWhatLeadsOutOrInCircles)
{
    TestLog log;
    // A needs B, B needs C and C needs A again, so the last link, which closes the circle, is
    // dropped. D stays although no group has that name.
    const auto info = ParseIndex<RuntimeAssetBundlesInfo>(R"({"BallsIndex": {"Balls": [
        {"Name": "A", "Dependencies": ["B"], "Archives": ["", "..", "x/../..", "/etc", "a\\..\\b", "good/one"]},
        {"Name": "B", "Dependencies": ["C"]},
        {"Name": "C", "Dependencies": ["A", "D"]}
    ]}})");
    EXPECT_EQ(info.BallsIndex.BallByName("A").Archives, std::vector<std::string>{"good/one"});
    EXPECT_EQ(info.BallsIndex.BallByName("C").Dependencies, std::vector<std::string>{"D"});
    // Five archive paths and one dependency are dropped, with a line in the log for each.
    EXPECT_EQ(log.Lines.size(), 6u) << log.Text();
}

TEST(Indexes, TellWhatTheApplicationBroughtAlong)
{
    const auto info = ParseIndex<StartupResourceFilesInfo>(
        R"({"bundles": {"values": [{"Name": "game", "Hash": "12"}, {"Name": "bare", "Hash": ""}]}})");
    EXPECT_TRUE(info.IsResourceFileAvailable("game", ResourceFileType::AssetBundle, "12"));
    EXPECT_FALSE(info.IsResourceFileAvailable("game", ResourceFileType::AssetBundle, "13"));
    EXPECT_FALSE(info.IsResourceFileAvailable("game", ResourceFileType::Archive, "12"));
    // An empty hash never counts as a match, even when both sides are empty.
    EXPECT_FALSE(info.IsResourceFileAvailable("bare", ResourceFileType::AssetBundle, ""));
}

TEST(Indexes, CountSounds)
{
    const auto sounds = ParseIndex<SoundsInfoIndices>(R"({"SoundBanksIndex": {"values": [{"Name": "lane"}]}})");
    EXPECT_EQ(sounds.ToString(), "SoundsInfoIndices(SoundBanksIndex=1, StreamedSoundsIndex=0)");
}

TEST(ContentAddresses, AreLocalWithoutAnAddress)
{
    for (const auto& [address, expected] :
         {std::pair("", ""), {"/\\/", ""}, {"http://host/a/\\/", "http://host/a/Archives/x"}}) {
        const ContentAddresses addresses(address);
        EXPECT_EQ(addresses.IsLocal(), *expected == '\0') << address;
        if (!addresses.IsLocal())
            EXPECT_EQ(addresses.RelativeURL("Archives/x"), expected);
        else
            EXPECT_TRUE(addresses.RelativeURL("x").ends_with("/ResourcesBuild/x"));
    }
}
