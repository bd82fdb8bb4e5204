#include "app/Game.h"

#include <chrono>
#include <cstdio>
#include <string>
#include <thread>

#include "core/data/GameConstants.h"
#include "core/loop/CoreLoopStateMachine.h"
#include "core/loop/MonoCoreLoop.h"
#include "engine/scene/World.h"
#include "screens/system/ChinaAgreementWindowController.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;

void StartGame(World& world)
{
    Client::CoreLoop::MonoCoreLoop::CreateCoreLoop();
    world.LoadScene(Game::Constants::INIT_SCENE_NAME);
}

void AcceptAgreement(World& world)
{
    world.At(FramePhase::EndOfFrame).Add([] {
        using UISystem::ChinaAgreementWindowController;
        if (const auto window = UISystem::WindowsPool::Instance().GetActiveController<ChinaAgreementWindowController>())
            window->Accept();
    });
}

void PrintStates(World& world)
{
    using namespace Client::CoreLoop;
    world.FindBehaviour<MonoCoreLoop>()->StateMachine().StateChanged.Add([](CoreLoopState state) {
        std::puts(std::string(EnumName(state)).c_str());
        std::fflush(stdout);
    });
}

bool ReachMainMenu(World& world)
{
    constexpr float FRAME = 1.0f / 60.0f;
    constexpr int MAX_FRAMES = 60 * 60;
    AcceptAgreement(world);
    const auto isThere = [&] {
        const Scene* scene = world.FindScene(Game::Constants::MAIN_MENU_VISUAL_SCENE_NAME);
        return scene && scene->IsLoaded();
    };
    for (int frame = 0; frame < MAX_FRAMES && !isThere(); ++frame) {
        world.Step(FRAME);
        std::this_thread::sleep_for(std::chrono::milliseconds(2)); // the server takes its own time
    }
    return isThere();
}
