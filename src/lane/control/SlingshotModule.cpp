#include "lane/control/SlingshotModule.h"

#include "core/data/PlayerData.h"
#include "engine/ui/Graphic.h"
#include "foundation/Director.h"
#include "lane/Ball.h"
#include "lane/ExtraEffectHelper.h"
#include "lane/scene/GameAnimationsStateController.h"
#include "lane/scene/UnitAnimator.h"

namespace Gameplay {

using Engine::Vector2;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

namespace {

constexpr float PERCENT = 100.0f;

} // namespace

void SlingshotModule::OnDefault()
{
    Engine::Rectangle::Of(*Owner()).Stretch();
    Owner()->GetOrAddBehaviour<Engine::Graphic>();
}

// --- What a match gives it

void SlingshotModule::SetSlingshotRoot(SlingshotObject* slingshotRoot)
{
    _look.SetSlingshot(slingshotRoot);
    SetupSlingshot();
}

void SlingshotModule::SetBall(Gameplay::Ball* ball)
{
    _ballSubscriptions.Clear();
    _ball = ball;
    _look.SetBall(ball ? ball->Owner() : nullptr);
    if (!ball)
        return;
    _ballSubscriptions.Add(ball->OnRollAnimationEnded, {*this, &SlingshotModule::HandleRollAnimationEnded});
    ball->SwitchForAim(true);
}

void SlingshotModule::SetPlayerData(Client::IPlayerData* playerData)
{
    _playerData = playerData;
    Subscribe();
    _isTouchEnabledExternal = HasChosenBall();
    _controlHolder->SwitchControl(HasChosenBall() && _isTouchEnabled);
}

void SlingshotModule::SetBallSelectModule(IBallChoice* ballSelectModule)
{
    _ballSelectModule = ballSelectModule;
    Subscribe();
}

void SlingshotModule::SetCameraController(GameAnimationsStateController* cameraController)
{
    _cameraController = cameraController;
    Subscribe();
}

void SlingshotModule::SetBallFollow(Gameplay::BallFollow* ballFollow)
{
    _look.SetFollower(ballFollow);
    _look.SetDirection(_aim.DirectionAngle());
}

void SlingshotModule::SwitchControl(Shared::Messages::ControlType type)
{
    _aim.ControlType = type;
    _look.SwitchToControl(type);
}

void SlingshotModule::SetupSlingshot()
{
    _look.Reset(_aim.ControlType, _aim.DirectionAngle());
    _isMoveModeEnabled = _isAimModeEnabled = _isAimDeviationEnabled = true;
}

// --- For each throw

void SlingshotModule::OnEnabled()
{
    _look.FreeBowler();
    _touch.End();
    _controlSens = 3.0f;
    _mode.Set(SlingshotMode::None);
    _aim.SetPower(0.0f);
    SetupSlingshot();
    _controlHolder->ResetControls();
    _controlHolder->SwitchControl(false);
    _isTouchEnabledExternal = HasChosenBall();
    _isTouchEnabled = false;
    if (UnitAnimator)
        UnitAnimator->ResetUnit();
    AddConsoleCommands();
    HandleDirectionProgress(0.0f);
    if (_ball)
        _ball->SwitchForAim(true);
    Subscribe();
    if (_cameraController && _cameraController->IsTurnTransitionEnded())
        HandleTurnTransitionEnded();
}

void SlingshotModule::OnDisabled()
{
    _subscriptions.Clear();
    _consoleCommands.RemoveFromConsole();
    _look.Hide();
    if (_ball)
        _ball->SwitchForAim(false);
    AbandonTouch(/*isAway=*/true);
    HideHelp();
}

void SlingshotModule::Subscribe()
{
    _subscriptions.Clear();
    if (!IsRunning())
        return;
    SlingshotControlHolder& pads = *_controlHolder;
    _subscriptions.Add(pads.OnAnyControlStarted, {*this, &SlingshotModule::HandleAnyControlStarted});
    _subscriptions.Add(pads.OnDirectionProgressChanged, {*this, &SlingshotModule::HandleDirectionProgress});
    _subscriptions.Add(pads.OnTwistProgressChagned, {*this, &SlingshotModule::HandleTwistProgress});
    _subscriptions.Add(pads.OnAllControlStopped, {*this, &SlingshotModule::HandleAllControlStopped});
    if (_playerData)
        Bind(_subscriptions, _playerData->BallModel().MaxSpin, {*this, &SlingshotModule::HandleMaxSpinChanged});
    if (_ballSelectModule)
        _subscriptions.Add(_ballSelectModule->OnBallSelected, {*this, &SlingshotModule::HandleBallSelected});
    if (_cameraController)
        _subscriptions.Add(_cameraController->OnTurnTransitionEnded,
                           {*this, &SlingshotModule::HandleTurnTransitionEnded});
}

void SlingshotModule::AddConsoleCommands()
{
    if (_consoleCommands.Empty()) {
        _consoleCommands.Add("SlingshotProgress", "Slingshot progress (only show)", {},
                             [this] { return Engine::Format("{0}", _aim.Power().Value()); });
        _consoleCommands.Add<float>(
            "ControlSens", "", [this](float value) { _controlSens = value; },
            [this] { return Engine::Format("{0}", _controlSens); });
        _consoleCommands.Add(
            "SwipeSwitch", "Enable/Disable swipe", [this] { _touch.IsFlickEnabled = !_touch.IsFlickEnabled; },
            [this] { return Engine::Format("{0}", _touch.IsFlickEnabled); });
        _consoleCommands.Add<float>(
            "SwipeSens", "Change sensitivity for swipe trigger",
            [this](float value) { _touch.MinFlickDistance = value; },
            [this] { return Engine::Format("{0}", _touch.MinFlickDistance); });
    }
    _consoleCommands.AddToConsole();
}

bool SlingshotModule::HasChosenBall() const
{
    return _playerData && !_playerData->BallModel().TemplateId.Get().empty();
}

void SlingshotModule::HandleTurnTransitionEnded()
{
    _isTouchEnabled = true;
    if (_controlHolder->IsPlayerTurn())
        _look.SetCamera(_cameraController->GetLiveCamera());
    _look.Widen(0.0f);
    _controlHolder->SwitchControl(HasChosenBall());
    SetupControls();
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::TurnDuration, /*force=*/true);
    TryStartHelpTimer();
    TakeEarlyTouch();
}

void SlingshotModule::SetupControls()
{
    if (_playerData)
        HandleMaxSpinChanged(_playerData->BallModel().MaxSpin);
    if (_ball)
        _restingBall = _ball->Owner()->Position();
    PlaceControls();
}

void SlingshotModule::PlaceControls()
{
    if (!_ball || !CheckCamera)
        return;
    const Vector2 onScreen = WorldToScreenPoint(CheckCamera.Get(), _restingBall);
    if (const auto place = Engine::Rectangle::Of(*Owner()).FromScreen(onScreen, UICamera.Get())) {
        _controlHolder->SetupPosition(place->x, place->y);
        _helpHand->SetupPosition(place->x, place->y);
        _throwResultDisplay->SetupPosition(place->x, place->y);
    }
}

void SlingshotModule::TryStartHelpTimer()
{
    if (!_isTouchEnabled)
        return;
    if (_ballSelectModule && _ballSelectModule->GetLastSelectedBall() && !_controlHolder->IsAnyControlActive()) {
        _helpHand->StartTimer(0.0f);
    } else {
        HideHelp();
    }
}

void SlingshotModule::HideHelp()
{
    _helpHand->StopTimer();
    _helpHand->HideHand();
}

// --- The choice of a ball

void SlingshotModule::HandleBallSelected(const Engine::Text& ballId)
{
    if (!ballId.IsAbsent()) {
        if (_ball)
            _ball->RollOut();
        return;
    }
    _isTouchEnabledExternal = false;
    _controlHolder->SwitchControl(false);
    TryStartHelpTimer();
}

void SlingshotModule::HandleRollAnimationEnded(bool isRollOut)
{
    _isTouchEnabledExternal = isRollOut;
    _controlHolder->SwitchControl(isRollOut && _isTouchEnabled);
    TryStartHelpTimer();
    TakeEarlyTouch();
}

void SlingshotModule::HandleMaxSpinChanged(const int32_t& maxSpin)
{
    _controlHolder->SetTwistProgress(static_cast<float>(_playerData->BallModel().Spin.Get()) / PERCENT,
                                     static_cast<float>(maxSpin) / PERCENT);
}

// --- The pads

void SlingshotModule::HandleAnyControlStarted()
{
    HideHelp();
    OnAnyControlTouchStarted.Raise();
}

void SlingshotModule::HandleAllControlStopped()
{
    TryStartHelpTimer();
    OnAllControlTouchEnded.Raise();
}

void SlingshotModule::SetDirectionProgress(float progress)
{
    _controlHolder->SetDirectionProgress(progress);
    HandleDirectionProgress(progress);
}

void SlingshotModule::HandleDirectionProgress(float progress)
{
    if (!_isAimDeviationEnabled)
        return;
    Send(ReplayCommandType::ChangeAimDirection, ReplayCommandState::Execute, {-progress});
    SetDirection(-progress);
}

void SlingshotModule::SetDirection(float progress)
{
    _aim.SetDirection(progress);
    _look.SetDirection(_aim.DirectionAngle());
    OnAimDirectionChanged.Raise(_aim.DirectionAngle());
}

void SlingshotModule::HandleTwistProgress(float progress)
{
    Send(ReplayCommandType::ChangeAimTwist, ReplayCommandState::Execute, {progress});
    SetSpin(progress);
}

void SlingshotModule::SetSpin(float progress)
{
    if (_playerData)
        _playerData->BallModel().Spin.Set(static_cast<int32_t>(progress * PERCENT));
}

} // namespace Gameplay
