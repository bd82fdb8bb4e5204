#pragma once

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/picture/BaseCamera.h"
#include "engine/scene/Behaviour.h"
#include "foundation/BindType.h"
#include "match_rules/replayer/ReplayCommandProvider.h"
#include "model/ControlType.h"

namespace Gameplay {

class Ball;
class BallFollow;
class ExtraEffectHelper;
class GameAnimationsStateController;
class IBallChoice;
class SlingshotObject;
class UnitAnimator;

enum class SlingshotMode : int32_t {
    None, ///< The ball rests.
    Ready, ///< A finger is on the ball, and has not moved yet.
    Move, ///< The ball is slid sideways.
    ReadyToAim, ///< The ball is pulled back, but not far enough to aim.
    Aim, ///< The aim swings.
    Swing, ///< The ball was let go, and flies back through the slingshot.
    Toss, ///< The ball is on the short arc before the launch.
};

/// Tells how near to straight the aim was at the release.
enum class SlingshotThrowStatus : int32_t { Good, Nice, Perfect };

/// The control with which the player aims and throws. Directions are those of the lane, and angles are in degrees.
class ISlingshot : public Engine::Behaviour,
                   public Replayer::IReplayCommandSender,
                   public Replayer::IReplayCommandReceiver {
public:
    /// Tells the direction of the throw along the lane. The stronger the throw, the longer the vector.
    Engine::Event<Engine::Vector3> OnBallThrow;
    Engine::Event<float> OnAimDirectionChanged;
    Engine::Event<> OnAnyControlTouchStarted;
    Engine::Event<> OnAllControlTouchEnded;
    Engine::Event<> OnAimEnded;

    virtual const IReadOnlyBindType<SlingshotMode>& Mode() const = 0;
    virtual const IReadOnlyBindType<SlingshotThrowStatus>& ThrowStatus() const = 0;
    /// Gives the power: 0 to 1, and above that overpower.
    virtual const IReadOnlyBindType<float>& SpeedProgress() const = 0;
    virtual Engine::Vector3 ThrowForce() const = 0;
    virtual Engine::Vector3 AimDirection() const = 0;
    /// Gives the ball's speed in the last frame before the launch, in metres a second.
    virtual float AnimatedThrowSpeed() const = 0;

    /// Switches the slingshot on for each throw, and off after it.
    virtual void SwitchState(bool isEnabled) = 0;
    virtual void SwitchControl(Shared::Messages::ControlType type) = 0;
    virtual void SwitchBallSetupControlsForPlayerTurn(bool isPlayerTurn) = 0;
    virtual void SwitchHelpHand(bool enabled) = 0;
    virtual void SwitchSpinControl(bool enabled) = 0;
    virtual void SwitchForBorders(bool isBordersActive) = 0;

    // --- What a match gives it

    Engine::Ref<Engine::BaseCamera> CheckCamera; ///< The camera through which the player sees the lane.
    /// The camera of the slingshot's canvas, or null when the canvas lies on the screen itself.
    Engine::Ref<Engine::BaseCamera> UICamera;
    Engine::Ref<Gameplay::UnitAnimator> UnitAnimator;
    Engine::Ref<Gameplay::ExtraEffectHelper> ExtraEffectHelper;
    float AccuracyMultiplier = 1.0f; ///< The room's multiplier. This one and the player's make the aim swing faster.
    float PlayerAccuracyMultiplier = 1.0f; ///< The multiplier of the player's gear.

    virtual void SetSlingshotRoot(SlingshotObject* slingshotRoot) = 0;
    virtual void SetBall(Gameplay::Ball* ball) = 0;
    virtual void SetPlayerData(Client::IPlayerData* playerData) = 0;
    virtual void SetBallSelectModule(IBallChoice* ballSelectModule) = 0;
    virtual void SetCameraController(GameAnimationsStateController* cameraController) = 0;
    virtual void SetBallFollow(Gameplay::BallFollow* ballFollow) = 0;
};

/// The part of the slingshot that only the tutorial uses: guided throws switch parts of it off.
class ITutorialSlingshot {
public:
    virtual void SwitchMoveMode(bool isEnabled) = 0;
    virtual void SwitchAimMode(bool isEnabled) = 0;
    virtual void SwitchAimDeviation(bool isEnabled) = 0;
    virtual void SetSnapAngleMultiplier(float multiplier) = 0;
    virtual void SetAimSpeedMultiplier(float multiplier) = 0;
    virtual void SetDirectionProgress(float progress) = 0;
    virtual void SwitchDirectionControl(bool isEnabled) = 0;
    virtual void SwitchTwistControl(bool isEnabled) = 0;
    virtual void SwitchTwistLogic(bool isEnabled) = 0;
    virtual void SetTwistControlMask(bool isPositive, bool isNegative) = 0;
    virtual void SwitchShowMaxTwistValue(bool shouldShow) = 0;
    virtual void ShowHelpHand(float delay) = 0;
    virtual void SwitchAimHelpHand(bool isEnabled) = 0;
    virtual void SwitchSpinHelpHand(bool isEnabled) = 0;
    virtual void SetCanPlayUnitAnimation(bool canPlay) = 0;

protected:
    ~ITutorialSlingshot() = default;
};

} // namespace Gameplay
