#pragma once

#include "core/services/IMonoState.h"
#include "engine/base/Subscriptions.h"
#include "match/AdInterstitialHelper.h"
#include "match/MatchSetup.h"
#include "match/pve/PVEGameStateMachine.h"
#include "match/pve/PVETurnStateMachine.h"

namespace Shared::Messages {
struct ErrorResponse;
}
namespace Shared::Messages::Fame {
struct GetPveLevelRewardResponse;
struct OnPveLooseResponse;
} // namespace Shared::Messages::Fame
namespace UISystem {
class PVEPostgameLastChanceController;
}

namespace Gameplay {

/// A tower prepares its match like every other.
using PVEPrepairGameState = PrepairGameState;

/// Sets up everything that the throws need, and introduces the lane and then the tower.
class PVEReadyGameState final : public PVEGameState {
public:
    using PVEGameState::PVEGameState;

    void OnEnter() override;
    void OnExit() override;

private:
    void SetupPlayer();
    void StartGame();
    void HandleTowerStartAnimationEnded();
};

/// Plays one throw.
class PVETurnGameState final : public PVEGameState, public IMonoState {
public:
    explicit PVETurnGameState(PVEGameStateMachine& context);

    void OnEnter() override;
    void Update(float deltaTime) override { _turnStateMachine.Execute(deltaTime); }
    void FixedUpdate(float /*fixedDeltaTime*/) override { }
    void HandleBackAction() override { }
    void OnExit() override;

private:
    void OnThrowEnded() { _context.SwitchState(InGameState::Score); }
    void OnBallSelected(const Engine::Text& ballItemID) { PredictFor(_context.Scene(), ballItemID); }
    void OnBallBlasterActiveChanged(const bool& isActive) { SetupTrail(_context.Scene(), isActive); }

    PhysicSubject _physicSubject;
    PVETurnStateMachine _turnStateMachine;
    Engine::Subscriptions _subscriptions;
};

/// Lets the player climb to the next floor when this one is done.
class PVEScoreGameState final : public PVEGameState {
public:
    using PVEGameState::PVEGameState;

    void OnEnter() override;
    void OnExit() override;

private:
    void HandleTowerCompleteFrameAnimationEnded();
};

/// Shows how the tower ended. A lost floor can be bought back; then the match goes on.
class PVEEndGameState final : public PVEGameState {
public:
    using PVEGameState::PVEGameState;

    void OnEnter() override;
    void OnExit() override;

private:
    using RewardResponse = Shared::Messages::Fame::GetPveLevelRewardResponse;

    void ShowPose() { _context.ShowPose(_context.PVEMatchModule().IsWon()); }
    void ShowPostGameWindow();

    // --- After a tower that was won
    void HandleCompleteTowerAnimationEnded();
    void OnPveLevelRewardResponse(const std::shared_ptr<RewardResponse>& response);
    void OnErrorResponse(const std::shared_ptr<Shared::Messages::ErrorResponse>& response);
    void ShowPVEReward();
    void ShowPveWinChest();

    // --- After a tower that was lost
    void HandleFailTowerAnimationEnded();
    void OnLooseTracked(const std::shared_ptr<Shared::Messages::Fame::OnPveLooseResponse>& response);
    void OnRestartLevel();
    void HandleTowerStartAnimationEnded();
    void OnGiveUp();
    void HandleAdOnLoseAnimationEnded();
    void CloseLastChance();

    /// Goes on after an advertisement, or at once when the player has just seen one.
    void GoOn(bool hasWatchedAd, const Engine::Action<>& next);

    AdInterstitialHelper _interstitial{_context.Services().AdIntegration()};
    bool _isGameRestarted = false;
    bool _isLooseTracked = false; ///< Whether the server knows of the loss.
    bool _isTowerShown = false; ///< Whether the tower was shown to its end, so that the reward may follow.
    int32_t _rewardRequestId = 0;
    std::shared_ptr<RewardResponse> _pveRewardResponse; ///< The reward, which is null until the server has answered.
    /// The window that offers to go on, while it is open.
    std::shared_ptr<UISystem::PVEPostgameLastChanceController> _lastChanceController;
};

} // namespace Gameplay
