#pragma once

#include <memory>

#include "engine/base/Ref.h"
#include "engine/base/Text.h"
#include "ui/widgets/TooltipPosition.h"
#include "ui/windows/BaseController.h"

namespace UISystem {

class TooltipController;
class WindowsPool;

/// Keeps the one tooltip that may be open. Screens reach it as `WindowsPool::Tooltips`.
class TooltipManager final : public Engine::Object {
public:
    /// Whoever opens a tooltip closes it, too, when it goes. It is only ever compared.
    class ITooltipOwner {
    protected:
        ~ITooltipOwner() = default;
    };

    explicit TooltipManager(WindowsPool& pool)
        : _pool(pool)
    {
    }

    /// In place of the open one. Without any text there is none.
    void ShowTooltip(const ITooltipOwner& owner, const Engine::Text& title, const Engine::Text& description,
                     Engine::Rectangle* anchor, WindowLayer layer, float width, TooltipPositionSide defaultSide);
    /// At once. Does nothing unless it is this one's.
    void HideTooltip(const ITooltipOwner& owner);

private:
    void Hide();

    WindowsPool& _pool;
    std::shared_ptr<TooltipController> _tooltipController;
    const ITooltipOwner* _owner = nullptr;
};

} // namespace UISystem
