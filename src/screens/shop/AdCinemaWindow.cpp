/*
 * Draws a row of ad rewards and turns taps on them into network, analytics and ad calls. The
 * controller subscribes when the window is shown and fills the slots from the player's cinema
 * data; the same redraw runs when that data changes or an ad for the Cinema placement loads. A
 * slot raises only its own order on a tap, and the controller looks up the ad again by that
 * number. The count noted while drawing the active slot is used later, when the ad service reports
 * the reward and a chest is opened for it.
 */
#include "screens/shop/AdCinemaWindow.h"

#include <string>

#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "integrations/ClientAnalytic.h"
#include "model/Lookups.h"
#include "model/ads/Cinema.h"
#include "model/entities/Entities.h"
#include "network/NetworkLayer.h"
#include "resources/LoadedAsset.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/arsenal/RewardInfo.h"
#include "screens/arsenal/RewardLook.h"
#include "screens/system/CountdownText.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"

using Client::Localization;
using Engine::Color;
using Shared::Messages::Cinema::CinemaAd;

namespace UISystem {

namespace {

constexpr const char* SILVER_PACK_ICON_PATH = "Assets/AssetBundles/Textures/UI/AdCinema/ICN_coins_silver_cinema.png";
constexpr const char* GOLD_PACK_ICON_PATH = "Assets/AssetBundles/Textures/UI/AdCinema/ICN_coins_gold_cinema.png";

} // namespace

// --- One place

void AdCinemaSlot::Setup(int32_t slotOrder, int32_t activeOrder, const CinemaReward& reward, bool isAdAvailable)
{
    // The click handlers read this order when they fire, so a slot that is set up again reports
    // its newest number without subscribing anew.
    _slotOrder = slotOrder;
    _lblName->SetText(Localization::GetTranslation(reward.Name));
    _lblCount->SetText("x" + std::to_string(reward.Count));
    // The ball holder and the item icon exclude each other, and just the visible one of the two
    // images gets the sprite.
    _objBallHolder->SetActive(reward.IsBall);
    _imgItemIcon->Owner()->SetActive(!reward.IsBall);
    (reward.IsBall ? _imgBallIcon : _imgItemIcon)->SetSprite(reward.Icon);
    _btnItemInfo->Owner()->SetActive(reward.HasInfo);

    // One comparison decides the state, so exactly one of the three flags is true. With an active
    // order of 2, slot 1 is collected, slot 2 is active and slot 3 is locked.
    const bool isCollected = slotOrder < activeOrder;
    const bool isActive = slotOrder == activeOrder;
    const bool isLocked = slotOrder > activeOrder;
    _imgLock->SetActive(isLocked);
    _imgCheckSign->SetActive(isCollected);
    _objShine->SetActive(isActive);
    _backGradient->SetLook(isCollected ? _collectedGradient : _activeGradient);
    // White is set explicitly too, because the same slot is drawn again and would otherwise keep
    // the faded colours after it stops being collected.
    for (const auto& label : {_lblName, _lblCount})
        label->SetColor(isCollected ? _textColorCollected : Color::WHITE);
    for (const auto& icon : {_imgBallIcon, _imgItemIcon})
        icon->SetColor(isCollected ? _iconColorCollected : Color::WHITE);

    // The button takes taps only on the active slot while an ad is ready. An active slot without
    // an ad turns grey, whereas a locked one stays disabled without the grey and keeps the HSV
    // modifier on.
    const bool canWatch = isActive && isAdAvailable;
    _btnCollect->Owner()->SetActive(!isCollected);
    _btnCollect->SetEnable(canWatch);
    _btnCollect->SwitchGrayscale(isActive && !canWatch);
    _hsvModifier->SetEnabled(canWatch || isLocked);
}

void AdCinemaSlot::OnEnabled()
{
    // OnDisabled clears these subscriptions, so enabling the slot again does not make a tap count
    // twice.
    _subscriptions.Add(_btnCollect->Command().OnClick, [this](UIButton&) { OnCollectClick.Raise(_slotOrder); });
    _subscriptions.Add(_btnItemInfo->Command().OnClick, [this](UIButton&) { OnInfoClick.Raise(_slotOrder); });
}

// --- All of them

AdCinemaWindowController::AdCinemaWindowController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _timer(Director::Instance().StateScheduler())
{
}

void AdCinemaWindowController::OnWindowDidShow()
{
    const AdCinemaWindowView& view = *LocalView();
    CloseWith({view._btnClose});
    for (const auto& slot : view._slots) {
        _subscriptions.Add(slot->OnCollectClick, {*this, &AdCinemaWindowController::HandleCollectClicked});
        _subscriptions.Add(slot->OnInfoClick, {*this, &AdCinemaWindowController::HandleInfoClicked});
    }
    _subscriptions.Add(_services.PlayerData().AdCinemaData().OnPlayerSharedCinemaUpdated,
                       {*this, &AdCinemaWindowController::UpdateAdCinemaData});
    Client::AdIntegration& ads = _services.AdIntegration();
    _subscriptions.Add(ads.AdForPlacementLoaded, {*this, &AdCinemaWindowController::HandleAdLoaded});
    _subscriptions.Add(ads.AdRewardForPlacementReceived,
                       {*this, &AdCinemaWindowController::OnRewardForPlacementReceived});
    _subscriptions.Add(_timer.Extention.OnTick, {*this, &AdCinemaWindowController::HandleTimerTick});
    // The events above report only later changes, so the first fill is done by hand.
    UpdateAdCinemaData();
}

void AdCinemaWindowController::OnWindowWillHide() { _timer.Reset(); }

void AdCinemaWindowController::HandleAdLoaded(PlacementId placement)
{
    // The slots ask only about the Cinema placement, so loads for other ones need no redraw.
    if (placement == PlacementId::Cinema)
        UpdateAdCinemaData();
}

void AdCinemaWindowController::UpdateAdCinemaData()
{
    ShowSlots();
    const Client::AdCinemaData& cinema = _services.PlayerData().AdCinemaData();
    // A negative active order means that no slots are shown, and the timer then gets 0 instead of
    // the reset time. The direct call that follows writes the label without waiting for a tick.
    _timer.StartUntil(cinema.ActiveAdOrder() >= 0 ? cinema.ResetTimestamp() : 0);
    HandleTimerTick();
}

void AdCinemaWindowController::ShowSlots()
{
    const auto& player = _services.PlayerData();
    const Client::AdCinemaData& cinema = player.AdCinemaData();
    const auto ads = cinema.Ads();
    const int32_t activeOrder = cinema.ActiveAdOrder();
    const auto& slots = LocalView()->_slots;
    // Ads and slots are paired by index, so their numbers must match. With 3 ads for 4 slots, all
    // slots are hidden rather than some of them filled.
    const bool isShown = activeOrder >= 0 && ads.size() == slots.size();
    const bool isAdAvailable = _services.AdIntegration().CanOfferReward(PlacementId::Cinema);
    for (size_t i = 0; i < slots.size(); ++i) {
        slots[i]->Owner()->SetActive(isShown);
        if (!isShown)
            continue;
        const CinemaReward reward = RewardOf(*ads[i]);
        // The state follows the ad's own Order and not the index, since the active order and
        // FindAd use that number too.
        slots[i]->Setup(ads[i]->Order, activeOrder, reward, isAdAvailable);
        // Kept for OnRewardForPlacementReceived. If no ad has the active order, the former count
        // stays.
        if (ads[i]->Order == activeOrder)
            _activeSlotCount = reward.Count;
    }
}

CinemaReward AdCinemaWindowController::RewardOf(const CinemaAd& ad) const
{
    using enum RewardKind;
    const RewardLook look = RewardLook::Of(_services, ad.EntityId);
    const bool isItem = look.Kind == Ball || look.Kind == Gear;
    CinemaReward reward;
    reward.Name = look.Name;
    // Silver and gold packs get pictures made for this window; other kinds use the icon of their
    // look.
    reward.Icon = look.Kind == Silver ? LoadFromContent<Engine::Sprite>(SILVER_PACK_ICON_PATH)
        : look.Kind == Gold           ? LoadFromContent<Engine::Sprite>(GOLD_PACK_ICON_PATH)
                                      : look.Icon;
    // Balls, gear and kind None take the ad's count, with negative numbers raised to 0. Other
    // kinds take the amount of the look, but at least 1: an amount of 500 shows as x500, and an
    // amount of 0 as x1.
    reward.Count =
        static_cast<uint32_t>(isItem || look.Kind == None ? std::max(ad.Count, 0) : std::max<uint64_t>(look.Amount, 1));
    reward.IsBall = look.Kind == Ball;
    reward.HasInfo = isItem || look.Kind == Chest || look.Kind == Booster || look.Kind == BoosterPack;
    return reward;
}

void AdCinemaWindowController::HandleTimerTick()
{
    LocalView()->_lblTimer->SetText(CountdownText::Short(_timer.Extention));
}

// --- What is tapped, and what comes of it

std::shared_ptr<CinemaAd> AdCinemaWindowController::FindAd(int32_t order) const
{
    return Shared::Messages::FindBy(_services.PlayerData().AdCinemaData().Ads(), &CinemaAd::Order, order);
}

void AdCinemaWindowController::HandleCollectClicked(int32_t order)
{
    const auto ad = FindAd(order);
    if (!ad)
        return;
    _services.ClientAnalytic().TrackEvent("ad_cinema_watch_tap",
                                          {{"item_id", ad->EntityId.Str()}, {"ad_cinema_watch_button_number", order}});
    // The intent is sent before the video is asked for, so the request does not depend on whether
    // an ad then starts.
    _services.NetworkLayer().Send(std::make_shared<Shared::Messages::Cinema::SetCinemaViewIntentRequest>());
    _services.AdIntegration().TryShowRewardedVideo(PlacementId::Cinema);
}

void AdCinemaWindowController::HandleInfoClicked(int32_t order)
{
    if (const auto ad = FindAd(order))
        ShowRewardInfo(_services, ad->EntityId, Layer());
}

void AdCinemaWindowController::OnRewardForPlacementReceived(PlacementId placement,
                                                            const Client::AdIntegration::Reward& entity)
{
    // The event serves other placements as well, so these are dropped here, as is an empty reward.
    // The slots do not move on at this point but when UpdateAdCinemaData runs with new player
    // data.
    if (placement != PlacementId::Cinema || !entity)
        return;
    ChestOpenHelper(_services).OpenChest(ChestOpenHelper::CreateChest(entity, _activeSlotCount), Engine::Action<>());
}

} // namespace UISystem
