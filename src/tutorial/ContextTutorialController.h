#pragma once

#include "tutorial/ContextTutorialHelper.h"
#include "tutorial/GuidedWindow.h"

namespace UISystem {

class ContextTutorialView final : public BaseView {
public:
    Engine::Ref<Tutorial::TutorialRectMask> TutorialRectMask;

    FIELDS(FIELD(TutorialRectMask), FIELDS_OF(BaseView))
};

/// Leads the player through the arsenal.
class ContextTutorialController final : public Tutorial::GuidedWindow<ContextTutorialView> {
public:
    Engine::Event<Tutorial::ContextTutorialStage> OnContextTutorialEnded;

    using GuidedWindow::GuidedWindow;

    /// Starts the lesson of a stage. The window must be shown already.
    void ShowContextTutorial(Tutorial::ContextTutorialStage stage);

private:
    void EndLesson() override;
    Engine::Routine RaiseAndEquipBall();
    Engine::Routine EquipGear();
    /// Leads the player to the arsenal by its tab, and ends when the page has come to rest.
    Engine::Routine GoToArsenal(Tutorial::Hint hint);

    Tutorial::ContextTutorialStage _stage{};
};

} // namespace UISystem
