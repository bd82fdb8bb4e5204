/*
 * Gathers the parts of a match scene in one behaviour, so that code which has this object can
 * reach the ball, the pins, the cameras, the controls and the animations from it. It has no logic
 * of its own.
 */
#pragma once

#include "engine/picture/BaseCamera.h"
#include "physics/CameraFollow.h"
#include "physics/IngameFXManager.h"
#include "physics/TrackFriction.h"
#include "physics/control/SlingshotObject.h"
#include "physics/prediction/TrajectoryPredictorManager.h"
#include "physics/scene/BallFollow.h"
#include "physics/scene/GameAnimationsStateController.h"
#include "physics/scene/PindeckGlowBlink.h"
#include "physics/scene/UnitAnimator.h"

namespace Gameplay {

/// Everything that a match needs of its scene.
class ObjectHolder final : public Engine::Behaviour {
public:
    // Members that share a name with their type need the `Gameplay::` in front, since the bare
    // name means the member inside this class.
    Engine::Ref<Gameplay::Ball> Ball;
    Engine::Ref<Gameplay::PinHolder> PinHolder;
    // Shared, so a change to it reaches whatever else holds the same material.
    std::shared_ptr<Engine::PhysicsMaterial> PinTopMaterial; ///< experiments change how it bounces
    Engine::Ref<TrajectoryPredictorManager> TrajectoryPredictionManager;
    Engine::Ref<Gameplay::TrackFriction> TrackFriction;
    Engine::Ref<Gameplay::SlingshotObject> SlingshotObject;
    Engine::Ref<Engine::BaseCamera> InGameCamera;
    Engine::Ref<Engine::BaseCamera> UICamera;
    Engine::Ref<CameraFollowController> FollowController;
    Engine::Ref<Gameplay::IngameFXManager> IngameFXManager;
    Engine::Ref<GameAnimationsStateController> GameAnimationController;
    Engine::Ref<Gameplay::UnitAnimator> UnitAnimator;
    Engine::Ref<Gameplay::BallFollow> BallFollow;
    Engine::Ref<Gameplay::PindeckGlowBlink> PindeckGlowBlink; ///< of the room; set when the match begins

    Engine::Ref<Engine::SceneObject> Crowd; ///< the room's spectators; null where nobody looks on

    // PindeckGlowBlink and Crowd are not in this list. Both belong to the room and not to this
    // scene, so code has to set them.
    FIELDS(FIELD(Ball), FIELD(PinHolder), FIELD(PinTopMaterial), FIELD(TrajectoryPredictionManager),
           FIELD(TrackFriction), FIELD(SlingshotObject), FIELD(InGameCamera), FIELD(UICamera), FIELD(FollowController),
           FIELD(IngameFXManager), FIELD(GameAnimationController), FIELD(UnitAnimator), FIELD(BallFollow))
};

} // namespace Gameplay
