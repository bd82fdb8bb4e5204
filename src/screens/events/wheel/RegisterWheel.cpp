/*
 * Makes the behaviours of the wheel and the views of both features known to the registry, in one
 * call.
 */
#include "screens/events/wheel/RegisterWheel.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "foundation/GameTimer.h"
#include "foundation/sound/SoundBehaviour.h"
#include "foundation/sound/SoundsData.h"
#include "screens/events/calendar/FreeCalendarChooseRewardPopup.h"
#include "screens/events/calendar/FreeCalendarWindow.h"
#include "screens/events/wheel/FreeSpinForAdPopup.h"
#include "screens/events/wheel/WheelController.h"
#include "screens/events/wheel/WheelOfFortuneWindow.h"
#include "ui/scroll/UIDynamicGridView.h"
#include "ui/widgets/UIButton.h"

void RegisterWheelAndCalendar(Engine::BehaviourRegistry& classes)
{
    using namespace WheelOfFortune;
    using namespace UISystem;
    // WheelController stands here because it is a behaviour in the scene. Window controllers such
    // as FreeSpinForAdPopupController are not added, as they are created in code with the services
    // they need.
    classes.Add<WheelController, WheelHolder, WheelLight, ::WheelOfFortune::WheelLightController, WheelPin,
                WheelSegment, WheelSpinButton>();
    classes.Add<FreeSpinForAdPopupView, WheelOfFortuneView>();
    classes.Add<FreeCalendarChooseRewardPopupView, FreeCalendarScrollCell, FreeCalendarWindowView>();
}
