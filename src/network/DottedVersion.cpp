#include "network/DottedVersion.h"

#include <charconv>
#include <stdexcept>
#include <string>

namespace Network {

DottedVersion::DottedVersion(std::string_view text)
{
    int32_t* const parts[] = {&Major, &Minor, &Build, &Revision};
    const char* place = text.data();
    const char* const end = place + text.size();
    size_t count = 0;
    for (; count < std::size(parts); ++count) {
        const auto [next, error] = std::from_chars(place, end, *parts[count]);
        if (error != std::errc() || *parts[count] < 0)
            break;
        place = next;
        if (place == end || *place != '.') {
            ++count;
            break;
        }
        ++place;
    }
    if (place != end || count < 2 || text.ends_with('.'))
        throw std::invalid_argument("Not a version: \"" + std::string(text) + "\"");
}

} // namespace Network
