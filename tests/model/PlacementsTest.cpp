/*
 * Checks how the shows of an ad placement are used up and come back, and how the ad configs find
 * templates and ad units. A Placement holds only state and is given its template with each call:
 * RecalculateShowsLeft fills it at first and refills it after the cooldown, and ConsumeShow takes
 * shows away. The daily time counts only once it is parsed, by ParseCooldownHour or by the
 * config's BuildIndex. Moments are passed in as Unix seconds, but the daily mode also reads the
 * wall clock, which its test holds still.
 */
#include "model/ads/Placements.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "model/ads/AdConfigs.h"

using namespace Shared;
using namespace Shared::Messages::Configs;
using Shared::Messages::Placements::Placement;
using Shared::Messages::Placements::Configs::CooldownMode;
using Shared::Messages::Placements::Configs::PlacementId;
using Shared::Messages::Placements::Configs::PlacementTemplate;

namespace {

constexpr int32_t NOW = 1'000'000;

// The cooldown of half an hour is the 1800 seconds that the tests below add.
PlacementTemplate MakeTemplate(CooldownMode mode, int32_t maxShows)
{
    PlacementTemplate placement;
    placement.CooldownMode = mode;
    placement.MaxShows = maxShows;
    placement.CooldownInHours = 0.5f;
    placement.Dryable = true;
    return placement;
}

} // namespace

TEST(Placements, DryRatioRoundsHalvesUp)
{
    const auto shows = [](bool dryable, float ratio) {
        PlacementTemplate placement = MakeTemplate(CooldownMode::Cycled, 5);
        placement.Dryable = dryable;
        Placement state;
        state.ResetShowsAndDry(placement, ratio);
        return state.ShowsLeft;
    };
    // Five shows at 0.5 are 2.5 and become 3, and at 0.3 they are 1.5 and become 2. A template
    // that is not dryable ignores the ratio and keeps all five.
    EXPECT_EQ(shows(true, 0.5f), 3);
    EXPECT_EQ(shows(true, 0.3f), 2);
    EXPECT_EQ(shows(false, 0.3f), 5);
}

TEST(Placements, UsedUpShowsComeBackAfterTheCooldown)
{
    const PlacementTemplate placement = MakeTemplate(CooldownMode::ZeroShows, 2);
    Placement state;
    state.RecalculateShowsLeft(NOW, placement, 2.0f);
    EXPECT_EQ(state.ShowsLeft, 4) << "the first shows are not held to the template's";
    EXPECT_EQ(state.NextCooldown, NOW);

    state.ConsumeShow(NOW + 10, placement);
    state.ConsumeShow(NOW + 20, placement);
    EXPECT_TRUE(state.CanShow());
    EXPECT_EQ(state.NextCooldown, NOW);
    // The time of the next cooldown has passed by now, but in this mode it counts only at zero
    // shows. One show is expected and not 4 - 2 = 2, so the surplus over the template's maximum of
    // 2 does not last through these calls.
    state.RecalculateShowsLeft(NOW + 30, placement, 1.0f);
    EXPECT_EQ(state.ShowsLeft, 1) << "nothing comes back while shows are left";

    // This takes the last show, and only that starts the cooldown, counted from this moment. The
    // refill comes at exactly 1800 seconds, not one earlier.
    state.ConsumeShow(NOW + 40, placement);
    EXPECT_FALSE(state.CanShow());
    EXPECT_EQ(state.NextCooldown, NOW + 40 + 1800);
    state.RecalculateShowsLeft(NOW + 40 + 1799, placement, 2.0f);
    EXPECT_EQ(state.ShowsLeft, 0);
    // The ratio of 2.0 gave four shows at first, but a refill stops at the template's maximum of
    // 2.
    state.RecalculateShowsLeft(NOW + 40 + 1800, placement, 2.0f);
    EXPECT_EQ(state.ShowsLeft, 2);
}

TEST(Placements, OtherModesKeepTheirOwnTime)
{
    // The day comes from this clock and not from NOW, which lies in January 1970.
    Engine::Clock::HoldWallClock(DateTime(2024, 4, 17, 9));
    PlacementTemplate daily = MakeTemplate(CooldownMode::Daily, 1);
    Placement state;
    state.RecalculateShowsLeft(NOW, daily, 1.0f);
    EXPECT_EQ(state.NextCooldown, DateTime(2024, 4, 18).UnixSeconds()) << "midnight until the time is read";
    daily.CooldownTime = "10-30";
    daily.ParseCooldownHour();
    // Passing the next cooldown itself as the present moment makes it due, so a new one is worked
    // out.
    state.RecalculateShowsLeft(state.NextCooldown, daily, 1.0f);
    EXPECT_EQ(state.NextCooldown, DateTime(2024, 4, 18, 10, 30).UnixSeconds()) << "tomorrow, though today's is ahead";
    // The held clock is shared, so later tests would see this date if it were not let go.
    Engine::Clock::Reset();

    // Here the cooldown runs from the first calculation, whether or not shows are used. At NOW +
    // 1800 the count goes from 3 back to 4, with no need to reach zero, and the next cooldown is
    // one length later, at NOW + 3600.
    const PlacementTemplate cycled = MakeTemplate(CooldownMode::Cycled, 4);
    state = Placement();
    state.RecalculateShowsLeft(NOW, cycled, 1.0f);
    state.ConsumeShow(NOW, cycled);
    state.RecalculateShowsLeft(NOW + 1799, cycled, 1.0f);
    EXPECT_EQ(state.ShowsLeft, 3);
    state.RecalculateShowsLeft(NOW + 1800, cycled, 1.0f);
    EXPECT_EQ(state.ShowsLeft, 4);
    EXPECT_EQ(state.NextCooldown, NOW + 3600);

    state = Placement();
    // The manual mode gives no shows by itself, despite a maximum of 4, and a value outside the
    // known modes throws.
    state.RecalculateShowsLeft(NOW, MakeTemplate(CooldownMode::Manual, 4), 1.0f);
    EXPECT_EQ(state.ShowsLeft, 0);
    EXPECT_THROW(state.RecalculateShowsLeft(NOW, MakeTemplate(CooldownMode(4), 4), 1.0f), std::out_of_range);
}

TEST(Placements, CooldownTimeIsReadOfDailyOnesOnly)
{
    PlacementTemplate placement = MakeTemplate(CooldownMode::Daily, 1);
    placement.CooldownTime = "06-30";
    placement.ParseCooldownHour();
    EXPECT_EQ(placement.GetCooldownTime(), std::pair(6, 30));
    // Missing text, a colon for the dash, no minutes, a word for the hour, and an hour past 23.
    for (const Text& wrong : {Text(), Text("10:30"), Text("10-"), Text("ten-30"), Text("24-00")}) {
        placement.CooldownTime = wrong;
        EXPECT_THROW(placement.ParseCooldownHour(), std::invalid_argument) << wrong.Str();
    }
    // The last wrong text, "24-00", is still set, but no other mode than the daily one has it
    // checked here.
    placement.CooldownMode = CooldownMode::Cycled;
    EXPECT_NO_THROW(placement.ParseCooldownHour());
}

TEST(Placements, ConfigFindsAdUnits)
{
    AdPlacementsConfig config;
    EXPECT_EQ(config.GetPlacementIdByServiceID("a"), PlacementId::Undefined);
    const auto add = [&](const char* unit, PlacementId id, PlacementAdType type) {
        auto mapping = std::make_shared<PlacementMapping>();
        mapping->ServiceAdId = unit;
        mapping->PlacementId = id;
        mapping->Platform = PlacementPlatform::Android;
        mapping->AdType = type;
        config.PlacementMappings.push_back(mapping);
    };
    // The unit "a" belongs to two placements, and the first in the list is the one found. Cinema
    // has two units, and the general lookup has to pass over the interstitial to reach "b".
    add("a", PlacementId::Cinema, PlacementAdType::Interstitial);
    add("b", PlacementId::Cinema, PlacementAdType::Rewarded);
    add("a", PlacementId::Calendar, PlacementAdType::Rewarded);

    EXPECT_EQ(config.GetServiceAdByIDandPlatform(PlacementId::Cinema, PlacementPlatform::Android), "b");
    EXPECT_EQ(config.GetInterstitialIdForPlatform(PlacementId::Cinema, PlacementPlatform::Android), "a");
    EXPECT_EQ(config.GetServiceAdByIDandPlatform(PlacementId::Cinema, PlacementPlatform::Ios), "");
    EXPECT_EQ(config.GetPlacementIdByServiceID("a"), PlacementId::Cinema);
}

TEST(Placements, ConfigKeepsItsIndexWhenANewOneFails)
{
    AdPlacementsConfig config;
    auto placement = std::make_shared<PlacementTemplate>(MakeTemplate(CooldownMode::Daily, 1));
    placement->CooldownTime = "10-30";
    config.PlacementTemplates = {placement};
    // The map already finds the template here, but its time still reads as 0:00, since only
    // BuildIndex parses it.
    EXPECT_EQ(config.GetPlacementsMap().Get(PlacementId::Undefined), placement);
    EXPECT_EQ(placement->GetCooldownTime(), std::pair(0, 0));
    config.BuildIndex();
    EXPECT_EQ(placement->GetCooldownTime(), std::pair(10, 30));

    config.PlacementTemplates.push_back(std::make_shared<PlacementTemplate>());
    // The failed build must leave the earlier map as it was, with one entry and not two or none.
    EXPECT_THROW(config.BuildIndex(), std::invalid_argument);
    EXPECT_EQ(config.GetPlacementsMap().size(), 1u);
}
