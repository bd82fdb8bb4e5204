#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "screens/arsenal/ItemCardData.h"
#include "screens/arsenal/buy/TryPurchase.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Image;
class Label;
class Sprite;
} // namespace Engine
namespace Shared::Messages {
struct PurchaseItemResponse;
}

namespace UISystem {

class ShopItemCell;
class ShopItemCellWithBuy;
class UIButton;
class UniversalBuyButton;

/// The window that tells what a booster does.
class ConsumableInfoWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Label> _title;
    Engine::Ref<Engine::Label> _description;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnClose), FIELD(_icon), FIELD(_title), FIELD(_description))
};

class ConsumableInfoWindowController final : public WindowController<ConsumableInfoWindowView> {
public:
    /// Sets the texts by their keys. The window must be shown already.
    void Setup(std::string_view title, std::string_view description, std::shared_ptr<Engine::Sprite> icon);

protected:
    void OnWindowDidShow() override;
};

/// The common part of the two windows that sell boosters. After a purchase, nothing else can be bought until the
/// answer.
class ConsumablePurchase {
public:
    NotEnoughCurrencyEvent OnNotEnoughCurrency;

protected:
    using Response = std::shared_ptr<Shared::Messages::PurchaseItemResponse>;

    explicit ConsumablePurchase(Client::CoreLoop::CoreServices& services);
    virtual ~ConsumablePurchase() = default;

    virtual void EnableBuying(bool isOn) = 0;
    void Buy(const ItemCardData& card);

    Client::CoreLoop::CoreServices& _services;
    PendingPurchase _purchase;

private:
    void OnPurchaseItemResponse(const Response& response);

    std::string _price; ///< The price of the purchase, as analytics hear it.
};

class ConsumableShopBuyWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<Engine::Image> _icon;
    Engine::Ref<Engine::Label> _description;
    Engine::Ref<Engine::Label> _title;
    Engine::Ref<ShopItemCellWithBuy> _shopItemCellWithBuy;
    Engine::Ref<ShopItemCellWithBuy> _shopItemCellWithBuy1;
    Engine::Ref<ShopItemCellWithBuy> _shopItemCellWithBuy2;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnClose), FIELD(_icon), FIELD(_description), FIELD(_title),
           FIELD(_shopItemCellWithBuy), FIELD(_shopItemCellWithBuy1), FIELD(_shopItemCellWithBuy2))
};

/// Sells the packs of one kind of booster, up to three.
class ConsumableShopBuyWindowController final : public WindowController<ConsumableShopBuyWindowView>,
                                                public ConsumablePurchase {
public:
    Engine::Event<const ItemCard&> OnBuyBtnClicked;

    explicit ConsumableShopBuyWindowController(Client::CoreLoop::CoreServices& services)
        : ConsumablePurchase(services)
    {
    }

    /// Sets the packs, and the texts by their keys. The window must be shown already.
    void Setup(std::vector<ItemCard> itemCardDatas, std::string_view title, std::string_view description,
               std::shared_ptr<Engine::Sprite> icon);

protected:
    void OnWindowDidShow() override;

private:
    std::vector<Engine::Ref<ShopItemCellWithBuy>> Slots() const;
    void EnableBuying(bool isOn) override;
    void HandlePresetItemClicked(const Engine::Text& id);

    std::vector<ItemCard> _itemCardDatas;
};

class ConsumableBuyWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<Engine::Label> _title;
    Engine::Ref<UniversalBuyButton> _buyButton;
    Engine::Ref<Engine::Label> _description;
    Engine::Ref<ShopItemCell> _shopItemCell;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnClose), FIELD(_title), FIELD(_buyButton), FIELD(_description),
           FIELD(_shopItemCell))
};

/// Sells one booster or pack.
class ConsumableBuyWindowController final : public WindowController<ConsumableBuyWindowView>,
                                            public ConsumablePurchase {
public:
    explicit ConsumableBuyWindowController(Client::CoreLoop::CoreServices& services)
        : ConsumablePurchase(services)
    {
    }

    /// Sets the booster or pack. The window must be shown already.
    void Setup(const std::shared_ptr<ItemCardData::BaseEntityTemplate>& itemTemplate,
               const std::shared_ptr<ItemCardData::BuyData>& buyData);

protected:
    void OnWindowDidShow() override;

private:
    void EnableBuying(bool isOn) override;

    ItemCard _card;
};

} // namespace UISystem
