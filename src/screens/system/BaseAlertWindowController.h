#pragma once

#include <string>
#include <vector>

#include "ui/windows/InfoPopup.h"

namespace Engine {
class Graphic;
}

namespace UISystem {

/// A message with a title, a text and a row of buttons. The sign, the title and the cross can each be left out.
class BaseAlertWindowView final : public BaseView {
public:
    Engine::Ref<Engine::Label> TitleLbl;
    Engine::Ref<Engine::Label> TextLbl;
    Engine::Ref<BaseAlertButtons> Buttons;
    Engine::Ref<UIButton> CloseBtn;
    Engine::Ref<Engine::Graphic> ImgWarningSign;

    FIELDS(FIELDS_OF(BaseView), FIELD(TitleLbl), FIELD(TextLbl), FIELD(Buttons), FIELD(CloseBtn), FIELD(ImgWarningSign))
};

/// The message box that all screens use. Its buttons only call the actions that its opener gives. An action that shall
/// close the box hides it.
class BaseAlertWindowController final : public WindowController<BaseAlertWindowView> {
public:
    using HSVButtonType = BaseAlertButtons::HSVButtonType;

    bool IsCloseBtnEnable = false; ///< A change counts from the next show on.

    BaseAlertWindowController(std::string title, std::string text)
        : _title(std::move(title))
        , _text(std::move(text))
    {
    }

    /// Adds a button, which stays until the alert is hidden. An alert that is opened anew has none.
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
    std::vector<ButtonData> _buttons; ///< The buttons of this show, or of the next one.
};

} // namespace UISystem
