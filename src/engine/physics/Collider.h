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
/// its object; without one it is ground, and goes wherever its object is put.
class Collider : public Behaviour {
public:
    ~Collider() override;

    /// Null for ground.
    RigidBody* AttachedBody() const { return _attachedBody; }

    /// Shared: what is changed in it changes every collider made of it. None is an ordinary surface.
    const std::shared_ptr<PhysicsMaterial>& Material() const { return _material; }
    void SetMaterial(std::shared_ptr<PhysicsMaterial> material);
    /// A trigger tells what enters it and stops nothing. Either it or what enters belongs to a body: ground meets no
    /// ground.
    bool IsTrigger() const { return _isTrigger; }
    void SetTrigger(bool isTrigger);
    void SetCenter(Vector3 center);

protected:
    virtual Form MakeForm(Vector3 scale) const = 0;
    /// After a change of form or place.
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
    /// Ground goes where its object was put.
    void FollowObject();
    /// On a body it goes along when its object was moved there.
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
    Vector3 _scale; ///< with which the solid was made
    RigidBody* _attachedBody = nullptr;
    std::unique_ptr<Body> _ground;
    PhysicsScene* _physics = nullptr; ///< that the ground is in
    uint32_t _placementVersion = 0; ///< of the object, when the ground was last put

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

/// Upright: turn its object to lay it down.
class CapsuleCollider final : public Collider {
public:
    /// The height includes the round ends.
    void SetSize(float radius, float height);

private:
    Form MakeForm(Vector3 scale) const override;

    float _radius = 0.5f;
    float _height = 2.0f;

    FIELDS(FIELD(_radius), FIELD(_height), FIELDS_OF(Collider))
};

/// Upright, too.
class CylinderCollider final : public Collider {
public:
    void SetSize(float radius, float height);

private:
    Form MakeForm(Vector3 scale) const override;

    float _radius = 0.5f;
    float _height = 1.0f;

    FIELDS(FIELD(_radius), FIELD(_height), FIELDS_OF(Collider))
};

/// The tightest skin around its points; or with triangles just those, for ground only.
class MeshCollider final : public Collider {
    Form MakeForm(Vector3 scale) const override;

    List<Vector3> _points;
    List<int> _triangles; ///< three places in the list of points each

    FIELDS(FIELD(_points), FIELD(_triangles), FIELDS_OF(Collider))
};

} // namespace Engine
