/*
 * Offers a reward for watching an ad, for a tutorial placement or a one-time offer. TryShow picks
 * the placement and opens the window only when an ad can be offered; the setup methods write to
 * the view, so they come after the window is shown. A tap on the watch button starts the ad, and
 * the reward event opens a chest whose callback hides the window. The close button leads to a
 * second window that asks for confirmation. The placement stored at setup links these steps, as
 * the ad call, the tracking of taps and the events for listeners use it.
 */
#include "screens/shop/TutorialAdOfferController.h"

#include <algorithm>
#include <string>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/Vocabulary.h"
#include "core/services/CoreServices.h"
#include "engine/base/Utf.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/RemoteConfigHelper.h"
#include "model/Lookups.h"
#include "model/ads/AdConfigs.h"
#include "model/ads/OneTimeAdOffers.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/Entities.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/RewardInfo.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/arsenal/chests/ChestOpenCards.h"
#include "screens/shop/offers/SpecialOfferPopups.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages::Entities::Templates;
using Client::Localization;
using Shared::Messages::CurrencyType;
using Shared::Messages::Configs::AdPlacementsConfig;

namespace UISystem {

namespace {

using PlacementId = Client::AdIntegration::PlacementId;

// Names is indexed by the value of Moment, so the strings in each row must keep the order of that
// enum.
struct PlacementEvents {
    PlacementId Placement;
    const char* Names[4]; ///< The names of the events by the moment. There is none where nobody is told.
};
// The last row gives two strings, which leaves its other two pointers null. TrackEvent sends
// nothing for those moments.
constexpr PlacementEvents PLACEMENT_EVENTS[] = {
    {PlacementId::TutorialItem,
     {"tutor_ad_offer_getagear", "tutor_ad_offer_getagear_rewardreceived", "tutor_ad_offer_exit",
      "tutor_ad_offer_exit_exit"}},
    {PlacementId::TutorialItem2,
     {"tutor_ad_offer2_grab", "tutor_ad_offer2_grab_rewardreceived", "tutor_ad_offer2_exit",
      "tutor_ad_offer2_exit_exit"}},
    {PlacementId::TutorialItem3,
     {"tutor_ad_offer3_grab", "tutor_ad_offer3_grab_rewardreceived", "tutor_ad_offer3_exit",
      "tutor_ad_offer3_exit_exit"}},
    {PlacementId::OneTimeOffer, {"ad_onetimeoffer_grab", "ad_onetimeoffer_grab_rewardreceived"}},
};

} // namespace

TutorialAdOfferController::TutorialAdOfferController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _oneTimeCloseController(std::make_shared<OneTimeSpecialOfferCloseController>())
{
}

TutorialAdOfferController::~TutorialAdOfferController() = default;

std::shared_ptr<TutorialAdOfferController> TutorialAdOfferController::TryShow(Client::CoreLoop::CoreServices& services,
                                                                              const TutorialAdOffer& offer)
{
    // A flag that is not set remotely counts as false, so the rewarded placement is the default.
    const bool isInterstitial = Client::RemoteConfigHelper::GetBoolValue(offer.InterstitialKey).value_or(false);
    const PlacementId placement = isInterstitial ? offer.Interstitial : offer.Rewarded;
    // Checked before anything is tracked or shown; null tells the caller that no window was
    // opened.
    if (!services.AdIntegration().CanOfferReward(placement))
        return nullptr;
    services.ClientAnalytic().TrackEvent(offer.Event);
    const auto window = std::make_shared<TutorialAdOfferController>(services);
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
    // The setup uses LocalView() without a null check, so it has to follow ShowWindow and cannot
    // be moved before it.
    window->SetupForPlacement(placement);
    return window;
}

void TutorialAdOfferController::OnWindowDidShow()
{
    const TutorialAdOfferView& view = *LocalView();
    _subscriptions.Add(view._btnCloseCross->Command().OnClick, {*this, &TutorialAdOfferController::OnCloseClick});
    _subscriptions.Add(view._btnWatch->Command().OnClick, {*this, &TutorialAdOfferController::OnWatchClick});
    _subscriptions.Add(_services.AdIntegration().AdRewardForPlacementReceived,
                       {*this, &TutorialAdOfferController::HandleAdForPlacementReceived});
    _subscriptions.Add(_oneTimeCloseController->OnBackToPurchase,
                       {*this, &TutorialAdOfferController::HandleBackToOffer});
    _subscriptions.Add(_oneTimeCloseController->OnClose, {*this, &TutorialAdOfferController::HandleCloseConfirmed});
    // The reward's id is read at the tap and not here, so a setup that runs after this
    // subscription still counts.
    const auto showInfo = [this](const Engine::Text&) { ShowRewardInfo(_services, _rewardId, Layer()); };
    _subscriptions.Add(view._itemCard->ShopItemCell->OnBuyBtnClicked, showInfo);
    _subscriptions.Add(view._itemCard->ItemCardView->OnCellClicked, showInfo);
}

// The confirmation is a window of its own and is hidden along with the offer, or it would ask
// about an offer that is gone.
void TutorialAdOfferController::OnWindowWillHide() { _oneTimeCloseController->HideWindow(); }

// --- What is offered

void TutorialAdOfferController::SetupForPlacement(PlacementId placementId)
{
    _showedPlacementId = placementId;
    const auto [title, subtitle] = Client::Vocabulary::TUTORIAL_AD_OFFER_TITLE_MAP.Get(placementId);
    ShowTexts(title, subtitle);
    const auto config = Client::ConfigLocator::GetTypedConfig<AdPlacementsConfig>();
    // The texts are already written at this point. Without a config, or without a template for the
    // placement below, the card and _rewardId stay as they were.
    if (!config)
        return;
    using Shared::Messages::Placements::Configs::PlacementTemplate;
    if (const auto rule = Shared::Messages::FindBy(config->PlacementTemplates, &PlacementTemplate::Id, placementId))
        SetupCard(rule->RewardEntityId, rule->RewardCount);
}

void TutorialAdOfferController::SetupForOffer(const Shared::Messages::OneTimeAdOffer& oneTimeAdOffer,
                                              PlacementId placementId)
{
    _showedPlacementId = placementId;
    // TrackEvent sends this id along with the events of the OneTimeOffer placement.
    _adOfferId = oneTimeAdOffer.AdOfferId;
    ShowTexts("CommonFreeItems", "AdOneTimeOffersGetItemsProgress");
    SetupCard(oneTimeAdOffer.Reward, oneTimeAdOffer.Count);
}

void TutorialAdOfferController::ShowTexts(std::string_view title, std::string_view subtitle)
{
    LocalView()->_lblTitle->SetText(Engine::ToUpper(Localization::GetTranslation(title).Str()));
    LocalView()->_lblSubtitle->SetText(Localization::GetTranslation(subtitle));
}

void TutorialAdOfferController::SetupCard(const Engine::Text& rewardEntityId, uint32_t rewardCount)
{
    const auto reward = _services.TemplateHolder().GetTemplateById(rewardEntityId);
    // An unknown id is reported and leaves the card as it was. _rewardId is set only after this
    // check, so a tap for details does not ask about an id without a template.
    if (!reward) {
        Logger::Global().LogAndReportError("Can't setup offer with template ID = " + rewardEntityId.Str());
        return;
    }
    _rewardId = rewardEntityId;
    ChestOpenItemCard& card = *LocalView()->_itemCard;
    // Currency packs show the amount from their template and do not use rewardCount. Other rewards
    // do, with a count label from 2 upwards: a count of 3 gets one, a count of 1 does not.
    if (const auto gold = std::dynamic_pointer_cast<GoldPackTemplate>(reward))
        card.SetupForCurrency(gold->GoldAmount, CurrencyType::Gold);
    else if (const auto silver = std::dynamic_pointer_cast<SilverPackTemplate>(reward))
        card.SetupForCurrency(silver->SilverAmount, CurrencyType::Silver);
    else
        card.SetupForTemplate(_services, reward, /*isNew=*/false, /*showCountLabel=*/rewardCount > 1, rewardCount);
    card.ShowFace();
}

// --- What the player says to it

void TutorialAdOfferController::TrackEvent(PlacementId placementId, Moment moment) const
{
    // A placement without a row gives the end of the table, and its name becomes null just like an
    // unfilled place in a row. Both cases end without an event.
    const auto* events = std::ranges::find(PLACEMENT_EVENTS, placementId, &PlacementEvents::Placement);
    const char* name = events != std::end(PLACEMENT_EVENTS) ? events->Names[static_cast<size_t>(moment)] : nullptr;
    if (!name)
        return;
    Client::AnalyticParameters parameters;
    if (placementId == PlacementId::OneTimeOffer)
        parameters.Set("ad_onetimeoffer_Id", _adOfferId.Str());
    _services.ClientAnalytic().TrackEvent(name, parameters);
}

void TutorialAdOfferController::OnWatchClick(UIButton& /*button*/)
{
    // A listener of the event may destroy this window. The reference is tested before a member is
    // touched again.
    const Engine::Ref alive(this);
    OnWatchAdClicked.Raise(_showedPlacementId);
    if (!alive)
        return;
    TrackEvent(_showedPlacementId, Moment::Watch);
    _services.AdIntegration().TryShowAdForPlacement(_showedPlacementId);
}

void TutorialAdOfferController::HandleAdForPlacementReceived(PlacementId placementId,
                                                             const Client::AdIntegration::Reward& entity)
{
    // HideWindow is handed over as the chest's callback instead of being called here, so the offer
    // stays until the callback runs. An empty reward is still tracked, but opens no chest and
    // leaves the window open.
    TrackEvent(placementId, Moment::Reward);
    if (entity)
        ChestOpenHelper(_services).OpenChest(ChestOpenHelper::CreateChest(entity),
                                             {*this, &TutorialAdOfferController::HideWindow});
}

void TutorialAdOfferController::OnCloseClick(UIButton& /*button*/)
{
    // The cross does not hide the offer yet. It opens the confirmation on the same layer, from
    // which HandleBackToOffer returns here and HandleCloseConfirmed ends the offer.
    TrackEvent(_showedPlacementId, Moment::Close);
    WindowsPool::Instance().ShowWindow(_oneTimeCloseController, Layer());
}

void TutorialAdOfferController::HandleBackToOffer() { _oneTimeCloseController->HideWindow(); }

void TutorialAdOfferController::HandleCloseConfirmed()
{
    TrackEvent(_showedPlacementId, Moment::CloseConfirmed);
    _oneTimeCloseController->HideWindow();
    // Listeners learn of the refusal before this window is told to hide, while the confirmation
    // has already been dismissed.
    OnCloseClicked.Raise(_showedPlacementId);
    HideWindow();
}

} // namespace UISystem
