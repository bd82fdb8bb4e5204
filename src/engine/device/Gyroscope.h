#pragma once

#include "engine/base/Quaternion.h"

namespace Engine {

/// Tells how the player holds the phone. A desktop has no such sensor: there it reads the values that were set, level
/// at first.
struct Gyroscope {
    bool Available = false;
    bool Enabled = false;
    Quaternion Attitude;
};

/// Gives the one gyroscope.
Gyroscope& Gyro();

} // namespace Engine
