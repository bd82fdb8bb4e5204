/*
 * Runs the page on which the player browses balls and gear, with one scroll list that switches
 * between two data providers. Choosing a section rebuilds its provider and connects it to the
 * list; an inventory change rebuilds the selected provider and reloads the list in place. A click
 * on a card travels from the provider to the item window, whose events lead on to the window for
 * placing a ball, to a refusal popup or to whoever listens to this page. The handlers work on the
 * local view, so they need the page to be shown.
 */
#include "screens/arsenal/ArsenalMenuController.h"

#include <string>

#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/ClientAnalyticHelper.h"
#include "screens/arsenal/ArsenalBallEquipController.h"
#include "screens/arsenal/ArsenalCells.h"
#include "screens/arsenal/ArsenalPlayerStats.h"
#include "screens/arsenal/ArsenalScrollHolder.h"
#include "screens/arsenal/ArsenalScrollTabMover.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/windows/InfoPopup.h"

using Client::ArsenalSectionType;

namespace UISystem {

// The windows are made once with the page and are reused for each item that is opened.
ArsenalMenuController::ArsenalMenuController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _ballsDataProvider(services.PlayerData(), services.TemplateHolder())
    , _equipDataProvider(services.PlayerData(), services.TemplateHolder())
    , _itemController(std::make_shared<ArsenalItemController>(services, ArsenalItemController::Source::Arsenal))
    , _ballEquipController(std::make_shared<ArsenalBallEquipController>(services))
    , _infoPopupController(std::make_shared<InfoPopupController>())
{
}

ArsenalMenuController::~ArsenalMenuController() = default;

// The handlers are connected before the first section is chosen at the end, because the list is
// filled in HandleSectionClicked.
void ArsenalMenuController::OnWindowDidShow()
{
    ArsenalMenuView& view = *LocalView();
    view.PlayerStatsPanel->Setup(_services.PlayerData(), _services.ClientAnalytic());
    view.TabMover->Prepare();

    _subscriptions.Add(view.ScrollContent->OnBallSectionClicked,
                       [this](bool isTapped) { HandleSectionClicked(/*isBallSection=*/true, isTapped); });
    _subscriptions.Add(view.ScrollContent->OnEquipSectionClicked,
                       [this](bool isTapped) { HandleSectionClicked(/*isBallSection=*/false, isTapped); });
    _subscriptions.Add(view.BtnEquipTooltip->OnTooltipClick,
                       [this] { _services.ClientAnalytic().TrackEvent("inv_equipRate_info"); });
    // The casts give both pointers the base type; a braced list of two different pointer types
    // would not compile in this loop.
    for (ArsenalDataProvider* provider : {static_cast<ArsenalDataProvider*>(&_ballsDataProvider),
                                          static_cast<ArsenalDataProvider*>(&_equipDataProvider)}) {
        _subscriptions.Add(provider->OnItemClick, {*this, &ArsenalMenuController::HandleItemClicked});
        _subscriptions.Add(provider->OnSectionInfoClick, {*this, &ArsenalMenuController::HandleSectionInfoClicked});
    }
    const Client::PlayerInventory& inventory = _services.PlayerData().PlayerInventory();
    _subscriptions.Add(inventory.OnInventoryUpdated, {*this, &ArsenalMenuController::HandleInventoryUpdated});
    // The event carries an id that the handler does not need, since the whole selected section is
    // rebuilt.
    _subscriptions.Add(inventory.OnItemWatched, [this](const Engine::Text&) { HandleInventoryUpdated(); });
    _subscriptions.Add(_itemController->OnBallEquipClicked, {*this, &ArsenalMenuController::HandleBallEquipClicked});
    _subscriptions.Add(_itemController->OnGearEquipped, [list = view.ArsenalScroll] { list->ResetScroll(); });
    // Both windows can report a refusal, and one handler answers for the two.
    for (Engine::Event<>* refused : {&_itemController->OnEquipRefused, &_ballEquipController->OnEquipRefused})
        _subscriptions.Add(*refused, {*this, &ArsenalMenuController::TellOfRefusal});
    _subscriptions.Add(_itemController->OnNotEnoughToUpgrade,
                       [this](UpgradeType type, uint64_t needed) { OnNotEnoughToUpgrade.Raise(type, needed); });
    Bind(_subscriptions, _services.PlayerData().PlayerItemStats().EquipRate(),
         [label = view.LblEquipRate](uint64_t equipRate) { label->SetText(std::to_string(equipRate)); });

    // The page opens on the balls, whichever section was selected when it was last hidden.
    SwitchToBallSection();
    UpdateNewItemBadges();
}

// The view may be gone by now, but the providers are cleared in either case. The list is cleared
// before them because it takes its rows from one of them.
void ArsenalMenuController::OnWindowWillHide()
{
    if (ArsenalMenuView* view = LocalView()) {
        view->ArsenalScroll->Clear();
        view->PlayerStatsPanel->Clear();
    }
    _ballsDataProvider.Clear();
    _equipDataProvider.Clear();
}

// --- The two lists

ArsenalDataProvider& ArsenalMenuController::SelectedProvider()
{
    if (_isBallSectionSelected)
        return _ballsDataProvider;
    return _equipDataProvider;
}

void ArsenalMenuController::SwitchToBallSection() { LocalView()->ScrollContent->ToBallSection(/*withNotify=*/false); }
void ArsenalMenuController::SwitchToEquipSection() { LocalView()->ScrollContent->ToEquipSection(/*withNotify=*/false); }

// Only a tap is sent to analytics when sendEvent carries isTapped, so switches made by code do not
// count as the player's choice.
void ArsenalMenuController::HandleSectionClicked(bool isBallSection, bool sendEvent)
{
    if (sendEvent)
        _services.ClientAnalytic().TrackEvent(isBallSection ? "inv_balls" : "inv_gear",
                                              Client::ClientAnalyticHelper::PlayerStats(_services.PlayerData()));
    // The flag has to change first, because SelectedProvider reads it on the next line.
    _isBallSectionSelected = isBallSection;
    ArsenalDataProvider& provider = SelectedProvider();
    // Prepares the provider's rows before the list is set up with them.
    provider.Init();
    ArsenalMenuView& view = *LocalView();
    view.ArsenalScroll->Clear();
    // The provider is passed twice because it fills both roles that the list asks for.
    view.ArsenalScroll->Setup(provider, provider);
    view.ArsenalScroll->ResetScroll();
    view.TabMover->UpdateHead();
    if (isBallSection)
        view.PlayerStatsPanel->ToBallsLayout();
    else
        view.PlayerStatsPanel->ToGearsLayouot();
}

// Rebuilds only the selected section; the other one is rebuilt when it is chosen. There is no
// ResetScroll here, unlike on a change of section.
void ArsenalMenuController::HandleInventoryUpdated()
{
    UpdateNewItemBadges();
    SelectedProvider().Init();
    LocalView()->ArsenalScroll->ReloadData();
}

// Asks the inventory and not the providers, so the badge of the section out of sight is updated
// too.
void ArsenalMenuController::UpdateNewItemBadges()
{
    const Client::PlayerInventory& inventory = _services.PlayerData().PlayerInventory();
    ArsenalScrollHolder& tabs = *LocalView()->ScrollContent;
    tabs.SwitchBallNewItemBadge(inventory.IsAnyBallNew(), inventory.IsAnyBallReadyForUpgrade());
    tabs.SwitchGearNewItemBadge(inventory.IsAnyGearNew(), inventory.IsAnyGearReadyForUpgrade());
}

// The row is looked up among the balls even while gear is shown, so the ball section must be
// selected first. An unknown id gives a negative row and leaves the list where it is.
int ArsenalMenuController::ScrollToBall(std::string_view ballId)
{
    const int row = _ballsDataProvider.GetCellIndexForId(ballId);
    if (row >= 0) {
        LocalView()->ArsenalScroll->ScrollToIndex(row, /*animated=*/false);
        LocalView()->TabMover->UpdateHeadAfterScroll();
    }
    return row;
}

// Works like ScrollToBall, but needs the gear section to be selected and leaves the tab head
// alone.
int ArsenalMenuController::ScrollToEquip(std::string_view equipId)
{
    const int row = _equipDataProvider.GetCellIndexForId(equipId);
    if (row >= 0)
        LocalView()->ArsenalScroll->ScrollToIndex(row, /*animated=*/false);
    return row;
}

// Accepts the result of ScrollToBall or ScrollToEquip directly: -1 gives null.
ItemCardView* ArsenalMenuController::GetItemCard(int cellIndex, std::string_view itemId) const
{
    if (cellIndex < 0)
        return nullptr;
    // The cast gives null both for a missing cell and for a cell that is not a line of items.
    const auto* line = dynamic_cast<ArsenalItemLineCell*>(LocalView()->ArsenalScroll->GetCellForIndex(cellIndex));
    return line ? line->GetItemForId(itemId) : nullptr;
}

// --- The windows

void ArsenalMenuController::HandleItemClicked(const ItemCard& itemData)
{
    _services.ClientAnalytic().TrackFirstSteps("inv_item", ArsenalItemController::AboutItem(*itemData));
    // The window is shown before SetupItem, which requires that.
    WindowsPool::Instance().ShowWindow(_itemController, WindowLayer::High);
    _itemController->SetupItem(itemData, /*showUpgradeFX=*/false);
}

void ArsenalMenuController::HandleBallEquipClicked(const ItemCard& itemData)
{
    WindowsPool::Instance().ShowWindow(_ballEquipController, WindowLayer::High);
    _ballEquipController->SetupItem(itemData);
}

// The server's answer may arrive after the player has moved on. The popup appears if the meta core
// is alone or if either equipment window is still active; one of the three is enough.
void ArsenalMenuController::TellOfRefusal()
{
    WindowsPool& windows = WindowsPool::Instance();
    if (!windows.IsMetaCoreAlone() && !_itemController->IsActive() && !_ballEquipController->IsActive())
        return; // The player has gone on to something else.
    windows.ShowWindow(_infoPopupController, WindowLayer::High);
    _infoPopupController->Setup("ArsenalRefusedTitle", "ArsenalRefused");
}

void ArsenalMenuController::HandleSectionInfoClicked(ArsenalSectionType sectionType)
{
    // Relies on the ball sections standing together in the enum, from BallPower to BallNewbiew. A
    // ball section added outside this range would be reported as gear.
    const bool isOfBalls =
        sectionType >= ArsenalSectionType::BallPower && sectionType <= ArsenalSectionType::BallNewbiew;
    _services.ClientAnalytic().TrackEvent("inv_info", {{"inv_state", isOfBalls ? "balls" : "gear"}});
    const auto& sections = *Client::LocalConfigHolder::Default().VisualArsenalSectionConfig;
    // A section without configured texts is still tracked but opens no popup.
    if (const Client::ArsenalSectionData* section = sections.GetDataForSection(sectionType)) {
        WindowsPool::Instance().ShowWindow(_infoPopupController, WindowLayer::High);
        _infoPopupController->Setup(section->Title, section->Message);
    }
}

} // namespace UISystem
