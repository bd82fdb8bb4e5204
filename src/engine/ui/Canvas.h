#pragma once

#include <string>
#include <string_view>

#include "engine/picture/BaseCamera.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Sorting.h"

namespace Engine {

/// What the graphics below it are drawn on. The topmost one covers the screen, or what its camera sees; its rectangle
/// and its object's place follow from that. A canvas below another one only keeps its graphics together.
///
/// Switched off, it shows nothing of what is below it.
class Canvas final : public Behaviour {
public:
    /// Pixels of the screen that the interface was drawn for.
    static constexpr Vector2 COMMON_SCREEN{1080.0f, 1920.0f};

    /// On this object, else on the nearest one above. Null when there is none.
    static Canvas* Of(const SceneObject& object) { return object.FindOnAncestors<Canvas>(); }

    /// The topmost canvas above, or this one.
    const Canvas& Root() const;
    bool IsRoot() const { return &Root() == this; }

    // --- Order

    /// Whether it has a place of its own in the order of drawing. Otherwise it is drawn where it stands in the tree.
    bool OverridesSorting() const { return _overridesSorting; }
    void SetOverridesSorting(bool overrides);
    void SetSortingOrder(int order);
    /// By name: see Sorting.h.
    void SetSortingLayer(std::string_view name);
    /// Its own place, for one that has it.
    Engine::Sorting Sorting() const { return {SortingLayer(_sortingLayer), _sortingOrder}; }

    // --- Space; that of the topmost canvas counts

    /// Null when it lies on the screen itself, over everything that cameras see.
    BaseCamera* Camera() const { return Root()._camera.Get(); }
    void SetCamera(BaseCamera* camera);
    /// In front of the camera, in metres.
    void SetPlaneDistance(float distance);

    Vector2 PixelSize() const;
    /// Pixels of the screen a unit.
    float ScaleFactor() const;

    /// Takes the size of the screen and the place of the camera as they are now. Each frame does.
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
    /// Which side of the screen keeps its length in units: 0 the width, 1 the height; in between, both a little.
    void SetMatch(float match);

    /// Pixels a unit on a screen of this size.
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
