/*
 * Turns the safe area of the screen into anchors for one rectangle of a canvas. On start, and
 * whenever the safe area differs from the last one seen, it is divided by the canvas's size in
 * pixels, and these shares become the anchors.
 */
#include "ui/windows/CanvasHelper.h"

#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Screen.h"

using Engine::Rect;
using Engine::Screen;
using Engine::Vector2;

namespace UISystem {

namespace {

/// The share that is used of the band above the safe area of an iPhone, where there is still room beside the camera.
constexpr float USED_TOP_BAND = 0.4f;

} // namespace

float CanvasHelper::GetScaleForCurrentAspect()
{
    constexpr Vector2 REFERENCE = Engine::Canvas::COMMON_SCREEN;
    const Vector2 screen = Screen::Size();
    if (screen.x / screen.y >= REFERENCE.x / REFERENCE.y)
        return 1.0f;
    // The ratios of width and height are averaged. At the reference width and 1.25 times its
    // height, the scale is 1 / ((1 + 1.25) / 2), about 0.89.
    return 1.0f / ((screen.x / REFERENCE.x + screen.y / REFERENCE.y) / 2.0f);
}

void CanvasHelper::OnUpdate()
{
    if (Screen::SafeArea() != _lastSafeArea)
        FitSafeArea();
}

Rect CanvasHelper::SafeShares(Vector2 pixels)
{
    Rect safe = Screen::SafeArea();
    // The safe area's y counts from the foot, so the rest above it is the top band. Of a band of
    // 100 pixels, an iPhone gets 40 back.
    const float topBand = Screen::Size().y - safe.y - safe.height;
    if (Engine::Device().Platform == Engine::Platform::IPhone && topBand > 0.0f)
        safe.height += topBand * USED_TOP_BAND;
    return {safe.x / pixels.x, safe.y / pixels.y, safe.width / pixels.x, safe.height / pixels.y};
}

void CanvasHelper::FitSafeArea()
{
    // Stored before the early return, so that OnUpdate doesn't try again in each frame when there
    // is no canvas or rectangle.
    _lastSafeArea = Screen::SafeArea();
    const auto* canvas = Owner()->FindBehaviour<Engine::Canvas>();
    if (!SafeAreaRect || !canvas)
        return;
    const Rect safe = SafeShares(canvas->PixelSize());
    SafeAreaRect->SetAnchors(safe.Min(), safe.Max());
}

} // namespace UISystem
