#pragma once

#include <memory>

#include "engine/scene/Behaviour.h"
#include "engine/scene/Scene.h"
#include "network/GameConnectionStateMachine.h"

namespace Client::CoreLoop {

class CoreLoopStateMachine;

/// The client's root on the scene. It is made when the application starts, lives to its end, and hands on what the
/// engine tells.
class MonoCoreLoop final : public Engine::Behaviour {
public:
    /// Makes the root. It is called once, before the scene "Init" is loaded. Tests shorten the waits of the connection.
    static MonoCoreLoop& CreateCoreLoop(Network::ConnectionTimes times = {});
    ~MonoCoreLoop() override;

    CoreLoopStateMachine& StateMachine() const { return *_coreLoopSM; }

    void OnUpdate() override;
    void OnFixedUpdate() override;
    void OnPause(bool paused) override;
    void OnQuit() override;

private:
    void Init(Network::ConnectionTimes times);
    void OnLevelFinishedLoading(Engine::Scene& scene, Engine::LoadMode mode);
    void OnLevelFinishedUnloading(Engine::Scene& scene);

    std::unique_ptr<CoreLoopStateMachine> _coreLoopSM;
};

} // namespace Client::CoreLoop
