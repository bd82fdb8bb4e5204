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
    std::shared_ptr<Shared::Messages::Configs::FameLevel> Level; ///< It is null only when there are no levels.
    std::shared_ptr<Shared::Messages::Configs::FameLevel> NextLevel; ///< At the top, this is the same level.
    std::shared_ptr<Shared::Messages::Configs::FameStep> NextStep; ///< It is null where a level comes next.
    int64_t From = 0;
    int64_t To = 0;

    static FameWay Find(const Shared::Messages::Configs::FameLevelConfig& config, int64_t followers);

    /// Gives the share of the way, from 0 to 1. It is 1 where nothing comes next.
    float ProgressOf(int64_t followers) const;
};

} // namespace UISystem
