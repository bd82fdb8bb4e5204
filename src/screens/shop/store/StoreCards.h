#pragma once

#include <span>
#include <vector>

#include "core/services/Forward.h"
#include "screens/arsenal/ItemCardData.h"
#include "screens/shop/store/ShopAdFreeCell.h"

// These functions give the present content of the store's sections as cards. A thing that the game's configs do not
// know is left out, with a line in the log.

namespace Shared::Messages {
struct PlayerShop;
}

namespace UISystem::StoreCards {

std::vector<ItemCard> Chests(Client::CoreLoop::CoreServices& services, const Shared::Messages::PlayerShop& shop);
std::vector<ItemCard> Silver(Client::CoreLoop::CoreServices& services, const Shared::Messages::PlayerShop& shop);
/// Gives the boosters. Their texts and pictures are those of the kind of booster.
std::vector<ItemCard> Boosters(Client::CoreLoop::CoreServices& services, const Shared::Messages::PlayerShop& shop);
/// Gives the cards that are recommended to the player.
std::vector<ItemCard> Recommended(Client::CoreLoop::CoreServices& services);

/// Gives an item for each placement that has a reward.
std::vector<FreeItem> FreeItems(Client::CoreLoop::CoreServices& services, const Shared::Messages::PlayerShop& shop,
                                std::span<const ShopAdCard::PlacementId> placements);

} // namespace UISystem::StoreCards
