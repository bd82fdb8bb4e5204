#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Text.h"

namespace Shared::Messages {
namespace Configs {
struct FameLevelConfig;
struct SponsorsConfig;
} // namespace Configs
namespace Fame {
struct FameStepProgress;
}
namespace Models {
struct PlayerSharedFameInfo;
}
} // namespace Shared::Messages

namespace UISystem {

/// The player's career as a road of rows, the first at its foot, and how far the player has come on it.
struct SponsorRoad {
    enum class CellType : int32_t { Level, Step, Separator, Start, Finish };

    struct SponsorCellData {
        CellType Type{};
        int32_t LevelId = 0;
        Engine::Text SponsorId = ""; ///< The sponsor that is signed on this level. It is empty without one.
        bool IsSponsorPremium = false;
        int32_t Followers = 0; ///< The followers that the level or step needs.
        // The following values are only set for steps.
        Engine::Text StepId = "";
        std::vector<Engine::Text> PVELevels{}; ///< The towers in their order.
        /// The player's progress in the step, which is null before the step was reached.
        std::shared_ptr<Shared::Messages::Fame::FameStepProgress> StepProgress{};
        Engine::Text ChestIconName = ""; ///< The icon of the next tower's box.
        int32_t TowerType = 0; ///< The place of the next tower, from 1 on. It is 0 without one.
        bool IsMirrored = false; ///< Every other step of a level lies on the left of the road.

        bool IsUnlocked() const;
        int PassedLevels() const;
    };

    std::vector<SponsorCellData> Cells;
    float FollowersProgress = 0.0f; ///< The place in rows: row 3 reaches from 3 to 4.

    /// Makes the road of all levels but the one that everybody starts on. The last two arguments may be null.
    static SponsorRoad Build(const Shared::Messages::Configs::FameLevelConfig& levels, int32_t followers,
                             const Shared::Messages::Configs::SponsorsConfig* sponsors,
                             const Shared::Messages::Models::PlayerSharedFameInfo* fame);
};

} // namespace UISystem
