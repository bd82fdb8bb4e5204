/*
 * Fills the progress bar of the start-up window and swaps it for a text when the start will not go
 * on. Showing the window sets the bar from the caller's `_reached`, hiding it writes the bar's
 * value back there, and in between both ways of moving the bar take the larger of the old and the
 * new value. Without a view there is no bar to move, and progress reported then is not kept.
 */
#include "screens/system/AuthorizationWindowController.h"

#include <algorithm>
#include <utility>

#include "engine/device/Application.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "foundation/ProjectConfiguration.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/TextMeshLinkHandler.h"

namespace UISystem {

namespace {

constexpr const char* WHOLE_PERCENTAGE = "{0:P00}";
constexpr const char* REGISTRY_LINK_ID = "1";

} // namespace

void AuthorizationWindowController::OnWindowDidShow()
{
    Bar().SetTitleFormat(WHOLE_PERCENTAGE);
    Bar().SetCurrentValue(_reached);
    TextMeshLinkHandler& registry = *LocalView()->ChinaInfoLinkHandler;
    registry.Owner()->SetActive(ProjectConfiguration::Instance().StaticData().BuildStore == BuildStore::China);
    registry.OnLinkClick = &AuthorizationWindowController::HandleLinkClick;
    // The view may be gone before the subscriptions are cleared, so the lambda checks its own
    // reference rather than going through LocalView().
    _subscriptions.OnClear([link = Engine::Ref(registry)] {
        if (link)
            link->OnLinkClick = {};
    });
}

void AuthorizationWindowController::OnWindowWillHide()
{
    // Moving the bar changes only the bar, so this is where `_reached` catches up.
    if (LocalView())
        _reached = Bar().CurrentValue();
}

UIProgressBarExtention& AuthorizationWindowController::Bar() const { return LocalView()->LoadingBar->Extension(); }

void AuthorizationWindowController::SetProgress(float progress)
{
    if (LocalView())
        Bar().SetCurrentValue(std::max(progress, Bar().CurrentValue()));
}

void AuthorizationWindowController::UpdateProgress(float toProgress, float time, Engine::Action<> callback)
{
    if (!LocalView())
        return callback(); // Nobody sees the window, and yet the start must go on.
    Bar().AnimationTime = time;
    Bar().AnimationType = ProgressBarAnimationType::ConstantTime;
    // With the bar at 0.6, a target of 0.4 becomes 0.6.
    Bar().RunAnimatedProgress(std::max(toProgress, Bar().CurrentValue()), std::move(callback));
}

void AuthorizationWindowController::ShowNotice(std::string_view text)
{
    const AuthorizationWindowView* view = LocalView();
    if (!view)
        return;
    view->LoadingBar->Owner()->SetActive(false);
    view->LblNotice->Owner()->SetActive(true);
    view->LblNotice->SetText(text);
}

void AuthorizationWindowController::HandleLinkClick(const std::string& linkID)
{
    if (linkID == REGISTRY_LINK_ID)
        Engine::App().OpenAddress(ProjectConfiguration::Instance().StaticData().FilingRegistryAdress.Str());
}

} // namespace UISystem
