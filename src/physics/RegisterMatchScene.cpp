#include "physics/RegisterMatchScene.h"

#include "engine/scene/BehaviourRegistry.h"
#include "physics/ObjectHolder.h"

void RegisterMatchScene(Engine::BehaviourRegistry& classes)
{
    using namespace Gameplay;
    classes.Add<Ball, BallFollow, GameAnimationsStateController, IngameFXManager, ObjectHolder, PindeckGlowBlink,
                PinHolder, TrackFriction, TrajectoryPredictorManager, UnitAnimator>();
}
