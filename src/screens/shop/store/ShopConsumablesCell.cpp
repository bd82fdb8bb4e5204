/*
 * Shows a row of booster tiles together with the amounts the player owns. Each tile stands for one
 * kind of booster, not for one item on sale. A tap therefore sends the kind to the row, which
 * picks the matching packs from the cards stored in Setup and raises them together. The owned
 * amounts are read from the player data during Setup only, so the row needs another Setup to show
 * a change.
 */
#include "screens/shop/store/ShopConsumablesCell.h"

#include <algorithm>

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "engine/base/Utf.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "screens/shop/store/ShopCell.h"
#include "screens/system/RoomConsumables.h"
#include "ui/widgets/UIButton.h"

using Shared::Messages::Entities::Consumable;
using Shared::Messages::Entities::Templates::ConsumableBoosterPackTemplate;

namespace UISystem {

namespace {

// The position in this list is the position of the tile. The owned amounts below use the reverse
// order, so the two lists can not share an index.
constexpr ConsumableType SOLD_TYPES[] = {ConsumableType::BallBlaster, ConsumableType::RatingMultiplyer,
                                         ConsumableType::RatingSaver};
constexpr ConsumableType OWNED_TYPES[] = {ConsumableType::RatingSaver, ConsumableType::RatingMultiplyer,
                                          ConsumableType::BallBlaster};

} // namespace

// --- One kind

void ShopItemConsumableCell::Setup(std::shared_ptr<Engine::Sprite> icon, std::string_view title,
                                   ConsumableType consumableType)
{
    _titleLbl->SetText(Engine::WithUpperFirst(Client::Localization::GetTranslation(title).Str()));
    _imgIcon->SetSprite(std::move(icon));
    _consumableType = consumableType;
}

void ShopItemConsumableCell::SetOpacity(float alpha) { _canvasGroup->SetAlpha(alpha); }

void ShopItemConsumableCell::ShowView(int /*priority*/)
{
    _subscriptions.Clear();
    _subscriptions.Add(_btnBuy->Command().OnClick,
                       [this](UIButton&) { OnBuyBtnClicked.Raise(_consumableType, *this); });
}

// --- The row

void ShopConsumablesCell::Setup(std::string_view title, std::vector<ItemCard> itemCardDatas,
                                Client::IPlayerData& playerData)
{
    _itemCardDatas = std::move(itemCardDatas);
    ShowSectionTitle(_titleLbl.Get(), title);
    const auto& visuals = *Client::LocalConfigHolder::Default().VisualConsumablesConfig;
    // A kind without visuals is skipped, but the later kinds keep their places: if the second is
    // missing, the third still goes to the third tile.
    for (size_t i = 0; i < std::min(_itemCells.size(), std::size(SOLD_TYPES)); ++i)
        if (const Client::ConsumableData* visual = visuals.GetDataForType(SOLD_TYPES[i]))
            _itemCells[i]->Setup(visual->BigIcon, visual->Name, SOLD_TYPES[i]);
    SetupConsumablesHolder(playerData);
}

void ShopConsumablesCell::SetupConsumablesHolder(Client::IPlayerData& playerData)
{
    const auto& owned = playerData.ConsumablesData().Consumables();
    Engine::List<Consumable> shown = Engine::EMPTY;
    for (const ConsumableType type : OWNED_TYPES) {
        // The entry is added before the lookup, so a kind the player does not own still gets its
        // place in the holder. The reference is used only within this pass, because the next
        // emplace_back may move the elements.
        Consumable& consumable = shown.emplace_back();
        consumable.Type = type;
        if (!owned)
            continue;
        const auto found = std::ranges::find(owned->Consumables, type, &Consumable::Type);
        if (found != owned->Consumables.end())
            consumable.Count = found->Count;
    }
    _consumableHolder->Setup(shown, /*showsZero=*/true);
}

void ShopConsumablesCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    _subscriptions.Clear();
    for (const auto& cell : _itemCells) {
        _subscriptions.Add(cell->OnBuyBtnClicked, {*this, &ShopConsumablesCell::HandlePresetItemClicked});
        // The tiles are not scroll cells themselves, so the row has to pass showing and hiding on
        // to them. Without this call their buy buttons would have no subscription.
        cell->ShowView(priority);
    }
}

void ShopConsumablesCell::HideView()
{
    UIScrollViewCell::HideView();
    _subscriptions.Clear();
    for (const auto& cell : _itemCells)
        if (cell)
            cell->HideView();
}

void ShopConsumablesCell::HandlePresetItemClicked(ConsumableType type, ShopItemConsumableCell& /*button*/)
{
    std::vector<ItemCard> packs;
    std::ranges::copy_if(_itemCardDatas, std::back_inserter(packs), [type](const ItemCard& card) {
        // The cast gives null for a card that is not a booster pack, and such a card is left out.
        // The packs that remain keep their order from Setup.
        const auto pack = std::dynamic_pointer_cast<ConsumableBoosterPackTemplate>(card->Template);
        return pack && pack->ConsumableType == type;
    });
    // The list lives only until this method returns, so a listener that needs the packs later has
    // to copy them.
    OnBuyBtnClicked.Raise(packs, type);
}

} // namespace UISystem
