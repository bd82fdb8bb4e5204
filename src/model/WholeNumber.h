#pragma once

#include <cstdint>
#include <string_view>

namespace Shared::Messages {

/// Reads a number in the texts of a config, such as "3-7". Fails for anything but a whole number.
int32_t ToWholeNumber(std::string_view text);

} // namespace Shared::Messages
