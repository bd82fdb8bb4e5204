#include "screens/shop/store/StoreMenuController.h"

#include <algorithm>
#include <string>

#include "core/data/ConfigLocator.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/TimeHelper.h"
#include "engine/ui/Rectangle.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundTypes.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/ClientAnalyticHelper.h"
#include "model/ads/AdMessages.h"
#include "model/entities/Entities.h"
#include "model/events/DonateDaily.h"
#include "model/shop/Recommendations.h"
#include "model/shop/Shop.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/arsenal/buy/ConsumableWindows.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/shop/BuySilverPopup.h"
#include "screens/shop/DonateDailyRulesWindow.h"
#include "screens/shop/RealMoneyPopups.h"
#include "screens/shop/ShopModule.h"
#include "screens/shop/store/ShopCardOfferCell.h"
#include "screens/shop/store/ShopCell.h"
#include "screens/shop/store/ShopConsumablesCell.h"
#include "screens/shop/store/ShopDonateDailyCell.h"
#include "screens/shop/store/ShopSpecialOfferCell.h"
#include "screens/shop/store/StoreCards.h"
#include "screens/system/MetaMenuObjectProvider.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily;
using Client::AdIntegration;
using Client::ClientAnalyticHelper;

namespace UISystem {

StoreMenuController::StoreMenuController(Client::CoreLoop::CoreServices& services,
                                         const MetaMenuObjectProvider& objectProvider)
    : _services(services)
    , _objectProvider(objectProvider)
    , _itemFlowController(std::make_shared<ItemFlowController>())
    , _buySilverPopup(std::make_shared<BuySilverPopupController>(services))
    , _buyGoldPopup(std::make_shared<BuyGoldPopupController>(services))
    , _shopBuyWindow(std::make_shared<ShopBuyWindowController>(services, &objectProvider))
    , _consumableBuyWindow(std::make_shared<ConsumableShopBuyWindowController>(services))
    , _arsenalItemController(std::make_shared<ArsenalItemController>(services, ArsenalItemController::Source::Store))
    , _treasury(services.NetworkLayer(), {*this, &StoreMenuController::OnClaimDonateDailyReward})
    , _cardTimer(Director::Instance().StateScheduler())
{
}

StoreMenuController::~StoreMenuController() = default;

void StoreMenuController::OnWindowDidShow()
{
    const auto& player = _services.PlayerData();
    const Engine::Action<> reload(*this, &StoreMenuController::ReloadStore);
    _subscriptions.Add(_services.ShopModule().OnShopUpdated, reload);
    _subscriptions.Add(player.SpecialOffersData().OnSpecialOffersUpdated, [this](const auto&) { ReloadStore(); });
    _subscriptions.Add(player.SpecialOffersData().OnActiveOfferUpdated, reload);
    Bind(_subscriptions, player.CardRecommendations(), [this](const auto&) { ReloadStore(); }, /*silent=*/true);
    _subscriptions.Add(player.PlayerInventory().OnInventoryUpdated,
                       {*this, &StoreMenuController::HandleInventoryUpdated});
    _subscriptions.Add(player.ConsumablesData().OnConsumablesUpdated, reload);
    _subscriptions.Add(player.AdPlacementData().OnPlacementUpdated, reload);
    _subscriptions.Add(player.DonateDaily().OnDonateDailyUpdated, reload);
    _subscriptions.Add(_itemFlowController->OnFlowEnded, {*this, &StoreMenuController::HandleGoldFlowEnded});
    AdIntegration& ads = _services.AdIntegration();
    _subscriptions.Add(ads.AdRewardForPlacementReceived, {*this, &StoreMenuController::HandleAdRewardReceived});
    _subscriptions.Add(ads.AdForPlacementLoaded, {*this, &StoreMenuController::HandleAdForPlacementLoaded});
    _subscriptions.Add(_cardTimer.OnTimerEnded, {*this, &StoreMenuController::HandleCardTimerEnded});
    for (NotEnoughCurrencyEvent* event :
         {&_shopBuyWindow->OnNotEnoughCurrency, &_consumableBuyWindow->OnNotEnoughCurrency})
        _subscriptions.Add(*event, {*this, &StoreMenuController::HandleNotEnoughCurrency});
    _subscriptions.Add(_arsenalItemController->OnNotEnoughGoldToPurchase,
                       [this](uint64_t missing) { HandleNotEnoughCurrency(CurrencyType::Gold, missing); });

    UISystem::UIDynamicScrollView& scroll = *LocalView()->UIDynamicScrollView;
    scroll.Setup(*this, *this);
    scroll.ResetScroll();
}

void StoreMenuController::OnWindowWillHide() { LocalView()->UIDynamicScrollView->Clear(); }

// --- Whether it is on the screen

void StoreMenuController::SetPageActive(bool active)
{
    if (active == IsPageActive())
        return;
    MenuPage::SetPageActive(active);
    if (!active)
        return;
    ReloadStore();
    const Tutorial::TutorialModule& tutorial = _services.TutorialModule();
    if (const StoreMenuView* view = LocalView())
        view->ObjFirstGameLock->SetActive(tutorial.IsStageActive(Tutorial::TutorialStage::Third)
                                          || tutorial.IsStageActive(Tutorial::TutorialStage::Fifth));
}

void StoreMenuController::OnPageFocus()
{
    _isPageFocused = true;
    _isDonateDailyWasSeen = false;
    ReloadStore();
    MenuPage::OnPageFocus();
}

void StoreMenuController::OnPageFocusLost()
{
    _isPageFocused = false;
    if (std::exchange(_isDonateDailyWasSeen, false))
        _services.PlayerData().DonateDaily().DonateDailyWasSeen();
    ReloadStore();
}

// --- What there is

void StoreMenuController::ReloadStore()
{
    const bool isChanged = SetupIndexMap();
    const StoreMenuView* view = LocalView();
    if (!view || !IsActive())
        return;
    view->ObjWaiting->SetActive(!_services.ShopModule().Shop());
    if (isChanged)
        view->UIDynamicScrollView->ResetScroll();
    else
        view->UIDynamicScrollView->ReloadData();
    CheckSectionScrollOnActivate();
}

bool StoreMenuController::SetupIndexMap()
{
    // These are the sections in the order in which they are seen.
    constexpr SectionType SECTIONS[] = {SectionType::Header,      SectionType::SpecialOffer, SectionType::AdFree,
                                        SectionType::Consumables, SectionType::Cards,        SectionType::Chests,
                                        SectionType::DonateDaily, SectionType::Silver};
    std::vector<SectionType> sections;
    std::ranges::copy_if(SECTIONS, std::back_inserter(sections), [this](SectionType type) { return HasSection(type); });
    StartCardTimer();
    return std::exchange(_sectionList, sections) != sections;
}

bool StoreMenuController::HasSection(SectionType sectionType) const
{
    if (sectionType == SectionType::Header)
        return true;
    const auto& shop = _services.ShopModule().Shop();
    if (!shop)
        return false;
    const auto& player = _services.PlayerData();
    switch (sectionType) {
    case SectionType::SpecialOffer:
        return player.SpecialOffersData().HasAnyOfferToShow();
    case SectionType::AdFree:
        return std::ranges::all_of(AD_PLACEMENTS,
                                   [this](auto id) { return _services.AdIntegration().IsRewardAvalible(id); })
            && std::ranges::any_of(AD_PLACEMENTS,
                                   [&](auto id) { return player.AdPlacementData().CanShowPlacement(id); });
    case SectionType::Consumables:
        return shop->ConsumableBoostersShop && !shop->ConsumableBoostersShop->BoosterPacks.empty();
    case SectionType::Cards: {
        const auto& recommendations = player.CardRecommendations().Get();
        return recommendations && !recommendations->CurrentRotation.empty();
    }
    case SectionType::Chests:
        return shop->ChestShop != nullptr;
    case SectionType::DonateDaily: {
        const auto config = Client::ConfigLocator::GetTypedConfig<DonateDailyConfig>();
        return config && player.DonateDaily().HasDonateDaily()
            && player.LastUnlockerRoomId().Get() >= config->ActivationLastUnlockedRoom;
    }
    default:
        return true;
    }
}

void StoreMenuController::StartCardTimer()
{
    const auto& recommendations = _services.PlayerData().CardRecommendations().Get();
    _cardTimer.StartUntil(recommendations && HasSection(SectionType::Cards) ? recommendations->ExpireTimestamp : 0);
}

std::string StoreMenuController::GetCellTypeKeyForIndex(int index)
{
    switch (_sectionList[static_cast<size_t>(index)]) {
    case SectionType::Header:
        return "Header";
    case SectionType::Cards:
        return "Cards";
    case SectionType::Chests:
        return "Chests";
    case SectionType::Silver:
        return "Currency";
    case SectionType::SpecialOffer:
        return "SpecialOffer";
    case SectionType::AdFree:
        return "AdFree";
    case SectionType::Consumables:
        return "Consumables";
    case SectionType::DonateDaily:
        return "DonateDaily";
    default:
        return {};
    }
}

void StoreMenuController::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    const auto& player = _services.PlayerData();
    const auto& shop = _services.ShopModule().Shop();
    switch (_sectionList[static_cast<size_t>(index)]) {
    case SectionType::Cards:
        dynamic_cast<ShopCardOfferCell&>(cell).Setup(
            "ShopCards", StoreCards::Recommended(_services),
            static_cast<float>(int64_t{player.CardRecommendations().Get()->ExpireTimestamp} - TimeHelper::UnixNow()));
        break;
    case SectionType::Chests:
        dynamic_cast<ShopCell&>(cell).Setup("ShopBoxes", "ShopPurchasedBoxesOpenImmediately",
                                            StoreCards::Chests(_services, *shop));
        break;
    case SectionType::Silver:
        dynamic_cast<ShopCell&>(cell).Setup(Client::Vocabulary::SILVER_LOC_KEY, "",
                                            StoreCards::Silver(_services, *shop));
        break;
    case SectionType::SpecialOffer:
        dynamic_cast<ShopSpecialOfferCell&>(cell).Setup("", _services);
        break;
    case SectionType::AdFree:
        dynamic_cast<ShopAdFreeCell&>(cell).Setup("CommonFreeItems",
                                                  StoreCards::FreeItems(_services, *shop, AD_PLACEMENTS));
        break;
    case SectionType::Consumables:
        dynamic_cast<ShopConsumablesCell&>(cell).Setup("ShopConsumables", StoreCards::Boosters(_services, *shop),
                                                       player);
        break;
    case SectionType::DonateDaily: {
        auto& treasury = dynamic_cast<ShopDonateDailyCell&>(cell);
        treasury.Setup("PaidCalendarTreasury", player.DonateDaily().IsDonateDailyWasSeen(), _services.TemplateHolder(),
                       player.DonateDaily());
        treasury.SetWaiting(_treasury.IsWaiting());
        break;
    }
    default:
        break;
    }
}

void StoreMenuController::ScrollToSectionOnActive(SectionType sectionType)
{
    _scrollToOnActivate = sectionType;
    CheckSectionScrollOnActivate();
}

void StoreMenuController::CheckSectionScrollOnActivate()
{
    const StoreMenuView* view = LocalView();
    if (!view || !IsPageActive() || _scrollToOnActivate == SectionType::None)
        return;
    if (const auto found = std::ranges::find(_sectionList, _scrollToOnActivate); found != _sectionList.end())
        view->UIDynamicScrollView->ScrollToIndex(static_cast<int>(found - _sectionList.begin()), /*animated=*/false);
    else
        view->UIDynamicScrollView->ResetScroll();
    if (_isPageFocused)
        _scrollToOnActivate = SectionType::None;
}

void StoreMenuController::CellWillDraw(UIScrollViewCell& cell)
{
    const auto wire = [&](auto& event, auto function) { cell.Handlers.Add(event, {*this, function}); };
    if (auto* goods = dynamic_cast<ShopCell*>(&cell)) {
        wire(goods->OnBuyBtnClicked, &StoreMenuController::HandleCellBuyButtonClicked);
    } else if (auto* cards = dynamic_cast<ShopCardOfferCell*>(&cell)) {
        wire(cards->OnBuyBtnClicked, &StoreMenuController::HandleCardOfferCellBuyButtonClicked);
    } else if (auto* freeItems = dynamic_cast<ShopAdFreeCell*>(&cell)) {
        wire(freeItems->OnAdCardClick, &StoreMenuController::HandleAdCardClicked);
        wire(freeItems->OnAdCardCooldownEnded, &StoreMenuController::HandleAdCardCooldownEnded);
    } else if (auto* boosters = dynamic_cast<ShopConsumablesCell*>(&cell)) {
        wire(boosters->OnBuyBtnClicked, &StoreMenuController::HandleConsumablesCellBuyClicked);
    } else if (auto* treasury = dynamic_cast<ShopDonateDailyCell*>(&cell)) {
        wire(treasury->OnCollectClick, &StoreMenuController::HandleDonateDailyCollectClicked);
        wire(treasury->OnVisibilityChanged, &StoreMenuController::HandleDonateDailyVisibilityChanged);
        wire(treasury->OnTimerEnded, &StoreMenuController::ReloadStore);
        wire(treasury->OnInfoClick, &StoreMenuController::HandleDonateDailyInfoClicked);
    }
}

// --- What is for sale

void StoreMenuController::TrackItem(Client::AnalyticValue itemId) const
{
    auto parameters = ClientAnalyticHelper::PlayerStats(_services.PlayerData());
    parameters.Set("item_id", std::move(itemId));
    _services.ClientAnalytic().TrackEvent("shop_item", parameters);
}

void StoreMenuController::HandleCellBuyButtonClicked(const ItemCard& itemData)
{
    TrackItem(itemData->Template->Id.Str());
    WindowsPool::Instance().ShowWindow(_shopBuyWindow, WindowLayer::Normal);
    _shopBuyWindow->Setup(itemData->Template, itemData->ItemBuyData, /*winChest=*/nullptr,
                          _services.PlayerData().LastUnlockerRoomId().Get(),
                          ShopBuyWindowController::PopupState::ShopChestBuy);
}

void StoreMenuController::HandleCardOfferCellBuyButtonClicked(const ItemCard& itemData)
{
    TrackItem(itemData->Template->Id.Str());
    WindowsPool::Instance().ShowWindow(_arsenalItemController, WindowLayer::Normal);
    _arsenalItemController->SetupItem(itemData, /*showUpgradeFX=*/false);
}

void StoreMenuController::HandleConsumablesCellBuyClicked(const std::vector<ItemCard>& cards,
                                                          Configs::ConsumableType type)
{
    TrackItem(static_cast<int32_t>(type));
    const Client::ConsumableData* visual =
        Client::LocalConfigHolder::Default().VisualConsumablesConfig->GetDataForType(type);
    if (!visual)
        return;
    WindowsPool::Instance().ShowWindow(_consumableBuyWindow, WindowLayer::Normal);
    _consumableBuyWindow->Setup(cards, visual->Name, visual->Description, visual->BigIcon);
}

void StoreMenuController::HandleNotEnoughCurrency(CurrencyType type, uint64_t neededCurrency)
{
    if (type == CurrencyType::Silver) {
        _buySilverPopup->Setup(neededCurrency);
        WindowsPool::Instance().ShowWindow(_buySilverPopup, WindowLayer::Blocker);
    } else if (type == CurrencyType::Gold) {
        _buyGoldPopup->Setup(neededCurrency);
        WindowsPool::Instance().ShowWindow(_buyGoldPopup, WindowLayer::Blocker);
    }
}

void StoreMenuController::HandleCardTimerEnded() { _services.NetworkLayer().Ask<CheckRecommendationsRequest>(); }

// --- What is free

void StoreMenuController::HandleAdCardClicked(PlacementId placementId)
{
    constexpr std::pair<PlacementId, const char*> EVENTS[] = {{PlacementId::ShopSoft, "ad_shop_silver_tap"},
                                                              {PlacementId::ShopHard, "ad_shop_gold_tap"},
                                                              {PlacementId::ShopFreeChest, "ad_shop_chest_tap"}};
    for (const auto& [placement, event] : EVENTS)
        if (placement == placementId)
            _services.ClientAnalytic().TrackEvent(event);
    _services.AdIntegration().TryShowRewardedVideo(placementId);
    _adChestReadyToShow = {};
}

void StoreMenuController::HandleAdCardCooldownEnded(PlacementId /*placementId*/)
{
    _services.NetworkLayer().Ask<MainMenuChests::GetActualPlacementsRequest>();
}

void StoreMenuController::HandleAdForPlacementLoaded(PlacementId placementId)
{
    if (std::ranges::find(AD_PLACEMENTS, placementId) != AD_PLACEMENTS.end())
        ReloadStore();
}

void StoreMenuController::HandleAdRewardReceived(PlacementId placementId, const AdIntegration::Reward& reward)
{
    switch (placementId) {
    case PlacementId::ShopSoft:
        _services.ClientAnalytic().TrackEvent("ad_shop_silver_rewardreceived");
        PlayFlow(ItemFlowController::FlowType::Silver);
        break;
    case PlacementId::ShopHard:
        _services.ClientAnalytic().TrackEvent("ad_shop_gold_rewardreceived");
        PlayFlow(ItemFlowController::FlowType::Gold);
        break;
    case PlacementId::ShopFreeChest:
        _services.ClientAnalytic().TrackEvent("ad_shop_chest_rewardreceived");
        _adChestReadyToShow.Reward = reward;
        CheckAdChestReadyToShow();
        break;
    default:
        break;
    }
}

void StoreMenuController::PlayFlow(ItemFlowController::FlowType type)
{
    const auto& end =
        type == ItemFlowController::FlowType::Silver ? _objectProvider.SilverCoinRoot : _objectProvider.GoldCoinRoot;
    WindowsPool::Instance().ShowWindow(_itemFlowController, Layer());
    _itemFlowController->Play(nullptr, end ? end->Owner() : nullptr, type, SoundTypes::None);
}

void StoreMenuController::HandleGoldFlowEnded()
{
    _services.PlayerData().OneTimeOfferData().CanShowOneTimeOffer.Set(true);
    ReloadStore();
}

void StoreMenuController::HandleInventoryUpdated()
{
    ReloadStore();
    _adChestReadyToShow.IsInventoryUpdated = true;
    CheckAdChestReadyToShow();
}

void StoreMenuController::CheckAdChestReadyToShow()
{
    if (!_adChestReadyToShow.Reward || !_adChestReadyToShow.IsInventoryUpdated)
        return;
    const auto reward = std::exchange(_adChestReadyToShow, {}).Reward;
    if (std::dynamic_pointer_cast<Entities::ChestItem>(reward))
        ChestOpenHelper(_services).OpenReward(reward, "ad_store");
}

// --- The treasury

void StoreMenuController::HandleDonateDailyCollectClicked()
{
    const int32_t daysLeft = _services.PlayerData().DonateDaily().GetDonateDailyDaysLeft();
    auto parameters = ClientAnalyticHelper::PlayerStats(_services.PlayerData());
    parameters.Set("treasury_daysleft", daysLeft < 0 ? std::string("-") : std::to_string(daysLeft));
    _services.ClientAnalytic().TrackEvent("treasury_collect", parameters);
    _treasury.Send(std::make_shared<ClaimDonateDailyRewardRequest>());
    ReloadStore();
}

void StoreMenuController::OnClaimDonateDailyReward(const std::shared_ptr<ClaimDonateDailyRewardResponse>& response)
{
    if (!response || response->Error)
        ReloadStore(); // The button can be pressed again once the page is loaded anew.
}

void StoreMenuController::HandleDonateDailyInfoClicked()
{
    WindowsPool::Instance().ShowWindow(std::make_shared<DonateDailyRulesWindowController>(), WindowLayer::High);
}

void StoreMenuController::HandleDonateDailyVisibilityChanged(UIScrollViewCell& cell)
{
    if (cell.IsVisible() && !_services.PlayerData().DonateDaily().IsDonateDailyWasSeen())
        _isDonateDailyWasSeen = true;
}

} // namespace UISystem
