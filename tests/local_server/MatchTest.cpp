#include <limits>
#include <optional>
#include <set>

#include "engine/device/Files.h"
#include "foundation/utilities/Base64.h"
#include "local_server/Alley.h"
#include "match_rules/Replays.h"
#include "model/chests/ChestMessages.h"
#include "model/chests/WinChests.h"
#include "model/events/LavaEvent.h"
#include "model/match/Constants.h"
#include "model/player/PlayerComponents.h"
#include "model/player/PlayerSharedModel.h"
#include "model/quests/QuestMessages.h"
#include "model/quests/Quests.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/lane/ServerTuning.h"
#include "tests/local_server/Phone.h"
#include "tests/local_server/ServedPlayer.h"
#include "tests/match_rules/Matches.h"
#include "wire/Serializer.h"

using namespace Shared::Messages;
using LocalServer::Alley;
using LocalServer::GameServer;
using LocalServer::Json;

TEST(Alley, ThrowsAsWellAsPeopleOfTheRatingDo)
{
    std::mt19937 random(1);
    constexpr int MATCHES = 8;
    const auto meanScore = [&](int32_t rating) {
        int total = 0;
        for (int i = 0; i < MATCHES; ++i) {
            const auto player = TestMatches::Player("bot");
            player->MetaData->PlayerData->Rating = rating;
            Alley::Play(player, TestMatches::quiet, random);
            EXPECT_GE(player->Replays.size(), 4u);
            for (const auto& replay : player->Replays) {
                EXPECT_TRUE(replay->IsValid());
                EXPECT_LT(replay->GetFrames().front()->Time, Constants::TURN_DURATION / 2) << "nobody waits for long";
            }
            total += player->MetaData->Score;
        }
        return total / MATCHES;
    };
    const int beginners = meanScore(0);
    const int masters = meanScore(7000);
    EXPECT_GT(beginners, 15);
    EXPECT_GT(masters, beginners + 20);
    EXPECT_LT(masters, 85) << "nobody is perfect";
}

TEST_F(GameServers, PlaysAMatchThatOutlivesTheServer)
{
    const TemporaryFolder players;
    const GameServer::Options options{.StateFile = players.Path + "/players.json"};
    std::optional<GameServer> server(std::in_place, options);
    std::optional<Phone> phone(std::in_place, *server);
    ASSERT_TRUE(phone->Login);
    const Shared::Text me = phone->Login->Player->PlayerId;
    // No slot is free for the box that a victory brings.
    ASSERT_TRUE(phone->Ask<RewardLine::GiveTutorialWinChestResponse>(RewardLine::GiveTutorialWinChestRequest()));
    Json chests = Json::array();
    for (int slot = 0; slot < 4; ++slot)
        chests.push_back({{"Id", "held" + std::to_string(slot)}, {"Order", slot}});
    server->ChangePlayers(
        {{"PlayerSharedWinChests", {{"Chests", chests}}}, {"PlayerSharedRooms", {{"LastUnlockedRoomId", 5}}}});
    StartMatchRequest start;
    start.RoomID = 1;
    const auto started = phone->Ask<StartMatchResponse>(start);
    ASSERT_TRUE(started && !started->Error && started->OpponentPlayerData);

    const auto sync = phone->Ask<MatchSyncResponse>(MatchSyncRequest());
    ASSERT_TRUE(sync && !sync->Error);
    EXPECT_EQ(sync->PlayerMetaData.size(), 2u);
    const auto match = Orvel::Match::MatchModule::Create(*sync, {TestMatches::quiet});
    ASSERT_TRUE(match->ApplySyncMessage(sync.get(), me));
    for (int frame = 1; frame <= 3; ++frame) {
        OpponentReplayRequest request;
        request.RequestingPlayerId = me;
        request.ReplayFrame = frame;
        const auto replays = phone->Ask<OpponentReplayResponse>(request);
        ASSERT_TRUE(replays && !replays->Replays.empty());
        for (const auto& replay : replays->Replays) {
            Replays::DeserializeInternals(*replay, Network::NetworkLayer::SerializerInstance());
            EXPECT_GT(replay->GetFrames().size(), 200);
        }
        match->ApplyOpponentsReplays(replays.get());
    }

    while (!match->IsMatchCompleted(me)) {
        const PlayerFrameData turn = match->GetNextTurnForPlayer(me);
        AddPlayerTurnRequest request;
        if (turn.PlayerID == me) {
            request = TestMatches::Throw(*match, me.Str().c_str(), 0);
        } else {
            const PlayerMatch rival(*match->GetPlayerMatchData(turn.PlayerID));
            const auto replay = rival.GetReplayTurnData(turn.Frame, turn.Throw);
            ASSERT_TRUE(replay);
            request.Data = Replays::GetStrippedData(*replay);
        }
        match->AddPlayerTurn(&request, me);
        auto answer = phone->Ask<MatchSyncResponse>(request);
        if (turn.Frame == 2) { // The server ends before the phone has heard the answer.
            phone.reset();
            server.emplace(options);
            phone.emplace(*server);
            answer = phone->Ask<MatchSyncResponse>(request);
        }
        ASSERT_TRUE(answer && !answer->Error);
        ASSERT_TRUE(match->ApplySyncMessage(answer.get(), me));
    }

    const auto end = std::make_shared<Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedRequest>();
    const auto completed = phone->Receive<MatchCompleted>([&] { phone->Layer.Send(end); });
    ASSERT_TRUE(completed);
    EXPECT_EQ(completed->Score, 90);
    EXPECT_EQ(completed->State, MatchCompleted::CompletedState::Win);
    EXPECT_EQ(completed->Strikes, 5);
    EXPECT_TRUE(completed->WinChest.Str().ends_with("_room_1")) << "where it was won: " << completed->WinChest.Str();
    EXPECT_EQ(completed->Player->GetComponent<Models::PlayerSharedInfo>()->Rating,
              2 * ServerConfig("RoomsConfig")["RoomsGame"][0]["WinRating"].get<int>())
        << "with the first match's";
    EXPECT_EQ(completed->Player->GetComponent<Models::PlayerSharedState>()->LogicState, PlayerLogicState::InMetaGame);

    // The line breaks while the player looks at the result, and he goes on into the menu.
    phone.emplace(*server);
    ASSERT_TRUE(phone->Ask<RewardLine::GetWinChestsResponse>(RewardLine::GetWinChestsRequest()));
    phone.reset();
    server.emplace(options);
    phone.emplace(*server);
    EXPECT_EQ(phone->Login->Player->GetComponent<Models::PlayerSharedState>()->LogicState, PlayerLogicState::InMetaGame)
        << "the result is not told again, nor in place of the next one";

    const auto extra = completed->Player->GetComponent<Models::PlayerSharedWinChests>()->ExtraWinChest;
    ASSERT_TRUE(extra);
    EXPECT_EQ(extra->ForGameOrder, 1u) << "the match just played";
    RewardLine::UnlockChestWithHardRequest buy;
    buy.WinChestId = completed->WinChestInventoryId;
    const auto opened = phone->Ask<RewardLine::UnlockChestWithHardResponse>(buy);
    ASSERT_TRUE(opened && !opened->Error);
    EXPECT_TRUE(opened->Reward);
}

TEST_F(GameServers, TwoWindowsOfTheGameAreInOneMatchForOneStake)
{
    GameServer server;
    const Json both = {{{"Type", "FirstThrowLuck"}, {"Count", 1}}, {{"Type", "FirstThrowFocus"}, {"Count", 1}}};
    server.ChangePlayers(
        {{"PlayerSharedWallet", {{"Silver", 1000}}}, {"PlayerSharedConsumables", {{"Consumables", both}}}});
    Phone first(server), second(server);
    ASSERT_TRUE(second.Ask<ViewRoomResponse>(ViewRoomRequest())); // The second player still has a line to the server.
    StartMatchRequest start;
    start.RoomID = 1;
    const auto begun = first.Ask<StartMatchResponse>(start);
    const auto joined = second.Ask<StartMatchResponse>(start);
    ASSERT_TRUE(begun && joined && !joined->Error);
    EXPECT_EQ(joined->RoomUid, begun->RoomUid);
    EXPECT_EQ(joined->OpponentPlayerData->PlayerId, begun->OpponentPlayerData->PlayerId);

    const auto end = second.Receive<MatchCompleted>([&] { second.Layer.Send(std::make_shared<LeaveMatchRequest>()); });
    ASSERT_TRUE(end);
    EXPECT_EQ(end->Player->GetComponent<Models::PlayerSharedWallet>()->Silver, 900u);
    // The focus works in place of the luck, which stays for another match.
    for (const auto& booster : end->Player->GetComponent<Models::PlayerSharedConsumables>()->Consumables)
        EXPECT_EQ(booster.Count, booster.Type == Configs::ConsumableType::FirstThrowLuck ? 1 : 0);
}

TEST_F(GameServers, AWindowThatIsStillInTheMatchBeforeDoesNothingToTheNext)
{
    GameServer server;
    Phone old(server);
    const Shared::Text me = old.Login->Player->PlayerId;
    const auto beginWithOwnThrow = [&me](Phone& phone) {
        StartMatchRequest start;
        start.RoomID = 1;
        for (;;) {
            phone.Ask<StartMatchResponse>(start);
            const auto sync = phone.Ask<MatchSyncResponse>(MatchSyncRequest());
            const auto match = Orvel::Match::MatchModule::Create(*sync, {TestMatches::quiet});
            match->ApplySyncMessage(sync.get(), me);
            if (match->GetNextTurnForPlayer(me).PlayerID == me)
                return match;
            phone.Ask<LeaveMatchResponse>(LeaveMatchRequest());
        }
    };
    const AddPlayerTurnRequest firstThrow = TestMatches::Throw(*beginWithOwnThrow(old), me.Str().c_str(), 4);
    Phone window(server);
    ASSERT_FALSE(window.Ask<LeaveMatchResponse>(LeaveMatchRequest())->Error);
    const auto match = beginWithOwnThrow(window);

    const auto throwIn = [&](Phone& phone) {
        match->ApplySyncMessage(phone.Ask<MatchSyncResponse>(firstThrow).get(), me);
        return match->GetNextTurnForPlayer(me).Throw;
    };
    EXPECT_EQ(throwIn(old), 1) << "a throw of the old match counts";
    EXPECT_TRUE(old.Ask<LeaveMatchResponse>(LeaveMatchRequest())->Error) << "it is not the one shown";
    EXPECT_EQ(throwIn(window), 2);
}

TEST(Match, UsesUpABoosterForItsResultOnlyWhereItHelps)
{
    const struct {
        const char* Name;
        int MyPins, RivalsPins; ///< The pins that each throw leaves.
        int Rating;
        Json Boosters, Used;
        int Gain; ///< The rating that it brings, as a multiple of a victory's.
    } cases[] = {
        {"a victory", 5, 10, 500, {"RatingSaver", "RatingMultiplyer", "WinOnLoose"}, {"RatingMultiplyer"}, 2},
        {"a draw", 5, 5, 500, {"RatingSaver", "RatingMultiplyer", "WinOnLoose"}, Json::array(), 0},
        {"a defeat", 10, 5, 500, {"RatingSaver", "RatingMultiplyer"}, {"RatingSaver"}, 0},
        {"a defeat that costs nothing", 10, 5, 0, {"RatingSaver"}, Json::array(), 0},
        {"a defeat that is turned", 10, 5, 500, {"RatingSaver", "WinOnLoose"}, {"WinOnLoose"}, 1},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.Name);
        LocalServer::ServedPlayer player;
        Begin(player.Served, /*isNewcomer=*/false);
        const std::string& me = player.Owner.Id();
        player.Owner.Match = Orvel::Match::MatchModule::Create(
            {TestMatches::Player(me.c_str()), TestMatches::Player("rival")}, {TestMatches::quiet});
        while (!player.Owner.Match->IsMatchCompleted(me)) {
            const bool isMine = player.Owner.Match->GetNextTurnForPlayer(me).PlayerID == me;
            const auto turn =
                TestMatches::Throw(*player.Owner.Match, me.c_str(), isMine ? each.MyPins : each.RivalsPins);
            player.Owner.Match->AddPlayerTurn(&turn, me);
        }
        player.Owner.Change("PlayerSharedInfo")["Rating"] = each.Rating;
        player.Owner.Notes()["Boosters"] = each.Boosters;
        Json owned = Json::array(), left = Json::array();
        for (const Json& type : each.Boosters) {
            owned.push_back({{"Type", type}, {"Count", 3}});
            const bool isUsed = std::ranges::count(each.Used, type) > 0;
            left.push_back({{"Type", type}, {"Count", isUsed ? 2 : 3}});
        }
        player.Owner.Put({{"$type", "PlayerSharedConsumables"}, {"Consumables", owned}});
        player.Ask(LocalServer::MatchAnswers(), "MatchCompletedRequest");
        const Json& result = player.Served.Pushes.front().second;
        EXPECT_EQ(result["UsedConsumables"], each.Used);
        const Json& room =
            LocalServer::Find(player.Data.Config("RoomsConfig")["RoomsGame"], "RoomId", result["RoomTypeId"]);
        EXPECT_EQ(result["Rewards"]["AddRating"], each.Gain * room["WinRating"].get<int>());
        EXPECT_EQ(player.Owner.See("PlayerSharedConsumables")["Consumables"], left);
    }
}

TEST_F(GameServers, AThrowBringsNoMoreFollowersThanThereArePeople)
{
    GameServer server;
    for (const auto& [famePoints, followers] : {std::pair{-1'000'000, 0}, {std::numeric_limits<int32_t>::max(), 101}}) {
        SCOPED_TRACE(famePoints);
        Phone phone(server);
        const Shared::Text me = phone.Login->Player->PlayerId;
        StartMatchRequest start;
        start.RoomID = 1;
        ASSERT_TRUE(phone.Ask<StartMatchResponse>(start));
        const auto sync = phone.Ask<MatchSyncResponse>(MatchSyncRequest());
        const auto match = Orvel::Match::MatchModule::Create(*sync, {TestMatches::quiet});
        match->ApplySyncMessage(sync.get(), me);
        for (int throws = 0; throws < 2;) {
            AddPlayerTurnRequest request = TestMatches::Throw(*match, me.Str().c_str(), 4);
            throws += request.Data->PlayerId == me;
            request.Data->FamePoints = famePoints;
            const auto answer = phone.Ask<MatchSyncResponse>(request);
            ASSERT_TRUE(match->ApplySyncMessage(answer.get(), me));
        }
        const auto end =
            phone.Receive<MatchCompleted>([&] { phone.Layer.Send(std::make_shared<LeaveMatchRequest>()); });
        ASSERT_TRUE(end);
        EXPECT_EQ(end->Rewards->AddFollowers, followers);
        EXPECT_TRUE(Phone(server).Login->Player);
    }
}

TEST_F(GameServers, NamesTheQuestsOfANewDayBeforeItTellsWhatAMatchHasMoved)
{
    GameServer server;
    Phone phone(server);
    ASSERT_TRUE(phone.Login);
    StartMatchRequest start;
    start.RoomID = 1;
    ASSERT_TRUE(phone.Ask<StartMatchResponse>(start));
    // The answer comes after the news of what the start has moved.
    ASSERT_TRUE(phone.Ask<MatchSyncResponse>(MatchSyncRequest()));
    Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromDays(1));

    using Quests::QuestsChangedIndirectResponse;
    std::set<Shared::Text> known;
    const Engine::Action<const std::shared_ptr<MatchCompleted>&> learn([&](const auto& result) {
        for (const auto& quest : result->Player->template GetComponent<Models::PlayerSharedQuests>()->Quests)
            known.insert(quest->TemplateId);
    });
    const Engine::Action<const std::shared_ptr<QuestsChangedIndirectResponse>&> look([&](const auto& moved) {
        EXPECT_FALSE(moved->Quests.empty());
        for (const auto& quest : moved->Quests)
            EXPECT_TRUE(known.contains(quest->TemplateId)) << quest->TemplateId.Str();
    });
    phone.Layer.RegisterHandler<MatchCompleted>(learn);
    phone.Layer.RegisterHandler<QuestsChangedIndirectResponse>(look);
    const auto leave = std::make_shared<LeaveMatchRequest>();
    EXPECT_TRUE(phone.Receive<QuestsChangedIndirectResponse>([&] { phone.Layer.Send(leave); }));
}

TEST_F(GameServers, ADrawLeavesThePlayerOnHisStoneInTheLava)
{
    const TemporaryFolder players;
    const GameServer::Options options{.StateFile = players.Path + "/players.json", .Events = true};
    const Shared::Text me = Phone(GameServer(options)).Login->Player->PlayerId;
    // Both have missed all pins, and only the end is left.
    const auto match = Orvel::Match::MatchModule::Create(
        {TestMatches::Player(me.Str().c_str()), TestMatches::Player("rival")}, {TestMatches::quiet});
    while (!match->IsMatchCompleted(me)) {
        const auto miss = TestMatches::Throw(*match, me.Str().c_str(), 10);
        match->AddPlayerTurn(&miss, me);
    }
    const auto write = [](const auto& record) {
        const Shared::Bytes bytes = Network::NetworkLayer::SerializerInstance().Compress(record);
        return ToBase64({reinterpret_cast<const char*>(bytes.Items().data()), bytes.size()});
    };
    Json state = Json::parse(Engine::ReadFile(options.StateFile).value());
    Json& player = state.front();
    player["Notes"]["Boosters"] = Json::array();
    player["Notes"]["Match"] = {{"Turn", write(*match->GetSyncMessage({}, me))}, {"Players", Json::array()}};
    for (const auto& each : match->Players())
        player["Notes"]["Match"]["Players"].push_back(write(*each));
    player["Components"]["PlayerSharedLavaEvent"]["State"] = "Started";
    Engine::WriteFile(options.StateFile, state.dump());

    GameServer server(options);
    Phone phone(server);
    const auto end = std::make_shared<Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedRequest>();
    const auto completed = phone.Receive<MatchCompleted>([&] { phone.Layer.Send(end); });
    ASSERT_TRUE(completed);
    EXPECT_EQ(completed->State, MatchCompleted::CompletedState::Draw);
    EXPECT_GT(completed->Player->GetComponent<Models::PlayerSharedWallet>()->Silver,
              player["Components"]["PlayerSharedWallet"]["Silver"].get<uint64_t>())
        << "the stake comes back";
    using Orvel::Vesk::Serializer::Prototypes::Messages::LavaEvent::LavaEventState;
    EXPECT_EQ(completed->Player->GetComponent<Models::PlayerSharedLavaEvent>()->State, LavaEventState::Started);
}
