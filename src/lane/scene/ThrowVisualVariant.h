#pragma once

#include <cstdint>

namespace Gameplay {

/// Tells whether the bowler is seen throwing, or only the ball. Replays hold the number.
enum class ThrowVisualVariant : int32_t { WithAnimation, WithoutAnimation };

} // namespace Gameplay
