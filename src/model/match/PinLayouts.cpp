/*
 * Derives the set of deleted ids from the layouts, and must run again when they change.
 */
#include "model/match/PinLayouts.h"

namespace Shared::Messages::Configs {

void PinLayoutConfig::BuildDeletedLayoutsSet()
{
    // Ids from an earlier build must not linger.
    DeletedLayouts = EMPTY;
    for (const auto& layout : Layouts)
        if (layout && layout->Deleted)
            DeletedLayouts.Add(layout->Id);
}

} // namespace Shared::Messages::Configs
