#pragma once

#include <memory>
#include <optional>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/Scene.h"

namespace Engine {

class BehaviourRegistry;
class Collider;
class RigidBody;

struct RayHit {
    Engine::Collider* Collider;
    Vector3 Point;
    Vector3 Normal; ///< of the surface
    float Distance; ///< along the ray; for a sphere, that its middle goes
};

/// The bodies that can meet each other: those of all ordinary scenes together, or those of one scene that was loaded with
/// physics of its own.
class PhysicsScene final : public SceneExtension, public Object {
public:
    /// That of all ordinary scenes. It moves with the frames.
    static PhysicsScene& Shared();
    static PhysicsScene& Of(const Scene& scene);

    PhysicsScene();
    ~PhysicsScene() override;

    Vector3 Gravity() const;
    void SetGravity(Vector3 gravity);

    /// By hand, with any length, for a scene with physics of its own. Contacts are told before it returns.
    void Step(float seconds);

    /// The nearest collider that the ray meets, triggers included.
    std::optional<RayHit> Raycast(const Ray& ray, float distance, uint32_t layers = ALL_LAYERS);
    /// The nearest one in the way of a sphere. What it touches at the start does not count.
    std::optional<RayHit> SphereCast(const Ray& ray, float radius, float distance, uint32_t layers = ALL_LAYERS);

private:
    friend class Collider;
    friend class RigidBody;

    std::unique_ptr<Simulation> _simulation;
};

/// Colliders, bodies and materials, for data files.
void RegisterPhysics(BehaviourRegistry& classes);

} // namespace Engine
