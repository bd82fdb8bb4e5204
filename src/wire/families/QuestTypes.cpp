/*
 * Supplies the wire layer with the quest types: the quests themselves, the messages that fetch,
 * check and reward them, and the templates and configs they are described by.
 */
#include "model/entities/Entities.h"
#include "model/quests/QuestMessages.h"
#include "model/quests/QuestTemplates.h"
#include "model/quests/Quests.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Quests;
using namespace Shared::Messages::Quests::Template;

Wire::Rows Wire::QuestTypes()
{
    // QuestBase, Quest and TutorialQuest share one set of codes under QuestBase, while their
    // templates are plain records without a code. QuestsChangedIndirectResponse (96) has no
    // request beside it, unlike the other messages here.
    static constexpr Row ROWS[] = {
        Coded<QuestBase, QuestBase>(0),
        Coded<QuestBase, Quest>(1),
        Coded<QuestBase, TutorialQuest>(2),
        Record<QuestDelta>(),

        Message<GetQuestRewardRequest>(40),
        Message<GetQuestRewardResponse>(41),
        Message<CheckQuestsRequest>(42),
        Message<CheckQuestsResponse>(43),
        Message<GetQuestsRequest>(47),
        Message<GetQuestsResponse>(48),
        Message<QuestsChangedIndirectResponse>(96),

        Record<QuestTemplateBase>(),
        Record<QuestTemplate>(),
        Record<TutorialQuestTemplate>(),
        Config<QuestsConfig>(22),
        Config<GivingQuestsConfig>(23),
    };
    return ROWS;
}
