/*
 * Adds the behaviours of the tower screens, from the towers and their floors to the pin monitors
 * and the tower chooser, to the registry that the caller passes in.
 */
#include "screens/events/towers/RegisterTowers.h"

#include "engine/motion/Animator.h"
#include "engine/picture/Sprite.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/events/towers/PVEInGameController.h"
#include "screens/events/towers/PVEIngameTowerController.h"
#include "screens/events/towers/PVEPostgameLastChanceController.h"
#include "screens/events/towers/TowerChooseScreenController.h"
#include "ui/widgets/UIButtonLinkedObjects.h"
#include "ui/windows/EffectView.h"

void RegisterTowers(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    // PVETowerStage has its own entry beside PVETower, because the floor that a tower copies is a
    // behaviour in its own right.
    classes.Add<PVEPinMonitorScreen, PVEPlayerMonitorScreen, PVEPlayerMonitorSlot, PVETower, PVETowerStage>();
    classes.Add<PVEInGameView, PVEIngameTowerView, PVEPostgameLastChanceView, PVERulesWindowView>();
    classes.Add<TowerChooseScreenView, TowerSelectButton, TowerSelector>();
}
