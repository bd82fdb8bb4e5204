#include "model/player/PlayerComponents.h"
#include "tests/core/loop/CoreLoopTest.h"
#include "tests/core/loop/PlayedMatch.h"

namespace {

int MatchesOf(const ClientRun& run) { return run.Machine->PlayerData().Stats().Get()->ShortStat->TotalMatches; }

} // namespace

TEST_F(CoreLoopTest, CountsAWholeMatchAsTheServerDoes)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Frames(20);
    const auto& player = run.Machine->PlayerData();
    const uint64_t silver = player.CurrenrySilver().Get();
    PlayedMatch match(run);
    ASSERT_TRUE(match.Start()) << Log.Text();
    ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    EXPECT_EQ(match.Differences, "");
    EXPECT_GE(match.OpponentsTurns, 3);
    EXPECT_GE(match.Turns - match.OpponentsTurns, 3);

    const auto result = player.LastMatchData().LastMatchCompleted().Get();
    ASSERT_TRUE(result) << "the server has judged it";
    constexpr uint64_t BUY_IN = 100;
    EXPECT_EQ(player.CurrenrySilver().Get(), silver - BUY_IN + result->Rewards->AddSilver);
    EXPECT_EQ(player.Rating().Get(), result->Rewards->AddRating);
    EXPECT_TRUE(match.Leave()) << Log.Text();
}

TEST_F(CoreLoopTest, GoesOnWithAMatchWhereverTheLineBreaks)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Frames(20);
    PlayedMatch match(run);
    ASSERT_TRUE(match.Start()) << Log.Text();
    for (const LineCut& cut : LINE_CUTS) {
        ASSERT_TRUE(match.PlayUntil([&] { return cut.IsNow(match); })) << cut.Moment << '\n' << Log.Text();
        if (cut.InPlaceOfAnswer)
            Server.SetFaults({.CutAfterAnswers = 0});
        else
            Server.CutLines();
    }
    ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    EXPECT_EQ(match.Differences, "");
    EXPECT_TRUE(match.Leave()) << Log.Text();
    EXPECT_EQ(MatchesOf(run), 1);
}
