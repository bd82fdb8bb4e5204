#include "local_server/Rivals.h"

#include <algorithm>
#include <cmath>

#include "local_server/Items.h"

namespace LocalServer {
namespace {

constexpr int AVATARS = 12;

Json LeveledItems(const Json& ids, const Json& levelOf, const char* idName)
{
    Json items = Json::array();
    for (const Json& id : ids)
        items.push_back({{idName, id}, {"Level", Find(levelOf, "TemplateId", id)["Level"]}});
    return items;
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
        {"CurrentLeagueId",
         call.Player.Has("PlayerSharedLeagues")
             ? call.Player.See("PlayerSharedLeagues")["CurrentLeagueInfo"]["LeagueId"]
             : Json()}};
}

Json MakeRival(const Call& call, uint32_t number, int rating)
{
    std::mt19937 random(number);
    const auto draw = [&](int first, int last) { return std::uniform_int_distribution(first, last)(random); };
    const Json& nicks = call.Data.Config("ReplayGameOptions")["FallbackReplays"]["Bots"];
    Json balls = Json::array();
    Json rack = Json::array();
    for (const char* kind : {"power", "trajectory", "spin"})
        for (int n = 1; n <= 2; ++n) {
            const std::string id = std::string(kind) + "_" + std::to_string(n);
            balls.push_back({{"BallTemplateId", id}, {"Level", draw(1, 5)}});
            rack.push_back(id);
        }
    Json gear = Json::array();
    for (const char* kind : {"gloves", "shoes", "character", "medallions", "workout", "glasses"})
        gear.push_back({{"TemplateId", std::string(kind) + "_1"}, {"Level", draw(1, 5)}});
    const int matches = draw(20, 300);
    const int wins = matches * draw(35, 65) / 100;
    // Nobody meets their own face: it counts as the last one.
    std::string avatar = "avatar_" + std::to_string(draw(1, AVATARS - 1));
    if (call.Player.State()["Notes"].value("Avatar", "avatar_1") == avatar)
        avatar = "avatar_" + std::to_string(AVATARS);
    return {{"PlayerId", "rival" + std::to_string(number)},
            {"Nick", nicks[static_cast<size_t>(draw(0, static_cast<int>(nicks.size()) - 1))]["Nick"]},
            {"Rating", rating},
            {"Rackspot", {{"BallsState", balls}, {"InitialBallsState", rack}}},
            {"Avatar", avatar},
            {"EquipRate", draw(100, 900)},
            {"Stat",
             {{"TotalMatches", matches},
              {"TotalWins", wins},
              {"WinRate", static_cast<double>(wins) / matches},
              {"TotalStrikes", matches * 2},
              {"TotalSpares", matches},
              {"DownedPins", matches * 25},
              {"LongestWinStreak", draw(2, 9)},
              {"Followers", draw(50, 5000)}}},
            {"Inventory", {{"InventoryState", gear}}},
            {"Charisma", draw(1, 20)},
            {"CurrentLeagueId", "league_1"}};
}

Json LeagueTable(const Call& call, const Json& leagueInfo)
{
    const Json& league = Find(call.Data.Config("LeaguesConfig")["LeagueDescriptions"], "Id", leagueInfo["LeagueId"]);
    const int order = league["Order"];
    const int season = leagueInfo["VersionInfo"]["Version"].get<int>() * 1000 + order * 100;
    std::mt19937 random(static_cast<uint32_t>(season));
    // What they win in all grows over the season.
    const auto begin = leagueInfo["VersionInfo"]["Timestamp"].get<double>();
    const auto end = leagueInfo["VersionInfo"]["ExpireTimestamp"].get<double>();
    const double passed = std::clamp((static_cast<double>(call.Now) - begin) / (end - begin), 0.0, 1.0);
    Json slots = Json::array();
    slots.push_back({{"Profile", ProfileOf(call)}, {"SoftCount", leagueInfo["SoftCount"]}});
    for (int i = 1; i < league["MaxPlayers"]; ++i)
        slots.push_back({{"Profile", MakeRival(call, static_cast<uint32_t>(season + i), order * 100)},
                         {"SoftCount", std::llround(std::uniform_int_distribution(0, order * 5000)(random) * passed)}});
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
