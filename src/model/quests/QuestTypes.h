#pragma once

#include <cstdint>

namespace Shared::Messages::Quests {

enum class QuestDurationType : int32_t { Daily, WeeklyQuest };

/// Premium quests are shown with a mark of their own.
enum class QuestType : int32_t { Default, Premium };

enum class QuestState : int32_t {
    Running,
    Completed, ///< The reward waits to be claimed.
    Rewarded,
    Expired,
};

namespace Template {

/// The player statistic that a quest or an achievement counts.
enum class QuestStatAttributeLabel : int32_t {
    Strikes,
    Spares,
    Splits,
    Shots,
    Pins,
    SilverEarned,
    SponsorSilverEarned,
    FollowersEarned,
    Rating,
    Chests,
    Cards,
    CommonCards,
    RareCards,
    EpicCards,
    BallCards,
    NoballCards,
    PerfectShots,
    SpinningShots,
    AccurateShots,
    PowerShots,
    UpgradesDone,
    SilverSpent,
    GoldSpent,
    Games,
    GamesRoom_1, ///< The games played in the first room; the other rooms follow.
    GamesRoom_2,
    GamesRoom_3,
    GamesRoom_4,
    GamesRoom_5,
    GamesRoom_6,
    GamesRoom_7,
    GamesRoom_8,
    GamesRoom_9,
    GamesRoom_10,
    GamesRoom_11,
    GamesRoom_12,
    GamesWon,
    GamesWonRoom_1,
    GamesWonRoom_2,
    GamesWonRoom_3,
    GamesWonRoom_4,
    GamesWonRoom_5,
    GamesWonRoom_6,
    GamesWonRoom_7,
    GamesWonRoom_8,
    GamesWonRoom_9,
    GamesWonRoom_10,
    GamesWonRoom_11,
    GamesWonRoom_12,
};

} // namespace Template
} // namespace Shared::Messages::Quests
