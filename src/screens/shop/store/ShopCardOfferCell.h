#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/base/Subscriptions.h"
#include "foundation/GameTimer.h"
#include "screens/arsenal/ItemCardData.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Graphic;
class Label;
} // namespace Engine

namespace UISystem {

class ItemCardView;
class UIButton;

/// An item's card with a price.
class ShopOfferCard final : public Engine::Behaviour {
public:
    Engine::UniqueEvent<const Engine::Text&> OnBuyClick; ///< Tells the item's id.

    Engine::Ref<UISystem::ItemCardView> ItemCardView;

    void Setup(Shared::Messages::CurrencyType currencyType, uint64_t price, int32_t countLeft);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(ItemCardView), FIELD(_buyButton), FIELD(_silverImg), FIELD(_goldImg), FIELD(_imgBuyButton))

private:
    Engine::Ref<UIButton> _buyButton;
    Engine::Ref<Engine::SceneObject> _silverImg;
    Engine::Ref<Engine::SceneObject> _goldImg;
    Engine::Ref<Engine::Graphic> _imgBuyButton;
    Engine::Subscriptions _subscriptions;
};

/// The row with the cards of the day, and how long they are for sale.
class ShopCardOfferCell final : public UIScrollViewCell {
public:
    Engine::UniqueEvent<const ItemCard&> OnBuyBtnClicked;
    Engine::UniqueEvent<> OnOfferTimerEnded;

    /// Shows the title by its key, and the items. Cards beyond them are hidden. Seconds of 0 or less leave the
    /// countdown as it is.
    void Setup(std::string_view title, std::vector<ItemCard> itemCardDatas, float timeToUpdate);

    void OnCreated() override;
    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), OPTIONAL(_titleLbl), OPTIONAL(_subTitleLbl), FIELD(_shopItemCells, 3))

private:
    void ShowCards();
    void StartTimer(float time);
    void HandleTimerTick();
    void HandleTimerEnded() { OnOfferTimerEnded.Raise(); }
    void HandlePresetItemClicked(const Engine::Text& id);

    Engine::Ref<Engine::Label> _titleLbl;
    Engine::Ref<Engine::Label> _subTitleLbl;
    Engine::List<Engine::Ref<ShopOfferCard>> _shopItemCells;

    std::vector<ItemCard> _itemCardDatas;
    std::unique_ptr<GameTimer> _timer; ///< The timer runs on while the cell is hidden.
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
