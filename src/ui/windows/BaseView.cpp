/*
 * Shows, hides and orders the visible part of a window. A priority comes in through ShowView or
 * ChangePriority, is stored, goes on to the registered effects, and ends as the canvas's sorting
 * order or, without a canvas, as the object's sibling index. Subviews are shown as they are added,
 * and DestroyView passes down through them before the view tells its own listeners.
 */
#include "ui/windows/BaseView.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "ui/windows/EffectView.h"

using Engine::Rectangle;
using Engine::SceneObject;

namespace UISystem {

void BaseView::ShowView(int priority)
{
    ChangePriority(priority);
    Owner()->SetActive(true);
}

void BaseView::HideView() { Owner()->SetActive(false); }

void BaseView::ChangePriority(int priority)
{
    _priority = priority;
    UpdateFxPriority();
    if (Engine::Canvas* canvas = Canvas()) {
        canvas->SetOverridesSorting(true);
        canvas->SetSortingOrder(priority);
        canvas->SetSortingLayer(SORTING_LAYER);
    } else {
        Owner()->SetSiblingIndex(priority);
    }
}

Engine::Canvas* BaseView::Canvas() const { return Owner()->FindBehaviour<Engine::Canvas>(); }

Engine::BaseCamera* BaseView::CanvasCamera() const
{
    const Engine::Canvas* canvas = Canvas();
    return canvas ? canvas->Camera() : nullptr;
}

Engine::Rect BaseView::GetViewRect() const
{
    if (!_viewBound)
        return {};
    const Engine::Rect area = _viewBound->Area();
    const Engine::Vector3 position = _viewBound->Owner()->Position();
    const Engine::Vector3 scale = _viewBound->Owner()->WorldScale();
    // The area shrinks about its centre: a width of 200 at a scale of 0.5 becomes 100, and the
    // left edge moves right by 200 * 0.5 / 2 = 50.
    return {position.x + area.x + area.width * (1.0f - scale.x) / 2.0f,
            position.y + area.y + area.height * (1.0f - scale.y) / 2.0f, area.width * scale.x, area.height * scale.y};
}

void BaseView::RegisterNewFX(EffectView& effect) { _effects.push_back(effect); }

void BaseView::UnregisterFX(EffectView& effect) { std::erase(_effects, &effect); }

void BaseView::UpdateFxPriority()
{
    // The loop runs over a copy, so that a change to `_effects` during SetPriority can't break it.
    for (const auto& effect : std::vector(_effects))
        if (effect)
            effect->SetPriority(_priority);
}

void BaseView::AddSubview(BaseView* subview, bool changeParent)
{
    // The children are counted before the subview joins them. With three children there, a new one
    // gets priority 3 and so the last place.
    AddSubviewWithPriority(subview, static_cast<int>(Owner()->Children().size()), changeParent);
}

void BaseView::AddSubviewWithPriority(BaseView* subview, int priority, bool changeParent)
{
    if (!subview)
        return;
    SceneObject& object = *subview->Owner();
    if (changeParent && object.Parent() != Owner())
        object.SetParent(Owner());
    object.SetSiblingIndex(priority);
    subview->ShowView(priority);
    _subviews.push_back(subview);
}

void BaseView::RemoveSubview(BaseView* subview)
{
    if (!subview)
        return;
    subview->HideView();
    std::erase(_subviews, subview);
}

void BaseView::DestroyView()
{
    // The list is emptied before the loop, so listeners that add or remove subviews meanwhile
    // don't disturb it.
    for (const auto& subview : std::exchange(_subviews, {})) {
        if (!subview)
            continue;
        subview->HideView();
        subview->DestroyView();
    }
    OnObjectDestroy.Raise();
}

} // namespace UISystem
