/*
 * Parses the warp's text anew on each call, so no result is kept.
 */
#include "model/session/TestingMessages.h"

namespace Shared::Messages::Testing {

std::optional<TimeSpan> WarpTimeRequest::WarpTimeSpan() const
{
    return TimeSpan::Parse(TimeSpanString).value_or(TimeSpan());
}

} // namespace Shared::Messages::Testing
