#pragma once

#include <cstdint>

namespace Tutorial {

/// Where a player is in the first-time tutorial. Stored on the device by name.
enum class TutorialStage : int32_t { Empty, First, Second, Third, Fourth, Fifth, Six, Seven, Eight, Last };

} // namespace Tutorial
