/*
 * Checks the routers that answer match requests on the phone in place of the server, for practice,
 * PVE, the tutorial and experiments. The fixture is itself the receiver: `Ask` sends a request to
 * a router, steps the world past the delay and returns what came back. The sync answer is then
 * used to build a real match module, which shows that it holds enough to play with. Where a test
 * sends a turn, the router must be given that module first.
 */
#include <gtest/gtest.h>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/constants/Tutorial.h"
#include "core/local_match/PVENetworkRouter.h"
#include "core/local_match/PracticeNetworkRouter.h"
#include "core/local_match/TutorialNetworkRouter.h"
#include "engine/scene/World.h"
#include "match_rules/MatchModule.h"
#include "match_rules/MatchModuleHelper.h"
#include "model/match/PinLayouts.h"
#include "model/match/RecordedReplay.h"
#include "model/match/Rooms.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/foundation/TestLog.h"
#include "tests/match_rules/Matches.h"
#include "wire/Serializer.h"

using namespace Network;
using namespace Shared::Messages;
using Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedRequest;
using Shared::EMPTY;
using Tutorial::TutorialStage;

namespace {

/// Gives each test a player with three balls in the local game, and keeps the answers of a router.
class RoutersTest : public testing::Test, public INetworkReceiver {
protected:
    /// The local game takes a while to read, so one serves all tests.
    struct LocalGame {
        // The order matters: the templates are set up from the configs, so those come before them,
        // and the world is destroyed last.
        Engine::World World;
        const TestConfigs Configs;
        Client::EntityTemplatesHolder Templates;

        LocalGame() { Templates.Setup(); }
    };
    // Runs before the first fixture is built, which `Player` needs because it takes its templates
    // from `game`.
    static void SetUpTestSuite() { game = std::make_unique<LocalGame>(); }
    static void TearDownTestSuite() { game.reset(); }

    RoutersTest()
    {
        const auto model = std::make_shared<Models::PlayerSharedModel>();
        model->PlayerId = "me";
        const auto inventory = std::make_shared<Models::PlayerSharedInventory>();
        for (const char* id : {"newbie_1", "newbie_2", "newbie_3"}) {
            const auto ball = std::make_shared<Entities::BallItem>();
            ball->TemplateId = id;
            ball->Level = 3;
            // Each ball goes into the arsenal as an item and into the rackspot as an id. The sync
            // answers take the level 3 from the item and the order from the rackspot.
            inventory->Arsenal.push_back(ball);
            inventory->Rackspot->Entities.push_back(id);
        }
        model->SetComponent(inventory);
        model->SetComponent(std::make_shared<Models::PlayerSharedStat>());
        Player.SetPlayerModel(model);
    }

    void OnReceve(const MessagePtr& message) override { Received.push_back(message); }

    /// Gives the answers to a request, which arrive 0.2 s later and not before.
    template <class Request>
    std::vector<MessagePtr> Ask(INetworkRouter& router, std::shared_ptr<Request> request = std::make_shared<Request>())
    {
        // The router reports to this fixture, and the list is emptied so that answers to an
        // earlier request are not counted again.
        router.SetNetworkReceiver(this);
        Received.clear();
        request->RequestId = 5;
        EXPECT_TRUE(router.RouteSendedMessage(request));
        // 0.15 s is short of the 0.2 s delay, so nothing may have arrived yet. The next step
        // brings the total to 0.25 s, which is past it.
        game->World.Step(0.15f);
        EXPECT_TRUE(Received.empty());
        game->World.Step(0.1f);
        return Received;
    }
    template <class Answer>
    std::shared_ptr<Answer> First(const std::vector<MessagePtr>& answers)
    {
        // Gives null both for no answers and for a first answer of another class, so callers check
        // it before they use it.
        return answers.empty() ? nullptr : std::dynamic_pointer_cast<Answer>(answers[0]);
    }
    static Text SequenceOf(const MatchSyncResponse& answer) { return answer.PlayerMetaData[0]->PinLayoutSequenceId; }

    static std::unique_ptr<LocalGame> game;
    Client::PlayerData Player{game->Templates};
    std::vector<MessagePtr> Received;
};
std::unique_ptr<RoutersTest::LocalGame> RoutersTest::game;

// Stands in for a recorded tutorial match. The player is called "somebody" on purpose: the
// tutorial test expects "bot", which proves that the router puts its own opponent in place of the
// recorded one.
std::shared_ptr<ReplayRecording::RecordedReplay> Recording()
{
    const auto recording = std::make_shared<ReplayRecording::RecordedReplay>();
    recording->MatchData = TestMatches::Player("somebody");
    recording->MatchData->MetaData->RoomId = TutorialNetworkRouter::TUTORIAL_ROOM_ID;
    const Shared::List<int32_t> all = MatchModuleHelper::FullRack();
    // The {1} that ends the first throw begins the second, so the two fit together as one turn.
    recording->MatchData->Replays = {TestThrows::Replay("somebody", 1, 1, all, {1}),
                                     TestThrows::Replay("somebody", 1, 2, {1}, {})};
    return recording;
}

} // namespace

TEST_F(RoutersTest, PracticeIsAnsweredOnThePhone)
{
    const auto router = std::make_shared<PracticeNetworkRouter>(Player, 1);
    const auto start = std::make_shared<StartMatchRequest>();
    // The room differs from the 1 given to the router, so the answer shows that the request
    // decides it.
    start->RoomID = 4;
    const auto started = First<StartMatchResponse>(Ask(*router, start));
    ASSERT_TRUE(started);
    EXPECT_EQ(started->RoomTypeId, 4);
    EXPECT_EQ(started->RequestId, 5);

    const auto sync = First<MatchSyncResponse>(Ask<MatchSyncRequest>(*router));
    ASSERT_TRUE(sync);
    ASSERT_EQ(sync->PlayerMetaData.Count(), 1);
    const auto& me = *sync->PlayerMetaData[0];
    EXPECT_EQ(me.PlayerData->PlayerId, "me");
    EXPECT_EQ(me.PlayerData->Rackspot->BallsState[0]->Level, 3);
    EXPECT_GE(me.PinLayouts.Count(), Constants::PIN_LAYOUT_MAX_COUNT);
    EXPECT_FALSE(SequenceOf(*sync).empty());
    // Asking again must not draw new layouts: a client that repeats its sync has to find the match
    // it already knows.
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(SequenceOf(*First<MatchSyncResponse>(Ask<MatchSyncRequest>(*router))), SequenceOf(*sync));

    const auto match = Orvel::Match::MatchModule::Create(*sync, {TestMatches::quiet});
    // Without the module the router has no match to add the turn to.
    router->SetMatchModule(match);
    const auto turn = std::make_shared<AddPlayerTurnRequest>(TestMatches::Throw(*match, "me", 4));
    // A turn gets no answer. Its effect shows in the match instead, where the router itself has
    // added the replay.
    EXPECT_TRUE(Ask(*router, turn).empty());
    EXPECT_EQ(match->Players()[0]->Replays.Count(), 1);
    EXPECT_TRUE(First<LeaveMatchResponse>(Ask<LeaveMatchRequest>(*router)));

    // False tells the caller that the router did not take the message. That holds for a class it
    // does not handle, for null, and for messages coming from the server.
    EXPECT_FALSE(router->RouteSendedMessage(std::make_shared<ErrorResponse>()));
    EXPECT_FALSE(router->RouteSendedMessage(nullptr));
    EXPECT_FALSE(router->RouteRecevedMessage(started));
}

TEST_F(RoutersTest, AChosenLayoutFillsEveryRack)
{
    const auto layouts = Client::ConfigLocator::GetTypedConfig<Configs::PinLayoutConfig>();
    const auto router = std::make_shared<PracticeNetworkRouter>(Player, 1);
    // Has to be set before the sync request, since the racks are filled when that is answered.
    router->PinLayoutId = layouts->Layouts.back()->Id;
    const auto sync = First<MatchSyncResponse>(Ask<MatchSyncRequest>(*router));
    const auto& racks = sync->PlayerMetaData[0]->PinLayouts;
    // One layout is chosen but five racks are expected, so the same pattern is repeated for each
    // of them.
    ASSERT_EQ(racks.Count(), 5);
    for (const auto& rack : racks) {
        EXPECT_EQ(rack->Id, router->PinLayoutId);
        EXPECT_EQ(rack->Layout, layouts->Layouts.back()->Pattern);
    }
    EXPECT_EQ(SequenceOf(*sync), "");
}

TEST_F(RoutersTest, AMissingRoomStillGivesAMatch)
{
    const auto level = std::make_shared<Configs::PVELevel>();
    // The test takes room 99 to be in no config. The sync must still carry that number and enough
    // data for `MatchModule::Create` to succeed.
    level->RoomId = 99;
    const auto router = std::make_shared<PVENetworkRouter>(Player, 2, "step", level);
    const TestLog log;
    const auto sync = First<MatchSyncResponse>(Ask<MatchSyncRequest>(*router));
    ASSERT_TRUE(sync);
    EXPECT_EQ(sync->RoomId, 99);
    EXPECT_TRUE(Orvel::Match::MatchModule::Create(*sync, {TestMatches::quiet}));
}

TEST_F(RoutersTest, TheTutorialIsPlayedAgainstTheCoach)
{
    const Orvel::Vesk::Serializer::Serializer serializer;
    // The router gets the function and not a recording, so it can fetch one itself when it needs
    // the coach's throws.
    const auto router = std::make_shared<TutorialNetworkRouter>(Player, TutorialStage::Second, serializer, &Recording);
    EXPECT_EQ(First<StartMatchResponse>(Ask<StartMatchRequest>(*router))->OpponentPlayerData->Nick, "Coach Zoze");

    const auto sync = First<MatchSyncResponse>(Ask<MatchSyncRequest>(*router));
    ASSERT_TRUE(sync);
    ASSERT_EQ(sync->PlayerMetaData.Count(), 2);
    // The balls come from the tutorial's own list instead of the three in the player's rackspot.
    EXPECT_EQ(sync->PlayerMetaData[0]->PlayerData->Rackspot->BallsState.Count(),
              static_cast<int32_t>(Game::Constants::FirstTutorialGameBalls.size()));
    EXPECT_EQ(sync->PlayerMetaData[1]->PlayerData->PlayerId, "bot");
    ASSERT_EQ(sync->InitialOpponentReplays->Replays.Count(), 2);
    // Replays name their player too, so the new id has to reach them as well as the match data, or
    // the module could not match them up.
    EXPECT_EQ(sync->InitialOpponentReplays->Replays[1]->PlayerId, "bot");

    const auto match = Orvel::Match::MatchModule::Create(*sync, {TestMatches::quiet});
    router->SetMatchModule(match);
    const auto turn = std::make_shared<AddPlayerTurnRequest>(TestMatches::Throw(*match, "me", 4));
    turn->Data->FamePoints = 50;
    // Unlike in practice, the match already holds this turn when the router receives it. The
    // router must notice that, or the count below would be 2 and the replays would no longer be
    // valid.
    match->AddPlayerTurn(turn.get(), "me"); // The phone counts the turn too before it tells the others.
    EXPECT_TRUE(Ask(*router, turn).empty());
    EXPECT_EQ(match->GetPlayerMatchData("me")->Replays.Count(), 1);
    EXPECT_TRUE(match->IsAllReplayValid());

    const auto end = Ask<MatchCompletedRequest>(*router);
    // The direct answer comes first and the push with the rewards second, so the size is checked
    // before `end[1]` is read.
    ASSERT_EQ(end.size(), 2u);
    const auto push = std::dynamic_pointer_cast<MatchCompleted>(end[1]);
    ASSERT_TRUE(push);
    EXPECT_EQ(push->Rewards->AddRewardPoints, 7);
    // Silver and rating are compared with the config of room 1 instead of fixed numbers, so new
    // game data does not break the test.
    const auto room = Client::ConfigLocator::GetTypedConfig<Configs::RoomsConfig>()->GetRoomData(1);
    EXPECT_EQ(push->Rewards->AddSilver, static_cast<uint64_t>(room->WinSilver)) << "as the lane says";
    EXPECT_EQ(push->Rewards->AddRating, room->WinRating);
    EXPECT_EQ(push->Player->Components.size(), 6u);
}

TEST_F(RoutersTest, ExperimentsArePlayedAlone)
{
    const Orvel::Vesk::Serializer::Serializer serializer;
    // No recording function is needed, because an experiment has no opponent whose throws would be
    // replayed.
    const auto router = std::make_shared<TutorialNetworkRouter>(Player, TutorialStage::Last, serializer, nullptr,
                                                                CustomNetworkMode::Experiment);
    EXPECT_FALSE(First<StartMatchResponse>(Ask<StartMatchRequest>(*router))->OpponentPlayerData);
    const auto sync = First<MatchSyncResponse>(Ask<MatchSyncRequest>(*router));
    EXPECT_EQ(sync->PlayerMetaData.Count(), 1);
    EXPECT_FALSE(sync->InitialOpponentReplays);
    // The first ball of the player's own rackspot, where the tutorial would hand out its fixed
    // set.
    EXPECT_EQ(sync->PlayerMetaData[0]->PlayerData->Rackspot->BallsState[0]->BallTemplateId, "newbie_1");
    EXPECT_TRUE(sync->Consumables.empty());
}
