#pragma once

#include "local_server/Call.h"

namespace LocalServer {

/// Gives a player who signs in what the running events begin with, and replaces what is over.
void RenewEvents(Call& call);

/// Takes a player of the lava event up or out after a match.
void PlayLavaEvent(Call& call, bool isWon);

/// What a video of this place adds to what the player has just got: silver, or a card of a box. It is given once; null
/// takes it back.
void PromiseForVideo(Call& call, const char* place, Json what);

/// The offers that run for the player.
Json& ChangeOffers(Call& call);
/// Begins an offer, anew when it runs already.
void StartOffer(Call& call, const std::string& group);

} // namespace LocalServer
