/*
 * Runs the tooltip's window from its opening to its fading out. The controller holds the content,
 * moves the view under the anchor's root and fills it once the window is shown. A touch then makes
 * the view play its hiding animation, whose end makes the controller ask the pool to hide the
 * window, and OnHide tells the manager.
 */
#include "ui/widgets/TooltipWindow.h"

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/picture/BaseCamera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Label.h"
#include "ui/windows/UIRootPanel.h"
#include "ui/windows/WindowsPool.h"

using Engine::Input;
using Engine::SceneObject;

namespace UISystem {

namespace {

// Prefers the nearest root panel above the anchor. Otherwise the topmost ancestor counts, if it
// has a canvas; null leaves the view where it is.
SceneObject* FindRoot(const Engine::Rectangle* anchor)
{
    if (!anchor)
        return nullptr;
    if (const auto* panel = anchor->Owner()->FindOnAncestors<UIRootPanel>())
        return panel->Owner();
    SceneObject* top = anchor->Owner();
    while (top->Parent())
        top = top->Parent();
    return top->FindBehaviour<Engine::Canvas>() ? top : nullptr;
}

} // namespace

// --- What is seen

void TooltipView::SetContent(const TooltipContent& content)
{
    if (titleLabel) {
        titleLabel->SetText(content.Title);
        titleLabel->Owner()->SetActive(!content.Title.empty());
    }
    if (descriptionLabel)
        descriptionLabel->SetText(content.Description);
    if (positioner)
        positioner->SetAnchorAndWidth(content.Anchor.Get(), content.Width, content.DefaultSide, content.UiCamera.Get());
}

void TooltipView::OnUpdate()
{
    if (!Input::Fingers().empty() || Input::WasReleased(Engine::Key::MouseLeft))
        OnTooltipShouldClose();
}

void TooltipView::HideAnimation()
{
    if (_hiding.IsRunning())
        return; // A finger that rests on the screen asks for this in each frame.
    if (animator)
        animator->SetBool("Hide", true);
    // The wait runs by time, so the tooltip also closes where there is no animator.
    _hiding = StartRoutine([this]() -> Engine::Routine {
        co_await Engine::Seconds{HIDE_ANIMATION_DURATION};
        OnTooltipHideAnimationEnded();
    });
}

void TooltipView::HideView()
{
    if (animator) {
        animator->SetBool("Hide", false);
        animator->SetBool("Show", false);
    }
    OnTooltipShouldClose = {};
    // A wait still running would otherwise report its end after the view is hidden.
    _hiding.Stop();
    BaseView::HideView();
}

// --- The window

void TooltipController::SetContent(TooltipContent content)
{
    _content = std::move(content);
    if (IsActive() && LocalView())
        LocalView()->SetContent(_content);
}

void TooltipController::SetView(BaseView* view)
{
    WindowController::SetView(view);
    // Reads the anchor from the content, so SetContent has to come before the pool gives the
    // controller its view.
    SceneObject* root = view ? FindRoot(_content.Anchor.Get()) : nullptr;
    if (root && view->Owner()->Parent() != root)
        view->Owner()->SetParent(root, Engine::Keep::LocalPlacement);
}

void TooltipController::OnWindowDidShow()
{
    TooltipView* view = LocalView();
    // Stretched first, because SetContent places the panel at once from the sizes it finds.
    Engine::Rectangle::Of(*view->Owner()).Stretch();
    view->SetContent(_content);
    view->OnTooltipShouldClose = {*view, &TooltipView::HideAnimation};
    view->OnTooltipHideAnimationEnded = {*this, &TooltipController::Close};
}

void TooltipController::Close() { WindowsPool::Instance().HideWindow(*this); }

void TooltipController::OnWindowDidHide()
{
    // Both actions are dropped before OnHide, as one of them points at this controller.
    if (TooltipView* view = LocalView())
        view->OnTooltipShouldClose = view->OnTooltipHideAnimationEnded = {};
    OnHide();
}

} // namespace UISystem
