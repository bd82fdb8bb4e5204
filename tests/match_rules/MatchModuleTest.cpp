/*
 * Plays small two-player matches and checks the turn order, what a viewer may see, the answers to
 * requests and the analytic events. A test asks `Throw` for the turn that is next in a viewer's
 * view, hands it to `AddPlayerTurn` for the same viewer and then reads the match. A turn is built
 * from the state that the one before it left, so turns cannot be prepared ahead.
 */
#include "match_rules/MatchModule.h"

#include <random>

#include <gtest/gtest.h>

#include "match_rules/MatchAnalytic.h"
#include "match_rules/Replays.h"
#include "tests/match_rules/Matches.h"
#include "wire/Serializer.h"

using namespace Orvel::Match;
using namespace TestMatches;

namespace {

// Writes a turn as player, frame and throw, so frame 1, throw 2 of player a reads a1.2 and a whole
// match compares as one string.
std::string Name(const PlayerFrameData& turn)
{
    return turn.PlayerID.Str() + std::to_string(turn.Frame) + "." + std::to_string(turn.Throw);
}

} // namespace

TEST(MatchModule, PlaysAWholeMatchInTurnOrder)
{
    const auto match = TwoPlayers();
    std::string turns;
    // Player a throws strikes, and player b open frames.
    while (!match->IsMatchCompleted("a")) {
        const PlayerFrameData next = match->GetNextTurnForPlayer("a");
        turns += Name(next) + " ";
        // Player b leaves 6 - 2 * 1 = 4 pins and then 6 - 2 * 2 = 2, which makes 8 pins a frame
        // and no spare.
        const auto request = Throw(*match, "a", next.PlayerID == "a" ? 0 : 6 - 2 * next.Throw);
        const auto answer = match->AddPlayerTurn(&request, "a");
        ASSERT_FALSE(answer->Error);
        EXPECT_EQ(answer->PlayerFrameData->Throw, next.Throw);
        // Ends the loop if the match never completes. The eleven expected turns take five
        // characters each, so 55 in all.
        ASSERT_LT(turns.size(), 200u);
    }
    EXPECT_EQ(turns, "a1.1 b1.1 b1.2 a2.1 b2.1 b2.2 a3.1 a3.2 a3.3 b3.1 b3.2 ");
    EXPECT_TRUE(match->IsAllReplayValid());
    EXPECT_EQ(match->GetMatchEndData("a")->Score, 90);
    EXPECT_EQ(match->GetPlayerMatchData("b")->MetaData->Score, 3 * 8);
    // A completed match still names a next turn, one frame past the last, so a next turn does not
    // mean that the match goes on.
    EXPECT_EQ(Name(match->GetNextTurnForPlayer("a")), "a4.1");
}

TEST(MatchModule, HidesWhatTheOpponentThrewAhead)
{
    const auto match = TwoPlayers();
    // Player b has played alone, in a view of their own, up to the second frame.
    for (const char* viewer : {"b", "b", "b", "b", "b"}) {
        const auto request = Throw(*match, viewer, 5);
        match->AddPlayerTurn(&request, viewer);
    }
    const auto request = Throw(*match, "a", 5);
    match->AddPlayerTurn(&request, "a");
    // Player a has seen one throw of the match.
    const auto visible = match->GetMatchFrameInfosForPlayer("a");
    // Both players have an entry, but that of b is empty, because a's own view has not come to b's
    // throws yet.
    EXPECT_EQ(visible.size(), 2u);
    EXPECT_TRUE(visible.Find("b")->empty());
    EXPECT_EQ(match->GetReplayFramesForPlayer("a"), (std::vector<int32_t>{1, 2}));
}

TEST(MatchModule, AnswersTheRequestsOfAMatch)
{
    const auto match = TwoPlayers();
    MatchSyncRequest sync;
    sync.RequestId = 7;
    sync.ShouldAddOpponentReplays = true;
    const auto answer = std::dynamic_pointer_cast<MatchSyncResponse>(match->ProcessMessage(&sync, "a"));
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->RequestId, 7);
    EXPECT_EQ(answer->RoomId, 4);
    EXPECT_EQ(answer->PlayerTurnData, (List<Text>{"a", "b"}));
    EXPECT_TRUE(answer->InitialOpponentReplays->Replays.empty());

    // A stranger gets an error inside a normal answer, while `GetPlayerMatchData` falls back to
    // the first player instead of failing.
    const auto stranger = match->GetSyncMessage(sync, "c");
    EXPECT_EQ(stranger->Error->Message, "Player is not in match");
    EXPECT_EQ(match->GetPlayerMatchData("c"), match->Players().front());
    const ErrorResponse other;
    EXPECT_THROW(match->ProcessMessage(&other, "a"), std::invalid_argument);

    // The phone's own match follows what the server says.
    const auto phone = MatchModule::Create(*answer, {quiet});
    const auto request = Throw(*match, "a", 0);
    const auto after = match->AddPlayerTurn(&request, "a");
    after->PlayerTurnData = EMPTY; // An empty turn says nothing, so the order stays.
    EXPECT_TRUE(phone->ApplySyncMessage(after.get(), "a"));
    EXPECT_EQ(Name(phone->GetNextTurnForPlayer("a")), "b1.1");
    // The strike was thrown with x, the first ball offered, so x has gone to the back.
    EXPECT_EQ(phone->GetBallsForThrow("a", "a"), (List<Text>{"y", "z", "x"}));
    EXPECT_FALSE(phone->ApplySyncMessage(stranger.get(), "a"));

    LeaveMatchRequest leave;
    EXPECT_THROW(match->ProcessMessage(&leave, "c"), std::invalid_argument);
    match->ProcessMessage(&leave, "b");
    EXPECT_TRUE(match->IsMatchCompletedForAllPlayers({"a", "b"}));
}

TEST(MatchModule, TellsOfEachThrowOfARealPlayer)
{
    struct Events final : IMatchAnalytic {
        void AddEvent(const Orvel::Vesk::AnalyticEvents::MatchEvent& event) override { All.push_back(event); }
        std::vector<Orvel::Vesk::AnalyticEvents::MatchEvent> All;
    } events;
    const Orvel::Vesk::Serializer::Serializer serializer;
    const auto match = TwoPlayers(&events, &serializer);

    auto request = Throw(*match, "a", 3);
    match->AddPlayerTurn(&request, "a");
    EXPECT_TRUE(events.All.empty()) << "nothing was packed";

    request = Throw(*match, "a", 1);
    // Adds to whatever `request` holds at the call, so the commands must come after the assignment
    // above and before the packing below.
    const auto command = [&](ReplayCommandType type, ReplayCommandState state, float time, List<float> parameters) {
        ReplayCommand added(ReplayCommandSource::AimBallWindow);
        added.Type = type;
        added.State = state;
        added.Time = time;
        added.Parameters = std::move(parameters);
        request.Data->AddReplayCommand(added);
    };
    command(ReplayCommandType::AimBall, ReplayCommandState::Start, 1.5f, {0, 0, 0, 1});
    command(ReplayCommandType::ChangeAimTwist, ReplayCommandState::Execute, 2.0f, {0.25f});
    command(ReplayCommandType::AimBall, ReplayCommandState::Stop, 3.5f, {0, 1});
    Replays::SerializeInternals(*request.Data, serializer);
    match->AddPlayerTurn(&request, "a");
    ASSERT_EQ(events.All.size(), 1u);
    EXPECT_EQ(events.All[0].EventType, "THROW");
    EXPECT_EQ(events.All[0].ThrowNumber, 2);
    // Counts the whole frame: 3 pins stood after the first throw and 1 after this one, so 10 - 1 =
    // 9, not the 2 of this throw alone.
    EXPECT_EQ(events.All[0].PinsDown, 9);
    EXPECT_EQ(events.All[0].ControlTime, 2.0f);
    EXPECT_EQ(events.All[0].SpinThrowValue, 0.25f);

    request = Throw(*match, "a", 1);
    Replays::SerializeInternals(*request.Data, serializer);
    // Must follow the packing, which would otherwise write readable frames over these bytes.
    request.Data->FramesData = {0x93, 0xc1};
    match->AddPlayerTurn(&request, "a");
    EXPECT_EQ(events.All.size(), 1u) << "there is nothing to tell of a replay that cannot be read";
    EXPECT_EQ(Name(match->GetNextTurnForPlayer("a")), "b1.2") << "but the turn counts";
}
