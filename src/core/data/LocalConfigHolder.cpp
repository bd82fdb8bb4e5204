/*
 * Creates the holder's tables, and includes their headers because make_shared needs the complete
 * types.
 */
#include "core/data/LocalConfigHolder.h"

#include "core/data/AdjustEvents.h"
#include "core/data/EffectVisuals.h"
#include "core/data/ItemVisuals.h"
#include "core/data/MatchVisuals.h"
#include "core/data/ProgressVisuals.h"
#include "core/data/SharedAsset.h"

namespace Client {

const LocalConfigHolder& LocalConfigHolder::Default() { return SharedAsset<LocalConfigHolder>(); }

LocalConfigHolder::LocalConfigHolder()
{
    // Deduces each table's type from the pointer passed in and puts a new, empty table into it.
    // The names in the call below are the members, which hide the classes of the same name.
    const auto make = []<class... T>(std::shared_ptr<T>&... tables) { ((tables = std::make_shared<T>()), ...); };
    make(VisualRoomsConfig, VisualItemsConfig, VisualArsenalSectionConfig, VisualItemFlowConfig, VisualPlayerConfig,
         VisualCharacterConfig, VisualNewLeagueConfig, VisualHSVConfig, VisualSponsorConfig, VisualFameLevelConfig,
         VisualConsumablesConfig, VisualTrailConfig, AdjustEventsConfig);
}

} // namespace Client
