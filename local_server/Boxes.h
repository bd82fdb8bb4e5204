#pragma once

#include "local_server/Call.h"

namespace LocalServer {

using Rows = std::vector<const Json*>;
Rows RowsOf(const Json& list);
/// Takes one row out at random. `weight` names the member that says how often a row comes against the others.
const Json& TakeByWeight(Call& call, Rows& rows, const char* weight);

/// Draws what a box holds beside money, as numbers by template: of each rarity as many cards as its window says and as
/// the player's sponsor and league add, none that is found in later tours only, and now and then boosters.
Json DrawBox(Call& call, const Json& box);
Json DrawCardPack(Call& call, const Json& pack);
/// Draws one card more, as likely of a rarity as the box's other cards are. Gives the item's id.
std::string DrawExtraCard(Call& call, const Json& box);

/// Answers whether the player has no card of an item yet. Boosters are never new.
bool IsNewCard(const Call& call, const std::string& itemId);
/// Gives the number of cards of an item that the player has a use for: what all levels to come need, less the cards
/// already held.
int MissingCards(const Call& call, const std::string& itemId);
/// Answers whether the player must reach a later tour, or grow more famous, before cards of an item are found.
bool IsLocked(const Call& call, const std::string& itemId, int room);

} // namespace LocalServer
