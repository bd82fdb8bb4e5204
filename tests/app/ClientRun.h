#pragma once

#include <chrono>
#include <memory>
#include <string_view>
#include <vector>

#include "app/CoreLoopStateMachine.h"
#include "app/Game.h"
#include "app/GameClasses.h"
#include "app/MonoCoreLoop.h"
#include "app/states/MetaMenuState.h"
#include "engine/base/Clock.h"
#include "engine/device/Audio.h"
#include "engine/scene/World.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "foundation/ProjectConfiguration.h"
#include "local_server/GameServer.h"
#include "network/NetworkLayer.h"
#include "resources/InstallResources.h"
#include "resources/ResourceSystem.h"
#include "screens/menu/MetaMenuHolder.h"
#include "screens/system/AuthorizationWindowController.h"
#include "tests/engine/base/WaitUntil.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/WindowsPool.h"

using Client::CoreLoop::CoreLoopState;

/// One run of the client, from the engine's first call on.
class ClientRun {
public:
    /// Starts the client without the waits that only keep a crowd of players apart.
    explicit ClientRun(Network::ConnectionTimes times = {})
    {
        times.ReconnectMin = std::chrono::milliseconds(1);
        times.ReconnectMax = std::chrono::milliseconds(2);
        Engine::Clock::Reset();
        RegisterGameClasses(World.Classes());
        InstallResources(World);
        ProjectConfiguration::Instance() = ProjectConfiguration();
        ResourceSystem::Initialize("", /*reinit=*/true);
        Machine = &Client::CoreLoop::MonoCoreLoop::CreateCoreLoop(times).StateMachine();
        Machine->StateChanged.Add([this](CoreLoopState state) { States.push_back(state); });
        World.LoadScene("Init");
    }
    ~ClientRun() { World.Quit(); }

    /// Runs frames until `isDone` says so, as the network and the disk take their own time.
    template <class Condition>
    bool Run(Condition isDone)
    {
        return WaitUntil(isDone,
                         [this] { World.Step(Machine->NetworkLayer().IsAwaitingAnswer() ? AwaitingFrame : FRAME); });
    }
    bool RunUntil(CoreLoopState state)
    {
        return Run([&] { return Machine->CurrentStateType() == state; });
    }
    /// Runs until every question is answered and the client has asked nothing more for two seconds.
    bool RunUntilQuiet()
    {
        float quiet = 0;
        return Run([&] {
            quiet = Machine->NetworkLayer().IsAwaitingAnswer() ? 0 : quiet + FRAME;
            return quiet > 2;
        });
    }
    /// Runs a number of frames without waiting for anybody.
    void Frames(int count)
    {
        for (int i = 0; i < count; ++i)
            World.Step(FRAME);
    }

    /// Answers whether a sound was played since the sounds were last forgotten.
    static bool WasHeard(std::string_view clip)
    {
        const auto sounds = Engine::Audio::Started();
        return std::ranges::find(sounds, clip, &Engine::Audio::Start::Clip) != sounds.end();
    }
    /// Runs one frame that lasts ten minutes, by all clocks.
    void LongFrame()
    {
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow());
        World.Step(600.0f);
    }

    /// From here on answers take their time, which is the game's.
    void SlowDown(LocalServer::GameServer& server, LocalServer::LineDelay delay)
    {
        Engine::Clock::HoldWallClock(Engine::Clock::UtcNow());
        AwaitingFrame = FRAME;
        server.SetFaults({.Delay = delay});
    }

    /// The window of this kind that is open; null when there is none.
    template <class Window>
    static std::shared_ptr<Window> Find()
    {
        return UISystem::WindowsPool::Instance().GetActiveController<Window>();
    }
    /// Gives a button that the player can use now, by its object's name or by the text on it, or null when there is
    /// none.
    template <class Window>
    static Engine::Button* FindButton(std::string_view nameOrText)
    {
        const auto window = Find<Window>();
        if (!window || !window->View())
            return nullptr;
        for (Engine::Button* button : window->View()->Owner()->template AllOnDescendants<Engine::Button>()) {
            const auto* label = button->Owner()->template FindOnDescendants<Engine::Label>();
            if (button->IsUsable() && (button->Owner()->Name == nameOrText || (label && label->Text() == nameOrText)))
                return button;
        }
        return nullptr;
    }
    /// Waits for a window and uses one of its buttons. The answer is false when the player could not.
    template <class Window>
    bool Press(std::string_view nameOrText)
    {
        if (!Run([&] { return FindButton<Window>(nameOrText) != nullptr; }))
            return false;
        FindButton<Window>(nameOrText)->Clicked.Raise();
        return true;
    }
    /// Lays a finger on the middle of an object. An object that lies above it is touched in its place.
    void Tap(Engine::SceneObject& object)
    {
        Engine::Input::BeginTouch(1,
                                  Engine::WorldToScreenPoint(Engine::Canvas::Of(object)->Camera(),
                                                             Engine::Rectangle::Of(object).WorldCenter()));
        Frames(1);
        Engine::Input::EndTouch(1);
        Frames(1);
    }
    /// Agrees to whatever the publisher asks, and waits until the start goes on.
    bool AcceptAgreement()
    {
        ::AcceptAgreement(World);
        return Run([] { return Find<UISystem::AuthorizationWindowController>() != nullptr; });
    }
    /// Goes from the start to the main menu, as the player does it.
    bool ReachMainMenu() { return AcceptAgreement() && RunUntil(CoreLoopState::MainMenu); }
    /// Breaks the line, and waits until the client is back in the main menu.
    bool SignInAgain()
    {
        States.clear();
        Machine->NetworkLayer().Disconnect();
        return Run([&] { return !States.empty() && States.back() == CoreLoopState::MainMenu; });
    }
    /// Gives the menu. It may be called only while the menu is there.
    UISystem::MetaMenuHolder& Menu() const
    {
        return dynamic_cast<Client::CoreLoop::MetaMenuState&>(*Machine->CoreLoopState()).Menu();
    }

    static constexpr float FRAME = 0.05f;
    /// The length of a frame while the client waits for an answer. It is short, as no answer may be late only because
    /// the machine is busy.
    float AwaitingFrame = FRAME / 10.0f;

    Engine::World World;
    Client::CoreLoop::CoreLoopStateMachine* Machine = nullptr;
    std::vector<CoreLoopState> States; ///< The states that were entered after the first one.
};
