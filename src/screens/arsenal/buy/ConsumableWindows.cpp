/*
 * Fills the booster windows and runs the purchases of the two that sell. A click ends in the
 * shared Buy, which hands the offer to TryPurchase and locks the buttons; the answer comes back to
 * OnPurchaseItemResponse, which unlocks them through the virtual EnableBuying and reports a
 * success to analytics. An answer may come when the window is closed, so EnableBuying checks for a
 * view, and OnWindowDidShow sets the buttons again by the state of the pending purchase.
 */
#include "screens/arsenal/buy/ConsumableWindows.h"

#include <algorithm>

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/base/Utf.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ConsumableLook.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/system/UniversalBuyButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"

using Client::LocalConfigHolder;
using Client::Localization;
using Engine::Text;
using Shared::Messages::CurrencyType;
using Shared::Messages::PurchaseItemResponse;

namespace UISystem {

namespace {

std::string CountText(int32_t count)
{
    return Engine::Format(Client::Vocabulary::CONSUMABLE_COUNT_LABEL_FORMAT, count);
}

const Client::HSVSettings& CardColor()
{
    return LocalConfigHolder::Default().VisualHSVConfig->GetHSVSettingForConsumableCard();
}

} // namespace

// --- What a booster does

void ConsumableInfoWindowController::Setup(std::string_view title, std::string_view description,
                                           std::shared_ptr<Engine::Sprite> icon)
{
    // There is no view until the window is shown, and a call before that is dropped without a
    // trace.
    ConsumableInfoWindowView* view = LocalView();
    if (!view)
        return;
    view->_icon->SetSprite(std::move(icon));
    // The key is translated first and put in capitals after, because a key in capitals would be a
    // different key.
    view->_title->SetText(Engine::ToUpper(Localization::GetTranslation(title).Str()));
    view->_description->SetText(Localization::GetTranslation(description));
}

void ConsumableInfoWindowController::OnWindowDidShow() { CloseWith({LocalView()->_btnClose}); }

// --- Buying

ConsumablePurchase::ConsumablePurchase(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _purchase(services.NetworkLayer(), [this](const Response& response) { OnPurchaseItemResponse(response); })
{
}

void ConsumablePurchase::Buy(const ItemCardData& card)
{
    const auto& offer = card.ItemBuyData;
    // The offer is tested first, since the call after it reads the price. When TryPurchase returns
    // false, the buttons stay on and no price is kept.
    if (!offer
        || !TryPurchase(_services, card.Template->Id, offer->CurrencyType, offer->Price, OnNotEnoughCurrency,
                        _purchase))
        return;
    // Kept as text until the answer, because the card is no longer at hand in
    // OnPurchaseItemResponse.
    _price = Engine::Format("{0}", offer->Price);
    EnableBuying(false);
}

void ConsumablePurchase::OnPurchaseItemResponse(const Response& response)
{
    // This comes before the checks for failure, so that the player can try again after an error or
    // an empty answer.
    EnableBuying(true);
    // Taking the price out also clears it, on failure too, so it can't be reported with a later
    // purchase. Analytics get "-" when there is none.
    const std::string price = std::exchange(_price, {});
    if (!response || response->Error || !response->Entity)
        return;
    _services.ClientAnalytic().TrackEvent(
        "shop_buy_success",
        {{"item_id", response->Entity->TemplateId.Str()}, {"hard_spent", price.empty() ? "-" : price}});
}

// --- Packs of one kind

std::vector<Engine::Ref<ShopItemCellWithBuy>> ConsumableShopBuyWindowController::Slots() const
{
    // The view is used without a check, so callers must make sure that there is one. The order
    // here is the order in which Setup hands out the packs.
    const ConsumableShopBuyWindowView& view = *LocalView();
    return {view._shopItemCellWithBuy, view._shopItemCellWithBuy1, view._shopItemCellWithBuy2};
}

void ConsumableShopBuyWindowController::OnWindowDidShow()
{
    CloseWith({LocalView()->_btnClose});
    for (const auto& slot : Slots())
        _subscriptions.Add(slot->OnBuyBtnClicked,
                           [this](const Text& id, ShopItemCellWithBuy&) { HandlePresetItemClicked(id); });
    // A purchase made before the window was closed may still wait for its answer, and then the
    // buttons have to start locked.
    EnableBuying(!_purchase.IsWaiting());
}

void ConsumableShopBuyWindowController::Setup(std::vector<ItemCard> itemCardDatas, std::string_view title,
                                              std::string_view description, std::shared_ptr<Engine::Sprite> icon)
{
    ConsumableShopBuyWindowView* view = LocalView();
    if (!view)
        return;
    // The cards are kept because a click brings only an id, by which HandlePresetItemClicked finds
    // the card again.
    _itemCardDatas = std::move(itemCardDatas);
    const auto slots = Slots();
    for (size_t i = 0; i < slots.size(); ++i) {
        // With two cards, the first two slots are filled and the third gets null and is hidden. A
        // fourth card would get no slot.
        const ItemCard card = i < _itemCardDatas.size() ? _itemCardDatas[i] : nullptr;
        // A card without an offer hides its slot too, since both the count and the price below are
        // read from the offer.
        const bool isSold = card && card->ItemBuyData;
        slots[i]->Owner()->SetActive(isSold);
        if (!isSold)
            continue;
        const ConsumableLook look = LookOfConsumable(*card->Template, card->ItemBuyData->Count);
        slots[i]->Setup({
            .ItemId = card->Template->Id,
            .Title = look.Name,
            .Icon = look.Icon,
            .Count = CountText(look.Count),
            .Price = UIUtils::KiloFormatWithoutSpace(card->ItemBuyData->Price),
            .Currency = card->ItemBuyData->CurrencyType,
        });
        slots[i]->ApplyCellColor(CardColor());
    }
    view->_icon->SetSprite(std::move(icon));
    view->_title->SetText(Engine::ToUpper(Localization::GetTranslation(title).Str()));
    view->_description->SetText(Localization::GetTranslation(description));
}

void ConsumableShopBuyWindowController::EnableBuying(bool isOn)
{
    if (LocalView())
        for (const auto& slot : Slots())
            slot->EnableBuyBtn(isOn);
}

void ConsumableShopBuyWindowController::HandlePresetItemClicked(const Text& id)
{
    // The first card with this template id is taken, so the packs in one window need different
    // ids.
    const auto card = std::ranges::find_if(_itemCardDatas, [&](const auto& item) { return item->Template->Id == id; });
    if (card == _itemCardDatas.end())
        return;
    // This copy keeps the card alive while handlers run. One of them may call Setup, which
    // replaces the list and would leave the iterator dangling.
    const ItemCard bought = *card;
    // Raised for the click itself, before it is known whether the purchase can be made.
    OnBuyBtnClicked.Raise(bought);
    Buy(*bought);
}

// --- One pack

void ConsumableBuyWindowController::OnWindowDidShow()
{
    CloseWith({LocalView()->_btnClose});
    _subscriptions.Add(LocalView()->_buyButton->UIButton->Command().OnClick, [this](UIButton&) {
        // The card is read at the time of the click, so Setup may come after this subscription.
        // Until then a click does nothing.
        if (_card)
            Buy(*_card);
    });
    EnableBuying(!_purchase.IsWaiting());
}

void ConsumableBuyWindowController::Setup(const std::shared_ptr<ItemCardData::BaseEntityTemplate>& itemTemplate,
                                          const std::shared_ptr<ItemCardData::BuyData>& buyData)
{
    ConsumableBuyWindowView* view = LocalView();
    // If any of these is missing, the window keeps the card and the texts it had.
    if (!view || !itemTemplate || !buyData)
        return;
    // The template is wrapped in a card of its own, because the shared Buy takes a card. The offer
    // has to be added to it, or Buy would return at its first check.
    _card = std::make_shared<ItemCardData>(itemTemplate, nullptr);
    _card->ItemBuyData = buyData;
    const ConsumableLook look = LookOfConsumable(*itemTemplate, buyData->Count);
    view->_title->SetText(Localization::GetTranslation(look.Name));
    view->_description->SetText(Localization::GetTranslation(look.Description));
    view->_buyButton->Setup(UIUtils::KiloFormatWithoutSpace(buyData->Price), buyData->CurrencyType);
    view->_shopItemCell->Owner()->SetActive(true);
    view->_shopItemCell->Setup(
        {.ItemId = itemTemplate->Id, .Title = look.Name, .Icon = look.Icon, .Count = CountText(look.Count)});
    view->_shopItemCell->ApplyCellColor(CardColor());
}

void ConsumableBuyWindowController::EnableBuying(bool isOn)
{
    // Buy runs with the window open, but the answer may find it closed.
    if (LocalView())
        LocalView()->_buyButton->UIButton->SetAvailable(isOn);
}

} // namespace UISystem
