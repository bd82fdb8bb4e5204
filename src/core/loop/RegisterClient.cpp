/*
 * Makes the client's scene behaviours known to the engine through one registry: the UI kit, match
 * scene, results, rooms and match screens each register through a function of their own, and four
 * further classes are added here directly.
 */
#include "core/loop/RegisterClient.h"

#include "core/services/SceneRootHolder.h"
#include "devtools/ExperimentModule.h"
#include "engine/scene/BehaviourRegistry.h"
#include "physics/RegisterMatchScene.h"
#include "screens/match/RegisterMatchScreens.h"
#include "screens/match/result/RegisterMatchResult.h"
#include "screens/match/rooms/RegisterRooms.h"
#include "screens/meta/MenuScene.h"
#include "ui/RegisterUiKit.h"

namespace Client::CoreLoop {

void RegisterClient(Engine::BehaviourRegistry& classes)
{
    RegisterUiKit(classes);
    RegisterMatchScene(classes);
    RegisterMatchResult(classes);
    RegisterRooms(classes);
    RegisterMatchScreens(classes);
    classes
        .Add<ExperimentSceneHolder, SceneRootHolder, UISystem::MainMenuCameraControl, UISystem::UnitMainMenuAnimator>();
}

} // namespace Client::CoreLoop
