#pragma once

#include <memory>

#include "app/states/ScriptedGameState.h"

namespace Client {
class ExperimentIngameStepController;
}

namespace Client::CoreLoop {

/// Plays an experiment with the physics, with the player's own rack.
class ExperimentGameState final : public ScriptedGameState {
public:
    explicit ExperimentGameState(CoreLoopStateMachine& context);
    ~ExperimentGameState() override;

    void OnExit() override;

private:
    UISystem::BallSelectModule::BallItems Rack() const override;
    void StartSteps(Match& match) override;

    std::unique_ptr<ExperimentIngameStepController> _experimentIngameStepController;
};

} // namespace Client::CoreLoop
