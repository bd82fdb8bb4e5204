#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/entities/Templates.h"

namespace Shared::Messages {

namespace Leagues {
struct LeagueVersionInfo;
}

namespace Configs {

/// The reward at the end of a season for a range of a league's places.
struct LeagueRewards {
    Text Id;
    int32_t RangeMin = 0; ///< The first place of the range. Places count from 1.
    int32_t RangeMax = 0; ///< The last place of the range.
    /// The first reward is the chest that is shown for the range.
    List<std::shared_ptr<Entities::Templates::ItemWithCount>> Rewards;

    MEMBERS(MEMBER(Id), MEMBER(RangeMin), MEMBER(RangeMax), MEMBER(Rewards))
};

struct LeagueDescription {
    Text Id;
    int32_t Order = 0; ///< The better the league, the higher this number.
    /// The number of players, from the first place on, who rise. With a negative number nobody does.
    int32_t PromotionRange = 0;
    int32_t DemotionRange = 0; ///< Whoever stands behind this place falls; with a negative number nobody does.
    int32_t MaxPlayers = 0; ///< The most players in one table.
    int32_t TargetAlivePlayers = 0;
    float CardsMultiplyer = 0.0f;
    List<std::shared_ptr<Configs::LeagueRewards>> LeagueRewards;

    /// Gives the first reward whose range holds the place, or null.
    Text GetRewardId(int32_t position) const;

    MEMBERS(MEMBER(Id), MEMBER(Order), MEMBER(PromotionRange), MEMBER(DemotionRange), MEMBER(MaxPlayers),
            MEMBER(TargetAlivePlayers), MEMBER(CardsMultiplyer), MEMBER(LeagueRewards))
};

/// The ladder of leagues, and the seasons in which they are played.
struct LeaguesConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "LeaguesConfig";
    Text FirstLeagueStartString = "";
    int32_t StartingVersion = 0; ///< The number of the season before the first one.
    int32_t FallbackSeasonTimestamp = 0; ///< The moment when the season before the first one began.
    int32_t LengthInHours = 24; ///< The length of a season.
    int32_t BasketLifetimeInHours = 0;
    Text StartingLeague;
    List<std::shared_ptr<LeagueDescription>> LeagueDescriptions;

    /// Gives the start in UTC, or the first moment of all when the text is blank. Fails when the text is no date.
    DateTime FirstLeagueStart() const;

    /// These give the lowest and the highest league. They fail without leagues.
    std::shared_ptr<LeagueDescription> FirstLeague() const;
    std::shared_ptr<LeagueDescription> LastLeague() const;
    /// The answer is null for an unknown league.
    std::shared_ptr<LeagueDescription> GetById(const Text& id) const;
    /// These give the next league up or down, and at an end of the ladder the league there. They fail for an unknown
    /// league.
    std::shared_ptr<LeagueDescription> GetNext(const Text& currentLeague) const;
    std::shared_ptr<LeagueDescription> GetPrevious(const Text& currentLeague) const;
    /// Gives the season that the moment lies in.
    Leagues::LeagueVersionInfo GetCurrentLeagueInfo(DateTime utcNow) const;

    MEMBERS(MEMBER(FirstLeagueStartString), COMPUTED(FirstLeagueStart), MEMBER(StartingVersion),
            MEMBER(FallbackSeasonTimestamp), MEMBER(LengthInHours), MEMBER(BasketLifetimeInHours),
            MEMBER(StartingLeague), MEMBER(LeagueDescriptions), MEMBERS_OF(BaseConfig))
};

struct LeagueRatingRange {
    Text LeagueId = "";
    int32_t Min = 0;
    int32_t Max = 0; ///< The greatest rating of the range.

    /// Draws a rating; both ends of the range can come. `random` is the generator that phone and server share.
    template <class PcgRandom>
    int32_t GetRandValue(PcgRandom& random) const
    {
        return random.GetInt32(Min, Max);
    }

    MEMBERS(MEMBER(LeagueId), MEMBER(Min), MEMBER(Max))
};

struct LeagueRatingsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "LeagueRatingsConfig";
    List<std::shared_ptr<LeagueRatingRange>> RatingRanges = EMPTY;

    /// The answer is null for an unknown league.
    std::shared_ptr<LeagueRatingRange> GetRange(const Text& leagueId) const;
    /// Gives the range that holds the rating, or null. Of several it is the one that begins lowest.
    std::shared_ptr<LeagueRatingRange> GetRangeByRating(int32_t rating) const;

    MEMBERS(MEMBER(RatingRanges), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages
