/*
 * Makes the classes of a match scene known to the engine's registry, all in one call. Classes of
 * assets go through AddAssets and the others through Add, grouped by their part in the match: ball
 * and pins, aiming and throwing, then what is seen around them.
 */
#include "physics/RegisterMatchScene.h"

#include "engine/scene/BehaviourRegistry.h"
#include "physics/ObjectHolder.h"
#include "physics/control/SlingshotModule.h"
#include "physics/control/TapJoystick.h"
#include "physics/scene/CustomImageEffects.h"
#include "physics/scene/FastMobileBloom.h"
#include "physics/scene/LightMoving.h"
#include "physics/scene/SceneEffects.h"
#include "physics/scene/SimplifiedPlanarReflection.h"
#include "physics/scene/crowdController.h"

void RegisterMatchScene(Engine::BehaviourRegistry& classes)
{
    using namespace Gameplay;
    // The classes are template arguments, so one that is renamed or removed stops the build here
    // instead of failing while the game runs. A class that is added to the scene needs its own
    // entry.
    classes.Add<Ball, BallRender, BallRenderRotator, BallSoundHolder, BallTrail, BallVisualBehaviour, IngameFXManager,
                ObjectHolder, Pin, PinHolder, TrackFriction>();
    classes.Add<BallReleaseControl, BCAimControl, DefaultAimControl, ReleaseBar, SlingshotAimArrow, SlingshotAimFlow,
                SlingshotControlHolder, SlingshotHelpHand, SlingshotModule, SlingshotObject, SlingshotThrowResult,
                TouchControl, TrajectoryPhysicPredictor, TrajectoryPredictionRenderer, TrajectoryPredictorManager>();
    // No screen has one yet
    classes.Add<GestureController, JoystickCancelZone, TapJoystick>();
    // JoystickConfig is registered as an asset, apart from the joystick classes above.
    classes.AddAssets<JoystickConfig>();
    // What is seen of the match beside them
    classes.Add<AnimationNotifier, BallFollow, CameraFollowController, CharacterRoot, crowdController,
                GameAnimationsStateController, GameIntroCameraVariants, PindeckGlowBlink, UnitAnimator>();
    classes.Add<CustomImageEffects, FastMobileBloom, FastMobileBloomEnabler, GameObjectActivator, HitBlink, LightMoving,
                ReferencedFrom, ReflectionCameraTexturePosition, SimplifiedPlanarReflection, SlowdownManager>();
    classes.AddAssets<BaseFollow, PlayerTurnFollow, OpponentTurnFollow, TestFollow>();
}
