/*
 * Checks which replays and which rack a recording keeps when it is fed during a match and given
 * the final match data at the end. The recording starts from one match, takes replays one by one,
 * merges the end state and is then saved to a storage that merely remembers what it was handed.
 */
#include "match_rules/MatchRecording.h"

#include <gtest/gtest.h>

#include "match_rules/MatchModuleHelper.h"
#include "match_rules/Replays.h"
#include "tests/match_rules/Throws.h"
#include "wire/Serializer.h"

using namespace Shared;
using namespace Shared::Messages;
using namespace Shared::Messages::ReplayRecording;

namespace {

// Keeps a pointer and no copy, so `Saved` is valid only as long as the recording that was saved.
struct Shelf final : IReplayStorage {
    const RecordedReplay* Saved = nullptr;

    std::string SaveReplay(RecordedReplay& recordedReplay) override
    {
        Saved = &recordedReplay;
        return "kept";
    }
    std::shared_ptr<RecordedReplay> LoadReplay(const std::string&) override { return nullptr; }
};

// Builds the least that a recording reads here. The ball in the rack tells afterwards which match
// the rack came from.
std::shared_ptr<PlayerMatchData> Match(const Text& ball)
{
    auto match = std::make_shared<PlayerMatchData>();
    match->Replays = EMPTY;
    match->MetaData = std::make_shared<MatchMetaData>();
    match->MetaData->PlayerData = std::make_shared<ShortPlayerData>();
    match->MetaData->PlayerData->Rackspot->InitialBallsState = {ball};
    return match;
}

} // namespace

TEST(MatchRecording, KeepsTheFirstValidReplayOfEachThrowAndTheFirstRack)
{
    const Orvel::Vesk::Serializer::Serializer serializer;
    Shelf shelf;
    const auto start = Match("first");
    MatchRecording recording(start, shelf, serializer);
    const auto rack = start->MetaData->PlayerData->Rackspot;
    recording.SetRackspotState(rack);
    // Changes the rack after it was handed over. The recording must still show "first" at the end,
    // so it cannot share this object.
    rack->InitialBallsState = {"changed"};

    const List<int32_t> all = MatchModuleHelper::FullRack();
    const auto spoilt = TestThrows::Replay("me", 2, 1, all, {1});
    spoilt->MarkAsInvalid();
    const auto good = TestThrows::Replay("me", 2, 1, all, {1, 2});
    const auto again = TestThrows::Replay("me", 2, 1, all, {1, 2, 3});
    // All three are for frame 2, throw 1. The first is invalid and the third comes too late, yet
    // each of them leaves with its frames packed.
    for (const auto& replay : {spoilt, good, again}) {
        recording.AddReplay(*replay);
        EXPECT_FALSE(replay->FramesData.empty());
    }
    good->MarkAsInvalid(); // The recording has a replay of its own.
    EXPECT_TRUE(start->Replays.empty()) << "and leaves those of the match alone";

    const auto end = Match("last");
    end->Replays.push_back(again);
    recording.SetMatchData(*end);
    ASSERT_EQ(recording.MatchData->Replays.size(), 1u);
    // The final match brought the replay with pins 1, 2 and 3 standing, but the one recorded
    // earlier, with 1 and 2, wins.
    EXPECT_EQ(Replays::GetEndPinsUpIndices(*recording.MatchData->Replays[0]), (List<int32_t>{1, 2}));
    EXPECT_EQ(recording.MatchData->MetaData->PlayerData->Rackspot->InitialBallsState, List<Text>{"first"});
    EXPECT_EQ(recording.Save(), "kept");
    EXPECT_EQ(shelf.Saved, &recording);
}
