#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"
#include "foundation/GameTimer.h"
#include "model/shop/SpecialOffers.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace UISystem {

class BaseController;
class SpecialOfferController;
class UIButton;

/// On the home page: the special offer that is on, and the way to its window. The page shows it while there is one.
class SpecialOfferMMBtn final : public Engine::Behaviour {
public:
    Engine::Event<> OnTimerEnded;

    /// At each show of the page.
    void Setup(Client::CoreLoop::CoreServices& services);
    void UpdateBtnVisual();
    /// Shows the player an offer that they did not ask for: the one-time offer, else the one that is on. Calls back
    /// when its window is closed, and at once when the game's configs do not know the offer. Without any, nothing
    /// happens.
    void TryShowOfferWindow(Engine::Action<> onClose);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_openBtn), FIELD(_discauntLabel), FIELD(_timerLabel), FIELD(_btnImage))

private:
    using SpecialOfferGroupEntity = Shared::Messages::SpecialOffer::SpecialOfferGroupEntity;

    void Subscribe();
    void HandleActiveOfferUpdated();
    void StartTimer(int32_t expireTimestamp);
    void HandleTimerTick();
    void HandleTimerEnded();
    void OnClick(UIButton& button);
    /// False when the game's configs do not know it.
    bool ShowOfferWindow(const std::shared_ptr<SpecialOfferGroupEntity>& offer, int32_t tier, const char* source);
    void HandleForcedWindowHidden(BaseController& window);
    void SendAnalyticOnOfferShowToFace(const Engine::Text& offerId, int32_t tier) const;

    Engine::Ref<UIButton> _openBtn;
    Engine::Ref<Engine::Label> _discauntLabel;
    Engine::Ref<Engine::Label> _timerLabel;
    Engine::Ref<Engine::Image> _btnImage;

    Client::CoreLoop::CoreServices* _services = nullptr;
    std::shared_ptr<SpecialOfferController> _specialOfferController;
    std::unique_ptr<GameTimer> _timer;
    Engine::Action<> _callbackOnForceShowed;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
