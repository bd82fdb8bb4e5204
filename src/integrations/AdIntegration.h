#pragma once

#include <string_view>

#include "core/services/Forward.h"
#include "model/ads/Placements.h"

namespace Client {

/// Advertisements. This client has none to show.
class AdIntegration final : public Engine::Object {
public:
    AdIntegration(Network::NetworkLayer& /*networkLayer*/, ClientAnalytic& /*analytic*/, IPlayerData& /*playerData*/) {}

    void Start(std::string_view /*userId*/) {}
    void Stop() {}
    bool IsRewardAvalible(Shared::Messages::Placements::Configs::PlacementId /*placementId*/) const { return false; }
};

} // namespace Client
