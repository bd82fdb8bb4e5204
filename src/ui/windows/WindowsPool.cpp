/*
 * Opens windows on the scene's root panel, gives them priorities and decides which of them are
 * visible and which has the focus. ShowWindow enters a window in two lists: its layer's, in the
 * order of showing, and the list of active windows, whose end is next for the focus. The window's
 * own events lead back here, so a hide by any route ends in OnWindowWasHidden, which undoes the
 * entries. A full-screen window hides the views below it, and closing it brings them back.
 */
#include "ui/windows/WindowsPool.h"

#include <algorithm>

#include "engine/base/Backwards.h"
#include "engine/base/TypeName.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvas.h"
#include "ui/widgets/TooltipManager.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/ServiceWindows.h"
#include "ui/windows/UIRootPanel.h"

using Engine::EnumName;
using Engine::TypeNameOf;

namespace UISystem {

namespace {

constexpr const char* ROOT_PANEL_NAME = "RootUIPanel";
// A scene that is about to go may still be there when the next one has come.
constexpr int OLD_PANEL_ORDER = 100;
// It is higher than the old panel's order, so the windows of the new scene lie on top while both
// panels exist.
constexpr int PANEL_ORDER = 101;

bool EraseFirst(std::vector<WindowsPool::Window>& windows, const BaseController& window)
{
    const auto place = std::ranges::find(windows, &window, &WindowsPool::Window::get);
    if (place == windows.end())
        return false;
    windows.erase(place);
    return true;
}

bool IsMetaCore(const WindowsPool::Window& window)
{
    // The cast goes sideways, from the controller to a mark that BaseController does not derive
    // from, so the window's real class decides.
    return dynamic_cast<const IMetaCoreController*>(window.get()) != nullptr;
}

void SetPanelOrder(const UIRootPanel& panel, int order)
{
    if (auto* canvas = panel.Owner()->FindBehaviour<Engine::Canvas>())
        canvas->SetSortingOrder(order);
}

} // namespace

WindowsPool& WindowsPool::Instance()
{
    static WindowsPool instance;
    return instance;
}

WindowsPool::WindowsPool()
    : _logger(Logger::CreateLocalLogger(*this, Logger::LoggingLevel::All, Logger::StackTraceLevel::All))
    , _tooltips(std::make_unique<TooltipManager>(*this))
{
    // The start of the band is itself not given out: the first window of layer 0 gets 5 + 10 = 15.
    for (size_t layer = 0; layer < LAYER_COUNT; ++layer)
        _layers[layer].LastPriority = FirstPriorityOf(layer);
}

// The destructor stands here because TooltipManager is only declared in the header, and unique_ptr
// needs the whole class to delete it.
WindowsPool::~WindowsPool() = default;

// --- Showing

void WindowsPool::ShowWindow(const Window& windowToShow, WindowLayer layer)
{
    if (!windowToShow) {
        _logger.LogError("Can't find window!");
        return;
    }
    const Window window = windowToShow; // The window may replace the caller's own pointer.
    // When a window is shown twice, as by a double tap, it would otherwise listen twice, and buy twice.
    window->_subscriptions.Clear();
    window->_layer = layer;
    window->OnWindowWillShow();
    UIRootPanel* panel = GetUIRootPanel();
    BaseView* view = panel ? panel->GetViewForController(*window) : nullptr;
    if (!view) {
        window->ShowWindow(nullptr, 0); // The window writes to the log that it has no view.
        return;
    }

    if (window->IsFullScreen)
        HideCoveredBy(*window);
    // The window that had the focus becomes the last in the list before the new one is added, so
    // the focus returns to it when the new one closes.
    if (const Window focused = _focusedWindow.Get())
        MoveToEnd(*focused);
    _focusedWindow.Set(window);
    // The window belongs to the pool from here on, as whoever hears that it opens may close it at once.
    const int priority = TakePriority(layer);
    _layers[static_cast<size_t>(layer)].Windows.push_back(window);
    _activeWindows.push_back(window);
    window->OnWindowWasHidden.Add({*this, &WindowsPool::OnWindowWasHidden});
    window->OnFocused.Add({*this, &WindowsPool::OnWindowFocused});
    window->ShowWindow(view, priority);
    // The window was closed again while it opened, so it must not be told that it was shown.
    if (!window->IsActive())
        return;
    _logger.LogInfo("Last window {0} priority {1} priorityValue {2}", TypeNameOf(*window), EnumName(layer),
                    window->Priority());
    window->OnWindowDidShow();
    window->WindowWasShowed();
}

int WindowsPool::TakePriority(WindowLayer layer)
{
    const auto number = static_cast<size_t>(layer);
    const int limit = FirstPriorityOf(number + 1);
    int& last = _layers[number].LastPriority;
    // Layer 0 ends below 5005, so 4995 is the last number it gives out, to the 499th show. The
    // next would be 5005, and the layers are renumbered first. Hiding a window does not lower
    // LastPriority, so gaps gather until then. As `last` is a reference, the return line counts on
    // from the new value, and the new window is not yet in the list that is renumbered.
    if (last + WINDOW_RENDER_PRIORITY_DELIMETER >= limit) {
        _logger.LogWarning("<b>priority {0} restriction value for level = {1} need defragmentstion</b>",
                           EnumName(layer), limit);
        DefragmentatePriorityList();
    }
    return last += WINDOW_RENDER_PRIORITY_DELIMETER;
}

void WindowsPool::DefragmentatePriorityList()
{
    for (size_t number = 0; number < LAYER_COUNT; ++number) {
        Layer& layer = _layers[number];
        // The windows keep their order and only the gaps go: three windows on layer 1 get 5015,
        // 5025 and 5035.
        layer.LastPriority = FirstPriorityOf(number);
        for (const Window& window : layer.Windows) {
            _logger.LogInfo("Prev priority for window {0} = {1}", TypeNameOf(*window), window->Priority());
            layer.LastPriority += WINDOW_RENDER_PRIORITY_DELIMETER;
            window->SetPriority(layer.LastPriority);
            _logger.LogInfo("New priority for window {0} = {1}", TypeNameOf(*window), layer.LastPriority);
        }
    }
}

void WindowsPool::HideCoveredBy(const BaseController& window)
{
    // The loop runs over a copy, so a change to the list during HideView does not disturb it. Only
    // the views are hidden: the windows stay in both lists, where ShowCoveredBy finds them again.
    for (const Window& covered : std::vector(_activeWindows))
        if (covered->Layer() <= window.Layer() && covered.get() != &window)
            covered->HideView();
}

// --- Hiding

void WindowsPool::HideWindow(const Window& windowController)
{
    if (windowController)
        HideWindow(*windowController);
}

void WindowsPool::HideWindow(BaseController& windowController)
{
    if (IsShown(windowController))
        windowController.HideWindow();
}

void WindowsPool::CloseAllWindowsExceptMetaCore()
{
    // Each hide can take windows out of _activeWindows, so they are collected first. If one closes
    // another along with itself, HideWindow finds the other no longer shown and passes over it.
    std::vector<Window> closed;
    for (const Window& window : Engine::Backwards(_activeWindows))
        if (!IsMetaCore(window))
            closed.push_back(window);
    for (const Window& window : closed)
        HideWindow(window);
}

// It is also true when no window is open at all.
bool WindowsPool::IsMetaCoreAlone() const { return std::ranges::all_of(_activeWindows, &IsMetaCore); }

void WindowsPool::OnWindowWasHidden(BaseController& window)
{
    if (window.IsActive())
        return; // The window has opened again while it closed, and its next hide counts.
    // The lists may hold the last references to the window, so this one keeps it alive to the end
    // of the method. Unlike shared_from_this, the weak pointer gives null instead of throwing when
    // nobody owns the window.
    const auto self = window.weak_from_this().lock();
    window.OnWindowWasHidden.Remove({*this, &WindowsPool::OnWindowWasHidden});
    window.OnFocused.Remove({*this, &WindowsPool::OnWindowFocused});
    EraseFirst(_activeWindows, window);
    for (Layer& layer : _layers)
        EraseFirst(layer.Windows, window);
    if (window.IsFullScreen)
        ShowCoveredBy(window);
    if (!_activeWindows.empty())
        _focusedWindow.Set(_activeWindows.back());
}

void WindowsPool::ShowCoveredBy(const BaseController& window)
{
    // The search goes from the window's layer downwards, the latest window first, and ends with
    // the first full-screen one, as that covers the rest. With page B, then page A, then a popup
    // on the layer, the popup and A come back, and B stays hidden.
    for (int number = static_cast<int>(window.Layer()); number >= 0; --number)
        for (const Window& covered : Engine::Backwards(std::vector(_layers[number].Windows))) {
            if (!covered->IsActive())
                continue; // The window is closing itself.
            covered->ShowView();
            if (covered->IsFullScreen)
                return;
        }
}

void WindowsPool::ShowTransparentBlocker()
{
    if (!_transparentBlockerWindow)
        _transparentBlockerWindow = std::make_shared<TransparentBlockerWindowController>();
    ShowWindow(_transparentBlockerWindow, WindowLayer::System);
}

// Before the first show the pointer is null, which HideWindow accepts.
void WindowsPool::HideTransparentBlocker() { HideWindow(_transparentBlockerWindow); }

// --- Focus

void WindowsPool::OnWindowFocused(BaseController& window)
{
    const Window focused = window.shared_from_this();
    MoveToEnd(window);
    _focusedWindow.Set(focused);
}

bool WindowsPool::IsShown(const BaseController& window) const
{
    return std::ranges::find(_activeWindows, &window, &Window::get) != _activeWindows.end();
}

void WindowsPool::MoveToEnd(const BaseController& window)
{
    // The end of the list is next in line for the focus when another window closes.
    const auto place = std::ranges::find(_activeWindows, &window, &Window::get);
    // The others keep their order: moving B in A, B, C, D gives A, C, D, B. Priorities and the
    // layers' lists do not change.
    if (place != _activeWindows.end())
        std::rotate(place, place + 1, _activeWindows.end());
}

WindowLayer WindowsPool::GetLayerForPriority(int priority)
{
    // Each band includes its start but not its end: 5004 belongs to layer 0 and 5005 to layer 1.
    // Numbers outside the bands, such as 4 or 25005, give Default.
    for (size_t layer = 0; layer < LAYER_COUNT; ++layer)
        if (priority >= FirstPriorityOf(layer) && priority < FirstPriorityOf(layer + 1))
            return static_cast<WindowLayer>(layer);
    return WindowLayer::Default;
}

// --- The scene's panel

UIRootPanel* WindowsPool::GetUIRootPanel()
{
    // The panel of a scene that is going takes no more windows: some want to open when others close with it.
    if (_uiRootPanel && _uiRootPanel->Owner()->IsActive())
        return _uiRootPanel.Get();
    const Engine::SceneObject* object = Engine::World::Current().FindObject(ROOT_PANEL_NAME);
    UIRootPanel* panel = object ? object->FindBehaviour<UIRootPanel>() : nullptr;
    // A null leaves the former panel in place, though the caller still gets null.
    SetUIRootPanel(panel);
    if (!panel)
        _logger.LogWarning("Can't find root UI object with name={0} !!!!", ROOT_PANEL_NAME);
    return panel;
}

void WindowsPool::SetUIRootPanel(UIRootPanel* panel)
{
    if (!panel || _uiRootPanel.Get() == panel)
        return;
    if (_uiRootPanel)
        SetPanelOrder(*_uiRootPanel, OLD_PANEL_ORDER);
    _uiRootPanel = panel;
    SetPanelOrder(*panel, PANEL_ORDER);
    if (!panel->Owner()->FindBehaviour<Engine::Canvas>())
        _logger.LogWarning("New root panel might have Canvas component!");
}

} // namespace UISystem
