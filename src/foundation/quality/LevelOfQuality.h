#pragma once

#include <cstdint>

namespace Client::Quality {

/// The costs that the graphics may have. `Default` is no level: it marks what holds for the levels that nothing else is
/// said of.
enum class LevelOfQuality : int32_t { Default = -1, Low, Medium, High, Ultra };

/// Gives the level one step down. The lowest stays the lowest.
constexpr LevelOfQuality LowerLevelOfQuality(LevelOfQuality level)
{
    return level == LevelOfQuality::High ? LevelOfQuality::Medium : LevelOfQuality::Low;
}

/// Gives the level for a device by the number of frames that it draws a second.
constexpr LevelOfQuality GetRealQuality(float fps)
{
    return fps <= 15.0f ? LevelOfQuality::Low
        : fps <= 25.0f  ? LevelOfQuality::Medium
        : fps <= 45.0f  ? LevelOfQuality::High
                        : LevelOfQuality::Ultra;
}

} // namespace Client::Quality
