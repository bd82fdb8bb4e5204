#pragma once

#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Gameplay {

/// Keeps its object from turning with what carries it, such as the flames around a ball that rolls.
class StaysUpright final : public Engine::Behaviour {
public:
    void OnLateUpdate() override { Owner()->SetRotation({}); }

    FIELDS()
};

} // namespace Gameplay
