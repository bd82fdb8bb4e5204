#pragma once

#include <vector>

#include "engine/physics/Body.h"
#include "engine/scene/Fields.h"

namespace Engine {

class Collider;
class PhysicsScene;

/// Lets physics move its object, together with the colliders at and below it that have no nearer body. Whoever moves
/// the object puts the body there.
class RigidBody final : public Behaviour, public Body {
public:
    Vector3 Position() const { return Owner()->Position(); }
    Quaternion Rotation() const { return Owner()->Rotation(); }
    Vector3 WorldCenterOfMass() const { return Position() + Rotation() * CenterOfMass(); }

private:
    friend class Collider;
    friend class PhysicsScene;
    // The object and the colliders see to these.
    using Body::Add;
    using Body::Order;
    using Body::Place;
    using Body::Remove;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;
    void OnCopied(const Behaviour& original) override;

    /// Goes where its object was put.
    void FollowObject();
    /// Has its object where physics moved it.
    void MoveObject();

    std::vector<Collider*> _colliders;
    PhysicsScene* _physics = nullptr;
    uint32_t _placementVersion = 0; ///< of the object, when the two were last at the same place

    FIELDS(FIELD(_mass), FIELD(_drag), FIELD(_angularDrag), FIELD(_useGravity), FIELD(_isKinematic), FIELD(_detection))
};

} // namespace Engine
