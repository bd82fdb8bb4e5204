#include "local_server/GameServer.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <functional>
#include <limits>
#include <map>
#include <random>
#include <set>

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/io_context.hpp>

#include "engine/base/Clock.h"
#include "engine/device/Files.h"
#include "engine/device/WebAddress.h"
#include "engine/device/WebLine.h"
#include "local_server/GameData.h"
#include "local_server/HomeServer.h"
#include "local_server/Schema.h"
#include "model/cheats/CheatMessages.h"
#include "model/chests/ChestMessages.h"
#include "model/chests/WinChests.h"
#include "model/entities/Entities.h"
#include "model/events/WheelOfFortune.h"
#include "model/fame/FameMessages.h"
#include "model/leagues/LeagueMessages.h"
#include "model/leagues/LeagueSeason.h"
#include "model/match/MatchMessages.h"
#include "model/match/ShortPlayerData.h"
#include "model/player/PlayerAttributes.h"
#include "model/player/PlayerComponents.h"
#include "model/player/PlayerSharedModel.h"
#include "model/profile/ProfileData.h"
#include "model/profile/ProfileFeed.h"
#include "model/quests/QuestMessages.h"
#include "model/quests/Quests.h"
#include "model/season/SeasonMessages.h"
#include "model/season/SeasonPass.h"
#include "model/session/TestingMessages.h"
#include "model/shop/InventoryMessages.h"
#include "model/shop/SpecialOffers.h"
#include "tests/foundation/TemporaryFolder.h"
#include "tests/lane/ServerTuning.h"
#include "tests/local_server/Phone.h"
#include "wire/Registry.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Models;
using LocalServer::GameServer;
using LocalServer::Json;

namespace {

template <class Answer, class Request>
bool IsGranted(Phone& phone, const Request& request)
{
    const auto answer = phone.Ask<Answer>(request);
    return answer && !answer->Error;
}

/// Gives what players are told after a change of a data file: at the start, or when they ask for this.
std::string ToldAfter(const std::function<void(Json&)>& change, const char* file, const char* record,
                      const auto& request)
{
    const TemporaryFolder data;
    std::filesystem::copy("local_server/data", data.Path);
    const std::string path = data.Path + "/" + file;
    Json records = Json::parse(*Engine::ReadFile(path));
    change(LocalServer::Find(records, "$type", record));
    Engine::WriteFile(path, records.dump());
    try {
        const GameServer server({.DataFolder = data.Path, .Events = true});
        Phone phone(server);
        const auto refusal = phone.Ask<ErrorResponse>(request);
        EXPECT_TRUE(IsGranted<RewardLine::GetWinChestsResponse>(phone, RewardLine::GetWinChestsRequest()));
        return refusal ? refusal->Error->Message.Str() : "";
    } catch (const std::exception& trouble) {
        return trouble.what();
    }
}

} // namespace

TEST(GameServer, TakesNoTextForAPortThatIsNone)
{
    const std::optional<uint16_t> none;
    const std::pair<const char*, std::optional<uint16_t>> cases[] = {
        {"7777", 7777}, {"0", 0}, {"65535", 65535}, {"65536", none}, {"-1", none}, {"", none}, {"77x", none},
    };
    for (const auto& [text, port] : cases)
        EXPECT_EQ(GameServer::ReadPort(text), port) << text;
}

TEST_F(GameServers, SaysWhatIsMissingInTheData)
{
    const struct {
        const char *Member, *File, *Record, *Place;
    } cases[] = {
        {"Level", "new_player.json", "PlayerSharedInventory", "/Arsenal/0"},
        {"QuestTemplates", "progress.json", "QuestsConfig", ""},
        {"DurationType", "progress.json", "QuestsConfig", "/QuestTemplates/0"},
        {"FreeSpinner", "events.json", "WheelOfFortuneConfig", ""},
        {"ItemsDropTable", "events.json", "WheelOfFortuneConfig", "/FreeSpinner/ItemsDropTable/0"},
    };
    for (const auto& each : cases) {
        const auto remove = [&](Json& data) { data.at(Json::json_pointer(each.Place)).erase(each.Member); };
        const std::string told =
            ToldAfter(remove, each.File, each.Record, WheelOfFortune::Requests::SpinSpinnerRequest());
        EXPECT_TRUE(told.starts_with(each.Member + std::string(" is missing in {"))) << each.Member << ": " << told;
    }
}

TEST_F(GameServers, NothingIsFreeBecauseItsPriceWasForgotten)
{
    PurchaseItemRequest purchase;
    purchase.ShopItemId = "booster_rating_saver_pack_1";
    const auto forget = [](Json& shop) { shop["ConsumableBoostersShop"]["BoosterPacks"][0].erase("GoldCost"); };
    EXPECT_EQ(ToldAfter(forget, "shop.json", "ShopItemsConfig", purchase),
              R"(SilverCost or GoldCost is missing in {"Order":1,"TemplateId":"booster_rating_saver_pack_1"})");
}

TEST_F(GameServers, OutlivesEmptyListsInTheData)
{
    const struct {
        const char *File, *Record, *List, *Told;
    } cases[] = {
        {"progress.json", "SeasonsConfig", "/SeasonTemplates", "A list is too short: it has 0 members"},
        {"match.json", "RoomsConfig", "/RoomsGame/0/Sequences", "There is nothing to draw from"},
        {"match.json", "ReplayGameOptions", "/FallbackReplays/Bots", "Bots is empty: there is nobody to play against"},
    };
    StartMatchRequest match;
    match.RoomID = 1;
    for (const auto& each : cases) {
        const auto empty = [&](Json& data) { data.at(Json::json_pointer(each.List)) = Json::array(); };
        EXPECT_EQ(ToldAfter(empty, each.File, each.Record, match), each.Told) << each.List;
    }
}

TEST_F(GameServers, KeepsPlayersInItsFile)
{
    const TemporaryFolder players;
    const std::string file = players.Path + "/players.json";
    std::string id;
    {
        GameServer server({.StateFile = file});
        Phone phone(server);
        ASSERT_TRUE(phone.Login && phone.Login->Player);
        id = phone.Login->Player->PlayerId;
        PlayerAttributesRequest request;
        request.Command = Operation::Set;
        request.Attributes = std::make_shared<PlayerAttributes>();
        auto attribute = std::make_shared<Attributes::NumericAttribute>();
        attribute->Name = "IsNewPlayer";
        attribute->Value = 1;
        request.Attributes->Values = {attribute};
        const auto answer = phone.Ask<PlayerAttributesResponse>(request);
        ASSERT_TRUE(answer);
        EXPECT_EQ(answer->Attributes->Values.size(), 2u);
    }
    GameServer server({.StateFile = file});
    Phone phone(server);
    Phone other(server, "another phone");
    ASSERT_TRUE(phone.Login && phone.Login->Player && other.Login);
    EXPECT_EQ(phone.Login->Player->PlayerId, id);
    EXPECT_NE(other.Login->Player->PlayerId, id);
    const auto attributes = phone.Login->Player->GetComponent<PlayerAttributes>();
    EXPECT_TRUE(attributes->Find<Attributes::NumericAttribute>("IsNewPlayer"));
}

TEST_F(GameServers, PlaysOnWhereItCannotKeepThePlayers)
{
    const TemporaryFolder players;
    const std::string damaged = players.Path + "/damaged.json";
    std::ofstream(damaged) << "{\"a phone";
    for (const std::string& file : {std::string("/proc/no folder/players.json"), damaged}) {
        GameServer server({.StateFile = file});
        Phone phone(server);
        EXPECT_TRUE(phone.Login && phone.Login->Player) << file;
    }
    EXPECT_TRUE(Engine::FileExists(damaged + ".damaged"));
}

TEST_F(GameServers, DeliversConfigs)
{
    GameServer server;
    Phone phone(server);
    const auto announced = phone.Ask<ConfigAnnounceResponse>(ConfigAnnounceRequest());
    ASSERT_TRUE(announced);
    EXPECT_GT(announced->Configs.size(), 60u);

    server.SetGameFaults({.BrokenConfig = "RoomsConfig"});
    ConfigListRequest request;
    request.ConfigNames = {"RoomsConfig", "PinLayoutConfig"};
    const auto list = phone.Ask<ConfigListResponse>(request);
    ASSERT_TRUE(list);
    ASSERT_EQ(list->Configs.size(), 2u);
    EXPECT_EQ(list->Configs[0]->Hash, "broken");
    EXPECT_EQ(server.RequestCount("ConfigListRequest"), 1);
}

TEST_F(GameServers, AnswersWhateverIsAsked)
{
    GameServer server({.Events = true});
    Phone phone(server);
    ASSERT_TRUE(phone.Login);
    const auto& messages = Wire::Registry::Instance().FindRecord(typeid(BaseMessage))->Cases;
    int asked = 0;
    for (const auto& [code, type, rootOffset] : messages) {
        if (!type->FullName || !type->FullName->ends_with("Request"))
            continue;
        if (type->FullName->ends_with("AuthMessageRequest"))
            continue; // An empty request to sign in is refused, which ends the line.
        const std::shared_ptr<void> request = type->Create();
        phone.Layer.Send({request, reinterpret_cast<BaseMessage*>(static_cast<char*>(request.get()) + rootOffset)});
        ++asked;
    }
    EXPECT_GT(asked, 100);
    // A request waits for the answer to the one before, so this answer comes after all others.
    EXPECT_TRUE(phone.Ask<ViewRoomResponse>(ViewRoomRequest()));
}

TEST_F(GameServers, SellsAndUpgrades)
{
    GameServer server;
    server.ChangePlayers({{"PlayerSharedWallet", {{"Gold", 100}, {"Silver", 1000}}}});
    Phone phone(server);
    PurchaseItemRequest purchase;
    purchase.ShopItemId = "shop_small_chest_room_1";
    auto bought = phone.Ask<PurchaseItemResponse>(purchase);
    ASSERT_TRUE(bought && !bought->Error);
    const auto chest = std::dynamic_pointer_cast<Entities::ChestItem>(bought->Entity);
    ASSERT_TRUE(chest);
    EXPECT_FALSE(chest->Items.empty());
    const auto componentOf = [](const auto& response, auto wanted) {
        using T = typename decltype(wanted)::element_type;
        for (const auto& component : response->ChangedComponents)
            if (auto found = std::dynamic_pointer_cast<T>(component))
                return found;
        return std::shared_ptr<T>();
    };
    const auto wallet = componentOf(bought, std::shared_ptr<PlayerSharedWallet>());
    ASSERT_TRUE(wallet);
    EXPECT_EQ(wallet->Gold, 60 + chest->Gold);

    purchase.ShopItemId = "shop_big_chest_room_1";
    bought = phone.Ask<PurchaseItemResponse>(purchase);
    ASSERT_TRUE(bought && bought->Error);
    EXPECT_EQ(bought->Error->Type(), ErrorType::NotEnoughGold);

    UpgradeEntityRequest upgrade;
    upgrade.EntityId = "gloves_1";
    const auto tooEarly = phone.Ask<UpgradeEntityResponse>(upgrade);
    ASSERT_TRUE(tooEarly && tooEarly->Error);
    purchase.ShopItemId = "card_gloves_1";
    purchase.Count = 0;
    server.ChangePlayers({{"PlayerSharedWallet", {{"Silver", 100000}}}});
    for (int cards = 0; cards < 10; ++cards)
        phone.Ask<PurchaseItemResponse>(purchase);
    const auto upgraded = phone.Ask<UpgradeEntityResponse>(upgrade);
    ASSERT_TRUE(upgraded && !upgraded->Error);
    EXPECT_EQ(std::dynamic_pointer_cast<Entities::BaseUpgradeableEntity>(upgraded->Entity)->Level, 2);
    EXPECT_TRUE(componentOf(upgraded, std::shared_ptr<PlayerSharedInventory>()));
}

TEST_F(GameServers, PaysTheFirstVictoryOnce)
{
    GameServer server({.Tutorial = true});
    Phone phone(server);
    const auto silver = phone.Login->Player->GetComponent<PlayerSharedWallet>()->Silver;
    for (int time = 0; time < 2; ++time) {
        const auto answer =
            phone.Ask<RewardLine::GiveTutorialWinChestResponse>(RewardLine::GiveTutorialWinChestRequest());
        ASSERT_TRUE(answer && !answer->Error);
        EXPECT_TRUE(answer->WinChest);
    }
    const auto player = Phone(server).Login->Player;
    const auto& firstLane = ServerConfig("RoomsConfig")["RoomsGame"][0];
    EXPECT_EQ(player->GetComponent<PlayerSharedWallet>()->Silver, silver + firstLane["WinSilver"].get<uint64_t>());
    EXPECT_EQ(player->GetComponent<PlayerSharedInfo>()->Rating, firstLane["WinRating"]);
    EXPECT_EQ(player->GetComponent<PlayerSharedRewardLine>()->CurrentSeason->RewardPoints, 7);
}

TEST_F(GameServers, GivesWhatTheTreasuryHoldsRightAway)
{
    for (const bool isNewcomer : {false, true}) {
        const auto goldOf = [&](bool hasEvents) {
            GameServer server({.Tutorial = isNewcomer, .Events = hasEvents});
            return Phone(server).Login->Player->GetComponent<PlayerSharedWallet>()->Gold;
        };
        EXPECT_EQ(goldOf(true), goldOf(false) + 300) << isNewcomer;
    }
}

TEST_F(GameServers, PausesBetweenOffersAndEndsThem)
{
    GameServer server({.Events = true});
    Phone phone(server);
    const Engine::DateTime start = Engine::Clock::UtcNow();
    std::map<std::string, std::set<int32_t>> begun;
    for (int hour = 1; hour < 30 * 24; hour += 5) {
        Engine::Clock::HoldWallClock(start + Engine::TimeSpan::FromHours(hour));
        const auto answer = phone.Ask<UpdateSpecialOffersResponse>(UpdateSpecialOffersRequest());
        ASSERT_TRUE(answer && !answer->Error);
        for (const auto& component : answer->ChangedComponents)
            if (const auto offers = std::dynamic_pointer_cast<PlayerSharedSpecialOffers>(component)) {
                for (const auto& offer : offers->Running)
                    begun[offer->Id.Str()].insert(offer->CreatedTimestamp);
                EXPECT_TRUE(offers->Running.empty() || offers->GetRunningOffer(offers->LastOfferId)) << hour;
            }
    }
    EXPECT_EQ(begun.size(), 2u);
    for (const auto& [id, times] : begun) {
        EXPECT_EQ(times.size(), 3u) << id;
        for (auto time = times.begin(), next = std::next(time); next != times.end(); ++time, ++next)
            EXPECT_GE(*next - *time, 48 * 3600) << id << " runs for a day, and rests for another";
    }
}

TEST_F(GameServers, PutsNothingIntoBoxesThatFameStillLocks)
{
    GameServer server({.Events = true});
    server.ChangePlayers({{"PlayerSharedWallet", {{"Gold", 100000}}}});
    Phone phone(server);
    PurchaseItemRequest purchase;
    purchase.ShopItemId = "shop_big_chest_room_1";
    std::set<std::string> found;
    for (int box = 0; box < 60; ++box) {
        const auto bought = phone.Ask<PurchaseItemResponse>(purchase);
        ASSERT_TRUE(bought && !bought->Error);
        for (const auto& [item, count] : std::dynamic_pointer_cast<Entities::ChestItem>(bought->Entity)->Items)
            found.insert(item.Str());
    }
    EXPECT_TRUE(found.contains("glasses_1"));
    for (const char* locked : {"character_2", "medallions_2", "workout_2", "glasses_2", "glasses_3"})
        EXPECT_FALSE(found.contains(locked)) << locked;
}

TEST_F(GameServers, EndsSeasonsAndDays)
{
    GameServer server({.Developers = true, .Events = true});
    Phone phone(server);
    Leagues::AddLeagueSoftCheatRequest cheat;
    cheat.SoftCount = 1'000'000;
    ASSERT_TRUE(phone.Ask<Leagues::AddLeagueSoftCheatResponse>(cheat));
    const auto before = phone.Ask<Quests::CheckQuestsResponse>(Quests::CheckQuestsRequest());
    ASSERT_TRUE(before && !before->Quests.empty());

    Testing::WarpTimeRequest week;
    week.TimeSpanString = "8.00:00:00";
    ASSERT_TRUE(phone.Ask<Testing::WarpTimeResponse>(week));
    const auto after = phone.Ask<Quests::CheckQuestsResponse>(Quests::CheckQuestsRequest());
    ASSERT_TRUE(after);
    EXPECT_EQ(after->Quests.size(), before->Quests.size());
    for (const auto& quest : after->Quests)
        for (const auto& old : before->Quests)
            EXPECT_NE(quest->Id, old->Id);

    // The best player of the table rises, once, with a chest.
    const auto gold = [&server] { return Phone(server).Login->Player->GetComponent<PlayerSharedWallet>()->Gold; };
    const auto goldBefore = gold();
    const auto promoted = phone.Ask<Leagues::PromoteLeagueResponse>(Leagues::PromoteLeagueRequest());
    ASSERT_TRUE(promoted && !promoted->Error);
    const auto box = std::dynamic_pointer_cast<Entities::ChestItem>(promoted->Rewards.front());
    ASSERT_TRUE(box);
    EXPECT_EQ(gold(), goldBefore + box->Gold) << "nothing comes unseen";
    const auto again = phone.Ask<Leagues::PromoteLeagueResponse>(Leagues::PromoteLeagueRequest());
    ASSERT_TRUE(again);
    EXPECT_TRUE(again->Error);
    Phone later(server);
    ASSERT_TRUE(later.Login);
    const auto leagues = later.Login->Player->GetComponent<PlayerSharedLeagues>();
    ASSERT_TRUE(leagues && leagues->CurrentLeagueInfo && leagues->PreviousLeagueInfo);
    EXPECT_EQ(leagues->CurrentLeagueInfo->LeagueId, "league_2");
    EXPECT_TRUE(leagues->PreviousLeagueInfo->Reward->Claimed);
}

TEST_F(GameServers, BeginsASeasonInTheLastSecondOfTheOneBefore)
{
    GameServer server;
    Phone phone(server);
    const auto season = phone.Login->Player->GetComponent<PlayerSharedRewardLine>()->CurrentSeason;
    Engine::Clock::HoldWallClock(Engine::DateTime::FromUnixSeconds(season->ExpireTimestamp));
    const auto answer = phone.Ask<RewardLine::GetSeasonPassResponse>(RewardLine::GetSeasonPassRequest());
    ASSERT_TRUE(answer && !answer->ChangedComponents.empty());
    for (const auto& component : answer->ChangedComponents)
        if (const auto line = std::dynamic_pointer_cast<PlayerSharedRewardLine>(component)) {
            EXPECT_EQ(line->CurrentSeason->SeasonNumber, season->SeasonNumber + 1);
            EXPECT_GT(line->CurrentSeason->ExpireTimestamp, season->ExpireTimestamp + 1);
        }
}

TEST_F(GameServers, BeginsTheNextLavaEventInTheFirstSecondOfADay)
{
    GameServer server({.Events = true});
    Phone phone(server);
    const auto midnight = phone.Login->Player->GetComponent<PlayerSharedLavaEvent>()->EndTimestamp;
    Engine::Clock::HoldWallClock(Engine::DateTime::FromUnixSeconds(midnight));
    const auto answer = phone.Ask<RewardLine::GetSeasonPassResponse>(RewardLine::GetSeasonPassRequest());
    ASSERT_TRUE(answer);
    int64_t end = 0;
    for (const auto& component : answer->ChangedComponents)
        if (const auto event = std::dynamic_pointer_cast<PlayerSharedLavaEvent>(component))
            end = event->EndTimestamp;
    EXPECT_GT(end, midnight);
}

TEST_F(GameServers, CountsTheViewersOfWhomTheJournalTells)
{
    GameServer server({.Events = true});
    Phone phone(server);
    for (const bool isFirst : {true, false}) {
        const auto feed =
            phone.Ask<NewsFeed::Requests::GetProfileFeedResponse>(NewsFeed::Requests::GetProfileFeedRequest());
        ASSERT_TRUE(feed);
        int64_t viewers = 0, counted = 0;
        for (const auto& event : feed->Events)
            viewers += event->TotalEventsCount;
        for (const auto& component : feed->ChangedComponents)
            if (const auto views = std::dynamic_pointer_cast<PlayerSharedFeed>(component))
                counted = views->ProfileViews;
        EXPECT_GT(viewers, 0);
        EXPECT_EQ(counted, isFirst ? viewers : 0) << "once a day";
    }
}

TEST_F(GameServers, NoTwoQuestsAskForTheSame)
{
    for (int player = 0; player < 20; ++player) {
        const GameServer server;
        const Phone phone(server);
        std::set<Quests::Template::QuestStatAttributeLabel> asked;
        for (const auto& quest : phone.Login->Player->GetComponent<PlayerSharedQuests>()->Quests)
            EXPECT_TRUE(asked.insert(quest->QuestStatAttribute).second) << quest->TemplateId.Str();
        EXPECT_EQ(asked.size(), 7u);
    }
}

TEST_F(GameServers, WonQuestsWaitBesideTheNewOnesUntilTheyAreCollected)
{
    for (const bool hasPass : {true, false}) {
        SCOPED_TRACE(hasPass ? "with the pass of the season that ends" : "without, the premium quest isn't won");
        const TemporaryFolder players;
        const std::string file = players.Path + "/players.json";
        GameServer server({.StateFile = file, .Developers = true});
        Phone phone(server);
        auto quests =
            LocalServer::Json::parse(*Engine::ReadFile(file)).front()["Components"]["PlayerSharedQuests"]["Quests"];
        for (auto& quest : quests)
            quest["State"] = "Completed";
        server.ChangePlayers({{"PlayerSharedQuests", {{"Quests", quests}}},
                              {"PlayerSharedRewardLine", {{"CurrentSeason", {{"PaidRewardLineUnlocked", hasPass}}}}}});
        Testing::WarpTimeRequest season;
        season.TimeSpanString = "28.00:00:00";
        ASSERT_TRUE(phone.Ask<Testing::WarpTimeResponse>(season));

        const auto check = [&] { return phone.Ask<Quests::CheckQuestsResponse>(Quests::CheckQuestsRequest())->Quests; };
        size_t collected = 0;
        for (const auto& quest : check()) {
            if (quest->State != Quests::QuestState::Completed)
                continue;
            EXPECT_EQ(quest->QuestType, Quests::QuestType::Default) << "a phone without the pass collects no others";
            Quests::GetQuestRewardRequest claim;
            claim.QuestId = quest->Id;
            const auto answer = phone.Ask<Quests::GetQuestRewardResponse>(claim);
            ASSERT_TRUE(answer);
            EXPECT_TRUE(!answer->Error && answer->Reward) << quest->TemplateId.Str();
            ++collected;
        }
        EXPECT_EQ(collected, quests.size() - (hasPass ? 0 : 1));
        const auto left = check();
        EXPECT_EQ(left.size(), quests.size());
        for (const auto& quest : left)
            EXPECT_NE(quest->State, Quests::QuestState::Rewarded) << quest->TemplateId.Str();
    }
}

TEST_F(GameServers, RewardsThatNobodyCollectedComeWhenTheirTimeIsOver)
{
    Engine::Clock::HoldWallClock(Engine::DateTime(2026, 12, 1));
    GameServer server({.Events = true, .SeasonPass = true});
    Phone phone(server);
    server.ChangePlayers({{"PlayerSharedLeagues", {{"CurrentLeagueInfo", {{"SoftCount", 1000000}}}}},
                          {"PlayerSharedAdRewardLine", {{"AdsViewed", 9}}},
                          {"PlayerSharedWallet", {{"Gold", 1000}}}});
    RewardLine::BuyRewardLevelsRequest threeLevels;
    threeLevels.Tier = 2;
    ASSERT_TRUE(phone.Ask<RewardLine::BuyRewardLevelsResponse>(threeLevels));

    const struct {
        const char* Event;
        Engine::DateTime Day;
        uint64_t Gold;
    } days[] = {
        {"the day of nine videos is over, and the first week", {2026, 12, 8}, 50},
        {"another week is over", {2026, 12, 15}, 150},
        {"the season is over", {2026, 12, 28}, 100},
    };
    for (uint64_t before = 1000 - 130; const auto& [event, day, gold] : days) {
        Engine::Clock::HoldWallClock(day);
        const uint64_t now = Phone(server).Login->Player->GetComponent<PlayerSharedWallet>()->Gold;
        constexpr uint64_t IN_BOXES = 40;
        EXPECT_GE(now, before + gold) << event;
        EXPECT_LE(now, before + gold + IN_BOXES) << event;
        before = now;
    }
}

TEST_F(GameServers, BoughtLevelsKeepThePointsGatheredForTheNext)
{
    GameServer server;
    Phone phone(server);
    server.ChangePlayers({{"PlayerSharedRewardLine", {{"CurrentSeason", {{"RewardPoints", 49}}}}}});
    RewardLine::BuyRewardLevelsRequest request;
    request.Tier = 2; // This buys three levels.
    const auto answer = phone.Ask<RewardLine::BuyRewardLevelsResponse>(request);
    ASSERT_TRUE(answer);
    int points = 0;
    for (const auto& component : answer->ChangedComponents)
        if (const auto line = std::dynamic_pointer_cast<PlayerSharedRewardLine>(component))
            points = line->CurrentSeason->RewardPoints;
    const int ofALevel = ServerConfig("RewardLevelConfig")["RewardLevelTemplates"][1]["RewardPoints"];
    EXPECT_EQ(points, 49 + 3 * ofALevel);
}

TEST_F(GameServers, RefusesWhatThePlayerHasNotReached)
{
    GameServer server({.Events = true});
    server.ChangePlayers(
        {{"PlayerSharedWallet", {{"Gold", 1000}}}, {"PlayerSharedStat", {{"ShortStat", {{"Followers", 12}}}}}});
    Phone phone(server);
    WheelOfFortune::Requests::BuySpinnerTicketRequest ticket;
    ticket.Type = WheelOfFortune::SpinnerType::Free;
    EXPECT_FALSE(IsGranted<WheelOfFortune::Requests::BuySpinnerTicketResponse>(phone, ticket));

    PurchaseItemRequest box;
    for (const char* id : {"shop_small_chest_room_1", "shop_small_chest_room_12"}) {
        box.ShopItemId = id;
        EXPECT_EQ(IsGranted<PurchaseItemResponse>(phone, box), box.ShopItemId == "shop_small_chest_room_1") << id;
    }
    box.ShopItemId = "shop_small_chest_room_1";
    box.Count = 2;
    EXPECT_FALSE(IsGranted<PurchaseItemResponse>(phone, box)) << "two boxes, of which one would come";

    const auto inventory = phone.Login->Player->GetComponent<PlayerSharedInventory>();
    RackspotPresetRequest rack;
    rack.Command = Operation::Set;
    rack.Preset = inventory->Rackspot->Clone();
    EXPECT_TRUE(IsGranted<RackspotPresetResponse>(phone, rack));
    rack.Preset->Entities[0] = rack.Preset->Entities[1];
    EXPECT_FALSE(IsGranted<RackspotPresetResponse>(phone, rack)) << "one ball in two places";
    rack.Preset->Entities[0] = "gloves_1";
    EXPECT_FALSE(IsGranted<RackspotPresetResponse>(phone, rack));

    // Nobody has climbed a tower in the moment when the menu opens, nor the second one first.
    Engine::Clock::HoldWallClock(Engine::Clock::UtcNow());
    Fame::GetPveLevelRewardRequest prize;
    prize.FameLevel = 1;
    prize.FameStep = "fame_1_1";
    const auto isPaid = [&](const char* tower, int secondsLater) {
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromSeconds(secondsLater));
        prize.PveLevel = tower;
        return IsGranted<Fame::GetPveLevelRewardResponse>(phone, prize);
    };
    ASSERT_TRUE(phone.Ask<Quests::CheckQuestsResponse>(Quests::CheckQuestsRequest()));
    EXPECT_FALSE(isPaid("tower_1_1_1", 2));
    EXPECT_FALSE(isPaid("tower_1_1_2", 60));
    EXPECT_FALSE(isPaid("tower_9_1_1", 0)) << "of another level";
    EXPECT_TRUE(isPaid("tower_1_1_1", 0));
    EXPECT_FALSE(isPaid("tower_1_1_2", 2));
    EXPECT_TRUE(isPaid("tower_1_1_2", 60));
    EXPECT_TRUE(isPaid("tower_1_1_3", -600)) << "the clock was set back meanwhile";
}

TEST_F(GameServers, TellsOfRivalsWhatAddsUp)
{
    // The week of the league is about to end, when most silver is won.
    Engine::Clock::HoldWallClock(Engine::DateTime(2026, 12, 27, 23, 59, 50));
    GameServer server({.Events = true});
    Phone phone(server);
    for (const char* league : {"league_1", "league_6"}) {
        server.ChangePlayers({{"PlayerSharedLeagues", {{"CurrentLeagueInfo", {{"LeagueId", league}}}}}});
        Leagues::GetRatingRequest request;
        request.PageSize = 30;
        const auto table = phone.Ask<Leagues::GetRatingResponse>(request);
        ASSERT_TRUE(table && table->Slots.Count() == 30);
        std::set<std::string> nicks;
        for (const auto& slot : table->Slots) {
            const ShortPlayerData& rival = *slot->Profile;
            EXPECT_TRUE(nicks.insert(rival.Nick.Str()).second) << rival.Nick.Str() << " twice in one table";
            EXPECT_GE(rival.Stat->EarnedCommonItems, rival.Inventory->InventoryState.Count())
                << "also the player's own";
            if (rival.PlayerId == phone.Login->Player->PlayerId)
                continue;
            SCOPED_TRACE(std::string(league) + " " + rival.PlayerId.Str() + " of rating "
                         + std::to_string(rival.Rating));
            EXPECT_EQ(rival.CurrentLeagueId, league);
            const auto& stat = *rival.Stat;
            EXPECT_GE(stat.TotalSilverEarned, static_cast<uint64_t>(slot->SoftCount)) << "all of it within a week";
            EXPECT_GE(stat.TotalMatches, stat.TotalWins);
            EXPECT_EQ(stat.TotalWins > 0, stat.TotalSilverEarned > 0);
            EXPECT_GT(stat.TotalFollowers, stat.TotalMatches);
            EXPECT_GE(stat.EarnedCommonItems + stat.EarnedRareItems + stat.EarnedEpicItems + stat.EarnedLegendaryItems,
                      rival.Rackspot->BallsState.Count() + rival.Inventory->InventoryState.Count());
            EXPECT_GT(rival.EquipRate, 0);
        }
    }
}

TEST_F(GameServers, HasRivalsWhoWinSilverAllWeek)
{
    Engine::Clock::HoldWallClock(Engine::DateTime(2026, 12, 21, 0, 1, 0)); // This is a Monday.
    GameServer server({.Events = true});
    Phone phone(server);
    int64_t before = -1;
    for (int day = 0; day < 7; ++day) {
        Leagues::GetRatingRequest request;
        request.PageSize = 30;
        const auto table = phone.Ask<Leagues::GetRatingResponse>(request);
        ASSERT_TRUE(table);
        int64_t silver = 0;
        for (const auto& slot : table->Slots)
            silver += slot->SoftCount;
        EXPECT_GT(silver, before) << day;
        before = silver;
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow() + Engine::TimeSpan::FromDays(1));
    }
}

TEST_F(GameServers, TakesAPaymentOnceWhenItsAnswerIsLost)
{
    GameServer server;
    server.ChangePlayers({{"PlayerSharedWallet", {{"Gold", 100}}}});
    Phone phone(server);
    phone.Layer.OnReconnect.Add(
        [&](const std::vector<Network::MessagePtr>& pending) { phone.Layer.OnReconnectApproved(pending); });
    BuyPracticeInRoomRequest request;
    request.Room = 1;
    server.SetFaults({.CutAfterAnswers = 0});
    const auto answer = phone.Ask<BuyPracticeInRoomResponse>(request);
    ASSERT_TRUE(answer && !answer->Error);
    EXPECT_EQ(server.RequestCount("BuyPracticeInRoomRequest"), 2);
    const auto wallet = std::dynamic_pointer_cast<PlayerSharedWallet>(answer->ChangedComponents.front());
    ASSERT_TRUE(wallet);
    EXPECT_EQ(wallet->Gold, 95u);
}

TEST_F(GameServers, LosesNothingOfAnAnswerInWhichTheLineEnds)
{
    GameServer server;
    // Leaving brings its answer, news about quests and the match's result.
    for (int messages = 0; messages < 3; ++messages) {
        SCOPED_TRACE(messages);
        Phone phone(server);
        phone.Layer.OnReconnect.Add(
            [&](const std::vector<Network::MessagePtr>& pending) { phone.Layer.OnReconnectApproved(pending); });
        StartMatchRequest start;
        start.RoomID = 1;
        const auto started = phone.Ask<StartMatchResponse>(start);
        ASSERT_TRUE(started && !started->Error);
        int answers = 0;
        phone.Layer.RegisterHandler<LeaveMatchResponse>([&](const auto& answer) { answers += !answer->Error; });
        server.SetFaults({.CutAfterAnswers = messages});
        EXPECT_TRUE(phone.Receive<MatchCompleted>([&] { phone.Layer.Send(std::make_shared<LeaveMatchRequest>()); }));
        // What was sent before the cut may still arrive; all of it is sent again.
        EXPECT_TRUE(answers == 1 || (answers == 2 && messages > 0)) << answers;
    }
}

TEST_F(GameServers, AllowsCheatsToDevelopersOnly)
{
    for (const bool isForDevelopers : {false, true}) {
        GameServer server({.Developers = isForDevelopers});
        Phone phone(server);
        CheatGoldRequest cheat;
        cheat.AddGold = 5000;
        phone.Layer.Send(std::make_shared<CheatGoldRequest>(cheat));
        ASSERT_TRUE(phone.Ask<ViewRoomResponse>(ViewRoomRequest()));
        const auto wallet = Phone(server).Login->Player->GetComponent<PlayerSharedWallet>();
        EXPECT_EQ(wallet->Gold, isForDevelopers ? 6000u : 1000u);
    }
}

TEST_F(GameServers, LeavesNoNumberThatNoPhoneCanRead)
{
    GameServer server({.Developers = true});
    Phone phone(server);
    CheatGlobalGameOrderRequest order;
    order.GameOrder = -1;
    phone.Layer.Send(std::make_shared<CheatGlobalGameOrderRequest>(order));
    CheatRatingRequest rating;
    rating.AddRating = std::numeric_limits<int32_t>::max();
    for (int i = 0; i < 2; ++i)
        phone.Layer.Send(std::make_shared<CheatRatingRequest>(rating));
    ASSERT_TRUE(phone.Ask<ViewRoomResponse>(ViewRoomRequest()));
    const Phone again(server);
    ASSERT_TRUE(again.Login && again.Login->Player);
    EXPECT_EQ(again.Login->Player->GetComponent<PlayerSharedStat>()->ShortStat->TotalMatches, 0u);
    EXPECT_EQ(again.Login->Player->GetComponent<PlayerSharedInfo>()->Rating, rating.AddRating);
}

TEST_F(GameServers, RefusesNamesThatNoLineCanShow)
{
    GameServer server;
    Phone phone(server);
    NickAvatarRequest request;
    request.Command = Operation::Set;
    for (const char* nick :
         {"A\nB\nC", "Bob\t", "   ", "\u202eevil", "<b>Bob", "\u200D\u200D\u200D", "\u3164\u3164\u3164"}) {
        request.Nick = nick;
        const auto answer = phone.Ask<NickAvatarResponse>(request);
        ASSERT_TRUE(answer && answer->Error) << nick;
        EXPECT_EQ(answer->Error->Type(), ErrorType::PlayerNameInvalidSymbols) << nick;
    }
    request.Nick = "Jos\u00e9 \u674e \U0001F469\u200D\U0001F680";
    const auto answer = phone.Ask<NickAvatarResponse>(request);
    ASSERT_TRUE(answer);
    EXPECT_FALSE(answer->Error);
}

TEST_F(GameServers, TalksToPhonesOnly)
{
    const GameServer server;
    boost::asio::io_context context;
    const auto succeeds = [&context](Engine::WebLine::Task<> task) {
        bool succeeded = false;
        boost::asio::co_spawn(context, std::move(task), [&](std::exception_ptr error) { succeeded = !error; });
        context.restart();
        context.run();
        return succeeded;
    };
    Engine::WebLine page(context), phone(context);
    for (Engine::WebLine* line : {&page, &phone})
        ASSERT_TRUE(succeeds(line->Connect(Engine::WebAddress::Parse(server.Address()).value())));
    Engine::WebHeaders ofPage;
    ofPage.Add("Origin", "https://a.page");
    EXPECT_FALSE(succeeds(page.OpenWebSocket("localhost", "/ws", ofPage)));
    ASSERT_TRUE(succeeds(phone.OpenWebSocket("localhost", "/ws")));

    // No request is that long, whatever it asks.
    std::string nick(4 << 20, ' ');
    std::ranges::generate(nick,
                          [random = std::minstd_rand()]() mutable { return static_cast<char>(random() % 96 + 32); });
    const int code = LocalServer::CodeOf(LocalServer::Family::Message, "NickAvatarRequest");
    const std::string request = LocalServer::Pack({code, {{"Nick", nick}}});
    succeeds(phone.Send(boost::asio::buffer(request)));
    std::vector<uint8_t> answer;
    EXPECT_FALSE(succeeds(phone.Receive(answer))) << answer.size();
}

TEST(HomeServer, FollowsTheOneThatAnotherGameTookAlong)
{
    auto other = std::make_unique<LocalServer::HomeServer>(LocalServer::HomeServer::Options{.Port = 0});
    const uint16_t port = Engine::WebAddress::Parse(other->Address()).value().Port;
    const LocalServer::HomeServer server({.Port = port});
    EXPECT_EQ(server.Address(), other->Address());
    const auto listens = [port] {
        boost::asio::io_context context;
        boost::system::error_code error;
        boost::asio::ip::tcp::socket(context).connect({boost::asio::ip::address_v4::loopback(), port}, error);
        return !error;
    };
    other = nullptr;
    EXPECT_FALSE(listens());
    EXPECT_TRUE(WaitUntil(listens));
}

TEST(HomeServer, LeavesThePlayersToTheGameThatHasThem)
{
    const auto play = [] {
        return std::make_unique<LocalServer::HomeServer>(LocalServer::HomeServer::Options{.Port = 0});
    };
    auto other = play();
    EXPECT_THROW(play(), std::runtime_error) << "each would write over what the other's players win";
    other = nullptr;
    EXPECT_NO_THROW(play());
}
