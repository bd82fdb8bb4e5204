#pragma once

#include <memory>
#include <string>

#include "core/services/Forward.h"
#include "model/shop/SpecialOffers.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Image;
}

namespace UISystem {

class OneTimeSpecialOfferCloseController;
class SpecialOfferBody;
class UIButton;

class SpecialOfferView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnClose;
    Engine::Ref<UIButton> _btnCloseCross;
    Engine::Ref<SpecialOfferBody> _offerBody;
    Engine::Ref<Engine::Image> _bgPatternImg;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnClose), FIELD(_btnCloseCross), FIELD(_offerBody), FIELD(_bgPatternImg))
};

/// Shows a special offer on the whole screen. The player cannot buy it here, as it is sold for real money.
class SpecialOfferController final : public WindowController<SpecialOfferView> {
public:
    using SpecialOfferGroupEntity = Shared::Messages::SpecialOffer::SpecialOfferGroupEntity;
    using SpecialOfferGroupTemplate = Shared::Messages::SpecialOffer::SpecialOfferGroupTemplate;

    explicit SpecialOfferController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

    /// Sets the offer. It has to be called before the show.
    void SetupData(std::shared_ptr<SpecialOfferGroupEntity> offer,
                   std::shared_ptr<SpecialOfferGroupTemplate> specialOfferGroup, int32_t tier);
    /// Sets how the window was opened: "mm" when the player asked for it, "face" when it came by itself.
    void SetShowSource(std::string source) { _showSource = std::move(source); }

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void HandleTimerEnded() { HideWindow(); }
    void Leave(const char* exitType);
    void HandleBackToPurchase() { CloseConfirmation(); }
    void HandleCloseConfirmed() { HideWindow(); }
    void CloseConfirmation();

    Client::CoreLoop::CoreServices& _services;
    std::shared_ptr<SpecialOfferGroupEntity> _offerGroup;
    std::shared_ptr<SpecialOfferGroupTemplate> _specialOfferGroup;
    int32_t _currentTier = 0;
    std::string _showSource;
    /// The window that asks before the offer is closed, while it is open.
    std::shared_ptr<OneTimeSpecialOfferCloseController> _oneTimeCloseController;
};

} // namespace UISystem
