/*
 * Ties a window's logic to the view it has for now, and leads the window from show to hide.
 * ShowWindow takes the view and fades it in if the window was not active yet; HideWindow clears
 * the subscriptions, hides the view and raises the events. When the view is destroyed, its event
 * comes back through OnDestroyView and closes the window too, with `_isActive` as the guard
 * against hiding twice.
 */
#include "ui/windows/BaseController.h"

#include "engine/base/TypeName.h"
#include "foundation/Logger.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/WindowMotion.h"

namespace UISystem {

void BaseController::SetView(BaseView* view)
{
    // The old view has to forget this controller first, or its destruction would later close a
    // window that already has another view.
    if (_view)
        _view->OnObjectDestroy.Remove({*this, &BaseController::OnDestroyView});
    _view = view;
    if (view)
        view->OnObjectDestroy.Add({*this, &BaseController::OnDestroyView});
}

int BaseController::Priority() const
{
    const BaseView* view = View();
    return view ? view->Priority() : 0;
}

void BaseController::SetPriority(int priority)
{
    if (BaseView* view = View())
        view->ChangePriority(priority);
}

void BaseController::ShowWindow(BaseView* view, int priority)
{
    SetView(view);
    if (!View()) {
        Logger::Global().LogError("BaseWindowController.ShowWindow: _presenter with type {0} is null ",
                                  Engine::FullTypeNameOf(*this));
        return;
    }
    if (!_isActive) {
        _isActive = true;
        FadeIn(*View());
        View()->ShowView(priority);
    }
    SetPriority(priority);
    OnWindowShow.Raise(*this);
}

void BaseController::HideWindow()
{
    if (!_isActive)
        return;
    const auto self = weak_from_this().lock(); // The pool may hold the last reference.
    if (const BaseView* view = View())
        FadeOut(*view); // The picture is taken before the window empties its lists.
    _subscriptions.Clear();
    OnWindowWillHide();
    // Cleared before the events, so that a listener of OnWindowHide which calls HideWindow again
    // returns at the top.
    _isActive = false;
    HideView();
    OnWindowHide.Raise(*this);
    OnWindowDidHide();
    OnWindowWasHidden.Raise(*this);
}

void BaseController::CloseWith(std::initializer_list<Engine::Ref<UIButton>> buttons)
{
    for (const auto& button : buttons)
        if (button)
            _subscriptions.Add(button->Command().OnClick, {*this, &BaseController::OnCloseClick});
}

void BaseController::ShowView()
{
    if (BaseView* view = View())
        view->ShowView(view->Priority());
}

void BaseController::HideView()
{
    if (BaseView* view = View())
        view->HideView();
}

void BaseController::Destroy()
{
    // Closes the window by a detour: DestroyView raises OnObjectDestroy, which calls OnDestroyView
    // and so HideWindow.
    if (BaseView* view = View())
        view->DestroyView();
}

void BaseController::OnDestroyView()
{
    if (BaseView* view = View())
        view->OnObjectDestroy.Remove({*this, &BaseController::OnDestroyView});
    HideWindow();
}

} // namespace UISystem
