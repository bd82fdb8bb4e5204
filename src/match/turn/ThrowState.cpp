#include "match/turn/ThrowState.h"

#include "core/data/GameParameters.h"
#include "core/data/PlayerData.h"
#include "core/local_match/ReplayHelper.h"
#include "core/tutorial/TutorialModule.h"
#include "foundation/Director.h"
#include "integrations/ClientAnalytic.h"

using Client::GameParameters;

namespace Gameplay {

ThrowState::ThrowState(TurnStateMachine& context)
    : LaunchState(context)
    , _turn(context)
    , _match(context.Match)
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
    ISlingshot& slingshot = _match.Hud.SlingshotModule();
    UISystem::BallSelectMenu& menu = _match.Hud.BallSelectMenu();
    _turnTime = 0.0f;
    _match.Hud.PlayerMonitor().RestartPlayersTimer();
    _isLetGo = false;
    _match.Hud.GameResultFXHolder().IsTurnTimeEnded = false;
    Bind(_subscriptions, slingshot.Mode(), {*this, &ThrowState::HandleSlingshotModeChanged});
    _subscriptions.Add(menu.OnBallSelectMenuSwitched, {*this, &ThrowState::HandleBallSelectMenuSwitched});
    _subscriptions.Add(menu.OnBallSelectChanged, {*this, &ThrowState::HandleBallSelectChanged});
    _subscriptions.Add(_match.BallSelect.OnBallSelected, {*this, &ThrowState::HandleBallSelected});
    LaunchState::OnEnter();
    _commands.AddToConsole();
}

void ThrowState::Execute(float deltaTime)
{
    _turnTime += deltaTime;
    if (_turnTime < _turn.TurnDuration || _isLetGo || ReplayHelper::EndlessTurnTime)
        return;
    // When the time is over, a pull ends, and so does the choice of a ball. No line waits for a ball that will not
    // roll.
    _context.Scene.TrajectoryPredictionManager->TrajectoryPredictor().SetTracked(false);
    _match.Hud.SlingshotModule().SwitchState(false);
    _match.Hud.BallSelectMenu().EndChoice();
    _match.Hud.GameResultFXHolder().IsTurnTimeEnded = true;
    _context.SwitchState(TurnState::ThrowResult);
}

void ThrowState::OnExit()
{
    LaunchState::OnExit();
    if (!_match.Hud.GameResultFXHolder().IsTurnTimeEnded)
        _match.EmojiChat.OnBallSelectMenuSwitched(false); // The list of balls may close when nobody listens any more.
    UISystem::FrameMonitorAnimator& sheet = _match.Hud.FrameMonitor().Animator();
    sheet.SwithState(false);
    sheet.IsLocked = true;
    _commands.RemoveFromConsole();
}

// --- While the player prepares

void ThrowState::HandleBallSelectMenuSwitched(bool isOpened)
{
    if (!isOpened)
        _match.EmojiChat.OnBallSelectMenuSwitched(false);
}

void ThrowState::HandleBallSelectChanged(bool shouldOpen)
{
    if (shouldOpen)
        _match.EmojiChat.OnBallSelectMenuSwitched(true);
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

void ThrowState::OnRelease(float power)
{
    TickTimer& timer = Director::Instance().SimpleTimer();
    GameAnalyticContext& analytics = _match.Analytics;
    analytics.SetThrowPower(power);
    analytics.SetThrowAccuracy(_match.Hud.SlingshotModule().ThrowStatus().Get());
    analytics.SetThrowSpin(_match.Services.PlayerData().BallModel().Spin.Get());
    if (const auto ball = _match.BallSelect.GetLastSelectedBall())
        analytics.SetBallInfo(ball->BallTemplateId, ball->Level);
    analytics.SetTurnDuration(timer.GetTimeSec(TickTimer::TimerType::TurnDuration));
    analytics.SetAimDuration(timer.GetTimeSec(TickTimer::TimerType::ThrowAimDuration));
    analytics.SetExtraEffect(_match.EffectHelper.EffectType().Get());
}

void ThrowState::OnLaunched()
{
    Client::AnalyticParameters release;
    _match.Analytics.FillDataWithLastThrow(release);
    TrackTutorialStep("release", std::move(release));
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

void ThrowState::SetPinLayout(std::string pinLayout) { _context.Scene.PinHolder->SetUpRack(pinLayout); }

} // namespace Gameplay
