#pragma once

#include <cstdint>

#include "foundation/BindType.h"
#include "model/player/PlayerComponents.h"

namespace Client {

class EntityTemplatesHolder;

/// The sums of the player's gear and of the balls on the rack.
class PlayerItemStats final {
public:
    /// The gear's stats together, each of which goes up to 100.
    const IReadOnlyBindType<int32_t>& TotalStats() const { return _totalStats; }
    const IReadOnlyBindType<int32_t>& AccuracyStat() const { return _accuracyStat; }
    const IReadOnlyBindType<int32_t>& SpeedStat() const { return _speedStat; }
    const IReadOnlyBindType<int32_t>& LoftStat() const { return _loftStat; }
    const IReadOnlyBindType<int32_t>& StaminaStat() const { return _staminaStat; }
    const IReadOnlyBindType<int32_t>& ConcentrationStat() const { return _concentrationStat; }
    const IReadOnlyBindType<int32_t>& PowerStat() const { return _powerStat; }
    const IReadOnlyBindType<int32_t>& TrajectoryStat() const { return _trajectoryStat; }
    const IReadOnlyBindType<int32_t>& SpinStat() const { return _spinStat; }
    const IReadOnlyBindType<int32_t>& CriticalStat() const { return _criticalStat; }
    const IReadOnlyBindType<uint64_t>& EquipRate() const { return _equipRate; }
    const IReadOnlyBindType<float>& Charisma() const { return _charisma; }

    /// Adds up the stats of the active preset and of the rack, both given by template ids. An item that the player does
    /// not own, or whose level the configs do not know, counts for nothing.
    void UpdateStats(const Engine::List<Engine::Text>& arsenal, const Engine::List<Engine::Text>& rackspot,
                     const Shared::Messages::Models::PlayerSharedInventory& sharedInventory,
                     const EntityTemplatesHolder& templateHolder);
    /// The value holds until the next update.
    void SetPlayerSpeed(int32_t speed) { _speedStat.Set(speed); }

private:
    BindType<int32_t> _totalStats;
    BindType<int32_t> _accuracyStat;
    BindType<int32_t> _speedStat;
    BindType<int32_t> _loftStat;
    BindType<int32_t> _staminaStat;
    BindType<int32_t> _concentrationStat;
    BindType<int32_t> _powerStat;
    BindType<int32_t> _trajectoryStat;
    BindType<int32_t> _spinStat;
    BindType<int32_t> _criticalStat;
    BindType<uint64_t> _equipRate;
    BindType<float> _charisma;
};

} // namespace Client
