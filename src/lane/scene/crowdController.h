#pragma once

#include <limits>

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"

namespace Gameplay {

/// A spectator, who sways in a rhythm of their own.
class crowdController final : public Engine::Behaviour {
public:
    bool applause = false; ///< Setting this makes the spectator clap once.

    void OnStart() override;
    void OnUpdate() override;

    FIELDS(FIELD(applause))

private:
    static constexpr double NEVER = std::numeric_limits<double>::infinity();

    Engine::Vector3 position;
    float type = 0.0f; ///< The place in the rhythm where the spectator begins.
    double _clapsAt = NEVER; ///< The time of the next clap by the game's clock.
};

} // namespace Gameplay
