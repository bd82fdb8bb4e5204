#pragma once

#include <memory>
#include <vector>

#include "engine/base/List.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Solid.h"
#include "engine/scene/Behaviour.h"

namespace Engine {

class PhysicsScene;
class RigidBody;

/// A form that others touch. It belongs to the nearest rigid body at or above its object; without one it is part of the
/// ground, which can still be moved by its object. Sizes are metres before the object's scale.
class Collider : public Behaviour {
public:
    /// Null for ground.
    RigidBody* AttachedBody() const { return _attachedBody; }

    bool IsTrigger() const { return _isTrigger; }
    /// A trigger tells what enters it and stops nothing.
    void SetTrigger(bool isTrigger);
    /// Shared: change a copy to change this collider alone. None is an ordinary surface.
    const std::shared_ptr<PhysicsMaterial>& Material() const { return _material; }
    void SetMaterial(std::shared_ptr<PhysicsMaterial> material);
    Vector3 Center() const { return _center; }
    void SetCenter(Vector3 center);

protected:
    FIELDS(visitor.Add("Center", _center), visitor.Add("Material", _material), visitor.Add("IsTrigger", _isTrigger))

    virtual Form MakeForm(Vector3 scale) const = 0;
    /// After a change of size.
    void Rebuild();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnParentChanged() override;

private:
    friend class PhysicsScene;
    friend class RigidBody;

    Vector3 _center;
    std::shared_ptr<PhysicsMaterial> _material;
    bool _isTrigger = false;

    RigidBody* _attachedBody = nullptr;
};

class BoxCollider final : public Collider {
public:
    void SetSize(Vector3 size);

private:
    Form MakeForm(Vector3 scale) const override;

    Vector3 _size = Vector3::ONE;

    FIELDS(visitor.Add("Size", _size), FIELDS_OF(Collider))
};

class SphereCollider final : public Collider {
public:
    void SetRadius(float radius);

private:
    Form MakeForm(Vector3 scale) const override;

    float _radius = 0.5f;

    FIELDS(visitor.Add("Radius", _radius), FIELDS_OF(Collider))
};

/// Upright, like the next; turn its object to lay it down.
class CapsuleCollider final : public Collider {
public:
    /// The height includes the round ends.
    void SetSize(float radius, float height);

private:
    Form MakeForm(Vector3 scale) const override;

    float _radius = 0.5f;
    float _height = 2.0f;

    FIELDS(visitor.Add("Radius", _radius), visitor.Add("Height", _height), FIELDS_OF(Collider))
};

class CylinderCollider final : public Collider {
public:
    void SetSize(float radius, float height);

private:
    Form MakeForm(Vector3 scale) const override;

    float _radius = 0.5f;
    float _height = 1.0f;

    FIELDS(visitor.Add("Radius", _radius), visitor.Add("Height", _height), FIELDS_OF(Collider))
};

/// With triangles it is those, and may only be ground; without, the tightest skin around its points.
class MeshCollider final : public Collider {
public:
    void SetMesh(List<Vector3> points, List<int> triangles = {});

private:
    Form MakeForm(Vector3 scale) const override;

    List<Vector3> _points;
    List<int> _triangles; ///< three places in the list of points each

    FIELDS(visitor.Add("Points", _points), visitor.Add("Triangles", _triangles), FIELDS_OF(Collider))
};

} // namespace Engine
