#include "core/loop/RegisterClient.h"

#include "core/services/SceneRootHolder.h"
#include "devtools/ExperimentModule.h"
#include "engine/scene/BehaviourRegistry.h"
#include "physics/RegisterMatchScene.h"
#include "screens/meta/MenuScene.h"
#include "ui/TransferUi.h"

namespace Client::CoreLoop {

void RegisterClient(Engine::BehaviourRegistry& classes)
{
    RegisterMatchScene(classes);
    classes.Add<ExperimentSceneHolder, SceneRootHolder, UISystem::MainMenuCameraControl, UISystem::TransferUi,
                UISystem::UnitMainMenuAnimator>();
}

} // namespace Client::CoreLoop
