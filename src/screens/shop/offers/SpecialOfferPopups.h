#pragma once

#include "core/services/Forward.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Shared::Messages::Entities::Templates {
struct SpecialOfferItemTemplate;
}

namespace UISystem {

class ChestOpenCards;
class UIButton;

class SpecialOfferInfoPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnCloseCross;
    Engine::Ref<ChestOpenCards> _objRewardHolder;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnCloseCross), FIELD(_objRewardHolder))
};

/// Shows everything that is in a special offer.
class SpecialOfferInfoPopupController final : public WindowController<SpecialOfferInfoPopupView> {
public:
    explicit SpecialOfferInfoPopupController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

    /// Sets the offer. The window must be shown already.
    void Setup(const Shared::Messages::Entities::Templates::SpecialOfferItemTemplate& itemTemplate);

protected:
    void OnWindowDidShow() override;

private:
    Client::CoreLoop::CoreServices& _services;
};

class OneTimeSpecialOfferCloseView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnBackToPurchase;
    Engine::Ref<UIButton> _btnClose;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnBackToPurchase), FIELD(_btnClose))
};

/// Asks before an offer that does not come back is closed. Whoever opens the window hides it when there is an answer.
class OneTimeSpecialOfferCloseController final : public WindowController<OneTimeSpecialOfferCloseView> {
public:
    Engine::UniqueEvent<> OnBackToPurchase;
    Engine::UniqueEvent<> OnClose;

protected:
    void OnWindowDidShow() override;
};

} // namespace UISystem
