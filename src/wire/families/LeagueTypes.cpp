/*
 * Lists the messages, configs and records of the leagues. The messages take 111 to 114, between
 * cheats that hold 110 and 115 in the same series.
 */
#include "model/entities/Entities.h"
#include "model/leagues/LeagueMessages.h"
#include "model/leagues/LeagueSeason.h"
#include "model/leagues/LeaguesConfig.h"
#include "model/match/ShortPlayerData.h"
#include "wire/families/Families.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Leagues;

Wire::Rows Wire::LeagueTypes()
{
    // LeagueReward is written with its whole namespace, which no directive above opens. It is a
    // different class from LeagueRewards.
    static constexpr Row ROWS[] = {
        Message<GetRatingRequest>(111),
        Message<GetRatingResponse>(112),
        Message<PromoteLeagueRequest>(113),
        Message<PromoteLeagueResponse>(114),
        Config<LeaguesConfig>(46),
        Config<LeagueRatingsConfig>(48),
        Record<LeagueDescription>(),
        Record<LeagueInfo>(),
        Record<LeagueRatingRange>(),
        Record<LeagueRewards>(),
        Record<LeagueVersionInfo>(),
        Record<RatingSlot>(),
        Record<Orvel::Vesk::Leagues::Contract::Requests::LeagueReward>(),
    };
    return ROWS;
}
