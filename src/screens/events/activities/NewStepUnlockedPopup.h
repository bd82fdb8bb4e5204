#pragma once

#include <string>

#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}

namespace UISystem {

class UIButton;

class NewStepUnlockedPopupView final : public BaseView {
public:
    Engine::Ref<Engine::Label> _lblActivityName;
    Engine::Ref<UIButton> _btnOk;

    FIELDS(FIELDS_OF(BaseView), FIELD(_lblActivityName), FIELD(_btnOk))
};

/// Tells that a step of fame has opened new towers.
class NewStepUnlockedPopupController final : public WindowController<NewStepUnlockedPopupView> {
public:
    Engine::Action<> OkBtnClicked; ///< Is called after the popup has closed.

    explicit NewStepUnlockedPopupController(std::string unlockedActivityName)
        : _unlockedActivityName(std::move(unlockedActivityName))
    {
    }

private:
    void OnWindowDidShow() override;
    void HandleOkClick(UIButton&);

    const std::string _unlockedActivityName;
};

} // namespace UISystem
