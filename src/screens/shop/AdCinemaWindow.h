#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Color.h"
#include "engine/base/Subscriptions.h"
#include "engine/ui/Box.h"
#include "foundation/GameTimer.h"
#include "integrations/AdIntegration.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Image;
class Label;
class Sprite;
} // namespace Engine
namespace Shared::Messages::Cinema {
struct CinemaAd;
}

namespace UISystem {

class UIButton;
class UIHsvModifierUpdated;

/// The reward of a place in the cinema.
struct CinemaReward {
    Engine::Text Name = ""; ///< A key of the texts.
    std::shared_ptr<Engine::Sprite> Icon;
    uint32_t Count = 1;
    bool IsBall = false;
    bool HasInfo = false; ///< There is more to tell about the reward.
};

/// A place in the cinema with its reward, which was collected, can be watched for now, or is still locked.
class AdCinemaSlot final : public Engine::Behaviour {
public:
    Engine::UniqueEvent<int32_t> OnCollectClick; ///< Tells the place's number.
    Engine::UniqueEvent<int32_t> OnInfoClick;

    void Setup(int32_t slotOrder, int32_t activeOrder, const CinemaReward& reward, bool isAdAvailable);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_backGradient), FIELD(_activeGradient), FIELD(_collectedGradient), FIELD(_imgLock), FIELD(_objShine),
           FIELD(_btnCollect), FIELD(_hsvModifier), FIELD(_btnItemInfo), FIELD(_imgCheckSign), FIELD(_lblName),
           FIELD(_lblCount), FIELD(_objBallHolder), FIELD(_imgBallIcon), FIELD(_imgItemIcon),
           FIELD(_textColorCollected), FIELD(_iconColorCollected))

private:
    Engine::Ref<Engine::Box> _backGradient;
    std::shared_ptr<Engine::BoxLook> _activeGradient;
    std::shared_ptr<Engine::BoxLook> _collectedGradient;
    Engine::Ref<Engine::SceneObject> _imgLock;
    Engine::Ref<Engine::SceneObject> _objShine; ///< The shine lies behind the reward that can be watched for.
    Engine::Ref<UIButton> _btnCollect;
    Engine::Ref<UIHsvModifierUpdated> _hsvModifier; ///< The colours of the button, while it can be used.
    Engine::Ref<UIButton> _btnItemInfo;
    Engine::Ref<Engine::SceneObject> _imgCheckSign;
    Engine::Ref<Engine::Label> _lblName;
    Engine::Ref<Engine::Label> _lblCount;
    Engine::Ref<Engine::SceneObject> _objBallHolder;
    Engine::Ref<Engine::Image> _imgBallIcon;
    Engine::Ref<Engine::Image> _imgItemIcon;
    Engine::Color _textColorCollected{1.0f, 1.0f, 1.0f, 0.5f};
    Engine::Color _iconColorCollected{0.6f, 0.6f, 0.6f, 1.0f};

    int32_t _slotOrder = 0;
    Engine::Subscriptions _subscriptions;
};

class AdCinemaWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<Engine::Label> _lblTimer;
    Engine::List<Engine::Ref<AdCinemaSlot>> _slots;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnClose), FIELD(_lblTimer), FIELD(_slots, 4))
};

/// Rewards for watching one advertisement after the other. The server says which comes next, and begins anew each day.
class AdCinemaWindowController final : public WindowController<AdCinemaWindowView> {
public:
    explicit AdCinemaWindowController(Client::CoreLoop::CoreServices& services);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using PlacementId = Client::AdIntegration::PlacementId;

    void UpdateAdCinemaData();
    void ShowSlots();
    CinemaReward RewardOf(const Shared::Messages::Cinema::CinemaAd& ad) const;
    std::shared_ptr<Shared::Messages::Cinema::CinemaAd> FindAd(int32_t order) const;
    void HandleTimerTick();
    void HandleCollectClicked(int32_t order);
    void HandleInfoClicked(int32_t order);
    void HandleAdLoaded(PlacementId placement);
    void OnRewardForPlacementReceived(PlacementId placement, const Client::AdIntegration::Reward& entity);

    Client::CoreLoop::CoreServices& _services;
    GameTimer _timer; ///< Counts down until all places begin anew.
    uint32_t _activeSlotCount = 1; ///< The number of things that the next reward gives.
};

} // namespace UISystem
