#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "screens/arsenal/ItemCardData.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class CanvasGroup;
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace UISystem {

class RoomConsumablesHolder;
class UIButton;

using Shared::Messages::Configs::ConsumableType;

/// The tile of one kind of booster, which is sold in packs.
class ShopItemConsumableCell final : public Engine::Behaviour {
public:
    Engine::UniqueEvent<ConsumableType, ShopItemConsumableCell&> OnBuyBtnClicked;

    void Setup(std::shared_ptr<Engine::Sprite> icon, std::string_view title, ConsumableType consumableType);
    void SetOpacity(float alpha);

    // Lets the tile react to taps. It has to be called when its cell appears.
    void ShowView(int priority);
    void HideView() { _subscriptions.Clear(); }

    FIELDS(FIELD(_imgIcon), FIELD(_titleLbl), FIELD(_btnBuy), FIELD(_canvasGroup))

private:
    Engine::Ref<Engine::Image> _imgIcon;
    Engine::Ref<Engine::Label> _titleLbl;
    Engine::Ref<UIButton> _btnBuy;
    Engine::Ref<Engine::CanvasGroup> _canvasGroup;

    ConsumableType _consumableType{};
    Engine::Subscriptions _subscriptions;
};

/// The row with the boosters of the store, and how many the player has.
class ShopConsumablesCell final : public UIScrollViewCell {
public:
    /// Tells the packs of one kind. There may be none.
    Engine::UniqueEvent<const std::vector<ItemCard>&, ConsumableType> OnBuyBtnClicked;

    void Setup(std::string_view title, std::vector<ItemCard> itemCardDatas, Client::IPlayerData& playerData);

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), OPTIONAL(_titleLbl), FIELD(_itemCells, 3), FIELD(_consumableHolder))

private:
    void SetupConsumablesHolder(Client::IPlayerData& playerData);
    void HandlePresetItemClicked(ConsumableType type, ShopItemConsumableCell& button);

    Engine::Ref<Engine::Label> _titleLbl;
    Engine::List<Engine::Ref<ShopItemConsumableCell>> _itemCells;
    Engine::Ref<RoomConsumablesHolder> _consumableHolder;

    std::vector<ItemCard> _itemCardDatas;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
