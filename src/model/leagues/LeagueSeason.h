#pragma once

#include <cstdint>
#include <memory>

#include "model/Members.h"

namespace Orvel::Vesk::Leagues::Contract::Requests {

struct LeagueReward {
    Text Id; ///< The id of one of the league's `LeagueRewards`.
    bool Claimed = false;

    static LeagueReward CreateEmptyReward() { return {}; }

    MEMBERS(MEMBER(Id), MEMBER(Claimed))
};

} // namespace Orvel::Vesk::Leagues::Contract::Requests

namespace Shared::Messages::Leagues {

/// One season of the leagues, in Unix seconds.
struct LeagueVersionInfo {
    int32_t Version = 0; ///< The season's number.
    int32_t Timestamp = 0;
    int32_t ExpireTimestamp = 0; ///< The last second of the season.

    BUILT_FROM_MEMBERS
    MEMBERS(MEMBER(Version), MEMBER(Timestamp), MEMBER(ExpireTimestamp))
};

/// The player's part in one season of a league.
struct LeagueInfo {
    Text LeagueId;
    int32_t Place = 0;
    int64_t SoftCount = 0; ///< The silver earned in the season, by which players are ranked.
    /// The reward, null while there is none.
    std::shared_ptr<Orvel::Vesk::Leagues::Contract::Requests::LeagueReward> Reward;
    std::shared_ptr<LeagueVersionInfo> VersionInfo;

    MEMBERS(MEMBER(LeagueId), MEMBER(Place), MEMBER(SoftCount), MEMBER(Reward), MEMBER(VersionInfo))
};

} // namespace Shared::Messages::Leagues
