#pragma once

#include "engine/base/List.h"
#include "engine/base/Subscriptions.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Layout.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/WindowsPool.h"

class SoundBehaviour;

namespace UISystem {

/// A tab of the main menu. The chosen one is wider and looks another way.
class NavigationMenuButton final : public Engine::Behaviour {
public:
    Engine::Event<int> OnClick; ///< Tells the tab's index.
    Engine::Event<> OnSelect; ///< A finger has come down on the tab.
    Engine::Event<> OnDeselect; ///< The finger is gone again.

    int Index = 0;

    void SwitchSelectedState(bool isSelected);
    void SwitchInteraction(bool enabled) { _button->SetEnable(enabled); }
    /// Gives the rectangle that the tutorial's hand points at.
    Engine::Rectangle* NormalRootRT() const { return Engine::Rectangle::Find(_objNormalRoot.Get()); }
    UIButton& Button() const { return *_button; }

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_button), FIELD(_layoutElement), FIELD(_objNormalRoot), FIELD(_objSelectedRoot))

private:
    Engine::Ref<UIButton> _button;
    Engine::Ref<Engine::LayoutElement> _layoutElement;
    Engine::Ref<Engine::SceneObject> _objNormalRoot;
    Engine::Ref<Engine::SceneObject> _objSelectedRoot;
    float _minWidth = 160.0f;
    Engine::Subscriptions _subscriptions;
};

class NavigationMenuView final : public BaseView {
public:
    Engine::List<Engine::Ref<NavigationMenuButton>> Pages;
    Engine::Ref<SoundBehaviour> MenuScrollSound;
    Engine::Ref<UIHsvModifierUpdated> InventoryNewItemBadge;
    Engine::Ref<Engine::ClipPlayer> ArsenalImgAnimation;
    Engine::Ref<Engine::Rectangle> LeaguesUnlockBadge;
    Engine::Ref<Engine::ClipPlayer> LeaguesImgAnimation;
    Engine::Ref<PressHandFollowHelper> PressHand;
    Engine::Ref<Engine::Rectangle> ActivitiesNewItemBadge;
    Engine::Ref<Engine::ClipPlayer> ActivitiesImgAnimation;
    Engine::Ref<UIHsvModifierUpdated> ShopAdChestBadge;
    Engine::Ref<Engine::ClipPlayer> ShopAdChestAnimation;

    FIELDS(FIELDS_OF(BaseView), FIELD(Pages, 5), FIELD(MenuScrollSound), FIELD(InventoryNewItemBadge),
           FIELD(ArsenalImgAnimation), FIELD(LeaguesUnlockBadge), FIELD(LeaguesImgAnimation), FIELD(PressHand),
           FIELD(ActivitiesNewItemBadge), FIELD(ActivitiesImgAnimation), FIELD(ShopAdChestBadge),
           FIELD(ShopAdChestAnimation))
};

/// The tabs along the lower edge of the main menu, one for each page. They ask for a page; which one is chosen changes
/// when the page has come to rest.
class NavigationMenuController final : public WindowController<NavigationMenuView>, public IMetaCoreController {
public:
    Engine::Event<int, bool> OnGoToPage; ///< Tells the page, and whether the player tapped its tab.
    // A finger rests on a tab, and has not chosen it yet.
    Engine::Event<> OnPageSelect;
    Engine::Event<> OnPageDeselect;

    // --- What waits behind the tabs

    void SwitchInventoryNewItemBadge(bool hasAnyNew, bool hasAnyUpdate);
    void SwitchLeaguesUnlockBadge(bool isOpened);
    void SwitchActivitiesUnlockBadge(bool isOpened);
    void SwitchShopBadge(bool isAdChestAvailable, bool isDonateDailyActiveAndNotSeed, bool canCollectDonateDaily);

    void ShowHandOnPage(int pageIndex);
    void HideHand();
    /// Gives the arsenal's tab, or null while the bar is not shown.
    NavigationMenuButton* GetArsenalPageButton() const;

    void ToPage(int pageIndex) { OnGoToPage.Raise(pageIndex, false); }

    // --- From the pages

    void OnPageMoveStarted();
    void OnPageAnimationStarted();
    void OnPageAnimationEnded(int pageIndex);

protected:
    void OnWindowDidShow() override;

private:
    void HandlePageClick(int index) { OnGoToPage.Raise(index, true); }
};

} // namespace UISystem
