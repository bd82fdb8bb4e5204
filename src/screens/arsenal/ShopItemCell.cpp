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

void ShopItemCell::Setup(const Text& itemID, std::string_view title, std::string_view subTitle,
                         std::shared_ptr<Engine::Sprite> icon, std::string_view countLabel, std::string_view price,
                         CurrencyType currencyType, CurrencyType rewardCurrency, bool showCount)
{
    _itemID = itemID;
    _titleLbl->SetText(Engine::WithUpperFirst(Localization::GetTranslation(title).Str()));
    const Text translated = Localization::GetTranslation(subTitle);
    _subTitleLbl->SetText(translated.empty() ? subTitle : translated.Str());
    _imgIcon->SetSprite(std::move(icon));
    _countLbl->SetText(countLabel);
    ShowPrice(*_priceLbl, price, currencyType, *_imgPriceSilver, *_imgPriceGold);

    const bool isCurrency = rewardCurrency == CurrencyType::Silver || rewardCurrency == CurrencyType::Gold;
    _titleLbl->Owner()->SetActive(!isCurrency);
    _subTitleLbl->Owner()->SetActive(!isCurrency && !subTitle.empty());
    _countLbl->Owner()->SetActive(!isCurrency && showCount);
    _objRewardContainer->SetActive(isCurrency);
    _lblReward->SetText(countLabel);
    ShowCurrency(rewardCurrency, *_imgRewardSilver, *_imgRewardGold);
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

void ShopItemCellWithBuy::Setup(const Text& itemID, std::string_view title, std::string_view subTitle,
                                std::shared_ptr<Engine::Sprite> icon, std::string_view countLabel,
                                std::string_view price, CurrencyType currencyType, CurrencyType rewardCurrency,
                                bool showCount)
{
    _itemId = itemID;
    _shopItemCell->Setup(itemID, title, subTitle, std::move(icon), countLabel, /*price=*/"", currencyType,
                         rewardCurrency, showCount);
    ShowPrice(*_lblPrice, price, currencyType, *_imgPriceSilver, *_imgPriceGold);
}

void ShopItemCellWithBuy::EnableBuyBtn(bool enable) { _btnBuy->SetEnable(enable); }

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
