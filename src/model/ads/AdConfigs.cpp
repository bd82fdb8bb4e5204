/*
 * Finds advertising placements by id and translates between placements and the units of the
 * network. `BuildIndex` should run once the config is loaded, since the index that
 * `GetPlacementsMap` makes on demand leaves the cooldown times unread. The searches for units walk
 * the list of mappings and need no index.
 */
#include "model/ads/AdConfigs.h"

namespace Shared::Messages::Configs {

using Placements::Configs::PlacementId;
using Placements::Configs::PlacementTemplate;

void AdPlacementsConfig::BuildIndex()
{
    // Built aside, so that an id that comes twice throws while the former index still stands.
    PlacementsMap placements = IndexBy(PlacementTemplates, &PlacementTemplate::Id);
    // The index shares its records with `PlacementTemplates`, so the times read here show in both.
    for (const auto& [id, placement] : placements)
        placement->ParseCooldownHour();
    _placementsMap = std::move(placements);
}

const AdPlacementsConfig::PlacementsMap& AdPlacementsConfig::GetPlacementsMap()
{
    // An index that is present is not made anew, even if the templates changed since; that takes
    // `BuildIndex`.
    if (_placementsMap.IsAbsent())
        _placementsMap = IndexBy(PlacementTemplates, &PlacementTemplate::Id);
    return _placementsMap;
}

namespace {

template <class Test>
Text LastServiceAd(const List<std::shared_ptr<PlacementMapping>>& mappings, const Test& test)
{
    Text serviceAd = "";
    // The walk does not stop at a match: with units "a" and "b" both fitting, "b" wins.
    for (const auto& mapping : mappings)
        if (mapping && test(*mapping))
            serviceAd = mapping->ServiceAdId;
    return serviceAd;
}

} // namespace

Text AdPlacementsConfig::GetServiceAdByIDandPlatform(PlacementId id, PlacementPlatform platform) const
{
    return LastServiceAd(PlacementMappings, [&](const PlacementMapping& mapping) {
        return mapping.PlacementId == id && mapping.Platform == platform;
    });
}

Text AdPlacementsConfig::GetInterstitialIdForPlatform(PlacementId id, PlacementPlatform platform) const
{
    return LastServiceAd(PlacementMappings, [&](const PlacementMapping& mapping) {
        return mapping.PlacementId == id && mapping.Platform == platform
            && mapping.AdType == PlacementAdType::Interstitial;
    });
}

PlacementId AdPlacementsConfig::GetPlacementIdByServiceID(const Text& serviceID) const
{
    // Here the first match wins, unlike in the searches above.
    const auto mapping = FindBy(PlacementMappings, &PlacementMapping::ServiceAdId, serviceID);
    return mapping ? mapping->PlacementId : PlacementId::Undefined;
}

} // namespace Shared::Messages::Configs
