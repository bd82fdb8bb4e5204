#pragma once

#include "engine/base/Event.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"

// Small things that the authors of scenes hang on their objects.

/// Tells when its object is switched on and off.
class GameObjectStateNotifier final : public Engine::Behaviour {
public:
    Engine::Event<> OnGOEnabled;
    Engine::Event<> OnGODisabled;

    void OnEnabled() override { OnGOEnabled.Raise(); }
    void OnDisabled() override { OnGODisabled.Raise(); }
};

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
class GetStateInfo final : public Engine::StateBehaviour {};

class TestCompression final : public Engine::Behaviour {};
