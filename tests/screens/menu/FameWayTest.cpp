/*
 * Checks where a number of followers stands on the way between two marks, a mark being a level or
 * a step within it. The table runs Find and ProgressOf over one config of three levels, and at the
 * end an empty config has to give no level.
 */
#include "screens/menu/FameWay.h"

#include <gtest/gtest.h>

#include "model/fame/FameLevels.h"

using namespace Shared::Messages::Configs;
using UISystem::FameWay;

namespace {

std::shared_ptr<FameLevel> Level(int32_t id, int32_t followers, std::vector<int32_t> steps = {})
{
    auto level = std::make_shared<FameLevel>();
    level->Id = id;
    level->Followers = followers;
    level->FameSteps = Engine::EMPTY;
    for (const int32_t step : steps) {
        level->FameSteps.push_back(std::make_shared<FameStep>());
        level->FameSteps.back()->Followers = step;
    }
    return level;
}

struct WayCase {
    const char* Name;
    int64_t Followers;
    int32_t Level;
    int64_t From, To;
    float Progress;
};

} // namespace

TEST(FameWay, LeadsFromTheLastStepToTheNext)
{
    FameLevelConfig config;
    config.FameLevels = {Level(1, 100, {150, 200}), Level(2, 1000), Level(3, 3000)};
    // Progress is the share of the way covered: 600 lies between 200 and 1000, so (600 - 200) /
    // (1000 - 200) is 0.5. Below the first level it is held at 0. At the top From equals To, so
    // there is no share to work out, and it is 1.
    const WayCase cases[] = {
        {"below the first level", 0, 1, 100, 150, 0.0f},       {"before the first step", 125, 1, 100, 150, 0.5f},
        {"between two steps", 175, 1, 150, 200, 0.5f},         {"after the last step", 600, 1, 200, 1000, 0.5f},
        {"a level without steps", 1500, 2, 1000, 3000, 0.25f}, {"the top", 9000, 3, 3000, 3000, 1.0f},
    };
    for (const WayCase& wanted : cases) {
        SCOPED_TRACE(wanted.Name);
        const FameWay way = FameWay::Find(config, wanted.Followers);
        // NextLevel has to be set even at the top, where no higher level exists.
        ASSERT_TRUE(way.Level && way.NextLevel);
        EXPECT_EQ(way.Level->Id, wanted.Level);
        EXPECT_EQ(way.From, wanted.From);
        EXPECT_EQ(way.To, wanted.To);
        EXPECT_FLOAT_EQ(way.ProgressOf(wanted.Followers), wanted.Progress);
    }
    EXPECT_FALSE(FameWay::Find(FameLevelConfig(), 5).Level);
}
