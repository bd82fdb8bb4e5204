/*
 * Checks the lookups of the league configs on data built in memory: the season that a moment falls
 * into, the start time read from text, the neighbours of a league on the ladder, and the record
 * that covers a place or a rating. Each test fills a config of its own and calls its getters
 * directly, so the tests share no state and can run in any order.
 */
#include "model/leagues/LeaguesConfig.h"

#include <gtest/gtest.h>

#include "model/leagues/LeagueSeason.h"

using namespace Shared;
using namespace Shared::Messages::Configs;

namespace {

std::shared_ptr<LeagueDescription> League(const char* id, int32_t order)
{
    auto league = std::make_shared<LeagueDescription>();
    league->Id = id;
    league->Order = order;
    return league;
}

} // namespace

TEST(LeaguesConfig, NumbersSeasonsFromTheFirstStart)
{
    LeaguesConfig leagues;
    leagues.FirstLeagueStartString = "1970-01-12T13:46:40"; // This is the Unix time 1000000.
    leagues.StartingVersion = 10;
    leagues.FallbackSeasonTimestamp = 77;

    // One second before the start, the fallback timestamp 77 and the bare starting version hold,
    // and the season ends at the moment asked about. From the start on, a season covers 86,400
    // seconds with both ends included: 1,000,000 + 86,400 - 1 = 1,086,399, and the next second
    // opens version 12.
    const struct {
        int32_t Now, Version, Start, End;
    } cases[] = {
        {999'999, 10, 77, 999'999},
        {1'000'000, 11, 1'000'000, 1'086'399},
        {1'086'399, 11, 1'000'000, 1'086'399},
        {1'086'400, 12, 1'086'400, 1'172'799},
    };
    for (const auto& [now, version, start, end] : cases) {
        SCOPED_TRACE(now);
        const auto season = leagues.GetCurrentLeagueInfo(DateTime::FromUnixSeconds(now));
        EXPECT_EQ(season.Version, version);
        EXPECT_EQ(season.Timestamp, start);
        EXPECT_EQ(season.ExpireTimestamp, end);
    }
}

TEST(LeaguesConfig, ReadsItsStartOrSaysThatItCannot)
{
    LeaguesConfig leagues;
    EXPECT_EQ(leagues.FirstLeagueStart(), DateTime());
    // The offset is taken off, so 02:00 at +02:00 is midnight UTC.
    leagues.FirstLeagueStartString = "2024-01-01 02:00:00 +02:00";
    EXPECT_EQ(leagues.FirstLeagueStart(), DateTime(2024, 1, 1));
    leagues.FirstLeagueStartString = "soon";
    EXPECT_THROW(leagues.FirstLeagueStart(), std::invalid_argument);
}

TEST(LeaguesConfig, ClimbsAndDescendsTheLadder)
{
    LeaguesConfig leagues;
    EXPECT_THROW(leagues.FirstLeague(), std::out_of_range);
    EXPECT_THROW(leagues.LastLeague(), std::out_of_range);

    // The list is out of order, so the neighbours have to come from Order and not from the place
    // in the list. At either end of the ladder a league is its own neighbour.
    leagues.LeagueDescriptions = {League("gold", 3), League("wood", 1), League("iron", 2), League("steel", 2)};
    const struct {
        const char *League, *Next, *Previous;
    } cases[] = {
        {"wood", "iron", "wood"}, // Of two equal leagues the first is entered from below, and the last from above.
        {"iron", "gold", "wood"},
        {"gold", "gold", "steel"},
    };
    for (const auto& [league, next, previous] : cases) {
        SCOPED_TRACE(league);
        EXPECT_EQ(leagues.GetNext(league)->Id, next);
        EXPECT_EQ(leagues.GetPrevious(league)->Id, previous);
    }
    try {
        leagues.GetNext("tin");
        FAIL();
    } catch (const std::out_of_range& error) {
        EXPECT_STREQ(error.what(), "Current league not found: tin");
    }
}

TEST(LeaguesConfig, FindsRangesOfPlacesAndRatings)
{
    LeagueDescription league;
    league.LeagueRewards = {std::make_shared<LeagueRewards>(LeagueRewards{"top", 1, 3, {}}),
                            std::make_shared<LeagueRewards>(LeagueRewards{"rest", 4, 10, {}})};
    // Both ends of a range belong to it, so place 3 is still "top".
    EXPECT_EQ(league.GetRewardId(3), "top");
    EXPECT_EQ(league.GetRewardId(5), "rest");
    EXPECT_TRUE(league.GetRewardId(11).IsAbsent());

    LeagueRatingsConfig ratings;
    // Both ranges hold 500, and "wood" wins although "iron" stands before it.
    ratings.RatingRanges = {std::make_shared<LeagueRatingRange>(LeagueRatingRange{"iron", 500, 1999}),
                            std::make_shared<LeagueRatingRange>(LeagueRatingRange{"wood", 0, 999})};
    EXPECT_EQ(ratings.GetRangeByRating(500)->LeagueId, "wood");
    EXPECT_EQ(ratings.GetRangeByRating(1000)->LeagueId, "iron");
    EXPECT_FALSE(ratings.GetRangeByRating(2000));
}
