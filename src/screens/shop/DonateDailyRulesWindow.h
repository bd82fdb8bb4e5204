#pragma once

#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}

namespace UISystem {

class UIButton;

class DonateDailyRulesWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnCloseBack; ///< The dark area around the window.
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<Engine::Label> LblEnjoy;
    Engine::Ref<Engine::Label> LblExtention;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnCloseBack), FIELD(BtnClose), FIELD(LblEnjoy), FIELD(LblExtention))
};

/// Explains the treasury of the store.
class DonateDailyRulesWindowController final : public WindowController<DonateDailyRulesWindowView> {
protected:
    void OnWindowDidShow() override;
};

} // namespace UISystem
