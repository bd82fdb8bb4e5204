#pragma once

#include <concepts>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/scene/Routine.h"
#include "foundation/AsyncLoader.h"
#include "foundation/Console.h"
#include "foundation/DirectorHelperBehaviour.h"
#include "foundation/Scheduler.h"
#include "foundation/TickTimer.h"

namespace Engine {
class World;
}

/// Holds what runs through the whole game: schedulers, stopwatches, routines that belong to no window, and the
/// developers' console. It is made on first use, and each new world of objects gets it as new.
class Director final : public Engine::Object, private IDirectorHelperOwner {
public:
    Engine::Event<bool> OnApplicationFocusChanged;
    Engine::Event<bool> OnApplicationPauseChanged;

    static Director& Instance();
    /// This is for those who only want to take their leave of the director.
    static bool HasInstance() { return _instance != nullptr; }

    /// Runs actions that outlive the application's states.
    Scheduler& GlobalScheduler() { return _globalScheduler; }
    /// Runs actions that end with the application's state.
    Scheduler& StateScheduler() { return _stateScheduler; }
    TickTimer& SimpleTimer() { return _simpleTimer; }
    ::AsyncLoader& AsyncLoader() { return _asyncLoader; }
    /// `SetupConsole` replaces the console, so ask for it each time.
    ::Console& Console() { return *_console; }

    /// Runs a routine, or a closure that is one, as long as the game. The answer is empty when the helper on the scene
    /// is gone.
    template <class Steps>
    Engine::Routine StartCoroutine(Steps steps)
    {
        return behaviour ? behaviour->StartRoutine(std::move(steps)) : Engine::Routine();
    }
    void StopCoroutine(Engine::Routine& routine) { routine.Stop(); }

    /// Makes a new console, without the commands of the old one.
    void SetupConsole(bool isDebug);

private:
    Director() = default;
    void EnterWorld();

    void OnUpdate() override;
    void OnFixedUpdate() override;
    void OnDestroyed() override;
    void OnFocus(bool focusStatus) override { OnApplicationFocusChanged.Raise(focusStatus); }
    void OnPause(bool pauseStatus) override { OnApplicationPauseChanged.Raise(pauseStatus); }

    static Director* _instance;

    Scheduler _globalScheduler;
    Scheduler _stateScheduler;
    TickTimer _simpleTimer;
    ::AsyncLoader _asyncLoader;
    std::unique_ptr<::Console> _console;
    Engine::Ref<Engine::World> _world;
    Engine::Ref<DirectorHelperBehaviour> behaviour;
};
