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

/// Nothing of it is a tower's own.
using PVEPrepairGameState = PrepairGameState;

/// Sets everything up that the throws need, introduces the lane, and then the tower.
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

    // Won
    void HandleCompleteTowerAnimationEnded();
    void OnPveLevelRewardResponse(const std::shared_ptr<RewardResponse>& response);
    void OnErrorResponse(const std::shared_ptr<Shared::Messages::ErrorResponse>& response);
    void ShowPVEReward();
    void ShowPveWinChest();

    // Lost
    void HandleFailTowerAnimationEnded();
    void OnLooseTracked(const std::shared_ptr<Shared::Messages::Fame::OnPveLooseResponse>& response);
    void OnRestartLevel();
    void HandleTowerStartAnimationEnded();
    void OnGiveUp();
    void HandleAdOnLoseAnimationEnded();
    void CloseLastChance();

    /// After an advertisement, unless the player has just seen one.
    void GoOn(bool hasWatchedAd, const Engine::Action<>& next);

    AdInterstitialHelper _interstitial{_context.Services().AdIntegration()};
    bool _isGameRestarted = false;
    bool _isLooseTracked = false; ///< the server knows
    bool _isTowerShown = false; ///< to its end, and the reward may follow
    int32_t _rewardRequestId = 0;
    std::shared_ptr<RewardResponse> _pveRewardResponse; ///< null until the server has answered
    std::shared_ptr<UISystem::PVEPostgameLastChanceController> _lastChanceController; ///< while it is open
};

} // namespace Gameplay
