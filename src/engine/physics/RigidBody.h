#pragma once

#include <vector>

#include "engine/physics/Body.h"
#include "engine/scene/Fields.h"

namespace Engine {

class Collider;
class PhysicsScene;

/// Lets physics move its object, together with the colliders at and below it that have no nearer body. Moving the
/// object puts the body there.
class RigidBody final : public Behaviour, public Body {
public:
    Vector3 Position() const { return Owner()->Position(); }
    Quaternion Rotation() const { return Owner()->Rotation(); }
    Vector3 WorldCenterOfMass() const { return Position() + Rotation() * CenterOfMass(); }

private:
    friend class Collider;
    friend class PhysicsScene;
    // The object and the colliders see to these functions of the base.
    using Body::Add;
    using Body::Order;
    using Body::Place;
    using Body::Remove;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;
    void OnCopied(const Behaviour& original) override;

    /// Puts the body where its object was put.
    void FollowObject();
    /// Puts the object where physics moved the body.
    void MoveObject();

    std::vector<Collider*> _colliders;
    PhysicsScene* _physics = nullptr;
    uint32_t _placementVersion = 0; ///< The object's version when the two were last at the same place.

    FIELDS(FIELD(_mass), FIELD(_drag), FIELD(_angularDrag), FIELD(_useGravity), FIELD(_isKinematic), FIELD(_detection))
};

} // namespace Engine
