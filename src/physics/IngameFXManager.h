#pragma once

#include "physics/Ball.h"
#include "physics/PinHolder.h"

namespace Gameplay {

/// Effects around the ball and the pins. There are none.
class IngameFXManager final : public Engine::Behaviour {
public:
    Engine::Ref<PinHolder> pinHolder;

    void SetTrackedBall(Ball& /*ball*/) {}

    FIELDS()
};

} // namespace Gameplay
