/*
 * Supplies the wire layer with the types of the season pass: reward lines and slots, the messages
 * that fetch the pass, claim from it and buy levels, and the configs with their templates.
 */
#include "model/entities/Entities.h"
#include "model/quests/Quests.h"
#include "model/season/SeasonMessages.h"
#include "model/season/SeasonPass.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::RewardLine;

Wire::Rows Wire::SeasonTypes()
{
    // Messages and configs are numbered apart from each other, and neither run is dense: messages
    // go from 52 to 182, configs from 25 to 64. RewardLineItem and RewardSlot are listed
    // separately from RewardLineItemTemplate and RewardSlotTemplate, so a change to one row leaves
    // its namesake alone.
    static constexpr Row ROWS[] = {
        Record<SeasonVersion>(),
        Record<RewardLineItem>(),
        Record<RewardSlot>(),

        Message<GetSeasonPassRequest>(49),
        Message<GetSeasonPassResponse>(50),
        Message<GetSeasonPassRewardRequest>(51),
        Message<GetSeasonPassRewardResponse>(52),
        Message<BuyRewardLevelsRequest>(182),
        Message<BuyRewardLevelsResponse>(183),

        Config<RewardLevelConfig>(24),
        Config<SeasonsConfig>(25),
        Config<SeasonPassRecommendationConfig>(64),
        Config<SeasonStartConfig>(80),
        Record<SeasonTemplate>(),
        Record<RewardLineTemplate>(),
        Record<RewardLineItemTemplate>(),
        Record<RewardSlotTemplate>(),
        Record<RewardLevelTemplate>(),
        Record<SeasonPassLevelUnlockTier>(),
        Record<PaidSeasonPassInApp>(),
        Record<SeasonPassRecommendationTemplate>(),
    };
    return ROWS;
}
