#pragma once

#include "core/data/TutorialStage.h"
#include "tutorial/GuidedWindow.h"
#include "ui/widgets/UIButton.h"

namespace UISystem {

class MetaTutorialWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> Btn_Skip;
    Engine::Ref<Engine::SceneObject> ObjTutorialComplete;
    Engine::Ref<UIButton> BtnTutorialCompleteClose;
    Engine::Ref<Tutorial::TutorialRectMask> TutorialRectMask;
    Engine::Ref<Engine::SceneObject> ObjSpinTutorial;
    Engine::Ref<UIButton> BtnTrySpin;

    FIELDS(FIELD(Btn_Skip), FIELD(ObjTutorialComplete), FIELD(BtnTutorialCompleteClose), FIELD(TutorialRectMask),
           FIELD(ObjSpinTutorial), FIELD(BtnTrySpin), FIELDS_OF(BaseView))
};

/// Plays the stages of the first-time tutorial that belong to the main menu: the comic, the way to the first match, the
/// first box, and the offer to learn about spin.
class MetaTutorialWindowController final : public Tutorial::GuidedWindow<MetaTutorialWindowView> {
public:
    Engine::Event<> OnSpinLesson; ///< The player wants to learn about spin, and the match for it is to begin.

    using GuidedWindow::GuidedWindow;

    /// Sets the stage. The window must be shown already, and closes itself when the stage's part in the menu is over.
    void SetTutorialStage(Tutorial::TutorialStage stage);

protected:
    void OnWindowDidShow() override;

private:
    void EndLesson() override;
    Engine::Routine ShowComic();
    Engine::Routine LeadToMatch();
    Engine::Routine LeadToChest();
    Engine::Routine OfferSpinLesson();

    /// Waits until the button was pressed.
    Engine::Routine Pressed(UIButton& button);
    /// Answers whether the player has been through the first match or box already.
    bool HasPlayed() const;
    void OnSkip(UIButton&);
};

} // namespace UISystem
