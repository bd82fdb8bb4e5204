/*
 * Plays whole matches in a running client and checks that scores, pictures and results stay right
 * when the line, the clock, the app or the other player's data fail. PlayedMatch drives the client
 * until a condition holds and gathers what went wrong as texts, which the tests expect to be
 * empty. The usual course is to play up to a moment, cause the trouble there, play on to the
 * result and leave. Routers set on the NetworkLayer see the messages before the client does and
 * may change, hold or swallow them. The count of matches at the end shows that none was lost or
 * counted twice.
 */
#include <limits>
#include <thread>

#include "core/local_match/ReplayHelper.h"
#include "engine/view/Renderer.h"
#include "match_rules/Replays.h"
#include "model/player/PlayerComponents.h"
#include "model/quests/QuestMessages.h"
#include "screens/match/rooms/PrepareMatchController.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/system/ServicePopups.h"
#include "tests/app/CoreLoopTest.h"
#include "tests/app/PlayedMatch.h"
#include "tests/local_server/Phone.h"
#include "tests/network/TestRouter.h"

using namespace Shared::Messages;

namespace {

// Read from the client's own player data, so it shows what the server has told this client so far.
int MatchesOf(const ClientRun& run) { return run.Machine->PlayerData().Stats().Get()->ShortStat->TotalMatches; }

/// Touches the open list of balls, and answers whether that chose one.
bool ChoosesByTouch(const PlayedMatch& match)
{
    const auto hud = ClientRun::Find<UISystem::InGameController>();
    const auto before = match.Match()->BallSelectModule().GetLastSelectedBall();
    // Handles a click on each active ball in turn, without a touch on the screen. Only the choice
    // after the last click is compared with the one before, so clicks that end on the same ball
    // count as no choice.
    for (UISystem::BallButton* ball : hud->BallSelectMenu().Owner()->AllOnDescendants<UISystem::BallButton>())
        if (ball->Owner()->IsActive())
            ball->Command().HandleClick(*ball);
    return match.Match()->BallSelectModule().GetLastSelectedBall() != before;
}

/// A base for classes that stand between the server and the phone.
class Eavesdropper : public Network::INetworkRouter {
public:
    // False lets a message go on its way and true takes it out. What the phone sends passes
    // untouched here; derived classes decide about what it receives.
    bool RouteSendedMessage(const Network::MessagePtr& /*message*/) override { return false; }
    void SetMatchModule(std::shared_ptr<Orvel::Match::IMatchModule> /*matchModule*/) override { }
    void SetNetworkReceiver(Network::INetworkReceiver* /*receiver*/) override { }
    Network::CustomNetworkMode CustomMode() const override { return Network::CustomNetworkMode::None; }
};

/// Sends throws that no phone would record, each broken in another way.
class HostilePeer final : public Eavesdropper {
public:
    // Counts the spoilt throws over the whole life of the peer and so also picks the next way to
    // break one.
    int Throws = 0;

    bool RouteRecevedMessage(const Network::MessagePtr& message) override
    {
        // Throws arrive in messages of their own or inside the synchronisation of a match, so both
        // are searched. They are changed in place and the message is then let through.
        if (const auto replays = std::dynamic_pointer_cast<OpponentReplayResponse>(message))
            Spoil(*replays);
        if (const auto match = std::dynamic_pointer_cast<MatchSyncResponse>(message);
            match && match->InitialOpponentReplays)
            Spoil(*match->InitialOpponentReplays);
        return false;
    }

private:
    void Spoil(const OpponentReplayResponse& response)
    {
        // The number before the increment chooses the way: throw 0 gets way 0, and throw 7 gets
        // way 1 again, since 7 % 6 is 1.
        for (const auto& replay : response.Replays)
            Spoil(*replay, Throws++);
    }
    static void Spoil(ReplayTurnData& replay, int way)
    {
        constexpr float NOT_A_NUMBER = std::numeric_limits<float>::quiet_NaN();
        const auto& serializer = Network::NetworkLayer::SerializerInstance();
        // The frames and commands are unpacked before they are changed and packed again after the
        // switch, so that the changes are part of the packed data as well.
        Replays::DeserializeInternals(replay, serializer);
        auto& commands = replay._commands.List;
        switch (way % 6) {
        case 0: // This throw never ends.
            for (const auto& frame : replay.GetFrames())
                frame->Time += 1e9f;
            break;
        case 1: // This throw goes nowhere.
            // Each comparison of NaN with a bound is false, so a check that only asks for too
            // small or too large does not catch it. 1e30 is still a finite float, but its square
            // is not.
            for (const auto& frame : replay.GetFrames())
                for (auto& sample : frame->PositionDatas)
                    sample.Position = {NOT_A_NUMBER, 1e30f, 0.0f};
            break;
        case 2: // This throw has balls, pins and effects that do not exist.
            commands.push_back({ReplayCommandSource::PresetMonitor,
                                ReplayCommandType::ChangePreset,
                                ReplayCommandState::Execute,
                                {77.0f}});
            commands.push_back({ReplayCommandSource::PhysicEvent,
                                ReplayCommandType::LuckyPinToss,
                                ReplayCommandState::Invoke,
                                {-5.0f}});
            commands.push_back({ReplayCommandSource::ExtraEffectHelper,
                                ReplayCommandType::ExtraEffect,
                                ReplayCommandState::Execute,
                                {99.0f, 1e9f}});
            break;
        // A text in place of the layout, while the rest of the recording stays as it was.
        case 3:
            replay.PinLayout = "no layout";
            break;
        // A recording with commands but not a single frame, so it has neither a first nor a last
        // one.
        case 4:
            replay._frames.List.clear();
            break;
        case 5:
            commands.push_back(
                {ReplayCommandSource::AimBallWindow, ReplayCommandType::AimBall, ReplayCommandState::Start, {1e30f}});
            break;
        }
        Replays::SerializeInternals(replay, serializer);
        // Ways 1, 3 and 5 get one more byte behind their packed commands. It is added after the
        // packing, so that it stands outside what the serializer wrote.
        if (way % 2)
            replay.CommandsData.push_back(0xc1);
    }
};

/// Keeps back all throws of the opponent but those of the first frame.
class LatePeer final : public Eavesdropper {
public:
    void LetGo(Network::NetworkLayer& network)
    {
        // Cleared first: a message that comes back through this router while the loop runs must
        // pass, or it would be pushed on to the list that is being walked. The list is not
        // emptied, so a second call would deliver the throws again; each match has its own peer.
        _isLate = false;
        for (const auto& message : _held)
            network.OnReceve(message);
    }

    bool RouteRecevedMessage(const Network::MessagePtr& message) override
    {
        // Only messages made of replays are held. The replays inside a MatchSyncResponse pass,
        // which is how the first throws still arrive.
        const bool isHeld = _isLate && std::dynamic_pointer_cast<OpponentReplayResponse>(message);
        if (isHeld)
            _held.push_back(message);
        return isHeld;
    }

private:
    bool _isLate = true;
    // Kept in the order of arrival, and handed over in that order.
    std::vector<Network::MessagePtr> _held;
};

/// Loses the result of a match.
class DeafPhone final : public Eavesdropper {
public:
    // Tells a test that the server has sent the result although the client never saw it.
    int Lost = 0;

    bool RouteRecevedMessage(const Network::MessagePtr& message) override
    {
        // Each result is swallowed for as long as this router is set, so a test has to take it
        // away before the client can get one.
        const bool isLost = std::dynamic_pointer_cast<MatchCompleted>(message) != nullptr;
        Lost += isLost;
        return isLost;
    }
};

/// A match in the first room has begun.
class WholeMatchTest : public MainMenuTest {
protected:
    void SetUp() override
    {
        MainMenuTest::SetUp();
        // An assertion that fails in the base's SetUp leaves only that function, so its failure is
        // asked for here before a match is started.
        ASSERT_TRUE(!HasFatalFailure() && Match.Start()) << Log.Text();
    }

    // Bound to the client of the base class, which is built earlier and destroyed later than this
    // member.
    PlayedMatch Match{Run};
};

} // namespace

TEST_F(MainMenuTest, CountsAWholeMatchAsTheServerDoes)
{
    const auto& player = Run.Machine->PlayerData();
    const uint64_t silver = player.CurrenrySilver().Get();
    // Switched on before the match begins, so that the file can be compared with the count of
    // turns at the end.
    ReplayHelper::ShouldSaveReplay = true;
    PlayedMatch match(Run);
    ASSERT_TRUE(match.Start()) << Log.Text();
    int unseen = 0;
    int chosenForOpponent = 0;
    ASSERT_TRUE(match.PlayUntil([&] {
        // There is no lane outside a match, and then nothing is counted. On the lane only a ball
        // between 3 and 15 along z has to be visible; elsewhere it may be hidden without failing
        // the test.
        if (const auto* lane = Run.Machine->GetCastedRootObject<Gameplay::ObjectHolder>())
            if (const float z = lane->Ball->Owner()->Position().z; z > 3.0f && z < 15.0f)
                unseen += !lane->Ball->RotatedRoot().FindOnDescendants<Engine::Renderer>()->IsRunning();
        // Tried in each frame of the opponent's turns, so a list that opens for only a moment is
        // noticed too.
        if (match.Is(PlayedMatch::InGameState::Turn) && !match.IsPlayersTurn())
            chosenForOpponent += ChoosesByTouch(match);
        return PlayedMatch::IsResultShown();
    })) << Log.Text();
    EXPECT_EQ(unseen, 0) << "frames in which a thrown ball was not shown";
    EXPECT_EQ(chosenForOpponent, 0) << "balls that the player chose for the opponent's throw";
    // The texts are joined, so one comparison covers both and a failure prints what was wrong.
    EXPECT_EQ(match.WrongSheets + match.WrongPictures, "");
    EXPECT_EQ(match.Silent, "");
    EXPECT_EQ(match.TakenBack, "");
    EXPECT_GE(match.OpponentsTurns, 3);
    EXPECT_GE(match.Turns - match.OpponentsTurns, 3);

    // Recording ends before the files are read, and the files are deleted afterwards, so that none
    // is left for a test that counts them.
    ReplayHelper::ShouldSaveReplay = false;
    const auto kept = ReplayHelper::GetAllReplayFiles();
    ASSERT_EQ(kept.size(), 1u);
    // Only the player's own throws are recorded: with 14 turns, 7 of them the opponent's, the file
    // must hold 7.
    EXPECT_EQ(ReplayHelper::LoadRecordedReplay(kept[0])->MatchData->Replays.Count(),
              match.Turns - match.OpponentsTurns);
    ReplayHelper::DeleteAllReplays();

    const auto result = player.LastMatchData().LastMatchCompleted().Get();
    ASSERT_TRUE(result) << "the server has judged it";
    constexpr uint64_t BUY_IN = 100;
    // The buy-in was paid at the start and the prize is added at the end: 1000 silver with a prize
    // of 180 must become 1080.
    EXPECT_EQ(player.CurrenrySilver().Get(), silver - BUY_IN + result->Rewards->AddSilver);
    // Comparing with the gain alone works because this player begins without any rating.
    EXPECT_EQ(player.Rating().Get(), result->Rewards->AddRating);
    EXPECT_TRUE(ClientRun::Find<UISystem::PostGameController>()->LocalView()->BtnMainMenu->Label())
        << "the result decides what it says";
    EXPECT_TRUE(match.Leave()) << Log.Text();
}

/// Each run has the same moments, unless gtest shuffles.
TEST_F(CoreLoopTest, TheGameMayBeClosedAtEachMomentOfAMatchsEnd)
{
    constexpr int LAST_MOMENT = 800; // After this number of frames the prizes lie in the menu.
    Engine::Random random(testing::UnitTest::GetInstance()->random_seed());
    // Does nothing while no result is shown, so it can be called in each frame. It presses the
    // button that leads back to the menu.
    const auto leaveResult = [] {
        if (!PlayedMatch::IsResultShown())
            return;
        UISystem::UIButton& menu = *ClientRun::Find<UISystem::PostGameController>()->LocalView()->BtnMainMenu;
        menu.Command().HandleClick(menu);
    };
    for (int game = 0; game < 2; ++game) {
        int frames = random.Below(LAST_MOMENT);
        // The trace takes the number as it is now, so a failure reports the chosen moment although
        // the count runs down later.
        SCOPED_TRACE(frames);
        // The end of each round destroys this client, which is how the game gets closed. The start
        // of the second round shows whether the first closing did harm.
        ClientRun run;
        ASSERT_TRUE(run.AcceptAgreement()) << Log.Text();
        // Whoever has not seen the last result is shown it first.
        ASSERT_TRUE(run.Run([&] {
            leaveResult();
            return run.Machine->CurrentStateType() == CoreLoopState::MainMenu;
        })) << Log.Text();
        run.Frames(20);
        PlayedMatch match(run);
        ASSERT_TRUE(match.Start()) << Log.Text();
        ASSERT_TRUE(match.PlayUntil([&] { return match.Is(PlayedMatch::InGameState::End); })) << Log.Text();
        // Lets the chosen number of frames go by, and their count alone ends it: 0 stops at the
        // first question, 5 at the sixth. The prizes may be on their way meanwhile, as the result
        // is left as soon as it appears.
        run.Run([&] {
            leaveResult();
            return --frames < 0;
        });
    }
}

TEST_F(WholeMatchTest, ThePlayerChatsWhileTheOpponentThrows)
{
    Match.DoesThrow = false; // The list of balls is still open when the time has run out.
    // Looks up a part of the match's view by its path, anew each time, so that its present state
    // is read.
    const auto find = [](const char* name) {
        return ClientRun::Find<UISystem::InGameController>()->View()->Owner()->FindChild(
            Engine::Format("InGameAnimator/{0}", name));
    };
    const auto isTurn = [&](bool isPlayers) {
        return Match.Is(PlayedMatch::InGameState::Turn) && Match.IsPlayersTurn() == isPlayers;
    };
    ASSERT_TRUE(Match.PlayUntil([&] { return isTurn(/*isPlayers=*/true); }));
    int covered = 0;
    // Runs through the rest of the player's turn and counts the frames in which the chat button
    // and the list of balls are both active.
    ASSERT_TRUE(Match.PlayUntil([&] {
        covered += isTurn(/*isPlayers=*/true) && find("EmojiChatPlayerInput/BtnChat")->IsActive()
            && find("Bottom/BallSelectMenu/PresetMonitorAnimator/List")->IsActive();
        return isTurn(/*isPlayers=*/false);
    }));
    EXPECT_EQ(covered, 0) << "frames in which the button lay over a ball";
    bool isChatOpen = false;
    // Tries again until the panel opens, but no longer than the opponent's turn lasts, so a chat
    // that stays shut ends in a failure and not in an endless loop.
    while (isTurn(/*isPlayers=*/false) && !isChatOpen) {
        Run.Tap(*find("EmojiChatPlayerInput/BtnChat"));
        isChatOpen = find("EmojiChatPlayerInput/ChatPanel")->IsActive();
    }
    EXPECT_TRUE(isChatOpen);
}

TEST_F(WholeMatchTest, GoesOnWithAMatchWhereverTheLineBreaks)
{
    // All cuts happen in one match, and PlayUntil only goes forwards, so LINE_CUTS has to be in
    // the order in which its moments occur.
    for (const LineCut& cut : LINE_CUTS) {
        ASSERT_TRUE(Match.PlayUntil([&] { return cut.IsNow(Match); })) << cut.Moment << '\n' << Log.Text();
        // One kind of break waits for the server's next answer and takes its place, the other cuts
        // the lines at once.
        if (cut.InPlaceOfAnswer)
            Server.SetFaults({.CutAfterAnswers = 0});
        else
            Server.CutLines();
    }
    ASSERT_TRUE(Match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    EXPECT_EQ(Match.WrongSheets + Match.WrongPictures, "");
    EXPECT_TRUE(Match.Leave()) << Log.Text();
    // However often the client had to come back, the match counts once.
    EXPECT_EQ(MatchesOf(Run), 1);
}

TEST_F(WholeMatchTest, GoesOnWithoutALineAndTellsTheServerLater)
{
    using UISystem::ReconnectWindowController;
    Match.DoesWait = false;
    ASSERT_TRUE(Match.PlayUntil([&] { return LineCut::IsTurn(Match, true, -1.0f, 0.1f); })) << Log.Text();
    // Compared at the end: an equal count shows that the client changed no state, so the match
    // went on without going back to the sign-in.
    const size_t states = Run.States.size();
    // The server goes away before the lines are cut; otherwise the client could be connected again
    // at once.
    Server.SetFaults({.IsAway = true});
    Server.CutLines();
    Run.AwaitingFrame = ClientRun::FRAME; // Nobody answers.
    // The expectation stands inside the condition so that it is checked in each frame: the
    // reconnect window must not come up during a turn, while in other states it may.
    ASSERT_TRUE(Match.PlayUntil([&] {
        EXPECT_FALSE(Match.Is(PlayedMatch::InGameState::Turn) && ClientRun::Find<ReconnectWindowController>());
        return Match.Is(PlayedMatch::InGameState::End);
    })) << Log.Text();
    // The server returns only after the last turn, so it learns of all throws since the cut at
    // once.
    Server.SetFaults({});
    ASSERT_TRUE(Match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    EXPECT_EQ(Run.States.size(), states);
    EXPECT_EQ(Match.WrongResult() + Match.Repeated, "");
}

TEST_F(WholeMatchTest, FollowsThePlayerIntoTheMatchThatHeBeginsInAnotherWindow)
{
    ASSERT_TRUE(Match.PlayUntil([&] { return Match.Throws == 2; })) << Log.Text();
    // A second client with the same device token is the same player to the server. It leaves the
    // running match and begins another while the first client still plays the old one.
    Phone window(Server, PlayerStorage::GetString("deviceToken").c_str());
    ASSERT_TRUE(window.Ask<LeaveMatchResponse>(LeaveMatchRequest()));
    StartMatchRequest next;
    next.RoomID = 1;
    const auto begun = window.Ask<StartMatchResponse>(next);
    ASSERT_TRUE(begun && begun->OpponentPlayerData);

    // The first client has to notice by itself that its match is gone. Only after that is the
    // count of throws set back, so that it holds those of the new match.
    ASSERT_TRUE(Match.PlayUntil([&] { return !Match.Match(); })) << "the old match goes on and on";
    Match.Throws = 0;
    ASSERT_TRUE(Match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    // The result must name the opponent from the second window's answer, so it cannot be that of
    // the match that was left.
    EXPECT_EQ(Run.Machine->PlayerData().LastMatchData().LastMatchCompleted().Get()->OpponentId,
              begun->OpponentPlayerData->PlayerId);
    EXPECT_EQ(Match.WrongResult(), "") << "a throw of the old match counts";
}

TEST_F(MainMenuTest, TheOpponentTakesHisTimeWhileHisThrowIsOnItsWay)
{
    for (const int lateFrames : {2, 200}) { // His throw arrives while his turn is announced, and then long after.
        // A fresh peer for each match, since one that has let go holds nothing back any more. It
        // is set before the start, so that no throw slips past it.
        const auto peer = std::make_shared<LatePeer>();
        Run.Machine->NetworkLayer().SetRouter(peer);
        PlayedMatch match(Run);
        match.DoesWait = false;
        ASSERT_TRUE(match.Start()) << Log.Text();
        // The opponent's turn in frame 2 is the first one whose throw is held back, so the client
        // stands in a turn that it cannot show yet.
        const auto isLate = [&] {
            return match.Is(PlayedMatch::InGameState::Turn) && !match.IsPlayersTurn()
                && match.Match()->ClientMatchModule().GetNextThrowData().Frame == 2;
        };
        ASSERT_TRUE(match.PlayUntil(isLate)) << Log.Text();
        Run.Frames(lateFrames);
        // The same turn must still be on after the wait, neither scored nor skipped.
        EXPECT_TRUE(isLate()) << "nothing is counted unseen";
        peer->LetGo(Run.Machine->NetworkLayer());
        ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
        EXPECT_EQ(match.WrongSheets + match.WrongPictures, "") << lateFrames;
        EXPECT_TRUE(match.Leave()) << Log.Text();
    }
}

TEST_F(CoreLoopTest, MakesEachThrowOnceOverASlowLine)
{
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Frames(20);
    // Slowed only in the menu, after the sign-in, and then for all three matches, so that what one
    // leaves behind can disturb the next.
    run.SlowDown(Server, {.Most = 4.0f, .FallsSilent = true});
    for (int matches = 1; matches <= 3; ++matches) {
        PlayedMatch match(run);
        match.DoesWait = false;
        ASSERT_TRUE(match.Start()) << Log.Text();
        ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
        EXPECT_EQ(match.Repeated + match.WrongSheets + match.WrongResult(), "");
        EXPECT_TRUE(match.Leave()) << Log.Text();
        // Checked after each match and not only at the end, so that a match counted twice cannot
        // make up for one that was lost.
        EXPECT_EQ(MatchesOf(run), matches);
    }
}

TEST_F(WholeMatchTest, KeepsAThrowThatTheServerHadNotHeardOfBeforeTheSignIn)
{
    // A bound on the loop, which otherwise ends when the match is completed.
    constexpr int MOST_TURNS = 14;
    bool isOver = false;
    for (int turn = 0; turn < MOST_TURNS && !isOver; ++turn) {
        // A ball beyond 5 along z has been thrown, so the line is taken away in the middle of a
        // throw. This happens in each turn of the loop, whoever throws.
        ASSERT_TRUE(Match.PlayUntil([&] {
            return Match.Is(PlayedMatch::InGameState::Turn)
                && Match.Match()->Scene().Ball->Owner()->Position().z > 5.0f;
        })) << Log.Text();
        // From here on nothing reaches the server.
        Run.Machine->NetworkLayer().SetRouter(std::make_shared<TestRouter>());
        ASSERT_TRUE(Match.PlayUntil([&] { return Match.Is(PlayedMatch::InGameState::Score); })) << Log.Text();
        // Asked before the line is dropped, while the match that has just counted the throw is
        // still at hand. The new sign-in then meets a server that does not know this throw.
        isOver = Match.Match()->ClientMatchModule().IsMatchCompleted();
        Run.Machine->NetworkLayer().Disconnect();
    }
    ASSERT_TRUE(Match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    EXPECT_EQ(Match.Repeated + Match.WrongSheets + Match.WrongPictures, "");
    EXPECT_EQ(Match.WrongResult(), "");
    EXPECT_TRUE(Match.Leave()) << Log.Text();
    EXPECT_EQ(MatchesOf(Run), 1);
}

TEST_F(WholeMatchTest, EndsAMatchThatWasOverBeforeTheSignIn)
{
    // Only the request that ends the match fails; the throws still reach the server.
    Server.SetGameFaults({.FailingRequest = "MatchCompletedRequest"});
    ASSERT_TRUE(Match.PlayUntil([&] {
        return Match.Is(PlayedMatch::InGameState::Score) && Match.Match()->ClientMatchModule().IsMatchCompleted();
    })) << Log.Text();
    // The player leaves while the match is complete but has no result yet. The state must change
    // within this call, before another frame.
    ClientRun::Find<UISystem::InGameController>()->OnMatchLeave()();
    EXPECT_TRUE(Match.Is(PlayedMatch::InGameState::End)) << "nothing is left to play";
    // The fault stays until the request has failed once. A result after that shows that the client
    // asked again by itself.
    ASSERT_TRUE(Match.PlayUntil([&] { return Server.RequestCount("MatchCompletedRequest") == 1; })) << Log.Text();
    Server.SetGameFaults({});
    ASSERT_TRUE(Match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    EXPECT_EQ(Match.Repeated + Match.WrongResult(), "");
    EXPECT_TRUE(Match.Leave()) << Log.Text();
    EXPECT_EQ(MatchesOf(Run), 1);
}

TEST_F(CoreLoopTest, ShowsTheResultToWhoeverLostTheLineBeforeItWasRead)
{
    const LocalServer::GameServer server({.Events = true}); // The phone asks for the league's table meanwhile.
    // The fixture's server is replaced for this test. The address has to be set before the client
    // is made.
    PlayOn(server.Address());
    ClientRun run;
    ASSERT_TRUE(run.ReachMainMenu()) << Log.Text();
    run.Frames(20);
    PlayedMatch match(run);
    ASSERT_TRUE(match.Start()) << Log.Text();
    const auto& player = run.Machine->PlayerData();
    ASSERT_TRUE(match.PlayUntil([&] {
        return match.Is(PlayedMatch::InGameState::Score) && match.Match()->ClientMatchModule().IsMatchCompleted();
    })) << Log.Text();
    // No frame of the client runs in this loop while the server works in its own thread. The
    // request is therefore heard, but what the server answers stays unread when the line is
    // dropped.
    while (server.RequestCount("MatchCompletedRequest") == 0)
        std::this_thread::yield();
    // The first round drops the line before the result was read, the second after it was shown but
    // not yet left.
    for (const char* moment : {"before it came", "while it was read"}) {
        SCOPED_TRACE(moment);
        // Emptied before the break, so that a Game at the end of the list means that the client
        // has come back into the match.
        run.States.clear();
        run.Machine->NetworkLayer().Disconnect();
        ASSERT_TRUE(match.PlayUntil([&] { return !run.States.empty() && run.States.back() == CoreLoopState::Game; }))
            << Log.Text();
        // Counted after the return, so the condition below is met only by a table that is asked
        // for with the result this time: if 2 were asked before, it waits for the third.
        const int tables = server.RequestCount("GetRatingRequest");
        ASSERT_TRUE(match.PlayUntil([&] {
            return PlayedMatch::IsResultShown() && server.RequestCount("GetRatingRequest") > tables;
        })) << Log.Text();
        EXPECT_EQ(match.WrongResult(), "");
    }
    // Taken while the result is still shown. The same amount after another sign-in proves that the
    // prize is not paid a second time.
    const uint64_t silver = player.CurrenrySilver().Get();
    EXPECT_TRUE(match.Leave()) << Log.Text();
    ASSERT_TRUE(run.SignInAgain()) << "once seen, it is over";
    EXPECT_EQ(player.CurrenrySilver().Get(), silver);
    EXPECT_EQ(MatchesOf(run), 1);
}

TEST_F(MainMenuTest, AsksAgainForAResultThatTheLineLostAfterTheAnswer)
{
    Network::NetworkLayer& network = Run.Machine->NetworkLayer();
    // Both ways to a result are tried: a match played to its end, and one that the player leaves
    // in a turn.
    for (const bool isLeft : {false, true}) {
        SCOPED_TRACE(isLeft);
        // The test keeps its own pointer to the router, so that it can read the count of lost
        // results.
        const auto deaf = std::make_shared<DeafPhone>();
        network.SetRouter(deaf);
        PlayedMatch match(Run);
        ASSERT_TRUE(match.Start()) << Log.Text();
        if (isLeft) {
            ASSERT_TRUE(match.PlayUntil([&] { return match.Is(PlayedMatch::InGameState::Turn); })) << Log.Text();
            ClientRun::Find<UISystem::InGameController>()->OnMatchLeave()();
        }
        ASSERT_TRUE(match.PlayUntil([&] { return deaf->Lost == 1; })) << Log.Text();
        // Without this request the line would repeat the question by itself.
        const int asked = Server.RequestCount("CheckQuestsRequest");
        network.Send(std::make_shared<Quests::CheckQuestsRequest>());
        // Waits until the server has heard the request and the client expects no answer, so that
        // nothing unanswered is left to be sent again.
        ASSERT_TRUE(
            Run.Run([&] { return Server.RequestCount("CheckQuestsRequest") > asked && !network.IsAwaitingAnswer(); }));
        // The router goes before the line is cut, or it would swallow the repeated result as well.
        network.ResetRouter();
        Server.CutLines();
        ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
        EXPECT_TRUE(match.Leave()) << Log.Text();
    }
    EXPECT_EQ(MatchesOf(Run), 2);
}

TEST_F(WholeMatchTest, GoesOnWithAMatchAfterEachCall)
{
    constexpr double SHORT_CALL = 170.0;
    constexpr double HOUR = 3600.0;
    for (const LineCut& moment : LINE_CUTS) {
        ASSERT_TRUE(Match.PlayUntil([&] { return moment.IsNow(Match); })) << moment.Moment << '\n' << Log.Text();
        Run.States.clear();
        // The flag serves here only to divide the moments into short and long calls.
        const bool isLong = moment.InPlaceOfAnswer;
        // The world stands still while the wall clock jumps, as it does for a phone that is taken
        // up by a call. The single frame afterwards must be enough for the client to notice how
        // long it was away.
        Run.World.SetPaused(true);
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow()
                                     + Engine::TimeSpan::FromSeconds(isLong ? HOUR : SHORT_CALL));
        Run.World.SetPaused(false);
        Run.Frames(1);
        // After 170 seconds the match goes on as if nothing had happened; after an hour the client
        // must have changed its state.
        EXPECT_EQ(Run.States.empty(), !isLong) << moment.Moment;
    }
    ASSERT_TRUE(Match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    EXPECT_EQ(Match.WrongSheets + Match.WrongPictures, "");
}

TEST_F(MainMenuTest, NoFrameIsTooLongForAMatch)
{
    // A long frame follows each step on the way: in the menu, in the list of rooms, while the
    // match is prepared, at each moment of the match and over the result.
    Run.LongFrame();
    EXPECT_EQ(Run.Machine->CurrentStateType(), CoreLoopState::MainMenu);
    Run.Menu().ShowRoomMenu();
    Run.LongFrame();
    UISystem::UIButton& play = *ClientRun::Find<UISystem::RoomMenuController>()->GetCurrentRoomPlayButton();
    play.Command().HandleClick(play);
    ASSERT_TRUE(Run.Run([] { return ClientRun::Find<UISystem::PrepareMatchController>() != nullptr; })) << Log.Text();
    Run.LongFrame();
    ASSERT_TRUE(Run.RunUntil(CoreLoopState::Game)) << Log.Text();
    PlayedMatch match(Run);
    for (const LineCut& moment : LINE_CUTS) {
        ASSERT_TRUE(match.PlayUntil([&] { return moment.IsNow(match); })) << moment.Moment << '\n' << Log.Text();
        Run.LongFrame();
    }
    ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    EXPECT_EQ(match.Repeated + match.WrongSheets, "");
    Run.LongFrame();
    EXPECT_TRUE(match.Leave()) << Log.Text();
    // One request shows that no long frame made the client press on and ask for a second match.
    EXPECT_EQ(Server.RequestCount("StartMatchRequest"), 1);
    EXPECT_EQ(MatchesOf(Run), 1);
}

TEST_F(CoreLoopTest, ComesBackIntoTheSameTurnWheneverItWasClosed)
{
    // Makes a turn comparable as text: player 7 in frame 2 with throw 1 becomes "7 2.1".
    const auto nextTurn = [](const PlayedMatch& match) {
        const PlayerFrameData next = match.Match()->ClientMatchModule().GetNextThrowData();
        return Engine::Format("{0} {1}.{2}", next.PlayerID, next.Frame, next.Throw);
    };
    // Declared before the server, so the folder with its state file is removed only after the
    // server is gone.
    const TemporaryFolder players;
    std::unique_ptr<LocalServer::GameServer> server;
    std::string left;
    for (const LineCut& moment : LINE_CUTS) {
        SCOPED_TRACE(moment.Moment);
        // Every other time the server starts anew as well.
        if ((&moment - LINE_CUTS) % 2 == 0) {
            // The old server is destroyed first, so that two of them never use the same state file
            // at once.
            server.reset();
            server = std::make_unique<LocalServer::GameServer>(
                LocalServer::GameServer::Options{.StateFile = players.Path + "/players.json"});
            PlayOn(server->Address());
        }
        ClientRun run;
        ASSERT_TRUE(run.AcceptAgreement());
        PlayedMatch match(run);
        // Only the first round has no turn to come back to and starts the match; the later ones
        // must get from the start of the app straight into it.
        if (left.empty()) {
            ASSERT_TRUE(run.RunUntil(CoreLoopState::MainMenu)) << Log.Text();
            run.Frames(20);
            ASSERT_TRUE(match.Start()) << Log.Text();
        } else {
            ASSERT_TRUE(run.RunUntil(CoreLoopState::Game)) << Log.Text();
            EXPECT_EQ(nextTurn(match), left);
        }
        // The confirmation is waited for only once the moment has come. Without it the turn noted
        // next could be ahead of what the server knows, and the next client could not return to
        // it.
        ASSERT_TRUE(match.PlayUntil([&] { return moment.IsNow(match) && match.WaitUntilConfirmed(); })) << Log.Text();
        left = nextTurn(match);
        EXPECT_EQ(match.WrongSheets + match.WrongPictures, "");
    }
}

TEST_F(MainMenuTest, LosesOnlyThePictureOfAThrowThatAPeerBroke)
{
    const auto peer = std::make_shared<HostilePeer>();
    Run.Machine->NetworkLayer().SetRouter(peer);
    PlayedMatch match(Run);
    match.DoesThrow = false; // The player's time runs out, too.
    Gameplay::ExtraEffectHelper::IsLuckEffectDisabled.Set(true); // Luck could let a pin fall without a throw.
    ASSERT_TRUE(match.Start()) << Log.Text();
    ASSERT_TRUE(match.PlayUntil(&PlayedMatch::IsResultShown)) << Log.Text();
    // Without enough spoilt throws the checks below would say nothing.
    EXPECT_GE(peer->Throws, 3);
    // The score has to stay right while the picture must differ, so this is where WrongPictures is
    // expected to hold something.
    EXPECT_EQ(match.WrongSheets, "");
    EXPECT_NE(match.WrongPictures, "") << "nothing was broken";
    // The player threw nothing, so any point would have come from a spoilt throw of the opponent.
    EXPECT_EQ(Run.Machine->PlayerData().LastMatchData().LastMatchCompleted().Get()->Score, 0);
    // The switch is static and outlives this test, so it is set back for those that follow.
    Gameplay::ExtraEffectHelper::IsLuckEffectDisabled.Set(false);
}
