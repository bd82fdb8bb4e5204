/*
 * Runs the tab bar: it passes taps on and shows the state it is told. Tabs raise their events with
 * their index, and the controller hands them to its own listeners. While pages move the tabs are
 * locked; when a page comes to rest, they are unlocked and the chosen one is marked. Badges share
 * one helper that also makes the tab's icon jump.
 */
#include "screens/menu/NavigationMenuController.h"

#include "engine/ui/Canvas.h"
#include "foundation/sound/SoundBehaviour.h"

using Engine::ClipPlayer;

namespace UISystem {

namespace {

constexpr float SELECTED_WIDTH = 0.167f; ///< The least share of the bar's width that the chosen tab has.
constexpr const char* JUMP_CLIP = "Jump";
constexpr size_t ARSENAL_PAGE = 3;

// These are differences from the badge's own red.
constexpr float RED = 0.0f;
constexpr float GREEN = 0.279f;
constexpr float VIOLET = -0.2f;

// Showing and jumping are separate, so that a badge may appear quietly. The icon is stopped first,
// which ends a jump that is no longer wanted.
void ShowBadge(const Engine::Behaviour& badge, ClipPlayer& icon, bool isShown, bool jumps)
{
    badge.Owner()->SetActive(isShown);
    icon.Stop();
    icon.SetPlayAutomatically(jumps);
    if (jumps)
        icon.Play(JUMP_CLIP);
}

} // namespace

// --- A tab

void NavigationMenuButton::OnEnabled()
{
    // Measured when the tab is enabled: a bar 1000 wide gives at least 167 to the chosen tab.
    if (const Engine::Rectangle* bar = Engine::Rectangle::Of(*Owner()).Parent())
        _minWidth = SELECTED_WIDTH * bar->Width();
    _subscriptions.Add(_button->Command().OnClick, [this](UIButton&) { OnClick.Raise(Index); });
    _subscriptions.Add(_button->Command().OnSelect, [this](UIButton&) { OnSelect.Raise(); });
    _subscriptions.Add(_button->Command().OnDeselect, [this](UIButton&) { OnDeselect.Raise(); });
}

void NavigationMenuButton::SwitchSelectedState(bool isSelected)
{
    _button->SetState(isSelected ? ButtonState::Selected : ButtonState::Normal);
    // Zero lifts the limit, so that only the chosen tab claims a least width.
    _layoutElement->SetMinWidth(isSelected ? _minWidth : 0.0f);
    _objNormalRoot->SetActive(!isSelected);
    _objSelectedRoot->SetActive(isSelected);
}

// --- The bar

void NavigationMenuController::OnWindowDidShow()
{
    for (int i = 0; const auto& page : LocalView()->Pages) {
        // The index is the tab's place in the view's list, which must therefore be in the order of
        // the pages.
        page->Index = i++;
        _subscriptions.Add(page->OnClick, {*this, &NavigationMenuController::HandlePageClick});
        _subscriptions.Add(page->OnSelect, [this] { OnPageSelect.Raise(); });
        _subscriptions.Add(page->OnDeselect, [this] { OnPageDeselect.Raise(); });
    }
    HideHand();
}

void NavigationMenuController::OnPageMoveStarted()
{
    for (const auto& page : LocalView()->Pages)
        page->SwitchInteraction(false);
}

void NavigationMenuController::OnPageAnimationStarted() { LocalView()->MenuScrollSound->Play(); }

void NavigationMenuController::OnPageAnimationEnded(int pageIndex)
{
    for (const auto& page : LocalView()->Pages) {
        page->SwitchSelectedState(page->Index == pageIndex);
        // The chosen tab stays locked, as its page is already there.
        page->SwitchInteraction(page->Index != pageIndex);
    }
}

NavigationMenuButton* NavigationMenuController::GetArsenalPageButton() const
{
    const NavigationMenuView* view = LocalView();
    // Gives null while there is no view, or if the bar has too few tabs.
    return view && view->Pages.size() > ARSENAL_PAGE ? view->Pages[ARSENAL_PAGE].Get() : nullptr;
}

void NavigationMenuController::SwitchInventoryNewItemBadge(bool hasAnyNew, bool hasAnyUpdate)
{
    NavigationMenuView& view = *LocalView();
    // Something new makes the icon jump and the badge red, even if upgrades are ready too;
    // upgrades alone give a quiet green badge.
    ShowBadge(*view.InventoryNewItemBadge, *view.ArsenalImgAnimation, hasAnyNew || hasAnyUpdate, hasAnyNew);
    view.InventoryNewItemBadge->Hue = hasAnyNew ? RED : GREEN;
}

void NavigationMenuController::SwitchLeaguesUnlockBadge(bool isOpened)
{
    ShowBadge(*LocalView()->LeaguesUnlockBadge, *LocalView()->LeaguesImgAnimation, isOpened, isOpened);
}

void NavigationMenuController::SwitchActivitiesUnlockBadge(bool isOpened)
{
    ShowBadge(*LocalView()->ActivitiesNewItemBadge, *LocalView()->ActivitiesImgAnimation, isOpened, isOpened);
}

void NavigationMenuController::SwitchShopBadge(bool isAdChestAvailable, bool isDonateDailyActiveAndNotSeed,
                                               bool canCollectDonateDaily)
{
    NavigationMenuView& view = *LocalView();
    const bool hasDaily = isDonateDailyActiveAndNotSeed || canCollectDonateDaily;
    const bool isShown = isAdChestAvailable || hasDaily;
    ShowBadge(*view.ShopAdChestBadge, *view.ShopAdChestAnimation, isShown, isShown);
    // The daily offer outranks the ad chest: with both, the badge is red, and with the chest alone
    // it is violet.
    view.ShopAdChestBadge->Hue = hasDaily ? RED : VIOLET;
}

void NavigationMenuController::ShowHandOnPage(int pageIndex)
{
    const NavigationMenuView& view = *LocalView();
    // An unknown page leaves the hand as it was.
    if (pageIndex < 0 || pageIndex >= static_cast<int>(view.Pages.size()))
        return;
    // The target is set before the hand appears, so that it is not seen at its former place.
    view.PressHand->SetFollowerTransform(view.Pages[static_cast<size_t>(pageIndex)]->NormalRootRT());
    view.PressHand->Owner()->SetActive(true);
}

void NavigationMenuController::HideHand() { LocalView()->PressHand->Owner()->SetActive(false); }

} // namespace UISystem
