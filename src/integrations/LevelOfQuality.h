#pragma once

#include <cstdint>

namespace Client::Quality {

/// How much the graphics may cost. `Default` is no level: it marks what holds for those that nothing else is said of.
enum class LevelOfQuality : int32_t { Default = -1, Low, Medium, High, Ultra };

/// One step down; from the highest down to the lowest.
constexpr LevelOfQuality LowerLevelOfQuality(LevelOfQuality level)
{
    return level == LevelOfQuality::High ? LevelOfQuality::Medium : LevelOfQuality::Low;
}

} // namespace Client::Quality
