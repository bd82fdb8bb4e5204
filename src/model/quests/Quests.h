#pragma once

#include <cstdint>
#include <memory>

#include "model/Members.h"
#include "model/quests/QuestTypes.h"

namespace Shared::Messages::Quests {

namespace Template {
struct QuestTemplate;
struct TutorialQuestTemplate;
} // namespace Template

/// A task counted on one of the player's statistics. The server gives quests, counts them and pays for them; the client
/// shows them.
struct QuestBase {
    Text Id; ///< The id of this quest alone.
    Text TemplateId;
    Text ChestTemplateId; ///< The chest that is paid as a reward.
    Template::QuestStatAttributeLabel QuestStatAttribute{};
    QuestState State{};
    Quests::QuestType QuestType{};
    int64_t TargetCounter = 0;
    int64_t ProgressCounter = 0;
    int64_t InitialCounter = 0;
    uint32_t RewardPoints = 0; ///< The points of the season pass that the quest gives.
    uint32_t GoldReward = 0;
    uint32_t SilverReward = 0;
    Text Name; ///< The key of the title, in which "{0}" stands for the room.

    virtual ~QuestBase() = default;

    MEMBERS(MEMBER(Id), MEMBER(TemplateId), MEMBER(ChestTemplateId), MEMBER(QuestStatAttribute), MEMBER(State),
            MEMBER(QuestType), MEMBER(TargetCounter), MEMBER(ProgressCounter), MEMBER(InitialCounter),
            MEMBER(RewardPoints), MEMBER(GoldReward), MEMBER(SilverReward), MEMBER(Name))
};

/// A quest that lasts a day or a week.
struct Quest : QuestBase {
    Text SponsorId;
    int32_t FameLevel = 0; ///< The player's fame level when the quest was made.
    QuestDurationType DurationType{};
    int32_t ExpireTimestamp = 0; ///< The last second that counts; 0 sets no end.

    /// Makes a quest that runs until the end of the day or of the week, by the start time's calendar. A weekly quest
    /// that starts on a Sunday lasts until the next one.
    static std::shared_ptr<Quest> Create(const Template::QuestTemplate& questTemplate, DateTime startTime,
                                         int32_t fameLevel, Text chestTemplateId);

    MEMBERS(MEMBER(SponsorId), MEMBER(FameLevel), MEMBER(DurationType), MEMBER(ExpireTimestamp), MEMBERS_OF(QuestBase))
};

/// A step of the tutorial; it has no end.
struct TutorialQuest : QuestBase {
    static std::shared_ptr<TutorialQuest> Create(const Template::TutorialQuestTemplate& questTemplate);
};

/// The distance that a quest has moved.
struct QuestDelta {
    int64_t CurrentValue = 0;
    int64_t PreviousValue = 0;
    Text TemplateId; ///< The quest is the one that was made from this template.

    MEMBERS(MEMBER(CurrentValue), MEMBER(PreviousValue), MEMBER(TemplateId))
};

} // namespace Shared::Messages::Quests
