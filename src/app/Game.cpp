#include "app/Game.h"

#include "app/CoreLoopStateMachine.h"
#include "app/FrameLoop.h"
#include "app/GameClasses.h"
#include "app/MonoCoreLoop.h"
#include "app/PlayersTerminal.h"
#include "core/data/constants/Scenes.h"
#include "engine/scene/World.h"
#include "engine/ui/Toggle.h"
#include "foundation/ProjectConfiguration.h"
#include "resources/InstallResources.h"
#include "screens/system/ChinaAgreementWindowController.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;

void InstallGame(World& world, std::string_view serverAddress)
{
    RegisterGameClasses(world.Classes());
    InstallResources(world);
    ProjectConfiguration::Instance().PlayOn(serverAddress);
}

void StartGame(World& world)
{
    Client::CoreLoop::MonoCoreLoop::CreateCoreLoop();
    world.LoadScene(Game::Constants::INIT_SCENE_NAME);
}

void AcceptAgreement(World& world)
{
    world.At(FramePhase::EndOfFrame).Add([] {
        using namespace UISystem;
        const auto window = WindowsPool::Instance().GetActiveController<ChinaAgreementWindowController>();
        if (!window)
            return;
        ChinaAgreementWindowView& view = *window->LocalView();
        if (view.ChooseButtonHolder->IsActive()) {
            UIButton& button = view.BtnAgree->Owner()->IsActive() ? *view.BtnAgree : *view.BtnTryAgain;
            return button.Command().HandleClick(button);
        }
        if (view.AgreementHolder->IsActive())
            return; // A document is on its way.
        view.ToggleAgree->SetOn(true);
        view.BtnPlay->Command().HandleClick(*view.BtnPlay);
    });
}

void TellStates(World& world, const PlayersTerminal& terminal)
{
    using namespace Client::CoreLoop;
    world.FindBehaviour<MonoCoreLoop>()->StateMachine().StateChanged.Add(
        [&terminal](CoreLoopState state) { terminal.Tell(EnumName(state)); });
}

bool ReachMainMenu(World& world)
{
    AcceptAgreement(world);
    return RunFramesUntil(world, [&] {
        const Scene* scene = world.FindScene(Game::Constants::MAIN_MENU_VISUAL_SCENE_NAME);
        return scene && scene->IsLoaded();
    });
}
