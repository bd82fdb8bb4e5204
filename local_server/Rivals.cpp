#include "local_server/Rivals.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "engine/base/Random.h"
#include "local_server/Items.h"

namespace LocalServer {
namespace {

constexpr int AVATARS = 24;
constexpr int BUYERS_OF_THE_PASS = 8; ///< One player in eight buys the pass.

Json LeveledItems(const Json& ids, const Json& levelOf, const char* idName)
{
    Json items = Json::array();
    for (const Json& id : ids)
        items.push_back({{idName, id}, {"Level", Find(levelOf, "TemplateId", id)["Level"]}});
    return items;
}

/// Gives the last league or room that the rating is enough for. `member` names what each asks for.
const Json& LastOpen(const Json& places, const char* member, int rating)
{
    const auto next = std::ranges::find_if(places, [&](const Json& place) { return place[member] > rating; });
    return next == places.begin() ? places.front() : *std::prev(next);
}

const Json& Names(const Call& call)
{
    const Json& names = call.Data.Config("ReplayGameOptions")["FallbackReplays"]["Bots"];
    if (names.empty())
        throw std::runtime_error("Bots is empty: there is nobody to play against");
    return names;
}

const Json& LeagueOf(const Call& call, int rating)
{
    return LastOpen(call.Data.Config("LeagueRatingsConfig")["RatingRanges"], "Min", rating);
}

/// Gives the items of one kind that a player who bowls in this room has found: all up to the room's own, but for one
/// here and there. The best two are always there, and the player wears them.
std::vector<std::string> ItemsOf(const Call& call, const std::string& kind, int room, Engine::Random& random)
{
    std::vector<std::string> items;
    for (int n = 1; n <= 2 || (n <= room && call.Data.HasTemplate(kind + "_" + std::to_string(n))); ++n)
        items.push_back(kind + "_" + std::to_string(n));
    if (items.size() > 3 && random.Between(0, 1) > 0)
        items.erase(items.begin() + random.Between(0, static_cast<int>(items.size()) - 3));
    return items;
}

/// Makes up the career of a player with this rating, so that it adds up: matches won and lost in one room after the
/// other, with everything that they brought and that was found on the way.
Json CareerOf(const Call& call, int rating, Engine::Random& random)
{
    /// The rating that a match gains at least, also where a defeat costs as much as a victory brings.
    constexpr double LEAST_GAIN = 3.0;
    const double winRate = random.Between(45, 60) / 100.0;
    int room = 1, matches = 0, wins = 0;
    int64_t silver = 0, followers = 0;
    const Json& rooms = call.Data.Config("RoomsConfig")["RoomsGame"];
    for (size_t i = 0; i < rooms.size() && rooms[i]["EnterRating"] <= rating; ++i) {
        const Json& here = rooms[i];
        const int left = i + 1 < rooms.size() ? std::min(rating, rooms[i + 1]["EnterRating"].get<int>()) : rating;
        const double gain = winRate * here["WinRating"].get<int>() - (1.0 - winRate) * here["LooseRating"].get<int>();
        const int played = random.Between(2, 6)
            + static_cast<int>((left - here["EnterRating"].get<int>()) / std::max(gain, LEAST_GAIN));
        const int64_t won = std::lround(played * winRate);
        room = here["RoomId"];
        matches += played;
        wins += static_cast<int>(won);
        silver += won * here["WinSilver"].get<int64_t>();
        followers += played * here["Audience"].get<int64_t>() * random.Between(30, 60) / 100;
    }
    // As chance has it in so many matches.
    const double streak = std::log(1.0 + matches * (1.0 - winRate)) / -std::log(winRate);
    Json stat{{"TotalMatches", matches},
              {"TotalWins", wins},
              {"WinRate", static_cast<double>(wins) / matches},
              {"TotalStrikes", matches * random.Between(60, 140) / 100},
              {"TotalSpares", matches * random.Between(60, 120) / 100},
              {"DownedPins", matches * random.Between(20, 26)},
              {"IdealMatches", matches / random.Between(80, 200)},
              {"LongestWinStreak", std::min(wins, static_cast<int>(streak) + random.Between(0, 3))},
              {"TotalSilverEarned", silver},
              {"TotalFollowers", followers},
              {"Followers", followers}};
    Json balls = Json::array(), rack = Json::array(), gear = Json::array();
    int64_t equipRate = 0;
    double charisma = 0.0;
    const auto carry = [&](const std::string& id) {
        const Json item{{"TemplateId", id}, {"Level", random.Between(1, std::min(room + 1, 8))}};
        const Json& level = LevelOf(call, item);
        equipRate += level.value("EquipRate", 0);
        charisma += level.value("Charisma", 0.0);
        return item["Level"];
    };
    const auto find = [&](const char* kind) {
        std::vector<std::string> items = ItemsOf(call, kind, room, random);
        for (const std::string& id : items)
            Add(stat["Earned" + (*call.Data.FindTemplate(id).Record)["Rarity"].get<std::string>() + "Items"], 1);
        return items;
    };
    for (const char* kind : {"power", "trajectory", "spin"}) {
        const std::vector<std::string> found = find(kind);
        for (const std::string& id : {*(found.end() - 2), found.back()}) {
            balls.push_back({{"BallTemplateId", id}, {"Level", carry(id)}});
            rack.push_back(id);
        }
    }
    for (const char* kind : {"gloves", "shoes", "character", "medallions", "workout", "glasses"}) {
        const std::string id = find(kind).back();
        gear.push_back({{"TemplateId", id}, {"Level", carry(id)}});
    }
    return {{"Rackspot", {{"BallsState", balls}, {"InitialBallsState", rack}}},
            {"Inventory", {{"InventoryState", gear}}},
            {"Stat", stat},
            {"EquipRate", equipRate},
            {"Charisma", charisma}};
}

} // namespace

Json ProfileOf(const Call& call)
{
    const Json& info = call.Player.See("PlayerSharedInfo");
    const Json& inventory = call.Player.See("PlayerSharedInventory");
    const Json& gear = inventory["Presets"].at(inventory["ActivePreset"].get<size_t>())["Entities"];
    const Json& balls = inventory["Rackspot"]["Entities"];
    const Json& notes = call.Player.State()["Notes"];
    return {
        {"PlayerId", call.Player.Id()},
        {"Nick", info["Nick"]},
        {"Rating", info["Rating"]},
        {"Rackspot",
         {{"BallsState", LeveledItems(balls, inventory["Arsenal"], "BallTemplateId")}, {"InitialBallsState", balls}}},
        {"Avatar", notes.value("Avatar", Json("avatar_1"))},
        {"EquipRate", inventory["EquipRate"]},
        {"Stat", call.Player.See("PlayerSharedStat")["ShortStat"]},
        {"Inventory", {{"InventoryState", LeveledItems(gear, inventory["Arsenal"], "TemplateId")}}},
        {"Charisma", inventory["Charisma"]},
        {"ProfileViews",
         call.Player.Has("PlayerSharedFeed") ? call.Player.See("PlayerSharedFeed")["ProfileViews"] : Json(0)},
        {"PaidRewardLineUnlocked",
         call.Player.See("PlayerSharedRewardLine")["CurrentSeason"]["PaidRewardLineUnlocked"]},
        {"CurrentLeagueId",
         call.Player.Has("PlayerSharedLeagues")
             ? call.Player.See("PlayerSharedLeagues")["CurrentLeagueInfo"]["LeagueId"]
             : Json()}};
}

Json MakeRival(const Call& call, uint32_t number, int rating)
{
    number %= static_cast<uint32_t>(Names(call).size());
    Engine::Random random(number);
    // The data name people in the order of the faces that fit them. Nobody meets their own, but the last one instead.
    std::string avatar = "avatar_" + std::to_string(number % (AVATARS - 1) + 1);
    if (call.Player.State()["Notes"].value("Avatar", "avatar_1") == avatar)
        avatar = "avatar_" + std::to_string(AVATARS);
    Json rival = CareerOf(call, rating, random);
    rival.update({{"PlayerId", "rival" + std::to_string(number)},
                  {"Nick", Names(call)[number]["Nick"]},
                  {"Rating", rating},
                  {"Avatar", avatar},
                  {"PaidRewardLineUnlocked", random.Between(1, BUYERS_OF_THE_PASS) == 1},
                  {"CurrentLeagueId", LeagueOf(call, rating)["LeagueId"]}});
    return rival;
}

uint32_t TakeRival(const Call& call, Json& waiting, uint32_t random)
{
    if (waiting.empty())
        for (size_t number = 0; number < Names(call).size(); ++number)
            waiting.push_back(number);
    const size_t place = random % waiting.size();
    const uint32_t number = waiting[place];
    waiting.erase(place);
    return number;
}

Json LeagueTable(const Call& call, const Json& leagueInfo)
{
    const Json& league = Find(call.Data.Config("LeaguesConfig")["LeagueDescriptions"], "Id", leagueInfo["LeagueId"]);
    const int order = league["Order"];
    const int season = leagueInfo["VersionInfo"]["Version"].get<int>() * 1000 + order * 100;
    Engine::Random random(static_cast<uint64_t>(season));
    // The silver of the rivals grows over the season.
    const auto begin = leagueInfo["VersionInfo"]["Timestamp"].get<double>();
    const auto end = leagueInfo["VersionInfo"]["ExpireTimestamp"].get<double>();
    const double passed = std::clamp((static_cast<double>(call.Now) - begin) / (end - begin), 0.0, 1.0);
    Json slots = Json::array();
    slots.push_back({{"Profile", ProfileOf(call)}, {"SoftCount", leagueInfo["SoftCount"]}});
    // The higher the league, the more its people play. Who plays most of them has the highest rating, and is paid as in
    // the room that it opens.
    const Json& ratings = Find(call.Data.Config("LeagueRatingsConfig")["RatingRanges"], "LeagueId", league["Id"]);
    const int lowest = ratings["Min"], highest = ratings["Max"], mostVictories = 12 + 3 * order;
    Json waiting; // Nobody stands in the table twice.
    for (int i = 1; i < league["MaxPlayers"]; ++i) {
        const int victories = random.Between(0, mostVictories);
        const int rating = lowest + (highest - lowest) * victories / mostVictories;
        const Json& room = LastOpen(call.Data.Config("RoomsConfig")["RoomsGame"], "EnterRating", rating);
        const double fromFollowers = room["BuyInSilver"].get<double>() * random.Between(10, 40) / 100;
        const double silver = victories * (room["WinSilver"].get<double>() + fromFollowers);
        Json rival = MakeRival(call, TakeRival(call, waiting, random.Next()), rating);
        const int64_t won = std::min<int64_t>(std::llround(silver * passed), rival["Stat"]["TotalSilverEarned"]);
        slots.push_back({{"Profile", std::move(rival)}, {"SoftCount", won}});
    }
    std::ranges::stable_sort(slots.get_ref<Json::array_t&>(),
                             [](const Json& a, const Json& b) { return a["SoftCount"] > b["SoftCount"]; });
    return slots;
}

int PlaceInLeague(const Call& call, const Json& leagueInfo)
{
    const Json slots = LeagueTable(call, leagueInfo);
    const auto isPlayer = [&](const Json& slot) { return slot["Profile"]["PlayerId"] == call.Player.Id(); };
    return static_cast<int>(std::ranges::find_if(slots, isPlayer) - slots.begin()) + 1;
}

} // namespace LocalServer
