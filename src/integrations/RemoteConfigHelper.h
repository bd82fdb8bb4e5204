#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Client {

/// The settings that a remote service could change. There is no such service, so nothing has a value.
class RemoteConfigHelper final {
public:
    static std::optional<bool> GetBoolValue(std::string_view /*key*/) { return std::nullopt; }
    static std::optional<int64_t> GetLongValue(std::string_view /*key*/) { return std::nullopt; }
    static std::optional<std::string> GetStringValue(std::string_view /*key*/) { return std::nullopt; }
};

} // namespace Client
