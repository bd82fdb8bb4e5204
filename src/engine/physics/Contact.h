#pragma once

#include <vector>

#include "engine/base/Vector.h"

namespace Engine {

class Collider;
class RigidBody;
class SceneObject;

struct ContactPoint {
    Vector3 Point;
    Vector3 Normal; ///< out of the other body
    Collider* Own;
    Collider* Other;
};

/// Another body began to touch this one.
struct Contact {
    SceneObject* Object; ///< of the other body; of its collider when that belongs to no body
    RigidBody* Body; ///< the other one; null when it belongs to no body
    Vector3 RelativeVelocity; ///< m/s at which this body came toward the other, before they met
    std::vector<ContactPoint> Points; ///< at least one
};

/// For behaviours that want to know what touches their object. They sit on the object of a rigid body, or of a collider
/// that belongs to none; for triggers also on the object of any collider. Told at the end of the physics step.
class IContactListener {
public:
    /// Once when the two bodies begin to touch, whatever parts of theirs do; again only after they had parted.
    virtual void OnContact(const Contact& /*contact*/) { }
    /// The collider is the other one: what came into this trigger, or the trigger that this came into.
    virtual void OnTriggerEntered(Collider& /*other*/) { }
    /// Not told when one of the two was switched off or destroyed inside.
    virtual void OnTriggerLeft(Collider& /*other*/) { }

protected:
    ~IContactListener() = default;
};

} // namespace Engine
