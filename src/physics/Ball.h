#pragma once

#include "engine/scene/Fields.h"

namespace Gameplay {

/// The ball on the lane.
class Ball final : public Engine::Behaviour {
public:
    /// Back to where each throw begins.
    void ResetBall();
    void SetMass(float mass);

    FIELDS()
};

} // namespace Gameplay
