#include "local_server/Items.h"

#include <algorithm>
#include <iterator>

#include "local_server/Boxes.h"
#include "local_server/Events.h"
#include "local_server/Progress.h"

namespace LocalServer {
namespace {

struct ItemClass {
    const char* Config;
    const char* Class;
    const char* Type;
};
/// The classes of the items in the arsenal.
constexpr ItemClass ARSENAL_CLASSES[] = {
    {"BallTemplateConfig", "BallItem", "Ball"},
    {"GlovesTemplateConfig", "GlovesItem", "Gloves"},
    {"ShoesTemplateConfig", "ShoesItem", "Shoes"},
    {"CharacterTemplateConfig", "Character", "Character"},
    {"AccessoryTemplateConfig", "AccessoryItem", "Accessory"},
    {"TrainingTemplateConfig", "WorkoutItem", "Workout"},
    {"GlassesTemplateConfig", "GlassesItem", "Glasses"},
};

Json MakeEntity(const Json& record, const char* className, const char* type)
{
    return {{"$type", className},
            {"TemplateId", record["Id"]},
            {"Icon", record["Icon"]},
            {"SortOrder", record.value("SortOrder", 0)},
            {"Type", type}};
}

/// Gives the player cards for an item. The first card is the item itself.
Json GiveCards(Call& call, const ItemClass& itemClass, const Json& record, int count)
{
    Json& arsenal = call.Player.Change("PlayerSharedInventory")["Arsenal"];
    Count(call, "Cards", count);
    if (Json* owned = FindOrNull(arsenal, "TemplateId", record["Id"])) {
        Add((*owned)["CardsCount"], count);
        return *owned;
    }
    Json item = MakeEntity(record, itemClass.Class, itemClass.Type);
    item["Level"] = record["StartLevel"];
    item["CardsCount"] = count - 1;
    arsenal.push_back(item);
    Json& stat = call.Player.Change("PlayerSharedStat")["ShortStat"];
    Add(stat["Earned" + record["Rarity"].get<std::string>() + "Items"], 1);
    return item;
}

/// Leaves no more cards of an item for sale today than its levels still need.
void ShrinkOffer(Call& call, const std::string& id)
{
    const char* offers = "PlayerSharedRecommendations";
    const Json* offer =
        call.Player.Has(offers) ? FindOrNull(call.Player.See(offers)["CurrentRotation"], "EntityId", id) : nullptr;
    if (const int missing = MissingCards(call, id); offer && (*offer)["Count"] > missing)
        Find(call.Player.Change(offers)["CurrentRotation"], "EntityId", id)["Count"] = missing;
}

/// Takes out the cards that no level needs any more. Answers the silver that comes in their place: what the last level
/// asks for beside each of its cards.
int64_t ExchangeSpareCards(Call& call, Json& items)
{
    int64_t silver = 0;
    Json kept = Json::object();
    for (const auto& [id, count] : items.items()) {
        const Json& record = *call.Data.FindTemplate(id).Record;
        const int cards = count;
        const int useful = record.contains("LevelParams") ? std::min(cards, MissingCards(call, id)) : cards;
        if (useful > 0)
            kept[id] = useful;
        if (useful < cards) {
            const Json& last = record["LevelParams"].back();
            silver += (cards - useful) * last["UpgradeSilver"].get<int64_t>() / last["UpgradeCards"].get<int64_t>();
        }
    }
    items = std::move(kept);
    return silver;
}

/// Gives what was drawn, and tells what of it is new to the player.
void GiveContents(Call& call, Json items, Json& entity)
{
    Json newItems = Json::array();
    for (const auto& [id, count] : items.items()) {
        if (IsNewCard(call, id))
            newItems.push_back(id);
        Give(call, id, count);
    }
    entity["Items"] = std::move(items);
    entity["NewItems"] = std::move(newItems);
}

/// Gives cards that come without a box, unless some are of no use: the silver in their place is seen as that of a box.
Json GivePack(Call& call, const Json& record, Json items)
{
    const int64_t silver = ExchangeSpareCards(call, items);
    Json pack = MakeEntity(record, silver > 0 ? "ChestItem" : "CardPack", silver > 0 ? "Chest" : "CardPack");
    if (silver > 0) {
        pack["Gold"] = 0;
        pack["Silver"] = silver;
        Earn(call, "Silver", silver);
    }
    GiveContents(call, std::move(items), pack);
    return pack;
}

Json OpenChest(Call& call, const Json& record)
{
    Json chest = MakeEntity(record, "ChestItem", "Chest");
    Json items = DrawBox(call, record);
    const int64_t inPlaceOfCards = ExchangeSpareCards(call, items);
    GiveContents(call, std::move(items), chest);
    PromiseForVideo(call, "ChestExtraCard", record["Id"]);
    chest["Gold"] = call.Draw(record["MinGold"], record["MaxGold"]);
    chest["Silver"] = inPlaceOfCards + call.Draw(record["MinSilver"], record["MaxSilver"]);
    for (const char* currency : {"Gold", "Silver"})
        Earn(call, currency, chest[currency]);
    Add(call.Player.Change("PlayerSharedStat")["ChestOrder"], 1);
    Count(call, "Chests", 1);
    return chest;
}

Json GiveBoosters(Call& call, const Json& record, int count)
{
    const bool isPack = record.contains("Count");
    Json entity = MakeEntity(record, isPack ? "ConsumableBoosterPack" : "ConsumableBooster",
                             isPack ? "ConsumableBoosterPack" : "ConsumableBooster");
    entity["ConsumableType"] = record["ConsumableType"];
    if (isPack)
        entity["Count"] = record["Count"];
    if (!call.Player.Has("PlayerSharedConsumables"))
        call.Player.Put({{"$type", "PlayerSharedConsumables"}, {"Consumables", Json::array()}});
    Json& consumables = call.Player.Change("PlayerSharedConsumables")["Consumables"];
    if (!FindOrNull(consumables, "Type", record["ConsumableType"]))
        consumables.push_back({{"Type", record["ConsumableType"]}, {"Count", 0}});
    Add(Find(consumables, "Type", record["ConsumableType"])["Count"], count * record.value("Count", 1));
    return entity;
}

Json GiveCurrency(Call& call, const Json& record, const std::string& currency, int count)
{
    const std::string amount = currency + "Amount";
    Json entity = MakeEntity(record, (currency + "PackItem").c_str(), (currency + "Pack").c_str());
    // This is the whole amount, as the phone shows no count beside it.
    entity[amount] = record[amount].get<int64_t>() * count;
    Earn(call, currency, entity[amount]);
    return entity;
}

Json GiveBundle(Call& call, const Json& record)
{
    Json entity = MakeEntity(record, "SpecialOfferItem", "SpecialOfferItem");
    entity["Items"] = Json::array();
    for (const Json& item : record["Items"])
        entity["Items"].push_back({Give(call, item["EntityId"], item["Count"]), item["Count"]});
    for (const char* currency : {"Gold", "Silver"}) {
        entity[currency] = record[currency];
        Earn(call, currency, record[currency]);
    }
    return entity;
}

const std::string& InRoom(const Json& rows, const char* member, int room)
{
    return Find(rows, "RoomId", room)[member].get_ref<const std::string&>();
}

int LastRoom(const Call& call) { return call.Player.See("PlayerSharedRooms")["LastUnlockedRoomId"]; }

} // namespace

void Add(Json& number, int64_t amount)
{
    // The largest balances are too large for a signed number.
    if (number.is_number_unsigned() && number.get<uint64_t>() > static_cast<uint64_t>(INT64_MAX))
        number = number.get<uint64_t>() + static_cast<uint64_t>(amount);
    else
        number = (number.is_null() ? 0 : number.get<int64_t>()) + amount;
}

Json Give(Call& call, const std::string& templateId, int count)
{
    const GameData::Template& found = call.Data.FindTemplate(templateId);
    const Json& record = *found.Record;
    for (const ItemClass& itemClass : ARSENAL_CLASSES)
        if (found.Config == itemClass.Config) {
            if (count > MissingCards(call, templateId))
                return GivePack(call, record, {{templateId, count}});
            Json item = GiveCards(call, itemClass, record, count);
            ShrinkOffer(call, templateId);
            return item;
        }
    if (found.Config == "CardTemplateConfig") {
        Give(call, record["For"], count);
        Json card = MakeEntity(record, "CardItem", "Card");
        card["CardForItem"] = record["For"];
        return card;
    }
    if (found.Config == "ChestTemplateConfig")
        return OpenChest(call, record);
    if (found.Config == "ChestGroupTemplateConfig")
        return Give(call, InRoom(record["ChestsInRooms"], "ChestId", LastRoom(call)), count);
    if (found.Config == "CardPackTemplateConfig")
        return GivePack(call, record, DrawCardPack(call, record));
    if (found.Config == "CardPackGroupTemplateConfig")
        return Give(call, InRoom(record["CardPacksInRooms"], "CardPackId", LastRoom(call)), count);
    if (found.Config == "GoldPackTemplatesConfig")
        return GiveCurrency(call, record, "Gold", count);
    if (found.Config == "SilverPackTemplatesConfig")
        return GiveCurrency(call, record, "Silver", count);
    if (found.Config == "SpecialOfferItemTemplateConfig")
        return GiveBundle(call, record);
    return GiveBoosters(call, record, count);
}

void Pay(Call& call, const std::string& currency, int64_t amount)
{
    if (call.Player.See("PlayerSharedWallet")[currency].get<uint64_t>() < static_cast<uint64_t>(amount))
        throw Refusal(currency == "Gold" ? ErrorType::NotEnoughGold : ErrorType::NotEnoughSilver,
                      "Not enough " + currency);
    if (amount == 0)
        return;
    if (!call.KnowsPrices)
        throw Refusal(ErrorType::PurchaseException, "The player may have seen another price");
    Add(call.Player.Change("PlayerSharedWallet")[currency], -amount);
    Count(call, (currency + "Spent").c_str(), amount);
}

void Earn(Call& call, const std::string& currency, int64_t amount)
{
    if (amount == 0)
        return;
    Add(call.Player.Change("PlayerSharedWallet")[currency], amount);
    Json& stat = call.Player.Change("PlayerSharedStat");
    if (currency == "Gold") {
        Add(stat["TotalGoldEarned"], amount);
        return;
    }
    Add(stat["ShortStat"]["TotalSilverEarned"], amount);
    Count(call, "SilverEarned", amount);
}

std::string ChestInRoom(const Call& call, const std::string& chestOrGroup, std::optional<int> room)
{
    const GameData::Template& found = call.Data.FindTemplate(chestOrGroup);
    return found.Config == "ChestGroupTemplateConfig"
        ? InRoom((*found.Record)["ChestsInRooms"], "ChestId", room.value_or(LastRoom(call)))
        : chestOrGroup;
}

const Json& LevelOf(const Call& call, const Json& item, int steps)
{
    const Json& levels = (*call.Data.FindTemplate(item["TemplateId"]).Record)["LevelParams"];
    return Find(levels, "Level", item["Level"].get<int>() + steps);
}

void UpdateWorth(Call& call)
{
    Json& changed = call.Player.Change("PlayerSharedInventory");
    const Json& inventory = changed;
    int64_t equipRate = 0;
    double charisma = 0.0;
    const auto add = [&](const Json& preset) {
        for (const Json& id : preset["Entities"]) {
            const Json& level = LevelOf(call, Find(inventory["Arsenal"], "TemplateId", id));
            equipRate += level.value("EquipRate", 0);
            charisma += level.value("Charisma", 0.0);
        }
    };
    add(inventory["Presets"].at(inventory["ActivePreset"].get<size_t>()));
    add(inventory["Rackspot"]);
    changed["EquipRate"] = equipRate;
    changed["Charisma"] = charisma;
    call.Player.Change("PlayerSharedInfo")["EquipRate"] = equipRate;
}

} // namespace LocalServer
