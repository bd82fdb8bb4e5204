#include "ui/WindowsPool.h"

#include <algorithm>

#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "foundation/Logger.h"
#include "ui/PlainView.h"

using namespace Engine;

namespace UISystem {

namespace {

constexpr const char* ROOT_PANEL_NAME = "RootUIPanel";
constexpr int ORDERS_PER_LAYER = 5000;
constexpr float PANEL_WIDTH = 960.0f;
constexpr float PADDING = 50.0f;
constexpr Color PANEL_COLOR = Color::FromBytes(23, 20, 58);

/// That of the scene that came last: the scenes before it are about to go.
SceneObject* FindRootPanel()
{
    SceneObject* panel = nullptr;
    World::Current().ForEachActive([&](SceneObject& object) {
        if (object.Name == ROOT_PANEL_NAME)
            panel = &object;
        return true;
    });
    return panel;
}

PlainView& MakeView(SceneObject& rootPanel, const BaseController& window, int order)
{
    SceneObject& panel = World::Current().Create(std::string(TypeNameOf(window)), &rootPanel);
    panel.SetLayerOfAll(rootPanel.Layer);
    panel.AddBehaviour<Image>().SetColor(PANEL_COLOR);
    auto& canvas = panel.AddBehaviour<Canvas>();
    canvas.SetOverridesSorting(true);
    canvas.SetSortingOrder(order);
    auto& layout = panel.AddBehaviour<VerticalLayout>();
    layout.SetPadding({PADDING, PADDING, PADDING, PADDING});
    layout.SetSpacing(30.0f);
    layout.SetAlignment({0.5f, 1.0f});
    Rectangle::Of(panel).SetWidth(PANEL_WIDTH);
    panel.AddBehaviour<ContentFitter>().SetModes(FitMode::Free, FitMode::Preferred);
    return panel.AddBehaviour<PlainView>();
}

} // namespace

WindowsPool& WindowsPool::Instance()
{
    static WindowsPool instance;
    return instance;
}

void WindowsPool::ShowWindow(const std::shared_ptr<BaseController>& windowToShow, WindowLayer layer)
{
    if (!windowToShow) {
        Logger::Global().LogError("Can't find window!");
        return;
    }
    SceneObject* rootPanel = FindRootPanel();
    if (!rootPanel) {
        Logger::Global().LogWarning("Can't find root UI object with name={0} !!!!", ROOT_PANEL_NAME);
        return;
    }
    windowToShow->HideWindow();

    _activeWindows.push_back(windowToShow);
    windowToShow->OnWindowWasHidden.Add({*this, &WindowsPool::OnWindowWasHidden});
    const int order = static_cast<int>(layer) * ORDERS_PER_LAYER + ++_shownCount % ORDERS_PER_LAYER;
    windowToShow->ShowWindow(MakeView(*rootPanel, *windowToShow, order), layer);
    _focusedWindow.Set(windowToShow);
}

void WindowsPool::HideWindow(const std::shared_ptr<BaseController>& windowController)
{
    if (windowController)
        windowController->HideWindow();
}

void WindowsPool::OnWindowWasHidden(BaseController& window)
{
    window.OnWindowWasHidden.Remove({*this, &WindowsPool::OnWindowWasHidden});
    const auto place = std::ranges::find(_activeWindows, &window, &std::shared_ptr<BaseController>::get);
    if (place == _activeWindows.end())
        return;
    const auto hidden = *place;
    _activeWindows.erase(place);
    if (!_activeWindows.empty())
        _focusedWindow.Set(_activeWindows.back());
}

} // namespace UISystem
