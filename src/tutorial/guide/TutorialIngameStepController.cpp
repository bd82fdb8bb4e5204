#include "tutorial/guide/TutorialIngameStepController.h"

#include "engine/base/Clock.h"
#include "foundation/Director.h"
#include "tutorial/TutorialModule.h"

namespace Tutorial {

void TutorialIngameStepController::Start()
{
    Director::Instance().StateScheduler().Schedule({*this, &TutorialIngameStepController::End},
                                                   Engine::Clock::DeltaTime());
}

void TutorialIngameStepController::End()
{
    // The second stage is the second lesson of the same match.
    if (_tutorialModule.IsStageActive(TutorialStage::First))
        _tutorialModule.CompleteStage(TutorialStage::First);
    _tutorialModule.CompleteStage(_tutorialModule.CurrentTutorialStage());
    OnTutorialEnded.Raise();
}

} // namespace Tutorial
