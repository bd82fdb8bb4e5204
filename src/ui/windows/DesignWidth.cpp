/*
 * Scales a window down on a screen narrower than its design width, and moves its parts into the
 * safe area. Fit runs when the object is enabled, when its size changes, and when OnUpdate finds
 * other safe shares than the stored ones. It first puts back the parts moved last time; then
 * KeepClear walks the children, and Move changes their anchors and notes the old and new ones in
 * `_moved` for the next run.
 */
#include "ui/windows/DesignWidth.h"

#include <algorithm>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Screen.h"
#include "ui/windows/CanvasHelper.h"
#include "ui/windows/Touchable.h"

using namespace Engine;

namespace UISystem {

namespace {

constexpr Rect WHOLE_SCREEN{0.0f, 0.0f, 1.0f, 1.0f};

bool IsSeen(const SceneObject& object)
{
    const auto* graphic = object.FindBehaviour<Graphic>();
    return graphic && !dynamic_cast<const Touchable*>(graphic);
}

bool IsStretched(const Rectangle& part) { return part.AnchorMin().y <= 0.0f && part.AnchorMax().y >= 1.0f; }
bool ReachesFoot(const Rectangle& part) { return part.AnchorMin().y <= 0.0f && part.OffsetMin().y <= 0.0f; }
bool ReachesTop(const Rectangle& part) { return part.AnchorMax().y >= 1.0f && part.OffsetMax().y >= 0.0f; }

/// Answers whether a part is a backdrop, or a shade or a row of clouds along an edge.
bool IsScenery(const Rectangle& part)
{
    // A part over the full height must reach both edges, while one of less height needs to touch
    // only one of them.
    const bool isAtEdge =
        IsStretched(part) ? ReachesFoot(part) && ReachesTop(part) : ReachesFoot(part) || ReachesTop(part);
    return isAtEdge && IsSeen(*part.Owner()) && part.AnchorMin().x <= 0.0f && part.AnchorMax().x >= 1.0f
        && part.OffsetMin().x <= 0.0f && part.OffsetMax().x >= 0.0f;
}

} // namespace

void DesignWidth::OnUpdate()
{
    if (CanvasHelper::SafeShares(Screen::Size()) != _safeArea)
        Fit();
}

void DesignWidth::Fit()
{
    Rectangle& rectangle = Rectangle::Of(*Owner());
    const Rectangle* parent = rectangle.Parent();
    // Without a parent that has a width, there is nothing to fit to. `_safeArea` keeps its old
    // value then, so OnUpdate calls Fit again as long as the shares differ.
    if (!parent || parent->Width() <= 0.0f || _width <= 0.0f)
        return;
    const Vector2 room = parent->Size();
    const float scale = std::min(room.x / _width, 1.0f);
    Owner()->SetLocalScale({scale, scale, 1.0f});
    // With anchors in the parent's corners, the window is told of each change of the parent's size.
    rectangle.SetAnchors({0.0f, 0.0f}, {1.0f, 1.0f});
    // The delta is added to the parent's size. For a width of 1080 in a room of 900 by 1800, the
    // scale is 0.833 and the delta 180 by 360: the window measures 1080 by 2160, which is scaled
    // to just fill the room.
    rectangle.SetSizeDelta(room / scale - room);

    // Without this step, each run would squeeze the anchors once more. A part whose anchors were
    // changed by others since Move set them is left as it is.
    for (const MovedPart& moved : std::exchange(_moved, {}))
        if (moved.Part && moved.Part->AnchorMin() == moved.MovedMin && moved.Part->AnchorMax() == moved.MovedMax)
            moved.Part->SetAnchors(moved.Min, moved.Max);
    _safeArea = CanvasHelper::SafeShares(Screen::Size());
    if (_safeArea != WHOLE_SCREEN)
        KeepClear(*Owner());
}

void DesignWidth::KeepClear(SceneObject& holder)
{
    for (SceneObject* child : holder.Children()) {
        Rectangle* part = Rectangle::Find(*child);
        if (!part)
            continue;
        if (IsStretched(*part) && ReachesFoot(*part) && ReachesTop(*part))
            KeepClear(*child); // The part holds others, whether it is seen or not.
        else if (!IsScenery(*part))
            Move(*part);
    }
}

void DesignWidth::Move(Rectangle& part)
{
    MovedPart moved{part, part.AnchorMin(), part.AnchorMax(), {}, {}};
    // Anchors are mapped from the whole screen into the safe area. If that runs from 0.05 to 0.95
    // in height, an anchor at 1 goes to 0.05 + 1 * 0.9 = 0.95, and one at 0.5 stays.
    moved.MovedMin = _safeArea.Min() + Scale(moved.Min, _safeArea.Size());
    moved.MovedMax = _safeArea.Min() + Scale(moved.Max, _safeArea.Size());
    // A list goes on to the edge that it reaches.
    if (IsStretched(part) && ReachesFoot(part))
        moved.MovedMin.y = moved.Min.y;
    if (IsStretched(part) && ReachesTop(part))
        moved.MovedMax.y = moved.Max.y;
    part.SetAnchors(moved.MovedMin, moved.MovedMax);
    _moved.push_back(moved);
}

} // namespace UISystem
