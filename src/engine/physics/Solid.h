#pragma once

#include <memory>
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "engine/physics/PhysicsMaterial.h"

class btCollisionShape;

namespace Engine {

class Collider;

/// The outer form of a solid around its own middle, in metres. Copies share it.
class Form {
public:
    Form() = default; ///< An empty form has nothing to touch.
    static Form Box(Vector3 size);
    static Form Sphere(float radius);
    /// Capsules and cylinders stand upright. The height of a capsule includes its round ends.
    static Form Capsule(float radius, float height);
    static Form Cylinder(float radius, float height);
    /// Makes the tightest skin around the points, without dents.
    static Form Hull(const std::vector<Vector3>& points);
    /// Makes a form of triangles as they are, each of three places in the list of points. It is only for bodies that
    /// never move by themselves.
    static Form Mesh(const std::vector<Vector3>& points, const std::vector<int>& triangles);

    btCollisionShape* Get() const { return _shape.get(); }

private:
    explicit Form(std::shared_ptr<btCollisionShape> shape)
        : _shape(std::move(shape))
    {
    }

    std::shared_ptr<btCollisionShape> _shape;
};

/// A part of a body that others touch. Its material, layer and trigger may be changed at any time and count from the
/// next step on. For another form or place it is taken off its body and added again.
struct Solid {
    Engine::Form Form;
    Vector3 Position; ///< The place of its middle in the body's space.
    Quaternion Rotation;
    std::shared_ptr<PhysicsMaterial> Material; ///< Without a material the surface is an ordinary one.
    int Layer = 0;
    bool IsTrigger = false; ///< A trigger notices what enters it, and stops nothing.
    Collider* Source = nullptr; ///< The collider that the solid stands for, in a scene.
};

} // namespace Engine
