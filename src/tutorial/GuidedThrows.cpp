/*
 * Takes the player through practice throws, repeating a step until it reports Done. StartThrow
 * resets the score, subscribes to the throw's events and opens a turn; when the turn reaches its
 * throw state, the active step is set up and started. OnTurnEnded then hands the result to the
 * effects, whose end lets the step judge the throw and raise OnStepEnded, which leads back to
 * StartThrow. The step index, the last result and the thrown flag carry the progress between these
 * events.
 */
#include "tutorial/GuidedThrows.h"

#include "core/data/PlayerData.h"
#include "engine/motion/ObjectTweens.h"
#include "lane/Ball.h"
#include "lane/ObjectHolder.h"
#include "lane/ThrowHelper.h"
#include "match/events/GameplayEvent.h"
#include "match/turn/PlayerControllWrapper.h"
#include "match_rules/ScoreSheet.h"
#include "model/match/Constants.h"
#include "screens/match/BallSelectModule.h"
#include "screens/match/InGameController.h"

using namespace Gameplay;
using namespace Shared::Messages;

namespace Tutorial {

namespace {

constexpr int64_t FRAME_TIME = 10000000;

} // namespace

// --- Steps

Engine::List<int32_t> GuidedStep::InitialPins() const
{
    // The size of this list matters: ResetMatchData takes a list as long as the full rack for a
    // first throw.
    return {Constants::AllPinsUpIndices.begin(), Constants::AllPinsUpIndices.end()};
}

void GuidedStep::SwitchMonitorsOff() const
{
    UISystem::InGameController& hud = _parts.Hud;
    hud.GameplayFamePointModule().SwitchState(false);
    hud.FrameMonitor().SwitchState(false);
    hud.PinMonitor().SwitchState(false);
    hud.PlayerMonitor().SwitchState(false);
    hud.BallSelectMenu().SwitchBallSelect(false);
    hud.BallSelectMenu().SwitchState(false);
    hud.SlingshotModule().SetCanPlayUnitAnimation(false);
}

void GuidedStep::SelectBall(int index) const
{
    _parts.BallSelect.SelectBall(index);
    _parts.Services.PlayerData().BallModel().Trajectory.Set(1.0f);
}

void GuidedStep::Predict() const
{
    _parts.Scene.TrajectoryPredictionManager->TrajectoryPredictor().RequestPrediction();
}

void GuidedStep::MoveBall(float distance, float seconds) const
{
    Engine::SceneObject& ball = *_parts.Scene.Ball->Owner();
    // The distance adds to where the ball is, so the ball has to be reset before each Setup, or
    // the shifts of repeated throws would add up.
    Engine::MoveTo(ball, {distance, 0.0f, 0.0f}, seconds)->Relative();
}

// --- Their order

GuidedThrows::GuidedThrows(const GuideParts& parts)
    : _parts(parts)
{
    _playerFrameData.PlayerID = parts.Services.PlayerData().PlayerId().Get();
    _playerFrameData.Frame = 1;
    _playerFrameData.PinLayout = Constants::PIN_LAYOUT_DEFAULT_PATTERN;
    _playerFrameData.Time = FRAME_TIME;
}

GuidedThrows::~GuidedThrows() = default;

void GuidedThrows::Start()
{
    _transition.Add(_parts.Scene.GameAnimationController->OnTurnTransitionEnded, {*this, &GuidedThrows::Begin});
}

void GuidedThrows::Begin()
{
    // Later turns end transitions too, and must not begin the steps again.
    _transition.Clear();
    if (_steps.empty())
        return OnEnded.Raise();
    StartThrow();
    _parts.Hud.InGameAnimator().PlayShowAnimation();
}

void GuidedThrows::StartThrow()
{
    // Drops the last throw's handlers, or a repeated step would be heard twice.
    _throw.Clear();
    _isThrown = false;
    // Comes before the turn starts, since it sets the throw number that the turn is given.
    ResetMatchData();
    _parts.PlayerControl.Start(_playerFrameData);
    _parts.Hud.PlayerMonitor().SwitchToPlayer(Constants::TURN_DURATION);
    _throw.Add(ActiveStep().OnStepEnded, {*this, &GuidedThrows::OnStepEnded});
    _throw.Add(_parts.PlayerControl.OnTurnStateChanged(), {*this, &GuidedThrows::OnTurnStateChanged});
    _throw.Add(_parts.Hud.SlingshotModule().OnBallThrow, {*this, &GuidedThrows::OnBallThrow});
    _parts.Scene.UnitAnimator->ResetUnit();
    _parts.Scene.GameAnimationController->OnStartTurn(/*isMyPlayer=*/true);
    _parts.PlayerControl.Throw({*this, &GuidedThrows::OnTurnEnded}, /*showTurnLabel=*/false);
}

void GuidedThrows::ResetMatchData()
{
    _parts.Score = *ScoreSheet::Create();
    _playerFrameData.Throw = 1;
    const Engine::List<int32_t> pins = ActiveStep().InitialPins();
    // A list such as {6} is shorter than the full rack, so it goes on to become throw 2; a full
    // rack stays throw 1.
    if (pins.size() == Constants::AllPinsUpIndices.size())
        return;
    // The score sheet gets the rack of a frame's second throw, as a first throw has left it.
    ScoreSheet(_parts.Score)
        .SetThrowPinsUpAndProceedGame(pins, 0, /*isPerfectThrow=*/true, {}, Constants::PIN_LAYOUT_DEFAULT_PATTERN);
    _playerFrameData.Throw = 2;
}

void GuidedThrows::OnTurnStateChanged(TurnState state)
{
    if (state != TurnState::Throw)
        return;
    _parts.Scene.Ball->ResetBall(); // Each lesson moves the ball as it needs.
    _parts.Scene.Ball->SwitchFreeze(true);
    ActiveStep().Setup();
    // A turn that timed out counts as Failed here too; after Done the next step gets Start.
    if (_lastState == StepState::Failed)
        ActiveStep().Restart();
    else
        ActiveStep().Start();
}

void GuidedThrows::OnBallThrow(Engine::Vector3 /*force*/)
{
    _isThrown = true;
    ActiveStep().OnBallThrow();
}

void GuidedThrows::OnTurnEnded()
{
    // Nothing was thrown, so the step repeats without OnResult or the effects, and a lesson's
    // count of misses stays as it was.
    if (!_isThrown)
        return OnStepEnded(StepState::Failed);
    ActiveStep().OnResult();
    const Engine::Map<Engine::Text, std::vector<FrameInfo>> frames{
        {_playerFrameData.PlayerID, ScoreSheet(_parts.Score).GetFrameInfo()}};
    const auto result = ThrowHelper::GetReplayResult(*_parts.PlayerControl.GetReplay(), _playerFrameData, frames);
    // Subscribed first, so that effects which end at once are still heard.
    _throw.Add(_parts.Hud.GameResultFXHolder().OnFXEnded, {*this, &GuidedThrows::OnThrowFXEnded});
    _parts.MatchSubject.OnTurnEnded(result, /*isPlayerTurn=*/true);
}

void GuidedThrows::OnThrowFXEnded()
{
    _parts.Hud.GameResultFXHolder().OnFXEnded.RemoveByTarget(this);
    ActiveStep().OnThrowFXEnded();
}

void GuidedThrows::OnStepEnded(StepState state)
{
    _lastState = state;
    ActiveStep().Stop();
    _parts.PlayerControl.Stop();
    _parts.Hud.PlayerMonitor().StopTimer();
    if (state == StepState::Done) {
        OnStepDone(ActiveStep());
        // With two steps the index goes 0, 1, 2: at 1 the second step starts, at 2 the throws are
        // over and ActiveStep must not be called again.
        if (++_activeStep == _steps.size()) {
            _throw.Clear();
            OnEnded.Raise();
            return;
        }
    }
    StartThrow();
}

} // namespace Tutorial
