#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "engine/base/Map.h"

namespace Client {

using AnalyticValue = std::variant<std::monostate, int32_t, int64_t, uint64_t, float, bool, std::string>;
/// What is told with an event of analytics.
using AnalyticParameters = Engine::Map<std::string, AnalyticValue>;

} // namespace Client
