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

/// The button of the home page that shows the present special offer, and opens its window. The page shows the button
/// while there is an offer.
class SpecialOfferMMBtn final : public Engine::Behaviour {
public:
    Engine::Event<> OnTimerEnded;

    /// Sets up the button. It has to be called at each show of the page.
    void Setup(Client::CoreLoop::CoreServices& services);
    void UpdateBtnVisual();
    /// Shows the player an offer that they did not ask for: the one-time offer, or else the present special offer.
    /// Calls back when its window is closed, and at once when the game's configs do not know the offer. Without any
    /// offer, nothing happens.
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
    /// Opens an offer's window. The answer is false when the game's configs do not know the offer.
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
