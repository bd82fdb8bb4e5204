#pragma once

#include <memory>
#include <vector>

#include "engine/base/Quaternion.h"
#include "engine/base/Vector.h"
#include "engine/physics/PhysicsMaterial.h"

class btCollisionShape;

namespace Engine {

class Collider;

/// The outer form of a solid, around its own middle. Metres. Copies share it.
class Form {
public:
    Form() = default; ///< nothing to touch
    static Form Box(Vector3 size);
    static Form Sphere(float radius);
    /// Both stand upright; the height of a capsule includes its round ends.
    static Form Capsule(float radius, float height);
    static Form Cylinder(float radius, float height);
    /// The tightest skin around the points, without dents.
    static Form Hull(const std::vector<Vector3>& points);
    /// Triangles as they are, three places in the list of points each. Only for what never moves by itself.
    static Form Mesh(const std::vector<Vector3>& points, const std::vector<int>& triangles);

    btCollisionShape* Get() const { return _shape.get(); }

private:
    explicit Form(std::shared_ptr<btCollisionShape> shape)
        : _shape(std::move(shape))
    {
    }

    std::shared_ptr<btCollisionShape> _shape;
};

/// A part of a body that others touch. Material, layer and trigger may be changed at any time and count from the next
/// step on; for another form or place take it off its body and add it again.
struct Solid {
    Engine::Form Form;
    Vector3 Position; ///< of its middle, in the body's space
    Quaternion Rotation;
    std::shared_ptr<PhysicsMaterial> Material; ///< none: an ordinary surface
    int Layer = 0;
    bool IsTrigger = false; ///< notices what enters it, and stops nothing
    Collider* Source = nullptr; ///< that it stands for, in a scene
};

} // namespace Engine
