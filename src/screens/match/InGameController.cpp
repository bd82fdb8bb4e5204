#include "screens/match/InGameController.h"

#include "engine/scene/ObjectFile.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"

namespace UISystem {

InGameController::InGameController(size_t /*playersCount*/, Client::CoreLoop::CoreServices& /*services*/)
{
    Engine::SceneObject& canvas = Engine::World::Current().Create("Slingshot");
    canvas.SurviveScenes(); // the match begins while the menu's scene goes
    canvas.SetActive(false);
    canvas.AddBehaviour<Engine::Canvas>();
    canvas.AddBehaviour<Engine::CanvasScaler>();
    SlingshotModule = Engine::MakeDefault<Gameplay::SlingshotModule>(&canvas);
    SlingshotModule->SwitchState(false);
    canvas.SetActive(true);
}

InGameController::~InGameController()
{
    if (SlingshotModule)
        SlingshotModule->Owner()->Parent()->Destroy();
}

} // namespace UISystem
