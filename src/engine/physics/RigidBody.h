#pragma once

#include "engine/physics/Body.h"
#include "engine/scene/Fields.h"

namespace Engine {

class PhysicsScene;

/// Lets physics move its object, together with the colliders at and below it that have no nearer body. Moving the object
/// puts the body there.
class RigidBody final : public Behaviour, public Body {
public:
    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 WorldCenterOfMass() const { return Position() + Rotation() * CenterOfMass(); }

private:
    friend class Collider;
    friend class PhysicsScene;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;
    void OnCopied(const Behaviour& original) override;

    bool _startsKinematic = false;

    FIELDS(visitor.Add("Mass", _mass), visitor.Add("Drag", _drag), visitor.Add("AngularDrag", _angularDrag),
           visitor.Add("UseGravity", _useGravity), visitor.Add("IsKinematic", _startsKinematic),
           visitor.Add("Detection", _detection))
};

} // namespace Engine
