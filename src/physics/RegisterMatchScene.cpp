#include "physics/RegisterMatchScene.h"

#include "engine/scene/BehaviourRegistry.h"
#include "physics/ObjectHolder.h"

void RegisterMatchScene(Engine::BehaviourRegistry& classes)
{
    using namespace Gameplay;
    classes.Add<Ball, BallFollow, BallRender, BallRenderRotator, BallSoundHolder, BallTrail, BallVisualBehaviour,
                GameAnimationsStateController, IngameFXManager, ObjectHolder, PindeckGlowBlink, Pin, PinHolder,
                TrackFriction, TrajectoryPredictorManager, UnitAnimator>();
}
