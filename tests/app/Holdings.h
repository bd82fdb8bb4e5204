/*
 * Turns a player's purse and inventory into a set of texts, so that two states can be compared
 * whatever the order of the entities.
 */
#pragma once

#include <set>
#include <string>

#include "core/data/PlayerData.h"
#include "model/entities/Entities.h"
#include "wire/Records.h"

/// Gives everything that the player can pay with or raise.
inline std::multiset<std::string> HoldingsOf(const Client::IPlayerData& player)
{
    // Equal texts stay separate entries, so losing one of two twins shows.
    std::multiset<std::string> holdings{std::to_string(player.CurrenrySilver().Get()) + " silver",
                                        std::to_string(player.CurrenryGold().Get()) + " gold"};
    for (const auto& entity : player.PlayerInventory().GetEntities())
        holdings.insert(Wire::ToText(*entity));
    return holdings;
}
