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
/// shown, so offers stay hidden and everybody goes on without them. Whoever connects one derives from this.
class AdIntegration : public Engine::Object {
public:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
    using Reward = std::shared_ptr<Shared::Messages::Entities::BaseEntity>;

    Engine::Event<PlacementId> AdForPlacementLoaded;
    Engine::Event<PlacementId, const Reward&> AdRewardForPlacementReceived; ///< null for what only the screen gives
    Engine::Event<PlacementId> AdRewardForPlacementFailed;
    Engine::Event<PlacementId> AdRewardForPlacementHidden; ///< the video is closed, with a reward or without
    Engine::Event<> InterstitialHidden;

    AdIntegration(Network::NetworkLayer& /*networkLayer*/, ClientAnalytic& /*analytic*/, IPlayerData& playerData)
        : _playerData(playerData)
    {
    }
    virtual ~AdIntegration() = default;

    /// Once the player is known.
    virtual void Start(std::string_view /*userId*/) { }
    virtual void Stop() { }

    /// Whether there are advertisements at all. Places that only have them for an offer stay hidden without.
    virtual bool HasProvider() const { return false; }
    virtual bool IsRewardAvalible(PlacementId /*placementId*/) const { return false; }
    /// Whether to offer one: it is available, and the server lets the player watch another for this placement.
    bool CanOfferReward(PlacementId placementId) const;
    /// False when nothing is shown; no event follows then. The payload comes back to the server with the reward.
    virtual bool TryShowRewardedVideo(PlacementId /*placementId*/, const std::string& /*payload*/ = {})
    {
        return false;
    }
    /// A rewarded video, or whatever else the placement has.
    virtual bool TryShowAdForPlacement(PlacementId /*placementId*/, const std::string& /*payload*/ = {})
    {
        return false;
    }
    virtual bool TryShowInterstitial(PlacementId /*placementId*/) { return false; }

private:
    IPlayerData& _playerData;
};

} // namespace Client
