/*
 * Runs the wheel window: shows the items that fit the player's tickets, takes a spin and presents
 * its prize. A paid spin without a ticket first buys one; OnTicketBought then calls Spin, and
 * OnSpun tells the wheel where to stop. HandleRollEnded either starts ShowReward or, after a
 * refusal, gives the buttons back. While the wheel turns, _canUpdateVisual is false, and new
 * contents are left aside until ToRest calls Setup. Rewards and quest popups are held back from
 * Roll on, so the end of a turn and the closing of the window both have to release them.
 */
#include "screens/events/wheel/WheelOfFortuneWindow.h"

#include <algorithm>
#include <utility>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/Clock.h"
#include "engine/ui/Input.h"
#include "foundation/Director.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/entities/Templates.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/RewardInfo.h"
#include "screens/arsenal/RewardQueue.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/events/wheel/FreeSpinForAdPopup.h"
#include "screens/events/wheel/WheelController.h"
#include "screens/progress/QuestModule.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using Client::PlacementId;
using Engine::Text;
using Shared::Messages::WheelOfFortune::Config::WheelOfFortuneConfig;
using namespace Shared::Messages::WheelOfFortune::Requests;

namespace UISystem {

namespace {

uint64_t TicketPrice()
{
    const auto config = Client::ConfigLocator::GetTypedConfig<WheelOfFortuneConfig>();
    return config && config->PaidSpinner ? config->PaidSpinner->GoldPrice : 0;
}

} // namespace

WheelOfFortuneController::WheelOfFortuneController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _ticketRequest(services.NetworkLayer(), {*this, &WheelOfFortuneController::OnTicketBought})
    , _spinRequest(services.NetworkLayer(), {*this, &WheelOfFortuneController::OnSpun})
{
    // Nobody can leave before the answer, but when it does not come, the player need not wait for ever.
    for (Engine::Event<>* late : {&_ticketRequest.OnLate, &_spinRequest.OnLate})
        late->Add({*this, &WheelOfFortuneController::ShowWayOut});
}

// --- Opening and closing

void WheelOfFortuneController::OnWindowDidShow()
{
    // This comes before the bindings and Roll: the handlers ignore updates while it is false, and
    // Roll would take the wheel for one that turns already.
    _canUpdateVisual = true;
    WheelOfFortuneView& view = *LocalView();
    _subscriptions.Add(view.BtnClose->Command().OnClick, {*this, &WheelOfFortuneController::HandleCloseClicked});
    _subscriptions.Add(view.BtnSpin->OnButtonClick, {*this, &WheelOfFortuneController::HandleSpinClicked});
    _subscriptions.Add(view.Wheel->OnRollEnded, {*this, &WheelOfFortuneController::HandleRollEnded});
    _subscriptions.Add(view.Wheel->OnRewardClicked, {*this, &WheelOfFortuneController::HandleRewardClicked});
    HideRewardEffects();
    ShowButtons(true);
    Bind(_subscriptions, _services.PlayerData().WheelOfFortuneTickets(),
         {*this, &WheelOfFortuneController::HandleTicketsUpdated}, /*silent=*/true);
    Bind(_subscriptions, _services.PlayerData().WheelOfFortuneRewards(),
         {*this, &WheelOfFortuneController::HandleRewardsUpdated});
    // The player may come back before an answer has arrived. The wheel then turns again, and since
    // Roll hides both buttons, ShowWayOut must come after it.
    if (IsAwaitingAnswer()) {
        Roll();
        ShowWayOut();
    }
}

void WheelOfFortuneController::OnWindowWillHide()
{
    _canUpdateVisual = true;
    _noRewards.reset(); // The reward on which the wheel stopped may be shown now.
    // Otherwise a later turn that the server refuses would end with this old prize.
    _rewardEntity.reset();
    _services.QuestModule().StartShowQuestPopups();
    HidePopup();
    _freeSpinForAdController.reset();
    HideRewardEffects();
    // Halt raises no OnRollEnded, so closing the window does not start ShowReward.
    LocalView()->Wheel->Halt();
    LocalView()->WheelLightController->EndRoll();
}

void WheelOfFortuneController::HandleCloseClicked(UIButton& /*button*/)
{
    // The advertisement is offered only in front of a paid wheel, and only when there is one to
    // offer.
    if (_currentSpinType != SpinnerType::Paid || !_services.AdIntegration().CanOfferReward(PlacementId::AdFreeSpin)) {
        HideWindow();
        return;
    }
    _services.ClientAnalytic().TrackEvent("ad_spin_popup_show");
    // It is created once per visit, so that its events are bound once however often the player
    // taps close. A refusal closes both windows; after the advertisement only the popup goes, and
    // the wheel stays for the new turn.
    if (!_freeSpinForAdController) {
        _freeSpinForAdController = std::make_shared<FreeSpinForAdPopupController>(_services);
        _freeSpinForAdController->OnCloseClicked.Add({*this, &WheelOfFortuneController::HideAll});
        _freeSpinForAdController->OnAdsWatched.Add({*this, &WheelOfFortuneController::HidePopup});
    }
    WindowsPool::Instance().ShowWindow(_freeSpinForAdController, Layer());
}

void WheelOfFortuneController::HideAll()
{
    HidePopup();
    HideWindow();
}

void WheelOfFortuneController::HidePopup()
{
    if (_freeSpinForAdController)
        _freeSpinForAdController->HideWindow();
}

// --- What it shows

void WheelOfFortuneController::Setup()
{
    const Contents contents = _services.PlayerData().WheelOfFortuneRewards().Get();
    if (!contents)
        return;
    // Kept for OnSpun, which must look for the prize among the items on the wheel and not among
    // newer ones that came meanwhile.
    _shown = contents;
    _currentSpinType = contents->SpinnerType;
    if (_currentSpinType == SpinnerType::Paid)
        ToPremium();
    else if (_currentSpinType == SpinnerType::Free)
        ToNormal();
    LocalView()->Wheel->SetupData(contents->Items, _services);
}

void WheelOfFortuneController::ToNormal()
{
    WheelOfFortuneView& view = *LocalView();
    view.WheelBack->ToNormal();
    view.Wheel->ToNormalColor();
    view.BtnSpin->ToNormal();
    view.WheelLightController->ToNormal();
    view.Wheel->ResetPosition();
    view.ObjPaidWhirl->SetActive(false);
}

void WheelOfFortuneController::ToPremium()
{
    WheelOfFortuneView& view = *LocalView();
    view.WheelBack->ToPremium();
    view.Wheel->ToPremiumColor();
    view.BtnSpin->ToPremium(PaidTickets() < 1 ? TicketPrice() : 0);
    view.WheelLightController->ToPremium();
    view.Wheel->ResetPosition();
    view.ObjPaidWhirl->SetActive(true);
}

void WheelOfFortuneController::ShowButtons(bool shown)
{
    LocalView()->BtnSpin->Owner()->SetActive(shown);
    LocalView()->BtnClose->Owner()->SetActive(shown);
}

void WheelOfFortuneController::HideRewardEffects()
{
    LocalView()->ObjFreeRewardFX->SetActive(false);
    LocalView()->ObjPaidRewardFX->SetActive(false);
}

int32_t WheelOfFortuneController::PaidTickets() const
{
    const Tickets tickets = _services.PlayerData().WheelOfFortuneTickets().Get();
    return tickets && tickets->PaidTicket ? tickets->PaidTicket->Count : 0;
}

void WheelOfFortuneController::HandleTicketsUpdated(const Tickets& tickets)
{
    if (!_canUpdateVisual || !tickets)
        return;
    const bool isFree = tickets->FreeTicket && tickets->FreeTicket->Count >= 1;
    const Contents contents = _services.PlayerData().WheelOfFortuneRewards().Get();
    // New items are asked for only when the tickets call for another wheel. If the last free
    // ticket is gone while the free items are still stored, the types differ and a request goes
    // out.
    if (!contents || contents->SpinnerType != (isFree ? SpinnerType::Free : SpinnerType::Paid))
        _services.NetworkLayer().Ask<GetSpinnerItemsRequest>();
}

void WheelOfFortuneController::HandleRewardsUpdated(const Contents& /*contents*/)
{
    // Nothing is lost when this is skipped, as Setup reads the stored contents again in ToRest.
    if (_canUpdateVisual)
        Setup();
}

void WheelOfFortuneController::HandleRewardClicked(const Text& templateId)
{
    if (_canUpdateVisual)
        ShowRewardInfo(_services, templateId, Layer());
}

// --- A spin

void WheelOfFortuneController::HandleSpinClicked()
{
    Client::AnalyticParameters parameters;
    parameters.Set("spin_type", static_cast<int32_t>(_currentSpinType));
    _services.ClientAnalytic().TrackEvent("spin_start", parameters);
    if (_currentSpinType == SpinnerType::Free || (_currentSpinType == SpinnerType::Paid && PaidTickets() >= 1)) {
        Spin();
    } else if (_currentSpinType == SpinnerType::Paid) {
        const uint64_t gold = _services.PlayerData().CurrenryGold().Get(), price = TicketPrice();
        // Both values are unsigned, so the comparison must come before the subtraction. With 30
        // gold and a price of 50 the event tells 20.
        if (gold < price) {
            OnNotEnoughGoldToSpin.Raise(price - gold);
            return;
        }
        const auto request = std::make_shared<BuySpinnerTicketRequest>();
        request->Type = SpinnerType::Paid;
        _ticketRequest.Send(request);
        Roll();
    }
}

void WheelOfFortuneController::Spin()
{
    _spinRequest.Send(std::make_shared<SpinSpinnerRequest>());
    Roll();
}

/// Sets the wheel going before the server has drawn the prize.
void WheelOfFortuneController::Roll()
{
    // Roll runs a second time when a ticket was bought first. The new hold is then taken before
    // the old one is dropped, so that there is no gap between them.
    _noRewards = _services.RewardQueue().Hold();
    // A quest that counts boxes would tell what is won while the wheel still turns.
    _services.QuestModule().StopShowQuestPopup(/*clearQueue=*/false);
    // This stands before the early return, so that a close button which ShowWayOut brought back is
    // hidden again when Spin follows a purchase.
    ShowButtons(false);
    if (!std::exchange(_canUpdateVisual, false))
        return; // The wheel turns already.
    LocalView()->Wheel->Roll();
    LocalView()->WheelLightController->Roll();
}

void WheelOfFortuneController::ShowWayOut()
{
    // A request can turn out late after the window was closed. Only the close button returns, so
    // that no second spin starts before the first is answered.
    if (IsActive())
        LocalView()->BtnClose->Owner()->SetActive(true);
}

void WheelOfFortuneController::OnTicketBought(const std::shared_ptr<TicketResponse>& response)
{
    if (!IsActive())
        return; // The ticket waits for the next visit.
    // Brake ends the turn without a prize, so HandleRollEnded finds _rewardEntity empty and gives
    // the buttons back.
    if (!response || response->Error)
        LocalView()->Wheel->Brake();
    else
        Spin();
}

void WheelOfFortuneController::OnSpun(const std::shared_ptr<SpinResponse>& response)
{
    if (!response || response->Error || !response->Reward) {
        if (IsActive())
            LocalView()->Wheel->Brake();
        return;
    }
    // What is on the wheel next comes while this one turns, and is seen after it.
    _services.NetworkLayer().Ask<GetSpinnerItemsRequest>();
    if (!IsActive())
        return;
    // ShowWayOut may have shown the close button before this answer came; now that the prize is
    // known, it goes again.
    ShowButtons(false);
    _rewardEntity = response->Reward;
    int index = 0;
    // If the prize is the fourth item, the index is 3 and the wheel stops 108 degrees past a full
    // turn. Of equal items the first is taken, and a prize that is not on the wheel leaves 0.
    if (_shown) {
        const auto& items = _shown->Items;
        const auto won = std::ranges::find_if(
            items, [&](const auto& item) { return item && item->EntityId == _rewardEntity->TemplateId; });
        if (won != items.end())
            index = static_cast<int>(won - items.begin());
    }
    LocalView()->Wheel->StopAt(index);
}

void WheelOfFortuneController::HandleRollEnded()
{
    LocalView()->WheelLightController->EndRoll();
    if (_rewardEntity) {
        Director::Instance().StartCoroutine(ShowReward());
        return;
    }
    // The server has refused, and the player may try again.
    ReleaseRewards();
    ToRest();
    ShowButtons(true);
}

void WheelOfFortuneController::ReleaseRewards()
{
    _noRewards.reset();
    _services.RewardQueue().ShowNext();
    _services.QuestModule().StartShowQuestPopups();
}

void WheelOfFortuneController::ToRest()
{
    _canUpdateVisual = true;
    if (!IsActive())
        return;
    HideRewardEffects();
    Setup(); // The wheel now takes on what the server told while it turned.
}

Engine::Routine WheelOfFortuneController::ShowReward()
{
    constexpr float FINGER_STOPS_SECONDS = 0.6f;
    // It goes on when the window is closed meanwhile: the player has won, and shall see what.
    const auto self = std::static_pointer_cast<WheelOfFortuneController>(shared_from_this());
    // Taking the prize out of the field lets the next turn start without it, and the local copy
    // outlives a closing of the window, which clears the field.
    const auto reward = std::exchange(_rewardEntity, nullptr);
    Client::AnalyticParameters parameters;
    parameters.Set("spin_type", static_cast<int32_t>(_currentSpinType));
    parameters.Set("spin_reward_id", reward->TemplateId.Str());
    _services.ClientAnalytic().TrackEvent("spin_reward", parameters);
    co_await Engine::Seconds{0.4f};

    if (IsActive())
        (_currentSpinType == SpinnerType::Paid ? LocalView()->ObjPaidRewardFX : LocalView()->ObjFreeRewardFX)
            ->SetActive(true);
    co_await Engine::Seconds{0.6f};

    // The prize comes out of the wheel on which it was won. The next wheel stands there once it is collected.
    ReleaseRewards();
    // A chest opens in its own window, and the next wheel must not appear before that one is
    // closed.
    while (WindowsPool::Instance().GetActiveController<ChestOpenWindowController>())
        co_await Engine::NextFrame{};
    ToRest();

    // Whoever taps quickly through the prize must not buy another spin with the last tap.
    for (float restSeconds = 0.0f; restSeconds < FINGER_STOPS_SECONDS;) {
        co_await Engine::NextFrame{};
        const bool isTapping = Engine::Input::IsAnythingHeld() || !Engine::Input::Fingers().empty()
            || WindowsPool::Instance().GetActiveController<ChestOpenWindowController>();
        // Only an unbroken pause of 0.6 seconds counts: after 0.5 quiet seconds, one touch sets it
        // back to 0.
        restSeconds = isTapping ? 0.0f : restSeconds + Engine::Clock::DeltaTime();
    }
    // The window may have been closed meanwhile, or opened again with a turn under way; the end of
    // that turn brings the buttons back.
    if (IsActive() && _canUpdateVisual)
        ShowButtons(true);
}

} // namespace UISystem
