#pragma once

#include <cstdint>
#include <initializer_list>
#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "engine/base/Subscriptions.h"

namespace UISystem {

class BaseView;
class UIButton;

/// Every window of a higher layer lies above those of the lower ones; within a layer the latest lies on top.
enum class WindowLayer : int32_t { Default, Normal, High, Blocker, System };

/// The logic of a window. Its opener makes it, often once, and may keep it for another time; `WindowsPool` shows it
/// with the view that the scene of the moment has for its class. It outlives its views.
class BaseController : public Engine::Object, public std::enable_shared_from_this<BaseController> {
public:
    Engine::Event<BaseController&> OnWindowShow;
    Engine::Event<BaseController&> OnWindowWasShowed;
    Engine::Event<BaseController&> OnWindowHide;
    Engine::Event<BaseController&> OnWindowWasHidden;
    Engine::Event<BaseController&> OnFocused; ///< it has come into view again without being shown anew

    /// Hides the views of its own layer and of those below while it is shown.
    bool IsFullScreen = false;

    BaseController() = default;
    BaseController(const BaseController&) = delete;
    BaseController& operator=(const BaseController&) = delete;
    virtual ~BaseController() = default;

    /// From the show that made it visible until it is hidden.
    bool IsActive() const { return _isActive; }
    /// Of the latest show.
    WindowLayer Layer() const { return _layer; }

    /// Of the latest show; null before it, and once its scene is gone.
    virtual BaseView* View() const { return _view.Get(); }
    virtual void SetView(BaseView* view);
    int Priority() const;
    void SetPriority(int priority);

    /// Whoever opens a window calls `WindowsPool::ShowWindow`, which gives this its view.
    virtual void ShowWindow(BaseView* view, int priority);
    /// Does nothing unless it is active.
    virtual void HideWindow();
    // The view only: the window stays open.
    virtual void ShowView();
    virtual void HideView();

    void WindowWasShowed() { OnWindowWasShowed.Raise(*this); }
    /// Gives its view up, and closes.
    void Destroy();

protected:
    // What windows override.
    virtual void OnWindowWillShow() { } ///< it has no view yet, or that of the last time
    virtual void OnWindowDidShow() { }
    virtual void OnWindowWillHide() { }
    virtual void OnWindowDidHide() { }
    virtual void OnDestroyView();

    /// A click on any of them closes the window, until it is hidden.
    void CloseWith(std::initializer_list<Engine::Ref<UIButton>> buttons);

    Engine::Subscriptions _subscriptions; ///< what it listens to while it is shown: cleared when it begins to hide

private:
    friend class WindowsPool;

    void OnCloseClick(UIButton&) { HideWindow(); }

    Engine::Ref<BaseView> _view;
    WindowLayer _layer = WindowLayer::Default;
    bool _isActive = false;
};

/// A window whose view is of a class of its own.
template <class ViewClass>
class WindowController : public BaseController {
public:
    /// Null while it has no view.
    ViewClass* LocalView() const { return dynamic_cast<ViewClass*>(View()); }
};

} // namespace UISystem
