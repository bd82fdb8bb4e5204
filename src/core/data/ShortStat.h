#pragma once

#include "core/data/PlayerData.h"

namespace Client {

/// Gives the player's record that others see as well. It is all zero until the server has told it.
inline const Shared::Messages::ShortPlayerData::ShortPlayerDataStat& ShortStatOf(const IPlayerData& player)
{
    static const Shared::Messages::ShortPlayerData::ShortPlayerDataStat NONE;
    const auto& stats = player.Stats().Get();
    return stats && stats->ShortStat ? *stats->ShortStat : NONE;
}

} // namespace Client
