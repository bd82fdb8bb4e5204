#pragma once

#include <array>
#include <memory>
#include <vector>

#include "foundation/BindType.h"
#include "foundation/Logger.h"
#include "ui/windows/BaseController.h"

namespace UISystem {

class TooltipManager;
class UIRootPanel;

/// The mark of the controllers of the main menu's pages and bars, which stay open while other windows come and go.
class IMetaCoreController {
protected:
    ~IMetaCoreController() = default;
};

/// Shows windows on their layers, and holds them as long as they are shown. It outlives every scene; the windows of a
/// scene that goes are hidden.
///
/// Each layer has a band of priorities, in which every window shown lies above all earlier ones.
class WindowsPool final : public Engine::Object {
public:
    using Window = std::shared_ptr<BaseController>;

    static constexpr int LAYER_PRIORITIES = 5000;
    static constexpr int FIRST_PRIORITY = 5;
    static constexpr int WINDOW_RENDER_PRIORITY_DELIMETER = 10; ///< The room for a window's own effects.

    static WindowsPool& Instance();
    ~WindowsPool();

    /// Shows a window. Without a view for it nothing changes, and the log has a line about it. A window that is shown
    /// already moves to the top, is told of both shows, and listens anew.
    void ShowWindow(const Window& windowToShow, WindowLayer layer);
    /// Hides a window. Nothing happens unless it is shown.
    void HideWindow(const Window& windowController);
    void HideWindow(BaseController& windowController);
    /// Closes all windows but those of the main menu's core, the latest first.
    void CloseAllWindowsExceptMetaCore();
    /// Answers whether nothing lies over the main menu's core.
    bool IsMetaCoreAlone() const;

    // Shows a window that keeps touches from everything, until it is hidden.
    void ShowTransparentBlocker();
    void HideTransparentBlocker();

    TooltipManager& Tooltips() { return *_tooltips; }

    /// Gives the window that was shown or focused last. It stays here when the very last one is hidden.
    const IReadOnlyBindType<Window>& FocusedWindow() const { return _focusedWindow; }
    const std::vector<Window>& ActiveWindows() const { return _activeWindows; }
    /// Finds the oldest window of this kind. The answer is null when there is none.
    template <class T>
    std::shared_ptr<T> GetActiveController() const
    {
        for (const auto& window : _activeWindows)
            if (auto found = std::dynamic_pointer_cast<T>(window))
                return found;
        return nullptr;
    }
    static WindowLayer GetLayerForPriority(int priority);

    /// Gives the panel of the latest scene that has one. When there is none, the answer is null, and the log has a line
    /// about it.
    UIRootPanel* GetUIRootPanel();
    void SetUIRootPanel(UIRootPanel* panel);

private:
    static constexpr size_t LAYER_COUNT = 5;

    struct Layer {
        std::vector<Window> Windows; ///< The windows in the order in which they were shown.
        int LastPriority = 0; ///< The priority of the latest window.
    };

    WindowsPool();
    static int FirstPriorityOf(size_t layer) { return static_cast<int>(layer) * LAYER_PRIORITIES + FIRST_PRIORITY; }
    int TakePriority(WindowLayer layer);
    void DefragmentatePriorityList();
    void HideCoveredBy(const BaseController& window);
    void ShowCoveredBy(const BaseController& window);
    bool IsShown(const BaseController& window) const;
    void MoveToEnd(const BaseController& window);
    void OnWindowWasHidden(BaseController& window);
    void OnWindowFocused(BaseController& window);

    Logger _logger;
    std::array<Layer, LAYER_COUNT> _layers;
    std::vector<Window> _activeWindows; ///< The open windows, the latest last.
    BindType<Window> _focusedWindow;
    Engine::Ref<UIRootPanel> _uiRootPanel;
    Window _transparentBlockerWindow; ///< The window that blocks all touches. It is null before it is first needed.
    std::unique_ptr<TooltipManager> _tooltips;
};

} // namespace UISystem
