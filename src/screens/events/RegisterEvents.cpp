#include "screens/events/RegisterEvents.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Material.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/events/activities/NewStepUnlockedPopup.h"
#include "screens/events/activities/SponsorActivitiesMenuController.h"
#include "screens/events/lava/LavaEventMMButton.h"
#include "screens/events/lava/LavaEventWindows.h"
#include "screens/events/sponsors/SponsorSelectWindow.h"
#include "screens/events/sponsors/SponsorSelectedWindow.h"
#include "screens/events/towers/PVEInGameController.h"
#include "screens/events/towers/PVEIngameTowerController.h"
#include "screens/events/towers/PVEPostgameLastChanceController.h"
#include "screens/events/towers/TowerChooseScreenController.h"
#include "screens/match/hud/PlayerMonitorScreen.h"
#include "ui/widgets/UIButtonLinkedObjects.h"
#include "ui/windows/EffectView.h"

using namespace UISystem;

void RegisterEvents(Engine::BehaviourRegistry& classes)
{
    classes.Add<LavaEventEndWindowView, LavaEventInfoView, LavaEventMMButton, LavaEventMainWindowAvatarHolder,
                LavaEventMainWindowStageHolder, LavaEventMainWindowView, LavaEventPlayersPrizeHolder,
                LavaEventStartWindowView, LavaEventWinWindowView>();
    classes.Add<PVEPinMonitorScreen, PVEPlayerMonitorScreen, PVEPlayerMonitorSlot, PVETower, PVETowerStage>();
    classes.Add<PVEInGameView, PVEIngameTowerView, PVEPostgameLastChanceView, PVERulesWindowView>();
    classes.Add<SponsorSelectButton, SponsorSelectWindowView, SponsorSelectedWindowView>();
    classes.Add<NewStepUnlockedPopupView, SponsorActivitiesMenuView, SponsorActivitiesCar, SponsorActivitiesLevelUnlockedCard>();
    classes.Add<SponsorActivitiesStartCell, SponsorActivitiesLevelCell, SponsorActivitiesStepCell,
                SponsorActivitiesSeparatorCell, SponsorActivitiesFinishCell>();
    classes.Add<TowerChooseScreenView, TowerSelectButton, TowerSelector>();
}
