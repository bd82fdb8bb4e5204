#pragma once

#include "engine/base/Event.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/scene/Fields.h"

// Small things that the authors of scenes hang on their objects.

/// Tells when its object is switched on and off.
class GameObjectStateNotifier final : public Engine::Behaviour {
public:
    Engine::Event<> OnGOEnabled;
    Engine::Event<> OnGODisabled;

    void OnEnabled() override { OnGOEnabled.Raise(); }
    void OnDisabled() override { OnGODisabled.Raise(); }
};

namespace Utilities {

/// Switches its object off when none of the particle systems has anything left to show.
class ParticleSystemDisabler final : public Engine::Behaviour {
public:
    void OnEnabled() override;

private:
    Engine::Routine DisableAfterLast();

    Engine::List<Engine::Ref<Engine::ParticleSystem>> _particleSystems;
    float _waitDuration = 0.0f; ///< seconds until it looks again

    FIELDS(FIELD(_particleSystems))
};

} // namespace Utilities

namespace Toolbox::MiscTools {

/// Keeps its object when scenes change.
class GameObjectDefender final : public Engine::Behaviour {
public:
    void OnCreated() override { Owner()->SurviveScenes(); }
};

/// Serves the localisation tools outside of the game: here it takes itself off.
class I2Helper final : public Engine::Behaviour {
public:
    void OnCreated() override { Destroy(); }
};

/// Marks a state of an animator.
class GetStateInfo final : public Engine::StateBehaviour { };

} // namespace Toolbox::MiscTools

class TestCompression final : public Engine::Behaviour { };
