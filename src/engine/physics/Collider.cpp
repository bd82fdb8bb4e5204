#include "engine/physics/Collider.h"

#include <algorithm>
#include <utility>

#include "engine/physics/PhysicsScene.h"
#include "engine/physics/RigidBody.h"

namespace Engine {

Vector3 Collider::ScaleOf(const SceneObject& object)
{
    return object.Parent() ? Scale(object.LocalScale(), ScaleOf(*object.Parent())) : object.LocalScale();
}

Collider::~Collider() = default;

void Collider::SetMaterial(std::shared_ptr<PhysicsMaterial> material)
{
    _material = std::move(material);
    _solid.Material = _material;
}

void Collider::SetTrigger(bool isTrigger)
{
    _isTrigger = isTrigger;
    _solid.IsTrigger = isTrigger;
}

void Collider::SetCenter(Vector3 center)
{
    _center = center;
    Reshape();
}

void Collider::Reshape()
{
    if (!IsRunning())
        return;
    Body& whole = _attachedBody ? *_attachedBody : *_ground;
    whole.Remove(_solid);
    UpdateSolid();
    whole.Add(_solid);
}

void Collider::FindBody()
{
    if (!IsRunning())
        return;
    Detach();
    Attach();
}

void Collider::Attach()
{
    for (const SceneObject* object = Owner(); object && !_attachedBody; object = object->Parent())
        if (RigidBody* const body = object->FindBehaviour<RigidBody>(); body && body->IsRunning())
            _attachedBody = body;
    UpdateSolid();
    if (_attachedBody) {
        _attachedBody->Add(_solid);
        _attachedBody->_colliders.push_back(this);
        return;
    }
    _placementVersion = Owner()->PlacementVersion();
    _ground = std::make_unique<Body>(Body::Kind::Ground);
    _ground->Order = Owner()->Id();
    _ground->Add(_solid);
    _ground->Place(Owner()->Position(), Owner()->Rotation());
    _physics = &PhysicsScene::Of(Owner()->Scene());
    _physics->_simulation->Add(*_ground);
    _physics->_grounds.push_back(this);
}

void Collider::Detach()
{
    if (_attachedBody) {
        _attachedBody->Remove(_solid);
        std::erase(_attachedBody->_colliders, this);
        _attachedBody = nullptr;
    } else {
        std::erase(_physics->_grounds, this);
        _ground.reset();
    }
}

void Collider::UpdateSolid()
{
    const Placement placement = OnWhole();
    _scale = placement.Scale;
    _solid = {
        .Form = MakeForm(placement.Scale),
        .Position = placement.Position,
        .Rotation = placement.Rotation,
        .Material = _material,
        .Layer = Owner()->Layer,
        .IsTrigger = _isTrigger,
        .Source = this,
    };
}

Collider::Placement Collider::OnWhole() const
{
    // The place is put together from the objects' own values. If it were read in the world and taken back, it would be
    // another one in its last bits after each throw.
    Placement placement{_center, {}, ScaleOf(*Owner())};
    const SceneObject* object = Owner();
    for (; _attachedBody && object != _attachedBody->Owner(); object = object->Parent()) {
        const Vector3 scaled = Scale(placement.Position, object->LocalScale());
        placement.Position = object->LocalPosition() + object->LocalRotation() * scaled;
        placement.Rotation = object->LocalRotation() * placement.Rotation;
    }
    placement.Position = Scale(placement.Position, ScaleOf(*object));
    return placement;
}

void Collider::FollowBody()
{
    _solid.Layer = Owner()->Layer;
    if (const Placement now = OnWhole();
        now.Position != _solid.Position || now.Rotation != _solid.Rotation || now.Scale != _scale)
        Reshape();
}

void Collider::FollowObject()
{
    _solid.Layer = Owner()->Layer;
    if (std::exchange(_placementVersion, Owner()->PlacementVersion()) == _placementVersion)
        return;
    if (ScaleOf(*Owner()) != _scale)
        Reshape();
    _ground->Place(Owner()->Position(), Owner()->Rotation());
}

void BoxCollider::SetSize(Vector3 size)
{
    _size = size;
    Reshape();
}

Form BoxCollider::MakeForm(Vector3 scale) const { return Form::Box(Scale(_size, scale)); }

void SphereCollider::SetRadius(float radius)
{
    _radius = radius;
    Reshape();
}

Form SphereCollider::MakeForm(Vector3 scale) const
{
    return Form::Sphere(_radius * std::max({scale.x, scale.y, scale.z}));
}

void CapsuleCollider::SetSize(float radius, float height)
{
    _radius = radius;
    _height = height;
    Reshape();
}

Form CapsuleCollider::MakeForm(Vector3 scale) const
{
    return Form::Capsule(_radius * std::max(scale.x, scale.z), _height * scale.y);
}

void CylinderCollider::SetSize(float radius, float height)
{
    _radius = radius;
    _height = height;
    Reshape();
}

Form CylinderCollider::MakeForm(Vector3 scale) const
{
    return Form::Cylinder(_radius * std::max(scale.x, scale.z), _height * scale.y);
}

Form MeshCollider::MakeForm(Vector3 scale) const
{
    std::vector<Vector3> points = _points.Items();
    for (Vector3& point : points)
        point = Scale(point, scale);
    return _triangles.empty() ? Form::Hull(points) : Form::Mesh(points, _triangles.Items());
}

} // namespace Engine
