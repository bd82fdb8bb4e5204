/*
 * Lists the classes for fame, sponsors and the PVE levels: first messages, then configs, then
 * records without a code. Messages and configs count separately, so configs 65 and 66 stand beside
 * messages with the same numbers in CheatTypes and ChestMessageTypes.
 */
#include "model/entities/Entities.h"
#include "model/fame/FameLevels.h"
#include "model/fame/FameMessages.h"
#include "model/fame/FameProgress.h"
#include "model/fame/Sponsors.h"
#include "model/fame/Towers.h"
#include "model/match/Rooms.h"
#include "wire/families/Families.h"

using namespace Shared::Messages::Configs;
using namespace Shared::Messages::Fame;
using namespace Shared::Messages::Sponsors;

Wire::Rows Wire::FameTypes()
{
    // The message codes leave out 154 and 155, which belong to RemoveSponsorCheatRequest and its
    // response in CheatTypes. Within each of the three groups the rows are sorted, by code where
    // there is one and otherwise by name.
    static constexpr Row ROWS[] = {
        Message<SelectSponsorRequest>(150),
        Message<SelectSponsorResponse>(151),
        Message<GetPveLevelRewardRequest>(152),
        Message<GetPveLevelRewardResponse>(153),
        Message<PurchaseSaveProgressRequest>(156),
        Message<PurchaseSaveProgressResponse>(157),
        Message<GainDailyPVEGoldRequest>(158),
        Message<GainDailyPVEGoldResponse>(159),
        Message<OnPveLooseRequest>(160),
        Message<OnPveLooseResponse>(161),
        Config<FamePointsConfig>(1),
        Config<FameLevelConfig>(15),
        Config<FameLevelPenaltyConfig>(16),
        Config<SponsorsConfig>(21),
        Config<PVELevelConfig>(65),
        Config<PVESettingsConfig>(66),
        Record<DailyGoldInfo>(),
        Record<FameLevel>(),
        Record<FameLevelPenalty>(),
        Record<FameLevelProgress>(),
        Record<FameStep>(),
        Record<FameStepProgress>(),
        Record<PVEFrame>(),
        Record<PVELevel>(),
        Record<PVELevelOrder>(),
        Record<PVELevelProgress>(),
        Record<SponsorBonusTemplate>(),
        Record<SponsorTemplate>(),
    };
    return ROWS;
}
