#pragma once

#include "engine/motion/Tween.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Fields.h"
#include "engine/view/Renderer.h"
#include "match_rules/replayer/ReplayObjectProvider.h"

namespace Gameplay {

/// One pin of the rack; its object's origin is the middle of its foot. Metres, kilograms, degrees.
class Pin final : public Engine::Behaviour {
public:
    /// Answers whether the pin is on the lane and leans less than 5 degrees to any side.
    bool IsUp() const;
    /// Answers whether the pin has fallen for good. A pin that only sways may stand again.
    bool HasFallen() const;
    /// Answers whether the pin is not at rest yet. A pin that fell off the lane counts as resting.
    bool IsMoving() const;
    /// Answers whether the pin may still fall, or knock over another one. A fallen pin that only creeps does neither.
    bool IsInPlay() const;

    /// Puts the pin on its spot, relative to the holder, with a new rigid body. References to the old body end here.
    void ResetToPosition(Engine::Vector3 position, Engine::Quaternion rotation = {});
    /// Is seen to come from there to where it stands already.
    void ShowComingFrom(Engine::Vector3 place);
    void ShowLetDown() { ShowComingFrom(Owner()->Position() + Engine::Vector3::UP * 0.9f); }
    /// Is no longer seen, until the next reset.
    void ShowSweptAway();
    /// Puts the pin away: it is neither seen nor touched, and does not stand.
    void Sleep() { Owner()->SetActive(false); }
    bool IsSleeping() const { return !Owner()->IsActiveSelf(); }

    void SwitchKinematic(bool isKinematic) { _body->SetKinematic(isKinematic); }
    /// Other objects go through a pin that is a trigger.
    void SwitchTrigger(bool isTrigger);
    /// Pushes the pin during the next step, in m/s² whatever its mass.
    void TossPin(Engine::Vector3 tossForce) { _body->AddForce(tossForce, Engine::ForceMode::Acceleration); }

    float Mass() const { return _body->Mass(); }
    void SetMass(float mass) { _body->SetMass(mass * _massFactor); }
    /// Multiplies the mass that the pin has, and each that it is given later.
    void SetMassFactor(float factor);
    Engine::Vector3 CenterOfMass() const { return _body->CenterOfMass(); }
    void SetCenterOfMass(Engine::Vector3 center) { _body->SetCenterOfMass(center); }

    Engine::Renderer& GetRenderer() const { return *_renderer; }
    Replayer::ReplayObject ToReplayObject(Replayer::ReplayObjectType type) const;

private:
    Engine::Ref<Engine::RigidBody> _body; ///< Each reset brings another body.
    Engine::Ref<Engine::Renderer> _renderer; ///< The renderer is on an object of its own.
    Engine::List<Engine::Ref<Engine::Collider>> _colliders;
    std::shared_ptr<Engine::Tween> _change; ///< The latest change of the pin's look.
    float _massFactor = 1.0f;
    Engine::Vector3 _centerOfMass{0.0f, 0.24f, 0.0f};
    Engine::Vector3 _inertiaTensor{0.01393415f, 0.001914853f, 0.01393415f}; ///< kg m²

    FIELDS(FIELD(_body), FIELD(_renderer), FIELD(_colliders), FIELD(_centerOfMass), FIELD(_inertiaTensor))
};

} // namespace Gameplay
