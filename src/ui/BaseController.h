#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"

namespace UISystem {

class PlainView;

/// Every window of a higher layer lies above those of the lower ones.
enum class WindowLayer : int32_t { Default, Normal, High, Blocker, System };

/// What a window shows: each part only when it is there.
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

/// The logic of a window. Its opener makes it and may keep it for another time; `WindowsPool` shows it.
class BaseController : public Engine::Object {
public:
    BaseController() = default;
    BaseController(const BaseController&) = delete;
    BaseController& operator=(const BaseController&) = delete;
    virtual ~BaseController() = default;

    Engine::Event<BaseController&> OnWindowWasHidden;

    bool IsActive() const { return _isActive; }
    WindowLayer Layer() const { return _layer; }
    /// On the screen; null while it is hidden.
    PlainView* View() const { return _view.Get(); }
    void HideWindow();

protected:
    virtual void OnWindowDidShow() {}
    virtual void OnWindowWillHide() {}

    const WindowContent& Content() const { return _content; }
    /// Shown at once, or with the window.
    void SetContent(WindowContent content);
    void SetProgress(float progress);

private:
    friend class PlainView;
    friend class WindowsPool;

    void ShowWindow(PlainView& view, WindowLayer layer);

    WindowContent _content;
    Engine::Ref<PlainView> _view;
    WindowLayer _layer = WindowLayer::Default;
    bool _isActive = false;
};

} // namespace UISystem
