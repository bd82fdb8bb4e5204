#include "local_server/Boxes.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <iterator>

#include "local_server/Items.h"

namespace LocalServer {
namespace {

/// The additional contents of a newcomer's first boxes, in their order. The menu's lessons are about these.
struct FirstGift {
    const char* Id;
    int Count;
};
constexpr FirstGift FIRST_GIFTS[] = {{"spin_1", 1}, {"power_1", 11}, {"shoes_2", 1}};

constexpr int ANY_ROOM = INT_MAX;

bool Happens(Call& call, double chance) { return std::uniform_real_distribution()(call.Random) < chance; }

/// Gives the tour that is printed on a box.
int RoomOf(const Call& call, const Json& boxId)
{
    for (const Json& group : call.Data.Config("ChestGroupTemplateConfig")["ChestGroupTemplates"])
        if (const Json* place = FindOrNull(group["ChestsInRooms"], "ChestId", boxId))
            return (*place)["RoomId"];
    return ANY_ROOM;
}

/// Gives the share that the player's present sponsor adds to the cards of a box, or to the chance of a new one.
double SponsorBonus(const Call& call, const char* type)
{
    if (!call.Player.Has("PlayerSharedFameInfo") || call.Player.See("PlayerSharedFameInfo")["Progress"].empty())
        return 0.0;
    const Json& id = call.Player.See("PlayerSharedFameInfo")["Progress"].back().value("SelectedSponsor", Json());
    const Json* sponsor =
        id.is_null() ? nullptr : FindOrNull(call.Data.Config("SponsorsConfig")["SponsorsTemplates"], "Id", id);
    const Json* bonus = sponsor ? FindOrNull((*sponsor)["Bonuses"], "SponsorBonusType", type) : nullptr;
    return bonus ? (*bonus)["Value"].get<double>() : 0.0;
}

double LeagueBonus(const Call& call)
{
    if (!call.Player.Has("PlayerSharedLeagues"))
        return 0.0;
    const Json& id = call.Player.See("PlayerSharedLeagues")["CurrentLeagueInfo"]["LeagueId"];
    return Find(call.Data.Config("LeaguesConfig")["LeagueDescriptions"], "Id", id).value("CardsMultiplyer", 0.0);
}

/// The cards of one rarity, while they are drawn.
struct Rarity {
    Json Name;
    int Cards = 0;
    int Uniques = 0; ///< The number of different items.
    /// The rows of the drop table, parted by whether the player has a card of the item. Complete items are there only
    /// in want of others.
    Rows New, Known;
};

std::vector<Rarity> RaritiesOf(const Call& call, const Json& record, int room)
{
    std::vector<Rarity> rarities;
    for (const Json& cards : record["RarityCards"]) {
        Rarity rarity{
            cards["Rarity"], cards["Value"], Find(record["RarityUniques"], "Rarity", cards["Rarity"])["Value"], {}, {}};
        Rows complete;
        for (const Json& row : record["RarityDropTable"]) {
            const Json& id = row["EntityId"];
            if (row["Rarity"] != rarity.Name || IsLocked(call, id, room))
                continue;
            Rows& rows = IsNewCard(call, id) ? rarity.New : MissingCards(call, id) > 0 ? rarity.Known : complete;
            rows.push_back(&row);
        }
        if (rarity.New.empty() && rarity.Known.empty())
            rarity.Known = std::move(complete);
        if (rarity.Cards > 0 && !(rarity.New.empty() && rarity.Known.empty()))
            rarities.push_back(std::move(rarity));
    }
    return rarities;
}

void DrawCards(Call& call, Rarity& rarity, bool isNewOneDue, Json& items)
{
    const auto known = static_cast<int>(rarity.New.size() + rarity.Known.size());
    const int uniques = std::min({rarity.Uniques, rarity.Cards, known});
    for (int left = rarity.Cards, i = uniques; i > 0; --i) {
        const bool isNew = rarity.Known.empty() || (isNewOneDue && !rarity.New.empty());
        isNewOneDue = false;
        const int count = i == 1 ? left : left / i;
        left -= count;
        Add(items[TakeByWeight(call, isNew ? rarity.New : rarity.Known, "Weight")["EntityId"].get<std::string>()],
            count);
    }
}

void DrawBoosters(Call& call, const Json& box, Json& items)
{
    if (!Happens(call, box.value("ConsumableDropChance", 0.0)))
        return;
    Rows kinds = RowsOf(box["ConsumableChances"]);
    for (int left = box["ConsumableUniques"]; left > 0 && !kinds.empty(); --left) {
        const Json& kind = TakeByWeight(call, kinds, "Value");
        const Json& templates = call.Data.Config("ConsumableBoostersConfig")["ConsumableTemplates"];
        Add(items[Find(templates, "ConsumableType", kind["ConsumableType"])["Id"].get<std::string>()],
            call.Draw(kind["MinCount"], kind["MaxCount"]));
    }
}

} // namespace

Rows RowsOf(const Json& list)
{
    Rows rows;
    for (const Json& row : list)
        rows.push_back(&row);
    return rows;
}

const Json& TakeByWeight(Call& call, Rows& rows, const char* weight)
{
    if (rows.empty())
        throw std::runtime_error("There is nothing to draw from");
    int total = 0;
    for (const Json* row : rows)
        total += (*row)[weight].get<int>();
    int place = call.Draw(1, std::max(total, 1));
    auto found = rows.begin();
    while (std::next(found) != rows.end() && (place -= (**found)[weight].get<int>()) > 0)
        ++found;
    const Json& row = **found;
    rows.erase(found);
    return row;
}

Json DrawBox(Call& call, const Json& box)
{
    Json items = Json::object();
    const auto order = call.Player.See("PlayerSharedStat")["ChestOrder"].get<size_t>();
    if (call.Player.Notes().value("IsNewcomer", false) && order < std::size(FIRST_GIFTS))
        items[FIRST_GIFTS[order].Id] = FIRST_GIFTS[order].Count;

    std::vector<Rarity> rarities = RaritiesOf(call, box, RoomOf(call, box["Id"]));
    // One card may be new to the player. Its rarity is drawn from the rarest on.
    auto newOne = rarities.rend();
    if (Happens(call, box.value("NewCardChance", 0.0) + SponsorBonus(call, "NewCardChance")))
        for (auto rarity = rarities.rbegin(); rarity != rarities.rend(); ++rarity)
            if (!rarity->New.empty()) {
                newOne = rarity;
                if (Happens(call, Find(box["RarityChances"], "Rarity", rarity->Name)["Value"]))
                    break;
            }
    const double factor = 1.0 + SponsorBonus(call, "CardMultiplier") + LeagueBonus(call);
    for (auto rarity = rarities.rbegin(); rarity != rarities.rend(); ++rarity) {
        // A part of a card is a chance of a whole one.
        const double cards = rarity->Cards * factor;
        rarity->Cards = static_cast<int>(cards) + Happens(call, cards - std::floor(cards));
        DrawCards(call, *rarity, rarity == newOne, items);
    }
    DrawBoosters(call, box, items);
    return items;
}

Json DrawCardPack(Call& call, const Json& pack)
{
    // When no tour that the player has reached holds such a card yet, it comes from the next tour that does.
    const Json& reached = call.Player.See("PlayerSharedRooms")["LastUnlockedRoomId"];
    std::vector<Rarity> rarities;
    for (const Json& room : call.Data.Config("RoomsConfig")["RoomsGame"])
        if (rarities.empty() && room["RoomId"] >= reached)
            rarities = RaritiesOf(call, pack, room["RoomId"]);
    Json items = Json::object();
    for (Rarity& rarity : rarities) {
        std::ranges::move(rarity.New, std::back_inserter(rarity.Known));
        rarity.New.clear();
        DrawCards(call, rarity, /*isNewOneDue=*/false, items);
    }
    return items;
}

std::string DrawExtraCard(Call& call, const Json& box)
{
    std::vector<Rarity> rarities = RaritiesOf(call, box, RoomOf(call, box["Id"]));
    Rows kinds;
    for (const Rarity& rarity : rarities)
        kinds.push_back(&Find(box["RarityCards"], "Rarity", rarity.Name));
    const auto drawn = std::ranges::find(rarities, TakeByWeight(call, kinds, "Value")["Rarity"], &Rarity::Name);
    Rows& rows = drawn->Known.empty() ? drawn->New : drawn->Known;
    return TakeByWeight(call, rows, "Weight")["EntityId"];
}

bool IsNewCard(const Call& call, const std::string& itemId)
{
    return call.Data.FindTemplate(itemId).Record->contains("LevelParams")
        && !FindOrNull(call.Player.See("PlayerSharedInventory")["Arsenal"], "TemplateId", itemId);
}

int MissingCards(const Call& call, const std::string& itemId)
{
    const Json& record = *call.Data.FindTemplate(itemId).Record;
    const Json* owned = FindOrNull(call.Player.See("PlayerSharedInventory")["Arsenal"], "TemplateId", itemId);
    const Json& reached = owned ? (*owned)["Level"] : record["StartLevel"];
    int missing = owned ? -(*owned)["CardsCount"].get<int>() : 1;
    for (const Json& level : record["LevelParams"])
        if (level["Level"] > reached)
            missing += level["UpgradeCards"].get<int>();
    return std::max(missing, 0);
}

bool IsLocked(const Call& call, const std::string& itemId, int room)
{
    const Json& item = *call.Data.FindTemplate(itemId).Record;
    if (item.value("CardRoomTypeId", 0) > room)
        return true;
    if (item.value("UnlockCondition", "") != "Fame" || !call.Player.Has("PlayerSharedFameInfo"))
        return false;
    const Json& reached = call.Player.See("PlayerSharedFameInfo")["Progress"];
    return std::ranges::none_of(reached, [&](const Json& level) { return level["FameLevel"] >= item["FameLevel"]; });
}

} // namespace LocalServer
