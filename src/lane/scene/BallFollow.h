#pragma once

#include "engine/scene/Fields.h"

namespace Gameplay {

/// Keeps its object on the ball: a camera's target, or the ball that the slingshot shows.
class BallFollow final : public Engine::Behaviour {
public:
    bool FreezeXPosition = false; ///< stays at `XPosition`
    float XPosition = 0.0f;

    void SwitchState(bool isEnabled) { Owner()->SetActive(isEnabled); }
    /// Degrees.
    void ApplyYRotation(float angle);

    void OnUpdate() override;

    FIELDS(FIELD(Ball), FIELD(_ignoreRotation), FIELD(_ignoreYPosition), FIELD(FreezeXPosition), FIELD(XPosition),
           FIELD(_sidewaysSeconds))

private:
    Engine::Ref<Engine::SceneObject> Ball;
    bool _ignoreRotation = false;
    bool _ignoreYPosition = false; ///< stays on the floor
    float _sidewaysSeconds = 0.0f; ///< in which it catches up with most of a step to the side; 0: at once
};

} // namespace Gameplay
