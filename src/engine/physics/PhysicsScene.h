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
    Vector3 Normal; ///< The normal of the surface.
    float Distance; ///< The distance along the ray. For a sphere it is the way of its middle.
};

/// The bodies that can meet each other: those of all ordinary scenes together, or those of a scene that was loaded with
/// physics of its own.
class PhysicsScene final : public SceneExtension, public Object {
public:
    /// Gives the physics of all ordinary scenes, which each frame moves on.
    static PhysicsScene& Shared();
    static PhysicsScene& Of(Scene& scene);

    ~PhysicsScene() override;

    Vector3 Gravity() const { return _simulation->Gravity; }

    /// Gives the table of layers, which all scenes of the world share.
    MeetingLayers& Layers() { return *_layers; }

    /// Moves a scene with physics of its own on by any time. Contacts are told before it returns.
    void Step(float seconds);

    /// Shows an object between its last two steps, as frames fall between steps. An object that steps or
    /// `OnFixedUpdate` move is then seen where it is at that moment, from the last step of a frame to the frame's end.
    /// Steps know nothing of it. Bodies are shown so by themselves. An object above others must be given before them.
    void ShowBetweenSteps(SceneObject& object, uint32_t* placementVersion = nullptr);
    void ShowAsStepped(SceneObject& object);

    /// Gives the nearest collider that the ray meets, triggers included.
    std::optional<RayHit> Raycast(const Ray& ray, float distance, uint32_t layers = ALL_LAYERS);
    /// Gives the nearest collider in the way of a sphere. Colliders that it touches at the start do not count.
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
    std::vector<Collider*> _grounds; ///< The colliders that belong to no body.
    std::vector<SeenBetweenSteps> _seen;
};

} // namespace Engine
