#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/physics/SeenBetweenSteps.h"
#include "engine/physics/Simulation.h"
#include "engine/scene/Scene.h"

namespace Engine {

class Collider;
class IContactListener;
struct Contact;

struct RayHit {
    Engine::Collider* Collider;
    Vector3 Point;
    Vector3 Normal; ///< of the surface
    float Distance; ///< along the ray; for a sphere, that its middle goes
};

/// The bodies that can meet each other: those of all ordinary scenes together, or those of a scene that was loaded with
/// physics of its own.
class PhysicsScene final : public SceneExtension, public Object {
public:
    /// That of all ordinary scenes; each frame moves it on.
    static PhysicsScene& Shared();
    static PhysicsScene& Of(Scene& scene);

    ~PhysicsScene() override;

    Vector3 Gravity() const { return _simulation->Gravity; }

    /// One table for all scenes of the world.
    MeetingLayers& Layers() { return *_layers; }

    /// By hand and by any time, for a scene with physics of its own. Contacts are told before it returns.
    void Step(float seconds);

    /// Frames fall between two steps. What steps move, or behaviours in `OnFixedUpdate`, is seen where it is at that
    /// moment, from the last step of a frame to the frame's end; bodies are among it by themselves. Steps know nothing
    /// of it. Those above come first.
    void ShowBetweenSteps(SceneObject& object, uint32_t* placementVersion = nullptr);
    void ShowAsStepped(SceneObject& object);

    /// The nearest collider that the ray meets, triggers included.
    std::optional<RayHit> Raycast(const Ray& ray, float distance, uint32_t layers = ALL_LAYERS);
    /// The nearest one in the way of a sphere. What it touches at the start does not count.
    std::optional<RayHit> SphereCast(const Ray& ray, float radius, float distance, uint32_t layers = ALL_LAYERS);

private:
    friend class Collider;
    friend class RigidBody;

    explicit PhysicsScene(std::shared_ptr<MeetingLayers> layers);

    void StepFrame();
    void ShowObjects();
    void ReturnObjects();
    void FollowObjects();
    void TellContacts();

    const std::shared_ptr<MeetingLayers> _layers;
    std::unique_ptr<Simulation> _simulation;
    std::vector<Collider*> _grounds; ///< that belong to no body
    std::vector<SeenBetweenSteps> _seen;
};

} // namespace Engine
