#pragma once

#include "engine/physics/RigidBody.h"

namespace Gameplay {

/// This is as good as no limit: an object that got stuck leaves at once, and nothing spins too fast.
constexpr float UNLIMITED_VELOCITY = 100000.0f;

class PhysicHelper final {
public:
    /// Gives the object a new body of the same kind, without any motion, contact or sleep left in it. References to the
    /// old body end. For null the answer is null.
    static Engine::RigidBody* ResetRigidbody(Engine::RigidBody* body);
};

} // namespace Gameplay
