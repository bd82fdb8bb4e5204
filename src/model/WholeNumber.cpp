/*
 * Reads a whole number through the engine's parser, and throws `std::invalid_argument` with the
 * text quoted when that gives none.
 */
#include "model/WholeNumber.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Number.h"

namespace Shared::Messages {

int32_t ToWholeNumber(std::string_view text)
{
    if (const auto number = Engine::ParseInt(text))
        return *number;
    throw std::invalid_argument(Engine::Format("\"{0}\" is no whole number", text));
}

} // namespace Shared::Messages
