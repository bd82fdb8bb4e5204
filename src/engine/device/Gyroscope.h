#pragma once

#include "engine/base/Quaternion.h"

namespace Engine {

/// How the player holds the phone. A desktop has no such sensor: there it reads what was set, level at first.
struct Gyroscope {
    bool Available = false;
    bool Enabled = false;
    Quaternion Attitude;
};

/// The one gyroscope.
Gyroscope& Gyro();

} // namespace Engine
