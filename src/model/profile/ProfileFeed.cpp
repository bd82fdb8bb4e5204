/*
 * Checks the made-up news events for repeated ids, passing over null entries.
 */
#include "model/profile/ProfileFeed.h"

#include <algorithm>

namespace Shared::Messages::Configs {

bool JournalFakeEventsConfig::Validate() const
{
    Set<Text> ids;
    return std::ranges::all_of(Events, [&](const auto& event) { return !event || ids.Add(event->Id); });
}

} // namespace Shared::Messages::Configs
