/*
 * Registers the main menu's views, buttons and other behaviours with the registry in a single
 * call.
 */
#include "screens/menu/RegisterMetaScreens.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/menu/MMRewards.h"
#include "screens/menu/MainMenuCameraControl.h"
#include "screens/menu/MainMenuController.h"
#include "screens/menu/MenuPopups.h"
#include "screens/menu/NavigationMenuController.h"
#include "screens/menu/NoticeMMButtons.h"
#include "screens/menu/TopMenuController.h"
#include "screens/menu/UnitMainMenuAnimator.h"

using namespace UISystem;

void RegisterMetaScreens(Engine::BehaviourRegistry& classes)
{
    // A new concrete behaviour of the menu needs an entry in one of these lists. NoticeMMButton
    // and FreeThingMMButton are absent because they leave HandleClick pure virtual, so no object
    // of those types can exist.
    classes.Add<MainMenuView, NavigationMenuView, TopMenuView>();
    classes.Add<DiscordJoinPopupView, NewFameLevelWindowView, RateUsPopupView>();
    classes.Add<AdCinemaMMButton, FreeCalendarMMButton, MMRewards, WheelOfFortuneMMButton>();
    classes.Add<NavigationMenuButton, MainMenuCameraControl, UnitMainMenuAnimator>();
}
