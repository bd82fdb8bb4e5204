#pragma once

#include <cstdint>

namespace Tutorial {

/// The place of a player in the first-time tutorial. It is stored on the device by name.
enum class TutorialStage : int32_t { Empty, First, Second, Third, Fourth, Fifth, Six, Seven, Eight, Last };

} // namespace Tutorial
