#pragma once

#include <optional>
#include <string>
#include <vector>

#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Image;
}

namespace UISystem {

/// What a window without a view of its own shows: each part only when it is there.
struct WindowContent {
    struct Button {
        std::string Text;
        Engine::Action<> Clicked;
        bool IsEnabled = true;
    };

    std::string Title;
    std::string Text;
    std::optional<float> Progress; ///< 0 to 1
    std::vector<Button> Buttons;
};

/// A panel in the middle of the screen with what there is of title, text, bar and buttons.
class PlainView final : public BaseView {
public:
    void Show(const WindowContent& content);
    void SetProgress(float progress);

    /// Another one is made for the next time.
    void HideView() override;

private:
    Engine::Ref<Engine::Image> _bar;
};

/// A window without a view of its own.
class PlainWindow : public BaseController {
public:
    BaseView& MakeView(Engine::SceneObject& rootPanel) const;

protected:
    const WindowContent& Content() const { return _content; }
    /// Shown at once, or with the window.
    void SetContent(WindowContent content);
    void SetProgress(float progress);

private:
    PlainView* Shown() const { return dynamic_cast<PlainView*>(View()); }

    WindowContent _content;
};

} // namespace UISystem
