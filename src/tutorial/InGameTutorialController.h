#pragma once

#include "engine/ui/Rectangle.h"
#include "screens/system/TutorialPanel.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class InGameTutorialView final : public BaseView {
public:
    Engine::Ref<UIButton> OjbBackButton;
    Engine::Ref<TutorialPanel> ObjPanel;
    Engine::Ref<Engine::Rectangle> OjbReleasePointer; ///< The place where the ball is let go.

    FIELDS(FIELD(OjbBackButton), FIELD(ObjPanel), FIELD(OjbReleasePointer), FIELDS_OF(BaseView))
};

/// Shows the coach's words over a match of the tutorial. The window opens empty.
class InGameTutorialController final : public WindowController<InGameTutorialView> {
public:
    TutorialPanel& Panel() { return *LocalView()->ObjPanel; }
    void SwitchBackButton(bool isShown) { LocalView()->OjbBackButton->Owner()->SetActive(isShown); }
    void SwitchReleasePointer(bool isShown) { LocalView()->OjbReleasePointer->Owner()->SetActive(isShown); }

protected:
    void OnWindowDidShow() override;
};

} // namespace UISystem
