#pragma once

#include <memory>

#include "app/states/ScriptedGameState.h"

namespace Tutorial {
class TutorialIngameStepController;
}
namespace UISystem {
class InGameTutorialController;
}

namespace Client::CoreLoop {

/// Plays the guided throws of the tutorial.
class TutorialGameState final : public ScriptedGameState {
public:
    explicit TutorialGameState(CoreLoopStateMachine& context);
    ~TutorialGameState() override;

private:
    void SetupChances(Match& match) override;
    void SetupNicks(Match& match) override;
    UISystem::BallSelectModule::BallItems Rack() const override;
    float PinMassFactor() const override;
    void StartSteps(Match& match) override;

    std::shared_ptr<UISystem::InGameTutorialController> _tutorialController;
    std::unique_ptr<Tutorial::TutorialIngameStepController> _tutorialIngameStepController;
};

} // namespace Client::CoreLoop
