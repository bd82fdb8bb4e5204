#pragma once

#include "local_server/Call.h"

namespace LocalServer {

/// Gives the player as others see them.
Json ProfileOf(const Call& call);
/// Makes up a player who does not exist. The same number gives the same person: a name, a face and what they like to
/// wear. There are as many people as the data have names for, and the numbers begin anew behind them.
Json MakeRival(const Call& call, uint32_t number, int rating);
/// Takes the number of any rival off a list, which holds all of them again when nobody is left.
uint32_t TakeRival(const Call& call, Json& waiting, uint32_t random);

/// Gives the table of a league's season, the best first, with the player among made-up rivals.
Json LeagueTable(const Call& call, const Json& leagueInfo);
/// Gives the player's place in the table, from 1.
int PlaceInLeague(const Call& call, const Json& leagueInfo);

} // namespace LocalServer
