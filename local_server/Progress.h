#pragma once

#include "local_server/Call.h"

namespace LocalServer {

/// Moves the quests that count this statistic ("Strikes", "SilverSpent"...), and tells the client.
void Count(Call& call, const char* statistic, int64_t amount);

/// Begins a season of the pass, by its record, in place of the running one.
void StartSeason(Call& call, const Json& record);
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
