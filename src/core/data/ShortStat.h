#pragma once

#include "core/data/PlayerData.h"

namespace Client {

/// The player's record that others see as well; all zero until the server has told it.
inline const Shared::Messages::ShortPlayerData::ShortPlayerDataStat& ShortStatOf(const IPlayerData& player)
{
    static const Shared::Messages::ShortPlayerData::ShortPlayerDataStat NONE;
    const auto& stats = player.Stats().Get();
    return stats && stats->ShortStat ? *stats->ShortStat : NONE;
}

} // namespace Client
