#include <algorithm>

#include "local_server/Boxes.h"
#include "local_server/Events.h"
#include "local_server/Items.h"
#include "local_server/Progress.h"

// These functions answer requests about the wheel of fortune, the calendar, advertisements and their rewards, special
// offers, and the lava event.

namespace LocalServer {
namespace {

constexpr int LAVA_WINS = 8;

constexpr const char* PROMISES = "ForVideo";
constexpr const char* PLACES_OF_PROMISES[] = {"ChestExtraCard", "WinRewardMultipyer", "SoftPostgame", "PveDoubleSoft",
                                              "PveLooseCompensation"};

int64_t SecondsOf(double hours) { return std::llround(hours * 3600); }

// --- The wheel of fortune

Json& Tickets(Call& call)
{
    if (!call.Player.Has("PlayerSharedWheelOfFortuneTickets"))
        call.Player.Put({{"$type", "PlayerSharedWheelOfFortuneTickets"},
                         {"FreeTicket", {{"Type", "Free"}, {"Count", 0}, {"LastGivenTimestamp", 0}}},
                         {"PaidTicket", {{"Type", "Paid"}, {"Count", 0}}}});
    Json& tickets = call.Player.Change("PlayerSharedWheelOfFortuneTickets");
    Json& free = tickets["FreeTicket"];
    if (!IsRunning(call, NextMidnight(free["LastGivenTimestamp"]), DAY)) {
        free["Count"] = call.Data.Config("WheelOfFortuneConfig")["MaxFreeTickets"];
        free["LastGivenTimestamp"] = call.Now;
    }
    return tickets;
}

/// Answers whether the next spin is free. A player who has bought a ticket spins with it, also when the day's free one
/// has come meanwhile.
bool IsFreeSpin(const Json& tickets)
{
    return tickets["FreeTicket"]["Count"] >= 1 && tickets["PaidTicket"]["Count"] < 1;
}

const Json& WheelItems(const Call& call, bool isFree)
{
    const Json& wheel = call.Data.Config("WheelOfFortuneConfig")[isFree ? "FreeSpinner" : "PaidSpinner"];
    const Json& room = call.Player.See("PlayerSharedRooms")["LastUnlockedRoomId"];
    return Find(wheel["ItemsDropTable"], "Room", room)["ItemsDropTable"];
}

Json GetWheel(Call& call)
{
    if (!call.Events)
        return {{"SpinnerType", "None"}, {"Items", Json::array()}};
    const bool isFree = IsFreeSpin(Tickets(call));
    Json items = Json::array();
    for (const Json& row : WheelItems(call, isFree))
        items.push_back({{"EntityId", row["EntityId"]}, {"Count", row["Count"]}});
    return {{"SpinnerType", isFree ? "Free" : "Paid"}, {"Items", items}};
}

Json BuyTicket(Call& call)
{
    if (call.Request["Type"] != "Paid")
        throw Refusal(ErrorType::WheelOfFortuneException, "Free tickets are not for sale");
    Pay(call, "Gold", call.Data.Config("WheelOfFortuneConfig")["PaidSpinner"]["GoldPrice"]);
    Add(Tickets(call)["PaidTicket"]["Count"], 1);
    return {};
}

Json Spin(Call& call)
{
    Json& tickets = Tickets(call);
    const bool isFree = IsFreeSpin(tickets);
    Json& count = tickets[isFree ? "FreeTicket" : "PaidTicket"]["Count"];
    if (count < 1)
        throw Refusal(ErrorType::WheelOfFortuneException, "The player has no ticket");
    Add(count, -1);
    Rows prizes = RowsOf(WheelItems(call, isFree));
    const Json& won = TakeByWeight(call, prizes, "Weight");
    return {{"Reward", Give(call, won["EntityId"], won["Count"])}};
}

// --- The calendar

void RenewCalendar(Call& call)
{
    const bool isNew = !call.Player.Has("PlayerSharedRewardsCalendar");
    if (!isNew) {
        const Json& calendar = call.Player.See("PlayerSharedRewardsCalendar");
        if (calendar["RefreshTimestamp"].is_null() || IsRunning(call, calendar["RefreshTimestamp"], DAY))
            return;
        if (FindOrNull(calendar["Rewards"], "Claimed", false)) {
            // The next day is open, so there is nothing left to wait for.
            call.Player.Change("PlayerSharedRewardsCalendar")["RefreshTimestamp"] = nullptr;
            return;
        }
    }
    Json rewards = call.Data.Config("RewardsCalendarConfig")["Rewards"];
    for (Json& reward : rewards) {
        reward.erase("GoldPrice");
        reward["FreeRewardCount"] = reward.value("FreeRewardCount", 1);
        reward["AdRewardCount"] = reward.value("AdRewardCount", 1);
        reward["Claimed"] = false;
    }
    call.Player.Put({{"$type", "PlayerSharedRewardsCalendar"}, {"Rewards", rewards}, {"RefreshTimestamp", nullptr}});
}

Json& OpenDay(Call& call)
{
    RenewCalendar(call);
    Json& calendar = call.Player.Change("PlayerSharedRewardsCalendar");
    Json* day = FindOrNull(calendar["Rewards"], "Claimed", false);
    if (!day || !calendar["RefreshTimestamp"].is_null())
        throw Refusal(ErrorType::AlreadyGiven, "The reward of this day was taken");
    (*day)["Claimed"] = true;
    calendar["RefreshTimestamp"] = NextMidnight(call.Now);
    return *day;
}

Json ClaimDay(Call& call)
{
    const Json day = OpenDay(call);
    return {{"Reward", Give(call, day["FreeReward"], day["FreeRewardCount"])}};
}

Json BuyDay(Call& call)
{
    const Json day = OpenDay(call);
    Pay(call, "Gold", Find(call.Data.Config("RewardsCalendarConfig")["Rewards"], "Day", day["Day"])["GoldPrice"]);
    return {{"RewardEntity", Give(call, day["AdReward"], day["AdRewardCount"])}};
}

// --- Advertisements

void RenewPlacements(Call& call)
{
    if (!call.Player.Has("PlayerSharedPlacements"))
        call.Player.Put({{"$type", "PlayerSharedPlacements"}, {"Placements", Json::array()}});
    Json& placements = call.Player.Change("PlayerSharedPlacements")["Placements"];
    for (const Json& record : call.Data.Config("AdPlacementsConfig")["PlacementTemplates"]) {
        Json* placement = FindOrNull(placements, "Id", record["Id"]);
        if (!placement) {
            placements.push_back({{"Id", record["Id"]}, {"NextCooldown", 0}});
            placement = &placements.back();
        } else if ((*placement)["NextCooldown"] == 0
                   || IsRunning(call, (*placement)["NextCooldown"], SecondsOf(record.value("CooldownInHours", 24.0)))) {
            continue;
        }
        (*placement)["ShowsLeft"] = record["MaxShows"];
        (*placement)["NextCooldown"] = 0;
    }
}

Json GetPlacements(Call& call)
{
    RenewPlacements(call);
    return {};
}

/// Gives the reward that belongs to a number of watched videos. The answer is null when too few were watched, or when
/// the reward was given.
Json CollectAdReward(Call& call, const Json& record)
{
    Json& line = call.Player.Change("PlayerSharedAdRewardLine");
    Json& item = Find(line["Items"], "TemplateId", record["Id"]);
    if (item["Claimed"] == true || line["AdsViewed"] < record["AdsToUnlock"])
        return {};
    item["Claimed"] = true;
    return Give(call, record["RewardId"]);
}

void RenewAdRewardLine(Call& call)
{
    const Json& rewards = call.Data.Config("AdRewardLineConfig")["RewardItems"];
    if (call.Player.Has("PlayerSharedAdRewardLine")) {
        if (IsRunning(call, call.Player.See("PlayerSharedAdRewardLine")["ExpireTimestamp"], DAY))
            return;
        for (const Json& record : rewards)
            CollectAdReward(call, record); // The day is over, so its rewards come now.
    }
    Json items = Json::array();
    for (const Json& record : rewards)
        items.push_back({{"TemplateId", record["Id"]}, {"Claimed", false}});
    call.Player.Put({{"$type", "PlayerSharedAdRewardLine"},
                     {"Items", items},
                     {"ExpireTimestamp", NextMidnight(call.Now)},
                     {"AdsViewed", 0}});
}

Json ClaimAdReward(Call& call)
{
    RenewAdRewardLine(call);
    const Json& rewards = call.Data.Config("AdRewardLineConfig")["RewardItems"];
    Json reward = CollectAdReward(call, Find(rewards, "Id", call.Request["TemplateId"]));
    if (reward.is_null())
        throw Refusal(ErrorType::AdRewardLineException, "This reward cannot be claimed");
    return {{"Reward", std::move(reward)}};
}

void RenewCinema(Call& call)
{
    const Json& config = call.Data.Config("CinemaConfig");
    const int64_t length = SecondsOf(config["CinemaDurationInHours"]);
    if (call.Player.Has("PlayerSharedCinema")
        && IsRunning(call, call.Player.See("PlayerSharedCinema")["ResetTimestamp"], length))
        return;
    const Json& room = call.Player.See("PlayerSharedRooms")["LastUnlockedRoomId"];
    Json ads = Json::array();
    for (const Json& record : config["Ads"])
        if (record["LastUnlockedRoom"] == room)
            ads.push_back({{"Order", record["Order"]},
                           {"CanClaim", record["Order"] == 0},
                           {"EntityId", record["EntityId"]},
                           {"Count", record["Count"]}});
    call.Player.Put(
        {{"$type", "PlayerSharedCinema"}, {"ResetTimestamp", call.Now + length}, {"Order", 0}, {"Ads", ads}});
}

Json CheckCinema(Call& call)
{
    RenewCinema(call);
    call.Player.Change("PlayerSharedCinema");
    return {};
}

// --- Offers

Json MakeOffer(const Call& call, const std::string& group)
{
    const Json& record = Find(call.Data.Config("SpecialOfferGroupConfig")["GroupTemplate"], "Id", group);
    Json rewards = Json::array();
    for (const Json& offer : record["SpecialOffers"])
        rewards.push_back({offer["Tier"], *call.Data.FindTemplate(offer["SpecialOfferItemId"]).Record});
    const double hours = record["DurationHrs"];
    return {{"Id", group},
            {"ExpireTimestamp", call.Now + SecondsOf(hours)},
            {"CreatedTimestamp", call.Now},
            {"DurationHrs", hours},
            {"SeasonNumber", 1},
            {"Rewards", rewards},
            {"SuggestedTier", 1}};
}

/// Starts and ends offers. Each runs for its time and comes back after its pause, up to its greatest number of times.
void RenewOffers(Call& call)
{
    const char* component = "PlayerSharedSpecialOffers";
    const Json known = call.Player.Has(component) ? call.Player.See(component)["Running"] : Json::array();
    Json running = known;
    std::erase_if(running.get_ref<Json::array_t&>(), [&](const Json& offer) {
        return !IsRunning(call, offer["ExpireTimestamp"], SecondsOf(offer["DurationHrs"]));
    });
    for (const char* group : {"offer_start", "offer_legendary"}) {
        const Json& record = Find(call.Data.Config("SpecialOfferGroupConfig")["GroupTemplate"], "Id", group);
        Json& shown = call.Player.Notes()["Offers"][group];
        if (shown.is_null())
            shown = {{"Times", 0}, {"PauseEnd", 0}};
        const int64_t pause = SecondsOf(record["CooldownInHours"]);
        if (FindOrNull(running, "Id", group) || shown["Times"] >= record["MaxForLT"]
            || IsRunning(call, shown["PauseEnd"], SecondsOf(record["DurationHrs"]) + pause))
            continue;
        running.push_back(MakeOffer(call, group));
        Add(shown["Times"], 1);
        shown["PauseEnd"] = running.back()["ExpireTimestamp"].get<int64_t>() + pause;
    }
    if (call.Player.Has(component)) {
        if (running == known)
            return;
        Json& offers = call.Player.Change(component);
        offers["Running"] = running;
        if (!running.empty())
            offers["LastOfferId"] = running.back()["Id"]; // This id is always one of the running offers.
        return;
    }
    call.Player.Put({{"$type", component},
                     {"Running", running},
                     {"LastOfferId", "offer_start"},
                     {"PlayerTier", 1},
                     {"TierLetters", "AAAA"},
                     {"PlayerSegment", {{"R", "A"}, {"F", "A"}, {"M", "A"}, {"P", "A"}}},
                     {"RecommendedSeasonPassInAppType", "Premium"}});
}

} // namespace

void PromiseForVideo(Call& call, const char* place, Json what)
{
    call.Player.Notes()[PROMISES][place] = std::move(what);
}

Json& ChangeOffers(Call& call)
{
    RenewOffers(call);
    return call.Player.Change("PlayerSharedSpecialOffers");
}

void StartOffer(Call& call, const std::string& group)
{
    const Json offer = MakeOffer(call, group);
    Json& offers = ChangeOffers(call);
    Json running = Json::array({offer});
    for (const Json& other : offers["Running"])
        if (other["Id"] != group)
            running.push_back(other);
    offers["Running"] = running;
    offers["LastOfferId"] = group;
}

namespace {

/// Starts the offers of which each player sees one of each kind.
void StartOneTimeOffers(Call& call)
{
    if (!call.Player.Notes()["OneTimeOffer"].is_null())
        return;
    call.Player.Notes()["OneTimeOffer"] = "offer_once";
    const Json& offer = call.Data.Config("OneTimeAdOffersConfig")["Offers"][0];
    call.Player.Put({{"$type", "PlayerSharedOneTimeAdOffers"},
                     {"CurrentOffer",
                      {{"AdOfferId", offer["AdOfferId"]},
                       {"Reward", offer["EntityId"]},
                       {"Count", offer["Count"]},
                       {"GoldPrice", offer["GoldPrice"]}}}});
}

/// Gives the offer once, as it was seen when it was asked for.
Json TakeOneTimeOffer(Call& call)
{
    Json& offer = call.Player.Notes()["OneTimeOffer"];
    if (!offer.is_string() || offer == "")
        return {{"OneTimeOffer", nullptr}};
    const std::string group = std::exchange(offer, "");
    return {{"OneTimeOffer", {{"OfferEntity", MakeOffer(call, group)}, {"SuggestedTier", 1}}}};
}

Json UpdateOffers(Call& call)
{
    ChangeOffers(call);
    return {};
}

const Json& AdOffer(const Call& call)
{
    static const Json NONE;
    const char* component = "PlayerSharedOneTimeAdOffers";
    return call.Player.Has(component) ? call.Player.See(component)["CurrentOffer"] : NONE;
}

Json DiscardAdOffer(Call& call)
{
    call.Player.Put({{"$type", "PlayerSharedOneTimeAdOffers"}, {"CurrentOffer", nullptr}});
    return {};
}

Json BuyAdOffer(Call& call)
{
    const Json offer = AdOffer(call);
    if (offer.is_null())
        throw Refusal(ErrorType::PurchaseException, "There is no offer");
    Pay(call, "Gold", offer["GoldPrice"]);
    DiscardAdOffer(call);
    return {{"OfferEntity", Give(call, offer["Reward"], offer["Count"])}};
}

/// Pays silver, and points of the season pass.
Json PayPromise(Call& call, const Json& promise, double factor = 1.0)
{
    Earn(call, "Silver", std::llround(promise["Silver"].get<double>() * factor));
    AddRewardPoints(call, promise.value("RewardPoints", 0));
    return {};
}

/// Gives by how much a victory's silver grows with the factor that the player has stopped at.
double ChosenFactor(const Call& call)
{
    const Json payload = Json::parse(call.Request["Payload"].get<std::string>(), nullptr, /*allow_exceptions=*/false);
    const Json* chosen = payload.is_object()
        ? FindOrNull(call.Data.Config("AdWinMultiplyersConfig")["AllowedMultiplyers"], "Id",
                     payload.value("MultiplyerId", Json()))
        : nullptr;
    if (!chosen)
        throw Refusal(ErrorType::AdHandlingException, "There is no such factor");
    return (*chosen)["Miltiplyer"].get<double>() - 1.0;
}

/// Gives the reward for the advertisement of a place, which is mostly the one in its record.
Json GiveForAdvertisement(Call& call, const Json& record)
{
    const Json& place = record["Id"];
    if (std::ranges::find(PLACES_OF_PROMISES, place) != std::end(PLACES_OF_PROMISES)) {
        const Json promise = std::exchange(call.Player.Notes()[PROMISES][place.get<std::string>()], nullptr);
        if (promise.is_null())
            throw Refusal(ErrorType::AdHandlingException, "There is nothing to add to");
        if (place == "ChestExtraCard")
            return Give(call, DrawExtraCard(call, *call.Data.FindTemplate(promise).Record));
        return PayPromise(call, promise, place == "WinRewardMultipyer" ? ChosenFactor(call) : 1.0);
    }
    if (place == "AdFreeSpin") {
        Add(Tickets(call)["FreeTicket"]["Count"], 1);
        return {};
    }
    if (place == "Calendar") {
        const Json day = OpenDay(call);
        return Give(call, day["AdReward"], day["AdRewardCount"]);
    }
    if (place == "Cinema") {
        Json& cinema = call.Player.Change("PlayerSharedCinema");
        const Json ad = Find(cinema["Ads"], "Order", cinema["Order"]);
        Add(cinema["Order"], 1);
        return Give(call, ad["EntityId"], ad["Count"]);
    }
    if (place == "OneTimeOffer" && !AdOffer(call).is_null()) {
        const Json offer = AdOffer(call);
        DiscardAdOffer(call);
        return Give(call, offer["Reward"], offer["Count"]);
    }
    if (place == "Consumable") {
        const Json next = call.Player.See("PlayerSharedConsumables").value("NextAdConsumable", Json());
        const Json& boosters = call.Data.Config("ConsumableBoostersConfig")["ConsumableTemplates"];
        return next.is_null() ? Json() : Give(call, Find(boosters, "ConsumableType", next)["Id"]);
    }
    if (place == "AdMMChest")
        return Give(call, call.Data.Config("MainMenuChestsConfig")["ChestGroupId"]);
    if (place == "SkipWinChestTimer") {
        HurryWinChest(call);
        return {};
    }
    const std::string reward = record.value("RewardEntityId", "");
    return reward.empty() ? Json() : Give(call, reward, record["RewardCount"]);
}

/// Counts an advertisement that the player has watched, and rewards it.
Json ViewAdvertisement(Call& call)
{
    RenewPlacements(call);
    const Json& record =
        Find(call.Data.Config("AdPlacementsConfig")["PlacementTemplates"], "Id", call.Request["Placement"]);
    Json& placement = Find(call.Player.Change("PlayerSharedPlacements")["Placements"], "Id", record["Id"]);
    if (placement["ShowsLeft"] < 1)
        throw Refusal(ErrorType::AdHandlingException, "This was shown often enough");
    Add(placement["ShowsLeft"], -1);
    if (placement["ShowsLeft"] == 0)
        placement["NextCooldown"] = call.Now + SecondsOf(record.value("CooldownInHours", 24.0));
    if (call.Player.Has("PlayerSharedAdRewardLine"))
        Add(call.Player.Change("PlayerSharedAdRewardLine")["AdsViewed"], 1);
    return {{"PlacementId", record["Id"]},
            {"EntityId", record.value("RewardEntityId", "")},
            {"Reward", GiveForAdvertisement(call, record)}};
}

// --- Events

void RenewLavaEvent(Call& call, const char* state)
{
    const Json& config = call.Data.Config("LavaEventConfig");
    const Json stage{{"GameOrder", 0}, {"Players", config["PlayerCount"]}};
    call.Player.Put({{"$type", "PlayerSharedLavaEvent"},
                     {"EndTimestamp", NextMidnight(call.Now)},
                     {"CurrentStage", stage},
                     {"PreviousStage", stage},
                     {"MaxGames", LAVA_WINS},
                     {"TotalGoldReward", config["GoldReward"]},
                     {"State", state}});
}

Json StartLavaEvent(Call& call)
{
    const char* event = "PlayerSharedLavaEvent";
    if (call.Player.Has(event) && call.Player.See(event)["State"] != "NotStarted")
        throw Refusal(ErrorType::AlreadyGiven, "The player has joined this event");
    RenewLavaEvent(call, "Started");
    return {};
}

Json ReportEvent(Call& call)
{
    const Json& record =
        Find(call.Data.Config("RewardableEventsConfig")["RewardableEvents"], "EventId", call.Request["EventId"]);
    if (!call.Player.Has("PlayerSharedRewardableEvents"))
        call.Player.Put({{"$type", "PlayerSharedRewardableEvents"}, {"Events", Json::array()}});
    Json& events = call.Player.Change("PlayerSharedRewardableEvents")["Events"];
    if (!FindOrNull(events, "EventId", record["EventId"]))
        events.push_back({{"EventId", record["EventId"]}, {"Rewards", record["Rewards"]}, {"RewardGiven", false}});
    return {};
}

Json RewardEvent(Call& call)
{
    Json* event = call.Player.Has("PlayerSharedRewardableEvents")
        ? FindOrNull(call.Player.Change("PlayerSharedRewardableEvents")["Events"], "EventId", call.Request["EventId"])
        : nullptr;
    if (!event || (*event)["RewardGiven"] == true)
        throw Refusal(ErrorType::AlreadyGiven, "This event has no reward for the player");
    (*event)["RewardGiven"] = true;
    Json rewards = Json::array();
    for (const Json& item : Json((*event)["Rewards"]))
        rewards.push_back(Give(call, item["EntityId"], item["Count"]));
    return {{"Rewards", rewards}};
}

/// Gives every player the treasury, with its rewards for right away, as nobody can buy it here.
void RenewDonation(Call& call)
{
    const int64_t length = call.Data.Config("DonateDailyConfig")["DaysLength"].get<int64_t>() * DAY;
    if (call.Player.Has("PlayerSharedDonateDaily")
        && IsRunning(call, call.Player.See("PlayerSharedDonateDaily").value("EndTimestamp", int64_t{0}), length)) {
        Json& next = call.Player.Change("PlayerSharedDonateDaily")["NextRewardTimestamp"];
        if (!next.is_null() && !IsRunning(call, next, DAY))
            next = nullptr;
        return;
    }
    call.Player.Put(
        {{"$type", "PlayerSharedDonateDaily"}, {"EndTimestamp", call.Now + length}, {"NextRewardTimestamp", nullptr}});
    const Json& instant = call.Data.Config("DonateDailyConfig")["InstantReward"];
    Earn(call, "Gold", instant["Gold"]);
    Give(call, instant["RewardTemplate"]);
}

Json ClaimDonation(Call& call)
{
    if (!call.Player.Has("PlayerSharedDonateDaily")
        || call.Player.See("PlayerSharedDonateDaily").value("EndTimestamp", int64_t{0}) <= call.Now)
        throw Refusal(ErrorType::DonateDailyNotUnlocked, "The player has no subscription");
    Json& next = call.Player.Change("PlayerSharedDonateDaily")["NextRewardTimestamp"];
    if (!next.is_null() && next > call.Now)
        throw Refusal(ErrorType::DonateDailyRewardNotAvailable, "The gold of this day was taken");
    next = NextMidnight(call.Now);
    Earn(call, "Gold", call.Data.Config("DonateDailyConfig")["DailyGoldReward"]);
    return {};
}

Json StartTest(Call& call)
{
    if (!call.Player.Has("PlayerSharedABTests"))
        call.Player.Put({{"$type", "PlayerSharedABTests"}, {"TestsHistory", Json::array()}});
    Json& tests = call.Player.Change("PlayerSharedABTests");
    tests["CurrentTest"] = call.Request["TestName"];
    tests["TestsHistory"].push_back(call.Request["TestName"]);
    return {};
}

Json StopTest(Call& call)
{
    if (call.Player.Has("PlayerSharedABTests"))
        call.Player.Change("PlayerSharedABTests")["CurrentTest"] = nullptr;
    return {};
}

} // namespace

void RenewEvents(Call& call)
{
    Tickets(call);
    RenewCalendar(call);
    RenewPlacements(call);
    RenewAdRewardLine(call);
    RenewCinema(call);
    RenewOffers(call);
    StartOneTimeOffers(call);
    RenewDonation(call);
    if (!call.Player.Has("PlayerSharedLavaEvent")
        || !IsRunning(call, call.Player.See("PlayerSharedLavaEvent")["EndTimestamp"], DAY))
        RenewLavaEvent(call, "NotStarted");
}

void PlayLavaEvent(Call& call, bool isWon)
{
    if (!call.Player.Has("PlayerSharedLavaEvent") || call.Player.See("PlayerSharedLavaEvent")["State"] != "Started")
        return;
    Json& event = call.Player.Change("PlayerSharedLavaEvent");
    event["PreviousStage"] = event["CurrentStage"];
    if (!isWon) {
        event["State"] = "Loose";
        return;
    }
    Json& stage = event["CurrentStage"];
    const Json& churns = call.Data.Config("LavaEventConfig")["PlayerChurns"][0]["Churns"];
    Add(stage["GameOrder"], 1);
    const Json& churn = Find(churns, "WinCount", stage["GameOrder"]);
    stage["Players"] = std::max(stage["Players"].get<int>() - call.Draw(churn["MinChurn"], churn["MaxChurn"]), 1);
    if (stage["GameOrder"] < event["MaxGames"])
        return;
    event["State"] = "Win";
    event["PlayerReward"] = event["TotalGoldReward"].get<int>() / stage["Players"].get<int>();
    Earn(call, "Gold", event["PlayerReward"]);
}

Answers EventAnswers()
{
    return {
        {"GetSpinnerItemsRequest", &GetWheel},
        {"BuySpinnerTicketRequest", &BuyTicket},
        {"SpinSpinnerRequest", &Spin},
        {"RefreshCalendarRequest",
         [](Call& call) {
             RenewCalendar(call);
             call.Player.Change("PlayerSharedRewardsCalendar");
             return Json();
         }},
        {"ClaimFreeCalendarRewardRequest", &ClaimDay},
        {"BuyAdCalendarRewardRequest", &BuyDay},
        {"GetActualPlacementsRequest", &GetPlacements},
        {"OnAdPlacementViewedRequest", &ViewAdvertisement},
        {"ClaimAdRewardLineItemRequest", &ClaimAdReward},
        {"CheckCinemaRequest", &CheckCinema},
        {"SetCinemaViewIntentRequest", [](Call&) { return Json(); }},
        {"GetCurrentOneTimeOfferRequest", &TakeOneTimeOffer},
        {"UpdateSpecialOffersRequest", &UpdateOffers},
        {"DiscardOneTimeAdOfferRequest", &DiscardAdOffer},
        {"BuyAdOneTimeOfferRequest", &BuyAdOffer},
        {"StartLavaEventRequest", &StartLavaEvent},
        {"OnRewardableEventRequest", &ReportEvent},
        {"GetEventRewardRequest", &RewardEvent},
        {"ClaimDonateDailyRewardRequest", &ClaimDonation},
        {"StartABTestRequest", &StartTest},
        {"StopCurrentABTestRequest", &StopTest},
    };
}

} // namespace LocalServer
