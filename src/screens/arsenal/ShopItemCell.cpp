#include "screens/arsenal/ShopItemCell.h"

#include "core/data/Localization.h"
#include "engine/base/Utf.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "screens/system/UniversalBuyButton.h"
#include "ui/widgets/HSVHelper.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"

using Client::Localization;
using Engine::Text;
using Shared::Messages::CurrencyType;

namespace UISystem {

namespace {

void ShowPrice(Engine::Label& label, std::string_view price, CurrencyType currency, Engine::SceneObject& silver,
               Engine::SceneObject& gold)
{
    label.SetText(price);
    ShowCurrency(currency, silver, gold);
    if (!price.empty())
        return;
    silver.SetActive(false);
    gold.SetActive(false);
}

} // namespace

// --- The tile

void ShopItemCell::Setup(const ShopItemCellData& data)
{
    _itemID = data.ItemId;
    _titleLbl->SetText(Engine::WithUpperFirst(Localization::GetTranslation(data.Title).Str()));
    const Text translated = Localization::GetTranslation(data.SubTitle);
    _subTitleLbl->SetText(translated.empty() ? data.SubTitle : translated);
    _imgIcon->SetSprite(data.Icon);
    _countLbl->SetText(data.Count);
    ShowPrice(*_priceLbl, data.Price, data.Currency, *_imgPriceSilver, *_imgPriceGold);

    const bool isCurrency = data.Reward == CurrencyType::Silver || data.Reward == CurrencyType::Gold;
    _titleLbl->Owner()->SetActive(!isCurrency);
    _subTitleLbl->Owner()->SetActive(!isCurrency && !data.SubTitle.empty());
    _countLbl->Owner()->SetActive(!isCurrency && data.ShowsCount);
    _objRewardContainer->SetActive(isCurrency);
    _lblReward->SetText(data.Count);
    ShowCurrency(data.Reward, *_imgRewardSilver, *_imgRewardGold);
    if (_bgPattern)
        _bgPattern->Owner()->SetActive(false);
}

void ShopItemCell::SetupBgPattern(std::shared_ptr<Engine::Sprite> pattern, bool isActive)
{
    if (!_bgPattern)
        return;
    _bgPattern->Owner()->SetActive(isActive);
    _bgPattern->SetSprite(std::move(pattern));
}

void ShopItemCell::ApplyCellColor(const Client::HSVSettings& settings)
{
    HSVHelper::ApplyHSV(*_bgIHsvModifier, settings);
}

void ShopItemCell::ShowView(int priority)
{
    _subscriptions.Clear();
    _subscriptions.Add(_buyBtn->Command().OnClick, [this](UIButton&) { OnBuyBtnClicked.Raise(_itemID); });
    UIScrollViewCell::ShowView(priority);
}

void ShopItemCell::HideView()
{
    UIScrollViewCell::HideView();
    _subscriptions.Clear();
}

// --- The tile with a button

void ShopItemCellWithBuy::Setup(const ShopItemCellData& data)
{
    _itemId = data.ItemId;
    ShopItemCellData unpriced = data; // The button tells the price.
    unpriced.Price.clear();
    _shopItemCell->Setup(unpriced);
    ShowPrice(*_lblPrice, data.Price, data.Currency, *_imgPriceSilver, *_imgPriceGold);
}

void ShopItemCellWithBuy::EnableBuyBtn(bool enable) { _btnBuy->SetAvailable(enable); }

void ShopItemCellWithBuy::ShowBuyBtn(bool show)
{
    _btnBuyObject->SetActive(show);
    EnableBuyBtn(show);
}

void ShopItemCellWithBuy::SetOpacity(float alpha) { _canvasGroup->SetAlpha(alpha); }

void ShopItemCellWithBuy::ShowView(int priority)
{
    _subscriptions.Clear();
    _subscriptions.Add(_btnBuy->Command().OnClick, [this](UIButton&) { OnBuyBtnClicked.Raise(_itemId, *this); });
    _shopItemCell->Owner()->SetActive(true);
    UIScrollViewCell::ShowView(priority);
}

void ShopItemCellWithBuy::HideView()
{
    UIScrollViewCell::HideView();
    if (_shopItemCell)
        _shopItemCell->Owner()->SetActive(false);
    _subscriptions.Clear();
}

} // namespace UISystem
