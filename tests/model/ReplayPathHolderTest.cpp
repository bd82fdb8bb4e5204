#include "model/match/ReplayPathHolder.h"

#include <gtest/gtest.h>

#include "model/match/RecordedReplay.h"
#include "model/match/ReplayChoice.h"
#include "wire/Serializer.h"

using namespace Shared;
using namespace Shared::Messages;
using ReplayRecording::RecordedReplay;

namespace {

/// A storage in which every path holds a match, played in the room that the path's length says.
struct Files : ReplayRecording::IReplayStorage {
    int Read = 0;

    std::string SaveReplay(RecordedReplay&) override { return {}; }
    std::shared_ptr<RecordedReplay> LoadReplay(const std::string& path) override
    {
        ++Read;
        auto record = std::make_shared<RecordedReplay>();
        record->Id = "id of " + path;
        record->MatchData = std::make_shared<PlayerMatchData>();
        record->MatchData->MetaData = std::make_shared<MatchMetaData>();
        record->MatchData->MetaData->RoomId = static_cast<int32_t>(path.size());
        record->MatchData->MetaData->PlayerData = std::make_shared<ShortPlayerData>();
        record->MatchData->Replays = {std::make_shared<ReplayTurnData>()};
        return record;
    }
};

} // namespace

TEST(ReplayPathHolder, FillsReplayDataFromAFile)
{
    const auto serializer = Orvel::Vesk::Serializer::Serializer::Create();
    Files files;
    Configs::ReplayData replay;
    replay.Name = "b";
    replay.RoomId = 9;
    Configs::ReplayPathHolder holder({"x/a.bytes", "x\\yy/b.bytes"}, replay, files, *serializer);
    EXPECT_EQ(holder.DisplayPaths(), (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(holder.SelectedIndex(), 1);
    EXPECT_EQ(holder.BytesLength(), 0u);

    holder.SetPath(2);
    EXPECT_EQ(holder.SelectedIndex(), 1);
    holder.SetPath(0);
    EXPECT_EQ(replay.Name, "b");
    EXPECT_EQ(replay.RoomId, 9);
    EXPECT_TRUE(replay.PlayerData);
    EXPECT_GT(holder.BytesLength(), 0u);

    holder.SetPath(1);
    EXPECT_EQ(files.Read, 1); // The match that the holder has stays.
    holder.Reload();
    EXPECT_EQ(replay.Name, "id of x\\yy/b.bytes");
    EXPECT_EQ(replay.RoomId, 12);

    holder.UpdateReplayVersion();
    const auto match = serializer->Decompress<PlayerMatchData>(replay.PlayerMatchData.Items());
    EXPECT_EQ(match->MetaData->ReplayVersion, 10);
    EXPECT_EQ(match->Replays[0]->Version, 10);
}
