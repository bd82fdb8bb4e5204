/*
 * Runs one throw of the match, the player's own or a recorded one, from its setup to its entry in
 * the match. OnEnter keeps the next throw in _playerFrameData, on which the other steps rely, and
 * GiveTurn points _turnControllWrapper at the wrapper that leads this throw. When the wrapper
 * calls back, the state machine goes on to the score or, in a completed match, ends the turn.
 * OnExit then takes the replay from the same wrapper, enters it in the match and stops the
 * wrapper.
 */
#include "core/data/PlayerData.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/base/Number.h"
#include "foundation/PlayerStorage.h"
#include "integrations/ClientAnalytic.h"
#include "lane/ThrowHelper.h"
#include "match/MatchSetup.h"
#include "match/states/GameStates.h"
#include "match_rules/BallSelectRuntimePlayerHelper.h"
#include "model/match/Constants.h"

using Shared::Messages::PlayerMatchData;
using Tutorial::TutorialStage;
using namespace UISystem;

namespace Gameplay {

TurnGameState::TurnGameState(GameStateMachine& context)
    : GameState(context)
    , _playerControllWrapper(
          {context.Services(), context.Scene(), context.InGameController(),
           *context.ClientMatchModule().GetPlayerMatchData(context.LocalPlayerId())->MetaData->MatchData,
           _physicSubject, context.ReplayObjectProvider(), context.TurnContext(), context.BallSelectModule(),
           context.AnalyticContext(), context.ExtraEffectHelper(), context.InGameEmojiChatModule()})
    , _replayControllWrapper(context, _physicSubject)
    , _turnControllWrapper(&_playerControllWrapper)
{
    // The stage is passed on only here, so the player's wrapper keeps the one that is current when
    // this state is built.
    _playerControllWrapper.SetTutorialStage(context.Services().TutorialModule().CurrentTutorialStage());
}

void TurnGameState::OnEnter()
{
    ClientMatchModule& match = _context.ClientMatchModule();
    _context.BeginThrow(_physicSubject);
    match.TakeInReplays();
    _playerFrameData = match.GetNextThrowData();

    const auto thrower = match.GetPlayerMatchData(_playerFrameData.PlayerID);
    LoadCharacteristics(*thrower);
    const BallSelectModule::BallItems balls = CollectBalls(*thrower);
    _context.BallSelectModule().SetupBallForThrow(balls, IsPlayerTurn());
    // The order matters: GiveTurn chooses the wrapper that StartThrow starts, and both need the
    // frame data fetched above.
    GiveTurn();
    StartThrow(balls);
    ShowTurn();
    _subscriptions.Add(_context.BallSelectModule().OnBallSelected, {*this, &TurnGameState::OnBallSelected});
    Bind(_subscriptions, _context.ExtraEffectHelper().IsBallBlasterActive(),
         {*this, &TurnGameState::OnBallBlasterActiveChanged});
}

void TurnGameState::GiveTurn()
{
    constexpr float TURN_TIME = Shared::Messages::Constants::TURN_DURATION;
    InGameController& hud = _context.InGameController();
    const bool isPlayerTurn = IsPlayerTurn();
    hud.TurnStarted(isPlayerTurn);
    _context.InGameEmojiChatModule().SwitchPlayerState(isPlayerTurn);
    if (isPlayerTurn) {
        _turnControllWrapper = &_playerControllWrapper;
        // The opponent's replays are requested with the first throw of the player's frame, which
        // gives them the player's turn to arrive. ReplayControllWrapper waits for one that is
        // late.
        if (_playerFrameData.Throw == 1)
            _context.ClientMatchModule().LoadOpponentReplays();
        hud.PlayerMonitor().SwitchToPlayer(TURN_TIME);
        ShowTimerEmoji();
    } else {
        _turnControllWrapper = &_replayControllWrapper;
        hud.PlayerMonitor().SwitchToOpponent(TURN_TIME);
    }
    hud.FrameMonitor().Animator().IsLocked = false;
    hud.FrameMonitor().Animator().SwithState(false);
    hud.ExtraEffectFXHolder().IsPlayerTurn = isPlayerTurn;
}

void TurnGameState::StartThrow(const BallSelectModule::BallItems& balls)
{
    // Start comes before Prepare, because the player's wrapper writes the frame and the throw into
    // the turn context, from which Prepare gets them.
    _turnControllWrapper->Start(_playerFrameData);
    _context.InGameController().FrameMonitor().SetThrowInfos(_context.ClientMatchModule().GetMatchFrameInfos(),
                                                             _context.LocalPlayerId());
    const Tutorial::TutorialModule& tutorial = _context.Services().TutorialModule();
    if (!tutorial.IsStageActive(TutorialStage::First) && !tutorial.IsStageActive(TutorialStage::Second))
        _context.ExtraEffectHelper().Prepare(balls, _context.TurnContext().CurrentFrame,
                                             _context.TurnContext().CurrentThrow);
    _turnControllWrapper->Throw({*this, &TurnGameState::OnThrowEnded}, /*showTurnLabel=*/true);
}

void TurnGameState::ShowTurn()
{
    InGameController& hud = _context.InGameController();
    ObjectHolder& scene = _context.Scene();
    ShowPins();
    ShowFamePoints();
    hud.GameplayFamePointModule().SetCurrentFP(
        _context.ClientMatchModule().GetMatchFamePoints().Get(_context.LocalPlayerId()));
    scene.GameAnimationController->OnStartAim(true);
    scene.GameAnimationController->OnStartTurn(IsPlayerTurn());
    if (IsPlayerTurn())
        _context.FamepointsModule().OnThrowStart(hud, *scene.Ball);
}

// Shows the hint about the timer once and only in the fifth stage of the tutorial. The flag in
// PlayerStorage keeps it from coming again on a later turn.
void TurnGameState::ShowTimerEmoji() const
{
    constexpr const char* SHOWED = "Tutorial_Timer_Showed";
    if (PlayerStorage::GetBool(SHOWED) || !_context.Services().TutorialModule().IsStageActive(TutorialStage::Fifth))
        return;
    _context.InGameEmojiChatModule().ShowTimerEmoji();
    _context.Services().ClientAnalytic().TrackEvent("timer_exist");
    PlayerStorage::SetBool(SHOWED, true);
}

void TurnGameState::LoadCharacteristics(const PlayerMatchData& thrower)
{
    // Without characteristics nothing is applied, and the values set before stay in force.
    if (!thrower.MetaData->PlayerRpgCharacteristics)
        return;
    const auto& stats = *thrower.MetaData->PlayerRpgCharacteristics;
    ApplyStats({Engine::ToInt(stats.Accuracy), Engine::ToInt(stats.Speed), Engine::ToInt(stats.Loft)},
               _context.Services().PlayerData(), _context.InGameController().SlingshotModule(),
               *_context.Scene().PinHolder, _context.RoomData().PinWeightMultiplier);
}

// Matches the thrower's rack with the balls that the match allows for this throw. It reads the
// player from _playerFrameData, so that must be filled first.
BallSelectModule::BallItems TurnGameState::CollectBalls(const PlayerMatchData& thrower) const
{
    return Shared::Messages::BallSelectRuntimePlayerHelper::FindBalls(
        *thrower.MetaData->PlayerData->Rackspot,
        _context.ClientMatchModule().GetBallsForThrow(_playerFrameData.PlayerID));
}

// Brings the monitor and the notifier up to date with the pins that stand in the scene right now.
// It runs at the start of the throw and again in OnExit, so the same code shows the rack before
// and after.
void TurnGameState::ShowPins()
{
    const auto standing = _context.Scene().PinHolder->GetPinsUpIndices();
    const Engine::Text& layout = _playerFrameData.PinLayout;
    const Engine::Text name = _context.PinLayoutName(layout);
    InGameController& hud = _context.InGameController();
    hud.PinMonitor().SetupPinLayout(name, layout, IsPlayerTurn());
    hud.PinMonitor().SetupPins(standing);
    // The preview of the layout belongs to a full rack: with 10 pins up it is switched on, with 3
    // left over from the first throw it is off.
    hud.TurnNotifier().SwitchPinLayoutPreview(standing.Count() == 10);
    hud.TurnNotifier().SetupPinLayout(name, layout);
}

void TurnGameState::ShowFamePoints()
{
    PlayerMonitorScreen& monitor = _context.InGameController().PlayerMonitor();
    // Whoever is not the local player is shown as the opponent, so this display has room for two
    // players; with more, the last one would overwrite the others.
    for (const auto& [playerId, famePoints] : _context.ClientMatchModule().GetMatchFamePoints())
        if (playerId == _context.LocalPlayerId())
            monitor.SetPlayerFame(famePoints);
        else
            monitor.SetOpponentFame(famePoints);
}

void TurnGameState::OnThrowEnded()
{
    // A match that has ended meanwhile counts no throw, which would leave nothing to show.
    if (_context.ClientMatchModule().IsMatchCompleted())
        _context.OnTurnEnded();
    else
        _context.SwitchState(InGameState::Score);
}

void TurnGameState::OnExit()
{
    _context.EndThrow(_physicSubject);

    ClientMatchModule& match = _context.ClientMatchModule();
    // A match that was already completed takes no further turn. The question is asked again below,
    // because the turn recorded here may be the one that completes the match, and its result has
    // to be sent then too.
    if (!match.IsMatchCompleted())
        RecordTurn();
    if (match.IsMatchCompleted())
        match.SendMatchResult();
    ShowPins();
    ShowFamePoints();
    // The wrapper is stopped only after RecordTurn has fetched the replay from it, as the order of
    // calls in ITurnControllWrapper demands.
    _turnControllWrapper->Stop();
    if (IsPlayerTurn())
        _context.FamepointsModule().OnThrowEnd();
    _subscriptions.Clear();
}

// Turns the finished throw into a result, tells the listeners and enters the throw in the match.
// The steps build on each other: the result is worked out from the frames as they were before this
// throw, and the fame points are finalized from that result.
void TurnGameState::RecordTurn()
{
    const auto replay = _turnControllWrapper->GetReplay();
    // The chat input is closed here and opened again by ScoreGameState when the result effect has
    // ended.
    if (IsPlayerTurn())
        _context.InGameEmojiChatModule().SwitchInput(false);
    const auto result =
        ThrowHelper::GetReplayResult(*replay, _playerFrameData, _context.ClientMatchModule().GetMatchFrameInfos());
    _context.MatchSubject().OnTurnEnded(result, IsPlayerTurn());
    _context.FamepointsModule().FinalizeFamePoints(result);
    // The points are copied after FinalizeFamePoints and before the replay is handed on, so that
    // the match and RecordThrow get the replay with its final points.
    replay->FamePoints = _context.TurnContext().FamePoints;
    _context.ClientMatchModule().AddPlayerTurn(replay);
    if (IsPlayerTurn())
        _context.RecordThrow(*replay);
}

void TurnGameState::OnBallSelected(const Engine::Text& ballItemID)
{
    PredictFor(_context.Scene(), ballItemID);
    // An empty id still updates the prediction, but the wrapper keeps the ball that it was given
    // last.
    if (!ballItemID.empty())
        _turnControllWrapper->SetSelectedBall(ballItemID);
}

void TurnGameState::OnBallBlasterActiveChanged(const bool& isActive) { SetupTrail(_context.Scene(), isActive); }

} // namespace Gameplay
