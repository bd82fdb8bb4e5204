/*
 * Ranks the leagues, finds rewards and rating ranges, and computes the running season from the
 * clock. Neighbouring leagues are found by comparing `Order`, so gaps in the numbers do not
 * matter. Seasons are not stored here: they follow from the first start, the length and the
 * starting version, so changing one of these also moves or renumbers the season that is running.
 */
#include "model/leagues/LeaguesConfig.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Format.h"
#include "model/leagues/LeagueSeason.h"

namespace Shared::Messages::Configs {

static constexpr auto ANY_LEAGUE = [](const LeagueDescription&) { return true; };

Text LeagueDescription::GetRewardId(int32_t position) const
{
    // Both ends of a range count, and the first matching row wins where ranges overlap.
    const auto reward = FindFirst(LeagueRewards, [position](const Configs::LeagueRewards& rewards) {
        return rewards.RangeMin <= position && position <= rewards.RangeMax;
    });
    return reward ? reward->Id : Text();
}

DateTime LeaguesConfig::FirstLeagueStart() const
{
    // Blank text gives the default date, while other text that cannot be read throws.
    if (FirstLeagueStartString.Str().find_first_not_of(" \t\r\n\v\f") == std::string::npos)
        return DateTime();
    if (const auto start = DateTime::Parse(FirstLeagueStartString))
        return *start;
    throw std::invalid_argument(Engine::Format("\"{0}\" is no date and time", FirstLeagueStartString));
}

std::shared_ptr<LeagueDescription> LeaguesConfig::FirstLeague() const
{
    if (auto first = FindBest(LeagueDescriptions, &LeagueDescription::Order, std::less<>(), ANY_LEAGUE))
        return first;
    throw std::out_of_range("There are no leagues");
}

std::shared_ptr<LeagueDescription> LeaguesConfig::LastLeague() const
{
    if (auto last = FindBest(LeagueDescriptions, &LeagueDescription::Order, std::greater_equal<>(), ANY_LEAGUE))
        return last;
    throw std::out_of_range("There are no leagues");
}

std::shared_ptr<LeagueDescription> LeaguesConfig::GetById(const Text& id) const
{
    return FindBy(LeagueDescriptions, &LeagueDescription::Id, id);
}

static int32_t OrderOf(const LeaguesConfig& leagues, const Text& currentLeague)
{
    if (const auto current = leagues.GetById(currentLeague))
        return current->Order;
    throw std::out_of_range("Current league not found: " + currentLeague.Str());
}

std::shared_ptr<LeagueDescription> LeaguesConfig::GetNext(const Text& currentLeague) const
{
    const int32_t current = OrderOf(*this, currentLeague);
    // With orders 1, 2 and 5, league 2 is followed by 5. Nothing lies above 5, so the last league
    // comes back again.
    auto next = FindBest(LeagueDescriptions, &LeagueDescription::Order, std::less<>(),
                         [current](const LeagueDescription& league) { return league.Order > current; });
    return next ? next : LastLeague();
}

std::shared_ptr<LeagueDescription> LeaguesConfig::GetPrevious(const Text& currentLeague) const
{
    const int32_t current = OrderOf(*this, currentLeague);
    auto previous = FindBest(LeagueDescriptions, &LeagueDescription::Order, std::greater_equal<>(),
                             [current](const LeagueDescription& league) { return league.Order < current; });
    return previous ? previous : FirstLeague();
}

Leagues::LeagueVersionInfo LeaguesConfig::GetCurrentLeagueInfo(DateTime utcNow) const
{
    const int64_t start = FirstLeagueStart().UnixSeconds();
    const int64_t now = utcNow.UnixSeconds();
    // The time before the first start has `StartingVersion` to itself and ends one second before
    // that start, so the first real season is numbered one higher.
    if (now < start)
        return {StartingVersion, FallbackSeasonTimestamp, static_cast<int32_t>(start - 1)};
    // A length below one hour is raised to one, which keeps the division below from dividing by
    // zero. The product is taken in 64 bits so that it cannot overflow.
    const int64_t length = int64_t{std::max(LengthInHours, 1)} * 3600;
    // With a start of 1000000, a length of 168 hours (604800 seconds) and a time of 2000000, one
    // season has passed. The current one runs from 1604800 to 2209599 and is numbered
    // `StartingVersion` + 2.
    const int64_t passed = (now - start) / length;
    const int64_t seasonStart = start + passed * length;
    return {static_cast<int32_t>(int64_t{StartingVersion} + 1 + passed), static_cast<int32_t>(seasonStart),
            static_cast<int32_t>(seasonStart + length - 1)};
}

std::shared_ptr<LeagueRatingRange> LeagueRatingsConfig::GetRange(const Text& leagueId) const
{
    return FindBy(RatingRanges, &LeagueRatingRange::LeagueId, leagueId);
}

std::shared_ptr<LeagueRatingRange> LeagueRatingsConfig::GetRangeByRating(int32_t rating) const
{
    // Both ends count, so with ranges 0 to 100 and 100 to 200 a rating of 100 fits both, and the
    // lower `Min` wins.
    return FindBest(RatingRanges, &LeagueRatingRange::Min, std::less<>(),
                    [rating](const LeagueRatingRange& range) { return range.Min <= rating && rating <= range.Max; });
}

} // namespace Shared::Messages::Configs
