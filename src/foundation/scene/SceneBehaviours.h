#pragma once

#include "engine/base/Event.h"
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

namespace Toolbox::MiscTools {

/// Keeps its object when scenes change.
class GameObjectDefender final : public Engine::Behaviour {
public:
    void OnCreated() override { Owner()->SurviveScenes(); }
};

} // namespace Toolbox::MiscTools
