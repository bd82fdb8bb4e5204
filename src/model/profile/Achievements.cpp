/*
 * Tracks progress towards an achievement within a period. Create fills in the identity and leaves
 * the rest to Reset, which also starts a new period; AddProgress then takes successive readings of
 * the number.
 */
#include "model/profile/Achievements.h"

#include <stdexcept>

#include "engine/base/Format.h"

namespace Shared::Messages {

static constexpr int64_t SECONDS_PER_HOUR = 3600;

Achievement Achievement::Create(const AchievementTemplate& achievementTemplate, int64_t initialCounter,
                                int32_t timestamp)
{
    Achievement achievement;
    achievement.TemplateId = achievementTemplate.Id;
    achievement.AchievementType = achievementTemplate.AchievementType;
    achievement.Reset(timestamp, initialCounter, achievementTemplate);
    return achievement;
}

void Achievement::Reset(int32_t timestamp, int64_t initialCount, const AchievementTemplate& achievementTemplate)
{
    // Checked before the first write, so a failure leaves the achievement as it was.
    if (!achievementTemplate.Condition)
        throw std::invalid_argument(Engine::Format("The achievement {0} has no condition", achievementTemplate.Id));
    Condition = achievementTemplate.Condition;
    TargetCounter = Condition->AchivementTargetCounter;
    InitialCounter = initialCount;
    ProgressCounter = 0;
    State = AchievementState::InProgress;
    PeriodInHours = achievementTemplate.ScoringPeriodInHours;
    PeriodStart = timestamp;
    PeriodEnd = PeriodStart + PeriodInHours * SECONDS_PER_HOUR;
}

bool Achievement::AddProgress(int64_t currentProgress)
{
    // Only rises count. Starting from 10, the readings 12, 8 and 11 add 2, 0 and 3, which makes 5.
    if (currentProgress > InitialCounter)
        ProgressCounter += currentProgress - InitialCounter;
    InitialCounter = currentProgress;
    const bool reached = ProgressCounter >= TargetCounter;
    // Sent is kept, so later progress cannot turn it back into Completed.
    if (reached && State != AchievementState::Sent)
        State = AchievementState::Completed;
    return reached;
}

bool Achievement::Expired(int32_t timestamp) const
{
    // The last second still counts: one hour from 1000 expires at 4601, not at 4600.
    return PeriodInHours >= 1 && PeriodStart + PeriodInHours * SECONDS_PER_HOUR < timestamp;
}

} // namespace Shared::Messages
