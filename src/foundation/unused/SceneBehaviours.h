#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/scene/Fields.h"

namespace Utilities {

/// Switches its object off when none of the particle systems has anything left to show.
class ParticleSystemDisabler final : public Engine::Behaviour {
public:
    void OnEnabled() override;

private:
    Engine::Routine DisableAfterLast();

    Engine::List<Engine::Ref<Engine::ParticleSystem>> _particleSystems;
    float _waitDuration = 0.0f; ///< The seconds until it looks again.

    FIELDS(FIELD(_particleSystems))
};

} // namespace Utilities

namespace Toolbox::MiscTools {

/// Serves the localisation tools outside of the game. Inside, it takes itself off.
class I2Helper final : public Engine::Behaviour {
public:
    void OnCreated() override { Destroy(); }
};

/// Marks a state of an animator.
class GetStateInfo final : public Engine::StateBehaviour { };

} // namespace Toolbox::MiscTools

class TestCompression final : public Engine::Behaviour { };
