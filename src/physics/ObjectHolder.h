#pragma once

#include "engine/ui/BaseCamera.h"
#include "physics/GameAnimationsStateController.h"
#include "physics/IngameFXManager.h"
#include "physics/PindeckGlowBlink.h"
#include "physics/TrackFriction.h"
#include "physics/TrajectoryPredictorManager.h"
#include "physics/UnitAnimator.h"

namespace Gameplay {

/// Everything that a match needs of its scene.
class ObjectHolder final : public Engine::Behaviour {
public:
    Engine::Ref<Gameplay::Ball> Ball;
    Engine::Ref<Gameplay::PinHolder> PinHolder;
    Engine::Ref<TrajectoryPredictorManager> TrajectoryPredictionManager;
    Engine::Ref<Gameplay::TrackFriction> TrackFriction;
    Engine::Ref<Engine::SceneObject> SlingshotObject;
    Engine::Ref<Engine::BaseCamera> InGameCamera;
    Engine::Ref<Engine::BaseCamera> UICamera;
    Engine::Ref<Gameplay::IngameFXManager> IngameFXManager;
    Engine::Ref<GameAnimationsStateController> GameAnimationController;
    Engine::Ref<Gameplay::UnitAnimator> UnitAnimator;
    Engine::Ref<Gameplay::BallFollow> BallFollow;
    Engine::Ref<Gameplay::PindeckGlowBlink> PindeckGlowBlink; ///< of the room; set when the match begins

    FIELDS(FIELD(Ball), FIELD(PinHolder), FIELD(TrajectoryPredictionManager), FIELD(TrackFriction),
           FIELD(SlingshotObject), FIELD(InGameCamera), FIELD(UICamera), FIELD(IngameFXManager),
           FIELD(GameAnimationController), FIELD(UnitAnimator), FIELD(BallFollow))
};

} // namespace Gameplay
