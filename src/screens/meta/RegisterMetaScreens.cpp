/*
 * Adds the views, popups, buttons and scene behaviours of the menu to the registry that the caller
 * passes in. The classes are template arguments and are not created here, so a new one needs its
 * header above and its name in one of the calls.
 */
#include "screens/meta/RegisterMetaScreens.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Label.h"
#include "screens/meta/MMRewards.h"
#include "screens/meta/MainMenuCameraControl.h"
#include "screens/meta/MainMenuController.h"
#include "screens/meta/MenuPopups.h"
#include "screens/meta/NavigationMenuController.h"
#include "screens/meta/NoticeMMButtons.h"
#include "screens/meta/TopMenuController.h"
#include "screens/meta/UnitMainMenuAnimator.h"

using namespace UISystem;

void RegisterMetaScreens(Engine::BehaviourRegistry& classes)
{
    classes.Add<MainMenuView, NavigationMenuView, TopMenuView>();
    classes.Add<DiscordJoinPopupView, NewFameLevelWindowView, RateUsPopupView>();
    classes.Add<AdCinemaMMButton, FreeCalendarMMButton, MMRewards, WheelOfFortuneMMButton>();
    classes.Add<NavigationMenuButton, MainMenuCameraControl, UnitMainMenuAnimator>();
}
