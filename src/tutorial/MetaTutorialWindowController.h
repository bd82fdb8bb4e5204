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

/// The stages of the first-time tutorial that play in the main menu: the comic, the way to the first match, the first
/// box, the offer to learn about spin.
class MetaTutorialWindowController final : public Tutorial::GuidedWindow<MetaTutorialWindowView> {
public:
    Engine::Event<> OnSpinLesson; ///< the player wants to learn about spin: its match is to begin

    using GuidedWindow::GuidedWindow;

    /// It must be shown already. The window closes itself when the stage's part in the menu is over.
    void SetTutorialStage(Tutorial::TutorialStage stage);

protected:
    void OnWindowDidShow() override;

private:
    void EndLesson() override;
    Engine::Routine ShowComic();
    Engine::Routine LeadToMatch();
    Engine::Routine LeadToChest();
    Engine::Routine OfferSpinLesson();

    /// Until it was pressed.
    Engine::Routine Pressed(UIButton& button);
    /// The player has been through the first match or box already.
    bool HasPlayed() const;
    void OnSkip(UIButton&);
};

} // namespace UISystem
