/*
 * Tells a registry which classes make up a match scene, group by group: behaviours go in through
 * `Add`, and the classes that are assets through `AddAssets`. It keeps no state and writes to
 * nothing but the registry that the caller passes in. A class has to be in one of these lists
 * before data that names it is loaded.
 */
#include "lane/RegisterMatchScene.h"

#include "engine/scene/BehaviourRegistry.h"
#include "lane/ObjectHolder.h"
#include "lane/control/PadWheel.h"
#include "lane/control/SlingshotModule.h"
#include "lane/scene/CustomImageEffects.h"
#include "lane/scene/FastMobileBloom.h"
#include "lane/scene/SimplifiedPlanarReflection.h"
#include "lane/scene/StaysUpright.h"
#include "lane/scene/crowdController.h"
#include "lane/unused/LightMoving.h"
#include "lane/unused/SceneEffects.h"
#include "lane/unused/TapJoystick.h"

void RegisterMatchScene(Engine::BehaviourRegistry& classes)
{
    using namespace Gameplay;
    // ThrowLane looks up Ball, PinHolder and TrackFriction on instances of templates, so it
    // depends on this group.
    classes.Add<Ball, BallRender, BallRenderRotator, BallSoundHolder, BallTrail, BallVisualBehaviour, IngameFXManager,
                ObjectHolder, Pin, PinHolder, TrackFriction>();
    // BaseAimControl is not in the list: DefaultAimControl and BCAimControl take its fields in
    // through `FIELDS_OF`.
    classes.Add<BallReleaseControl, BCAimControl, DefaultAimControl, PadWheel, ReleaseBar, SlingshotAimArrow,
                SlingshotAimFlow, SlingshotControlHolder, SlingshotHelpHand, SlingshotModule, SlingshotObject,
                SlingshotPullFeel, SlingshotThrowResult, TouchControl, TrajectoryPhysicPredictor,
                TrajectoryPredictionRenderer, TrajectoryPredictorManager>();
    // No screen has a joystick yet.
    classes.Add<GestureController, JoystickCancelZone, TapJoystick>();
    classes.AddAssets<JoystickConfig>();
    // These behaviours are what is seen of the match beside ball, pins and slingshot.
    classes.Add<AnimationNotifier, BallFollow, CameraFollowController, CharacterRoot, crowdController,
                GameAnimationsStateController, GameIntroCameraVariants, PindeckGlowBlink, UnitAnimator>();
    classes.Add<CustomImageEffects, FastMobileBloom, FastMobileBloomEnabler, GameObjectActivator, HitBlink, LightMoving,
                ReferencedFrom, ReflectionCameraTexturePosition, SimplifiedPlanarReflection, SlowdownManager,
                StaysUpright>();
    classes.AddAssets<BaseFollow, PlayerTurnFollow, OpponentTurnFollow, TestFollow>();
}
