#pragma once

#include <cstdint>
#include <memory>

#include "model/Members.h"

namespace Shared::Messages::Fame {

/// A tower that the player has won.
struct PVELevelProgress {
    Text PveLevel;

    MEMBERS(MEMBER(PveLevel))
};

struct FameStepProgress {
    Text FameStep;
    bool Unlocked = false;
    List<std::shared_ptr<PVELevelProgress>> LevelProgress; ///< The towers that the player has won.

    MEMBERS(MEMBER(FameStep), MEMBER(Unlocked), MEMBER(LevelProgress))
};

/// The player's way through one fame level; there is one for each level reached.
struct FameLevelProgress {
    int32_t FameLevel = 0;
    List<std::shared_ptr<FameStepProgress>> FameStepProgresses;
    Text SelectedSponsor; ///< The signed sponsor's id, null or empty while there is none.

    MEMBERS(MEMBER(FameLevel), MEMBER(FameStepProgresses), MEMBER(SelectedSponsor))
};

/// The gold that the towers give once a day (UTC).
struct DailyGoldInfo {
    int32_t LastGainedTimestamp = 0; ///< The Unix time of the last gain; 0 means never.

    /// Answers whether the gold of that moment's day was taken.
    bool IsGaned(int32_t timestamp) const;
    /// Gives the midnight after the last gain.
    int32_t GetNextDailyGold() const;

    MEMBERS(MEMBER(LastGainedTimestamp))
};

namespace FameLevelHelpers {

/// Gives the progress of the highest level, or null when there is none.
std::shared_ptr<FameLevelProgress> Current(const List<std::shared_ptr<FameLevelProgress>>& progress);

} // namespace FameLevelHelpers

} // namespace Shared::Messages::Fame
