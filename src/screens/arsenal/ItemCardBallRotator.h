#pragma once

#include "engine/base/Subscriptions.h"
#include "engine/base/Vector.h"
#include "engine/scene/Fields.h"

namespace Engine {
struct PointerEvent;
}

namespace UISystem {

class UIDragAreaView;

/// Lets a ball turn by itself, and by the player's finger. For a while, the ball keeps the speed that the finger gave
/// it. All rotations are Euler angles in degrees a frame.
class ItemCardBallRotator final : public Engine::Behaviour {
public:
    /// Turns another object from here on, from its usual place.
    void SetRotatedTransform(Engine::SceneObject* rotatedTransform);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }
    void OnUpdate() override;

    FIELDS(FIELD(_dragArea), OPTIONAL(_rotatedTr), FIELD(_speed), FIELD(_defaultRotation))

private:
    static constexpr int INVALID_POINTER_ID = -100;

    void OnPointerDown(Engine::PointerEvent& event);
    void OnDrag(Engine::PointerEvent& event);
    void OnPointerUp(Engine::PointerEvent& event);
    /// Leads from this rotation back to the one that the ball has by itself.
    void BeginTransition(Engine::Vector3 rotation, float longest);
    void Turn(Engine::Vector3 rotation);

    Engine::Ref<UIDragAreaView> _dragArea;
    Engine::Ref<Engine::SceneObject> _rotatedTr;
    float _speed = 1.0f;
    Engine::Vector3 _defaultRotation{-1.0f, 1.0f, 0.0f};

    int _pointerId = INVALID_POINTER_ID; ///< The id of the finger that holds the ball.
    Engine::Vector2 _prevPosition;
    Engine::Vector2 _lastMove; ///< The finger's move in this frame, or in the one before.
    bool _hasMoved = false;
    Engine::Vector3 _currentRotation;
    Engine::Vector3 _transitionRotation;
    float _transitionProgress = 0.0f;
    float _transitionDuration = 0.0f; ///< seconds
    float _transitionTime = 0.0f;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
