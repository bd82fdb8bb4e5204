#pragma once

#include "local_server/Call.h"

namespace LocalServer {

/// Gives a player who signs in the beginnings of all running events, and replaces the events that are over.
void RenewEvents(Call& call);

/// Takes a player of the lava event up or out after a match.
void PlayLavaEvent(Call& call, bool isWon);

/// Keeps what a video of this place adds to the player's latest reward: silver, or a card of a box. It is given once,
/// and null takes it back.
void PromiseForVideo(Call& call, const char* place, Json what);

/// Gives the offers that run for the player, to be changed.
Json& ChangeOffers(Call& call);
/// Begins an offer, or begins it anew when it runs already.
void StartOffer(Call& call, const std::string& group);

} // namespace LocalServer
