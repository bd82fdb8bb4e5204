/*
 * Keeps a button in step with the player's active special offer and opens the offer's window.
 * Setup provides the services and the window controller, which clicks and forced showings share.
 * Each update of the active offer restarts the countdown and redraws the picture and the discount.
 * A click shows the active offer, while TryShowOfferWindow prefers a one-time offer and reports
 * back when its window is hidden. When the countdown ends, the server is asked for new offers.
 */
#include "screens/shop/offers/SpecialOfferMMBtn.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "integrations/ClientAnalytic.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "resources/LoadedAsset.h"
#include "screens/shop/offers/SpecialOfferController.h"
#include "screens/system/CountdownText.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages::SpecialOffer;
using Client::Localization;

namespace UISystem {

namespace {

// The place in the name takes OfferLook::Picture, so "starter" gives PIC_offer_MM_starter.png.
constexpr const char* PICTURE_PATH = "Assets/AssetBundles/Textures/Items/SpecialOffers/MM/PIC_offer_MM_{0}.png";

struct OfferLook {
    SpecialOfferGroupType Type;
    const char* Picture;
    bool HasDiscount = true;
};
constexpr OfferLook OFFER_LOOKS[] = {
    {SpecialOfferGroupType::StartOffer, "starter"},
    {SpecialOfferGroupType::NewRoomUnlocked, "room"},
    {SpecialOfferGroupType::FameLevelUp, "level"},
    {SpecialOfferGroupType::LegendaryBallsEvent, "legendary", /*HasDiscount=*/false},
    {SpecialOfferGroupType::LegendaryBallsProgress, "legendary", /*HasDiscount=*/false},
};
// The fallback for types that are not in the table. Its own Type is never compared.
constexpr OfferLook OTHER_OFFERS{SpecialOfferGroupType::MegaDeal, "mega"};

const OfferLook& LookOf(SpecialOfferGroupType type)
{
    // The search compares only the Type of each row. FameLevelUp finds "level", while a type
    // without a row, such as MegaDeal, reaches the end and gets "mega" with a discount.
    const auto* found = std::ranges::find(OFFER_LOOKS, type, &OfferLook::Type);
    return found != std::end(OFFER_LOOKS) ? *found : OTHER_OFFERS;
}

std::shared_ptr<SpecialOfferGroupTemplate> FindGroup(const Engine::Text& id)
{
    const auto config = Client::ConfigLocator::GetTypedConfig<SpecialOfferGroupConfig>();
    // A missing config and an unknown id both end as null with one logged error, so callers can
    // simply give up.
    auto group = config ? config->Get(id) : nullptr;
    if (!group)
        Logger::Global().LogError("groupConfig offer do not exist {0}", id);
    return group;
}

/// Adds one to a stored count.
int32_t CountUp(const std::string& key)
{
    // A key that was never stored counts as 0, so the first call returns 1.
    const int32_t count = PlayerStorage::GetInt(key, 0) + 1;
    PlayerStorage::SetInt(key, count, /*saveImmediately=*/false);
    return count;
}

} // namespace

void SpecialOfferMMBtn::Setup(Client::CoreLoop::CoreServices& services)
{
    _services = &services;
    _specialOfferController = std::make_shared<SpecialOfferController>(services);
    // OnEnabled may have run before the services were known, and then only the click was
    // connected. Subscribing again adds the offer updates; an inactive button gets them from
    // OnEnabled later.
    if (Owner()->IsActive())
        Subscribe();
    HandleActiveOfferUpdated();
}

void SpecialOfferMMBtn::OnEnabled() { Subscribe(); }

void SpecialOfferMMBtn::Subscribe()
{
    // This runs from both Setup and OnEnabled, so the old connections are dropped to keep one
    // click from being handled twice.
    _subscriptions.Clear();
    _subscriptions.Add(_openBtn->Command().OnClick, {*this, &SpecialOfferMMBtn::OnClick});
    if (_services)
        _subscriptions.Add(_services->PlayerData().SpecialOffersData().OnActiveOfferUpdated,
                           {*this, &SpecialOfferMMBtn::HandleActiveOfferUpdated});
}

void SpecialOfferMMBtn::HandleActiveOfferUpdated()
{
    // Having no offer is a normal state here, and the check keeps UpdateBtnVisual from logging it
    // as an error.
    if (_services->PlayerData().SpecialOffersData().HasAnyOfferToShow())
        UpdateBtnVisual();
}

void SpecialOfferMMBtn::UpdateBtnVisual()
{
    const Client::SpecialOffersData& offers = _services->PlayerData().SpecialOffersData();
    if (!offers.HasAnyOfferToShow()) {
        Logger::Global().LogError("OFFER LIST EMPTY");
        return;
    }
    const Engine::Text& activeId = offers.ActiveOfferId();
    const auto offer = offers.SpecialOffers()->GetRunningOffer(activeId);
    if (!offer) {
        Logger::Global().LogError("Running offer do not exist {0}", activeId);
        return;
    }
    // The countdown starts before the group and the tier are checked, so the request for new
    // offers is still sent at the end when the picture cannot be drawn.
    StartTimer(offer->ExpireTimestamp);
    const auto group = FindGroup(activeId);
    if (!group)
        return;
    const int32_t tier = offers.GetPlayerTierForGroup(activeId);
    const auto tierConfig = group->GetTierConfig(tier);
    if (!tierConfig) {
        Logger::Global().LogError("tierConfig offer do not exist {0}", tier);
        return;
    }
    const OfferLook& look = LookOf(group->Type);
    _btnImage->SetSprite(LoadFromContent<Engine::Sprite>(Engine::Format(PICTURE_PATH, look.Picture)));
    // The label is hidden together with the tag that it stands on.
    _discauntLabel->Owner()->SetActive(look.HasDiscount);
    // A discount of 30 gives "30% " followed by the translated word.
    _discauntLabel->SetText(look.HasDiscount ? Engine::Format("{0}% {1}", tierConfig->DiscountPercent,
                                                              Localization::GetTranslation("LabelOfferOff"))
                                             : "");
}

// --- How long it is on

void SpecialOfferMMBtn::StartTimer(int32_t expireTimestamp)
{
    // The timer and its handlers are made once. Later calls only move the end time, as adding the
    // handlers again would send several requests when the time is up.
    if (!_timer) {
        _timer = std::make_unique<GameTimer>(Director::Instance().StateScheduler());
        _timer->Extention.OnTick.Add({*this, &SpecialOfferMMBtn::HandleTimerTick});
        _timer->OnTimerEnded.Add({*this, &SpecialOfferMMBtn::HandleTimerEnded});
    }
    _timer->StartUntil(expireTimestamp);
}

void SpecialOfferMMBtn::HandleTimerTick() { _timerLabel->SetText(CountdownText::ShortWithDays(_timer->Extention)); }

void SpecialOfferMMBtn::HandleTimerEnded()
{
    OnTimerEnded.Raise();
    // The button does not choose the next offer itself; it redraws when the player's data reports
    // an update.
    _services->NetworkLayer().Send(std::make_shared<Shared::Messages::UpdateSpecialOffersRequest>());
}

// --- Its window

void SpecialOfferMMBtn::OnClick(UIButton& /*button*/)
{
    const Client::SpecialOffersData& offers = _services->PlayerData().SpecialOffersData();
    // The offers may have run out since the button was last drawn.
    if (!offers.HasAnyOfferToShow())
        return;
    const Engine::Text& activeId = offers.ActiveOfferId();
    const int32_t tier = offers.GetPlayerTierForGroup(activeId);
    _services->ClientAnalytic().TrackEvent("special_offer_mm_button",
                                           {{"special_offer_id", activeId.Str()}, {"special_offer_tier_id", tier}});
    // The running offer may be null here, which ShowOfferWindow answers by showing nothing.
    ShowOfferWindow(offers.SpecialOffers()->GetRunningOffer(activeId), tier, "mm");
}

void SpecialOfferMMBtn::TryShowOfferWindow(Engine::Action<> onClose)
{
    const auto& player = _services->PlayerData();
    const Client::SpecialOffersData& offers = player.SpecialOffersData();
    std::shared_ptr<SpecialOfferGroupEntity> offer;
    // A one-time offer goes before the running ones. Both use the tier that the offer itself
    // suggests, unlike a click, which uses the player's tier for the group.
    if (const auto& oneTimeOffer = player.OneTimeOfferData().Offer())
        offer = oneTimeOffer->OfferEntity;
    else if (offers.HasAnyOfferToShow())
        offer = offers.SpecialOffers()->GetRunningOffer(offers.ActiveOfferId());
    else
        return;

    // When no window can be opened, the callback runs at once, so the caller does not wait for a
    // hide that will never come.
    if (!offer || !ShowOfferWindow(offer, offer->SuggestedTier, "face")) {
        onClose();
        return;
    }
    SendAnalyticOnOfferShowToFace(offer->Id, offer->SuggestedTier);
    _callbackOnForceShowed = std::move(onClose);
    // The handler is added only for a forced showing, so closing a window that was opened by a
    // click does not run the callback.
    _specialOfferController->OnWindowWasHidden.Add({*this, &SpecialOfferMMBtn::HandleForcedWindowHidden});
}

bool SpecialOfferMMBtn::ShowOfferWindow(const std::shared_ptr<SpecialOfferGroupEntity>& offer, int32_t tier,
                                        const char* source)
{
    // A null offer, an unknown group or a missing tier is refused before the shared controller is
    // changed.
    const auto group = offer ? FindGroup(offer->Id) : nullptr;
    if (!group || !group->GetTierConfig(tier))
        return false;
    // The source and the data must be set before the show, because the window reads them as it
    // appears.
    _specialOfferController->SetShowSource(source);
    _specialOfferController->SetupData(offer, group, tier);
    WindowsPool::Instance().ShowWindow(_specialOfferController, WindowLayer::High);
    return true;
}

void SpecialOfferMMBtn::HandleForcedWindowHidden(BaseController& window)
{
    // The controller is reused, so the handler has to go, or each later hide would call it again.
    window.OnWindowWasHidden.Remove({*this, &SpecialOfferMMBtn::HandleForcedWindowHidden});
    // The stored callback is cleared before it runs, so it may start another forced showing and
    // store a new one without losing it.
    std::exchange(_callbackOnForceShowed, nullptr)();
}

void SpecialOfferMMBtn::SendAnalyticOnOfferShowToFace(const Engine::Text& offerId, int32_t tier) const
{
    // One count belongs to this offer and the other to all offers together. After two showings of
    // offer A, the first showing of B sends 1 and 3.
    const int32_t count = CountUp(Engine::Format(Client::Vocabulary::SPECIAL_OFFER_SHOW_COUNT_FORMAT, offerId));
    const int32_t totalCount = CountUp(Client::Vocabulary::SPECIAL_OFFER_TOTAL_SHOW_COUNT);
    _services->ClientAnalytic().TrackEvent("special_offer_face_show",
                                           {{"special_offer_id", offerId.Str()},
                                            {"special_offer_tier_id", tier},
                                            {"special_offer_face_show_count", count},
                                            {"special_offer_face_show_count_lt", totalCount}});
}

} // namespace UISystem
