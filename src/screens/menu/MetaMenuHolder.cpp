/*
 * Holds the menu's five pages together with the top bar and the tab bar. A tap on a tab and a
 * swipe both end in `_pageControl`, whose events then move the camera, change `_currentPageIndex`
 * and refresh the tabs. That index is the shared state: it decides which pages are active, where
 * the hand is seen and which source analytics gets. Changes in the player's data lead to the badge
 * methods, which work out flags and hand them to the tab bar. `Show` must come before anything
 * that touches the tabs, and `Hide` undoes it.
 */
#include "screens/menu/MetaMenuHolder.h"

#include <cmath>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/TimeHelper.h"
#include "foundation/Director.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/events/DonateDaily.h"
#include "model/fame/FameProgress.h"
#include "screens/arsenal/ArsenalMenuController.h"
#include "screens/events/EventModule.h"
#include "screens/events/activities/SponsorActivitiesMenuController.h"
#include "screens/match/rooms/RoomMenuController.h"
#include "screens/menu/MainMenuController.h"
#include "screens/menu/NavigationMenuController.h"
#include "screens/menu/TopMenuController.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/QuestModule.h"
#include "screens/progress/leagues/LeagueMenuController.h"
#include "screens/shop/BuySilverPopup.h"
#include "screens/shop/RealMoneyPopups.h"
#include "screens/shop/store/StoreMenuController.h"

using Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily::DonateDailyConfig;
using Shared::Messages::CurrencyType;
using Shared::Messages::Placements::Configs::PlacementId;
using Tutorial::TutorialStage;

namespace UISystem {

namespace {

/// The names of a page for analytics: the event when the player taps its tab, and the window from which the top bar was
/// used.
struct PageNames {
    const char* TabEvent;
    // Empty for a page that is not named as a source; `SourceWindow` then sends no parameters.
    const char* Source;
};
// Looked up by page index, so the order must be that of `_menuControllers`: index 3 is the arsenal
// in both. A page added or moved there needs the same change here, and in the page constants of
// the header.
constexpr PageNames PAGE_NAMES[] = {
    {"mm_leagues", ""}, {"mm_shop", "shop"}, {"mm_home", "home"}, {"mm_inventory", "inventory"}, {"mm_activities", ""},
};

} // namespace

// Members are built in the order of their declaration in the header, so `_objectProvider` has to
// stay declared before the controllers that are given it.
MetaMenuHolder::MetaMenuHolder(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _topMenuController(std::make_shared<TopMenuController>(services, _objectProvider))
    , _buyGoldPopup(std::make_shared<BuyGoldPopupController>(services))
    , _buySilverPopup(std::make_shared<BuySilverPopupController>(services))
    , _navigationMenuController(std::make_shared<NavigationMenuController>())
    , _mainMenu(std::make_shared<MainMenuController>(services, _objectProvider))
    , _arsenal(std::make_shared<ArsenalMenuController>(services))
    , _storeMenu(std::make_shared<StoreMenuController>(services, _objectProvider))
    , _activities(std::make_shared<SponsorActivitiesMenuController>(services, _objectProvider))
    , _newDayTimer(Director::Instance().StateScheduler())
{
    // These are the pages from left to right, in the order of their tabs. Each is a `MenuPage`, whose view has an
    // object "SwipedPage" made of "UI/Blocks/SwipedPage". Lists on it are made of "UI/Blocks/List", which leaves it to
    // be swiped sideways. The events of a page are subscribed to in `Show`.
    _menuControllers = {
        std::make_shared<LeagueMenuController>(services), _storeMenu, _mainMenu, _arsenal, _activities,
    };
}

MetaMenuHolder::~MetaMenuHolder() = default;

// The order matters: the windows are shown before the badges are updated, because the badge
// methods use the tab bar's view without testing it. The page control can be set up only with the
// swiped pages that `ShowPages` has gathered.
void MetaMenuHolder::Show()
{
    std::vector<Engine::Ref<UISwipedPage>> swipedPages = ShowPages();
    ListenToPages();
    ListenToTopBar();
    WindowsPool::Instance().ShowWindow(_topMenuController, WindowLayer::High);
    WindowsPool::Instance().ShowWindow(_navigationMenuController, WindowLayer::Normal);
    ListenToSwipesAndTabs();
    ListenForBadges();
    // A window that opens or closes over the menu changes whether the hand may be seen, so a
    // change of focus checks it again.
    Bind(_subscriptions, WindowsPool::Instance().FocusedWindow(), [this](const auto&) { UpdateHand(); });
    _pageControl.Setup(std::move(swipedPages), _currentPageIndex);
    UpdateBadges();
    _subscriptions.Add(_newDayTimer.OnTimerEnded, {*this, &MetaMenuHolder::BeginNewDay});
    WaitForNewDay();
}

// --- A day may end while the menu is open

void MetaMenuHolder::WaitForNewDay()
{
    constexpr int32_t CLOCKS_DIFFER = 2; ///< The seconds between the phone's midnight and the server's.
    // If the next day begins at second 1000000 by the phone, the timer ends at 1000002. The sum is
    // made in 64 bits, so it cannot overflow 32.
    _newDayTimer.StartUntil(int64_t{TimeHelper::FirstSecondOfNextDay(TimeHelper::UnixNow())} + CLOCKS_DIFFER);
}

void MetaMenuHolder::BeginNewDay()
{
    // Events, quests and leagues are checked before the badges are worked out again.
    _services.EventModule().CheckEvents();
    _services.QuestModule().CheckQuests();
    _services.LeagueModule().CheckLeagues();
    UpdateBadges();
    // The timer is started anew for the following midnight. This chain goes on until `Hide` resets
    // the timer.
    WaitForNewDay();
}

// Opens the windows of the pages and gathers their swiped parts, from left to right, for the page
// control.
std::vector<Engine::Ref<UISwipedPage>> MetaMenuHolder::ShowPages()
{
    std::vector<Engine::Ref<UISwipedPage>> swipedPages;
    for (int i = 0; const auto& page : _menuControllers) {
        WindowsPool::Instance().ShowWindow(page->Controller().shared_from_this(), WindowLayer::Default);
        // Just the current page and its neighbours are active, so that a swipe finds the next page
        // ready. With page 2 in the middle, pages 1, 2 and 3 are active, while 0 and 4 are shown
        // but inactive.
        page->SetPageActive(std::abs(i - _currentPageIndex) <= 1);
        // The index grows here, after its last use in this round; the line above needs the old
        // value.
        if (i++ == _currentPageIndex)
            page->OnPageFocus();
        swipedPages.emplace_back(page->SwipedPage());
    }
    return swipedPages;
}

// Passes the start of a match, a practice or a level on to whoever owns the menu, and deals with
// the rest here: a lack of money opens a popup, and a tap on the fame bar changes the page.
void MetaMenuHolder::ListenToPages()
{
    _subscriptions.Add(_mainMenu->OnMatchStart, [this] { OnMatchStart.Raise(); });
    _subscriptions.Add(_mainMenu->OnPracticeStart,
                       [this](int32_t room, const Engine::Text& pinLayout) { OnPracticeStart.Raise(room, pinLayout); });
    _subscriptions.Add(_mainMenu->OnFameBarClicked, [this] { SwitchToActivities(/*hideOtherWindows=*/true); });
    _subscriptions.Add(_mainMenu->OnNotEnoughSilverToPlayRoom,
                       [this](uint64_t missing) { OnNotEnoughCurrency(CurrencyType::Silver, missing); });
    // These two events tell an amount but no currency, so gold is filled in here.
    // `OnNotEnoughCurrency` of the main page brings its own currency and needs no such wrapper.
    for (Engine::Event<uint64_t>* event :
         {&_mainMenu->OnNotEnoughGoldToSpin, &_mainMenu->OnNotEnoughGoldToBuySeasonPassLevel})
        _subscriptions.Add(*event, [this](uint64_t missing) { OnNotEnoughCurrency(CurrencyType::Gold, missing); });
    _subscriptions.Add(_mainMenu->OnNotEnoughCurrency, {*this, &MetaMenuHolder::OnNotEnoughCurrency});
    _subscriptions.Add(_arsenal->OnNotEnoughToUpgrade, {*this, &MetaMenuHolder::HandleNotEnoughToUpgrade});
    _subscriptions.Add(_activities->OnPVELevelStart,
                       [this](int32_t fameLevel, const Engine::Text& step, const Engine::Text& tower) {
                           OnPVELevelStart.Raise(fameLevel, step, tower);
                       });
}

void MetaMenuHolder::ListenToTopBar()
{
    _subscriptions.Add(_topMenuController->OnSilverButtonClicked, [this] {
        // The store is opened first, and the section to scroll to is named afterwards.
        OpenStore("upperm_soft");
        _storeMenu->ScrollToSectionOnActive(StoreMenuController::SectionType::Silver);
    });
    _subscriptions.Add(_topMenuController->OnGoldButtonClicked, [this] {
        OpenStore("upperm_hard");
        _storeMenu->ScrollToSectionOnActive(StoreMenuController::SectionType::Gold);
    });
    // For the settings and the rating, the holder adds no more than the analytics event.
    _subscriptions.Add(_topMenuController->OnSettingsButtonClicked,
                       [this] { _services.ClientAnalytic().TrackEvent("upperm_settings", SourceWindow()); });
    _subscriptions.Add(_topMenuController->OnRatingTooltipClicked,
                       [this] { _services.ClientAnalytic().TrackEvent("upperm_rating", SourceWindow()); });
}

// A tap goes from the tabs to `OnGoToPage` and on to the page control. The way back is the same
// for taps and swipes: the page control tells of the movement, and the tabs follow it.
void MetaMenuHolder::ListenToSwipesAndTabs()
{
    NavigationMenuController& tabs = *_navigationMenuController;
    _subscriptions.Add(_pageControl.OnPageMoveStarted, {tabs, &NavigationMenuController::OnPageMoveStarted});
    _subscriptions.Add(_pageControl.OnPageMoved, {*this, &MetaMenuHolder::OnPageMoved});
    _subscriptions.Add(_pageControl.OnPageAnimationStarted, {tabs, &NavigationMenuController::OnPageAnimationStarted});
    _subscriptions.Add(_pageControl.OnPageAnimationEnded, {*this, &MetaMenuHolder::OnPageAnimationEnd});
    _subscriptions.Add(tabs.OnGoToPage, {*this, &MetaMenuHolder::OnGoToPage});
    // While a finger is on a tab, it moves no page. It may also be lifted beside the tab, and then no page is asked
    // for.
    _subscriptions.Add(tabs.OnPageSelect, [this] { _pageControl.LockPageControl(); });
    _subscriptions.Add(tabs.OnPageDeselect, [this] { _pageControl.UnlockPageControl(); });
}

void MetaMenuHolder::ListenForBadges()
{
    const Client::IPlayerData& player = _services.PlayerData();
    const Client::PlayerInventory& inventory = player.PlayerInventory();
    _subscriptions.Add(inventory.OnInventoryUpdated, {*this, &MetaMenuHolder::UpdateInventoryBadge});
    // The event names the item, but the badge is worked out from the whole inventory, so the name
    // is dropped.
    _subscriptions.Add(inventory.OnItemWatched, [this](const Engine::Text&) { UpdateInventoryBadge(); });
    _subscriptions.Add(_services.LeagueModule().OnLeagueAppearanceChanged, [this](auto) { UpdateLeaguesBadge(); });
    Bind(_subscriptions, player.FameInfo(), [this](const auto&) { UpdateActivitiesBadge(); });
    // The shop's badge has several causes: the ad placements, the daily offer being updated or
    // seen, and a loaded ad. Each leads to the same method, which reads the whole state again, so
    // the order in which they come does not matter.
    _subscriptions.Add(player.AdPlacementData().OnPlacementUpdated, {*this, &MetaMenuHolder::UpdateShopBadge});
    _subscriptions.Add(player.DonateDaily().OnDonateDailyUpdated, {*this, &MetaMenuHolder::UpdateShopBadge});
    _subscriptions.Add(player.DonateDaily().OnDonateDailyHasSeen, {*this, &MetaMenuHolder::UpdateShopBadge});
    _subscriptions.Add(_services.AdIntegration().AdForPlacementLoaded, [this](PlacementId placement) {
        if (placement == PlacementId::ShopFreeChest)
            UpdateShopBadge();
    });
}

void MetaMenuHolder::Hide()
{
    // The subscriptions go first, so that hiding the windows does not call back into this object.
    // A change of focus, for one, would otherwise reach `UpdateHand` and the tab bar while it is
    // being closed.
    _subscriptions.Clear();
    _newDayTimer.Reset();
    WindowsPool& windows = WindowsPool::Instance();
    for (const auto& page : _menuControllers)
        windows.HideWindow(page->Controller());
    _pageControl.Clear();
    windows.HideWindow(_topMenuController);
    windows.HideWindow(_navigationMenuController);
}

// --- The pages

void MetaMenuHolder::MoveCamera(float position)
{
    // Turns a place among the pages into a share of the camera's way. With five pages the last
    // index is 4, so page 2 gives 0.5 and a swipe halfway from 2 to 3 gives 0.625. `CameraControl`
    // may be null, and then nothing moves.
    if (CameraControl)
        CameraControl->ToProgress(position / static_cast<float>(_menuControllers.size() - 1));
}

void MetaMenuHolder::OnPageMoved(float position)
{
    MoveCamera(position);
    // The nearest page counts as the current one while the swipe still goes on: 2.4 gives page 2
    // and 2.6 gives page 3. A pull beyond the first page, such as -0.6, gives -1, which
    // `SetCurrentPage` ignores.
    SetCurrentPage(static_cast<int>(std::nearbyint(position)));
}

void MetaMenuHolder::OnPageAnimationEnd(int pageIndex)
{
    _navigationMenuController->OnPageAnimationEnded(pageIndex);
    // The tab under a finger may have been switched off, and then does not tell that the finger leaves.
    _pageControl.UnlockPageControl();
    // Sets the camera exactly on the page, wherever the last movement event left it.
    MoveCamera(static_cast<float>(pageIndex));
    // Comes before the focus is given, so that the old page loses its focus before the new one
    // gets it. If the swipe has already made this page the current one, the call does nothing.
    SetCurrentPage(pageIndex);
    _menuControllers[static_cast<size_t>(pageIndex)]->OnPageFocus();
    // Raised last, so that listeners find the tabs, the camera and the focus already settled.
    OnPageAnimationEnded.Raise(pageIndex);
}

/// Sets the page in the middle, which has the focus only when it has come to rest.
void MetaMenuHolder::SetCurrentPage(int pageIndex)
{
    if (pageIndex == _currentPageIndex || pageIndex < 0 || pageIndex >= static_cast<int>(_menuControllers.size()))
        return;
    // Tells only those pages whose state changes. From page 2 to page 3, page 1 is switched off
    // and page 4 on, while 2 and 3 stay active.
    for (int i = 0; const auto& page : _menuControllers) {
        // Compares with the old index, so `_currentPageIndex` may be changed only after the loop.
        if (i == _currentPageIndex)
            page->OnPageFocusLost();
        const bool isActive = std::abs(i++ - pageIndex) <= 1;
        if (page->IsPageActive() != isActive)
            page->SetPageActive(isActive);
    }
    _currentPageIndex = pageIndex;
    UpdateHand();
}

void MetaMenuHolder::OnGoToPage(int pageIndex, bool isClicked)
{
    // Only taps are counted; a page change asked for by code is not the player's choice of a tab.
    // The index is not tested, so it has to be one of the five pages.
    if (isClicked)
        _services.ClientAnalytic().TrackEvent(PAGE_NAMES[pageIndex].TabEvent);
    // Starts the movement only. `_currentPageIndex` follows later, through the page control's
    // events.
    _pageControl.ScrollToPageIndex(pageIndex);
}

void MetaMenuHolder::ToMainMenu() { _navigationMenuController->ToPage(DEFAULT_MENU_PAGE_INDEX); }

void MetaMenuHolder::SwitchToActivities(bool hideOtherWindows)
{
    // Windows are closed before the page changes, since they would otherwise lie over it.
    if (hideOtherWindows)
        WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    _navigationMenuController->ToPage(SPONSOR_ACTIVITIES_PAGE);
}

void MetaMenuHolder::ShowHand(int pageIndex, int fromPage)
{
    // There is one hand, so a new call replaces the page that was pointed at before.
    _trackedPageIndexForHand = pageIndex;
    _handStartPage = fromPage;
    UpdateHand();
}

// Decides anew from the whole state, so it may be called at any time while the tab bar is shown.
// For the activities the hand tracks page 4 from page 2: it shows on page 2, is hidden but
// remembered on page 3, and is forgotten on page 4. A hand towards the page that is already
// current is dropped at once.
void MetaMenuHolder::UpdateHand()
{
    if (_trackedPageIndexForHand == _currentPageIndex)
        _trackedPageIndexForHand = NO_PAGE; // The player has followed the hand.
    // On other pages the hand would lie over things for sale, and a lesson points with a hand of its own.
    if (_trackedPageIndexForHand != NO_PAGE && _handStartPage == _currentPageIndex
        && WindowsPool::Instance().IsMetaCoreAlone())
        _navigationMenuController->ShowHandOnPage(_trackedPageIndexForHand);
    else
        _navigationMenuController->HideHand();
}

UIButton* MetaMenuHolder::GetPlayButton() const { return _mainMenu->GetPlayButton(); }

ChestMMCell* MetaMenuHolder::GetChestMMCell(int index) const { return _mainMenu->GetChestMMCell(index); }

UIScrollViewCell* MetaMenuHolder::GetQuestCell(std::string_view questId) const
{
    return _mainMenu->GetQuestCell(questId);
}

NavigationMenuButton* MetaMenuHolder::GetArsenalPageButton() const
{
    return _navigationMenuController->GetArsenalPageButton();
}

// --- The bars

Client::AnalyticParameters MetaMenuHolder::SourceWindow() const
{
    std::string source = PAGE_NAMES[_currentPageIndex].Source;
    // The room menu lies over a page and takes precedence over its name. If no window has the
    // focus, the cast gives null and the page's name stays.
    if (dynamic_cast<const RoomMenuController*>(WindowsPool::Instance().FocusedWindow().Get().get()))
        source = "roommenu";
    // On the arsenal page this gives "from_window" with "inventory"; on the leagues page it gives
    // no parameters, unless the room menu is focused.
    return source.empty() ? Client::AnalyticParameters() : Client::AnalyticParameters{{"from_window", source}};
}

void MetaMenuHolder::OpenStore(const char* analyticEvent)
{
    // Must come first: the source is read from the focused window and the current page, and the
    // next two steps change both.
    _services.ClientAnalytic().TrackEvent(analyticEvent, SourceWindow());
    WindowsPool::Instance().CloseAllWindowsExceptMetaCore();
    _navigationMenuController->ToPage(STORE_PAGE);
}

void MetaMenuHolder::UpdateBadges()
{
    UpdateInventoryBadge();
    UpdateLeaguesBadge();
    UpdateActivitiesBadge();
    UpdateShopBadge();
}

/// Shows the badge until the player has seen the page.
void MetaMenuHolder::UpdateLeaguesBadge()
{
    _navigationMenuController->SwitchLeaguesUnlockBadge(_services.LeagueModule().LeagueAppearance()
                                                        == Client::LeagueModule::LeagueAppearanceState::Unlocked);
}

void MetaMenuHolder::UpdateInventoryBadge()
{
    const Client::PlayerInventory& inventory = _services.PlayerData().PlayerInventory();
    // New things and possible upgrades are passed apart, because the tab bar shows them in
    // different colours.
    _navigationMenuController->SwitchInventoryNewItemBadge(inventory.IsAnyBallNew() || inventory.IsAnyGearNew(),
                                                           inventory.IsAnyBallReadyForUpgrade()
                                                               || inventory.IsAnyGearReadyForUpgrade());
}

void MetaMenuHolder::UpdateActivitiesBadge()
{
    const Client::IPlayerData& player = _services.PlayerData();
    const Tutorial::TutorialModule& tutorial = _services.TutorialModule();
    const auto& fame = player.FameInfo().Get();
    // Gold waits when the fame data is there, holds gold information, and that gold is not yet
    // gained at this moment. The data and the gold information are both tested, as either may be
    // missing.
    const bool isGoldWaiting = fame && fame->GoldInfo && !fame->GoldInfo->IsGaned(TimeHelper::UnixNow());
    // During these three stages the badge stays hidden even if something waits.
    const bool isLearning = tutorial.IsStageActive(TutorialStage::Third) || tutorial.IsStageActive(TutorialStage::Fifth)
        || tutorial.IsStageActive(TutorialStage::Six);
    _navigationMenuController->SwitchActivitiesUnlockBadge((!player.GetUnviewedActivities().empty() || isGoldWaiting)
                                                           && !isLearning);
}

void MetaMenuHolder::UpdateShopBadge()
{
    const Client::IPlayerData& player = _services.PlayerData();
    const bool isAdChestAvailable = _services.AdIntegration().CanOfferReward(PlacementId::ShopFreeChest);
    // Both stay false without a config or a daily offer, and then the ad chest alone decides the
    // badge.
    bool isDailyNew = false, canCollectDaily = false;
    const Client::DonateDailyData& daily = player.DonateDaily();
    const auto config = Client::ConfigLocator::GetTypedConfig<DonateDailyConfig>();
    if (config && daily.HasDonateDaily()) {
        // The offer is new from a certain room on: with an activation room of 3, a player whose
        // last unlocked room is 2 sees no news, and one with room 3 does, until the offer was
        // seen. Collecting is not bound to the room here.
        isDailyNew =
            !daily.IsDonateDailyWasSeen() && player.LastUnlockerRoomId().Get() >= config->ActivationLastUnlockedRoom;
        canCollectDaily = daily.DailyRewardAvailable(TimeHelper::UnixNow());
    }
    _navigationMenuController->SwitchShopBadge(isAdChestAvailable, isDailyNew, canCollectDaily);
}

// --- Windows

void MetaMenuHolder::ShowLastMatchReward(const Engine::Action<>& callback) { _mainMenu->ShowLastMatchReward(callback); }

void MetaMenuHolder::ShowRoomMenu() { _mainMenu->ShowRoomMenu(); }

// Opens the popup that sells the missing currency; a currency other than silver and gold opens
// nothing. The same popup objects are used again each time, so the amount is set before they are
// shown.
void MetaMenuHolder::OnNotEnoughCurrency(CurrencyType currency, uint64_t missing)
{
    if (currency == CurrencyType::Silver) {
        _buySilverPopup->Setup(missing);
        WindowsPool::Instance().ShowWindow(_buySilverPopup, WindowLayer::Blocker);
    } else if (currency == CurrencyType::Gold) {
        _buyGoldPopup->Setup(missing);
        WindowsPool::Instance().ShowWindow(_buyGoldPopup, WindowLayer::Blocker);
    }
}

// Translates the kind of upgrade into a currency: soft is silver and hard is gold. Other kinds are
// ignored.
void MetaMenuHolder::HandleNotEnoughToUpgrade(UpgradeType upgradeType, uint64_t needed)
{
    if (upgradeType == UpgradeType::Soft)
        OnNotEnoughCurrency(CurrencyType::Silver, needed);
    else if (upgradeType == UpgradeType::Hard)
        OnNotEnoughCurrency(CurrencyType::Gold, needed);
}

void MetaMenuHolder::ShowSpecialOffer(Engine::Action<> onClose) { _mainMenu->ShowOfferWindow(std::move(onClose)); }

void MetaMenuHolder::ShowAdSpecialOffer(Engine::Action<> onClose) { _mainMenu->ShowAdOfferWindow(std::move(onClose)); }

std::shared_ptr<BaseController> MetaMenuHolder::ShowWheelOfFortune() { return _mainMenu->ShowWheelOfFortuneWindow(); }

std::shared_ptr<BaseController> MetaMenuHolder::ShowFreeCalendar() { return _mainMenu->ShowFreeCalendarWindow(); }

} // namespace UISystem
