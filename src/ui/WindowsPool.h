#pragma once

#include <memory>
#include <vector>

#include "foundation/BindType.h"
#include "ui/BaseController.h"

namespace UISystem {

/// Shows windows on their layers, and holds them as long as they are shown.
class WindowsPool final : public Engine::Object {
public:
    static WindowsPool& Instance();

    /// Lies above all others of its layer. Nothing happens in a scene without a "RootUIPanel".
    void ShowWindow(const std::shared_ptr<BaseController>& windowToShow, WindowLayer layer);
    /// Does nothing unless it is shown.
    void HideWindow(const std::shared_ptr<BaseController>& windowController);

    /// The window shown last of those that are left.
    const IReadOnlyBindType<std::shared_ptr<BaseController>>& FocusedWindow() const { return _focusedWindow; }
    /// The oldest of this kind, or null.
    template <class T>
    std::shared_ptr<T> GetActiveController() const
    {
        for (const auto& window : _activeWindows)
            if (auto found = std::dynamic_pointer_cast<T>(window))
                return found;
        return nullptr;
    }

private:
    void OnWindowWasHidden(BaseController& window);

    std::vector<std::shared_ptr<BaseController>> _activeWindows; ///< the latest last
    BindType<std::shared_ptr<BaseController>> _focusedWindow;
    int _shownCount = 0;
};

} // namespace UISystem
