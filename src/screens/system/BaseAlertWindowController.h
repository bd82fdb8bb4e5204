#pragma once

#include <string>
#include <vector>

#include "ui/windows/InfoPopup.h"

namespace Engine {
class Graphic;
}

namespace UISystem {

/// A title, a text and a row of buttons. Sign, title and cross are each there or not.
class BaseAlertWindowView final : public BaseView {
public:
    Engine::Ref<Engine::Label> TitleLbl;
    Engine::Ref<Engine::Label> TextLbl;
    Engine::Ref<BaseAlertButtons> Buttons;
    Engine::Ref<UIButton> CloseBtn;
    Engine::Ref<Engine::Graphic> ImgWarningSign;

    FIELDS(FIELDS_OF(BaseView), FIELD(TitleLbl), FIELD(TextLbl), FIELD(Buttons), FIELD(CloseBtn), FIELD(ImgWarningSign))
};

/// The one message box. Its buttons do what their opener says and nothing else: one that shall close it hides it.
class BaseAlertWindowController final : public WindowController<BaseAlertWindowView> {
public:
    using HSVButtonType = BaseAlertButtons::HSVButtonType;

    bool IsCloseBtnEnable = false; ///< counts at the next show

    BaseAlertWindowController(std::string title, std::string text)
        : _title(std::move(title))
        , _text(std::move(text))
    {
    }

    /// Until the alert is hidden: one that is opened anew has none.
    void AddButton(HSVButtonType buttonColor, std::string text, Engine::Action<> action);
    void SwitchWarningSign(bool isEnabled);

private:
    struct ButtonData {
        std::string Text;
        HSVButtonType ButtonType;
        Engine::Action<> Action;
    };

    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

    const std::string _title;
    const std::string _text;
    bool _isWarningSignEnabled = false;
    std::vector<ButtonData> _buttons; ///< of this show, or of the next one
};

} // namespace UISystem
