#pragma once

#include <cstdint>
#include <string_view>

namespace Network {

/// A version such as "1.7.12": two to four whole numbers, of which the missing ones are -1.
struct DottedVersion {
    /// Throws `std::invalid_argument` for anything else.
    explicit DottedVersion(std::string_view text);

    int32_t Major = -1;
    int32_t Minor = -1;
    int32_t Build = -1;
    int32_t Revision = -1;
};

} // namespace Network
