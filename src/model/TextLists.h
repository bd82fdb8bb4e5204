#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

// Some configs write lists as text: "44,33,35", "sponsor_1,sponsor_2", "3-7".

namespace Shared::Messages {

/// The pieces between the separators, empty ones included.
std::vector<std::string_view> SplitText(std::string_view text, char separator);

/// Fails for anything but a whole number.
int32_t ToWholeNumber(std::string_view text);

} // namespace Shared::Messages
