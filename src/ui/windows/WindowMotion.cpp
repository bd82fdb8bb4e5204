/*
 * Fades windows in and out and lets pages rise. FadeIn and the rise use the same CanvasGroup, one
 * its alpha and the other its shift, so they can run side by side. A window that is neither a page
 * nor has a UIWindowAnimator gets no fade.
 */
#include "ui/windows/WindowMotion.h"

#include <vector>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiTweens.h"
#include "engine/ui/UserInterface.h"
#include "ui/windows/BaseView.h"
#include "ui/windows/UIWindowAnimator.h"

using Engine::CanvasGroup;
using Engine::Rectangle;
using Engine::Vector2;

namespace UISystem {

namespace {

constexpr float FADE_SECONDS = 0.14f;
constexpr float RISE_SECONDS = 0.22f;
constexpr Vector2 RISE_FROM{0.0f, -110.0f};

bool IsPage(const BaseView& window) { return window.Owner()->FindBehaviour<UIPageAnimator>() != nullptr; }

} // namespace

void UIPageAnimator::OnEnabled()
{
    auto& group = Owner()->GetOrAddBehaviour<CanvasGroup>();
    group.SetShift(RISE_FROM);
    // The empty braces are the goal, a shift of zero: the page covers its 110 units in 0.22
    // seconds, fast at first and slower towards the end.
    Engine::ChangeTo<Vector2>({group, &CanvasGroup::Shift}, {group, &CanvasGroup::SetShift}, {}, RISE_SECONDS)
        ->From(RISE_FROM)
        .SetEase(Engine::Ease::OutCubic);
}

void FadeIn(const BaseView& window)
{
    if (!IsPage(window) && !window.Owner()->FindOnDescendants<UIWindowAnimator>())
        return;
    auto& group = window.Owner()->GetOrAddBehaviour<CanvasGroup>();
    group.SetAlpha(0.0f); // A window that is opened at the end of a tween is drawn once before its own tween begins.
    Engine::FadeTo(group, 1.0f, FADE_SECONDS)->From(0.0f);
}

void FadeOut(const BaseView& window)
{
    // The picture has to be taken while the window is still on, as a UIWindowAnimator shrinks its
    // window to almost nothing when it is disabled.
    std::vector<const Rectangle*> shrinking;
    for (const auto* animator : window.Owner()->AllOnDescendants<UIWindowAnimator>())
        shrinking.push_back(&Rectangle::Of(*animator->Owner()));
    if (IsPage(window) || !shrinking.empty())
        Engine::UserInterface::Current().LeaveImage(*window.Owner(), shrinking);
}

} // namespace UISystem
