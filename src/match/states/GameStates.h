#pragma once

#include "core/services/IMonoState.h"
#include "engine/base/Subscriptions.h"
#include "match/GameStateMachine.h"
#include "match/PostGamePopups.h"
#include "match/turn/PlayerControllWrapper.h"
#include "match/turn/ReplayControllWrapper.h"

namespace UISystem {
class PostGameController;
}

namespace Gameplay {

/// Sets up everything that the turns need, and introduces the lane.
class ReadyGameState final : public GameState {
public:
    using GameState::GameState;

    void OnEnter() override;
    void OnExit() override;

private:
    void SetupPins();
    void SetupChat();
    void SetupPlayers();
    void StartGame();
    void BeginFirstTurn();
};

/// Plays one throw of either player, and records it.
class TurnGameState final : public GameState, public IMonoState {
public:
    explicit TurnGameState(GameStateMachine& context);

    void OnEnter() override;
    void Update(float deltaTime) override { _turnControllWrapper->Update(deltaTime); }
    void FixedUpdate(float fixedDeltaTime) override { _turnControllWrapper->FixedUpdate(fixedDeltaTime); }
    void HandleBackAction() override { }
    void OnExit() override;

private:
    bool IsPlayerTurn() const { return _playerFrameData.PlayerID == _context.LocalPlayerId(); }
    // These are the steps of entering, in their order.
    void GiveTurn(); ///< Tells the screen whose turn it is, and the one who plays it: a finger or a record.
    void StartThrow(const UISystem::BallSelectModule::BallItems& balls);
    void ShowTurn();

    /// Makes the lane play with the values of the player who throws.
    void LoadCharacteristics(const Shared::Messages::PlayerMatchData& thrower);
    UISystem::BallSelectModule::BallItems CollectBalls(const Shared::Messages::PlayerMatchData& thrower) const;
    /// Tells the player once in an installation to hurry, as the time of a turn is short.
    void ShowTimerEmoji() const;
    void ShowPins();
    void ShowFamePoints();
    void RecordTurn();

    void OnThrowEnded();
    void OnBallSelected(const Engine::Text& ballItemID);
    void OnBallBlasterActiveChanged(const bool& isActive);

    PhysicSubject _physicSubject;
    PlayerControllWrapper _playerControllWrapper;
    ReplayControllWrapper _replayControllWrapper;
    ITurnControllWrapper* _turnControllWrapper; ///< The one who leads the throw in progress.
    PlayerFrameData _playerFrameData;
    Engine::Subscriptions _subscriptions;
};

/// Shows the result of the throw: its word first, then the score sheet.
class ScoreGameState final : public GameState {
public:
    using GameState::GameState;

    void OnEnter() override;
    void OnExit() override;

private:
    void OnFXEnded();
    void OnMonitorMoved(bool isShowed);
    void OnMonitorClicked(bool isShowed);
    void OnScoreAnimationEnded();
    void HideMonitorSoon();
    void HideMonitor() { MoveMonitor(false); }
    void MoveMonitor(bool isShowed);

    Engine::Subscriptions _subscriptions;
};

/// Waits for the server's word on the match, shows it, and leads back to the menu.
class EndGameState final : public GameState {
public:
    // All kinds of matches end at this pace.
    static constexpr float DELAY_BEFORE_POSE = 1.3f;
    static constexpr float DELAY_BEFORE_RESULT = 3.3f;

    explicit EndGameState(GameStateMachine& context);

    void OnEnter() override;
    void OnExit() override;

private:
    void ShowDelayedWaitingWindow();
    void HideWaitingWindow();
    void OnServerMatchCompleted(const std::shared_ptr<Shared::Messages::MatchCompleted>& matchCompleted);
    void ShowPose() { _context.ShowPose(_hasWon); }
    void MakePostGameWindow();
    void ShowPostGameWindow();
    void HandlePostGameContinueClick(bool shouldSkipInterstitial, bool isAdWatched);

    const int32_t _lastUnlockedRoom; ///< The last room that was open before the match.
    bool _hasWon = false;
    std::shared_ptr<UISystem::BaseController> _waitingController;
    std::shared_ptr<UISystem::PostGameController> _postGameController;
    std::unique_ptr<PostGamePopups> _popups;
    Engine::Subscriptions _subscriptions;
};

} // namespace Gameplay
