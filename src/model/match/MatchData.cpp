/*
 * Removes null throws before renumbering, which dereferences each throw and the one before it.
 */
#include "model/match/MatchData.h"

namespace Shared::Messages {

void MatchData::OnAfterDeserialize()
{
    std::erase(Throws.Items(), nullptr);
    // The first index stays: 4, 9, 9 becomes 4, 5, 6.
    for (size_t i = 1; i < Throws.size(); ++i)
        Throws[i]->ThrowIndex = static_cast<int32_t>(static_cast<uint32_t>(Throws[i - 1]->ThrowIndex) + 1);
}

} // namespace Shared::Messages
