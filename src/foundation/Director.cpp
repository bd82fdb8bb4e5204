#include "foundation/Director.h"

#include "engine/scene/World.h"

Director* Director::_instance = nullptr;

Director& Director::Instance()
{
    // The director is never destroyed: objects that end after `main` still take their leave of it.
    if (!_instance) {
        auto* director = new Director;
        director->EnterWorld();
        _instance = director;
    } else if (!_instance->_world && Engine::World::HasCurrent()) {
        _instance->EnterWorld();
    }
    return *_instance;
}

void Director::EnterWorld()
{
    if (Engine::World::HasCurrent()) {
        Engine::World& world = Engine::World::Current();
        _world = &world;
        behaviour = &world.Create<DirectorHelperBehaviour>("Director");
        behaviour->Owner()->SurviveScenes();
        behaviour->HelperOwner = this;
    }
    _simpleTimer = {};
    SetupConsole(false);
}

void Director::SetupConsole(bool isDebug)
{
    _console = std::make_unique<::Console>(isDebug, behaviour ? behaviour->Owner() : nullptr);
}

void Director::OnUpdate()
{
    _globalScheduler.Update();
    _stateScheduler.Update();
}

void Director::OnFixedUpdate()
{
    _globalScheduler.FixedUpdate();
    _stateScheduler.FixedUpdate();
}

void Director::OnDestroyed()
{
    _globalScheduler.UnscheduleAll();
    _stateScheduler.UnscheduleAll();
    _asyncLoader.Reset();
    OnApplicationFocusChanged.Clear(); // These events are never raised again, and the next world has other listeners.
    OnApplicationPauseChanged.Clear();
    behaviour = nullptr;
}
