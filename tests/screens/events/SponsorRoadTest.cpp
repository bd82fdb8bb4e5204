/*
 * Builds the sponsor road from fame levels made up here and checks its rows and the place of the
 * car for a number of followers. The helpers turn plain numbers into levels and a configuration,
 * so that a test reads as a list of thresholds.
 */
#include <gtest/gtest.h>

#include "model/fame/FameLevels.h"
#include "screens/events/activities/SponsorRoad.h"

using namespace Shared::Messages::Configs;
using UISystem::SponsorRoad;

namespace {

std::shared_ptr<FameLevel> MakeLevel(int32_t id, int32_t followers, const std::vector<int32_t>& steps)
{
    auto level = std::make_shared<FameLevel>();
    level->Id = id;
    level->Followers = followers;
    for (const int32_t needed : steps) {
        const auto step = std::make_shared<FameStep>();
        step->FameStepId = "step_" + std::to_string(needed);
        step->Followers = needed;
        level->FameSteps.push_back(step);
    }
    return level;
}

SponsorRoad Road(const std::vector<std::shared_ptr<FameLevel>>& levels, int32_t followers)
{
    FameLevelConfig config;
    for (const auto& level : levels)
        config.FameLevels.push_back(level);
    return SponsorRoad::Build(config, followers, nullptr, nullptr);
}

} // namespace

TEST(SponsorRoadTest, HasARowForEachPlaceAndItsCarAtTheFollowers)
{
    const std::vector levels{MakeLevel(1, 0, {}), MakeLevel(2, 100, {200, 300}), MakeLevel(3, 1000, {1200})};
    using Row = SponsorRoad::CellType;
    // The first level gives the start alone. Each later level gives a row and one per step, with a
    // separator between levels and the finish at the end.
    const std::vector expected{Row::Start,     Row::Level, Row::Step, Row::Step,
                               Row::Separator, Row::Level, Row::Step, Row::Finish};
    std::vector<Row> rows;
    for (const auto& row : Road(levels, 0).Cells)
        rows.push_back(row.Type);
    EXPECT_EQ(rows, expected);

    // The whole part is the index of the row and the rest a fixed place within it: 0.8 at the
    // start, 0.6 at a level, 0.23 at a step. So 1000 followers reach level 3 in row 5, at 5.6.
    const std::pair<int32_t, float> places[] = {{0, 0.8f},    {100, 1.6f},  {200, 2.23f},
                                                {300, 3.23f}, {1000, 5.6f}, {1200, 6.23f}};
    float last = 0.0f;
    for (const auto& [followers, place] : places) {
        EXPECT_NEAR(Road(levels, followers).FollowersProgress, place, 0.001f) << followers;
        const float between = Road(levels, followers + 50).FollowersProgress;
        // Followers between two thresholds must never move the car back behind the one already
        // reached.
        EXPECT_GE(between, place);
        EXPECT_GT(place, last);
        last = place;
    }
    EXPECT_TRUE(Road({MakeLevel(1, 0, {})}, 50).Cells.empty());
}
