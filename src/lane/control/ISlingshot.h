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
    None, ///< the ball rests
    Ready, ///< a finger is on it, and has not moved yet
    Move, ///< it is slid sideways
    ReadyToAim, ///< it is pulled back, not far enough to aim
    Aim, ///< the aim swings
    Swing, ///< let go, it flies back through the slingshot
    Toss, ///< on the short arc before the launch
};

/// How near to straight the aim was at the release.
enum class SlingshotThrowStatus : int32_t { Good, Nice, Perfect };

/// With what the player aims and throws. Directions are those of the lane, angles degrees.
class ISlingshot : public Engine::Behaviour,
                   public Replayer::IReplayCommandSender,
                   public Replayer::IReplayCommandReceiver {
public:
    /// Along the lane; as long as the throw is strong.
    Engine::Event<Engine::Vector3> OnBallThrow;
    Engine::Event<float> OnAimDirectionChanged;
    Engine::Event<> OnAnyControlTouchStarted;
    Engine::Event<> OnAllControlTouchEnded;
    Engine::Event<> OnAimEnded;

    virtual const IReadOnlyBindType<SlingshotMode>& Mode() const = 0;
    virtual const IReadOnlyBindType<SlingshotThrowStatus>& ThrowStatus() const = 0;
    /// The power: 0 to 1, above that overpower.
    virtual const IReadOnlyBindType<float>& SpeedProgress() const = 0;
    virtual Engine::Vector3 ThrowForce() const = 0;
    virtual Engine::Vector3 AimDirection() const = 0;
    /// Of the ball in the last frame before the launch, in metres a second.
    virtual float AnimatedThrowSpeed() const = 0;

    /// On for each throw, and off after it.
    virtual void SwitchState(bool isEnabled) = 0;
    virtual void SwitchControl(Shared::Messages::ControlType type) = 0;
    virtual void SwitchBallSetupControlsForPlayerTurn(bool isPlayerTurn) = 0;
    virtual void SwitchHelpHand(bool enabled) = 0;
    virtual void SwitchSpinControl(bool enabled) = 0;
    virtual void SwitchForBorders(bool isBordersActive) = 0;

    // --- What a match gives it

    Engine::Ref<Engine::BaseCamera> CheckCamera; ///< through which the player sees the lane
    Engine::Ref<Engine::BaseCamera> UICamera; ///< of its own canvas; none on the screen itself
    Engine::Ref<Gameplay::UnitAnimator> UnitAnimator;
    Engine::Ref<Gameplay::ExtraEffectHelper> ExtraEffectHelper;
    float AccuracyMultiplier = 1.0f; ///< of the room; both make the aim swing faster
    float PlayerAccuracyMultiplier = 1.0f; ///< of the player's gear

    virtual void SetSlingshotRoot(SlingshotObject* slingshotRoot) = 0;
    virtual void SetBall(Gameplay::Ball* ball) = 0;
    virtual void SetPlayerData(Client::IPlayerData* playerData) = 0;
    virtual void SetBallSelectModule(IBallChoice* ballSelectModule) = 0;
    virtual void SetCameraController(GameAnimationsStateController* cameraController) = 0;
    virtual void SetBallFollow(Gameplay::BallFollow* ballFollow) = 0;
};

/// What only the tutorial does to it: guided throws switch parts of it off.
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
