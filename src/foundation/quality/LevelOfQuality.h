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

/// That a device earns which draws so many frames a second.
constexpr LevelOfQuality GetRealQuality(float fps)
{
    return fps <= 15.0f ? LevelOfQuality::Low
        : fps <= 25.0f  ? LevelOfQuality::Medium
        : fps <= 45.0f  ? LevelOfQuality::High
                        : LevelOfQuality::Ultra;
}

} // namespace Client::Quality
