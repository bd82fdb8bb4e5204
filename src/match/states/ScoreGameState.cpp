/*
 * Shows the score after a throw and ends the turn once the monitor is gone again. The steps form a
 * chain of callbacks: the end of the result effect brings the monitor in, its arrival hands it the
 * last throw, and the end of the score animation leads to a delayed hiding, for some throws by way
 * of the fame points. The report that the monitor is no longer shown then ends the turn in the
 * context.
 */
#include "foundation/Director.h"
#include "match/states/GameStates.h"

using namespace UISystem;

namespace Gameplay {

void ScoreGameState::OnEnter()
{
    InGameController& hud = _context.InGameController();
    _context.Scene().UnitAnimator->ResetUnit();
    _context.Scene().PinHolder->SweepFallen();
    _subscriptions.Add(hud.GameResultFXHolder().OnFXEnded, {*this, &ScoreGameState::OnFXEnded});
    _subscriptions.Add(hud.FrameMonitor().Animator().OnAnimationEnded, {*this, &ScoreGameState::OnMonitorMoved});
    _subscriptions.Add(hud.FrameMonitor().Animator().OnButtonClicked, {*this, &ScoreGameState::OnMonitorClicked});
    _subscriptions.Add(hud.FrameMonitor().OnScoreAnimationEnded, {*this, &ScoreGameState::OnScoreAnimationEnded});
}

void ScoreGameState::OnExit()
{
    FrameMonitorAnimator& monitor = _context.InGameController().FrameMonitor().Animator();
    monitor.IsLocked = false;
    monitor.SwithState(false);
    // This callback is assigned and not subscribed, so clearing _subscriptions would not remove
    // it. The scheduled hiding is taken back below for the same reason: neither may call this
    // state after its end.
    _context.InGameController().GameplayFamePointModule().OnAnimationEnded = {};
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    _subscriptions.Clear();
}

void ScoreGameState::MoveMonitor(bool isShowed)
{
    FrameMonitorAnimator& monitor = _context.InGameController().FrameMonitor().Animator();
    // The lock is lifted just for the switch and set again right behind it. OnMonitorMoved opens
    // it when the monitor has arrived.
    monitor.IsLocked = false;
    monitor.SwithState(isShowed);
    monitor.IsLocked = true;
}

void ScoreGameState::OnFXEnded()
{
    _context.InGameEmojiChatModule().SwitchInput(true);
    MoveMonitor(true);
}

void ScoreGameState::OnMonitorMoved(bool isShowed)
{
    if (!isShowed)
        return _context.OnTurnEnded();
    FrameMonitorScreen& monitor = _context.InGameController().FrameMonitor();
    monitor.Animator().IsLocked = false;
    const auto frames = _context.ClientMatchModule().GetMatchFrameInfos();
    monitor.ApplyLastThrowInfos(frames, _context.LocalPlayerId());
    _context.InGameEmojiChatModule().TriggerHelper()->OnThrowEnded(frames, _context.LocalPlayerId());
}

void ScoreGameState::OnMonitorClicked(bool isShowed)
{
    if (isShowed)
        return;
    _context.InGameController().FrameMonitor().ForceEnd();
    _context.InGameController().FrameMonitor().Animator().IsLocked = true;
}

void ScoreGameState::OnScoreAnimationEnded()
{
    const auto recorded = _context.ClientMatchModule().GetPlayerThrowData();
    const bool isPlayerThrow = recorded && recorded->PlayerID == _context.LocalPlayerId();
    // A missing record counts as a throw that is not the player's, and the monitor then goes
    // without showing fame points.
    if (!isPlayerThrow || !_context.RoomData().ShowFollowerScoring)
        return HideMonitorSoon();
    GameplayFamePointModule& followers = _context.InGameController().GameplayFamePointModule();
    followers.OnAnimationEnded = {*this, &ScoreGameState::HideMonitorSoon};
    followers.ShowFP(_context.FamepointsModule().ThrowValues());
}

void ScoreGameState::HideMonitorSoon()
{
    constexpr float TIME_TO_READ = 0.35f;
    Director::Instance().StateScheduler().Schedule({*this, &ScoreGameState::HideMonitor}, TIME_TO_READ);
}

} // namespace Gameplay
