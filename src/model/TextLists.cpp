/*
 * Cuts texts of configs into pieces and reads whole numbers from them.
 */
#include "model/TextLists.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Number.h"

namespace Shared::Messages {

std::vector<std::string_view> SplitText(std::string_view text, char separator)
{
    // The pieces are views into the caller's characters, which must outlive them. "3-7" cut at '-'
    // gives "3" and "7"; an empty text gives one empty piece.
    std::vector<std::string_view> pieces;
    for (size_t end = text.find(separator); end != std::string_view::npos; end = text.find(separator)) {
        pieces.push_back(text.substr(0, end));
        text.remove_prefix(end + 1);
    }
    pieces.push_back(text);
    return pieces;
}

int32_t ToWholeNumber(std::string_view text)
{
    if (const auto number = Engine::ParseInt(text))
        return *number;
    throw std::invalid_argument(Engine::Format("\"{0}\" is no whole number", text));
}

} // namespace Shared::Messages
