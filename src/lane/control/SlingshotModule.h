#pragma once

#include "foundation/ConsoleCommands.h"
#include "foundation/sound/SoundBehaviour.h"
#include "lane/control/SlingshotAim.h"
#include "lane/control/SlingshotHud.h"
#include "lane/control/SlingshotLook.h"
#include "lane/control/SlingshotPullFeel.h"
#include "lane/control/SlingshotThrow.h"
#include "lane/control/SlingshotTouch.h"

namespace Gameplay {

/// The throw in the player's hand: a finger on the ball slides it, pulls it back, waits for the swinging aim and lets
/// go. On a full-screen element of the match's screen. The aim, the touch and what is seen of them know nothing of each
/// other: this leads them from one mode to the next. Metres of the lane, degrees; the ball rests at z = 0 and is pulled
/// to negative z.
class SlingshotModule final : public ISlingshot,
                              public ITutorialSlingshot,
                              public Engine::IPointerDown,
                              public Engine::IDrag,
                              public Engine::IPointerUp,
                              public Engine::IPointerCancel,
                              public Engine::ISizeListener {
public:
    const IReadOnlyBindType<SlingshotMode>& Mode() const override { return _mode; }
    const IReadOnlyBindType<SlingshotThrowStatus>& ThrowStatus() const override { return _throwStatus; }
    const IReadOnlyBindType<float>& SpeedProgress() const override { return _aim.Power(); }
    Engine::Vector3 ThrowForce() const override { return _aim.ThrowForce(); }
    Engine::Vector3 AimDirection() const override { return _aim.Direction(); }
    float AnimatedThrowSpeed() const override { return _throw.Speed(); }

    void SwitchState(bool isEnabled) override { Owner()->SetActive(isEnabled); }
    void SwitchControl(Shared::Messages::ControlType type) override;
    void SwitchBallSetupControlsForPlayerTurn(bool isPlayerTurn) override
    {
        _controlHolder->SetPlayerTurn(isPlayerTurn);
    }
    void SwitchHelpHand(bool enabled) override { _helpHand->Owner()->SetActive(enabled); }
    void SwitchSpinControl(bool enabled) override { _controlHolder->SwitchTwistControl(enabled); }
    void SwitchForBorders(bool isBordersActive) override { _clampXMovePosition = isBordersActive ? 0.405f : 0.48f; }

    void SetSlingshotRoot(SlingshotObject* slingshotRoot) override;
    void SetBall(Gameplay::Ball* ball) override;
    void SetPlayerData(Client::IPlayerData* playerData) override;
    void SetBallSelectModule(IBallChoice* ballSelectModule) override;
    void SetCameraController(GameAnimationsStateController* cameraController) override;
    void SetBallFollow(Gameplay::BallFollow* ballFollow) override;

    void SwitchMoveMode(bool isEnabled) override { _isMoveModeEnabled = isEnabled; }
    void SwitchAimMode(bool isEnabled) override { _isAimModeEnabled = isEnabled; }
    void SwitchAimDeviation(bool isEnabled) override { _isAimDeviationEnabled = isEnabled; }
    void SetSnapAngleMultiplier(float multiplier) override { _aim.SnapAngleMultiplier = multiplier; }
    void SetAimSpeedMultiplier(float multiplier) override { _aimSpeedMultiplier = multiplier; }
    void SetDirectionProgress(float progress) override;
    void SwitchDirectionControl(bool isEnabled) override { _controlHolder->SwitchDirectionControl(isEnabled); }
    void SwitchTwistControl(bool isEnabled) override { _controlHolder->SwitchTwistControl(isEnabled); }
    void SwitchTwistLogic(bool isEnabled) override { _controlHolder->SwitchTwistLogic(isEnabled); }
    void SetTwistControlMask(bool isPositive, bool isNegative) override
    {
        _controlHolder->SetTwistMask(isPositive ? 1.0f : 0.0f, isNegative ? 1.0f : 0.0f);
    }
    void SwitchShowMaxTwistValue(bool shouldShow) override { _controlHolder->ShouldModifyTwistToMax = shouldShow; }
    void ShowHelpHand(float delay) override { _helpHand->StartTimer(delay); }
    void SwitchAimHelpHand(bool isEnabled) override { _objAimHelpHand->SetActive(isEnabled); }
    void SwitchSpinHelpHand(bool isEnabled) override { _objSpinHelpHand->SetActive(isEnabled); }
    void SetCanPlayUnitAnimation(bool canPlay) override { _canPlayUnitAnimation = canPlay; }

    void ApplyCommand(const Replayer::ReplayCommand& command) override;

    void OnPointerDown(Engine::PointerEvent& event) override;
    void OnDrag(Engine::PointerEvent& event) override;
    void OnPointerUp(Engine::PointerEvent& event) override;
    void OnPointerCancel(Engine::PointerEvent& event) override;

    void OnDefault() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnUpdate() override;
    void OnPause(bool paused) override { AbandonTouch(paused); }
    void OnFocus(bool focused) override { AbandonTouch(!focused); }
    void OnSizeChanged() override { PlaceControls(); }

    FIELDS(FIELD(_controlHolder), FIELD(_helpHand), FIELD(_throwResultDisplay), FIELD(_throwSound), FIELD(_pullFeel),
           FIELD(_objAimHelpHand), FIELD(_objSpinHelpHand), FIELD(_clampXMovePosition),
           Engine::FieldAccess::List(_throw, fields))

private:
    // --- Life and pads (SlingshotModule.cpp)

    void SetupSlingshot();
    void Subscribe();
    void AddConsoleCommands();
    void SetupControls();
    void PlaceControls();
    void TryStartHelpTimer();
    void HideHelp();
    bool HasChosenBall() const;
    void HandleTurnTransitionEnded();
    void HandleBallSelected(const Engine::Text& ballId);
    void HandleRollAnimationEnded(bool isRollOut);
    void HandleMaxSpinChanged(const int32_t& maxSpin);
    void HandleAnyControlStarted();
    void HandleAllControlStopped();
    void HandleDirectionProgress(float progress);
    void HandleTwistProgress(float progress);
    void SetDirection(float progress);
    void SetSpin(float progress);

    // --- The pull (SlingshotPull.cpp)

    bool CanTouch() const { return _isTouchEnabled && _isTouchEnabledExternal; }
    void TakeEarlyTouch();
    /// A call or another application came: nobody means to throw now.
    void AbandonTouch(bool isAway);
    bool CanPull() const { return (_isMoveModeEnabled || _isAimModeEnabled) && _ball && _look.HasSlingshot(); }
    void HandleTouchStart(Engine::Vector3 point);
    void HandleTouchMoved(Engine::Vector3 point);
    void HandleTouchEnded();
    void Slide(float way);
    void BeginPull(Engine::Vector3 point);
    void BeginAim();
    void HoldAt(float z);
    void PullTo(float z);
    void FollowFinger(Engine::Vector3 point);
    void PutBallBack();

    // --- The release (SlingshotRelease.cpp)

    PullLine Line() const { return {_look.Place(), _aim.DirectionAngle()}; }
    /// Room, gear, lesson and luck change how the aim swings.
    void ReadEffects();
    void ShowSwing() { _look.ShowSwing(_aim.SwingAngle(), _aim.DirectionAngle(), _aim.SnapAngle()); }
    void UpdateAim();
    void UpdatePower();
    void UpdateBallPosition();
    void ThrowBall();
    void GiveBallToBowler();
    void HideSlingshot();
    void HandleAnimatedThrow();
    void TossAnimatedEnded();

    void Send(Shared::Messages::ReplayCommandType type, Shared::Messages::ReplayCommandState state,
              Engine::List<float> parameters);

    Engine::Ref<SlingshotControlHolder> _controlHolder;
    Engine::Ref<SlingshotHelpHand> _helpHand;
    Engine::Ref<SlingshotThrowResult> _throwResultDisplay;
    Engine::Ref<SoundBehaviour> _throwSound;
    Engine::Ref<SlingshotPullFeel> _pullFeel;
    Engine::Ref<Engine::SceneObject> _objAimHelpHand;
    Engine::Ref<Engine::SceneObject> _objSpinHelpHand;
    float _clampXMovePosition = 0.48f;

    SlingshotAim _aim;
    SlingshotTouch _touch;
    SlingshotLook _look;
    SlingshotThrow _throw;

    Engine::Ref<Gameplay::Ball> _ball;
    Client::IPlayerData* _playerData = nullptr;
    Engine::Ref<IBallChoice> _ballSelectModule;
    Engine::Ref<GameAnimationsStateController> _cameraController;

    bool _isTouchEnabled = false; ///< The camera has arrived, and nothing was thrown yet.
    bool _isTouchEnabledExternal = false; ///< A ball was chosen and has rolled in.
    bool _isMoveModeEnabled = true;
    bool _isAimModeEnabled = true;
    bool _isAimDeviationEnabled = true;
    bool _canPlayUnitAnimation = true;
    float _aimSpeedMultiplier = 1.0f;
    float _controlSens = 3.0f; ///< How much steeper than sideways a pull has to begin.

    BindType<SlingshotMode> _mode;
    BindType<SlingshotThrowStatus> _throwStatus;
    Engine::Vector3 _restingBall; ///< The place where the ball lay when the turn began. The pads stand below it.
    Engine::Vector3 _lastPlanePosition;
    Engine::Vector3 _transformPosition; ///< The place where the ball is held.
    ThrowVisualVariant _throwVisual = ThrowVisualVariant::WithoutAnimation;

    ConsoleCommands _consoleCommands;
    Engine::Subscriptions _subscriptions; ///< These last while the module is active.
    Engine::Subscriptions _ballSubscriptions; ///< These last as long as the module has the ball.
};

} // namespace Gameplay
