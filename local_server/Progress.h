#pragma once

#include "local_server/Call.h"

namespace LocalServer {

/// Moves the quests that count this statistic ("Strikes", "SilverSpent"...), and tells the client.
void Count(Call& call, const char* statistic, int64_t amount);

/// Begins a season of the pass, by its record, in place of the running one, whose rewards come now at the latest.
void StartSeason(Call& call, const Json& record);
/// Gives what waits on a level of a season, an item of its reward line. Null when nothing does.
Json CollectSeasonReward(Call& call, const Json& season, Json& item, bool isPaid);
/// Gives what the place in the league that has ended brings. Null when nothing waits.
Json CollectLeagueReward(Call& call);
/// Points of the season pass.
void AddRewardPoints(Call& call, int amount);
/// Reaches new levels and steps of fame.
void AddFollowers(Call& call, int64_t amount);
/// Silver won in the season of the league.
void AddLeagueSilver(Call& call, int64_t amount);

/// Replaces quests, seasons and leagues whose time is over, and adds what the player lacks.
void RenewProgress(Call& call);
/// The same with all running events, where the server has them.
void Renew(Call& call);
/// For a player who has nothing but the first components; a newcomer begins with the tutorial.
void Begin(Call& call, bool isNewcomer);

} // namespace LocalServer
