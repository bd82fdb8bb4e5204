#pragma once

#include <cstdint>
#include <string>
#include <variant>

#include "engine/base/Map.h"

namespace Client {

using AnalyticValue = std::variant<std::monostate, int32_t, int64_t, uint64_t, float, bool, std::string>;
/// The values that are told with an event of analytics.
using AnalyticParameters = Engine::Map<std::string, AnalyticValue>;

/// Makes parameters of values such as the player's stats. Others may be added to them.
template <class Name, class Value>
AnalyticParameters ParametersOf(const Engine::Map<Name, Value>& values)
{
    AnalyticParameters parameters;
    for (const auto& [name, value] : values)
        parameters.Set(name, value);
    return parameters;
}

} // namespace Client
