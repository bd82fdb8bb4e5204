#include "engine/physics/RegisterPhysics.h"

#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/BehaviourRegistry.h"

namespace Engine {

void RegisterPhysics(BehaviourRegistry& classes)
{
    classes.Add<RigidBody, BoxCollider, SphereCollider, CapsuleCollider, CylinderCollider, MeshCollider>();
    classes.AddAssets<PhysicsMaterial>();
}

} // namespace Engine
