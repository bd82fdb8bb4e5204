#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/quests/QuestTypes.h"

enum class AchievementType : int32_t { Inventory, Stat };

/// Properties of a player that the server computes.
enum class AchievementChecker : int32_t {
    CollectedAllRares,
    CollectedAllCommons,
    CollectedAllEpics,
    CollecetedAllGear,
    CollectedAllBalls,
    WinStreak,
    PerfectGamesStreak,
    RoomUnlocked,
    RatingReached,
    FameLevelReached,
    FullUpgrade,
    CollectedAllLegendary,
};

/// The target of an achievement: a property of the player, and how much of it.
struct AchievementCondition {
    int64_t AchivementTargetCounter = 0;

    virtual ~AchievementCondition() = default;
    MEMBERS(MEMBER(AchivementTargetCounter))
};

struct StatCondition : AchievementCondition {
    Shared::Messages::Quests::Template::QuestStatAttributeLabel Condition{};

    MEMBERS(MEMBER(Condition), MEMBERS_OF(AchievementCondition))
};

struct ComputableCondition : AchievementCondition {
    AchievementChecker ConditionChecker{};

    MEMBERS(MEMBER(ConditionChecker), MEMBERS_OF(AchievementCondition))
};

struct AchievementTemplate {
    Engine::Text Id = "";
    Engine::Text Name = "";
    bool Deleted = false;
    ::AchievementType AchievementType{};
    std::shared_ptr<AchievementCondition> Condition = std::make_shared<StatCondition>();
    int32_t ScoringPeriodInHours = 0; ///< A value below 1 sets no end.

    MEMBERS(MEMBER(Id), MEMBER(Name), MEMBER(Deleted), MEMBER(AchievementType), MEMBER(Condition),
            MEMBER(ScoringPeriodInHours))
};

namespace Shared::Messages {

struct ShortPlayerData;

enum class AchievementState : int32_t { InProgress, Completed, Sent };

/// A player's way to an achievement. It counts how much a number has grown within a period; the number may fall in
/// between, which takes nothing away. Times are Unix seconds.
struct Achievement {
    Text TemplateId;
    std::shared_ptr<AchievementCondition> Condition;
    int64_t TargetCounter = 0;
    int64_t InitialCounter = 0; ///< The number when it was last looked at.
    int64_t ProgressCounter = 0;
    ::AchievementType AchievementType{};
    AchievementState State{};
    int64_t PeriodInHours = 0;
    int64_t PeriodStart = 0;
    int64_t PeriodEnd = 0;

    static Achievement Create(const AchievementTemplate& achievementTemplate, int64_t initialCounter,
                              int32_t timestamp);
    /// Begins the count anew from the present number.
    void Reset(int32_t timestamp, int64_t initialCount, const AchievementTemplate& achievementTemplate);
    /// Takes the number's present value, and answers whether the target is reached.
    bool AddProgress(int64_t currentProgress);
    bool Expired(int32_t timestamp) const;

    MEMBERS(MEMBER(TemplateId), MEMBER(Condition), MEMBER(TargetCounter), MEMBER(InitialCounter),
            MEMBER(ProgressCounter), MEMBER(AchievementType), MEMBER(State), MEMBER(PeriodInHours), MEMBER(PeriodStart),
            MEMBER(PeriodEnd))
};

/// News: a player reached an achievement.
struct AchievementInfo {
    Text AchievementId; ///< The id of the achievement's template.
    ::AchievementType AchievementType{};
    int32_t Timestamp = 0;
    std::shared_ptr<ShortPlayerData> Profile;

    MEMBERS(MEMBER(AchievementId), MEMBER(AchievementType), MEMBER(Timestamp), MEMBER(Profile))
};

namespace Configs {

struct GlobalAchievementsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "GlobalAchievementsConfig";
    List<std::shared_ptr<AchievementTemplate>> AchievementTemplates = EMPTY;
    int32_t MaxAchievementsInFeed = 0;
    int32_t AchievementDurationInHours = 0;

    MEMBERS(MEMBER(AchievementTemplates), MEMBER(MaxAchievementsInFeed), MEMBER(AchievementDurationInHours),
            MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages
