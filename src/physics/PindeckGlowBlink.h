#pragma once

#include "engine/scene/Fields.h"

namespace Gameplay {

/// The light over the pins; part of a room's own scene. It does not blink.
class PindeckGlowBlink final : public Engine::Behaviour {
public:
    FIELDS()
};

/// Goes with the ball down the lane. It stays where it is.
class BallFollow final : public Engine::Behaviour {
public:
    FIELDS()
};

} // namespace Gameplay
