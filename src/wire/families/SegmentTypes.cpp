/*
 * Supplies the wire layer with two groups of types: those for A/B tests and those for shop
 * recommendations.
 */
#include "model/segments/ABTests.h"
#include "model/shop/Recommendations.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Configs;

Wire::Rows Wire::SegmentTypes()
{
    // Rows are grouped by topic, not by number, so the config numbers run 53, 54, 79 and then back
    // to 28. Look through the whole table before taking a number.
    static constexpr Row ROWS[] = {
        Message<StartABTestRequest>(200),
        Message<StartABTestResponse>(201),
        Message<StopCurrentABTestRequest>(202),
        Message<StopCurrentABTestResponse>(203),
        Config<ABGroupingConfig>(53),
        Record<GroupRange>(),
        Config<RfmAbTestConfig>(54),
        Record<RfmByAB>(),
        Config<ABTestsConfig>(79),

        Message<CheckRecommendationsRequest>(99),
        Message<CheckRecommendationsResponse>(100),
        Config<RecommendationConfig>(28),
        Record<EntityRecommendation>(),
    };
    return ROWS;
}
