#pragma once

#include <deque>
#include <optional>

#include "engine/view/VirtualCamera.h"
#include "foundation/ConsoleCommands.h"
#include "foundation/sound/SoundBehaviour.h"
#include "lane/control/SlingshotHud.h"
#include "lane/control/SlingshotObject.h"
#include "lane/control/SlingshotPullFeel.h"
#include "lane/control/SlingshotThrow.h"

namespace Gameplay {

/// The throw in the player's hand: a finger on the ball slides it, pulls it back, waits for the swinging aim and lets
/// go. On a full-screen element of the match's screen. Metres of the lane, degrees; the ball rests at z = 0 and is
/// pulled to negative z.
class SlingshotModule final : public ISlingshot,
                              public ITutorialSlingshot,
                              public Engine::IPointerDown,
                              public Engine::IDrag,
                              public Engine::IPointerUp,
                              public Engine::IPointerCancel,
                              public Engine::ISizeListener {
public:
    static constexpr int INVALID_POINTER_ID = -100;

    const IReadOnlyBindType<SlingshotMode>& Mode() const override { return _mode; }
    const IReadOnlyBindType<SlingshotThrowStatus>& ThrowStatus() const override { return _throwStatus; }
    const IReadOnlyBindType<float>& SpeedProgress() const override { return _speedProgress; }
    Engine::Vector3 ThrowForce() const override;
    Engine::Vector3 AimDirection() const override;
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
    void SetSnapAngleMultiplier(float multiplier) override { _snapAngleMultiplier = multiplier; }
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
    static constexpr float POUCH_BALL_SCALE = 1.2f;

    /// One point of a drag, to tell a flick by.
    struct TouchInfo {
        Engine::Vector2 Position; ///< pixels
        float Progress = 0.0f; ///< the power then
    };
    /// How far the aim swings to either side, and what its speed is divided by.
    struct AimSwing {
        float Amplitude;
        float Divisor;
    };

    // --- Life (SlingshotModule.cpp)

    void SetupSlingshot();
    void Subscribe();
    void AddConsoleCommands();
    void SetupControls();
    void PlaceControls();
    void TryStartHelpTimer();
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

    // --- Touch (SlingshotTouch.cpp)

    Engine::Vector3 TouchToPlanePosition(Engine::Vector2 screenPoint) const;
    /// How much smaller the lane is seen than before the pull.
    float Widening() const;
    bool CanTouch() const { return _isTouchEnabled && _isTouchEnabledExternal; }
    /// A finger that came before the ball lay ready need not come again.
    void TakeEarlyTouch();
    bool WasFlick() const { return _touchQueue.size() > 1; }
    void HandleTouchStart(Engine::Vector3 point);
    void HandleTouchMoved(Engine::Vector3 point);
    void HandleTouchEnded();
    void BeginPull(Engine::Vector3 point);
    void BeginAim();
    void HoldAt(float z);
    void UpdateTouchInfo(Engine::Vector3 point);
    void PutBallBack();
    /// A call or another application came: nobody means to throw now.
    void AbandonTouch(bool isAway);

    // --- Aim and throw (SlingshotAim.cpp)

    float GetSnapAngleForProgress() const;
    float GetAimSpeed() const;
    AimSwing Swing() const;
    PullLine Line() const { return {_slingshotRoot->Owner()->Position(), _directionAngle}; }
    Engine::Vector3 ThrowDirection() const;
    bool IsFocused() const;
    void ShowAimAngle();
    void UpdateAim();
    void UpdateProgress();
    void UpdateBallPosition();
    void ThrowBall();
    void GiveBallToBowler();
    void HideSlingshot();
    void UpdateSimpleThrow();
    void HandleAnimatedThrow();
    void TossAnimatedEnded();
    void SetFieldOfView(float added);

    void Send(Shared::Messages::ReplayCommandType type, Shared::Messages::ReplayCommandState state,
              Engine::List<float> parameters);

    Engine::Ref<SlingshotControlHolder> _controlHolder;
    Engine::Ref<SlingshotHelpHand> _helpHand;
    Engine::Ref<SlingshotThrowResult> _throwResultDisplay;
    Engine::Ref<SoundBehaviour> _throwSound;
    Engine::Ref<SlingshotPullFeel> _pullFeel;
    Engine::Ref<Engine::SceneObject> _objAimHelpHand;
    Engine::Ref<Engine::SceneObject> _objSpinHelpHand;
    SlingshotThrow _throw;
    float _clampXMovePosition = 0.48f;

    Engine::Ref<SlingshotObject> _slingshotRoot;
    Engine::Ref<Gameplay::Ball> _ball;
    Client::IPlayerData* _playerData = nullptr;
    Engine::Ref<IBallChoice> _ballSelectModule;
    Engine::Ref<GameAnimationsStateController> _cameraController;
    Engine::Ref<Gameplay::BallFollow> _ballFollow;

    bool _isTouchEnabled = false; ///< the camera has arrived, and nothing was thrown yet
    bool _isTouchEnabledExternal = false; ///< a ball was chosen and has rolled in
    bool _isMoveModeEnabled = true;
    bool _isAimModeEnabled = true;
    bool _isAimDeviationEnabled = true;
    bool _canPlayUnitAnimation = true;
    bool _enableSwipe = true;
    float _snapAngleMultiplier = 1.0f;
    float _aimSpeedMultiplier = 1.0f;
    float _controlSens = 3.0f; ///< how much steeper than sideways a pull begins
    float _minFlickDistance = 85.0f;
    Shared::Messages::ControlType _controlType{};

    BindType<SlingshotMode> _mode;
    BindType<SlingshotThrowStatus> _throwStatus;
    BindType<float> _speedProgress;
    int _pointerID = INVALID_POINTER_ID;
    std::optional<Engine::PointerEvent> _earlyTouch;
    Engine::Vector3 _restingBall; ///< where it lay when the turn began: the pads stand below it
    Engine::Vector3 _lastPlanePosition;
    Engine::Vector3 _transformPosition; ///< where the ball is held
    std::deque<TouchInfo> _touchQueue;
    float _directionAngle = 0.0f;
    float _aimAngle = 0.0f;
    float _directionMoveProgress = 0.0f;
    float _directionMoveStep = 1.0f;
    float _initialFOV = -1.0f;
    Engine::Ref<Engine::VirtualCamera> _aimCamera;

    ThrowVisualVariant _throwVisual = ThrowVisualVariant::WithoutAnimation;

    ConsoleCommands _consoleCommands;
    Engine::Subscriptions _subscriptions; ///< while it is active
    Engine::Subscriptions _ballSubscriptions; ///< as long as it has the ball
};

} // namespace Gameplay
