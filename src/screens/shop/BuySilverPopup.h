#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}
namespace Shared::Messages {
struct BuySilverForGoldResponse;
}

namespace UISystem {

class ItemFlowController;
class UIButton;

class BuySilverPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<UIButton> BtnCloseBack; ///< The dark area around the window.
    Engine::Ref<UIButton> BtnBuy;
    Engine::Ref<Engine::Label> LblSilverToBuy;
    Engine::Ref<Engine::Label> LblGoldToPay;
    Engine::Ref<Engine::Label> LblGold;
    Engine::Ref<Engine::Label> LblSilver;
    Engine::Ref<Engine::SceneObject> ImgSilver; ///< The picture to which the silver flies.

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(BtnCloseBack), FIELD(BtnBuy), FIELD(LblSilverToBuy),
           FIELD(LblGoldToPay), FIELD(LblGold), FIELD(LblSilver), FIELD(ImgSilver))
};

/// Offers the silver that the player lacks for something, and exactly as much, for gold.
class BuySilverPopupController final : public WindowController<BuySilverPopupView> {
public:
    explicit BuySilverPopupController(Client::CoreLoop::CoreServices& services);
    ~BuySilverPopupController() override;

    void Setup(uint64_t neededSilver);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using Response = Shared::Messages::BuySilverForGoldResponse;

    void ShowPrice();
    void HandleBuyCurrencyClick(UIButton& button);
    void OnBuySilverForGoldResponse(const std::shared_ptr<Response>& response);
    void HandleGoldFlowEnded() { HideWindow(); }
    void TrackEvent(const char* name) const;

    Client::CoreLoop::CoreServices& _services;
    Client::PendingRequest<Response> _purchase;
    const std::shared_ptr<ItemFlowController> _itemFlowController;
    uint64_t _neededSilver = 0;
    uint64_t _boughtSilver = 0; ///< What the latest purchase brings.
    uint64_t _goldToPurchase = 0; ///< The price in gold, which is 0 when this amount of silver is not sold.
    bool _isSilverComing = false; ///< The silver flies in, and then the window closes.
};

} // namespace UISystem
