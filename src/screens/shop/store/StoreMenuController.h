#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Subscriptions.h"
#include "foundation/GameTimer.h"
#include "integrations/AdIntegration.h"
#include "integrations/AnalyticParameters.h"
#include "screens/shop/store/ShopAdFreeCell.h"
#include "screens/system/MenuPage.h"
#include "ui/scroll/ScrollViewData.h"
#include "ui/widgets/ItemFlow.h"
#include "ui/windows/BaseView.h"

namespace Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily {
struct ClaimDonateDailyRewardResponse;
}

namespace UISystem {

class ArsenalItemController;
class BuyGoldPopupController;
class BuySilverPopupController;
class ConsumableShopBuyWindowController;
class ShopBuyWindowController;
class UIDynamicScrollView;
struct MetaMenuObjectProvider;

class StoreMenuView final : public BaseView {
public:
    Engine::Ref<UISwipedPage> SwipedPage;
    Engine::Ref<UISystem::UIDynamicScrollView> UIDynamicScrollView;
    Engine::Ref<Engine::SceneObject> ObjWaiting; ///< Shown while the shop waits for what is on sale.
    Engine::Ref<Engine::SceneObject> ObjFirstGameLock; ///< Lies over the list until a new player has come far enough.

    FIELDS(FIELDS_OF(BaseView), FIELD(SwipedPage), FIELD(UIDynamicScrollView), FIELD(ObjWaiting),
           FIELD(ObjFirstGameLock))
};

/// The store is a page of the main menu with a list of sections, each of which is there while it has something to
/// offer. Things for sale are bought in windows of their own, and free items and the gold of the treasury are taken
/// here.
class StoreMenuController final : public MenuPage<StoreMenuView>,
                                  public IScrollViewDataSource,
                                  public IScrollViewDelegate {
public:
    enum class SectionType : int32_t {
        None = 0,
        Header = 1,
        Cards = 2,
        Chests = 3,
        Gold = 4, ///< This section is never there, as nothing is sold for money.
        Silver = 5,
        SpecialOffer = 6,
        AdFree = 7,
        Consumables = 9,
        DonateDaily = 10,
    };

    StoreMenuController(Client::CoreLoop::CoreServices& services, const MetaMenuObjectProvider& objectProvider);
    ~StoreMenuController() override;

    /// Fills the page with the present offers.
    void ReloadStore();
    /// Scrolls to a section at once, or when the page is next on the screen.
    void ScrollToSectionOnActive(SectionType sectionType);

    void SetPageActive(bool active) override;
    void OnPageFocus() override;
    void OnPageFocusLost() override;

    int GetCellsCount() override { return static_cast<int>(_sectionList.size()); }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    std::string GetCellTypeKeyForIndex(int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using PlacementId = ShopAdCard::PlacementId;
    using ClaimDonateDailyRewardResponse =
        Orvel::Vesk::Serializer::Prototypes::Messages::DonateDaily::ClaimDonateDailyRewardResponse;

    static constexpr std::array AD_PLACEMENTS{PlacementId::ShopFreeChest, PlacementId::ShopSoft, PlacementId::ShopHard};

    // --- What there is

    /// Lists the sections. The answer is true when there are other ones than before.
    bool SetupIndexMap();
    bool HasSection(SectionType sectionType) const;
    void StartCardTimer();
    void CheckSectionScrollOnActivate();

    // --- What is tapped

    void HandleCellBuyButtonClicked(const ItemCard& itemData);
    void HandleCardOfferCellBuyButtonClicked(const ItemCard& itemData);
    void HandleConsumablesCellBuyClicked(const std::vector<ItemCard>& cards,
                                         Shared::Messages::Configs::ConsumableType type);
    void HandleNotEnoughCurrency(Shared::Messages::CurrencyType type, uint64_t neededCurrency);
    void HandleAdCardClicked(PlacementId placementId);
    void HandleAdCardCooldownEnded(PlacementId placementId);
    void HandleDonateDailyCollectClicked();
    void HandleDonateDailyInfoClicked();
    void HandleDonateDailyVisibilityChanged(UIScrollViewCell& cell);
    void TrackItem(Client::AnalyticValue itemId) const;

    // --- What comes of it

    void HandleInventoryUpdated();
    void HandleAdRewardReceived(PlacementId placementId, const Client::AdIntegration::Reward& reward);
    void HandleAdForPlacementLoaded(PlacementId placementId);
    void CheckAdChestReadyToShow();
    void PlayFlow(ItemFlowController::FlowType type);
    void HandleGoldFlowEnded();
    void HandleCardTimerEnded();
    void OnClaimDonateDailyReward(const std::shared_ptr<ClaimDonateDailyRewardResponse>& response);

    Client::CoreLoop::CoreServices& _services;
    const MetaMenuObjectProvider& _objectProvider;
    const std::shared_ptr<ItemFlowController> _itemFlowController;
    const std::shared_ptr<BuySilverPopupController> _buySilverPopup;
    const std::shared_ptr<BuyGoldPopupController> _buyGoldPopup;
    const std::shared_ptr<ShopBuyWindowController> _shopBuyWindow;
    const std::shared_ptr<ConsumableShopBuyWindowController> _consumableBuyWindow;
    const std::shared_ptr<ArsenalItemController> _arsenalItemController;
    Client::PendingRequest<ClaimDonateDailyRewardResponse> _treasury;

    std::vector<SectionType> _sectionList; ///< There is a cell for each section.
    GameTimer _cardTimer; ///< Counts down to the next recommended cards.
    SectionType _scrollToOnActivate = SectionType::None;
    bool _isPageFocused = false;
    bool _isDonateDailyWasSeen = false; ///< The player has seen the treasury since the page is on the screen.

    /// The chest that the player got as a free item. It opens once the inventory knows it too.
    struct {
        Client::AdIntegration::Reward Reward;
        bool IsInventoryUpdated = false;
    } _adChestReadyToShow;
};

} // namespace UISystem
