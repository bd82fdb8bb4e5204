/*
 * Offers the two rewards of one calendar day side by side and carries out the player's choice. The
 * free one goes through a claim request and the other through an advertisement, whose events come
 * back for all placements and are filtered here. Showing the window connects the buttons and
 * resets them, and Setup then fills the cells and settles the state of the advertisement's button.
 * Both ways end by hiding the window once a reward has come.
 */
#include "screens/events/calendar/FreeCalendarChooseRewardPopup.h"

#include "core/services/CoreServices.h"
#include "engine/picture/Sprite.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/arsenal/RewardInfo.h"
#include "screens/events/calendar/FreeCalendarWindow.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

using Popup = FreeCalendarChooseRewardPopupController;

Popup::FreeCalendarChooseRewardPopupController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _claimRequest(services.NetworkLayer(), {*this, &Popup::OnClaimed})
{
}

void Popup::OnWindowDidShow()
{
    FreeCalendarChooseRewardPopupView& view = *LocalView();
    CloseWith({view.BtnClose, view.BtnCloseCross});
    _subscriptions.Add(view.FreeCell->OnClick, {*this, &Popup::HandleFreeCellClick});
    _subscriptions.Add(view.AdCell->OnClick, {*this, &Popup::HandleAdCellClick});
    _subscriptions.Add(view.BtnCollect->Command().OnClick, {*this, &Popup::HandleCollect});
    _subscriptions.Add(view.BtnAdReward->Command().OnClick, {*this, &Popup::HandleWatch});
    Client::AdIntegration& ads = _services.AdIntegration();
    _subscriptions.Add(ads.AdForPlacementLoaded, {*this, &Popup::OnAdChanged});
    _subscriptions.Add(ads.AdRewardForPlacementFailed, {*this, &Popup::OnAdChanged});
    _subscriptions.Add(ads.AdRewardForPlacementHidden, {*this, &Popup::OnAdChanged});
    _subscriptions.Add(ads.AdRewardForPlacementReceived, {*this, &Popup::OnAdReward});
    for (const auto& part : view.OnlyWithAds)
        part->SetActive(ads.HasProvider());
    // The calendar window keeps this controller and shows it again, and a successful claim leaves
    // the button unavailable, so each showing starts by resetting it.
    view.BtnCollect->SetAvailable(true);
    view.BtnAdReward->SetEnable(true);
    view.AdRewardGrayscaled->SetActive(false);
}

void Popup::Setup(std::shared_ptr<CalendarReward> reward)
{
    _reward = std::move(reward);
    const auto show = [&](FreeCalendarScrollCell& cell, bool isForAd) {
        FreeCalendarScrollCell::Day day = FreeCalendarWindowController::Describe(_services, *_reward, isForAd);
        // Describe does not decide whether a day is ready. Setting both flags here keeps the done
        // panel and the countdown off the two cells.
        day.IsReadyToClaim = true;
        day.IsClaimed = false;
        cell.Setup(day);
        // This has to follow the cell's Setup, which turns on the ready effects and the small
        // count that the choice does not show.
        cell.SetupAdState(isForAd);
        cell.Owner()->SetActive(true);
    };
    show(*LocalView()->FreeCell, /*isForAd=*/false);
    show(*LocalView()->AdCell, /*isForAd=*/true);
    UpdateAdButton();
}

void Popup::UpdateAdButton()
{
    const bool canWatch = _services.AdIntegration().CanOfferReward(PlacementId::Calendar);
    LocalView()->BtnAdReward->SetEnable(canWatch);
    LocalView()->AdRewardGrayscaled->SetActive(!canWatch);
}

// --- The two ways to take the day

void Popup::HandleCollect(UIButton& button)
{
    // The event is sent on the tap, before the outcome is known, so it counts attempts and not
    // rewards received.
    TrackCollect("free");
    // The button is blocked before the request goes out, so that a second tap does not send
    // another one. OnClaimed frees it again if no reward comes.
    button.SetAvailable(false);
    _claimRequest.Send(
        std::make_shared<Orvel::Vesk::Serializer::Prototypes::Messages::Calendar::ClaimFreeCalendarRewardRequest>());
}

void Popup::HandleWatch(UIButton& button)
{
    TrackCollect("ad");
    button.SetEnable(false);
    // If no advertisement starts, the button is brought up to date here. Otherwise the
    // advertisement's events do it.
    if (!_services.AdIntegration().TryShowAdForPlacement(PlacementId::Calendar))
        UpdateAdButton();
}

void Popup::TrackCollect(const char* type) const
{
    Client::AnalyticParameters parameters;
    parameters.Set("calendar_collect_type", std::string(type));
    parameters.Set("calendar_collect_day", _reward ? _reward->Day : 0);
    _services.ClientAnalytic().TrackEvent("calendar_collect", parameters);
}

void Popup::OnClaimed(const std::shared_ptr<ClaimResponse>& response)
{
    if (response && response->Reward)
        HideWindow(); // The reward is shown in place of the window.
    else if (IsActive())
        LocalView()->BtnCollect->SetAvailable(true);
}

void Popup::OnAdChanged(PlacementId placement)
{
    if (placement == PlacementId::Calendar)
        UpdateAdButton();
}

void Popup::OnAdReward(PlacementId placement, const Reward& reward)
{
    if (placement != PlacementId::Calendar)
        return;
    // The popup stays open under the chest, which gets HideWindow as its callback. Without a
    // reward only the button is updated, and the player can still choose.
    if (reward)
        ChestOpenHelper(_services).OpenChest(ChestOpenHelper::CreateChest(reward), {*this, &Popup::HideWindow});
    UpdateAdButton();
}

// --- What the rewards are

void Popup::HandleFreeCellClick(int32_t /*day*/, bool /*isReadyToClaim*/)
{
    // Both cells carry the same day number, so the reward is told apart by the handler and not by
    // the arguments. Setup must have set the day before.
    ShowRewardInfo(_services, _reward->FreeReward, Layer());
}

void Popup::HandleAdCellClick(int32_t /*day*/, bool /*isReadyToClaim*/)
{
    ShowRewardInfo(_services, _reward->AdReward, Layer());
}

} // namespace UISystem
