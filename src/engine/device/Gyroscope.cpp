/*
 * Holds the program's single gyroscope state, created at the first call.
 */
#include "engine/device/Gyroscope.h"

namespace Engine {

Gyroscope& Gyro()
{
    static Gyroscope gyroscope;
    return gyroscope;
}

} // namespace Engine
