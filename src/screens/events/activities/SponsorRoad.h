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

/// The player's career as a road of rows, the first at its foot, and how far they have come on it.
struct SponsorRoad {
    enum class CellType : int32_t { Level, Step, Separator, Start, Finish };

    struct SponsorCellData {
        CellType Type{};
        int32_t LevelId = 0;
        Engine::Text SponsorId = ""; ///< signed on this level; empty without one
        bool IsSponsorPremium = false;
        int32_t Followers = 0; ///< needed for the level or step
        // Of steps only.
        Engine::Text StepId = "";
        std::vector<Engine::Text> PVELevels{}; ///< the towers in their order
        std::shared_ptr<Shared::Messages::Fame::FameStepProgress> StepProgress{}; ///< null before it was reached
        Engine::Text ChestIconName = ""; ///< of the next tower's box
        int32_t TowerType = 0; ///< that tower's place, from 1 on; 0 without one
        bool IsMirrored = false; ///< every other step of a level lies on the left of the road

        bool IsUnlocked() const;
        int PassedLevels() const;
    };

    std::vector<SponsorCellData> Cells;
    float FollowersProgress = 0.0f; ///< in rows: row 3 reaches from 3 to 4

    /// Of all levels but the one that everybody starts on. The last two may be null.
    static SponsorRoad Build(const Shared::Messages::Configs::FameLevelConfig& levels, int32_t followers,
                             const Shared::Messages::Configs::SponsorsConfig* sponsors,
                             const Shared::Messages::Models::PlayerSharedFameInfo* fame);
};

} // namespace UISystem
