#include "lane/Pin.h"

#include <array>

#include "engine/motion/ObjectTweens.h"
#include "foundation/utilities/MathExtensions.h"
#include "lane/PhysicHelper.h"
#include "match_rules/MatchModuleHelper.h"

namespace Gameplay {

using MathExtensions::MathExtensionMethods;
using namespace Shared::Messages::MatchModuleHelper;

namespace {

constexpr float RESTING_SPEED_SQR = 0.1f;
/// A pin that is awake rests only when its up direction points down the lane by this share.
constexpr float RESTING_UP_Z = 0.98f;

} // namespace

bool Pin::IsUp() const
{
    if (IsSleeping())
        return false;
    return IsPinUp(MathExtensionMethods::ToFloatArray(Owner()->Position()),
                   MathExtensionMethods::ToFloatArray(Owner()->Rotation().Euler()));
}

bool Pin::HasFallen() const { return IsSleeping() || Owner()->Position().y < 0.0f || HasPinFallen(Owner()->Up().y); }

bool Pin::IsMoving() const
{
    if (IsSleeping() || _body->IsSleeping() || _body->WorldCenterOfMass().y <= 0.0f)
        return false;
    return _body->Velocity().SqrLength() >= RESTING_SPEED_SQR || Owner()->Up().z < RESTING_UP_Z;
}

bool Pin::IsInPlay() const
{
    return IsMoving() && IsPinInPlay(Owner()->Up().y, _body->Velocity().Length(), _body->AngularVelocity().Length());
}

void Pin::ResetToPosition(Engine::Vector3 position, Engine::Quaternion rotation)
{
    Owner()->SetActive(true);
    _body = PhysicHelper::ResetRigidbody(_body.Get());
    // The pin is switched off while it is moved, so that nobody on the way feels it.
    Owner()->SetActive(false);
    _body->SetVelocity(Engine::Vector3::ZERO);
    _body->SetAngularVelocity(Engine::Vector3::ZERO);
    _body->SetCenterOfMass(_centerOfMass);
    _body->SetInertiaTensor(_inertiaTensor);
    _body->SetInertiaTensorRotation({});
    Owner()->SetRotation(rotation);
    Owner()->SetLocalPosition(position);
    if (_change)
        _change->Kill();
    _renderer->Owner()->SetLocalPosition({});
    _renderer->Owner()->SetLocalScale(Engine::Vector3::ONE);
    SwitchKinematic(false);
    SwitchTrigger(false);
    Owner()->SetActive(true);
}

void Pin::ShowComingFrom(Engine::Vector3 place)
{
    constexpr float SECONDS = 0.6f;
    Engine::SceneObject& look = *_renderer->Owner();
    look.SetPosition(place);
    _change = LocalMoveTo(look, Engine::Vector3::ZERO, SECONDS);
    _change->SetEase(Engine::Ease::OutCubic).SetOwner(look);
}

void Pin::ShowSweptAway()
{
    constexpr float SECONDS = 0.3f;
    Engine::SceneObject& look = *_renderer->Owner();
    _change = ScaleTo(look, 0.0f, SECONDS);
    _change->SetEase(Engine::Ease::InCubic).SetOwner(look);
}

void Pin::SetMassFactor(float factor)
{
    const float mass = Mass() / _massFactor;
    _massFactor = factor;
    SetMass(mass);
}

void Pin::SwitchTrigger(bool isTrigger)
{
    for (const auto& collider : _colliders)
        collider->SetTrigger(isTrigger);
}

Replayer::ReplayObject Pin::ToReplayObject(Replayer::ReplayObjectType type) const
{
    return {type, *Owner(), *_body->Owner()};
}

} // namespace Gameplay
