/*
 * Replaces, opens and closes the single tooltip window through the windows pool. The owner and the
 * controller are set and cleared together, also when the window closes by itself and reports
 * through OnHide.
 */
#include "ui/widgets/TooltipManager.h"

#include "engine/picture/BaseCamera.h"
#include "ui/widgets/TooltipWindow.h"
#include "ui/windows/UIRootPanel.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {

void TooltipManager::ShowTooltip(const ITooltipOwner& owner, const Engine::Text& title, const Engine::Text& description,
                                 Engine::Rectangle* anchor, WindowLayer layer, float width,
                                 TooltipPositionSide defaultSide)
{
    // Comes before the text check, so a request without texts still closes the open tooltip.
    Hide();
    if (title.IsAbsent() && description.IsAbsent())
        return;
    const UIRootPanel* panel = _pool.GetUIRootPanel();
    const auto controller = std::make_shared<TooltipController>();
    controller->OnHide = {*this, &TooltipManager::Hide};
    controller->SetContent({title, description, anchor, width, defaultSide, panel ? panel->UICamera() : nullptr});
    _tooltipController = controller;
    _owner = &owner;
    _pool.ShowWindow(controller, layer);
}

void TooltipManager::HideTooltip(const ITooltipOwner& owner)
{
    if (_owner == &owner)
        Hide();
}

void TooltipManager::Hide()
{
    _owner = nullptr;
    if (const auto controller = std::exchange(_tooltipController, nullptr)) {
        // Cut before the pool hides the window: OnWindowDidHide calls OnHide, and a late call
        // would close a tooltip opened meanwhile.
        controller->OnHide = {};
        _pool.HideWindow(controller);
    }
}

} // namespace UISystem
