#include "local_server/Progress.h"

#include <algorithm>
#include <iterator>

#include "local_server/Events.h"
#include "local_server/Items.h"
#include "local_server/Rivals.h"

namespace LocalServer {
namespace {

constexpr int64_t HOUR = 3600;
constexpr int64_t WEEK = 7 * DAY;
constexpr int64_t FIRST_MONDAY = 4 * DAY; ///< The Unix epoch was a Thursday.

/// Gives the time to which a request belongs. Quests, seasons and leagues name their last second, and clients ask in
/// that second for what comes next.
int64_t Present(const Call& call) { return call.Now + 1; }

int64_t LastSecondOf(int64_t now, int64_t length, int64_t start)
{
    const int64_t passed = (now - start) % length; // This is negative before the start.
    return now - passed + (passed < 0 ? 0 : length) - 1;
}

const Json& FameLevelConfig(const Call& call) { return call.Data.Config("FameLevelConfig")["FameLevels"]; }

Json MakeQuest(Call& call, const Json& record, int64_t expireTimestamp)
{
    const bool isDaily = record["DurationType"] == "Daily";
    return {{"$type", "Quest"},
            {"Id", record["Id"].get<std::string>() + "_" + std::to_string(expireTimestamp)},
            {"TemplateId", record["Id"]},
            {"ChestTemplateId", ChestInRoom(call, isDaily ? "quest_daily_chest" : "quest_weekly_chest")},
            {"QuestStatAttribute", record["Condition"]},
            {"State", "Running"},
            {"QuestType", record.value("QuestType", "Default")},
            {"TargetCounter", record["QuestStatTargetCounter"]},
            {"RewardPoints", record.value("RewardPoints", 0)},
            {"GoldReward", record.value("GoldReward", 0)},
            {"SilverReward", record.value("SilverReward", 0)},
            {"Name", record["Name"]},
            {"FameLevel", 1},
            {"DurationType", record["DurationType"]},
            {"ExpireTimestamp", expireTimestamp}};
}

/// Answers whether a quest can be collected. Premium quests pay only players who have the season pass.
bool CanBeCollected(const Call& call, const Json& quest)
{
    return quest["State"] == "Completed"
        && (quest.value("QuestType", "Default") != "Premium"
            || call.Player.See("PlayerSharedRewardLine")["CurrentSeason"]["PaidRewardLineUnlocked"].get<bool>());
}

void RenewQuests(Call& call)
{
    if (!call.Player.Has("PlayerSharedQuests"))
        call.Player.Put({{"$type", "PlayerSharedQuests"}, {"Quests", Json::array()}});
    const auto isOver = [&](const Json& quest) {
        return !IsRunning(call, quest["ExpireTimestamp"], quest["DurationType"] == "Daily" ? DAY : WEEK);
    };
    const Json& present = call.Player.See("PlayerSharedQuests")["Quests"];
    if (!present.empty() && std::ranges::none_of(present, isOver))
        return;

    // Quests that were won wait beside the new ones until they are collected, whatever pass the player has by then.
    Json won = Json::array();
    std::ranges::copy_if(present, std::back_inserter(won),
                         [&](const Json& quest) { return isOver(quest) && CanBeCollected(call, quest); });
    for (Json& quest : won)
        quest["QuestType"] = "Default";
    Json& quests = call.Player.Change("PlayerSharedQuests")["Quests"];
    std::erase_if(quests.get_ref<Json::array_t&>(), isOver);
    const Json& given = call.Data.Config("GivingQuestsConfig");
    const struct {
        const char* Duration;
        const char* Type;
        const char* Count;
        int64_t End;
    } kinds[] = {
        {"Daily", "Premium", "GivingPremiumDailyQuestsCount", LastSecondOf(Present(call), DAY, 0)},
        {"Daily", "Default", "GivingDailyQuestsCount", LastSecondOf(Present(call), DAY, 0)},
        {"WeeklyQuest", "Default", "GivingWeeklyQuestsCount", LastSecondOf(Present(call), WEEK, FIRST_MONDAY)},
    };
    for (const auto& kind : kinds) {
        const auto isOfKind = [&](const Json& quest) {
            return quest["DurationType"] == kind.Duration && quest.value("QuestType", "Default") == kind.Type;
        };
        int missing = given.value(kind.Count, 0) - static_cast<int>(std::ranges::count_if(quests, isOfKind));
        std::vector<const Json*> records;
        for (const Json& record : call.Data.Config("QuestsConfig")["QuestTemplates"])
            if (isOfKind(record) && !FindOrNull(quests, "TemplateId", record["Id"]))
                records.push_back(&record);
        std::ranges::shuffle(records, call.Random);
        // Quests whose condition another quest has already come last.
        std::stable_partition(records.begin(), records.end(), [&](const Json* record) {
            return !FindOrNull(quests, "QuestStatAttribute", (*record)["Condition"]);
        });
        for (const Json* record : records)
            if (missing-- > 0)
                quests.push_back(MakeQuest(call, *record, kind.End));
    }
    quests.insert(quests.begin(), won.begin(), won.end());
}

Json MakeSlot(const Json& record)
{
    return {{"Status", "NotOpened"},
            {"RewardEnitityId", record["RewardEnitityId"]},
            {"RewardCount", record.value("RewardCount", 1)}};
}

/// Opens the slots of the levels that the points reach.
void ReachLevels(Call& call, Json& season)
{
    for (const Json& level : call.Data.Config("RewardLevelConfig")["RewardLevelTemplates"])
        if (level["RewardPoints"] <= season["RewardPoints"])
            season["Level"] = level["Level"];
    for (Json& item : season["RewardLine"])
        for (const char* slot : {"FreeRewardSlot", "PaidRewardSlot"})
            if (item["RewardLevel"] <= season["Level"] && item[slot]["Status"] == "NotOpened")
                item[slot]["Status"] = "NotReceived";
}

} // namespace

Json CollectSeasonReward(Call& call, const Json& season, Json& item, bool isPaid)
{
    Json& slot = item[isPaid ? "PaidRewardSlot" : "FreeRewardSlot"];
    if (slot["Status"] != "NotReceived" || (isPaid && season["PaidRewardLineUnlocked"] == false))
        return {};
    slot["Status"] = "Received";
    return Give(call, slot["RewardEnitityId"], slot["RewardCount"]);
}

namespace {

/// Gives what was won in a season that is over, as nobody can look for it there any more. It stays marked there, so
/// that the phone's journal can tell what has come: cards that no upgrade needs have come as silver.
void GiveWhatIsLeft(Call& call)
{
    Json season = call.Player.See("PlayerSharedRewardLine")["CurrentSeason"];
    int64_t silver = 0;
    for (Json& item : season["RewardLine"])
        for (const bool isPaid : {false, true}) {
            const Json reward = CollectSeasonReward(call, season, item, isPaid);
            if (reward.is_null())
                continue;
            Json& slot = item[isPaid ? "PaidRewardSlot" : "FreeRewardSlot"];
            slot["Status"] = "NotReceived";
            if (reward["$type"] != "ChestItem"
                || call.Data.FindTemplate(reward["TemplateId"]).Config == "ChestTemplateConfig")
                continue;
            silver += reward["Silver"].get<int64_t>();
            int cards = 0;
            for (const auto& [id, count] : reward["Items"].items()) {
                slot["RewardEnitityId"] = id;
                cards += count.get<int>();
            }
            slot["RewardCount"] = cards;
            if (cards == 0)
                slot["Status"] = "Received";
        }
    if (silver > 0)
        season["RewardLine"].push_back(
            {{"VisualConfig", ""},
             {"RewardLevel", 0},
             {"FreeRewardSlot",
              {{"Status", "NotReceived"}, {"RewardEnitityId", "silver_coin"}, {"RewardCount", silver}}},
             {"PaidRewardSlot", MakeSlot({{"RewardEnitityId", ""}})}});
    call.Player.Change("PlayerSharedRewardLine")["CurrentSeason"] = std::move(season);
}

} // namespace

void StartSeason(Call& call, const Json& record)
{
    const int64_t length = record["LengthInHour"].get<int64_t>() * HOUR;
    const int64_t number = (Present(call) - FIRST_SEASON) / length;
    Json season{{"Id", record["Id"]},
                {"Version", number},
                {"RewardLine", Json::array()},
                {"RewardPoints", 0},
                {"Level", 1},
                {"ExpireTimestamp", LastSecondOf(Present(call), length, FIRST_SEASON)},
                {"SeasonNumber", number + 1},
                {"PaidRewardLineUnlocked", call.SeasonPass}};
    for (const Json& item : record["RewardLineTemplate"]["RewardLineItems"])
        season["RewardLine"].push_back({{"VisualConfig", item.value("VisualConfig", "")},
                                        {"RewardLevel", item["RewardLevel"]},
                                        {"FreeRewardSlot", MakeSlot(item["FreeRewardSlot"])},
                                        {"PaidRewardSlot", MakeSlot(item["PaidRewardSlot"])}});
    ReachLevels(call, season);
    Json previous;
    if (call.Player.Has("PlayerSharedRewardLine")) {
        GiveWhatIsLeft(call);
        previous = call.Player.See("PlayerSharedRewardLine")["CurrentSeason"];
    }
    call.Player.Put({{"$type", "PlayerSharedRewardLine"}, {"CurrentSeason", season}, {"PreviousSeason", previous}});
}

namespace {

/// Levels may cost more points since the game was updated. Whoever has reached one keeps it.
void KeepLevel(Call& call)
{
    const Json& season = call.Player.See("PlayerSharedRewardLine")["CurrentSeason"];
    const Json& levels = call.Data.Config("RewardLevelConfig")["RewardLevelTemplates"];
    const Json* reached = FindOrNull(levels, "Level", season["Level"]);
    if (reached && season["RewardPoints"] < (*reached)["RewardPoints"])
        call.Player.Change("PlayerSharedRewardLine")["CurrentSeason"]["RewardPoints"] = (*reached)["RewardPoints"];
}

void RenewSeason(Call& call)
{
    const Json& seasons = call.Data.Config("SeasonsConfig")["SeasonTemplates"];
    const int64_t length = seasons.front()["LengthInHour"].get<int64_t>() * HOUR;
    if (call.Player.Has("PlayerSharedRewardLine")
        && IsRunning(call, call.Player.See("PlayerSharedRewardLine")["CurrentSeason"]["ExpireTimestamp"], length))
        return KeepLevel(call);
    StartSeason(call, seasons[static_cast<size_t>((Present(call) - FIRST_SEASON) / length) % seasons.size()]);
}

void RenewLeague(Call& call)
{
    const Json& config = call.Data.Config("LeaguesConfig");
    const int64_t length = config["LengthInHours"].get<int64_t>() * HOUR;
    const bool isNew = !call.Player.Has("PlayerSharedLeagues");
    const int64_t known = isNew
        ? 0
        : call.Player.See("PlayerSharedLeagues")["CurrentLeagueInfo"]["VersionInfo"]["ExpireTimestamp"].get<int64_t>();
    if (IsRunning(call, known, length))
        return;
    const int64_t end = LastSecondOf(Present(call), length, FIRST_SEASON);
    const Json week{{"Version", (Present(call) - FIRST_SEASON) / length + 1},
                    {"Timestamp", end - length + 1},
                    {"ExpireTimestamp", end}};
    if (known > end) {
        // Nobody rises or falls in a week that was never played.
        call.Player.Change("PlayerSharedLeagues")["CurrentLeagueInfo"]["VersionInfo"] = week;
        return;
    }
    Json current{{"LeagueId", config["StartingLeague"]},
                 {"Place", config["LeagueDescriptions"].front()["MaxPlayers"]},
                 {"SoftCount", 0},
                 {"VersionInfo", week}};
    Json previous;
    if (!isNew) {
        CollectLeagueReward(call); // This is the reward of the week before, if the player was never told.
        previous = call.Player.See("PlayerSharedLeagues")["CurrentLeagueInfo"];
        previous["Place"] = PlaceInLeague(call, previous); // The other players have earned silver to the last day.
        const Json& league = Find(config["LeagueDescriptions"], "Id", previous["LeagueId"]);
        for (const Json& reward : league["LeagueRewards"])
            if (reward["RangeMin"] <= previous["Place"] && previous["Place"] <= reward["RangeMax"])
                previous["Reward"] = {{"Id", reward["Id"]}, {"Claimed", false}};
        int order = league["Order"];
        if (previous["Place"] <= league["PromotionRange"])
            ++order;
        else if (league["DemotionRange"] > 0 && previous["Place"] > league["DemotionRange"])
            --order;
        current["LeagueId"] = Find(config["LeagueDescriptions"], "Order", order)["Id"];
    }
    call.Player.Put(
        {{"$type", "PlayerSharedLeagues"}, {"CurrentLeagueInfo", current}, {"PreviousLeagueInfo", previous}});
}

/// Opens the levels and steps of fame that the player's followers reach.
void RenewFame(Call& call)
{
    if (!call.Player.Has("PlayerSharedFameInfo"))
        call.Player.Put({{"$type", "PlayerSharedFameInfo"},
                         {"Progress", Json::array()},
                         {"GoldInfo", {{"LastGainedTimestamp", 0}}}});
    // Phones count the gold of a day as taken until the day after, also where the machine's clock was ahead.
    if (call.Player.See("PlayerSharedFameInfo")["GoldInfo"]["LastGainedTimestamp"] >= NextMidnight(call.Now))
        call.Player.Change("PlayerSharedFameInfo")["GoldInfo"]["LastGainedTimestamp"] = 0;
    const int64_t followers = call.Player.See("PlayerSharedStat")["ShortStat"].value("Followers", int64_t{0});
    for (const Json& level : FameLevelConfig(call)) {
        if (level["Followers"] > followers)
            break;
        Json& progress = call.Player.Change("PlayerSharedFameInfo")["Progress"];
        if (!FindOrNull(progress, "FameLevel", level["Id"]))
            progress.push_back({{"FameLevel", level["Id"]}, {"FameStepProgresses", Json::array()}});
        Json& steps = Find(progress, "FameLevel", level["Id"])["FameStepProgresses"];
        for (const Json& step : level["FameSteps"])
            if (step["Followers"] <= followers && !FindOrNull(steps, "FameStep", step["FameStepId"]))
                steps.push_back(
                    {{"FameStep", step["FameStepId"]}, {"Unlocked", true}, {"LevelProgress", Json::array()}});
    }
}

/// Takes away what the tutorial gives, as the sample player has been through it.
void TakeWhatTheTutorialGives(Player& player)
{
    player.Notes()["IsNewcomer"] = true;
    player.Change("PlayerAttributes")["Values"] = Json::array();
    player.Change("PlayerSharedStat")["ChestOrder"] = 0;
    player.Change("PlayerSharedWallet")["Gold"] = 10;
    player.Change("PlayerSharedWallet")["Silver"] = 1400; // The menu's first box shows this amount.
    Json balls = Json::array();
    for (const Json& item : player.See("PlayerSharedInventory")["Arsenal"])
        if (item["Type"] != "Ball" || item["TemplateId"].get<std::string>().starts_with("newbie"))
            balls.push_back(item);
    player.Change("PlayerSharedInventory")["Arsenal"] = std::move(balls);
}

/// Counts the items that a player begins with as a part of the collection, except for the beginner's balls, which have
/// no levels.
void CountCollection(Call& call)
{
    Json& stat = call.Player.Change("PlayerSharedStat")["ShortStat"];
    for (const Json& item : call.Player.See("PlayerSharedInventory")["Arsenal"]) {
        const Json& record = *call.Data.FindTemplate(item["TemplateId"]).Record;
        if (record["LevelParams"].size() > 1)
            Add(stat["Earned" + record["Rarity"].get<std::string>() + "Items"], 1);
    }
}

} // namespace

void Count(Call& call, const char* statistic, int64_t amount)
{
    if (amount <= 0 || !call.MovesQuests || !call.Player.Has("PlayerSharedQuests"))
        return;
    const auto counts = [&](const Json& quest) {
        return quest["QuestStatAttribute"] == statistic && quest["State"] == "Running";
    };
    if (std::ranges::none_of(call.Player.See("PlayerSharedQuests")["Quests"], counts))
        return;
    Json deltas = Json::array();
    for (Json& quest : call.Player.Change("PlayerSharedQuests")["Quests"]) {
        if (!counts(quest))
            continue;
        const int64_t before = quest.value("ProgressCounter", int64_t{0});
        const int64_t after = std::min(before + amount, quest["TargetCounter"].get<int64_t>());
        quest["ProgressCounter"] = after;
        if (after == quest["TargetCounter"])
            quest["State"] = "Completed";
        deltas.push_back({{"CurrentValue", after}, {"PreviousValue", before}, {"TemplateId", quest["TemplateId"]}});
    }
    if (call.Pushes.empty())
        call.Pushes.emplace_back("QuestsChangedIndirectResponse", Json{{"Quests", Json::array()}});
    for (Json& delta : deltas)
        call.Pushes.front().second["Quests"].push_back(std::move(delta));
}

void AddRewardPoints(Call& call, int amount)
{
    Json& season = call.Player.Change("PlayerSharedRewardLine")["CurrentSeason"];
    Add(season["RewardPoints"], amount);
    ReachLevels(call, season);
}

void AddFollowers(Call& call, int64_t amount)
{
    Json& stat = call.Player.Change("PlayerSharedStat")["ShortStat"];
    Add(stat["Followers"], amount);
    Add(stat["TotalFollowers"], std::max<int64_t>(amount, 0));
    Count(call, "FollowersEarned", amount);
    if (call.Events)
        RenewFame(call);
}

void AddLeagueSilver(Call& call, int64_t amount)
{
    if (!call.Player.Has("PlayerSharedLeagues"))
        return;
    Json& league = call.Player.Change("PlayerSharedLeagues")["CurrentLeagueInfo"];
    Add(league["SoftCount"], amount);
    league["Place"] = PlaceInLeague(call, league);
}

Json CollectLeagueReward(Call& call)
{
    Json& ended = call.Player.Change("PlayerSharedLeagues")["PreviousLeagueInfo"];
    if (ended.is_null() || ended["Reward"].is_null() || ended["Reward"]["Claimed"] == true)
        return {};
    ended["Reward"]["Claimed"] = true;
    const Json& league = Find(call.Data.Config("LeaguesConfig")["LeagueDescriptions"], "Id", ended["LeagueId"]);
    Json rewards = Json::array();
    for (const Json& item : Find(league["LeagueRewards"], "Id", ended["Reward"]["Id"])["Rewards"]) {
        Json reward = Give(call, item["EntityId"], item["Count"]);
        // The phone opens only the first reward, which is a box. Gold that comes with it is seen in the box.
        if (!rewards.empty() && reward.contains("GoldAmount"))
            Add(rewards.front()["Gold"], reward["GoldAmount"]);
        else
            rewards.push_back(std::move(reward));
    }
    return rewards;
}

void RenewProgress(Call& call)
{
    // Quests come first, as the pass of the season in which they were won tells who may collect premium ones.
    RenewQuests(call);
    call.MovesQuests = false;
    RenewSeason(call);
    if (call.Events) {
        RenewLeague(call);
        RenewFame(call);
    }
    call.MovesQuests = true;
}

void Renew(Call& call)
{
    call.Player.Notes()["Day"] = call.Now / DAY;
    RenewProgress(call);
    RenewBoxes(call);
    RenewRecommendations(call);
    call.MovesQuests = false;
    if (call.Events)
        RenewEvents(call);
    call.MovesQuests = true;
}

void Begin(Call& call, bool isNewcomer)
{
    call.Player.Change("PlayerSharedStat")["DateOfJoin"] = call.Now;
    UpdateWorth(call);
    if (isNewcomer)
        TakeWhatTheTutorialGives(call.Player);
    Renew(call);
    CountCollection(call);
}

} // namespace LocalServer
