#pragma once

#include "core/services/Forward.h"
#include "model/ads/Placements.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace UISystem {

class UIButton;

class FreeSpinForAdPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<UIButton> BtnWatchAd;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(BtnWatchAd))
};

/// Offers one more turn of the wheel for an advertisement. The server gives the ticket, and whoever opened the popup
/// closes it.
class FreeSpinForAdPopupController final : public WindowController<FreeSpinForAdPopupView> {
public:
    Engine::Event<> OnCloseClicked; ///< The player does not want the turn, or there was no advertisement after all.
    Engine::Event<> OnAdsWatched;

    explicit FreeSpinForAdPopupController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;

    void EnableButtons(bool enabled);
    void HandleClose(UIButton&) { OnCloseClicked.Raise(); }
    void HandleWatch(UIButton&);
    void OnAdFailed(PlacementId placement);
    void OnAdReward(PlacementId placement, const std::shared_ptr<Shared::Messages::Entities::BaseEntity>& reward);

    Client::CoreLoop::CoreServices& _services;
};

} // namespace UISystem
