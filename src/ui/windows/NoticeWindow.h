#pragma once

#include <string>

#include "ui/windows/PlainWindow.h"

namespace UISystem {

/// A window that only says something and is closed by its button.
class NoticeWindow : public PlainWindow {
public:
    static constexpr const char* CLOSE_BUTTON = "OK";

    explicit NoticeWindow(std::string title, std::string text = {})
    {
        SetContent({std::move(title), std::move(text), {}, {{CLOSE_BUTTON, {*this, &NoticeWindow::HideWindow}}}});
    }
};

} // namespace UISystem
