/*
 * Places the topmost canvas so that its rectangle covers the screen or its camera's picture, and
 * works out how many pixels a unit takes. The setters for sorting only report a change of
 * structure, while those for space also fit the canvas again at once. A canvas below another one
 * goes through the same calls, but fitting leaves it alone.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/Screen.h"
#include "engine/ui/UserInterface.h"

namespace Engine {

const Canvas& Canvas::Root() const
{
    const Canvas* root = this;
    // The search does not stop at the first canvas: each one found higher up replaces the last, so
    // that the topmost remains.
    for (const SceneObject* object = Owner(); object; object = object->Parent())
        if (const Canvas* canvas = object->FindBehaviour<Canvas>())
            root = canvas;
    return *root;
}

// --- Order

void Canvas::SetOverridesSorting(bool overrides)
{
    _overridesSorting = overrides;
    UserInterface::OnStructureChanged();
}

void Canvas::SetSortingOrder(int order)
{
    _sortingOrder = order;
    UserInterface::OnStructureChanged();
}

void Canvas::SetSortingLayer(std::string_view name)
{
    _sortingLayer = name;
    UserInterface::OnStructureChanged();
}

// --- Space

void Canvas::SetCamera(BaseCamera* camera)
{
    _camera = camera;
    OnAnimated();
}

void Canvas::SetPlaneDistance(float distance)
{
    _planeDistance = distance;
    OnAnimated();
}

Vector2 Canvas::PixelSize() const { return Screen::Size(); }

float Canvas::ScaleFactor() const
{
    // The scaler is looked up on the root's object, so one beside a lower canvas has no effect
    // here.
    const auto* scaler = Root().Owner()->FindBehaviour<CanvasScaler>();
    return scaler && scaler->IsEnabled() ? scaler->ScaleFactor(PixelSize()) : 1.0f;
}

void Canvas::Fit()
{
    if (!IsRoot())
        return;
    const Vector2 pixels = PixelSize();
    const float scale = ScaleFactor();
    if (const BaseCamera* camera = _camera.Get()) {
        FitToCamera(*camera);
    } else {
        // On the screen itself the world's units are pixels, so the middle lies at half the size.
        Owner()->SetPosition(pixels * 0.5f);
        Owner()->SetRotation({});
        Owner()->SetLocalScale({scale, scale, scale});
    }
    // With 2160 by 3840 pixels and a scale of 2, the rectangle gets 1080 by 1920 units.
    Rectangle::Of(*Owner()).FillCanvas(pixels / scale);
}

void Canvas::FitToCamera(const BaseCamera& camera)
{
    const SceneObject& eye = *camera.Owner();
    const Plane plane(eye.Forward(), eye.Position() + eye.Forward() * _planeDistance);
    const auto onPlane = [&](Vector2 point) {
        const Ray ray = camera.ScreenPointToRay(point);
        return ray.At(plane.Hit(ray).value_or(0.0f));
    };
    const Vector2 pixels = PixelSize();
    const Vector3 lowest = onPlane({pixels.x * 0.5f, 0.0f});
    const Vector3 highest = onPlane({pixels.x * 0.5f, pixels.y});
    // The height in metres over the pixels gives metres a pixel, and the scale factor turns that
    // into metres a unit: 10 m over 2000 pixels at a factor of 2 give 0.01.
    const float metresAUnit = (highest - lowest).Length() / pixels.y * ScaleFactor();
    Owner()->SetPosition((lowest + highest) * 0.5f);
    Owner()->SetRotation(eye.Rotation());
    Owner()->SetLocalScale({metresAUnit, metresAUnit, metresAUnit});
}

void Canvas::OnCreated()
{
    Rectangle::Of(*Owner()).Parts.Canvas = this;
    Fit();
}

void Canvas::OnEnabled()
{
    UserInterface::Current().Add(*this);
    Fit();
}

void Canvas::OnDisabled() { UserInterface::Current().Remove(*this); }

void Canvas::OnDestroyed()
{
    // The drawing order reads this pointer from the rectangle, so it must not outlive the canvas.
    if (Rectangle* rectangle = Rectangle::Find(*Owner()))
        rectangle->Parts.Canvas = nullptr;
}

void Canvas::OnParentChanged() { Fit(); }

void Canvas::OnAnimated()
{
    UserInterface::OnStructureChanged();
    Fit();
}

// --- Scaler

void CanvasScaler::SetReferenceResolution(Vector2 resolution)
{
    _referenceResolution = resolution;
    FitCanvas();
}

void CanvasScaler::SetMatch(float match)
{
    _match = match;
    FitCanvas();
}

float CanvasScaler::ScaleFactor(Vector2 screen) const
{
    // On this scale the same size lies halfway between twice as large and half as large.
    const float width = std::log2(std::max(screen.x, 1.0f) / std::max(_referenceResolution.x, 1.0f));
    const float height = std::log2(std::max(screen.y, 1.0f) / std::max(_referenceResolution.y, 1.0f));
    // On a screen twice as wide as the reference and equally high, the logarithms are 1 and 0. A
    // match of 0.5 gives 2^0.5, about 1.41.
    return std::exp2(Lerp(width, height, _match));
}

void CanvasScaler::FitCanvas()
{
    if (Canvas* canvas = Owner()->FindBehaviour<Canvas>())
        canvas->Fit();
}

} // namespace Engine
