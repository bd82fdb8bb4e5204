#include "engine/physics/Body.h"

#include <algorithm>

#include <BulletCollision/CollisionShapes/btCompoundShape.h>

#include "engine/physics/BodyState.h"
#include "engine/physics/Simulation.h"

namespace Engine {

namespace {

/// Gives the volume of a solid, which is its share in the body's mass: all solids are equally dense.
float VolumeOf(const btCollisionShape& shape)
{
    btVector3 min, max;
    shape.getAabb(btTransform::getIdentity(), min, max);
    const btVector3 size = max - min;
    const float box = size.x() * size.y() * size.z();
    switch (shape.getShapeType()) {
    case BOX_SHAPE_PROXYTYPE:
        return box;
    case CYLINDER_SHAPE_PROXYTYPE:
    case CAPSULE_SHAPE_PROXYTYPE:
        return box * SIMD_PI / 4.0f;
    default:
        return box * SIMD_PI / 6.0f;
    }
}

} // namespace

Body::Body(Kind kind)
    : _kind(kind)
    , _state(std::make_unique<BodyState>())
{
    _state->Rigid.setUserPointer(this);
    _state->MassIsStale = true;
}

Body::~Body()
{
    if (_state->Home)
        _state->Home->Remove(*this);
}

void Body::Add(Solid& solid)
{
    if (!solid.Form.Get())
        return;
    _state->Parts.push_back(std::make_unique<Part>(Part{.Source = &solid, .Whole = this, .Rigid = &_state->Rigid}));
    _state->MassIsStale = true;
    WakeUp();
    if (_state->Home)
        _state->Home->OnPartsChanged();
}

void Body::Remove(Solid& solid)
{
    const auto part = std::ranges::find(_state->Parts, &solid, [](const auto& part) { return part->Source; });
    if (part == _state->Parts.end())
        return;
    const std::unique_ptr<Part> removed = std::move(*part);
    _state->Parts.erase(part);
    _state->MassIsStale = true;
    if (_state->Home)
        _state->Home->OnPartRemoved(*removed);
}

void Body::Place(Vector3 position, Quaternion rotation)
{
    _position = position;
    _rotation = rotation;
    UpdateMass();
    UpdatePlace();
    WakeUp();
    if (_state->Home)
        _state->Home->OnPlaced(*this);
}

void Body::MoveTo(Vector3 position, Quaternion rotation)
{
    _state->HasTarget = true;
    _state->TargetPosition = position;
    _state->TargetRotation = rotation;
    WakeUp();
}

Vector3 Body::Velocity() const { return FromBullet(_state->Rigid.getLinearVelocity()); }

Vector3 Body::AngularVelocity() const { return FromBullet(_state->Rigid.getAngularVelocity()); }

void Body::SetVelocity(Vector3 velocity)
{
    if (!IsDynamic())
        return;
    _state->Rigid.setLinearVelocity(ToBullet(velocity));
    if (velocity.SqrLength() > 0.0f)
        WakeUp();
}

void Body::SetAngularVelocity(Vector3 velocity)
{
    if (!IsDynamic())
        return;
    _state->Rigid.setAngularVelocity(ToBullet(velocity));
    if (velocity.SqrLength() > 0.0f)
        WakeUp();
}

void Body::AddForce(Vector3 force, ForceMode mode)
{
    if (!IsDynamic())
        return;
    btRigidBody& rigid = _state->Rigid;
    switch (mode) {
    case ForceMode::Force:
        rigid.applyCentralForce(ToBullet(force));
        break;
    case ForceMode::Acceleration:
        rigid.applyCentralForce(ToBullet(force * _mass));
        break;
    case ForceMode::Impulse:
        force = force / _mass;
        [[fallthrough]];
    case ForceMode::VelocityChange:
        rigid.setLinearVelocity(rigid.getLinearVelocity() + ToBullet(force));
        break;
    }
    WakeUp();
}

void Body::AddTorque(Vector3 torque, ForceMode mode)
{
    if (!IsDynamic())
        return;
    UpdateMass();
    btRigidBody& rigid = _state->Rigid;
    btVector3 change = ToBullet(torque);
    switch (mode) {
    case ForceMode::Force:
        rigid.applyTorque(change);
        break;
    case ForceMode::Acceleration:
        rigid.applyTorque(rigid.getInvInertiaTensorWorld().inverse() * change);
        break;
    case ForceMode::Impulse:
        change = rigid.getInvInertiaTensorWorld() * change;
        [[fallthrough]];
    case ForceMode::VelocityChange:
        rigid.setAngularVelocity(rigid.getAngularVelocity() + change);
        break;
    }
    WakeUp();
}

bool Body::IsSleeping() const { return !_state->Awake; }

void Body::WakeUp()
{
    _state->Awake = true;
    _state->QuietSeconds = 0.0f;
}

void Body::SetKinematic(bool kinematic)
{
    if (kinematic == _isKinematic)
        return;
    _isKinematic = kinematic;
    btRigidBody& rigid = _state->Rigid;
    rigid.setLinearVelocity(btVector3(0.0f, 0.0f, 0.0f));
    rigid.setAngularVelocity(btVector3(0.0f, 0.0f, 0.0f));
    rigid.clearForces();
    _state->HasTarget = false;
    _state->MassIsStale = true;
    WakeUp();
}

void Body::SetMass(float mass)
{
    _mass = std::max(mass, 1e-6f);
    _state->MassIsStale = true;
}

Vector3 Body::CenterOfMass() const
{
    UpdateMass();
    return FromBullet(_state->MassFrame.getOrigin());
}

void Body::SetCenterOfMass(Vector3 center)
{
    UpdateMass();
    _state->MassFrame.setOrigin(ToBullet(center));
    _state->HasOwnCenter = true;
    _state->MassIsStale = true;
}

Vector3 Body::InertiaTensor() const
{
    UpdateMass();
    return FromBullet(_state->Tensor);
}

void Body::SetInertiaTensor(Vector3 tensor)
{
    UpdateMass();
    _state->Tensor = ToBullet(tensor);
    _state->HasOwnTensor = true;
    _state->MassIsStale = true;
}

void Body::SetInertiaTensorRotation(Quaternion rotation)
{
    UpdateMass();
    _state->MassFrame.setRotation(ToBullet(rotation));
    _state->HasOwnTensor = true;
    _state->MassIsStale = true;
}

void Body::CopyMassFrameFrom(const Body& other)
{
    _state->MassFrame = other._state->MassFrame;
    _state->Tensor = other._state->Tensor;
    _state->HasOwnCenter = other._state->HasOwnCenter;
    _state->HasOwnTensor = other._state->HasOwnTensor;
    _state->MassIsStale = true;
}

void Body::SetUseGravity(bool use)
{
    _useGravity = use;
    WakeUp();
}

void Body::UpdateMass() const
{
    BodyState& state = *_state;
    if (!state.MassIsStale)
        return;
    state.MassIsStale = false;

    if (!IsGround() && !(state.HasOwnCenter && state.HasOwnTensor)) {
        btCompoundShape solids(/*enableDynamicAabbTree=*/false);
        std::vector<float> masses;
        float volume = 0.0f;
        for (const auto& part : state.Parts)
            if (!part->Source->IsTrigger && part->Source->Form.Get()->isConvex()) {
                solids.addChildShape(ToBullet(part->Source->Position, part->Source->Rotation),
                                     part->Source->Form.Get());
                masses.push_back(VolumeOf(*part->Source->Form.Get()));
                volume += masses.back();
            }
        if (volume > 0.0f) {
            for (float& mass : masses)
                mass *= _mass / volume;
            btTransform frame;
            btVector3 tensor;
            solids.calculatePrincipalAxisTransform(masses.data(), frame, tensor);
            if (!state.HasOwnCenter)
                state.MassFrame.setOrigin(frame.getOrigin());
            if (!state.HasOwnTensor) {
                state.MassFrame.setBasis(frame.getBasis());
                state.Tensor = tensor;
            }
        }
    }

    btRigidBody& rigid = state.Rigid;
    const int flags = rigid.getCollisionFlags() & ~btCollisionObject::CF_KINEMATIC_OBJECT;
    rigid.setCollisionFlags(_isKinematic ? flags | btCollisionObject::CF_KINEMATIC_OBJECT : flags);
    rigid.setMassProps(IsDynamic() ? _mass : 0.0f, state.Tensor);

    const btTransform fromBody = state.MassFrame.inverse();
    for (const auto& part : state.Parts)
        part->OnBody = fromBody * ToBullet(part->Source->Position, part->Source->Rotation);
    const_cast<Body*>(this)->UpdatePlace();
}

void Body::UpdatePlace()
{
    BodyState& state = *_state;
    state.Rigid.setWorldTransform(ToBullet(_position, _rotation) * state.MassFrame);
    state.Rigid.updateInertiaTensor();
    state.BoxIsStale = true;
}

} // namespace Engine
