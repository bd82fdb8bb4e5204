#pragma once

#include <vector>

#include "engine/base/Vector.h"

namespace Engine {

class Collider;
class RigidBody;
class SceneObject;

struct ContactPoint {
    Vector3 Point;
    Vector3 Normal; ///< The normal points out of the other body.
    Collider* Own;
    Collider* Other;
};

/// A notice that another body began to touch this one.
struct Contact {
    SceneObject* Object; ///< The object of the other body, or of its collider when that belongs to no body.
    RigidBody* Body; ///< The other body, or null when the collider belongs to none.
    Vector3 RelativeVelocity; ///< The speed in m/s at which this body came toward the other, before they met.
    std::vector<ContactPoint> Points; ///< There is at least one point.
};

/// The interface of behaviours that want to know what touches their object. They sit on the object of a rigid body, or
/// of a collider that belongs to none; for triggers also on the object of any collider. They are told at the end of the
/// physics step.
class IContactListener {
public:
    /// Called once when the two bodies begin to touch, whichever parts of them do, and again only after they had
    /// parted.
    virtual void OnContact(const Contact& /*contact*/) { }
    /// Called with the other collider: the one that came into this trigger, or the trigger that this one came into.
    virtual void OnTriggerEntered(Collider& /*other*/) { }
    /// Called when the other collider has left, but not when one of the two was switched off or destroyed inside.
    virtual void OnTriggerLeft(Collider& /*other*/) { }

protected:
    ~IContactListener() = default;
};

} // namespace Engine
