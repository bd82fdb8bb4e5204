#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/quests/QuestTypes.h"

namespace Shared::Messages {

namespace Quests::Template {

/// The data that quests are made from.
struct QuestTemplateBase {
    Text Id = "";
    QuestStatAttributeLabel Condition{};
    int64_t QuestStatTargetCounter = 0;
    Text Name = ""; ///< The key of the title.
    uint32_t RewardPoints = 0;
    uint32_t GoldReward = 0;
    uint32_t SilverReward = 0;

    MEMBERS(MEMBER(Id), MEMBER(Condition), MEMBER(QuestStatTargetCounter), MEMBER(Name), MEMBER(RewardPoints),
            MEMBER(GoldReward), MEMBER(SilverReward))
};

struct QuestTemplate : QuestTemplateBase {
    int32_t QuestLevel = 0; ///< Fame levels and sponsors offer quests of a range of such levels.
    QuestDurationType DurationType{};
    Quests::QuestType QuestType{};

    MEMBERS(MEMBER(QuestLevel), MEMBER(DurationType), MEMBER(QuestType), MEMBERS_OF(QuestTemplateBase))
};

struct TutorialQuestTemplate : QuestTemplateBase {
    Text ChestId = "";
    bool InitiallyCompleted = false;

    MEMBERS(MEMBER(ChestId), MEMBER(InitiallyCompleted), MEMBERS_OF(QuestTemplateBase))
};

} // namespace Quests::Template

namespace Configs {

struct QuestsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "QuestsConfig";
    List<std::shared_ptr<Quests::Template::QuestTemplate>> QuestTemplates = EMPTY;

    /// Gives the first template with this id, or null.
    std::shared_ptr<Quests::Template::QuestTemplate> GetQuestTemplate(const Text& questId) const
    {
        return FindBy(QuestTemplates, &Quests::Template::QuestTemplate::Id, questId);
    }

    MEMBERS(MEMBER(QuestTemplates), MEMBERS_OF(BaseConfig))
};

/// How many quests of each kind the server gives.
struct GivingQuestsConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "GivingQuestsConfig";
    int32_t GivingDailyQuestsCount = 0;
    int32_t GivingWeeklyQuestsCount = 0;
    int32_t GivingPremiumDailyQuestsCount = 0;
    int32_t GivingPremiumWeeklyQuestsCount = 0;

    MEMBERS(MEMBER(GivingDailyQuestsCount), MEMBER(GivingWeeklyQuestsCount), MEMBER(GivingPremiumDailyQuestsCount),
            MEMBER(GivingPremiumWeeklyQuestsCount), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages
