#pragma once

#include "local_server/Call.h"

namespace LocalServer {

/// Moves the quests that count this statistic ("Strikes", "SilverSpent"...), and tells the client.
void Count(Call& call, const char* statistic, int64_t amount);

/// Begins a season of the pass, by its record, in place of the running one, whose rewards come now at the latest.
void StartSeason(Call& call, const Json& record);
/// Gives the reward that waits on a level of a season, which is an item of its reward line. The answer is null when
/// none waits.
Json CollectSeasonReward(Call& call, const Json& season, Json& item, bool isPaid);
/// Gives the reward for the place in the league that has ended. The answer is null when none waits.
Json CollectLeagueReward(Call& call);
/// Adds points of the season pass.
void AddRewardPoints(Call& call, int amount);
/// Adds followers, with the new levels and steps of fame that they reach.
void AddFollowers(Call& call, int64_t amount);
/// Adds silver that was won in the season of the league.
void AddLeagueSilver(Call& call, int64_t amount);

/// Replaces quests, seasons and leagues whose time is over, and adds what the player lacks.
void RenewProgress(Call& call);
/// Replaces quests, seasons, leagues and all running events whose time is over, where the server has events.
void Renew(Call& call);
/// Begins the progress of a player who has nothing but the first components. A newcomer begins with the tutorial.
void Begin(Call& call, bool isNewcomer);

} // namespace LocalServer
