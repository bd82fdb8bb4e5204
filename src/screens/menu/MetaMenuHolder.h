#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "foundation/GameTimer.h"
#include "integrations/AnalyticParameters.h"
#include "model/entities/LevelParams.h"
#include "model/shop/CurrencyType.h"
#include "screens/menu/MainMenuCameraControl.h"
#include "screens/system/MetaMenuObjectProvider.h"
#include "ui/scroll/UISwipedPageControl.h"
#include "ui/windows/BaseController.h"

namespace UISystem {

class ArsenalMenuController;
class BuyGoldPopupController;
class BuySilverPopupController;
class ChestMMCell;
class IMetaController;
class MainMenuController;
class NavigationMenuButton;
class NavigationMenuController;
class SponsorActivitiesMenuController;
class StoreMenuController;
class TopMenuController;
class UIButton;
class UIScrollViewCell;

/// The main menu during one visit: five pages side by side, which the player swipes or chooses by their tabs, between a
/// bar with what they own and the bar with the tabs.
class MetaMenuHolder final : public Engine::Object {
public:
    static constexpr int DEFAULT_MENU_PAGE_INDEX = 2;

    Engine::Event<> OnMatchStart;
    Engine::Event<int32_t, const Engine::Text&> OnPracticeStart; ///< Tells the room and the pin layout.
    /// Tells the fame level, the step, and the level of the tower.
    Engine::Event<int32_t, const Engine::Text&, const Engine::Text&> OnPVELevelStart;
    Engine::Event<int> OnPageAnimationEnded; ///< A page has come to rest.

    Engine::Ref<MainMenuCameraControl> CameraControl; ///< The camera follows the pages.

    explicit MetaMenuHolder(Client::CoreLoop::CoreServices& services);
    ~MetaMenuHolder();

    void Show();
    void Hide();
    void Update(float deltaTime) { _pageControl.Update(deltaTime); }

    /// Calls back when the rewards of the last match were seen, or at once when there is nothing to see.
    void ShowLastMatchReward(const Engine::Action<>& callback);
    void ShowRoomMenu();
    void ToMainMenu();
    void SwitchToActivities(bool hideOtherWindows);
    // Shows a hand that points at the tab of the home page, until the player goes there.
    void ShowMainMenuHand() { ShowHand(DEFAULT_MENU_PAGE_INDEX, _currentPageIndex); }
    void ShowSponsorActivitiesHand() { ShowHand(SPONSOR_ACTIVITIES_PAGE, DEFAULT_MENU_PAGE_INDEX); }

    void ShowSpecialOffer(Engine::Action<> onClose);
    void ShowAdSpecialOffer(Engine::Action<> onClose);
    std::shared_ptr<BaseController> ShowWheelOfFortune();
    std::shared_ptr<BaseController> ShowFreeCalendar();

    // --- What the tutorial points at; null while the menu is not shown

    UIButton* GetPlayButton() const;
    /// Gives a slot for a chest, or null for an index beyond the row.
    ChestMMCell* GetChestMMCell(int index) const;
    UIScrollViewCell* GetQuestCell(std::string_view questId) const;
    NavigationMenuButton* GetArsenalPageButton() const;
    ArsenalMenuController& GetArsenalController() const { return *_arsenal; }

private:
    using UpgradeType = Shared::Messages::Entities::Templates::UpgradeType;

    static constexpr int STORE_PAGE = 1;
    static constexpr int SPONSOR_ACTIVITIES_PAGE = 4;
    static constexpr int NO_PAGE = -1;

    // --- The pages

    std::vector<Engine::Ref<UISwipedPage>> ShowPages();
    void ListenToPages();
    void OnPageMoved(float position);
    void OnPageAnimationEnd(int pageIndex);
    void SetCurrentPage(int pageIndex);
    void MoveCamera(float position);
    void OnGoToPage(int pageIndex, bool isClicked);
    /// Shows a hand that points at a page's tab. It is seen on one page only, while no window lies over it.
    void ShowHand(int pageIndex, int fromPage);
    void UpdateHand();

    /// Asks for the free things of a new day, so that they come without a restart.
    void WaitForNewDay();
    void BeginNewDay();

    // --- The bars

    void ListenToTopBar();
    /// Connects the tabs and the swiping finger, which move the same pages.
    void ListenToSwipesAndTabs();
    /// Listens to everything that may change one of the tabs' badges.
    void ListenForBadges();
    Client::AnalyticParameters SourceWindow() const;
    void OpenStore(const char* analyticEvent);
    void UpdateBadges();
    void UpdateLeaguesBadge();
    void UpdateInventoryBadge();
    void UpdateActivitiesBadge();
    void UpdateShopBadge();

    void HandleNotEnoughToUpgrade(UpgradeType upgradeType, uint64_t needed);
    void OnNotEnoughCurrency(Shared::Messages::CurrencyType currency, uint64_t missing);

    Client::CoreLoop::CoreServices& _services;
    MetaMenuObjectProvider _objectProvider;
    const std::shared_ptr<TopMenuController> _topMenuController;
    const std::shared_ptr<BuyGoldPopupController> _buyGoldPopup;
    const std::shared_ptr<BuySilverPopupController> _buySilverPopup;
    const std::shared_ptr<NavigationMenuController> _navigationMenuController;
    const std::shared_ptr<MainMenuController> _mainMenu;
    const std::shared_ptr<ArsenalMenuController> _arsenal;
    const std::shared_ptr<StoreMenuController> _storeMenu;
    const std::shared_ptr<SponsorActivitiesMenuController> _activities;
    std::vector<std::shared_ptr<IMetaController>> _menuControllers; ///< The pages from left to right.
    UISwipedPageControl _pageControl;
    int _currentPageIndex = DEFAULT_MENU_PAGE_INDEX;
    int _trackedPageIndexForHand = NO_PAGE;
    int _handStartPage = NO_PAGE;
    GameTimer _newDayTimer;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
