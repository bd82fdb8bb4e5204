#pragma once

#include "core/services/Forward.h"
#include "engine/base/Action.h"
#include "engine/scene/Fields.h"
#include "physics/TrackFriction.h"

namespace UISystem {
class BallSelectModule;
}

namespace Gameplay {

class ExtraEffectHelper;
class ISlingshot;

/// Where the ball would roll: it shows no line.
class TrajectoryPhysicPredictor final : public Engine::Object {
public:
    Engine::Ref<TrackFriction> trackFriction;

    void SetTargetObject(Engine::SceneObject& /*target*/) {}
    void SetPlayerData(Client::IPlayerData& /*playerData*/) {}
    void SetSlingshotModule(ISlingshot& /*slingshot*/) {}
    void SetBallSelectModule(UISystem::BallSelectModule& /*ballSelectModule*/) {}
    void SetExtraEffectHelper(ExtraEffectHelper& /*extraEffectHelper*/) {}
    void SwitchBorders(bool /*borders*/) {}
};

class TrajectoryPredictorManager final : public Engine::Behaviour {
public:
    TrajectoryPhysicPredictor trajectoryPredictor;

    /// Calls back when the scene to predict in is there. It has none, and calls back at once.
    void LoadPhysics(const Engine::Action<>& onloaded) { onloaded(); }

    FIELDS()
};

} // namespace Gameplay
