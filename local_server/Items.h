#pragma once

#include <optional>

#include "local_server/Call.h"

namespace LocalServer {

/// Adds to a number that may not be there yet.
void Add(Json& number, int64_t amount);

/// Gives the player what the template stands for, and answers with the item as the client shows it. Chests and card
/// packs open.
Json Give(Call& call, const std::string& templateId, int count = 1);

/// Shortens the time of the chest that is being unlocked.
void HurryWinChest(Call& call);

/// Lets boxes begin to open now that would do so only in the future, as the machine's clock was set back.
void RenewBoxes(Call& call);

/// Chooses the cards that the store recommends for a day.
void RenewRecommendations(Call& call);

/// Puts a chest of the grade, won in the room, into a free slot of the menu. The answer is null when all are taken.
Json AddWinChest(Call& call, const std::string& grade, int room);
/// Offers a chest for the match just played to a winner who has no free slot: it is opened at once for gold, or lost.
Json OfferWinChest(Call& call, const std::string& grade, int room);

/// Takes an amount of "Gold" or "Silver" from the player. Refuses when the player has less.
void Pay(Call& call, const std::string& currency, int64_t amount);
void Earn(Call& call, const std::string& currency, int64_t amount);

/// Gives the chest that an id stands for in a room, or in the player's last one when none is named: that of a group,
/// else the id itself.
std::string ChestInRoom(const Call& call, const std::string& chestOrGroup, std::optional<int> room = {});

/// Gives the parameters of an owned item's level, or of another level of it. Throws when there are none.
const Json& LevelOf(const Call& call, const Json& item, int steps = 0);
/// Counts the worth of the player's equipment anew.
void UpdateWorth(Call& call);

} // namespace LocalServer
