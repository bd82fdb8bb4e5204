#pragma once

#include <string>
#include <string_view>

#include "engine/picture/BaseCamera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Sorting.h"

namespace Engine {

/// A surface that the graphics below it are drawn on. The topmost one covers the screen, or the picture of its camera;
/// its rectangle and its object's place follow from that. A canvas below another one only keeps its graphics together.
///
/// A canvas that is switched off shows nothing of the objects below it.
class Canvas final : public Behaviour {
public:
    /// The size in pixels of the screen that the interface was drawn for.
    static constexpr Vector2 COMMON_SCREEN{1080.0f, 1920.0f};

    /// Gives the canvas on this object, or else on the nearest one above. It is null when there is none.
    static Canvas* Of(const SceneObject& object) { return object.FindOnAncestors<Canvas>(); }

    /// Gives the topmost canvas above, or this one.
    const Canvas& Root() const;
    bool IsRoot() const { return &Root() == this; }

    // --- Order

    /// Answers whether the canvas has a place of its own in the order of drawing. Otherwise it is drawn where it stands
    /// in the tree.
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides);
    void SetSortingOrder(int order);
    /// Sets the sorting layer by its name, as Sorting.h knows it.
    void SetSortingLayer(std::string_view name);
    /// Gives the canvas's own place in the order, for one that has it.
    Engine::Sorting Sorting() const { return {SortingLayer(_sortingLayer), _sortingOrder}; }

    // --- Space (that of the topmost canvas counts)

    /// Gives the camera that draws the canvas. It is null when the canvas lies on the screen itself, over everything
    /// that cameras see.
    BaseCamera* Camera() const { return Root()._camera.Get(); }
    void SetCamera(BaseCamera* camera);
    /// Sets the distance in front of the camera, in metres.
    void SetPlaneDistance(float distance);

    Vector2 PixelSize() const;
    /// Gives the pixels of the screen that a unit takes.
    float ScaleFactor() const;

    /// Takes over the present size of the screen and place of the camera. Each frame does.
    void Fit();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnParentChanged() override;
    void OnAnimated() override;

    FIELDS(FIELD(_overridesSorting), FIELD(_sortingOrder), FIELD(_sortingLayer), OPTIONAL(_camera),
           FIELD(_planeDistance))

private:
    void FitToCamera(const BaseCamera& camera);

    bool _overridesSorting = false;
    int _sortingOrder = 0;
    std::string _sortingLayer = "UI";
    Ref<BaseCamera> _camera;
    float _planeDistance = 100.0f;
};

/// Makes the units of the topmost canvas those of a screen that the interface was drawn for.
class CanvasScaler final : public Behaviour {
public:
    Vector2 ReferenceResolution() const { return _referenceResolution; }
    void SetReferenceResolution(Vector2 resolution);
    /// Sets which side of the screen keeps its length in units: 0 for the width, 1 for the height, and in between both
    /// a little.
    void SetMatch(float match);

    /// Gives the pixels that a unit takes on a screen of this size.
    float ScaleFactor(Vector2 screen) const;

    void OnEnabled() override { FitCanvas(); }
    void OnDisabled() override { FitCanvas(); }

    FIELDS(FIELD(_referenceResolution), FIELD(_match))

private:
    void FitCanvas();

    Vector2 _referenceResolution = Canvas::COMMON_SCREEN;
    float _match = 0.0f;
};

} // namespace Engine
