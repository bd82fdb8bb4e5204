#include "lane/PhysicHelper.h"

namespace Gameplay {

Engine::RigidBody* PhysicHelper::ResetRigidbody(Engine::RigidBody* body)
{
    if (!body)
        return nullptr;
    Engine::SceneObject& object = *body->Owner();
    const float mass = body->Mass();
    const bool useGravity = body->UsesGravity();
    const float drag = body->Drag();
    const float angularDrag = body->AngularDrag();
    const Engine::Vector3 centerOfMass = body->CenterOfMass();
    const Engine::Vector3 inertiaTensor = body->InertiaTensor();
    const Engine::CollisionDetection detection = body->Detection();
    body->DestroyNow();

    auto& fresh = object.AddBehaviour<Engine::RigidBody>();
    fresh.SetMass(mass);
    fresh.SetUseGravity(useGravity);
    fresh.SetDrag(drag);
    fresh.SetAngularDrag(angularDrag);
    fresh.SetDetection(detection);
    fresh.SetMaxDepenetrationVelocity(UNLIMITED_VELOCITY);
    fresh.SetMaxAngularVelocity(UNLIMITED_VELOCITY);
    fresh.SetCenterOfMass(centerOfMass);
    fresh.SetInertiaTensor(inertiaTensor);
    return &fresh;
}

} // namespace Gameplay
