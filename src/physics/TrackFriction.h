#pragma once

#include "engine/scene/Fields.h"

namespace Gameplay {

/// What the lane does to a rolling ball: nothing beyond the physics of its surface.
class TrackFriction final : public Engine::Behaviour {
public:
    Engine::Ref<Engine::SceneObject> TrackedObject;

    void Setup() {}
    void SwitchBorders(bool /*borders*/) {}

    FIELDS()
};

} // namespace Gameplay
