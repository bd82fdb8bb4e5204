#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "integrations/AdIntegration.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}
namespace Shared::Messages {
struct OneTimeAdOffer;
}

namespace UISystem {

class ChestOpenItemCard;
class OneTimeSpecialOfferCloseController;
class UIButton;

class TutorialAdOfferView final : public BaseView {
public:
    Engine::Ref<UIButton> _btnCloseCross;
    Engine::Ref<UIButton> _btnWatch;
    Engine::Ref<ChestOpenItemCard> _itemCard;
    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::Label> _lblSubtitle;

    FIELDS(FIELDS_OF(BaseView), FIELD(_btnCloseCross), FIELD(_btnWatch), FIELD(_itemCard), FIELD(_lblTitle),
           FIELD(_lblSubtitle))
};

/// An offer of the tutorial for a video, or for another advertisement where the remote settings say so.
struct TutorialAdOffer {
    Client::AdIntegration::PlacementId Rewarded;
    Client::AdIntegration::PlacementId Interstitial;
    const char* InterstitialKey; ///< The key of the remote setting.
    const char* Event; ///< The event that tells of the showing.
};

/// Offers one thing for one advertisement, in the tutorial, or when the server offers it once. A window is made for
/// each showing, and set up right after the show.
class TutorialAdOfferController final : public WindowController<TutorialAdOfferView> {
public:
    using PlacementId = Client::AdIntegration::PlacementId;

    Engine::Event<PlacementId> OnWatchAdClicked;
    Engine::Event<PlacementId> OnCloseClicked; ///< The player does not want the offer.

    explicit TutorialAdOfferController(Client::CoreLoop::CoreServices& services);
    ~TutorialAdOfferController() override;

    /// Shows the window. The answer is null when there is no advertisement for it now.
    static std::shared_ptr<TutorialAdOfferController> TryShow(Client::CoreLoop::CoreServices& services,
                                                              const TutorialAdOffer& offer);
    void SetupForPlacement(PlacementId placementId);
    void SetupForOffer(const Shared::Messages::OneTimeAdOffer& oneTimeAdOffer, PlacementId placementId);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    /// The moments at which analytics hear of a placement.
    enum class Moment { Watch, Reward, Close, CloseConfirmed };

    void ShowTexts(std::string_view title, std::string_view subtitle);
    void SetupCard(const Engine::Text& rewardEntityId, uint32_t rewardCount);
    void TrackEvent(PlacementId placementId, Moment moment) const;
    void OnWatchClick(UIButton& button);
    void OnCloseClick(UIButton& button);
    void HandleAdForPlacementReceived(PlacementId placementId, const Client::AdIntegration::Reward& entity);
    void HandleBackToOffer();
    void HandleCloseConfirmed();

    Client::CoreLoop::CoreServices& _services;
    const std::shared_ptr<OneTimeSpecialOfferCloseController> _oneTimeCloseController;
    PlacementId _showedPlacementId{};
    Engine::Text _adOfferId = ""; ///< The id of a one-time offer.
    Engine::Text _rewardId = "";
};

} // namespace UISystem
