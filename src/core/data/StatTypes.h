#pragma once

#include <cstdint>

namespace Client {

/// The stats of a player that gear improves.
enum class PlayerStatTypes : int32_t { None, Accuracy, Speed, Loft, Stamina, Concentration };

enum class BallStatTypes : int32_t { None, Power, Trajectory, Spin, Critical };

/// The extra that a lucky throw gets beyond its stats.
enum class ExtraEffectType : int32_t { None, Critical, Focus, Luck };

} // namespace Client
