#pragma once

#include "core/data/TutorialStage.h"
#include "tutorial/GuidedThrows.h"

namespace UISystem {
class InGameTutorialController;
}

namespace Tutorial {

/// Teaches the throw: at first just to throw, then the aim, and much later the spin. Each lesson that is passed
/// completes its stage of the tutorial.
class TutorialIngameStepController final : public GuidedThrows {
public:
    TutorialIngameStepController(const GuideParts& parts, UISystem::InGameTutorialController& tutorialController);

private:
    void OnStepDone(const GuidedStep& step) override;
};

} // namespace Tutorial
