#pragma once

#include <memory>
#include <string>

#include "core/data/EffectVisuals.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "model/shop/CurrencyType.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class CanvasGroup;
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace UISystem {

class UIButton;
class UIHsvModifierUpdated;

/// The texts and pictures of a tile.
struct ShopItemCellData {
    using CurrencyType = Shared::Messages::CurrencyType;

    Engine::Text ItemId = "";
    Engine::Text Title = ""; ///< A key of the texts.
    Engine::Text SubTitle = ""; ///< A key of the texts, or a text that was made of one.
    std::shared_ptr<Engine::Sprite> Icon = nullptr;
    std::string Count = ""; ///< The count and the price are shown as they are.
    bool ShowsCount = true;
    /// The currency that the tile offers, if any. The count is then seen beside the currency's picture, and nothing
    /// else is said.
    CurrencyType Reward = CurrencyType::None;
    std::string Price = "";
    CurrencyType Currency = CurrencyType::None; ///< The currency of the price.
};

/// A tile with a thing that can be bought or won: its picture, name and number, or an amount of silver or gold.
class ShopItemCell final : public UIScrollViewCell {
public:
    Engine::UniqueEvent<const Engine::Text&> OnBuyBtnClicked; ///< Tells the item's id.

    void Setup(const ShopItemCellData& data);
    /// Shows a pattern behind the thing. `Setup` hides it again.
    void SetupBgPattern(std::shared_ptr<Engine::Sprite> pattern, bool isActive);
    void ApplyCellColor(const Client::HSVSettings& settings);
    void ApplyChestCellColor() { ApplyCellColor(Client::HSVSettings::Default); }
    void ApplySilverCellColor() { ApplyCellColor(Client::HSVSettings::Default); }
    void ApplyGoldCellColor() { ApplyCellColor(Client::HSVSettings::Default); }

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_bgIHsvModifier), OPTIONAL(_bgPattern), FIELD(_titleLbl),
           FIELD(_subTitleLbl), FIELD(_countLbl), FIELD(_imgIcon), FIELD(_buyBtn), FIELD(_priceLbl),
           FIELD(_imgPriceSilver), FIELD(_imgPriceGold), FIELD(_objRewardContainer), FIELD(_lblReward),
           FIELD(_imgRewardSilver), FIELD(_imgRewardGold))

private:
    Engine::Ref<UIHsvModifierUpdated> _bgIHsvModifier;
    Engine::Ref<Engine::Image> _bgPattern;
    Engine::Ref<Engine::Label> _titleLbl;
    Engine::Ref<Engine::Label> _subTitleLbl;
    Engine::Ref<Engine::Label> _countLbl;
    Engine::Ref<Engine::Image> _imgIcon;
    Engine::Ref<UIButton> _buyBtn; ///< The button covers the whole tile.
    Engine::Ref<Engine::Label> _priceLbl;
    Engine::Ref<Engine::SceneObject> _imgPriceSilver;
    Engine::Ref<Engine::SceneObject> _imgPriceGold;
    Engine::Ref<Engine::SceneObject> _objRewardContainer;
    Engine::Ref<Engine::Label> _lblReward;
    Engine::Ref<Engine::SceneObject> _imgRewardSilver;
    Engine::Ref<Engine::SceneObject> _imgRewardGold;

    Engine::Text _itemID = "";
    Engine::Subscriptions _subscriptions;
};

/// A tile with a button to buy what is on it.
class ShopItemCellWithBuy final : public UIScrollViewCell {
public:
    Engine::UniqueEvent<const Engine::Text&, ShopItemCellWithBuy&> OnBuyBtnClicked; ///< Tells the item's id.

    void Setup(const ShopItemCellData& data);
    void ApplyCellColor(const Client::HSVSettings& settings) { _shopItemCell->ApplyCellColor(settings); }
    void ApplyChestCellColor() { _shopItemCell->ApplyChestCellColor(); }
    void ApplySilverCellSetup() { _shopItemCell->ApplySilverCellColor(); }
    void EnableBuyBtn(bool enable);
    void ShowBuyBtn(bool show);
    void SetOpacity(float alpha);

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_shopItemCell), FIELD(_imgPriceSilver), FIELD(_imgPriceGold),
           FIELD(_lblPrice), FIELD(_btnBuy), FIELD(_btnBuyObject), FIELD(_canvasGroup))

private:
    Engine::Ref<ShopItemCell> _shopItemCell;
    Engine::Ref<Engine::SceneObject> _imgPriceSilver;
    Engine::Ref<Engine::SceneObject> _imgPriceGold;
    Engine::Ref<Engine::Label> _lblPrice;
    Engine::Ref<UIButton> _btnBuy;
    Engine::Ref<Engine::SceneObject> _btnBuyObject;
    Engine::Ref<Engine::CanvasGroup> _canvasGroup;

    Engine::Text _itemId = "";
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
