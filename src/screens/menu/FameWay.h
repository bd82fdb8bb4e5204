#pragma once

#include <cstdint>
#include <memory>

namespace Shared::Messages::Configs {
struct FameLevel;
struct FameLevelConfig;
struct FameStep;
} // namespace Shared::Messages::Configs

namespace UISystem {

/// The way between what the player's followers have reached last and what they reach next: a step of a fame level, or a
/// level.
struct FameWay {
    /// The level that was reached last, which is null only when there are none.
    std::shared_ptr<Shared::Messages::Configs::FameLevel> Level;
    /// The next level. At the top, it is the one that was reached last.
    std::shared_ptr<Shared::Messages::Configs::FameLevel> NextLevel;
    /// The next step, which is null where a level comes next.
    std::shared_ptr<Shared::Messages::Configs::FameStep> NextStep;
    int64_t From = 0;
    int64_t To = 0;

    static FameWay Find(const Shared::Messages::Configs::FameLevelConfig& config, int64_t followers);

    /// Gives the share of the way, from 0 to 1. It is 1 where nothing comes next.
    float ProgressOf(int64_t followers) const;
};

} // namespace UISystem
