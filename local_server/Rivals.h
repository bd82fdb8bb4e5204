#pragma once

#include "local_server/Call.h"

namespace LocalServer {

/// The player as others see them.
Json ProfileOf(const Call& call);
/// A player who does not exist: the same one for the same number.
Json MakeRival(const Call& call, uint32_t number, int rating);

/// The table of a league's season, best first, the player among made-up rivals.
Json LeagueTable(const Call& call, const Json& leagueInfo);
/// The player's place in it, from 1.
int PlaceInLeague(const Call& call, const Json& leagueInfo);

} // namespace LocalServer
