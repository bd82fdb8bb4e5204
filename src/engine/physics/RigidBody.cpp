#include "engine/physics/RigidBody.h"

#include <utility>

#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsScene.h"

namespace Engine {

void RigidBody::OnEnabled()
{
    _physics = &PhysicsScene::Of(Owner()->Scene());
    _placementVersion = Owner()->PlacementVersion();
    Order = Owner()->Id();
    Place(Position(), Rotation());
    _physics->_simulation->Add(*this);
    _physics->ShowBetweenSteps(*Owner(), &_placementVersion);
    for (Collider* collider : Owner()->AllOnDescendants<Collider>())
        collider->FindBody();
}

void RigidBody::OnDisabled()
{
    _physics->ShowAsStepped(*Owner());
    _physics->_simulation->Remove(*this);
    // When the whole object goes, so do its colliders. Otherwise they look for another body.
    if (Owner()->IsActive())
        for (Collider* collider : std::vector(_colliders))
            collider->FindBody();
}

void RigidBody::OnParentChanged()
{
    if (!IsRunning() || _physics == &PhysicsScene::Of(Owner()->Scene()))
        return;
    _physics->ShowAsStepped(*Owner());
    _physics->_simulation->Remove(*this);
    _physics = &PhysicsScene::Of(Owner()->Scene());
    _physics->_simulation->Add(*this);
    _physics->ShowBetweenSteps(*Owner(), &_placementVersion);
}

void RigidBody::OnCopied(const Behaviour& original) { CopyMassFrameFrom(static_cast<const RigidBody&>(original)); }

void RigidBody::FollowObject()
{
    for (Collider* collider : _colliders)
        collider->FollowBody();
    if (std::exchange(_placementVersion, Owner()->PlacementVersion()) != _placementVersion)
        Place(Position(), Rotation());
}

void RigidBody::MoveObject()
{
    Owner()->SetPosition(Body::Position());
    Owner()->SetRotation(Body::Rotation());
    _placementVersion = Owner()->PlacementVersion();
}

} // namespace Engine
