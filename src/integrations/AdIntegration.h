#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "model/ads/Placements.h"

namespace Shared::Messages::Entities {
struct BaseEntity;
}

namespace Client {

/// Advertisements, by the place in the game that offers them. No provider is connected: nothing is ever available or
/// shown, so offers stay hidden and everybody goes on without them. A class that connects a provider derives from this
/// one.
class AdIntegration : public Engine::Object {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
    using Reward = std::shared_ptr<Shared::Messages::Entities::BaseEntity>;

    Engine::Event<PlacementId> AdForPlacementLoaded;
    /// The reward is null when only the screen gives one.
    Engine::Event<PlacementId, const Reward&> AdRewardForPlacementReceived;
    Engine::Event<PlacementId> AdRewardForPlacementFailed;
    Engine::Event<PlacementId> AdRewardForPlacementHidden; ///< The video is closed, with a reward or without.
    Engine::Event<> InterstitialHidden;

    AdIntegration(Network::NetworkLayer& /*networkLayer*/, ClientAnalytic& /*analytic*/, IPlayerData& playerData)
        : _playerData(playerData)
    {
    }
    virtual ~AdIntegration() = default;

    /// Starts the provider once the player is known.
    virtual void Start(std::string_view /*userId*/) { }
    virtual void Stop() { }

    /// Answers whether there are advertisements at all. Places that exist only for such offers stay hidden without
    /// them.
    virtual bool HasProvider() const { return false; }
    virtual bool IsRewardAvalible(PlacementId /*placementId*/) const { return false; }
    /// Answers whether to offer an advertisement: one is available, and the server lets the player watch another for
    /// this placement.
    bool CanOfferReward(PlacementId placementId) const;
    /// Shows a video with a reward. The answer is false when nothing is shown, and no event follows then. The payload
    /// comes back to the server with the reward.
    virtual bool TryShowRewardedVideo(PlacementId /*placementId*/, const std::string& /*payload*/ = {})
    {
        return false;
    }
    /// Shows the kind of advertisement that the placement has, such as a video with a reward.
    virtual bool TryShowAdForPlacement(PlacementId /*placementId*/, const std::string& /*payload*/ = {})
    {
        return false;
    }
    virtual bool TryShowInterstitial(PlacementId /*placementId*/) { return false; }

private:
    IPlayerData& _playerData;
};

} // namespace Client
