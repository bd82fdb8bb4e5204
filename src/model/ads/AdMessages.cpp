/*
 * Writes a pushed advertisement reward as one line of text, its placement first, then its entity.
 */
#include "model/ads/AdMessages.h"

#include "engine/base/Format.h"
#include "model/ads/Placements.h"

namespace Shared::Messages {

std::string AdPlacementRewardReceivedResponse::ToString() const
{
    return Engine::Format("AdPlacementRewardReceivedResponse: {0}-{1}", PlacementId, EntityId);
}

} // namespace Shared::Messages
