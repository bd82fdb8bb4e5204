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
    Text Id; ///< of this quest alone
    Text TemplateId;
    Text ChestTemplateId; ///< the chest paid as a reward
    Template::QuestStatAttributeLabel QuestStatAttribute{};
    QuestState State{};
    Quests::QuestType QuestType{};
    int64_t TargetCounter = 0;
    int64_t ProgressCounter = 0;
    int64_t InitialCounter = 0;
    uint32_t RewardPoints = 0; ///< of the season pass
    uint32_t GoldReward = 0;
    uint32_t SilverReward = 0;
    Text Name; ///< key of the title, whose "{0}" stands for the room

    virtual ~QuestBase() = default;

    MEMBERS(MEMBER(Id), MEMBER(TemplateId), MEMBER(ChestTemplateId), MEMBER(QuestStatAttribute), MEMBER(State),
            MEMBER(QuestType), MEMBER(TargetCounter), MEMBER(ProgressCounter), MEMBER(InitialCounter),
            MEMBER(RewardPoints), MEMBER(GoldReward), MEMBER(SilverReward), MEMBER(Name))
};

/// Lasts a day or a week.
struct Quest : QuestBase {
    Text SponsorId;
    int32_t FameLevel = 0; ///< that the player had when the quest was made
    QuestDurationType DurationType{};
    int32_t ExpireTimestamp = 0; ///< the last second that counts; 0 without an end

    /// Runs until the end of the day or of the week, as the start time's calendar has it. Started on a Sunday, a weekly
    /// quest lasts until the next one.
    static std::shared_ptr<Quest> Create(const Template::QuestTemplate& questTemplate, DateTime startTime,
                                         int32_t fameLevel, Text chestTemplateId);

    MEMBERS(MEMBER(SponsorId), MEMBER(FameLevel), MEMBER(DurationType), MEMBER(ExpireTimestamp), MEMBERS_OF(QuestBase))
};

/// A step of the tutorial; it has no end.
struct TutorialQuest : QuestBase {
    static std::shared_ptr<TutorialQuest> Create(const Template::TutorialQuestTemplate& questTemplate);
};

/// How far a quest moved.
struct QuestDelta {
    int64_t CurrentValue = 0;
    int64_t PreviousValue = 0;
    Text TemplateId; ///< the quest is the one made from this template

    MEMBERS(MEMBER(CurrentValue), MEMBER(PreviousValue), MEMBER(TemplateId))
};

} // namespace Shared::Messages::Quests
