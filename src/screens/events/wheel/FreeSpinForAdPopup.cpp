/*
 * Lets the player watch an advertisement for a turn of the wheel, and tells the opener how it
 * ended. A tap on the watch button locks both buttons and starts the video; from then on the
 * events of the advertisement integration decide. A reward raises OnAdsWatched, while a failure or
 * a tap on close raises OnCloseClicked.
 */
#include "screens/events/wheel/FreeSpinForAdPopup.h"

#include "core/services/CoreServices.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

void FreeSpinForAdPopupController::OnWindowDidShow()
{
    Client::AdIntegration& ads = _services.AdIntegration();
    _subscriptions.Add(LocalView()->BtnClose->Command().OnClick, {*this, &FreeSpinForAdPopupController::HandleClose});
    _subscriptions.Add(LocalView()->BtnWatchAd->Command().OnClick, {*this, &FreeSpinForAdPopupController::HandleWatch});
    _subscriptions.Add(ads.AdRewardForPlacementFailed, {*this, &FreeSpinForAdPopupController::OnAdFailed});
    _subscriptions.Add(ads.AdRewardForPlacementReceived, {*this, &FreeSpinForAdPopupController::OnAdReward});
    _subscriptions.Add(ads.AdRewardForPlacementHidden, [this](PlacementId placement) {
        if (placement == PlacementId::AdFreeSpin)
            EnableButtons(true); // The advertisement was closed before its end.
    });
}

void FreeSpinForAdPopupController::OnWindowWillHide() { EnableButtons(true); }

void FreeSpinForAdPopupController::EnableButtons(bool enabled)
{
    LocalView()->BtnClose->SetEnable(enabled);
    LocalView()->BtnWatchAd->SetEnable(enabled);
}

// The buttons are locked before the video is asked for, so that a second tap does not ask again.
// When none can be shown, this ends like a refusal, and OnWindowWillHide unlocks the buttons for
// the next time.
void FreeSpinForAdPopupController::HandleWatch(UIButton& /*button*/)
{
    EnableButtons(false);
    _services.ClientAnalytic().TrackEvent("ad_spin_popup_watch");
    if (!_services.AdIntegration().TryShowRewardedVideo(PlacementId::AdFreeSpin))
        OnCloseClicked.Raise();
}

void FreeSpinForAdPopupController::OnAdFailed(PlacementId placement)
{
    if (placement == PlacementId::AdFreeSpin)
        OnCloseClicked.Raise();
}

void FreeSpinForAdPopupController::OnAdReward(PlacementId placement,
                                              const std::shared_ptr<Shared::Messages::Entities::BaseEntity>& /*reward*/)
{
    // The event names its placement, and a reward for another one must not end this popup.
    if (placement != PlacementId::AdFreeSpin)
        return;
    _services.ClientAnalytic().TrackEvent("ad_spin_popup_watch_rewardreceived");
    OnAdsWatched.Raise();
}

} // namespace UISystem
