#include <algorithm>
#include <utility>

#include "local_server/Events.h"
#include "local_server/Items.h"
#include "local_server/Progress.h"

// These functions answer the developers' console.

namespace LocalServer {
namespace {

constexpr int64_t TICKS_PER_SECOND = 10'000'000;

/// Adds to a currency, which never falls below 0.
void Change(Call& call, const char* component, const char* member, const Json& amount)
{
    Json& value = call.Player.Change(component)[member];
    value = std::max<int64_t>(value.get<int64_t>() + amount.get<int64_t>(), 0);
}

/// Ends the time of a component, so that a new one takes its place.
template <void Renew(Call&)>
Json Restart(Call& call, const char* component, const char* expiry)
{
    if (call.Player.Has(component))
        call.Player.Change(component)[expiry] = 1;
    Renew(call);
    return {};
}

Json UpgradeAll(Call& call)
{
    const Json& type = call.Request["Type"];
    for (Json& item : call.Player.Change("PlayerSharedInventory")["Arsenal"]) {
        if (type != "all" && (item["Type"] == "Ball") != (type == "ball"))
            continue;
        for (const Json& level : (*call.Data.FindTemplate(item["TemplateId"]).Record)["LevelParams"])
            item["Level"] = std::max(item["Level"].get<int>(), level["Level"].get<int>());
    }
    UpdateWorth(call);
    return {};
}

Json ExpireQuests(Call& call)
{
    for (Json& quest : call.Player.Change("PlayerSharedQuests")["Quests"])
        if (quest["DurationType"] == call.Request["QuestDurationType"]
            && quest["QuestType"] == call.Request["QuestType"])
            quest["ExpireTimestamp"] = 1;
    RenewProgress(call);
    return {};
}

Json SetLeague(Call& call)
{
    Find(call.Data.Config("LeaguesConfig")["LeagueDescriptions"], "Id", call.Request["LeagueId"]);
    call.Player.Change("PlayerSharedLeagues")["CurrentLeagueInfo"]["LeagueId"] = call.Request["LeagueId"];
    return {};
}

Json RemoveSponsor(Call& call)
{
    for (Json& level : call.Player.Change("PlayerSharedFameInfo")["Progress"])
        level["SelectedSponsor"] = nullptr;
    return {};
}

Json SetBooster(Call& call)
{
    const Json booster = Give(call, "booster_win_on_loose");
    Json& consumables = call.Player.Change("PlayerSharedConsumables")["Consumables"];
    Find(consumables, "Type", booster["ConsumableType"])["Count"] = call.Request["Count"];
    return {};
}

Json SetSegment(Call& call)
{
    Json segment;
    std::string letters;
    for (const auto& [letter, tier] :
         {std::pair("R", "RecencyTier"), {"F", "FrequencyTier"}, {"M", "MonetizeTier"}, {"P", "PTier"}}) {
        segment[letter] = call.Request[tier];
        letters += call.Request[tier].get<std::string>();
    }
    Json& offers = ChangeOffers(call);
    offers["PlayerSegment"] = segment;
    offers["TierLetters"] = letters;
    return {{"UserSegment", {{"FRMIndex", letters}}}};
}

/// Makes up a career that the player could have had.
Json RandomizeProfile(Call& call)
{
    Json& stat = call.Player.Change("PlayerSharedStat");
    Json& lifetime = stat["ShortStat"];
    const int matches = call.Draw(10, 1000);
    const int wins = call.Draw(1, matches);
    lifetime["TotalMatches"] = matches;
    lifetime["TotalWins"] = wins;
    lifetime["WinRate"] = static_cast<double>(wins) / matches;
    lifetime["LongestWinStreak"] = call.Draw(1, wins);
    lifetime["IdealMatches"] = call.Draw(0, wins);
    lifetime["TotalStrikes"] = call.Draw(0, 3 * matches);
    lifetime["TotalSpares"] = call.Draw(0, 3 * matches);
    lifetime["DownedPins"] = call.Draw(10, 30) * matches;
    stat["TotalSplits"] = call.Draw(0, matches);
    return {};
}

/// Puts the server's clock forward.
Json WarpTime(Call& call)
{
    const Json& ticks = call.Request["WarpTimeSpan"];
    const int64_t seconds = ticks.is_null() ? 0 : ticks.get<int64_t>() / TICKS_PER_SECOND;
    call.TimeWarp += seconds;
    return {{"CurrentTimeUTC", call.Now + seconds}};
}

Json ResetTime(Call& call)
{
    const int64_t now = call.Now - std::exchange(call.TimeWarp, 0);
    return {{"CurrentTimeUTC", now}};
}

} // namespace

Answers CheatAnswers()
{
    return {
        {"WarpTimeRequest", &WarpTime},
        {"ResetWarpTimeRequest", &ResetTime},
        {"CheatSilverRequest",
         [](Call& call) {
             Change(call, "PlayerSharedWallet", "Silver", call.Request["AddSilver"]);
             return Json();
         }},
        {"CheatGoldRequest",
         [](Call& call) {
             Change(call, "PlayerSharedWallet", "Gold", call.Request["AddGold"]);
             return Json();
         }},
        {"CheatRatingRequest",
         [](Call& call) {
             Change(call, "PlayerSharedInfo", "Rating", call.Request["AddRating"]);
             return Json();
         }},
        {"CheatFamePointsRequest",
         [](Call& call) {
             Add(call.Player.Change("PlayerSharedStat")["TotalFamePoint"], call.Request["AddFamePoints"]);
             return Json();
         }},
        {"CheatFollowersRequest",
         [](Call& call) {
             AddFollowers(call, call.Request["AddFollowers"]);
             return Json();
         }},
        {"CheatRewardPointsRequest",
         [](Call& call) {
             AddRewardPoints(call, call.Request["AddRewardPoints"]);
             return Json();
         }},
        {"CheatPaidSeasonPassRequest",
         [](Call& call) {
             call.Player.Change("PlayerSharedRewardLine")["CurrentSeason"]["PaidRewardLineUnlocked"] = true;
             return Json();
         }},
        {"CheatAdsDisabledRequest",
         [](Call& call) {
             call.Player.Change("PlayerSharedInfo")["AdsDisabled"] = call.Request["AdsDisabled"];
             return Json();
         }},
        {"CheatDateOfJoinRequest",
         [](Call& call) {
             call.Player.Change("PlayerSharedStat")["DateOfJoin"] = call.Request["Timestamp"];
             return Json{{"Timestamp", call.Request["Timestamp"]}};
         }},
        {"AddLeagueSoftCheatRequest",
         [](Call& call) {
             AddLeagueSilver(call, call.Request["SoftCount"]);
             return Json();
         }},
        {"CheatWinChestRequest",
         [](Call& call) {
             const int room = call.Request["RoomId"];
             const int lastRoom = call.Player.See("PlayerSharedRooms")["LastUnlockedRoomId"];
             return Json{{"WinChest", AddWinChest(call, "Common", room > 0 ? room : lastRoom)}};
         }},
        {"CheatFullUpgradeRequest", &UpgradeAll},
        {"CheatQuestsExpireRequest", &ExpireQuests},
        {"SetLeagueCheatRequest", &SetLeague},
        {"RemoveSponsorCheatRequest", &RemoveSponsor},
        {"CheatWinOnLooseConsumableRequest", &SetBooster},
        {"CheatRefreshCinemaRequest",
         [](Call& call) { return Restart<RenewEvents>(call, "PlayerSharedCinema", "ResetTimestamp"); }},
        {"CheatResetLavaEventRequest",
         [](Call& call) { return Restart<RenewEvents>(call, "PlayerSharedLavaEvent", "EndTimestamp"); }},
        {"CheatCalendarNextDayRequest",
         [](Call& call) { return Restart<RenewEvents>(call, "PlayerSharedRewardsCalendar", "RefreshTimestamp"); }},
        {"CheatSkipFreeSpinTimerRequest",
         [](Call& call) {
             if (call.Player.Has("PlayerSharedWheelOfFortuneTickets"))
                 call.Player.Change("PlayerSharedWheelOfFortuneTickets")["FreeTicket"]["LastGivenTimestamp"] = 0;
             RenewEvents(call);
             return Json();
         }},
        {"CheatResetAdPlacementsRequest",
         [](Call& call) {
             if (call.Player.Has("PlayerSharedPlacements"))
                 call.Player.Change("PlayerSharedPlacements")["Placements"].clear();
             RenewEvents(call);
             return Json();
         }},
        {"CheatDonateDailyDaySkipRequest",
         [](Call& call) {
             if (call.Player.Has("PlayerSharedDonateDaily"))
                 call.Player.Change("PlayerSharedDonateDaily")["NextRewardTimestamp"] = nullptr;
             return Json();
         }},
        {"CheatRecommendationsTimerRequest",
         [](Call& call) {
             return Restart<RenewRecommendations>(call, "PlayerSharedRecommendations", "ExpireTimestamp");
         }},
        {"CheatRewardLineSeasonRequest",
         [](Call& call) {
             StartSeason(call,
                         Find(call.Data.Config("SeasonsConfig")["SeasonTemplates"], "Id", call.Request["SeasonId"]));
             return Json();
         }},
        {"CheatOfferRequest",
         [](Call& call) {
             StartOffer(call, call.Request["OfferId"]);
             return Json();
         }},
        {"CheatSpecialOffersTierRequest", &SetSegment},
        {"CheatRandomizeProfileRequest", &RandomizeProfile},
        {"CheatGlobalGameOrderRequest",
         [](Call& call) {
             call.Player.Change("PlayerSharedStat")["ShortStat"]["TotalMatches"] = call.Request["GameOrder"];
             return Json();
         }},
        {"CheatNextAdConsumableRequest",
         [](Call& call) {
             if (!call.Player.Has("PlayerSharedConsumables"))
                 call.Player.Put({{"$type", "PlayerSharedConsumables"}, {"Consumables", Json::array()}});
             call.Player.Change("PlayerSharedConsumables")["NextAdConsumable"] = call.Request["ConsumableType"];
             return Json();
         }},
        {"CheatAfterBuyOfferRequest",
         [](Call& call) {
             StartOffer(call, "offer_legendary");
             return Json();
         }},
        // This ends the days without an offer, so that the next sign-in brings one.
        {"CheatLastOfferTimerRequest",
         [](Call& call) {
             call.Player.Notes()["OneTimeOffer"] = nullptr;
             return Json();
         }},
        // The server counts no matches by room, so there is nothing to change.
        {"CheatRoomGameOrderRequest", [](Call&) { return Json(); }},
    };
}

} // namespace LocalServer
