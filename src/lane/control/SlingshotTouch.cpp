/*
 * Turns the finger's place on the screen into one on the lane and back, and gathers the points
 * that may become a flick. The first point kept holds the power from before the flick, for use at
 * the launch.
 */
#include "lane/control/SlingshotTouch.h"

#include <cmath>

#include "engine/ui/Screen.h"

namespace Gameplay {

using Engine::Vector2;
using Engine::Vector3;

namespace {

Vector2 ScaleOnScreen(Vector2 point, float scale)
{
    const Vector2 middle = Engine::Screen::Size() * 0.5f;
    return middle + (point - middle) * scale;
}

} // namespace

Engine::PointerEvent SlingshotTouch::MakeRelease() const
{
    Engine::PointerEvent release;
    release.PointerId = _pointerID;
    return release;
}

Vector3 SlingshotTouch::ToLane(Vector2 screenPoint, const Engine::BaseCamera& camera, float widening)
{
    constexpr float PLANE_HEIGHT = 0.1f;
    constexpr float PARALLEL = 1e-6f;
    const Engine::Ray ray = camera.ScreenPointToRay(ScaleOnScreen(screenPoint, 1.0f / widening));
    const float fall = ray.Direction.y;
    // A ray that hardly falls stays at its origin, which avoids dividing by almost zero.
    // Otherwise, from a height of 2.1 with a fall of -0.5, the plane is 4 along the ray.
    return ray.At(std::abs(fall) < PARALLEL ? 0.0f : std::abs((ray.Origin.y - PLANE_HEIGHT) / fall));
}

Vector2 SlingshotTouch::ToScreen(Vector3 lanePoint, const Engine::BaseCamera* camera, float widening)
{
    return ScaleOnScreen(WorldToScreenPoint(camera, lanePoint), widening);
}

void SlingshotTouch::Follow(Vector2 screenPoint, float power)
{
    constexpr float STEEPEST = 0.45f; ///< A finger flicks only while its direction points upwards by more than this.
    if (!_points.empty()) {
        const Vector2 way = screenPoint - _points.back().Position;
        // A step of {30, 90} pixels counts, being about 95 long with a y of about 0.95. One of
        // {90, 30} is too flat, so the way starts anew from this point.
        if (way.Normalized().y <= STEEPEST || way.Length() < MinFlickDistance)
            _points.clear();
    }
    _points.push_back({screenPoint, power});
}

void SlingshotTouch::MakeFlick()
{
    while (!WasFlick())
        _points.emplace_back();
}

void SlingshotTouch::SetSeenPower(float power)
{
    // With two points it is a flick already, and the first power must not be overwritten.
    if (_points.size() == 1)
        _points.front().Power = power;
}

std::optional<float> SlingshotTouch::PowerBeforeFlick() const
{
    return _points.empty() ? std::nullopt : std::optional(_points.front().Power);
}

} // namespace Gameplay
