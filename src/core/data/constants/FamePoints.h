#pragma once

#include <cstdint>

namespace Game::Constants {

/// The qualities of a throw that earn fame points.
enum class FamePointsValuesTypes : int32_t { Speed, Toss, Spin, Accuracy, ThrowResultSuccess, ThrowResultFail, None };

} // namespace Game::Constants
