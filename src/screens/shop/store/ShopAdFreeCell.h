#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/data/EffectVisuals.h"
#include "engine/base/Subscriptions.h"
#include "foundation/GameTimer.h"
#include "model/ads/Placements.h"
#include "screens/arsenal/ItemCardData.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class GrayEffect;
class Label;
} // namespace Engine

namespace UISystem {

class ShopItemCell;
class UIButton;
class UIHsvModifierUpdated;

/// The card of a reward for an advertisement. The reward can be had now, again after some time, or not at all.
class ShopAdCard final : public Engine::Behaviour {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    struct ShopAdCardData {
        ShopAdCard::PlacementId PlacementId{};
        double Time = -1.0; ///< The seconds until the reward can be had again. They are 0 or less when nobody knows.
        bool IsAvailable = false;
    };

    Engine::UniqueEvent<PlacementId> OnClick;
    Engine::UniqueEvent<PlacementId> OnCooldownEnded;

    void Setup(const ItemCardData& data, const ShopAdCardData& cardData);
    // Shows the card. It has to be called when its cell appears.
    void Activate();
    void Clear();

    FIELDS(FIELD(_item), FIELD(_itemDisabledState), FIELD(_imgIconEffect), FIELD(_imgAdEffect), FIELD(_imgBadge),
           FIELD(_button), FIELD(_buttonHSV), FIELD(_imgTimer))

private:
    void ShowState();
    void HandleTimerTick();
    void HandleTimerEnded() { OnCooldownEnded.Raise(_placementId); }

    Engine::Ref<ShopItemCell> _item;
    Client::HSVSettings _itemDisabledState; ///< The colours of the tile while the reward can not be had.
    Engine::Ref<Engine::GrayEffect> _imgIconEffect;
    Engine::Ref<Engine::GrayEffect> _imgAdEffect;
    Engine::Ref<Engine::SceneObject> _imgBadge; ///< The badge is seen on a chest that can be had.
    Engine::Ref<UIButton> _button;
    Engine::Ref<UIHsvModifierUpdated> _buttonHSV;
    Engine::Ref<Engine::SceneObject> _imgTimer;

    PlacementId _placementId{};
    bool _isAvailable = false;
    int64_t _cooldownEnd = 0; ///< Unix seconds
    std::unique_ptr<GameTimer> _timer; ///< The timer exists from the card's first cooldown on.
    Engine::Subscriptions _subscriptions;
};

struct FreeItem {
    ItemCard Card;
    ShopAdCard::ShopAdCardData AdCard;
};

/// The row with the free items of the store.
class ShopAdFreeCell final : public UIScrollViewCell {
public:
    Engine::UniqueEvent<ShopAdCard::PlacementId> OnAdCardClick;
    Engine::UniqueEvent<ShopAdCard::PlacementId> OnAdCardCooldownEnded;

    /// Shows the items. Cards beyond them are hidden.
    void Setup(std::string_view title, const std::vector<FreeItem>& items);

    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_lblTitle), FIELD(_cards, 3))

private:
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::List<Engine::Ref<ShopAdCard>> _cards;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
