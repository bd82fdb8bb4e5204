#pragma once

#include <cstdint>

namespace Shared::Messages {

/// How the player throws.
enum class ControlType : int32_t {
    Slingshot,
    Swipe,
    SlingshotWithoutAim,
    SlingshotReverseVisual,
    SlingshotReverseVisualWithoutAim,
};

} // namespace Shared::Messages
