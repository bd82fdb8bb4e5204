/*
 * Checks how quests are made from their templates: when they end, what they take over and in which
 * state they begin. Quest::Create is given the start time, the fame level and the chest beside the
 * template, while TutorialQuest::Create needs the template alone and finds the chest in it.
 */
#include "model/quests/Quests.h"

#include <gtest/gtest.h>

#include "model/quests/QuestTemplates.h"

using namespace Shared;
using namespace Shared::Messages::Quests;

struct QuestEndCase {
    const char* Name;
    QuestDurationType Duration;
    DateTime Start;
    DateTime End;
};

TEST(Quests, EndWithTheirDayOrWeek)
{
    constexpr auto Daily = QuestDurationType::Daily;
    constexpr auto Weekly = QuestDurationType::WeeklyQuest;
    // A quest ends with the last second of its day, or of a Sunday for weekly ones. A start on
    // Sunday the 21st runs to the 28th and not to the end of the same day, so a weekly quest never
    // gets just a few hours. An unknown duration ends at Unix time 0.
    const QuestEndCase cases[] = {
        {"a day", Daily, {2024, 4, 17, 8, 30}, {2024, 4, 17, 23, 59, 59}},
        {"the last second of a day", Daily, {2024, 4, 17, 23, 59, 59}, {2024, 4, 17, 23, 59, 59}},
        {"a week from Monday", Weekly, {2024, 4, 15}, {2024, 4, 21, 23, 59, 59}},
        {"a week from Sunday", Weekly, {2024, 4, 21, 12}, {2024, 4, 28, 23, 59, 59}},
        {"an unknown duration", QuestDurationType(2), {2024, 4, 17}, DateTime::FromUnixSeconds(0)},
    };
    for (const auto& [name, duration, start, end] : cases) {
        SCOPED_TRACE(name);
        Template::QuestTemplate questTemplate;
        questTemplate.DurationType = duration;
        EXPECT_EQ(Quest::Create(questTemplate, start, 1, "chest")->ExpireTimestamp, end.UnixSeconds());
    }
}

TEST(Quests, TakeOverTheirTemplate)
{
    Template::QuestTemplate questTemplate;
    questTemplate.Id = "strikes";
    questTemplate.Condition = Template::QuestStatAttributeLabel::SilverSpent;
    // This is more than 32 bits can hold, so the counter must stay 64 bits wide all the way from
    // the template to the quest.
    questTemplate.QuestStatTargetCounter = 5'000'000'000;
    questTemplate.QuestType = QuestType::Premium;
    questTemplate.GoldReward = 7;

    const auto quest = Quest::Create(questTemplate, DateTime(2024, 4, 17), 3, "chest");
    EXPECT_EQ(quest->TemplateId, "strikes");
    EXPECT_EQ(quest->ChestTemplateId, "chest");
    EXPECT_EQ(quest->QuestStatAttribute, Template::QuestStatAttributeLabel::SilverSpent);
    EXPECT_EQ(quest->TargetCounter, 5'000'000'000);
    EXPECT_EQ(quest->QuestType, QuestType::Premium);
    EXPECT_EQ(quest->GoldReward, 7u);
    EXPECT_EQ(quest->FameLevel, 3);
    EXPECT_EQ(quest->State, QuestState::Running);
    EXPECT_TRUE(quest->SponsorId.IsAbsent());

    // The same arguments as before still have to give a new id, so quests of one template can be
    // told apart.
    const auto other = Quest::Create(questTemplate, DateTime(2024, 4, 17), 3, "chest");
    EXPECT_TRUE(Guid::Parse(quest->Id));
    EXPECT_NE(quest->Id, other->Id);
}

TEST(Quests, OfTheTutorialCanStartCompleted)
{
    Template::TutorialQuestTemplate questTemplate;
    questTemplate.ChestId = "chest";
    questTemplate.QuestStatTargetCounter = 3;
    const auto running = TutorialQuest::Create(questTemplate);
    EXPECT_EQ(running->ChestTemplateId, "chest");
    EXPECT_EQ(running->State, QuestState::Running);
    EXPECT_EQ(running->ProgressCounter, 0);

    // A quest that starts completed also starts with its counter at the target, here 3, so that
    // state and progress agree.
    questTemplate.InitiallyCompleted = true;
    const auto completed = TutorialQuest::Create(questTemplate);
    EXPECT_EQ(completed->State, QuestState::Completed);
    EXPECT_EQ(completed->ProgressCounter, 3);
}
