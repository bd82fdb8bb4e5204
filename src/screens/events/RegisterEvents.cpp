#include "screens/events/RegisterEvents.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/picture/Sprite.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundBehaviour.h"
#include "foundation/sound/SoundsData.h"
#include "screens/events/activities/NewStepUnlockedPopup.h"
#include "screens/events/activities/SponsorActivitiesMenuController.h"
#include "screens/events/calendar/FreeCalendarChooseRewardPopup.h"
#include "screens/events/calendar/FreeCalendarWindow.h"
#include "screens/events/lava/LavaEventMMButton.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "screens/events/sponsors/SponsorSelectWindow.h"
#include "screens/events/sponsors/SponsorSelectedWindow.h"
#include "screens/events/sponsors/SponsorWindow.h"
#include "screens/events/wheel/FreeSpinForAdPopup.h"
#include "screens/events/wheel/WheelController.h"
#include "screens/events/wheel/WheelOfFortuneWindow.h"
#include "ui/scroll/UIDynamicGridView.h"
#include "ui/widgets/UIButtonLinkedObjects.h"
#include "ui/windows/EffectView.h"

using namespace UISystem;

void RegisterEvents(Engine::BehaviourRegistry& classes)
{
    classes.Add<LavaEventEndWindowView, LavaEventInfoView, LavaEventMMButton, LavaEventMainWindowAvatarHolder,
                LavaEventMainWindowStageHolder, LavaEventMainWindowView, LavaEventPlayersPrizeHolder,
                LavaEventStartWindowView, LavaEventWinWindowView>();
    classes.Add<NewSponsorContractWindowView, SponsorCell, SponsorSelectButton, SponsorSelectWindowView,
                SponsorSelectedWindowView, SponsorWindowView>();
    classes.Add<SponsorActivitiesMaterialSetup, SponsorActivitiesStarBack>();
    classes.Add<NewStepUnlockedPopupView, SponsorActivitiesMenuView, SponsorActivitiesCar,
                SponsorActivitiesLevelUnlockedCard>();
    classes.Add<SponsorActivitiesStartCell, SponsorActivitiesLevelCell, SponsorActivitiesStepCell,
                SponsorActivitiesSeparatorCell, SponsorActivitiesFinishCell>();
    classes.Add<FreeCalendarChooseRewardPopupView, FreeCalendarScrollCell, FreeCalendarWindowView>();
    classes.Add<FreeSpinForAdPopupView, WheelOfFortuneView>();
    classes.Add<WheelOfFortune::WheelController, WheelOfFortune::WheelHolder, WheelOfFortune::WheelLight,
                WheelOfFortune::WheelLightController, WheelOfFortune::WheelPin, WheelOfFortune::WheelSegment,
                WheelOfFortune::WheelSpinButton>();
}
