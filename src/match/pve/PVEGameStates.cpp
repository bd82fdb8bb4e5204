/*
 * Runs a tower match as a chain of states. Ready lays the first rack, plays the lane's
 * introduction and then the tower's opening movement, whose end switches to Turn. Turn prepares
 * rules, balls and screen for one throw and leaves it to a turn machine of its own, whose end
 * switches to Score. Score goes on through OnTurnEnded, at once or after the tower has moved. The
 * states share the rules, the scene and the screen through the context.
 */
#include "match/pve/PVEGameStates.h"

#include "core/data/PlayerData.h"
#include "match/MatchSetup.h"
#include "screens/events/PlayerFame.h"
#include "ui/windows/WindowsPool.h"

using namespace UISystem;

namespace Gameplay {

// --- Before the first throw

void PVEReadyGameState::OnEnter()
{
    ObjectHolder& scene = _context.Scene();
    Gameplay::PVEMatchModule& rules = _context.PVEMatchModule();
    // Spawns by the rules' maximum and not by the count of the current floor. SetUpRack below then
    // arranges the floor's own layout, so it has to come after this.
    scene.PinHolder->SpawnPins(rules.MaxPinCount());
    scene.Ball->ResetBall();
    WindowsPool::Instance().ShowWindow(_context.Window(), WindowLayer::Default);
    _context.Connect();

    scene.PinHolder->SetUpRack(rules.FramePinLayout(), rules.FramePinUpIndices());
    _context.PVEInGameController().PinMonitor().SetFrameTimer(&rules.FrameTimer());
    _context.UpdatePinMonitor();
    SetupPlayer();

    scene.GameAnimationController->Setup(scene, scene.PindeckGlowBlink.Get());
    scene.GameAnimationController->PlayIntro(/*introEnable=*/true, {*this, &PVEReadyGameState::StartGame},
                                             /*concrete=*/-1);
}

void PVEReadyGameState::SetupPlayer()
{
    Client::IPlayerData& player = _context.Services().PlayerData();
    PVEPlayerMonitorScreen& monitor = _context.PVEInGameController().PlayerMonitor();
    monitor.SetExtraEffectHelper(_context.ExtraEffectHelper());
    monitor.SwitchState(true);
    monitor.SetupPlayersData(player.Nick().Get(), player.AvatarID().Get(),
                             Client::PlayerFame::SelectedSponsor(player, _context.PVEMatchModule().FameLevelId()));
}

void PVEReadyGameState::StartGame()
{
    if (_context.CurrentStateType() != InGameState::Ready)
        return; // The player has left during the introduction.
    _context.PVEInGameController().StartGame();
    _context.MatchSubject().OnMatchStart();
    // The callback belongs to the tower's next movement, so it is handed over before StartTower
    // sets that movement off. Its end is the only way from here to Turn.
    _context.ShowTower({*this, &PVEReadyGameState::HandleTowerStartAnimationEnded});
    _context.PVEIngameTowerController().SetupTower();
    _context.PVEIngameTowerController().StartTower();
}

void PVEReadyGameState::HandleTowerStartAnimationEnded() { _context.SwitchState(InGameState::Turn); }

// Hiding also drops the callback of a movement still under way, so a player who leaves meanwhile
// is not pulled into Turn afterwards.
void PVEReadyGameState::OnExit() { _context.HideTower(); }

// --- A throw

PVETurnGameState::PVETurnGameState(PVEGameStateMachine& context)
    : PVEGameState(context)
    , _turnStateMachine(context, _physicSubject)
{
    _turnStateMachine.OnTurnEnded.Add({*this, &PVETurnGameState::OnThrowEnded});
}

void PVETurnGameState::OnEnter()
{
    ObjectHolder& scene = _context.Scene();
    UISystem::PVEInGameController& hud = _context.PVEInGameController();
    Gameplay::PVEMatchModule& rules = _context.PVEMatchModule();
    _context.BeginThrow(_physicSubject);

    Client::IPlayerData& player = _context.Services().PlayerData();
    const Client::PlayerItemStats& stats = player.PlayerItemStats();
    // The three stats go by position: accuracy, speed, loft. Another order would still compile but
    // swap their effects.
    ApplyStats({stats.AccuracyStat().Get(), stats.SpeedStat().Get(), stats.LoftStat().Get()}, player,
               hud.SlingshotModule(), *scene.PinHolder, _context.RoomData().PinWeightMultiplier);
    rules.OnTurnStart();
    // Asked for once, after the rules have heard of the new turn, so that the ball selector and
    // the effect helper work on the same list.
    const auto balls = rules.GetBallsForThrow();
    _context.BallSelectModule().SetupBallForThrow(balls, /*isPlayerTurn=*/true);
    _context.ExtraEffectHelper().Prepare(balls, _context.TurnContext().CurrentFrame,
                                         _context.TurnContext().CurrentThrow);
    hud.PlayerMonitor().ResetState();
    hud.ExtraEffectFXHolder().IsPlayerTurn = true;

    _context.TurnContext().PinLayout = rules.FramePinLayout();
    scene.FollowController->OnPlayerTurn();
    _turnStateMachine.SwitchState(TurnState::Init, /*force=*/true);
    hud.SlingshotModule().SwitchBallSetupControlsForPlayerTurn(true);
    hud.SlingshotModule().SwitchHelpHand(true);
    _subscriptions.Add(_context.BallSelectModule().OnBallSelected, {*this, &PVETurnGameState::OnBallSelected});
    Bind(_subscriptions, _context.ExtraEffectHelper().IsBallBlasterActive(),
         {*this, &PVETurnGameState::OnBallBlasterActiveChanged});
    _context.UpdatePinMonitor();
    scene.GameAnimationController->OnStartAim(true);
    scene.GameAnimationController->OnStartTurn(true);
    // Throw comes last because entering it reports the start of the throw to the rules. The rack,
    // the balls and the subscriptions are in place by then.
    _turnStateMachine.SwitchState(TurnState::Throw);
}

void PVETurnGameState::OnExit()
{
    _context.EndThrow(_physicSubject);
    // A throw that completes the match is not reported as the end of a turn.
    if (!_context.PVEMatchModule().IsMatchCompleted())
        _context.MatchSubject().OnTurnEnded(Shared::Messages::ThrowResult::None, /*isPlayerTurn=*/true);
    _context.UpdatePinMonitor();
    _turnStateMachine.SwitchState(TurnState::Exit);
    // Entering adds these subscriptions anew, so without this a second throw would handle each
    // ball selection twice.
    _subscriptions.Clear();
}

// --- After it

void PVEScoreGameState::OnEnter()
{
    Gameplay::PVEMatchModule& rules = _context.PVEMatchModule();
    _context.Scene().UnitAnimator->ResetUnit();
    // The tower moves only when a floor is done and the match goes on. With floor 3 of 5 just
    // completed it is shown; with floor 3 still unfinished, or with floor 5 completing the match,
    // OnTurnEnded is called at once.
    if (!rules.IsFrameCompleted() || rules.IsMatchCompleted())
        return _context.OnTurnEnded();
    _context.ShowTower({*this, &PVEScoreGameState::HandleTowerCompleteFrameAnimationEnded});
    _context.PVEIngameTowerController().CompleteFrame(rules.CompletedFrames());
}

void PVEScoreGameState::HandleTowerCompleteFrameAnimationEnded() { _context.OnTurnEnded(); }

void PVEScoreGameState::OnExit()
{
    _context.HideTower();
    _context.PinBehaviourModule().Reset();
}

} // namespace Gameplay
