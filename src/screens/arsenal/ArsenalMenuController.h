/*
 * Joins the view of the arsenal page to the controller that fills its list and opens windows for
 * single items. The controller owns a provider for each section and three windows, and the view
 * holds the widgets they are shown through. To find a card from outside, select the section,
 * scroll to the item and pass the returned row to GetItemCard. These calls use the view, so the
 * page must be shown first.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "core/data/ItemVisuals.h"
#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "screens/arsenal/ArsenalDataProvider.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/system/MenuPage.h"
#include "ui/scroll/UISwipedPage.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class ArsenalBallEquipController;
class ArsenalPlayerStats;
class ArsenalScrollHolder;
class ArsenalScrollTabMover;
class InfoPopupController;
class TooltipButton;
class UIDynamicScrollView;

class ArsenalMenuView final : public BaseView {
public:
    Engine::Ref<UISwipedPage> SwipedPage;
    Engine::Ref<UIDynamicScrollView> ArsenalScroll;
    Engine::Ref<ArsenalScrollHolder> ScrollContent;
    Engine::Ref<ArsenalPlayerStats> PlayerStatsPanel;
    Engine::Ref<ArsenalScrollTabMover> TabMover;
    Engine::Ref<Engine::Label> LblEquipRate;
    Engine::Ref<TooltipButton> BtnEquipTooltip;

    // Lists the references above after those of the base view, so a new one has to be added in
    // both places.
    FIELDS(FIELDS_OF(BaseView), FIELD(SwipedPage), FIELD(ArsenalScroll), FIELD(ScrollContent), FIELD(PlayerStatsPanel),
           FIELD(TabMover), FIELD(LblEquipRate), FIELD(BtnEquipTooltip))
};

/// The menu's page with the player's balls and gear.
class ArsenalMenuController final : public MenuPage<ArsenalMenuView> {
public:
    using UpgradeType = ArsenalItemController::UpgradeType;

    // Passed on unchanged from the item window.
    Engine::Event<UpgradeType, uint64_t> OnNotEnoughToUpgrade; ///< Tells how much the player lacks for the upgrade.

    explicit ArsenalMenuController(Client::CoreLoop::CoreServices& services);
    ~ArsenalMenuController() override;

    // Selects the section without a tap by the player. ScrollToBall relies on this section being
    // selected.
    void SwitchToBallSection();
    void SwitchToEquipSection();
    /// Scrolls to the row with the item. Gives the row, or -1 when there is none.
    int ScrollToBall(std::string_view ballId);
    // Counts rows in the gear section, which must be selected, and gives a negative row for an
    // unknown id.
    int ScrollToEquip(std::string_view equipId);
    /// Gives the item's card, or null when the row does not show it.
    ItemCardView* GetItemCard(int cellIndex, std::string_view itemId) const;

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    // Gives the provider behind the visible section, as told by _isBallSectionSelected.
    ArsenalDataProvider& SelectedProvider();
    void HandleSectionClicked(bool isBallSection, bool sendEvent);
    void HandleInventoryUpdated();
    void UpdateNewItemBadges();
    void HandleItemClicked(const ItemCard& itemData);
    void HandleBallEquipClicked(const ItemCard& itemData);
    // Serves refusals from both the item window and the ball window.
    void TellOfRefusal();
    void HandleSectionInfoClicked(Client::ArsenalSectionType sectionType);

    Client::CoreLoop::CoreServices& _services;
    // Both providers live as long as the page, but the list is set up with one at a time.
    ArsenalBallsDataProvider _ballsDataProvider;
    ArsenalEquipDataProvider _equipDataProvider;
    const std::shared_ptr<ArsenalItemController> _itemController;
    const std::shared_ptr<ArsenalBallEquipController> _ballEquipController;
    // Shared by section help and refusals, so each use sets its own texts after showing it.
    const std::shared_ptr<InfoPopupController> _infoPopupController;
    // Changed only in HandleSectionClicked, which also connects the matching provider to the list;
    // changing it elsewhere would part the two.
    bool _isBallSectionSelected = false;
};

} // namespace UISystem
