#include <algorithm>
#include <cmath>
#include <set>

#include "local_server/Boxes.h"
#include "local_server/Items.h"
#include "local_server/Progress.h"
#include "model/chests/ChestMessages.h"

// These functions answer requests about the arsenal, the chests and the shop.

namespace LocalServer {
namespace {

/// Refuses a choice of items that nobody can hold: a rack's places are for different balls, and nobody wears two things
/// of a kind.
void CheckPreset(const Json& inventory, const Json& preset, bool isRack)
{
    std::set<Json> taken;
    for (const Json& id : preset["Entities"]) {
        const Json* item = FindOrNull(inventory["Arsenal"], "TemplateId", id);
        if (!item)
            throw Refusal(ErrorType::PresetIsInvalid, "The player does not own " + id.dump());
        const Json& type = (*item)["Type"];
        if (isRack != (type == "Ball") || !taken.insert(isRack ? id : type).second)
            throw Refusal(ErrorType::PresetIsInvalid, "There is no place for " + id.dump());
    }
    if (isRack && taken.size() != inventory["Rackspot"]["Entities"].size())
        throw Refusal(ErrorType::PresetIsInvalid, "The rack has other places");
}

Json SetPresets(Call& call)
{
    if (call.Request["Command"] == "Set") {
        Json& inventory = call.Player.Change("PlayerSharedInventory");
        for (const Json& preset : call.Request["Presets"])
            CheckPreset(inventory, preset, /*isRack=*/false);
        if (call.Request["ActivePreset"] < 0 || call.Request["ActivePreset"] >= call.Request["Presets"].size())
            throw Refusal(ErrorType::PresetNotFound, "There is no such preset");
        inventory["Presets"] = call.Request["Presets"];
        inventory["ActivePreset"] = call.Request["ActivePreset"];
        UpdateWorth(call);
    }
    const Json& inventory = call.Player.See("PlayerSharedInventory");
    return {{"Preset", inventory["Presets"]},
            {"ActivePreset", inventory["ActivePreset"]},
            {"EquipRate", inventory["EquipRate"]}};
}

Json SetRackspot(Call& call)
{
    if (call.Request["Command"] == "Set") {
        Json& inventory = call.Player.Change("PlayerSharedInventory");
        CheckPreset(inventory, call.Request["Preset"], /*isRack=*/true);
        inventory["Rackspot"] = call.Request["Preset"];
        UpdateWorth(call);
    }
    const Json& inventory = call.Player.See("PlayerSharedInventory");
    return {{"Preset", inventory["Rackspot"]}, {"EquipRate", inventory["EquipRate"]}};
}

/// Pays what a record asks for in silver, in gold or in both. Nothing is free because its price was forgotten.
void PayPrice(Call& call, const Json& record, const char* silver, const char* gold, int count = 1)
{
    if (!record.contains(silver) && !record.contains(gold))
        throw std::runtime_error(std::string(silver) + " or " + gold + " is missing in " + record.dump());
    Pay(call, "Silver", record.value(silver, int64_t{0}) * count);
    Pay(call, "Gold", record.value(gold, int64_t{0}) * count);
}

Json Upgrade(Call& call)
{
    Json& arsenal = call.Player.Change("PlayerSharedInventory")["Arsenal"];
    Json* item = FindOrNull(arsenal, "TemplateId", call.Request["EntityId"]);
    if (!item)
        throw Refusal(ErrorType::EntityNotFound, "The player does not own this");
    const Json& record = *call.Data.FindTemplate(call.Request["EntityId"]).Record;
    const Json* next = FindOrNull(record["LevelParams"], "Level", (*item)["Level"].get<int>() + 1);
    if (!next)
        throw Refusal(ErrorType::FullyUpgraded, "This is the last level");
    const int cards = (*next)["UpgradeCards"];
    if ((*item)["CardsCount"] < cards)
        throw Refusal(ErrorType::NotEnoughUpgradeCards, "Not enough cards");
    Add((*item)["CardsCount"], -cards);
    Add((*item)["Level"], 1);
    Json upgraded = *item;
    PayPrice(call, *next, "UpgradeSilver", "UpgradeGold");
    Count(call, "UpgradesDone", 1);
    UpdateWorth(call);
    const Json& wallet = call.Player.See("PlayerSharedWallet");
    return {{"Gold", wallet["Gold"]}, {"Silver", wallet["Silver"]}, {"Entity", std::move(upgraded)}};
}

/// Finds the row of the shop that sells the template, wherever it stands. The answer is null when it is not for sale to
/// players who have reached this room.
const Json* FindOffer(const Json& section, const Json& templateId, const Json& reachedRoom)
{
    if (section.is_object() && section.value("RoomTypeId", 0) > reachedRoom)
        return nullptr;
    if (section.is_object() && section.value("TemplateId", Json()) == templateId && !section.contains("AppStoreId"))
        return &section;
    if (section.is_structured())
        for (const Json& part : section)
            if (const Json* found = FindOffer(part, templateId, reachedRoom))
                return found;
    return nullptr;
}

Json Purchase(Call& call)
{
    const Json& id = call.Request["ShopItemId"];
    const int count = std::clamp(call.Request.value("Count", 1), 1, 100);
    if (count > 1 && call.Data.HasTemplate(id) && call.Data.FindTemplate(id).Config == "ChestTemplateConfig")
        throw Refusal(ErrorType::PurchaseException, "Boxes are opened one at a time");
    // There are only a few of each card of the day.
    if (call.Player.Has("PlayerSharedRecommendations")
        && FindOrNull(call.Player.See("PlayerSharedRecommendations")["CurrentRotation"], "EntityId", id)) {
        Json& offer = Find(call.Player.Change("PlayerSharedRecommendations")["CurrentRotation"], "EntityId", id);
        if (offer["Count"] < count)
            throw Refusal(ErrorType::PurchaseException, "So many cards are not left");
        Pay(call, "Gold", offer["GoldCost"].get<int64_t>() * count);
        Add(offer["Count"], -count);
        return {{"Entity", Give(call, id, count)}};
    }
    const Json& boosters = call.Data.Config("ConsumableBoostersConfig")["ConsumablePrematch"];
    const Json& room = call.Player.See("PlayerSharedRooms")["LastUnlockedRoomId"];
    const Json* offer = FindOffer(call.Data.Config("ShopItemsConfig"), id, room);
    if (!offer)
        offer = FindOrNull(boosters, "Id", id);
    if (!offer)
        throw Refusal(ErrorType::PurchaseException, "This is not for sale");
    PayPrice(call, *offer, "SilverCost", "GoldCost", count);
    return {{"Entity", Give(call, id, count)}};
}

Json GetShop(Call& call)
{
    const Json& shop = call.Data.Config("ShopItemsConfig");
    Json cards = Json::array();
    for (const Json& set : shop["CardsShop"]) {
        Json offers = Json::array();
        for (const Json& item : set["Cards"])
            offers.push_back({{"Item", item}, {"Count", 1}});
        cards.push_back({{"Cards", offers}, {"Count", offers.size()}});
    }
    const Json& room = call.Player.See("PlayerSharedRooms")["LastUnlockedRoomId"];
    return {{"ShopData",
             {{"Shop", shop.value("Shop", Json::array())},
              {"CardsShop", cards},
              {"ChestShop", Find(shop["ChestShop"], "RoomTypeId", room)},
              {"SilverShop", shop["SilverShop"]},
              {"ConsumableBoostersShop", shop["ConsumableBoostersShop"]}}}};
}

Json BuySilver(Call& call)
{
    const auto silver = call.Request["RequiredSilver"].get<int64_t>();
    for (const Json& rate : call.Data.Config("BuySilverForGoldConfig")["Rates"])
        if (rate["Min"] <= silver && silver <= rate["Max"]) {
            Pay(call, "Gold", std::max<int64_t>(silver / rate["Rate"].get<int64_t>(), 1));
            Earn(call, "Silver", silver);
            return {};
        }
    throw Refusal(ErrorType::PurchaseException, "So much silver is not sold");
}

Json& WinChest(Call& call)
{
    if (call.Player.Has("PlayerSharedWinChests")) {
        Json& chests = call.Player.Change("PlayerSharedWinChests")["Chests"];
        if (Json* chest = FindOrNull(chests, "Id", call.Request["WinChestId"]))
            return *chest;
    }
    throw Refusal(ErrorType::WinChestsException, "The player has no such chest");
}

int64_t SecondsLeft(const Json& chest, int64_t now)
{
    const auto length = chest["UnlockTimeInSeconds"].get<int64_t>();
    return chest["State"] == "UnlockStarted" ? chest["StartTimestamp"].get<int64_t>() + length - now : length;
}

Json StartUnlock(Call& call)
{
    Json& chest = WinChest(call);
    for (const Json& other : call.Player.See("PlayerSharedWinChests")["Chests"])
        if (other["State"] == "UnlockStarted" && SecondsLeft(other, call.Now) > 0)
            throw Refusal(ErrorType::WinChestsException, "Another chest is being unlocked");
    chest["State"] = "UnlockStarted";
    chest["StartTimestamp"] = call.Now;
    chest["StartTime"] = call.Now;
    const int64_t end = call.Now + SecondsLeft(chest, call.Now);
    return {{"UnlockDate", end}, {"UnlockTimestamp", end}};
}

Json OpenWinChest(Call& call, const Json& chest)
{
    const std::string id = chest["RewardTemplateId"];
    std::erase(call.Player.Change("PlayerSharedWinChests")["Chests"].get_ref<Json::array_t&>(), Json(chest));
    return {{"Reward", Give(call, id)}};
}

Json ClaimWinChest(Call& call)
{
    const Json chest = WinChest(call);
    const int64_t tolerance = call.Data.Config("WinChestsConfig").value("UnlockToleranceInSeconds", 5);
    if (chest["State"] != "UnlockStarted" || SecondsLeft(chest, call.Now) > tolerance)
        throw Refusal(ErrorType::ChestNotOpened, "The chest is still locked");
    return OpenWinChest(call, chest);
}

Json BuyWinChest(Call& call)
{
    call.KnowsPrices = true; // The price has come with the box.
    Json extra = call.Player.Has("PlayerSharedWinChests")
        ? call.Player.See("PlayerSharedWinChests").value("ExtraWinChest", Json())
        : Json();
    if (!extra.is_null() && extra["WinChest"]["Id"] == call.Request["WinChestId"]) {
        Pay(call, "Gold", extra["WinChest"]["OpenPrice"]);
        call.Player.Change("PlayerSharedWinChests")["ExtraWinChest"] = nullptr;
        return {{"Reward", Give(call, extra["WinChest"]["RewardTemplateId"])}};
    }
    const Json chest = WinChest(call);
    const double left = static_cast<double>(std::max<int64_t>(SecondsLeft(chest, call.Now), 0));
    const double part = left / chest["ChestUnlockTimeInSeconds"].get<double>();
    Pay(call, "Gold", std::llround(part * chest["OpenPrice"].get<double>()));
    return OpenWinChest(call, chest);
}

Json WinChests(Call& call)
{
    return {{"Chests",
             call.Player.Has("PlayerSharedWinChests") ? call.Player.See("PlayerSharedWinChests")["Chests"]
                                                      : Json::array()}};
}

/// Gives once what a victory brings on the lane of the lessons. A phone that asks again is told of the same chest, or
/// of none when it was opened.
Json GiveTutorialChest(Call& call)
{
    const Json known = call.Player.Notes().value("TutorialChest", Json());
    if (known.is_null()) {
        const Json& room = call.Data.Config("RoomsConfig")["RoomsGame"][0];
        Earn(call, "Silver", room["WinSilver"]);
        Add(call.Player.Change("PlayerSharedInfo")["Rating"], room["WinRating"]);
        AddRewardPoints(call, Shared::Messages::RewardLine::GiveTutorialWinChestRequest::REWARD_POINTS);
        const Json chest = AddWinChest(call, "Nooby", room["RoomId"]);
        call.Player.Notes()["TutorialChest"] = chest.is_null() ? Json() : chest["Id"];
        return {{"WinChest", chest}};
    }
    const Json* chest = call.Player.Has("PlayerSharedWinChests")
        ? FindOrNull(call.Player.See("PlayerSharedWinChests")["Chests"], "Id", known)
        : nullptr;
    return {{"WinChest", chest ? *chest : Json()}};
}

/// Gives the free chest of the menu, whose time runs from the last claim on.
Json& FreeChest(Call& call)
{
    Json& chest = call.Player.Notes()["FreeChest"];
    if (chest.is_null()) {
        const Json& config = call.Data.Config("MainMenuChestsConfig");
        chest = {{"RewardTemplateId", ChestInRoom(call, config["ChestGroupId"])},
                 {"StartTime", call.Now},
                 {"UnlockTimeInSeconds", config["FistUnlockTimeInSeconds"]}};
    }
    return chest;
}

Json ClaimFreeChest(Call& call)
{
    Json& chest = FreeChest(call);
    const Json& config = call.Data.Config("MainMenuChestsConfig");
    const int64_t end = chest["StartTime"].get<int64_t>() + chest["UnlockTimeInSeconds"].get<int64_t>();
    if (call.Now + config.value("UnlockToleranceInSeconds", 5) < end)
        throw Refusal(ErrorType::ChestNotOpened, "The chest is still locked");
    const std::string id = chest["RewardTemplateId"];
    chest = {{"RewardTemplateId", ChestInRoom(call, config["ChestGroupId"])},
             {"StartTime", call.Now},
             {"UnlockTimeInSeconds", config["UnlockTimeInSeconds"]}};
    return {{"Reward", Give(call, id)}};
}

} // namespace

void HurryWinChest(Call& call)
{
    const int64_t seconds = call.Data.Config("WinChestsConfig").value("SkipTimeInMinutes", 30) * 60;
    if (call.Player.Has("PlayerSharedWinChests"))
        if (Json* chest = FindOrNull(call.Player.Change("PlayerSharedWinChests")["Chests"], "State", "UnlockStarted"))
            (*chest)["UnlockTimeInSeconds"] =
                std::max<int64_t>((*chest)["UnlockTimeInSeconds"].get<int64_t>() - seconds, 0);
}

void RenewBoxes(Call& call)
{
    if (Json& free = call.Player.Notes()["FreeChest"]; !free.is_null() && free["StartTime"] > call.Now)
        free["StartTime"] = call.Now;
    if (call.Player.Has("PlayerSharedWinChests"))
        for (Json& chest : call.Player.Change("PlayerSharedWinChests")["Chests"])
            if (chest["State"] == "UnlockStarted" && chest["StartTimestamp"] > call.Now)
                chest["StartTimestamp"] = chest["StartTime"] = call.Now;
}

void RenewRecommendations(Call& call)
{
    if (call.Player.Has("PlayerSharedRecommendations")
        && IsRunning(call, call.Player.See("PlayerSharedRecommendations")["ExpireTimestamp"], DAY))
        return;
    constexpr size_t CARDS_A_DAY = 3;
    const Json& config = call.Data.Config("RecommendationConfig");
    const Json& room = call.Player.See("PlayerSharedRooms")["LastUnlockedRoomId"];
    std::vector<const Json*> found;
    for (const Json& entity : config["Entities"])
        if (!IsLocked(call, entity["EntityId"], room) && MissingCards(call, entity["EntityId"]) > 0)
            found.push_back(&entity);
    std::ranges::shuffle(found, call.Random);
    found.resize(std::min(found.size(), CARDS_A_DAY));
    Json rotation = Json::array();
    for (const Json* entity : found) {
        const Json& id = (*entity)["EntityId"];
        const int count = std::min((*entity)["Quantity"].get<int>(), MissingCards(call, id));
        const double price = config["StartPrice"].get<double>() * (*entity)["WorthFactor"].get<double>();
        rotation.push_back({{"Id", id},
                            {"EntityId", id},
                            {"ExpireTimestamp", NextMidnight(call.Now)},
                            {"StartCount", count},
                            {"Count", count},
                            {"GoldCost", std::llround(price)}});
    }
    call.Player.Put({{"$type", "PlayerSharedRecommendations"},
                     {"ExpireTimestamp", NextMidnight(call.Now)},
                     {"CurrentRotation", rotation}});
}

namespace {

Json MakeWinChest(Call& call, const std::string& grade, int room, int slot)
{
    const Json& record = Find(call.Data.Config("WinChestsConfig")["ChestTemplates"], "Grade", grade);
    Json& number = call.Player.Notes()["WinChests"];
    Add(number, 1);
    return {{"Id", "chest" + number.dump()},
            {"Order", slot},
            {"RoomId", room},
            {"RewardTemplateId", ChestInRoom(call, record["ChestGroupId"], room)},
            {"UnlockTimeInSeconds", record["UnlockTimeInSeconds"]},
            {"ChestUnlockTimeInSeconds", record["UnlockTimeInSeconds"]},
            {"OpenPrice", record["OpenPrice"]},
            {"Grade", grade},
            {"State", "Locked"}};
}

} // namespace

Json AddWinChest(Call& call, const std::string& grade, int room)
{
    if (!call.Player.Has("PlayerSharedWinChests"))
        call.Player.Put({{"$type", "PlayerSharedWinChests"}, {"Chests", Json::array()}});
    Json& chests = call.Player.Change("PlayerSharedWinChests")["Chests"];
    int slot = 0;
    while (FindOrNull(chests, "Order", slot))
        ++slot;
    if (slot >= call.Data.Config("WinChestsConfig").value("ChestSlots", 4))
        return {};
    chests.push_back(MakeWinChest(call, grade, room, slot));
    return chests.back();
}

Json OfferWinChest(Call& call, const std::string& grade, int room)
{
    const Json chest = MakeWinChest(call, grade, room, -1);
    call.Player.Change("PlayerSharedWinChests")["ExtraWinChest"] = {
        {"WinChest", chest}, {"ForGameOrder", call.Player.See("PlayerSharedStat")["ShortStat"]["TotalMatches"]}};
    return chest;
}

Answers ItemAnswers()
{
    return {
        {"GetArsenalRequest",
         [](Call& call) { return Json{{"PlayerInventory", call.Player.See("PlayerSharedInventory")}}; }},
        {"ArsenalPresetRequest", &SetPresets},
        {"RackspotPresetRequest", &SetRackspot},
        {"UpgradeEntityRequest", &Upgrade},
        {"GetPlayerShopRequest", &GetShop},
        {"PurchaseItemRequest", &Purchase},
        {"BuySilverForGoldRequest", &BuySilver},
        {"CheckRecommendationsRequest",
         [](Call& call) {
             RenewRecommendations(call);
             return Json();
         }},
        {"GetWinChestsRequest", &WinChests},
        {"StartWinChestUnlockRequest", &StartUnlock},
        {"ClaimWinChestRewardRequest", &ClaimWinChest},
        {"UnlockChestWithHardRequest", &BuyWinChest},
        {"GiveTutorialWinChestRequest", &GiveTutorialChest},
        {"GetMainMenuChestRequest", [](Call& call) { return Json{{"Chest", FreeChest(call)}}; }},
        {"ClaimMainMenuChestRewardRequest", &ClaimFreeChest},
    };
}

} // namespace LocalServer
