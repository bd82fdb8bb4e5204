/*
 * Places an object within its parent's area by anchors, pivot, offset and size, and finds where
 * rays meet it. Place() works out the local position and hands the size to SetArea(), which places
 * the children in turn, so a change runs down the tree until an area stays the same. `_placed`
 * remembers the position written last; FollowObject() compares it with the object's own, and takes
 * a difference as a move made from outside. A rectangle that fills a canvas gets its size through
 * FillCanvas() and skips both.
 */
#include "engine/ui/Rectangle.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Scratch.h"
#include "engine/scene/Guarded.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutQueue.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

namespace {

/// Compares to the last bit, as a slow move is still a move.
bool IsSame(Vector2 a, Vector2 b) { return a.x == b.x && a.y == b.y; }

} // namespace

Rectangle::~Rectangle()
{
    if (Owner() && Owner()->PlaceKeeper == this)
        Owner()->PlaceKeeper = nullptr;
}

Rectangle* Rectangle::Find(SceneObject& object)
{
    // The found rectangle is remembered in the object. The cast below relies on nothing but a
    // Rectangle being stored there.
    if (!object.PlaceKeeper)
        object.PlaceKeeper = object.FindBehaviour<Rectangle>();
    return static_cast<Rectangle*>(object.PlaceKeeper);
}

Rectangle& Rectangle::Of(SceneObject& object)
{
    Rectangle* found = Find(object);
    return found ? *found : object.AddBehaviour<Rectangle>();
}

Rectangle* Rectangle::Parent() const { return Find(Owner()->Parent()); }

// --- Parts of the user interface on the same object

void Rectangle::Set(Vector2& member, Vector2 value)
{
    // A move from outside must be taken in before the new value is written. Otherwise Place()
    // would find it later and overwrite a new anchored position with the old one.
    FollowObject();
    if (IsSame(member, value))
        return;
    member = value;
    Place();
}

void Rectangle::SetAnchors(Vector2 min, Vector2 max)
{
    FollowObject();
    _anchorMin = min;
    _anchorMax = max;
    Place();
}

Vector2 Rectangle::AnchoredPosition() const
{
    FollowObject();
    return _anchoredPosition;
}

Vector2 Rectangle::OffsetMin() const { return AnchoredPosition() - Scale(_sizeDelta, _pivot); }

Vector2 Rectangle::OffsetMax() const
{
    return AnchoredPosition() + Scale(_sizeDelta, {1.0f - _pivot.x, 1.0f - _pivot.y});
}

void Rectangle::SetOffsetMin(Vector2 offset)
{
    // OffsetMin() has also taken in any move from outside. With a pivot of 0.5, going from 0 to
    // -10 grows the size by 10 and shifts the position by -5, so the opposite edge stays where it
    // is.
    const Vector2 growth = OffsetMin() - offset;
    _sizeDelta += growth;
    _anchoredPosition -= Scale(growth, {1.0f - _pivot.x, 1.0f - _pivot.y});
    Place();
}

void Rectangle::SetOffsetMax(Vector2 offset)
{
    const Vector2 growth = offset - OffsetMax();
    _sizeDelta += growth;
    _anchoredPosition += Scale(growth, _pivot);
    Place();
}

// In a parent 800 wide, anchors at 0.25 and 0.75 already span 400, so a width of 500 needs a size
// delta of 100.
void Rectangle::SetSize(Vector2 size) { SetSizeDelta(size - Scale(ParentArea().Size(), _anchorMax - _anchorMin)); }

void Rectangle::Stretch()
{
    FollowObject();
    _anchorMin = {0.0f, 0.0f};
    _anchorMax = {1.0f, 1.0f};
    _anchoredPosition = {};
    _sizeDelta = {};
    Place();
}

void Rectangle::PlaceFromEdge(Axis axis, float distance, float size)
{
    FollowObject();
    if (axis == Axis::X) {
        _anchorMin.x = _anchorMax.x = 0.0f;
        _sizeDelta.x = size;
        _anchoredPosition.x = distance + size * _pivot.x;
    } else {
        _anchorMin.y = _anchorMax.y = 1.0f;
        _sizeDelta.y = size;
        // Y points up and is measured from the top edge: distance 10, size 40 and pivot 0.5 give
        // -30, so the rectangle reaches from -10 to -50.
        _anchoredPosition.y = -distance - size * (1.0f - _pivot.y);
    }
    Place();
}

Rect Rectangle::Area() const
{
    // An object that was never active is not told what becomes of its parents.
    if (!_isPlaced && Owner())
        const_cast<Rectangle*>(this)->Place();
    return _area;
}

// --- Placing

Rect Rectangle::ParentArea() const
{
    const Rectangle* parent = Parent();
    return parent ? parent->Area() : Rect();
}

Vector2 Rectangle::Reference(const Rect& parentArea) const
{
    // This is the point that an anchored position of zero stands on. With anchors at 0.5 and 1 and
    // a pivot of 0.5, it lies at 0.75 of the parent's width.
    return parentArea.Min() + Scale(parentArea.Size(), _anchorMin + Scale(_anchorMax - _anchorMin, _pivot));
}

void Rectangle::FollowObject() const
{
    if (_fillsCanvas)
        return;
    const auto place = static_cast<Vector2>(Owner()->LocalPosition());
    if (IsSame(place, _placed))
        return;
    // `_reference` still belongs to the last placing here, so Place() has to call this before it
    // works out a new one.
    _anchoredPosition = place - _reference;
    _placed = place;
}

void Rectangle::Place()
{
    FollowObject();
    if (_fillsCanvas)
        return;
    _parent = Owner()->Parent();
    const Rect parentArea = ParentArea();
    _reference = Reference(parentArea);
    // Stored before the object is moved, so that FollowObject() does not mistake this move for one
    // from outside.
    _placed = _reference + _anchoredPosition;
    Owner()->SetLocalPosition({_placed, Owner()->LocalPosition().z});
    SetArea(Scale(parentArea.Size(), _anchorMax - _anchorMin) + _sizeDelta);
}

void Rectangle::FillCanvas(Vector2 size)
{
    _fillsCanvas = true;
    SetArea(size);
}

void Rectangle::SetArea(Vector2 size)
{
    // The area is relative to the pivot, which is the object's origin: a size of 200 x 100 with
    // the pivot at (0.5, 0) has its corner at (-100, 0).
    const Vector2 corner = -Scale(size, _pivot);
    const Rect area{corner.x, corner.y, size.x, size.y};
    if (area == _area)
        return;
    const bool hasOtherSize = !IsSame(size, _area.Size());
    _area = area;
    Scratch children(Owner()->Children());
    for (SceneObject* child : *children)
        if (Rectangle* rectangle = Find(*child))
            rectangle->Place();
    for (Graphic* graphic : Parts.Graphics)
        graphic->MarkShape();
    // A new pivot alone moves the area but keeps the size, so neither layout nor listeners hear of
    // it. Nor do they hear of the first placing, as `_isPlaced` is set after it.
    if (!hasOtherSize || !_isPlaced)
        return;
    if (!Parts.Arrangers.empty())
        LayoutQueue::Current().Mark(*Owner());
    TellSizeChanged();
}

void Rectangle::TellSizeChanged()
{
    Scratch behaviours(Owner()->Behaviours());
    for (Behaviour* behaviour : *behaviours)
        if (auto* listener = dynamic_cast<ISizeListener*>(behaviour); listener && behaviour->IsRunning())
            Guarded([&] { listener->OnSizeChanged(); });
}

void Rectangle::OnCreated()
{
    Owner()->PlaceKeeper = this;
    Place();
    _isPlaced = true;
}

void Rectangle::OnDestroyed()
{
    Owner()->PlaceKeeper = nullptr;
    UserInterface::OnStructureChanged();
}

void Rectangle::OnCopied(const Behaviour& original)
{
    const auto& from = static_cast<const Rectangle&>(original);
    // With the original's last placing, a move that it had not yet taken in is found in the copy
    // too, by the same difference.
    _area = from._area;
    _reference = from._reference;
    _placed = from._placed;
    // The parent was copied first, and may have placed this one before it had its own values.
    Owner()->SetLocalPosition(from.Owner()->LocalPosition());
    Place();
}

void Rectangle::OnParentChanged()
{
    if (_fillsCanvas) {
        if (Parts.Canvas && Parts.Canvas->IsRoot())
            return;
        // The rectangle's own values hold again, from before it covered the screen.
        _fillsCanvas = false;
        Owner()->SetLocalRotation({});
        Owner()->SetLocalScale(Vector3::ONE);
        // The position left over from the canvas is noted as already known, or else Place() would
        // take it for a move and lose the anchored position.
        _placed = static_cast<Vector2>(Owner()->LocalPosition());
        return Place();
    }
    if (Owner()->Parent() == _parent)
        return; // The parent itself was moved, and took this object along.
    // To stay where it is in the world, the object gets a new anchored position, measured from the
    // new parent. Otherwise the old one is kept, and the object moves to the matching place there.
    if (Owner()->KeptPlacement() == Keep::WorldPlacement) {
        _reference = Reference(ParentArea());
        _placed = static_cast<Vector2>(Owner()->LocalPosition());
        _anchoredPosition = _placed - _reference;
    }
    Place();
}

// --- Points

std::array<Vector3, 4> Rectangle::WorldCorners() const
{
    const Rect area = Area();
    const Vector2 min = area.Min();
    const Vector2 max = area.Max();
    const Matrix& toWorld = Owner()->ToWorld();
    return {toWorld.Point(min), toWorld.Point({min.x, max.y}), toWorld.Point(max), toWorld.Point({max.x, min.y})};
}

// This is the upright box around the corners, so a square of side 100 that is turned by 45 degrees
// gives about 141 each way.
Rect Rectangle::WorldArea() const
{
    Vector2 min{INFINITY, INFINITY};
    Vector2 max{-INFINITY, -INFINITY};
    for (const Vector3 corner : WorldCorners()) {
        min = {std::min(min.x, corner.x), std::min(min.y, corner.y)};
        max = {std::max(max.x, corner.x), std::max(max.y, corner.y)};
    }
    return Rect::FromCorners(min, max);
}

Vector3 Rectangle::WorldCenter() const { return Owner()->ToWorldPoint(Area().Center()); }

Ray RayUnder(Vector2 screenPoint, const BaseCamera* camera)
{
    // This is farther in front than anything that is turned out of the screen's plane.
    constexpr float FAR_IN_FRONT = 10'000.0f;
    return camera ? camera->ScreenPointToRay(screenPoint) : Ray{{screenPoint, -FAR_IN_FRONT}, Vector3::FORWARD};
}

std::optional<Vector2> Rectangle::FromRay(const Ray& ray) const
{
    const Matrix& toWorld = Owner()->ToWorld();
    const Vector3 right = toWorld.Direction(Vector3::RIGHT);
    const Vector3 up = toWorld.Direction(Vector3::UP);
    const Vector3 normal = Cross(right, up);
    const float facing = Dot(ray.Direction, normal);
    constexpr float SEEN_FROM_THE_SIDE = 1e-10f;
    // An object scaled to nothing has a normal of zero and also ends here, as 0 <= 0, which keeps
    // the divisions below from dividing by zero.
    if (facing * facing <= normal.SqrLength() * SEEN_FROM_THE_SIDE)
        return std::nullopt;
    const float distance = Dot(toWorld.Position() - ray.Origin, normal) / facing;
    if (distance < 0.0f)
        return std::nullopt;
    const Vector3 place = ray.At(distance) - toWorld.Position();
    const float scale = 1.0f / normal.SqrLength();
    // This splits the place into shares of `right` and `up`, which undoes rotation and scale. With
    // right = (2, 0, 0), up = (0, 1, 0) and a place of (6, 5, 0), the normal is (0, 0, 2) and the
    // result is (12 / 4, 20 / 4) = (3, 5).
    return Vector2{Dot(Cross(place, up), normal) * scale, Dot(Cross(right, place), normal) * scale};
}

std::optional<Vector2> Rectangle::FromScreen(Vector2 point, const BaseCamera* camera) const
{
    return FromRay(RayUnder(point, camera));
}

bool Rectangle::HoldsScreenPoint(Vector2 point, const BaseCamera* camera) const
{
    return IsHitBy(RayUnder(point, camera));
}

bool Rectangle::IsHitBy(const Ray& ray) const
{
    const std::optional<Vector2> place = FromRay(ray);
    // Both are measured from the pivot in the object's own units, so they can be compared
    // directly.
    return place && Area().Contains(*place);
}

} // namespace Engine
