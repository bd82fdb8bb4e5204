#pragma once

#include "engine/picture/BaseCamera.h"
#include "lane/CameraFollow.h"
#include "lane/IngameFXManager.h"
#include "lane/TrackFriction.h"
#include "lane/control/SlingshotObject.h"
#include "lane/prediction/TrajectoryPredictorManager.h"
#include "lane/scene/BallFollow.h"
#include "lane/scene/GameAnimationsStateController.h"
#include "lane/scene/PindeckGlowBlink.h"
#include "lane/scene/UnitAnimator.h"

namespace Gameplay {

/// The parts of the scene that a match needs.
class ObjectHolder final : public Engine::Behaviour {
public:
    Engine::Ref<Gameplay::Ball> Ball;
    Engine::Ref<Gameplay::PinHolder> PinHolder;
    std::shared_ptr<Engine::PhysicsMaterial> PinTopMaterial; ///< Experiments change how this material bounces.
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
    Engine::Ref<Engine::SceneObject> PinMark; ///< The mark of a pin that is to be hit. Only lessons show it.
    /// The glow belongs to the room, and is set when the match begins.
    Engine::Ref<Gameplay::PindeckGlowBlink> PindeckGlowBlink;

    Engine::Ref<Engine::SceneObject> Crowd; ///< The room's spectators, or null where nobody looks on.

    FIELDS(FIELD(Ball), FIELD(PinHolder), FIELD(PinTopMaterial), FIELD(TrajectoryPredictionManager),
           FIELD(TrackFriction), FIELD(SlingshotObject), FIELD(InGameCamera), FIELD(UICamera), FIELD(FollowController),
           FIELD(IngameFXManager), FIELD(GameAnimationController), FIELD(UnitAnimator), FIELD(BallFollow),
           FIELD(PinMark))
};

} // namespace Gameplay
