/*
 * Checks the score sheet against a separate, simple count of bowling scores, and then the player's
 * match that feeds the sheet with replays. A sheet holds the throws made and, until the match is
 * completed, one more that waits, whose starting pins tell what can be hit. Setting the pins left
 * by that throw moves the sheet on. `PlayerMatch` adds the rules for replays: which one is
 * accepted, which is kept for later and which takes the place of another.
 */
#include "match_rules/ScoreSheet.h"

#include <random>
#include <vector>

#include <gtest/gtest.h>

#include "match_rules/MatchModuleHelper.h"
#include "match_rules/PlayerMatch.h"
#include "match_rules/Replays.h"
#include "tests/match_rules/Throws.h"
#include "wire/Serializer.h"

using namespace Shared;
using namespace Shared::Messages;
using enum ThrowInfo::ThrowScoreType;

namespace {

/// Counts ten-pin bowling as the rule books tell it, over three frames. The last frame makes its own bonus throws.
std::vector<int> ScoreByTheBook(const std::vector<int>& pins)
{
    std::vector<int> frames;
    // A throw not made yet counts as 0, so bonuses at the end of an unfinished game need no
    // special case.
    const auto at = [&](size_t i) { return i < pins.size() ? pins[i] : 0; };
    size_t i = 0;
    for (int frame = 1; frame <= 3 && i < pins.size(); ++frame) {
        const bool strike = at(i) == 10;
        const bool spare = !strike && at(i) + at(i + 1) == 10;
        // A strike takes the next two throws and a spare the next one, and both are the three
        // throws from `i` on. For 10, 7, 3 the first frame is 20, and the next starts one throw
        // later, at the 7.
        frames.push_back(at(i) + at(i + 1) + (strike || spare ? at(i + 2) : 0));
        i += strike ? 1 : 2;
    }
    return frames;
}

/// Throws these pins one after the other, each time the first ones that stand.
std::shared_ptr<MatchData> Play(const std::vector<int>& pins)
{
    const auto data = ScoreSheet::Create();
    ScoreSheet sheet(*data);
    for (const int down : pins) {
        const List<int32_t> standing = sheet.GetLastThrow().StartPinsUp;
        // The sheet takes the pins that are left and not those that fell: 7 down out of 10 leaves
        // the first 3. The index is that of the waiting throw, which is the last.
        sheet.SetThrowPinsUpAndProceedGame(TestThrows::FirstOf(standing, standing.Count() - down),
                                           sheet.ThrowCount() - 1, false, "ball",
                                           Constants::PIN_LAYOUT_DEFAULT_PATTERN);
    }
    return data;
}

} // namespace

TEST(ScoreSheet, ScoresWholeGamesByTheBook)
{
    // The fixed seed makes the same games on every run, so a failure can be repeated.
    std::mt19937 random(7);
    for (int game = 0; game < 2000; ++game) {
        const auto data = ScoreSheet::Create();
        ScoreSheet sheet(*data);
        std::vector<int> pins;
        while (!data->IsCompleted) {
            const List<int32_t> standing = sheet.GetLastThrow().StartPinsUp;
            // About every other throw clears the deck, and the others bring anything.
            const int down = random() % 2 ? standing.Count() : static_cast<int>(random() % (standing.size() + 1));
            pins.push_back(down);
            sheet.SetThrowPinsUpAndProceedGame(TestThrows::FirstOf(standing, standing.Count() - down),
                                               sheet.ThrowCount() - 1, false, "ball", "");
            // Two throws in each of the first two frames and three in the last make 7, the longest
            // game there is.
            ASSERT_LE(pins.size(), 7u);
        }
        const std::vector<int> expected = ScoreByTheBook(pins);
        ASSERT_EQ(sheet.FrameCount(), 3);
        int total = 0;
        for (size_t frame = 0; frame < 3; ++frame) {
            EXPECT_EQ(sheet.GetFrameInfo()[frame].FullScore(), expected[frame]);
            EXPECT_TRUE(sheet.GetFrameInfo()[frame].IsCompleted);
            total += expected[frame];
        }
        EXPECT_EQ(sheet.GetScore(), total);

        // The server's copy of the throws gives the same sheet, at every moment of the game.
        const auto copy = ScoreSheet::Create();
        ScoreSheet copied(*copy);
        copied.Sync(*data);
        EXPECT_EQ(copied.GetFrameInfo(), sheet.GetFrameInfo());
    }
}

TEST(ScoreSheet, EndsFramesAndTheMatchWhenTheirThrowsAreOver)
{
    // After {10, 10, 10, 8} two pins wait for the last bonus throw, while {10, 10, 3, 4} earns no
    // bonus and ends the match. `NextPins` is not looked at for a completed match, as no throw
    // waits.
    const struct {
        const char* Name;
        std::vector<int> Pins;
        int Frames;
        size_t NextPins; ///< The pins that stand for the throw that waits.
        bool IsCompleted;
    } cases[] = {
        {"new sheet", {}, 1, 10, false},
        {"first throw", {7}, 1, 3, false},
        {"strike ends frame 1", {10}, 2, 10, false},
        {"two throws end frame 1", {7, 2}, 2, 10, false},
        {"open third frame", {10, 10, 3, 4}, 3, 0, true},
        {"spare in the third frame earns a fresh rack", {10, 10, 6, 4}, 3, 10, false},
        {"strike in the third frame earns two throws", {10, 10, 10, 8}, 3, 2, false},
        {"perfect match", {10, 10, 10, 10, 10}, 3, 0, true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        const auto data = Play(each.Pins);
        const ScoreSheet sheet(*data);
        EXPECT_EQ(sheet.FrameCount(), each.Frames);
        EXPECT_EQ(data->IsCompleted, each.IsCompleted);
        if (!each.IsCompleted) {
            EXPECT_EQ(sheet.GetLastThrow().StartPinsUp.size(), each.NextPins);
            // The waiting throw has absent end pins. An empty list would mean that it cleared the
            // deck.
            EXPECT_TRUE(sheet.GetLastThrow().EndPinsUp.IsAbsent());
        }
    }
    const auto perfect = Play({10, 10, 10, 10, 10});
    EXPECT_EQ(ScoreSheet(*perfect).GetScore(), 90);
    // Frame 1 needs two bonus throws, but frame 2 is a strike too and holds just one, so the other
    // comes from frame 3.
    EXPECT_EQ(ScoreSheet(*perfect).GetFrameInfo()[0].ThrowInfos()[2].Type, ExtraFromNextSecondFrame);
}

TEST(ScoreSheet, LeavesOutTheThrowThatWaitsAfterASync)
{
    // Frame 3 with its throw pending is open, so that a replay of another throw is still refused.
    const auto server = Play({10, 10});
    const auto phone = ScoreSheet::Create();
    ScoreSheet sheet(*phone);
    sheet.Sync(*server);
    EXPECT_EQ(sheet.GetFrameInfo()[2], FrameInfo());
    // The first strike has one of its two bonus throws so far, so it stands at 10 + 10.
    EXPECT_EQ(sheet.GetFrameInfo()[0].FullScore(), 20);
}

TEST(ScoreSheet, ShowsTheSheetAsItStoodBefore)
{
    const auto data = Play({10, 7, 3, 10, 10, 10});
    const ScoreSheet sheet(*data);
    // The frames are 10 + 7 + 3, then 7 + 3 + 10, then three strikes, which makes 20 + 20 + 30.
    EXPECT_EQ(sheet.GetScore(), 70);
    // Bonuses from later throws are left out: the strike shows 10 at the end of frame 1, and 17
    // once the 7 has been thrown.
    EXPECT_EQ(sheet.GetFrameInfoTill(1)[0].FullScore(), 10);
    EXPECT_EQ(sheet.GetFrameInfoTill(2, 1)[0].FullScore(), 17);
    EXPECT_EQ(sheet.GetFrameInfoTill(2)[1].FullScore(), 10);
    EXPECT_EQ(sheet.GetFrameInfoTill(3)[2].FullScore(), 30);
    EXPECT_TRUE(sheet.GetFrameInfoTill(0).empty());
    // The throws are numbered from 0 across frames: frame 1 has 0, frame 2 has 1 and 2, so a third
    // throw of frame 2 would be 3, the first of frame 3.
    EXPECT_EQ(sheet.GetThrowIndex(2, 3), 3) << "counts on into the next frame";
    EXPECT_EQ(sheet.FindThrow(1, 2), std::nullopt) << "a strike has no second throw";
    EXPECT_EQ(sheet.FindThrow(3, INT32_MAX), std::nullopt);
    // `GetThrowIndex` answers 0 for a frame that does not exist, which is also the index of a real
    // throw. `FindThrow` can tell the two apart.
    EXPECT_EQ(sheet.GetThrowIndex(4, 1), 0);
}

TEST(PlayerMatch, TakesOnlyTheThrowThatTheSheetIsAt)
{
    using TestThrows::Replay;
    const List<int32_t> all = MatchModuleHelper::FullRack();
    const auto data =
        PlayerMatch::Create(1, ControlType::Slingshot, std::make_shared<ShortPlayerData>(), nullptr, EMPTY, "");
    PlayerMatch match(*data);

    // The answer is no and the sheet stays where it is, but the replay is held all the same, which
    // is why two are counted further down.
    EXPECT_FALSE(match.AddPlayerTurn(Replay("a", 2, 1, all, {}))) << "frame 2 was not reached";
    EXPECT_EQ(match.Sheet().ThrowCount(), 1);
    const auto first = Replay("a", 1, 1, all, {0, 1, 2});
    EXPECT_TRUE(match.AddPlayerTurn(first));
    EXPECT_EQ(data->MetaData->Score, 7);
    EXPECT_TRUE(match.AddPlayerTurn(first)) << "already held";
    EXPECT_EQ(data->Replays.size(), 2u);
    EXPECT_TRUE(first->IsValid());
    EXPECT_FALSE(match.AddPlayerTurn(Replay("a", 1, 1, all, {0}))) << "the sheet has moved on";

    // A current throw without anything to read counts as one that hit nothing more.
    const auto broken = Replay("a", 1, 2, {0, 1, 2}, {});
    broken->FirstFrame = nullptr;
    broken->LastFrame->PositionDatas[0].Position = {1.0f};
    broken->PinLayout = "no layout";
    EXPECT_FALSE(match.AddPlayerTurn(broken));
    EXPECT_EQ(match.Sheet().FrameCount(), 2);
    EXPECT_EQ(data->MetaData->Score, 7);

    // Once the last frame is completed, any throw may come again, in place of the old one.
    EXPECT_TRUE(match.AddPlayerTurn(Replay("a", 2, 1, all, {})));
    EXPECT_TRUE(match.AddPlayerTurn(Replay("a", 3, 1, all, {5, 6})));
    EXPECT_TRUE(match.AddPlayerTurn(Replay("a", 3, 2, {5, 6}, {5})));
    const auto again = Replay("a", 2, 1, all, {1});
    const size_t held = data->Replays.size();
    // The new replay takes the place of the old one for the same throw, so the number held stays
    // the same.
    EXPECT_TRUE(match.AddPlayerTurn(again));
    EXPECT_EQ(data->Replays.size(), held);
    EXPECT_EQ(match.GetReplayTurnData(2, 1), again);
    EXPECT_TRUE(match.AddPlayerTurn(Replay("a", 3, 2, {5, 6}, {})));
    // Frame 2 is 10 + 8 + 1 = 19 and frame 3 is 8 + 1 = 9. The spare sent afterwards changes the
    // replay but not the score.
    EXPECT_EQ(data->MetaData->Score, 7 + 19 + 9) << "the sheet stays as it was played";
}

TEST(PlayerMatch, TakesAReplayAgainThatCameTooEarlyOrPacked)
{
    using TestThrows::Replay;
    const Orvel::Vesk::Serializer::Serializer serializer;
    const List<int32_t> all = MatchModuleHelper::FullRack();
    const auto data =
        PlayerMatch::Create(1, ControlType::Slingshot, std::make_shared<ShortPlayerData>(), nullptr, EMPTY, "");
    PlayerMatch match(*data);

    const auto second = Replay("a", 2, 1, all, {1});
    // Too early, as frame 1 has not been thrown. The same object is offered again at the end and
    // must be accepted then.
    EXPECT_FALSE(match.AddPlayerTurn(second));
    const auto first = Replay("a", 1, 1, all, {});
    // Must come before `Compress`, so that the copy carries the packed frames along.
    Replays::SerializeInternals(*first, serializer);
    const auto packed = serializer.Decompress<ReplayTurnData>(serializer.Compress(*first).Items());
    EXPECT_TRUE(match.AddPlayerTurn(packed));
    EXPECT_TRUE(match.AddPlayerTurn(first));
    EXPECT_EQ(match.GetReplayTurnData(1, 1), first) << "the one that can be shown";
    // The first throw left no pin, so frame 1 ended with it and the sheet now waits for frame 2.
    EXPECT_TRUE(match.AddPlayerTurn(second)) << "now it is its turn";
    EXPECT_EQ(match.GetReplayTurnData(2, 1), second);
    // Neither the second offer of this replay nor the swap of the packed one for `first` added an
    // entry.
    EXPECT_EQ(data->Replays.size(), 2u);
}

TEST(PlayerMatch, RatesHowQuicklyThePlayerThrows)
{
    // Faster is not always better: 7 and 9 seconds get the best rating of 5, while 4 and 6 seconds
    // drop to 3. Without replays the rating is the lowest, 1, so nothing is divided by zero or
    // left unrated.
    const struct {
        const char* Name;
        std::vector<float> Times;
        int Quality;
    } cases[] = {
        {"no replay", {}, 1},  {"slow", {12.0f, 30.0f}, 1}, {"steady", {18.0f}, 2},
        {"brisk", {12.0f}, 4}, {"swift", {7.0f, 9.0f}, 5},  {"hasty", {4.0f, 6.0f}, 3},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        PlayerMatchData data;
        // The pins are left empty because only the times matter here.
        for (const float time : each.Times)
            data.Replays.push_back(TestThrows::Replay("a", 1, 1, {}, {}, time));
        EXPECT_EQ(PlayerMatch(data).GetMatchQuality(), each.Quality);
    }
}
