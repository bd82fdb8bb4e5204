#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "engine/base/Map.h"

namespace Client {

using AnalyticValue = std::variant<std::monostate, int32_t, int64_t, uint64_t, float, bool, std::string>;
/// What is told with an event of analytics.
using AnalyticParameters = Engine::Map<std::string, AnalyticValue>;

/// Such as the player's stats, to which others may be added.
template <class Name, class Value>
AnalyticParameters ParametersOf(const Engine::Map<Name, Value>& values)
{
    AnalyticParameters parameters;
    for (const auto& [name, value] : values)
        parameters.Set(name, value);
    return parameters;
}

} // namespace Client
