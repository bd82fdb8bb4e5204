/*
 * Lets scenes use this library's behaviours and hands the console a function that makes its
 * overlay on request.
 */
#include "devtools/RegisterDevtools.h"

#include "devtools/ConsoleController.h"
#include "devtools/DebugUI.h"
#include "devtools/ExperimentIngameStepController.h"
#include "devtools/SkipOpponentTurnButton.h"
#include "devtools/TestReplayController.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/UIButton.h"

namespace Client {

void RegisterDevtools(Engine::BehaviourRegistry& classes)
{
    classes.Add<DebugUI, ExperimentSceneHolder, SkipOpponentTurnButton, UISystem::TestReplayView>();
    Console::OverlayProvider = [](Engine::SceneObject& root) -> Console::IOverlay* {
        // Asking again with the same root gives the console that is already there, so a root does
        // not collect several.
        return &root.GetOrAddBehaviour<ConsoleController>();
    };
}

} // namespace Client
