#include <algorithm>
#include <utility>

#include "local_server/Events.h"
#include "local_server/Items.h"
#include "local_server/Progress.h"
#include "local_server/Rivals.h"

// These functions answer requests about quests, the season pass, leagues, fame and towers, and the news.

namespace LocalServer {
namespace {

constexpr const char* IN_MENU = "InMenu"; ///< The name of the note that tells when the player was last in the menu.

Json GetQuests(Call& call)
{
    RenewProgress(call);
    Json quests = Json::array();
    for (const Json& quest : call.Player.See("PlayerSharedQuests")["Quests"])
        if (!call.Request.value("OnlyActive", false) || quest["State"] == "Running")
            quests.push_back(quest);
    return {{"Quests", quests}};
}

/// Answers the question that the menu asks whenever it opens.
Json CheckQuests(Call& call)
{
    call.Player.Notes()[IN_MENU] = call.Now;
    return GetQuests(call);
}

Json ClaimQuest(Call& call)
{
    Json* quest = FindOrNull(call.Player.Change("PlayerSharedQuests")["Quests"], "Id", call.Request["QuestId"]);
    if (!quest || (*quest)["State"] != "Completed")
        throw Refusal(ErrorType::QuestsException, "This quest has no reward");
    (*quest)["State"] = "Rewarded";
    const Json claimed = *quest;
    AddRewardPoints(call, claimed["RewardPoints"]);
    Json chest = Give(call, claimed["ChestTemplateId"]);
    for (const std::string currency : {"Gold", "Silver"}) {
        const Json& amount = claimed[currency + "Reward"];
        Earn(call, currency, amount);
        Add(chest[currency], amount); // The player sees only the box of the reward.
    }
    return {{"QuestState", "Rewarded"},
            {"ChestTemplate", claimed["ChestTemplateId"]},
            {"Reward", std::move(chest)},
            {"FamePoints", claimed["RewardPoints"]},
            {"GoldReward", claimed["GoldReward"]},
            {"SilverReward", claimed["SilverReward"]},
            {"ActiveQuests", call.Player.See("PlayerSharedQuests")["Quests"]},
            {"QuestId", claimed["Id"]}};
}

Json GetSeasonPass(Call& call)
{
    RenewProgress(call);
    call.Player.Change("PlayerSharedRewardLine");
    return {};
}

Json ClaimSeasonReward(Call& call)
{
    Json& season = call.Player.Change("PlayerSharedRewardLine")["CurrentSeason"];
    if (season["Id"] != call.Request["SeasonId"])
        throw Refusal(ErrorType::RewardLineException, "This season is over");
    Json& item = Find(season["RewardLine"], "RewardLevel", call.Request["RewardLevel"]);
    const bool isPaid = call.Request["RewardLineType"] == "Paid";
    Json reward = CollectSeasonReward(call, season, item, isPaid);
    if (reward.is_null())
        throw Refusal(ErrorType::RewardLineException, "This reward cannot be claimed");
    return {{"RewardStatus", "Received"},
            {"RewardEntityId", item[isPaid ? "PaidRewardSlot" : "FreeRewardSlot"]["RewardEnitityId"]},
            {"Reward", std::move(reward)},
            {"RewardLineType", call.Request["RewardLineType"]},
            {"SeasonId", call.Request["SeasonId"]},
            {"RewardLevel", call.Request["RewardLevel"]},
            {"Quests", call.Player.See("PlayerSharedQuests")["Quests"]}};
}

Json BuyLevels(Call& call)
{
    const Json& config = call.Data.Config("RewardLevelConfig");
    const Json& tier = Find(config["SeasonPassLevelUnlockTiers"], "Tier", call.Request["Tier"]);
    const Json& levels = config["RewardLevelTemplates"];
    const int level = call.Player.See("PlayerSharedRewardLine")["CurrentSeason"]["Level"];
    const int bought = level + tier["LevelsCount"].get<int>();
    if (bought > levels.back()["Level"])
        throw Refusal(ErrorType::RewardLineException, "So many levels are not left");
    const auto pointsOf = [&](int of) { return Find(levels, "Level", of)["RewardPoints"].get<int>(); };
    Pay(call, "Gold", tier["GoldCost"]);
    // Points that were gathered for the next level stay.
    AddRewardPoints(call, pointsOf(bought) - pointsOf(level));
    return {};
}

Json GetRating(Call& call)
{
    Json slots = Json::array();
    if (call.Player.Has("PlayerSharedLeagues")) {
        const char* name = call.Request["RatingKind"] == "Current" ? "CurrentLeagueInfo" : "PreviousLeagueInfo";
        if (const Json& league = call.Player.See("PlayerSharedLeagues")[name]; !league.is_null())
            slots = LeagueTable(call, league);
    }
    const size_t size = static_cast<size_t>(std::max(call.Request.value("PageSize", 0), 0));
    const size_t first = static_cast<size_t>(std::max(call.Request.value("Page", 0), 0)) * size;
    Json page = Json::array();
    for (size_t i = first; i < std::min(first + size, slots.size()); ++i)
        page.push_back(slots[i]);
    return {{"Slots", page}, {"Page", call.Request["Page"]}};
}

Json PromoteLeague(Call& call)
{
    RenewProgress(call);
    if (!call.Player.Has("PlayerSharedLeagues"))
        throw Refusal(ErrorType::MetagameException, "The player is in no league");
    Json rewards = CollectLeagueReward(call);
    if (rewards.is_null())
        throw Refusal(ErrorType::AlreadyGiven, "There is no reward to claim");
    return {{"Rewards", std::move(rewards)}};
}

Json SelectSponsor(Call& call)
{
    const Json& sponsors = call.Data.Config("SponsorsConfig")["SponsorsTemplates"];
    const Json& sponsor = Find(sponsors, "Id", call.Request["SponsorId"]);
    if (sponsor["IsPremium"] == true
        && call.Player.See("PlayerSharedRewardLine")["CurrentSeason"]["PaidRewardLineUnlocked"] == false)
        throw Refusal(ErrorType::MetagameException, "This sponsor wants the season pass");
    Json& progress = call.Player.Change("PlayerSharedFameInfo")["Progress"];
    Find(progress, "FameLevel", sponsor["FameLevel"])["SelectedSponsor"] = sponsor["Id"];
    return {};
}

/// Phones play the towers alone: the server only knows which are open, and that a floor takes its time.
void CheckClimb(Call& call, const Json& tower, const Json& won)
{
    constexpr int64_t SECONDS_A_FLOOR = 4;
    const Json& road = Find(call.Data.Config("FameLevelConfig")["FameLevels"], "Id", call.Request["FameLevel"]);
    const Json& towers = Find(road["FameSteps"], "FameStepId", call.Request["FameStep"])["PVELevels"];
    const Json* place = FindOrNull(towers, "PVELevelID", tower["PVELevelId"]);
    const auto isInTheWay = [&](const Json& other) {
        return other["Order"] < (*place)["Order"] && !FindOrNull(won, "PveLevel", other["PVELevelID"]);
    };
    if (!place || std::ranges::any_of(towers, isInTheWay))
        throw Refusal(ErrorType::MetagameException, "This tower is not open");
    // The machine's clock may have been set back since the player was in the menu.
    const int64_t seconds = call.Now - call.Player.Notes().value(IN_MENU, call.Now);
    if (seconds >= 0 && seconds < SECONDS_A_FLOOR * static_cast<int64_t>(tower["Frames"].size()))
        throw Refusal(ErrorType::MetagameException, "Nobody climbs so fast");
    call.Player.Notes()[IN_MENU] = call.Now;
}

Json RewardTower(Call& call)
{
    const Json& tower = Find(call.Data.Config("PVELevelConfig")["PVELevels"], "PVELevelId", call.Request["PveLevel"]);
    Json& level = Find(call.Player.Change("PlayerSharedFameInfo")["Progress"], "FameLevel", call.Request["FameLevel"]);
    Json& won = Find(level["FameStepProgresses"], "FameStep", call.Request["FameStep"])["LevelProgress"];
    CheckClimb(call, tower, won);
    AddRewardPoints(call, tower["WinRewardPoins"]);
    Earn(call, "Silver", tower["WinSilver"]);
    Json answer{{"Silver", tower["WinSilver"]}, {"RewardPoints", tower["WinRewardPoins"]}};
    // The first victory brings a chest as well.
    if (!FindOrNull(won, "PveLevel", tower["PVELevelId"])) {
        won.push_back({{"PveLevel", tower["PVELevelId"]}});
        answer["AddedEntity"] = Give(call, tower["ChestId"]);
    } else {
        PromiseForVideo(call, "PveDoubleSoft", {{"Silver", tower["WinSilver"]}});
    }
    return answer;
}

Json LoseTower(Call& call)
{
    const Json& tower = Find(call.Data.Config("PVELevelConfig")["PVELevels"], "PVELevelId", call.Request["PveLevel"]);
    PromiseForVideo(call, "PveLooseCompensation",
                    {{"Silver", tower["AdLoseSilver"]}, {"RewardPoints", tower["AdLoseRewardPoints"]}});
    return {};
}

Json SaveTower(Call& call)
{
    // Phones take new configs only after the climb, and until then this costs what it did.
    const Json cost =
        call.Player.Notes().value("SaveProgressCost", call.Data.Config("PVESettingsConfig")["SaveProgressCost"]);
    call.KnowsPrices = true;
    const bool isPaid = call.Player.See("PlayerSharedWallet")["Gold"] >= cost;
    if (isPaid)
        Pay(call, "Gold", cost);
    return {{"Saved", isPaid}};
}

Json GainDailyGold(Call& call)
{
    Json& last = call.Player.Change("PlayerSharedFameInfo")["GoldInfo"]["LastGainedTimestamp"];
    if (last.get<int64_t>() / DAY == call.Now / DAY)
        throw Refusal(ErrorType::AlreadyGiven, "The gold of this day was taken");
    last = call.Now;
    Earn(call, "Gold", call.Data.Config("PVESettingsConfig")["PveGold"]);
    return {};
}

Json ViewRooms(Call& call)
{
    Json& newRooms = call.Player.Change("PlayerSharedRooms")["NewRooms"];
    for (const Json& room : call.Request["ViewedRooms"])
        std::erase(newRooms.get_ref<Json::array_t&>(), room);
    return {{"NewRooms", newRooms}};
}

Json BuyPractice(Call& call)
{
    const Json& room = Find(call.Data.Config("RoomsConfig")["RoomsGame"], "RoomId", call.Request["Room"]);
    Pay(call, "Gold", room["PracticeGoldPrice"]);
    return {};
}

void CountViews(Call& call, int views)
{
    if (!call.Player.Has("PlayerSharedFeed"))
        call.Player.Put({{"$type", "PlayerSharedFeed"}, {"ProfileViews", 0}});
    Add(call.Player.Change("PlayerSharedFeed")["ProfileViews"], views);
}

constexpr int BEGINNER = 100; ///< a rating

/// Makes up a player who has reached so much not long ago.
Json MakeAchiever(const Call& call, uint32_t number, const char* statistic, const Json& reached)
{
    constexpr int MASTER = 9000;
    for (int rating = BEGINNER;; rating += 100)
        if (Json rival = MakeRival(call, number, rating); rival["Stat"][statistic] >= reached || rating >= MASTER)
            return rival;
}

/// Gives yesterday's news of players who do not exist, who have also looked at the profile.
Json GetFeed(Call& call)
{
    constexpr struct {
        const char *Name, *Statistic;
    } ACHIEVEMENTS[] = {{"Strikes", "TotalStrikes"},
                        {"WinStreak", "LongestWinStreak"},
                        {"Spares", "TotalSpares"},
                        {"GamesWon", "TotalWins"},
                        {"Pins", "DownedPins"}};
    constexpr int64_t MINUTES_BETWEEN = 10;
    Json feed = Json::array(), events = Json::array();
    if (!call.Events)
        return {{"Events", events}, {"Feed", feed}};
    const int64_t today = call.Now / DAY * DAY;
    const auto first = static_cast<uint32_t>(call.Now / DAY * std::ssize(ACHIEVEMENTS)); // Each day has its own people.
    const Json& achievements = call.Data.Config("GlobalAchievementsConfig")["AchievementTemplates"];
    int64_t time = today;
    int views = 0;
    for (uint32_t i = 0; const auto& [name, statistic] : ACHIEVEMENTS) {
        const std::string id = std::string("achievement_") + name;
        const Json& reached = Find(achievements, "Id", id)["Condition"]["AchivementTargetCounter"];
        feed.push_back({{"AchievementId", id},
                        {"AchievementType", "Stat"},
                        {"Timestamp", time -= MINUTES_BETWEEN * 60},
                        {"Profile", MakeAchiever(call, first + i, statistic, reached)}});
        const int viewers = i == 2 ? 3 : 1;
        views += viewers;
        events.push_back({{"Event", {{"Type", "ProfileViewed"}}},
                          {"Timestamp", time -= MINUTES_BETWEEN * 60},
                          {"PlayerInfo", MakeRival(call, first + i + 10, BEGINNER)},
                          {"TotalEventsCount", viewers}});
        ++i;
    }
    if (std::exchange(call.Player.Notes()["ViewsUntil"], today) != today)
        CountViews(call, views);
    return {{"Events", events}, {"Feed", feed}};
}

Json ViewOwnProfile(Call& call)
{
    CountViews(call, 1);
    return {};
}

} // namespace

Answers ProgressAnswers()
{
    return {
        {"CheckQuestsRequest", &CheckQuests},
        {"GetQuestsRequest", &GetQuests},
        {"GetQuestRewardRequest", &ClaimQuest},
        {"GetSeasonPassRequest", &GetSeasonPass},
        {"GetSeasonPassRewardRequest", &ClaimSeasonReward},
        {"BuyRewardLevelsRequest", &BuyLevels},
        {"GetRatingRequest", &GetRating},
        {"PromoteLeagueRequest", &PromoteLeague},
        {"SelectSponsorRequest", &SelectSponsor},
        {"GetPveLevelRewardRequest", &RewardTower},
        {"OnPveLooseRequest", &LoseTower},
        {"PurchaseSaveProgressRequest", &SaveTower},
        {"GainDailyPVEGoldRequest", &GainDailyGold},
        {"ViewRoomRequest", &ViewRooms},
        {"BuyPracticeInRoomRequest", &BuyPractice},
        {"GetProfileFeedRequest", &GetFeed},
        {"SendProfileViewedRequest", [](Call&) { return Json(); }},
        {"SendFakeProfileViewRequest", &ViewOwnProfile},
    };
}

} // namespace LocalServer
