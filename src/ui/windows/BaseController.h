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

/// The layer of a window. Every window of a higher layer lies above those of the lower ones, and within a layer the
/// latest lies on top.
enum class WindowLayer : int32_t { Default, Normal, High, Blocker, System };

/// The logic of a window. Its opener makes it, often once, and may keep it for another time. `WindowsPool` shows it
/// with the view that the present scene has for its class. It outlives its views.
class BaseController : public Engine::Object, public std::enable_shared_from_this<BaseController> {
public:
    Engine::Event<BaseController&> OnWindowShow;
    Engine::Event<BaseController&> OnWindowWasShowed;
    Engine::Event<BaseController&> OnWindowHide;
    Engine::Event<BaseController&> OnWindowWasHidden;
    Engine::Event<BaseController&> OnFocused; ///< The window has come into view again without being shown anew.

    /// While the window is shown, it hides the views of its own layer and of those below.
    bool IsFullScreen = false;

    BaseController() = default;
    BaseController(const BaseController&) = delete;
    BaseController& operator=(const BaseController&) = delete;
    virtual ~BaseController() = default;

    /// Answers whether the window is shown: from the show that made it visible until it is hidden.
    bool IsActive() const { return _isActive; }
    /// Gives the layer of the latest show.
    WindowLayer Layer() const { return _layer; }

    /// Gives the view of the latest show. It is null before the first, and once its scene is gone.
    virtual BaseView* View() const { return _view.Get(); }
    virtual void SetView(BaseView* view);
    int Priority() const;
    void SetPriority(int priority);

    /// Shows the window. It is called by `WindowsPool::ShowWindow`, which gives it the view, and which openers have to
    /// use.
    virtual void ShowWindow(BaseView* view, int priority);
    /// Hides the window. Nothing happens unless it is active.
    virtual void HideWindow();
    // These two show and hide only the view, while the window stays open.
    virtual void ShowView();
    virtual void HideView();

    void WindowWasShowed() { OnWindowWasShowed.Raise(*this); }
    /// Gives the view up, and closes the window.
    void Destroy();

protected:
    // Windows override these functions.
    virtual void OnWindowWillShow() { } ///< The window has no view yet, or that of the last time.
    virtual void OnWindowDidShow() { }
    virtual void OnWindowWillHide() { }
    virtual void OnWindowDidHide() { }
    virtual void OnDestroyView();

    /// Lets a click on any of the buttons close the window, until it is hidden.
    void CloseWith(std::initializer_list<Engine::Ref<UIButton>> buttons);

    /// The subscriptions while the window is shown. They are cleared when it begins to hide.
    Engine::Subscriptions _subscriptions;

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
    /// Gives the view, or null while there is none.
    ViewClass* LocalView() const { return dynamic_cast<ViewClass*>(View()); }
};

} // namespace UISystem
