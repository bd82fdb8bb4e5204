#pragma once

#include <memory>

#include "engine/base/List.h"
#include "engine/physics/Body.h"
#include "engine/physics/Solid.h"
#include "engine/scene/Fields.h"

namespace Engine {

class PhysicsScene;
class RigidBody;

/// A form that others touch, in metres before the scale of its object. It belongs to the nearest rigid body at or above
/// its object. Without one it is ground, and goes wherever its object is put.
class Collider : public Behaviour {
public:
    ~Collider() override;

    /// Gives the collider's body, or null for ground.
    RigidBody* AttachedBody() const { return _attachedBody; }

    /// Gives the material. It is shared, so a change in it changes every collider made of it. Without one the surface
    /// is an ordinary one.
    const std::shared_ptr<PhysicsMaterial>& Material() const { return _material; }
    void SetMaterial(std::shared_ptr<PhysicsMaterial> material);
    /// Answers whether the collider is a trigger, which tells what enters it and stops nothing. Either the trigger or
    /// what enters it belongs to a body, as ground meets no ground.
    bool IsTrigger() const { return _isTrigger; }
    void SetTrigger(bool isTrigger);
    void SetCenter(Vector3 center);

protected:
    virtual Form MakeForm(Vector3 scale) const = 0;
    /// Takes in a change of form or place.
    void Reshape();

    void OnEnabled() override { Attach(); }
    void OnDisabled() override { Detach(); }
    void OnParentChanged() override { FindBody(); }

private:
    friend class PhysicsScene;
    friend class RigidBody;

    /// Joins the body that is the nearest one now.
    void FindBody();
    void Attach();
    void Detach();
    void UpdateSolid();
    /// Puts ground where its object was put.
    void FollowObject();
    /// Moves the solid on its body when the collider's own object was moved there.
    void FollowBody();

    struct Placement {
        Vector3 Position;
        Quaternion Rotation;
        Vector3 Scale;
    };
    Placement OnWhole() const;
    static Vector3 ScaleOf(const SceneObject& object);

    std::shared_ptr<PhysicsMaterial> _material;
    Vector3 _center;
    bool _isTrigger = false;

    Solid _solid;
    Vector3 _scale; ///< The solid was made with this scale.
    RigidBody* _attachedBody = nullptr;
    std::unique_ptr<Body> _ground;
    PhysicsScene* _physics = nullptr; ///< The physics scene that the ground is in.
    uint32_t _placementVersion = 0; ///< The object's version when the ground was last put somewhere.

    FIELDS(FIELD(_center), FIELD(_material), FIELD(_isTrigger))
};

class BoxCollider final : public Collider {
public:
    void SetSize(Vector3 size);

private:
    Form MakeForm(Vector3 scale) const override;

    Vector3 _size = Vector3::ONE;

    FIELDS(FIELD(_size), FIELDS_OF(Collider))
};

class SphereCollider final : public Collider {
public:
    void SetRadius(float radius);

private:
    Form MakeForm(Vector3 scale) const override;

    float _radius = 0.5f;

    FIELDS(FIELD(_radius), FIELDS_OF(Collider))
};

/// An upright capsule. Turn its object to lay it down.
class CapsuleCollider final : public Collider {
public:
    /// Sets the size. The height includes the round ends.
    void SetSize(float radius, float height);

private:
    Form MakeForm(Vector3 scale) const override;

    float _radius = 0.5f;
    float _height = 2.0f;

    FIELDS(FIELD(_radius), FIELD(_height), FIELDS_OF(Collider))
};

/// An upright cylinder. Turn its object to lay it down.
class CylinderCollider final : public Collider {
public:
    void SetSize(float radius, float height);

private:
    Form MakeForm(Vector3 scale) const override;

    float _radius = 0.5f;
    float _height = 1.0f;

    FIELDS(FIELD(_radius), FIELD(_height), FIELDS_OF(Collider))
};

/// The tightest skin around its points. With triangles it is just those, for ground only.
class MeshCollider final : public Collider {
    Form MakeForm(Vector3 scale) const override;

    List<Vector3> _points;
    List<int> _triangles; ///< Each triangle is three places in the list of points.

    FIELDS(FIELD(_points), FIELD(_triangles), FIELDS_OF(Collider))
};

} // namespace Engine
