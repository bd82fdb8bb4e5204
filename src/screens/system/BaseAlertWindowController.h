#pragma once

#include <string>

#include "core/data/EffectVisuals.h"
#include "ui/windows/PlainWindow.h"

namespace UISystem {

/// The one message box: a title, a text and buttons that do what their opener says. It stays until somebody hides it.
class BaseAlertWindowController final : public PlainWindow {
public:
    using HSVButtonType = Client::VisualHSVConfig::HSVButtonType;

    BaseAlertWindowController(std::string title, std::string text)
    {
        SetContent({std::move(title), std::move(text), {}, {}});
    }

    void AddButton(HSVButtonType /*buttonColor*/, std::string text, Engine::Action<> action)
    {
        WindowContent content = Content();
        content.Buttons.push_back({std::move(text), std::move(action)});
        SetContent(std::move(content));
    }
    void SwitchWarningSign(bool /*isEnabled*/) { }
};

} // namespace UISystem
