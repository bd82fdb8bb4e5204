#pragma once

#include <array>
#include <memory>

#include "core/data/EffectVisuals.h"
#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "screens/system/MetaMenuObjectProvider.h"
#include "ui/widgets/CoinFlow.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Shared::Messages {
struct MatchCompleted;
}

namespace UISystem {

class MatchResultFlowView final : public BaseView {
public:
    Engine::Ref<CoinFlow> SoftCurrencyFlow;
    Engine::Ref<CoinFlow> RatingFlow;
    Engine::Ref<CoinFlow> FollowersFlow;

    FIELDS(FIELDS_OF(BaseView), FIELD(SoftCurrencyFlow), FIELD(RatingFlow), FIELD(FollowersFlow))
};

/// Lets the rewards of the last match fly into the main menu, once: the new followers, then rating and silver, whose
/// counters run up to what the player has. Silver that was bought back after a defeat flies too. Until the end the menu
/// takes no touches.
class MatchResultFlowController final : public WindowController<MatchResultFlowView> {
public:
    MatchResultFlowController(Client::IPlayerData& playerData, const MetaMenuObjectProvider& objectProvider);

    /// Sets the place from which everything flies, and where the followers fly to. The window hides itself and then
    /// calls back, once, also when nothing flies or somebody else hides it.
    void Setup(const Engine::SceneObject& start, const Engine::SceneObject& followersTarget, Engine::Action<> callback);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;
    void OnWindowDidHide() override;

private:
    using FlowType = Client::VisualItemFlowConfig::FlowType;

    void Check();
    void FlyFollowers();
    void FlyRating();
    void FlySilver();
    void Play(CoinFlow& flow, FlowType type, const Engine::SceneObject* target);
    bool IsWon() const;

    Client::IPlayerData& _playerData;
    const MetaMenuObjectProvider& _objectProvider;
    Engine::Action<> _callback;
    Engine::Ref<const Engine::SceneObject> _startTransform;
    Engine::Ref<const Engine::SceneObject> _followersTransform;
    std::shared_ptr<Shared::Messages::MatchCompleted> _lastMatchData;
    uint64_t _returnedSilver = 0;
    Engine::Subscriptions _next; ///< The subscriptions that start what follows the latest flight.
    Engine::Subscriptions _counters; ///< The subscriptions of the counters that run while things arrive.
};

} // namespace UISystem
