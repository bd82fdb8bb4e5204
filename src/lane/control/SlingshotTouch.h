#pragma once

#include <deque>
#include <optional>
#include <utility>

#include "engine/picture/BaseCamera.h"
#include "engine/ui/PointerEvents.h"

namespace Gameplay {

/// Knows the finger that holds the ball: which one it is, to what place of the lane it points, and whether it flicked
/// at last.
class SlingshotTouch final {
public:
    bool IsFlickEnabled = true;
    float MinFlickDistance = 85.0f; ///< The distance in pixels.

    bool HasFinger() const { return _pointerID != INVALID_POINTER_ID; }
    bool IsFrom(const Engine::PointerEvent& event) const { return event.PointerId == _pointerID; }
    void Begin(const Engine::PointerEvent& event) { _pointerID = event.PointerId; }
    void End() { _pointerID = INVALID_POINTER_ID; }
    /// Makes the event that lifts this finger: a flick throws before it has left the screen.
    Engine::PointerEvent MakeRelease() const;

    // A finger that came before the ball lay ready need not come again.

    void Await(const Engine::PointerEvent& event) { _early = event; }
    bool IsAwaited(const Engine::PointerEvent& event) const { return _early && event.PointerId == _early->PointerId; }
    std::optional<Engine::PointerEvent> TakeAwaited() { return std::exchange(_early, std::nullopt); }

    // A finger means the lane as it was seen before the pull, whose power would feed on itself through the wider view.

    static Engine::Vector3 ToLane(Engine::Vector2 screenPoint, const Engine::BaseCamera& camera, float widening);
    static Engine::Vector2 ToScreen(Engine::Vector3 lanePoint, const Engine::BaseCamera* camera, float widening);

    // A flick weakens the pull before it lets go: the power from before it counts.

    void Follow(Engine::Vector2 screenPoint, float power);
    bool WasFlick() const { return _points.size() > 1; }
    void MakeFlick();
    void ForgetWay() { _points.clear(); }
    /// Without a flick the throw has the power that the player sees, also when the finger rests since the last drag.
    void SetSeenPower(float power);
    std::optional<float> PowerBeforeFlick() const;

private:
    static constexpr int INVALID_POINTER_ID = -100;

    struct Point {
        Engine::Vector2 Position; ///< The position in pixels.
        float Power = 0.0f;
    };

    int _pointerID = INVALID_POINTER_ID;
    std::optional<Engine::PointerEvent> _early;
    std::deque<Point> _points;
};

} // namespace Gameplay
