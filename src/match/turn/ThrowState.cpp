#include "match/turn/ThrowState.h"

#include <cmath>

#include "core/data/ConfigLocator.h"
#include "core/data/GameParameters.h"
#include "core/data/PlayerData.h"
#include "foundation/Director.h"
#include "integrations/ClientAnalytic.h"
#include "match/MatchSetup.h"
#include "match/replays/ReplayHelper.h"
#include "match_rules/PinLayoutHelper.h"
#include "model/match/MatchTuning.h"
#include "physics/Launch.h"
#include "tutorial/TutorialModule.h"

using Client::ConfigLocator;
using Client::GameParameters;
using Shared::Messages::Configs::StatConversionConfig;

namespace Gameplay {

ThrowState::ThrowState(TurnStateMachine& context)
    : BaseTurnState(context)
{
    _commands.Add<float>("BallMass", "Ball Mass (in kilo)", {*this, &ThrowState::SetBallMass},
                         [] { return Engine::Format("{0}", GameParameters::Default().BallMass); });
    _commands.Add<float>("PinMass", "Pin Mass (in kilo)", {*this, &ThrowState::SetPinMass},
                         [] { return Engine::Format("{0}", GameParameters::Default().PinMass); });
    _commands.Add<std::string>("PinLayout", "Pass pin layout as string with pin indices, separated with coma ','",
                               {*this, &ThrowState::SetPinLayout});
}

void ThrowState::OnEnter()
{
    ISlingshot& slingshot = _context.Hud.SlingshotModule();
    UISystem::BallSelectMenu& menu = _context.Hud.BallSelectMenu();
    _statConvertionConfig = ConfigLocator::GetTypedConfig<StatConversionConfig>();
    _turnTime = 0.0f;
    _isCalculatedChancesForBalls = false;
    _context.Hud.GameResultFXHolder().IsTurnTimeEnded = false;

    _subscriptions.Add(slingshot.OnBallThrow, {*this, &ThrowState::HandleBallThrow});
    Bind(_subscriptions, slingshot.Mode(), {*this, &ThrowState::HandleSlingshotModeChanged});
    _subscriptions.Add(menu.OnBallSelectMenuSwitched, {*this, &ThrowState::HandleBallSelectMenuSwitched});
    _subscriptions.Add(menu.OnBallSelectChanged, {*this, &ThrowState::HandleBallSelectChanged});
    _subscriptions.Add(_context.BallSelect.OnBallSelected, {*this, &ThrowState::HandleBallSelected});

    _context.Scene.TrajectoryPredictionManager->TrajectoryPredictor().SetTracked(true);
    menu.SwitchState(true);
    menu.SwitchBallSelect(true);
    slingshot.SwitchState(true);
    _commands.AddToConsole();
    _context.Scene.TrackFriction->AddConsoleCommands();
}

void ThrowState::Execute(float deltaTime)
{
    _turnTime += deltaTime;
    if (_turnTime < _context.TurnDuration || ReplayHelper::EndlessTurnTime)
        return;
    _context.Hud.GameResultFXHolder().IsTurnTimeEnded = true;
    _context.SwitchState(TurnState::ThrowResult);
}

void ThrowState::OnExit()
{
    _subscriptions.Clear();
    ConfigLocator::UnloadConfig(_statConvertionConfig);
    _statConvertionConfig.reset();
    UISystem::FrameMonitorAnimator& sheet = _context.Hud.FrameMonitor().Animator();
    sheet.SwithState(false);
    sheet.IsLocked = true;
    _commands.RemoveFromConsole();
    _context.Scene.TrackFriction->RemoveConsoleCommands();
}

// --- While the player prepares

void ThrowState::HandleBallSelectMenuSwitched(bool isOpened)
{
    if (!isOpened)
        _context.EmojiChat.OnBallSelectMenuSwitched(false);
    if (!std::exchange(_isCalculatedChancesForBalls, true))
        _context.EffectHelper.CalculateChances();
}

void ThrowState::HandleBallSelectChanged(bool shouldOpen)
{
    if (shouldOpen)
        _context.EmojiChat.OnBallSelectMenuSwitched(true);
}

void ThrowState::HandleSlingshotModeChanged(const SlingshotMode& newMode)
{
    if (newMode != SlingshotMode::Ready)
        return;
    const auto ball = _context.BallSelect.GetLastSelectedBall();
    TrackTutorialStep("drag", {{"ball_id", ball ? ball->BallTemplateId.Str() : std::string()}});
}

void ThrowState::HandleBallSelected(const Engine::Text& ballId)
{
    if (!ballId.empty())
        TrackTutorialStep("ball_chose", {{"ball_id", ballId.Str()}});
}

void ThrowState::TrackTutorialStep(const char* step, Client::AnalyticParameters data)
{
    if (!_context.Services.TutorialModule().IsStageActive(Tutorial::TutorialStage::Fifth))
        return;
    const TurnContext& turn = _context.StateContext;
    _context.Services.ClientAnalytic().TrackEvent(
        Engine::Format("tutor_6_{0}_{1}_{2}", turn.CurrentFrame, turn.CurrentThrow, step), data);
}

// --- The launch

void ThrowState::HandleBallThrow(Engine::Vector3 force)
{
    ObjectHolder& scene = _context.Scene;
    const float power = _context.Hud.SlingshotModule().SpeedProgress().Get();
    RecordThrow(power, _context.BallSelect.GetLastSelectedBall());

    scene.PinHolder->ApplyThrowPower(power);
    scene.TrajectoryPredictionManager->TrajectoryPredictor().SetTracked(false);

    const float speed = CalculateLaunchSpeed(_context.Services.PlayerData().PlayerIngameModel().Speed.Get(),
                                             &_context.EffectHelper, &_context.BallSelect);
    Launch(force, speed);
    TellThrow(speed, power);
    scene.TrackFriction->RemoveConsoleCommands();
    scene.TrackFriction->IsTracked = true;

    Client::AnalyticParameters release;
    _context.Analytics.FillDataWithLastThrow(release);
    TrackTutorialStep("release", std::move(release));
    _context.OnThrowEnded.Raise();
    _context.SwitchState(TurnState::ThrowResult);
}

void ThrowState::RecordThrow(float power, const std::shared_ptr<IBallChoice::MatchBallState>& ball)
{
    TickTimer& timer = Director::Instance().SimpleTimer();
    GameAnalyticContext& analytics = _context.Analytics;
    analytics.SetThrowPower(power);
    analytics.SetThrowAccuracy(_context.Hud.SlingshotModule().ThrowStatus().Get());
    analytics.SetThrowSpin(_context.Services.PlayerData().BallModel().Spin.Get());
    if (ball)
        analytics.SetBallInfo(ball->BallTemplateId, ball->Level);
    analytics.SetTurnDuration(timer.GetTimeSec(TickTimer::TimerType::TurnDuration));
    analytics.SetAimDuration(timer.GetTimeSec(TickTimer::TimerType::ThrowAimDuration));
    analytics.SetExtraEffect(_context.EffectHelper.EffectType().Get());
}

void ThrowState::Launch(Engine::Vector3 force, float speed)
{
    Client::IPlayerData& player = _context.Services.PlayerData();
    Ball& ball = *_context.Scene.Ball;
    ball.SetSoundMultiplier(static_cast<float>(player.PlayerItemStats().SpeedStat().Get()) / 100.0f);
    ball.SetAnimatedThrowSpeed(_context.Hud.SlingshotModule().AnimatedThrowSpeed());
    // Without the tables nobody knows how a ball spins; it then rolls.
    const StatConversionConfig noTables;
    const auto [velocity, angularVelocity] =
        CalculateLaunch(force, speed, player.PlayerIngameModel().LoftAngle.Get(), player.BallModel().Spin.Get(),
                        _statConvertionConfig ? *_statConvertionConfig : noTables);
    ball.ThrowBall(velocity, angularVelocity);
}

void ThrowState::TellThrow(float speed, float power)
{
    _context.StateContext.ThrowPower = power;
    const float percent = _statConvertionConfig ? GetSpeedPercent(speed, *_statConvertionConfig) : 0.0f;
    const auto loft = static_cast<float>(_context.Services.PlayerData().PlayerIngameModel().Loft.Get());
    _context.PhysicSubject.OnThrow(percent, static_cast<int32_t>(std::ceil(power * loft)), power);
}

// --- Developers' commands

void ThrowState::SetBallMass(float mass)
{
    GameParameters::Default().BallMass = mass;
    _context.Scene.Ball->SetMass(mass);
}

void ThrowState::SetPinMass(float mass)
{
    GameParameters::Default().PinMass = mass;
    _context.Scene.PinHolder->SetMass(mass);
}

void ThrowState::SetPinLayout(std::string pinLayout)
{
    _context.Scene.PinHolder->SetPinLayoutPositions(PinLayoutHelper::GetPinLayoutPositions(pinLayout));
    _context.Scene.PinHolder->ResetPins();
}

} // namespace Gameplay
