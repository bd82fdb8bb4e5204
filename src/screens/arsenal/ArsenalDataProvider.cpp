#include "screens/arsenal/ArsenalDataProvider.h"

#include <algorithm>
#include <limits>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/Vocabulary.h"
#include "engine/base/Utf.h"
#include "screens/arsenal/ArsenalCells.h"
#include "screens/arsenal/ItemCardVisuals.h"

using Client::ArsenalSectionType;
using Engine::Text;
using Shared::Messages::Entities::BallCategory;
using Shared::Messages::Entities::EntityType;
using Shared::Messages::Entities::Templates::BallTemplate;

namespace UISystem {

namespace {

constexpr int32_t Number(auto group) { return static_cast<int32_t>(group); }

} // namespace

// --- Data

void ArsenalDataProvider::Init()
{
    Clear();
    // An item with its place. Items that have no place of their own come last.
    struct Placed {
        int32_t Order;
        Text Id;
    };
    Engine::Map<Group, std::vector<Placed>> placed;
    const Engine::List<Text> equipped = EquippedIds();
    for (const Item& item : Items()) {
        const Text& id = item.Template->Id;
        _dataMap.Set(id, MakeCard(item, std::ranges::find(equipped, id) != equipped.end()));
        const int32_t order = item.Template->SortOrder;
        auto& places = placed[item.Section];
        const auto same = std::ranges::find(places, order, &Placed::Order);
        if (order < 1)
            places.push_back({std::numeric_limits<int32_t>::max(), id});
        else if (same != places.end())
            same->Id = id;
        else
            places.push_back({order, id});
    }
    for (auto& [group, places] : placed) {
        std::ranges::stable_sort(places, {}, &Placed::Order);
        auto& ids = _sectionTemplates[group];
        for (Placed& place : places)
            ids.push_back(std::move(place.Id));
    }
    MakeRows();
}

ItemCard ArsenalDataProvider::MakeCard(const Item& item, bool isEquipped) const
{
    const Client::PlayerInventory& inventory = _playerData.PlayerInventory();
    const Text& id = item.Template->Id;
    ItemCard card =
        MakeItemCard(_templateHolder, item.Template, inventory.GetEntity(id), isEquipped, inventory.IsItemNew(id));
    const auto upgradeCard = _templateHolder.GetCardTemplateForId(id);
    card->CardIdForUpgrade = upgradeCard ? upgradeCard->Id : Text("");
    return card;
}

void ArsenalDataProvider::MakeRows()
{
    _indexMap.push_back({IndexType::Preset});
    for (const Section& section : _sections) {
        _indexMap.push_back({IndexType::Title, &section});
        const auto* ids = _sectionTemplates.Find(section.Items);
        for (size_t start = 0; ids && start < ids->size(); start += ArsenalItemLineCell::CARD_COUNT)
            _indexMap.push_back({IndexType::Line, &section, start});
    }
}

void ArsenalDataProvider::Clear()
{
    _sectionTemplates.clear();
    _dataMap.clear();
    _indexMap.clear();
}

int ArsenalDataProvider::GetCellIndexForId(std::string_view itemId) const
{
    for (size_t row = 0; row < _indexMap.size(); ++row) {
        const IndexData& data = _indexMap[row];
        if (data.Type != IndexType::Line)
            continue;
        const auto& ids = *_sectionTemplates.Find(data.Part->Items);
        const auto first = ids.begin() + static_cast<std::ptrdiff_t>(data.StartIndex);
        const auto count = std::min<std::ptrdiff_t>(ArsenalItemLineCell::CARD_COUNT, ids.end() - first);
        if (std::find(first, first + count, itemId) != first + count)
            return static_cast<int>(row);
    }
    return -1;
}

// --- Rows

std::string ArsenalDataProvider::GetCellTypeKeyForIndex(int index)
{
    if (index < 0 || index >= GetCellsCount())
        return {};
    switch (_indexMap[static_cast<size_t>(index)].Type) {
    case IndexType::Preset:
        return _presetKey;
    case IndexType::Title:
        return "Title";
    case IndexType::Line:
        return "Line";
    }
    return {};
}

void ArsenalDataProvider::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    const IndexData& row = _indexMap.at(static_cast<size_t>(index));
    if (auto* preset = dynamic_cast<ArsenalPresetCell*>(&cell)) {
        preset->Setup(PresetCards());
    } else if (auto* title = dynamic_cast<ArsenalSectionTitleCell*>(&cell)) {
        title->Setup(index, Engine::ToUpper(TitleOf(row.Part->Items).Str()));
    } else if (auto* line = dynamic_cast<ArsenalItemLineCell*>(&cell)) {
        const auto& ids = *_sectionTemplates.Find(row.Part->Items);
        std::vector<ItemCard> cards;
        for (size_t i = row.StartIndex; i < std::min(ids.size(), row.StartIndex + line->CARD_COUNT); ++i)
            cards.push_back(CardOf(ids[i]));
        line->Setup(cards);
    }
}

void ArsenalDataProvider::CellWillDraw(UIScrollViewCell& cell)
{
    if (auto* preset = dynamic_cast<ArsenalPresetCell*>(&cell))
        cell.Handlers.Add(preset->OnPresetItemClicked, {*this, &ArsenalDataProvider::HandleItemClick});
    else if (auto* title = dynamic_cast<ArsenalSectionTitleCell*>(&cell))
        cell.Handlers.Add(title->OnInfoClicked, {*this, &ArsenalDataProvider::HandleInfoClick});
    else if (auto* line = dynamic_cast<ArsenalItemLineCell*>(&cell))
        cell.Handlers.Add(line->OnItemClicked, {*this, &ArsenalDataProvider::HandleItemClick});
}

void ArsenalDataProvider::HandleItemClick(const Text& id)
{
    if (const ItemCard card = CardOf(id))
        OnItemClick.Raise(card);
}

void ArsenalDataProvider::HandleInfoClick(int cellIndex)
{
    const Section* section = _indexMap.at(static_cast<size_t>(cellIndex)).Part;
    OnSectionInfoClick.Raise(section ? section->Info : ArsenalSectionType::None);
}

// --- Balls

const ArsenalDataProvider::Section ArsenalBallsDataProvider::SECTIONS[] = {
    {Number(BallCategory::Power), ArsenalSectionType::BallPower},
    {Number(BallCategory::Trajectory), ArsenalSectionType::BallAccuracy},
    {Number(BallCategory::Spin), ArsenalSectionType::BallSpinning},
    {Number(BallCategory::Newbie), ArsenalSectionType::BallNewbiew},
};

ArsenalBallsDataProvider::ArsenalBallsDataProvider(Client::IPlayerData& playerData,
                                                   const Client::EntityTemplatesHolder& templateHolder)
    : ArsenalDataProvider(playerData, templateHolder, "BallPreset", SECTIONS)
{
}

std::vector<ArsenalDataProvider::Item> ArsenalBallsDataProvider::Items() const
{
    std::vector<Item> items;
    for (const auto& ball : _templateHolder.GetCastedTemplatesOfType<BallTemplate>(EntityType::Ball))
        items.push_back({ball, Number(ball->Category)});
    return items;
}

Text ArsenalBallsDataProvider::TitleOf(Group category) const
{
    return Client::Vocabulary::GetBallTypeName(static_cast<BallCategory>(category));
}

Engine::List<Text> ArsenalBallsDataProvider::EquippedIds() const
{
    const Client::PlayerInventory& inventory = _playerData.PlayerInventory();
    return inventory.InventoryModel() && inventory.Rackspot() ? inventory.Rackspot()->Entities : Engine::List<Text>();
}

std::vector<ItemCard> ArsenalBallsDataProvider::PresetCards() const
{
    std::vector<ItemCard> cards;
    for (const Text& id : EquippedIds())
        if (ItemCard card = CardOf(id))
            cards.push_back(std::move(card));
    return cards;
}

// --- Gear

const ArsenalDataProvider::Section ArsenalEquipDataProvider::SECTIONS[] = {
    {Number(EntityType::Character), ArsenalSectionType::Characters},
    {Number(EntityType::Shoes), ArsenalSectionType::Shoes},
    {Number(EntityType::Glasses), ArsenalSectionType::Glasses},
    {Number(EntityType::Gloves), ArsenalSectionType::Gloves},
    {Number(EntityType::Workout), ArsenalSectionType::Workout},
    {Number(EntityType::Accessory), ArsenalSectionType::Accessory},
};

ArsenalEquipDataProvider::ArsenalEquipDataProvider(Client::IPlayerData& playerData,
                                                   const Client::EntityTemplatesHolder& templateHolder)
    : ArsenalDataProvider(playerData, templateHolder, "EquipPreset", SECTIONS)
{
}

std::vector<ArsenalDataProvider::Item> ArsenalEquipDataProvider::Items() const
{
    std::vector<Item> items;
    for (const Section& section : SECTIONS)
        for (const auto& gear : _templateHolder.GetTemplatesOfType(static_cast<EntityType>(section.Items)))
            items.push_back({gear, section.Items});
    return items;
}

Text ArsenalEquipDataProvider::TitleOf(Group type) const
{
    return Client::Vocabulary::GetTitleForEntityType(static_cast<EntityType>(type));
}

Engine::List<Text> ArsenalEquipDataProvider::EquippedIds() const
{
    const auto preset = _playerData.PlayerInventory().ActivePreset();
    return preset ? preset->Entities : Engine::List<Text>();
}

std::vector<ItemCard> ArsenalEquipDataProvider::PresetCards() const
{
    std::vector<ItemCard> cards(std::size(SECTIONS));
    for (const Text& id : EquippedIds())
        if (const ItemCard card = CardOf(id)) // A consumable has no card.
            for (size_t i = 0; i < cards.size(); ++i)
                if (SECTIONS[i].Items == Number(card->Template->Type))
                    cards[i] = card;
    return cards;
}

} // namespace UISystem
