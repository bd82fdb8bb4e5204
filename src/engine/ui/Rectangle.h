#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/scene/Fields.h"

namespace Engine {

enum class Axis : uint8_t { X, Y };

class Arranger;
class BaseCamera;
class Canvas;
class CanvasGroup;
class Graphic;
class GraphicEffect;
class Mask;

/// The interface of behaviours that must know when the rectangle of their object got another size.
class ISizeListener {
public:
    /// Called inside the call that changed the size, and only while the behaviour runs.
    virtual void OnSizeChanged() = 0;

protected:
    ~ISizeListener() = default;
};

/// The other parts of the user interface on an object. Their classes keep the list up themselves, so that nobody needs
/// to search for them. All but the canvas are here only while they run.
struct RectangleParts {
    Engine::Canvas* Canvas = nullptr;
    CanvasGroup* Group = nullptr;
    Engine::Mask* Mask = nullptr;
    std::vector<Graphic*> Graphics; ///< The graphics in the order of drawing.
    std::vector<GraphicEffect*> Effects;
    std::vector<Arranger*> Arrangers;
};

/// The place and size of an object of the user interface, tied to the rectangle of its parent. Anchors are shares of
/// the parent's size; the rest is in units of the canvas, x to the right and y up.
///
/// Everything may be read and written at any time and in any order, and no value makes up for a change of another.
/// Moving the object itself moves its anchored position, and the other way round.
class Rectangle final : public Behaviour {
public:
    ~Rectangle() override;

    /// Gives the rectangle of an object, or null when it has none.
    static Rectangle* Find(SceneObject& object);
    static Rectangle* Find(SceneObject* object) { return object ? Find(*object) : nullptr; }
    /// Gives the rectangle of an object, and adds one when there is none.
    static Rectangle& Of(SceneObject& object);

    // --- Values that can be set

    Vector2 AnchorMin() const { return _anchorMin; }
    Vector2 AnchorMax() const { return _anchorMax; }
    /// Gives the point that is the object's own position, as shares of its size.
    Vector2 Pivot() const { return _pivot; }
    /// Gives the position of the pivot, from its place between the anchors.
    Vector2 AnchoredPosition() const;
    /// Tells how much larger the rectangle is than the space between its anchors.
    Vector2 SizeDelta() const { return _sizeDelta; }

    void SetAnchorMin(Vector2 anchor) { Set(_anchorMin, anchor); }
    void SetAnchorMax(Vector2 anchor) { Set(_anchorMax, anchor); }
    void SetAnchors(Vector2 min, Vector2 max);
    void SetPivot(Vector2 pivot) { Set(_pivot, pivot); }
    void SetAnchoredPosition(Vector2 position) { Set(_anchoredPosition, position); }
    float AnchoredX() const { return AnchoredPosition().x; }
    float AnchoredY() const { return AnchoredPosition().y; }
    void SetAnchoredX(float x) { SetAnchoredPosition({x, AnchoredPosition().y}); }
    void SetAnchoredY(float y) { SetAnchoredPosition({AnchoredPosition().x, y}); }
    void SetSizeDelta(Vector2 delta) { Set(_sizeDelta, delta); }

    // --- Values that follow from them

    /// Gives the distance of the lower left corner from the lower anchor. `OffsetMax` is that of the upper right corner
    /// from the upper one.
    Vector2 OffsetMin() const;
    Vector2 OffsetMax() const;
    /// Moves the lower left corner, while the opposite one stays.
    void SetOffsetMin(Vector2 offset);
    void SetOffsetMax(Vector2 offset);

    Vector2 Size() const { return Area().Size(); }
    float Width() const { return Area().width; }
    float Height() const { return Area().height; }
    void SetSize(Vector2 size);
    void SetWidth(float width) { SetSize({width, Height()}); }
    void SetHeight(float height) { SetSize({Width(), height}); }

    /// Gives the area in the rectangle's own space, whose origin is the pivot.
    Rect Area() const;
    /// Lays the rectangle over its whole parent.
    void Stretch();
    /// Places the rectangle along one axis at a distance from the parent's left or upper edge, as texts are read.
    void PlaceFromEdge(Axis axis, float distance, float size);
    Rectangle* Parent() const;

    // --- Points

    /// Gives the corners from the lower left one on, with the clock.
    std::array<Vector3, 4> WorldCorners() const;
    /// Gives the smallest upright rectangle around the corners.
    Rect WorldArea() const;
    Vector3 WorldCenter() const;

    /// Gives the place in the rectangle's own space that lies under a point of the screen. It gives nothing when the
    /// camera never meets the rectangle's plane there.
    std::optional<Vector2> FromScreen(Vector2 point, const BaseCamera* camera) const;
    bool HoldsScreenPoint(Vector2 point, const BaseCamera* camera) const;
    /// Gives the place that a ray meets. `RayUnder` makes one for a point of the screen, which serves for many
    /// rectangles.
    std::optional<Vector2> FromRay(const Ray& ray) const;
    bool IsHitBy(const Ray& ray) const;

    RectangleParts Parts; ///< These are for the classes of this library.

    void OnCreated() override;
    void OnDestroyed() override;
    void OnParentChanged() override;
    void OnCopied(const Behaviour& original) override;
    void OnAnimated() override { Place(); }

    FIELDS(FIELD(_anchorMin), FIELD(_anchorMax), FIELD(_pivot), FIELD(_anchoredPosition), FIELD(_sizeDelta))

private:
    friend class Canvas;

    void Set(Vector2& member, Vector2 value);
    /// Works out place and size anew, and those of all rectangles below that depend on them.
    void Place();
    /// Takes over the changes that were made to the object's own position.
    void FollowObject() const;
    Rect ParentArea() const;
    Vector2 Reference(const Rect& parentArea) const;
    void SetArea(Vector2 size);
    void TellSizeChanged();
    /// Gives the rectangle the size of its canvas, whatever its own values are.
    void FillCanvas(Vector2 size);

    Vector2 _anchorMin{0.5f, 0.5f};
    Vector2 _anchorMax{0.5f, 0.5f};
    Vector2 _pivot{0.5f, 0.5f};
    mutable Vector2 _anchoredPosition;
    Vector2 _sizeDelta{100.0f, 100.0f};

    Rect _area;
    Vector2 _reference; ///< The place between the anchors, in the parent's space.
    mutable Vector2 _placed; ///< The latest position of the object that the rectangle knew.
    const SceneObject* _parent = nullptr;
    bool _isPlaced = false; ///< The rectangle was placed and is kept so, as its object was active once.
    bool _fillsCanvas = false;
};

/// Gives the ray from the eye through a point of the screen. Without a camera it leads straight into the screen.
Ray RayUnder(Vector2 screenPoint, const BaseCamera* camera);

} // namespace Engine
