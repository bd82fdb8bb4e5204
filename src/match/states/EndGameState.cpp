/*
 * Ends a match by waiting for the server's verdict and then showing the bowler's pose, the result
 * window and the closing popups. Entering builds the window and the popups first and subscribes to
 * the verdict afterwards, as its handler uses the window. The verdict sets the flag for the pose
 * and schedules both pose and window; the continue click starts the popups, which are given the
 * way back to the menu. Practice and experiment matches skip all this.
 */
#include "core/data/PlayerData.h"
#include "core/tutorial/TutorialModule.h"
#include "foundation/Director.h"
#include "match/states/GameStates.h"
#include "model/chests/ChestMessages.h"
#include "network/NetworkLayer.h"
#include "screens/match/result/PostGameController.h"
#include "screens/progress/LeagueModule.h"
#include "ui/windows/ServiceWindows.h"
#include "ui/windows/WindowsPool.h"

using Network::CustomNetworkMode;
using Shared::Messages::MatchCompleted;
using namespace UISystem;

namespace Gameplay {

// The room is read when the state is built and not when it is entered, so that a room unlocked by
// this match can still be told from the earlier ones.
EndGameState::EndGameState(GameStateMachine& context)
    : GameState(context)
    , _lastUnlockedRoom(context.Services().PlayerData().LastUnlockerRoomId().Get())
{
}

void EndGameState::OnEnter()
{
    constexpr float DELAY_BEFORE_WAITING_SHOW = 3.0f;
    const CustomNetworkMode mode = _context.ClientMatchModule().CustomNetworkMode;
    // Leaves before any window or popup exists, which is why OnExit has to cope with null
    // pointers.
    if (mode == CustomNetworkMode::Practice || mode == CustomNetworkMode::Experiment)
        return _context.OnMainMenu();
    _context.InGameEmojiChatModule().SwitchInput(false);
    _context.InGameEmojiChatModule().Clear();
    MakePostGameWindow();
    _popups = std::make_unique<PostGamePopups>(_context.Services(), mode, _lastUnlockedRoom,
                                               Engine::Action<>{_context, &GameStateMachine::OnMainMenu});
    // A verdict within 3 seconds cancels this, so the waiting window appears only when the answer
    // is slow. An answer after 2 seconds shows none; one after 5 hides the window that has been up
    // for 2.
    Director::Instance().StateScheduler().Schedule({*this, &EndGameState::ShowDelayedWaitingWindow},
                                                   DELAY_BEFORE_WAITING_SHOW);
    // Comes after MakePostGameWindow because the handler dereferences the window's controller, and
    // after the scheduling because the handler has to be able to cancel it.
    Bind(_subscriptions, _context.Services().PlayerData().LastMatchData().LastMatchCompleted(),
         {*this, &EndGameState::OnServerMatchCompleted});
    _context.SaveRecording();
}

void EndGameState::OnExit()
{
    // Cut first, so that no verdict or click reaches the controllers while they are being
    // released.
    _subscriptions.Clear();
    HideWaitingWindow();
    if (_postGameController)
        WindowsPool::Instance().HideWindow(_postGameController);
    _postGameController.reset();
    _popups.reset();
    _context.Scene().TrajectoryPredictionManager->UnloadPhysics();
    if (_context.Services().NetworkLayer().GetRouter())
        _context.Services().NetworkLayer().ResetRouter();
    Tutorial::TutorialModule::ReplayDirectoryPath.clear();
    // Both fields are static and would outlive the match. ReadyGameState would otherwise give the
    // next opponent this bot profile again.
    Tutorial::TutorialModule::PredefinedEmojiChatBotProfileId.clear();
}

void EndGameState::ShowDelayedWaitingWindow()
{
    _waitingController = std::make_shared<WaitingWindowController>();
    WindowsPool::Instance().ShowWindow(_waitingController, WindowLayer::Blocker);
}

void EndGameState::HideWaitingWindow()
{
    // Covers both cases: a window still to come is unscheduled, and one already open is hidden.
    Director::Instance().StateScheduler().Unschedule({*this, &EndGameState::ShowDelayedWaitingWindow});
    if (_waitingController)
        WindowsPool::Instance().HideWindow(_waitingController);
    _waitingController.reset();
}

void EndGameState::OnServerMatchCompleted(const std::shared_ptr<MatchCompleted>& matchCompleted)
{
    if (!matchCompleted)
        return;
    HideWaitingWindow();
    const Tutorial::TutorialModule& tutorial = _context.Services().TutorialModule();
    if (tutorial.IsStageActive(Tutorial::TutorialStage::Fifth))
        tutorial.RememberStage(Tutorial::TutorialStage::Fifth);
    _context.Services().LeagueModule().CheckLeagues();
    // Every state other than Loose counts as won. The flag must be set here, as ShowPose reads it
    // later.
    _hasWon = _postGameController->Judge(*matchCompleted).State != MatchCompleted::CompletedState::Loose;
    _context.InGameController().InGameAnimator().PlayHideAnimation();
    Scheduler& scheduler = Director::Instance().StateScheduler();
    // Both delays run from the verdict, so the pose at 1.3 seconds has 2 seconds before the result
    // covers it at 3.3.
    scheduler.Schedule({*this, &EndGameState::ShowPose}, DELAY_BEFORE_POSE);
    scheduler.Schedule({*this, &EndGameState::ShowPostGameWindow}, DELAY_BEFORE_RESULT);
}

void EndGameState::MakePostGameWindow()
{
    ClientMatchModule& match = _context.ClientMatchModule();
    PostGameMatch result{.FrameInfos = match.GetMatchFrameInfos(),
                         .Players = match.GetPlayers(),
                         .IsOfServer = match.CustomNetworkMode == CustomNetworkMode::None,
                         .Throws = {},
                         .LastUnlockedRoom = _lastUnlockedRoom,
                         .Chat = &_context.InGameEmojiChatModule()};
    // Fills the throws while the result is still owned here; the next line moves it into the
    // controller. The chat inside is a plain pointer to the context's module, which has to outlive
    // the controller.
    _context.AnalyticContext().FillData(result.Throws);
    _postGameController = std::make_shared<PostGameController>(_context.Services(), std::move(result));
    _subscriptions.Add(_postGameController->OnContinueClick, {*this, &EndGameState::HandlePostGameContinueClick});
}

void EndGameState::ShowPostGameWindow()
{
    _context.Scene().GameAnimationController->ShowEndGame();
    _context.Scene().UnitAnimator->ResetUnit(); // Behind the result only parts of the bowler would be seen.
    WindowsPool::Instance().HideWindow(_context.Window());
    WindowsPool::Instance().ShowWindow(_postGameController, WindowLayer::Default);
}

void EndGameState::HandlePostGameContinueClick(bool shouldSkipInterstitial, bool /*isAdWatched*/)
{
    Tutorial::TutorialModule& tutorial = _context.Services().TutorialModule();
    // The fifth stage was only remembered when the verdict came. It is completed here, on the
    // click, and the chest is requested before the popups start.
    if (tutorial.IsStageActive(Tutorial::TutorialStage::Fifth)) {
        tutorial.CompleteStage(Tutorial::TutorialStage::Fifth);
        _context.Services().NetworkLayer().Send(
            std::make_shared<Shared::Messages::RewardLine::GiveTutorialWinChestRequest>());
    }
    _popups->Start(shouldSkipInterstitial);
}

} // namespace Gameplay
