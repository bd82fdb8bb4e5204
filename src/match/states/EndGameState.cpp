#include "core/data/PlayerData.h"
#include "foundation/Director.h"
#include "match/states/GameStates.h"
#include "model/chests/ChestMessages.h"
#include "network/NetworkLayer.h"
#include "screens/match/result/PostGameController.h"
#include "screens/progress/LeagueModule.h"
#include "tutorial/TutorialModule.h"
#include "ui/windows/ServiceWindows.h"
#include "ui/windows/WindowsPool.h"

using Network::CustomNetworkMode;
using Shared::Messages::MatchCompleted;
using namespace UISystem;

namespace Gameplay {

// --- Score

void ScoreGameState::OnEnter()
{
    InGameController& hud = _context.InGameController();
    _context.Scene().UnitAnimator->ResetUnit();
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
    _context.InGameController().GameplayFamePointModule().OnAnimationEnded = {};
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    _subscriptions.Clear();
}

void ScoreGameState::MoveMonitor(bool isShowed)
{
    FrameMonitorAnimator& monitor = _context.InGameController().FrameMonitor().Animator();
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
    monitor.ApplyLastThrowInfos(_context.ClientMatchModule().GetMatchFrameInfos(), _context.LocalPlayerId());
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

// --- End

void EndGameState::OnEnter()
{
    constexpr float DELAY_BEFORE_WAITING_SHOW = 3.0f;
    const CustomNetworkMode mode = _context.ClientMatchModule().CustomNetworkMode;
    if (mode == CustomNetworkMode::Practice || mode == CustomNetworkMode::Experiment)
        return _context.OnMainMenu();
    _context.InGameEmojiChatModule().SwitchInput(false);
    MakePostGameWindow();
    Director::Instance().StateScheduler().Schedule({*this, &EndGameState::ShowDelayedWaitingWindow},
                                                   DELAY_BEFORE_WAITING_SHOW);
    Bind(_subscriptions, _context.Services().PlayerData().LastMatchData().LastMatchCompleted(),
         {*this, &EndGameState::OnServerMatchCompleted});
}

void EndGameState::OnExit()
{
    _subscriptions.Clear();
    HideWaitingWindow();
    if (_postGameController)
        WindowsPool::Instance().HideWindow(_postGameController);
    _postGameController.reset();
    _context.Scene().TrajectoryPredictionManager->UnloadPhysics();
    if (_context.Services().NetworkLayer().GetRouter())
        _context.Services().NetworkLayer().ResetRouter();
}

void EndGameState::ShowDelayedWaitingWindow()
{
    _waitingController = std::make_shared<WaitingWindowController>();
    WindowsPool::Instance().ShowWindow(_waitingController, WindowLayer::Blocker);
}

void EndGameState::HideWaitingWindow()
{
    Director::Instance().StateScheduler().Unschedule({*this, &EndGameState::ShowDelayedWaitingWindow});
    if (_waitingController)
        WindowsPool::Instance().HideWindow(_waitingController);
    _waitingController.reset();
}

void EndGameState::OnServerMatchCompleted(const std::shared_ptr<MatchCompleted>& matchCompleted)
{
    constexpr float DELAY_BEFORE_POSE = 1.3f;
    constexpr float DELAY_BEFORE_RESULT = 3.3f;
    if (!matchCompleted)
        return;
    HideWaitingWindow();
    _context.Services().LeagueModule().CheckLeagues();
    _hasWon = matchCompleted->State != MatchCompleted::CompletedState::Loose;
    Scheduler& scheduler = Director::Instance().StateScheduler();
    scheduler.Schedule({*this, &EndGameState::ShowPose}, DELAY_BEFORE_POSE);
    scheduler.Schedule({*this, &EndGameState::ShowPostGameWindow}, DELAY_BEFORE_RESULT);
}

void EndGameState::MakePostGameWindow()
{
    ClientMatchModule& match = _context.ClientMatchModule();
    PostGameMatch result{.FrameInfos = match.GetMatchFrameInfos(),
                         .Players = match.GetPlayers(),
                         .IsOfServer = match.CustomNetworkMode == CustomNetworkMode::None,
                         .Throws = {}};
    _context.AnalyticContext().FillData(result.Throws);
    _postGameController = std::make_shared<PostGameController>(_context.Services(), std::move(result));
    _subscriptions.Add(_postGameController->OnContinueClick, {*this, &EndGameState::HandlePostGameContinueClick});
}

void EndGameState::ShowPostGameWindow()
{
    _context.Scene().GameAnimationController->ShowEndGame();
    WindowsPool::Instance().HideWindow(_context.Window());
    WindowsPool::Instance().ShowWindow(_postGameController, WindowLayer::Default);
}

void EndGameState::HandlePostGameContinueClick(bool /*shouldSkipInterstitial*/, bool /*isAdWatched*/)
{
    Tutorial::TutorialModule& tutorial = _context.Services().TutorialModule();
    if (tutorial.IsStageActive(Tutorial::TutorialStage::Fifth)) {
        tutorial.CompleteStage(Tutorial::TutorialStage::Fifth);
        _context.Services().NetworkLayer().Send(
            std::make_shared<Shared::Messages::RewardLine::GiveTutorialWinChestRequest>());
    }
    _context.OnMainMenu();
}

void EndGameState::ShowPose()
{
    using enum UnitAnimator::UnitAnimationTypes;
    _context.Scene().UnitAnimator->PlayUnitAnimation(_hasWon ? Happiness : Sadness, /*stop=*/true);
    _context.Scene().GameAnimationController->ShowCharacter();
}

} // namespace Gameplay
