#pragma once

#include <memory>

#include "engine/base/Ref.h"
#include "engine/base/Text.h"
#include "ui/widgets/TooltipPosition.h"
#include "ui/windows/BaseController.h"

namespace UISystem {

class TooltipController;
class WindowsPool;

/// Keeps the tooltip that is open, of which there is one at most. Screens reach it as `WindowsPool::Tooltips`.
class TooltipManager final : public Engine::Object {
public:
    /// The object that has opened a tooltip. It also has to close it when it ends. Owners are only ever compared.
    class ITooltipOwner {
    protected:
        ~ITooltipOwner() = default;
    };

    explicit TooltipManager(WindowsPool& pool)
        : _pool(pool)
    {
    }

    /// Opens a tooltip in place of the open one. Without any text none is opened.
    void ShowTooltip(const ITooltipOwner& owner, const Engine::Text& title, const Engine::Text& description,
                     Engine::Rectangle* anchor, WindowLayer layer, float width, TooltipPositionSide defaultSide);
    /// Closes the tooltip at once, if it belongs to this owner.
    void HideTooltip(const ITooltipOwner& owner);

private:
    void Hide();

    WindowsPool& _pool;
    std::shared_ptr<TooltipController> _tooltipController;
    const ITooltipOwner* _owner = nullptr;
};

} // namespace UISystem
