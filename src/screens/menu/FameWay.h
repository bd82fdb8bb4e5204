#pragma once

#include <cstdint>
#include <memory>

namespace Shared::Messages::Configs {
struct FameLevel;
struct FameLevelConfig;
struct FameStep;
} // namespace Shared::Messages::Configs

namespace UISystem {

/// Where so many followers stand between what their fame has reached last and what it reaches next: a step of a level,
/// or a level.
struct FameWay {
    std::shared_ptr<Shared::Messages::Configs::FameLevel> Level; ///< null only when there are none
    std::shared_ptr<Shared::Messages::Configs::FameLevel> NextLevel; ///< the same at the top
    std::shared_ptr<Shared::Messages::Configs::FameStep> NextStep; ///< null where a level comes next
    int64_t From = 0;
    int64_t To = 0;

    static FameWay Find(const Shared::Messages::Configs::FameLevelConfig& config, int64_t followers);

    /// 0 to 1; 1 where nothing comes next.
    float ProgressOf(int64_t followers) const;
};

} // namespace UISystem
