/*
 * Checks an achievement that counts how far a number has grown, the choice of fallback data by
 * rating, and the rule that the events of a journal have different ids. An achievement is created
 * from a template and the number at that time, is then given later values of the number through
 * AddProgress, and starts afresh with Reset.
 */
#include <gtest/gtest.h>

#include "model/player/PlayerDataFallback.h"
#include "model/profile/Achievements.h"
#include "model/profile/ProfileData.h"
#include "model/profile/ProfileFeed.h"

using namespace Shared;
using namespace Shared::Messages;
using namespace Shared::Messages::Configs;

TEST(Achievement, CountsGrowthOnly)
{
    AchievementTemplate wins;
    wins.Id = "wins";
    wins.Condition->AchivementTargetCounter = 13;
    auto achievement = Achievement::Create(wins, 10, 1000);
    // Progress is the sum of the rises since the last number seen, starting from 10. 15 adds 5, 12
    // adds nothing but becomes the new base, and 20 adds 8, which makes the 13 that the template
    // asks for.
    const struct {
        int64_t Number, Progress;
        AchievementState State;
    } cases[] = {
        {15, 5, AchievementState::InProgress},
        {12, 5, AchievementState::InProgress},
        {20, 13, AchievementState::Completed},
    };
    for (const auto& [number, progress, state] : cases) {
        EXPECT_EQ(achievement.AddProgress(number), state == AchievementState::Completed);
        EXPECT_EQ(achievement.ProgressCounter, progress);
        EXPECT_EQ(achievement.State, state);
    }
    // Further progress still reports completion, but must not turn a sent achievement back into a
    // completed one.
    achievement.State = AchievementState::Sent;
    EXPECT_TRUE(achievement.AddProgress(21));
    EXPECT_EQ(achievement.State, AchievementState::Sent);

    // Reset takes the time before the number, the other way round from Create.
    achievement.Reset(2000, 30, wins);
    EXPECT_EQ(achievement.ProgressCounter, 0);
    EXPECT_EQ(achievement.State, AchievementState::InProgress);
    EXPECT_FALSE(achievement.Expired(INT32_MAX)); // An achievement without a period never expires.

    wins.ScoringPeriodInHours = 24;
    achievement.Reset(2000, 30, wins);
    EXPECT_EQ(achievement.PeriodEnd, 2000 + 86'400);
    // The last second of the period still counts, and the achievement expires one second later.
    EXPECT_FALSE(achievement.Expired(2000 + 86'400));
    EXPECT_TRUE(achievement.Expired(2000 + 86'401));
}

TEST(ProfileDataFallback, IsTheLastWhoseRangeHoldsTheRating)
{
    ProfileDataFallbackConfig config;
    EXPECT_THROW(config.GetFallbackByRating(1), std::out_of_range);
    for (const auto& [min, max] : {std::pair(0, 999), std::pair(500, 1500)}) {
        auto fallback = std::make_shared<Entities::PlayerDataFallback>();
        fallback->RatingRange = std::make_shared<Entities::ProfailMinMaxPair>(Entities::ProfailMinMaxPair{min, max});
        config.PlayerDataFallbacks.push_back(fallback);
    }
    // Both ranges hold 500 and 999, and the later one wins. No range holds 2000, which falls back
    // to the first entry.
    const std::pair<int32_t, size_t> cases[] = {{499, 0}, {500, 1}, {999, 1}, {1500, 1}, {2000, 0}};
    for (const auto& [rating, place] : cases)
        EXPECT_EQ(config.GetFallbackByRating(rating), config.PlayerDataFallbacks[place]) << rating;
}

TEST(JournalFakeEvents, HaveIdsOfTheirOwn)
{
    JournalFakeEventsConfig journal;
    EXPECT_TRUE(journal.Validate());
    for (const char* id : {"a", "b"})
        journal.Events.push_back(std::make_shared<JournalFakeEvent>(JournalFakeEvent{id, "text"}));
    EXPECT_TRUE(journal.Validate());
    // Only the id matters here, since "a" and "b" already shared their text.
    journal.Events.push_back(std::make_shared<JournalFakeEvent>(JournalFakeEvent{"a", "text"}));
    EXPECT_FALSE(journal.Validate());
}
