/*
 * Turns quest templates into new quests. Both public factories go through `CreateFrom`, which
 * copies the fields that the two template kinds share, and then add what only their own kind
 * needs. Nothing here stores the quest; the caller receives the only pointer to it.
 */
#include "model/quests/Quests.h"

#include "engine/base/TimeHelper.h"
#include "model/quests/QuestTemplates.h"

namespace Shared::Messages::Quests {

namespace {

template <class T>
std::shared_ptr<T> CreateFrom(const Template::QuestTemplateBase& questTemplate, Text chestTemplateId)
{
    auto quest = std::make_shared<T>();
    // Two quests made from one template share `TemplateId` but not this id.
    quest->Id = Guid::Create().ToString();
    quest->TemplateId = questTemplate.Id;
    quest->ChestTemplateId = std::move(chestTemplateId);
    quest->QuestStatAttribute = questTemplate.Condition;
    quest->TargetCounter = questTemplate.QuestStatTargetCounter;
    quest->RewardPoints = questTemplate.RewardPoints;
    quest->GoldReward = questTemplate.GoldReward;
    quest->SilverReward = questTemplate.SilverReward;
    quest->Name = questTemplate.Name;
    return quest;
}

int32_t LastSecond(QuestDurationType duration, DateTime startTime)
{
    switch (duration) {
    case QuestDurationType::Daily:
        return TimeHelper::LastSecondOfDay(startTime);
    case QuestDurationType::WeeklyQuest:
        return TimeHelper::LastSecondOfWeekEnd(startTime);
    }
    // Reached only with a value outside the enum; 0 means no end.
    return 0;
}

} // namespace

std::shared_ptr<Quest> Quest::Create(const Template::QuestTemplate& questTemplate, DateTime startTime,
                                     int32_t fameLevel, Text chestTemplateId)
{
    auto quest = CreateFrom<Quest>(questTemplate, std::move(chestTemplateId));
    quest->QuestType = questTemplate.QuestType;
    quest->DurationType = questTemplate.DurationType;
    quest->ExpireTimestamp = LastSecond(questTemplate.DurationType, startTime);
    quest->FameLevel = fameLevel;
    return quest;
}

std::shared_ptr<TutorialQuest> TutorialQuest::Create(const Template::TutorialQuestTemplate& questTemplate)
{
    auto quest = CreateFrom<TutorialQuest>(questTemplate, questTemplate.ChestId);
    // Other steps keep the zero values, `Running` and a progress of 0. Here a target of 5 gives 5
    // of 5, so that the counter agrees with the state.
    if (questTemplate.InitiallyCompleted) {
        quest->State = QuestState::Completed;
        quest->ProgressCounter = quest->TargetCounter;
    }
    return quest;
}

} // namespace Shared::Messages::Quests
