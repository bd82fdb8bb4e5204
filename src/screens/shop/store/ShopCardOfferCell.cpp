/*
 * Shows a row of item cards with prices and a countdown for the whole row. Setup keeps the items,
 * fills the cards and starts the timer, while ShowView connects the cards and the timer to the
 * row, and HideView disconnects them. The timer is made in OnCreated, which therefore has to run
 * before ShowView or a Setup with a positive time. A purchase starts as an item id from a card and
 * leaves the row as the full item.
 */
#include "screens/shop/store/ShopCardOfferCell.h"

#include <algorithm>

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/shop/store/ShopCell.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"

using Shared::Messages::CurrencyType;

namespace UISystem {

namespace {

constexpr const char* TIMER_TITLE_FORMAT = "{0:00} : {1:00} : {2:00}";

} // namespace

// --- One card

void ShopOfferCard::OnEnabled()
{
    // The id is read at the tap, not here, so the card can be given another item without
    // subscribing again.
    _subscriptions.Add(_buyButton->Command().OnClick, [this](UIButton&) { OnBuyClick.Raise(ItemCardView->ItemId()); });
}

void ShopOfferCard::Setup(CurrencyType currencyType, uint64_t price, int32_t countLeft)
{
    _buyButton->SetText(UIUtils::KiloFormatWithoutSpace(price));
    _goldImg->SetActive(currencyType == CurrencyType::Gold);
    _silverImg->SetActive(currencyType == CurrencyType::Silver);
    // An item with nothing left keeps its price, but the button is disabled and its picture drawn
    // at half opacity.
    _buyButton->SetEnable(countLeft > 0);
    _imgBuyButton->SetColor(Engine::Color::WHITE.WithAlpha(countLeft > 0 ? 1.0f : 0.5f));
}

// --- The row

void ShopCardOfferCell::OnCreated() { _timer = std::make_unique<GameTimer>(Director::Instance().StateScheduler()); }

void ShopCardOfferCell::Setup(std::string_view title, std::vector<ItemCard> itemCardDatas, float timeToUpdate)
{
    _itemCardDatas = std::move(itemCardDatas);
    ShowSectionTitle(_titleLbl.Get(), title);
    if (_subTitleLbl)
        _subTitleLbl->SetText("");
    // The shorter of the two lists sets the limit, so neither surplus cards nor surplus items are
    // read out of range.
    for (size_t i = 0; i < std::min(_shopItemCells.size(), _itemCardDatas.size()); ++i) {
        const ItemCardData::BuyData& offer = *_itemCardDatas[i]->ItemBuyData;
        ShopOfferCard& card = *_shopItemCells[i];
        card.ItemCardView->ResetCard();
        card.Setup(offer.CurrencyType, offer.Price, offer.Count);
        card.ItemCardView->Setup(_itemCardDatas[i], /*is3D=*/false);
    }
    ShowCards();
    StartTimer(timeToUpdate);
}

void ShopCardOfferCell::ShowCards()
{
    for (size_t i = 0; i < _shopItemCells.size(); ++i) {
        _shopItemCells[i]->Owner()->SetActive(i < _itemCardDatas.size());
        _shopItemCells[i]->ItemCardView->Owner()->SetActive(true);
    }
}

void ShopCardOfferCell::StartTimer(float time)
{
    if (time <= 0.0f)
        return;
    _timer->Reset();
    _timer->StartInRealTime(time);
    // Setup has just emptied the subtitle, so the time is written at once instead of at the first
    // tick. For 3725 seconds the label reads "01 : 02 : 05".
    HandleTimerTick();
}

void ShopCardOfferCell::HandleTimerTick()
{
    const GameTimerExtention& left = _timer->Extention;
    if (_subTitleLbl)
        _subTitleLbl->SetText(Engine::Format(TIMER_TITLE_FORMAT, left.HoursLeft, left.MinutesLeft, left.SecondsLeft));
}

void ShopCardOfferCell::ShowView(int priority)
{
    _subscriptions.Clear();
    for (const auto& card : _shopItemCells)
        _subscriptions.Add(card->OnBuyClick, {*this, &ShopCardOfferCell::HandlePresetItemClicked});
    ShowCards();
    _subscriptions.Add(_timer->Extention.OnTick, {*this, &ShopCardOfferCell::HandleTimerTick});
    _subscriptions.Add(_timer->OnTimerEnded, {*this, &ShopCardOfferCell::HandleTimerEnded});
    UIScrollViewCell::ShowView(priority);
}

void ShopCardOfferCell::HideView()
{
    UIScrollViewCell::HideView();
    _subscriptions.Clear();
}

void ShopCardOfferCell::HandlePresetItemClicked(const Engine::Text& id)
{
    // An id that matches none of the row's present items raises no event.
    if (const ItemCard card = FindCard(_itemCardDatas, id))
        OnBuyBtnClicked.Raise(card);
}

} // namespace UISystem
