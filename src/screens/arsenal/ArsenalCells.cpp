#include "screens/arsenal/ArsenalCells.h"

#include "engine/ui/Label.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

namespace {

using Cards = Engine::List<Engine::Ref<ItemCardView>>;

void SetupCards(const Cards& cards, const std::vector<ItemCard>& items, bool showsEquipLabel)
{
    for (size_t i = 0; i < cards.size(); ++i) {
        const ItemCard item = i < items.size() ? items[i] : nullptr;
        cards[i]->Owner()->SetActive(item != nullptr);
        if (!item)
            continue;
        cards[i]->ResetCard();
        cards[i]->ShowEquipLabel = showsEquipLabel;
        cards[i]->Setup(item, /*is3D=*/false);
    }
}

void PassClicksOn(Engine::Subscriptions& subscriptions, const Cards& cards,
                  const Engine::UniqueEvent<const Engine::Text&>& event)
{
    subscriptions.Clear();
    for (const auto& card : cards)
        subscriptions.Add(card->OnCellClicked, [&event](const Engine::Text& id) { event.Raise(id); });
}

} // namespace

// --- What is equipped

void ArsenalPresetCell::Setup(const std::vector<ItemCard>& presetItems)
{
    SetupCards(_presetItems, presetItems, /*showsEquipLabel=*/false);
}

void ArsenalPresetCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    PassClicksOn(_subscriptions, _presetItems, OnPresetItemClicked);
}

void ArsenalPresetCell::HideView()
{
    _subscriptions.Clear();
    UIScrollViewCell::HideView();
}

// --- A row of cards

void ArsenalItemLineCell::Setup(const std::vector<ItemCard>& items)
{
    SetupCards(_items, items, /*showsEquipLabel=*/true);
}

ItemCardView* ArsenalItemLineCell::GetItemForId(std::string_view itemId) const
{
    for (const auto& item : _items)
        if (item->Owner()->IsActiveSelf() && item->ItemId() == itemId)
            return item.Get();
    return nullptr;
}

void ArsenalItemLineCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    PassClicksOn(_subscriptions, _items, OnItemClicked);
}

void ArsenalItemLineCell::HideView()
{
    _subscriptions.Clear();
    UIScrollViewCell::HideView();
}

// --- A title

void ArsenalSectionTitleCell::Setup(int cellIndex, std::string_view title)
{
    _cellIndex = cellIndex;
    _lblTitle->SetText(title);
}

void ArsenalSectionTitleCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    _subscriptions.Clear();
    _subscriptions.Add(_btnInfo->Command().OnClick, [this](UIButton&) { OnInfoClicked.Raise(int(_cellIndex)); });
}

void ArsenalSectionTitleCell::HideView()
{
    _subscriptions.Clear();
    UIScrollViewCell::HideView();
}

} // namespace UISystem
