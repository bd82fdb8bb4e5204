#pragma once

#include "engine/scene/Fields.h"

namespace Gameplay {

/// Keeps its object on the ball: a camera's target, or the ball that the slingshot shows.
class BallFollow final : public Engine::Behaviour {
public:
    bool FreezeXPosition = false; ///< Whether the object stays at `XPosition`.
    float XPosition = 0.0f;

    void SwitchState(bool isEnabled) { Owner()->SetActive(isEnabled); }
    /// Turns the object by an angle in degrees.
    void ApplyYRotation(float angle);

    void OnUpdate() override;

    FIELDS(FIELD(Ball), FIELD(_ignoreRotation), FIELD(_ignoreYPosition), FIELD(FreezeXPosition), FIELD(XPosition),
           FIELD(_sidewaysSeconds))

private:
    Engine::Ref<Engine::SceneObject> Ball;
    bool _ignoreRotation = false;
    bool _ignoreYPosition = false; ///< Whether the object stays on the floor.
    /// The object catches up with most of a step to the side in this time; with 0 it does so at once.
    float _sidewaysSeconds = 0.0f;
};

} // namespace Gameplay
