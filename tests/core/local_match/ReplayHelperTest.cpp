/*
 * Checks how `ReplayHelper` names, saves, lists, upgrades and deletes recorded matches in the
 * "Replays" folder. File names contain the date and time, so the fixture holds the wall clock at a
 * fixed moment and releases it afterwards. The tests write real files and read them back through
 * the same helper.
 */
#include "core/local_match/ReplayHelper.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/device/Files.h"
#include "engine/scene/World.h"
#include "model/ISerializer.h"
#include "network/NetworkLayer.h"
#include "tests/foundation/TestLog.h"

using Shared::Messages::PlayerMatchData;

namespace {

class ReplayHelperTest : public testing::Test {
protected:
    ReplayHelperTest()
    {
        // The listing test expects an exact number of files, so remains of an earlier test must go
        // first.
        ReplayHelper::DeleteAllReplays();
        Engine::Clock::HoldWallClock({2026, 12, 18, 9, 5, 0});
    }
    ~ReplayHelperTest() override { Engine::Clock::Reset(); }

    static std::shared_ptr<PlayerMatchData> Match(const char* playerId)
    {
        const auto match = std::make_shared<PlayerMatchData>();
        match->MetaData = std::make_shared<Shared::Messages::MatchMetaData>();
        match->MetaData->Score = 142;
        match->MetaData->RoomId = 3;
        match->MetaData->PinLayoutSequenceId = "s7";
        match->MetaData->PlayerData = std::make_shared<Shared::Messages::ShortPlayerData>();
        match->MetaData->PlayerData->PlayerId = playerId;
        match->Replays = {std::make_shared<Shared::Messages::ReplayTurnData>()};
        return match;
    }
    // The id and the creation date stay unset here, because saving fills them in.
    static ReplayHelper::RecordedReplay Record(const char* playerId)
    {
        ReplayHelper::RecordedReplay record;
        record.MatchData = Match(playerId);
        return record;
    }
    std::string Root() const { return Engine::Folders().Persistent + "/Replays/"; }

    Engine::World World;
    TestLog Log;
};

} // namespace

TEST_F(ReplayHelperTest, NamesAFileByItsMatchAndNeverByAWay)
{
    auto record = Record("p1");
    const std::string first = ReplayHelper::SaveRecordedReplay(record);
    // After the date come the score 142, player "p1", room 3 and layout sequence "s7", then the
    // day and time. Numbers are not padded, so 9:05 is written as "9-5".
    EXPECT_EQ(first, Root() + "2026--12--18--MatchReplay__142_p1_3_s7_18-12-2026_9-5.bytes");
    EXPECT_EQ(record.Id, Engine::FileNameWithoutExtension(first));
    EXPECT_EQ(record.CreatedDate, "18-12-2026_9-5");
    // The clock stands still, so the same name comes up again. The second file must get a
    // different one that still contains the first, while the id inside stays that of the first
    // save.
    const std::string second = ReplayHelper::SaveRecordedReplay(record);
    EXPECT_NE(second.find(Engine::FileNameWithoutExtension(first)), std::string::npos);
    EXPECT_EQ(ReplayHelper::LoadRecordedReplay(second)->Id, Engine::FileNameWithoutExtension(first));

    auto hostile = Record("../x");
    // The two dots and the slash of "../x" each become an underscore, so the player id cannot lead
    // out of the folder. With the separator before it, this makes four underscores after 142.
    EXPECT_EQ(ReplayHelper::SaveRecordedReplay(hostile),
              Root() + "2026--12--18--MatchReplay__142____x_3_s7_18-12-2026_9-5.bytes");
    EXPECT_EQ(ReplayHelper::LoadRecordedReplay(Root() + "none"), nullptr);
}

TEST_F(ReplayHelperTest, ListsWhatCanBeReadAndRenewsTheOlderFormat)
{
    // The older format is the bare match data, without the `RecordedReplay` around it.
    const auto older = Network::NetworkLayer::SerializerInstance().Compress(*Match("old"));
    Engine::WriteFile(Root() + "older.bytes", {reinterpret_cast<const char*>(older.Items().data()), older.size()});
    // The space after `\xc1` is needed: without it the "da" of "damaged" would be read as part of
    // the hex escape.
    Engine::WriteFile(Root() + "damaged.bytes", "\xc1 damaged");
    auto record = Record("new");
    const std::string today = ReplayHelper::SaveRecordedReplay(record);

    const auto files = ReplayHelper::GetAllReplayFiles();
    // Three files were written and two remain in the list: today's and the renewed form of the
    // older one, which replaces "older.bytes". The damaged file is left out.
    ASSERT_EQ(files.size(), 2u) << Log.Text();
    EXPECT_TRUE(std::ranges::count(files, today));
    EXPECT_FALSE(Engine::FileExists(Root() + "older.bytes"));
    for (const std::string& file : files)
        EXPECT_EQ(ReplayHelper::LoadRecordedReplay(file)->MatchData->MetaData->Score, 142) << file;

    // Moving the clock gives the upgraded copy a name of its own, so it can be told from the
    // original, which stays in place.
    Engine::Clock::HoldWallClock({2027, 1, 1});
    ReplayHelper::UpdateReplayVersion(today);
    const std::string renewed = Root() + "2027--1--1--MatchReplay__142_new_3_s7_1-1-2027_0-0.bytes";
    ASSERT_TRUE(Engine::FileExists(today) && Engine::FileExists(renewed));
    const auto match = ReplayHelper::LoadRecordedReplay(renewed)->MatchData;
    EXPECT_EQ(match->MetaData->ReplayVersion, 10);
    EXPECT_EQ(match->Replays[0]->Version, 10);

    ReplayHelper::DeleteAllReplays();
    EXPECT_TRUE(ReplayHelper::GetAllReplayFiles().empty());
}
