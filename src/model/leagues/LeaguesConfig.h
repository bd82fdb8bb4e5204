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

/// What a range of places of a league earns at the end of a season.
struct LeagueRewards {
    Text Id;
    int32_t RangeMin = 0; ///< the first place is 1
    int32_t RangeMax = 0; ///< included
    List<std::shared_ptr<Entities::Templates::ItemWithCount>> Rewards; ///< the first is the chest shown for the range

    MEMBERS(MEMBER(Id), MEMBER(RangeMin), MEMBER(RangeMax), MEMBER(Rewards))
};

struct LeagueDescription {
    Text Id;
    int32_t Order = 0; ///< the higher, the better the league
    int32_t PromotionRange = 0; ///< so many of the first places rise; negative: nobody does
    int32_t DemotionRange = 0; ///< places after this one fall; negative: nobody does
    int32_t MaxPlayers = 0; ///< of one table
    int32_t TargetAlivePlayers = 0;
    float CardsMultiplyer = 0.0f;
    List<std::shared_ptr<Configs::LeagueRewards>> LeagueRewards;

    /// The first reward whose range holds the place; null when there is none.
    Text GetRewardId(int32_t position) const;

    MEMBERS(MEMBER(Id), MEMBER(Order), MEMBER(PromotionRange), MEMBER(DemotionRange), MEMBER(MaxPlayers),
            MEMBER(TargetAlivePlayers), MEMBER(CardsMultiplyer), MEMBER(LeagueRewards))
};

/// The ladder of leagues, and the seasons in which they are played.
struct LeaguesConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "LeaguesConfig";
    Text FirstLeagueStartString = "";
    int32_t StartingVersion = 0; ///< number of the season before the first
    int32_t FallbackSeasonTimestamp = 0; ///< when that one began
    int32_t LengthInHours = 24; ///< of a season
    int32_t BasketLifetimeInHours = 0;
    Text StartingLeague;
    List<std::shared_ptr<LeagueDescription>> LeagueDescriptions;

    /// In UTC; the first moment of all when the text is blank. Fails when it is no date.
    DateTime FirstLeagueStart() const;

    /// The lowest and the highest. They fail without leagues.
    std::shared_ptr<LeagueDescription> FirstLeague() const;
    std::shared_ptr<LeagueDescription> LastLeague() const;
    /// Null when there is none.
    std::shared_ptr<LeagueDescription> GetById(const Text& id) const;
    /// The next league up or down; at the end of the ladder its last league. They fail for an unknown league.
    std::shared_ptr<LeagueDescription> GetNext(const Text& currentLeague) const;
    std::shared_ptr<LeagueDescription> GetPrevious(const Text& currentLeague) const;
    /// The season that holds the moment.
    Leagues::LeagueVersionInfo GetCurrentLeagueInfo(DateTime utcNow) const;

    MEMBERS(MEMBER(FirstLeagueStartString), COMPUTED(FirstLeagueStart), MEMBER(StartingVersion),
            MEMBER(FallbackSeasonTimestamp), MEMBER(LengthInHours), MEMBER(BasketLifetimeInHours),
            MEMBER(StartingLeague), MEMBER(LeagueDescriptions), MEMBERS_OF(BaseConfig))
};

struct LeagueRatingRange {
    Text LeagueId = "";
    int32_t Min = 0;
    int32_t Max = 0; ///< included

    /// Both ends included. `random` is the generator that phone and server share.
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

    /// Null when there is none.
    std::shared_ptr<LeagueRatingRange> GetRange(const Text& leagueId) const;
    /// Of the ranges that hold the rating the one that begins lowest, or null.
    std::shared_ptr<LeagueRatingRange> GetRangeByRating(int32_t rating) const;

    MEMBERS(MEMBER(RatingRanges), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages
