#pragma once

#include <limits>

#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"

namespace Gameplay {

/// A spectator, who sways in a rhythm of their own.
class crowdController final : public Engine::Behaviour {
public:
    bool applause = false; ///< claps once

    void OnStart() override;
    void OnUpdate() override;

    FIELDS(FIELD(applause))

private:
    static constexpr float NEVER = std::numeric_limits<float>::infinity();

    Engine::Vector3 position;
    float type = 0.0f; ///< where the rhythm begins
    float _clapsAt = NEVER; ///< by the game's clock
};

} // namespace Gameplay
