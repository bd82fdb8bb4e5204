#pragma once

#include <cstdint>
#include <memory>

#include "model/RewardResponse.h"
#include "model/quests/QuestTypes.h"

namespace Shared::Messages::Quests {

struct QuestBase;
struct QuestDelta;

/// Asks for all quests of the player.
struct CheckQuestsRequest : BaseMessage {
    CATEGORY(Meta)
};
struct CheckQuestsResponse : BaseMessage {
    RESPONSE(CheckQuestsResponse)
    List<std::shared_ptr<QuestBase>> Quests; ///< These quests take the place of those known before.

    MEMBERS(MEMBER(Quests), MEMBERS_OF(BaseMessage))
};

/// Asks for the quests like `CheckQuestsRequest`. The client does not send it.
struct GetQuestsRequest : BaseMessage {
    bool OnlyActive = false;

    CATEGORY(Meta)
    MEMBERS(MEMBER(OnlyActive), MEMBERS_OF(BaseMessage))
};
struct GetQuestsResponse : BaseMessage {
    RESPONSE(GetQuestsResponse)
    List<std::shared_ptr<QuestBase>> Quests;

    MEMBERS(MEMBER(Quests), MEMBERS_OF(BaseMessage))
};

/// Claims the reward of a completed quest.
struct GetQuestRewardRequest : BaseMessage {
    Text QuestId;

    CATEGORY(Meta)
    MEMBERS(MEMBER(QuestId), MEMBERS_OF(BaseMessage))
};
struct GetQuestRewardResponse : RewardResponse {
    using RewardResponse::RewardResponse;
    Quests::QuestState QuestState{};
    Text ChestTemplate;
    uint32_t FamePoints = 0; ///< The points of the season pass, whatever the name says.
    uint32_t GoldReward = 0;
    uint32_t SilverReward = 0;
    List<std::shared_ptr<QuestBase>> ActiveQuests; ///< The quests that run after the claim.
    Text QuestId;

    MEMBERS(MEMBER(QuestState), MEMBER(ChestTemplate), MEMBER(Reward), MEMBER(FamePoints), MEMBER(GoldReward),
            MEMBER(SilverReward), MEMBER(ActiveQuests), MEMBER(QuestId), MEMBERS_OF(DeltaResponse))
};

/// The server pushes this when quests have moved.
struct QuestsChangedIndirectResponse : BaseMessage {
    RESPONSE(QuestsChangedIndirectResponse)
    List<std::shared_ptr<QuestDelta>> Quests;

    MEMBERS(MEMBER(Quests), MEMBERS_OF(BaseMessage))
};

} // namespace Shared::Messages::Quests
