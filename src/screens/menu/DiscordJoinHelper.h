#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Action.h"

namespace Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents {
struct GetEventRewardResponse;
struct OnRewardableEventResponse;
} // namespace Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents
namespace UISystem {
class BaseController;
class DiscordJoinPopupController;
} // namespace UISystem

namespace Client {

/// Invites the player once to the players' chat server, and gives the reward when they come back from there. A claim
/// that fails is made again at a later visit of the menu.
class DiscordJoinHelper final : public Engine::Object {
public:
    explicit DiscordJoinHelper(CoreLoop::CoreServices& services);
    ~DiscordJoinHelper();

    bool CanShowPopupOrReward() const;
    /// Invites the player, or gives the reward, and calls back once, when all is over.
    void StartDiscordFlow(Engine::Action<> callback);

private:
    using Reported = Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents::OnRewardableEventResponse;
    using Rewarded = Orvel::Vesk::Serializer::Prototypes::Messages::RewardableEvents::GetEventRewardResponse;

    bool ShouldShowJoinPopup() const;
    bool CanShowRewardForJoin() const;

    void OnPauseChanged(bool isPaused);
    void OnPopupHidden(UISystem::BaseController&);
    void CheckForReward();
    void ShowWaiting();
    void OnReported(const std::shared_ptr<Reported>& response);
    void OnRewarded(const std::shared_ptr<Rewarded>& response);
    void StopListening();
    void OnFlowEnded();

    CoreLoop::CoreServices& _services;
    Engine::Action<> _flowCallback;
    std::shared_ptr<UISystem::BaseController> _waitingController; ///< The waiting window, while an answer is awaited.
    PendingRequest<Reported> _report;
    PendingRequest<Rewarded> _claim;
    bool _isAppPaused = false;
    bool _isRewardFlowStarted = false;
    bool _isJoinReported = false;
};

} // namespace Client
