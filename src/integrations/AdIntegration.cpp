/*
 * Decides whether a rewarded advertisement is offered, asking the virtual IsRewardAvalible only
 * after the player's placement data agrees.
 */
#include "integrations/AdIntegration.h"

#include "core/data/PlayerData.h"

namespace Client {

bool AdIntegration::CanOfferReward(PlacementId placementId) const
{
    return _playerData.AdPlacementData().CanShowPlacement(placementId) && IsRewardAvalible(placementId);
}

} // namespace Client
