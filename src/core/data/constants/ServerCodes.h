#pragma once

#include <cstdint>

/// The answers of the servers' list of versions and of the version file.
namespace Game::Constants {

inline constexpr int32_t RESPONSE_CODE_OK = 200;
inline constexpr int32_t RESPONSE_CODE_SERVER_BUSY_ON_SERVER_URL = 502;
inline constexpr int32_t RESPONSE_CODE_SERVER_BUSY_ON_BEST_VERSION = 503;

} // namespace Game::Constants
