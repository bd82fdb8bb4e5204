/*
 * Supplies the wire layer with the types behind a player's profile: name and avatar changes, the
 * profile feed, achievements and the configs that go with them. Messages and configs carry
 * numbers, achievement conditions a code under their base, and the remaining data types nothing.
 */
#include "model/match/ShortPlayerData.h"
#include "model/player/PlayerDataFallback.h"
#include "model/profile/Achievements.h"
#include "model/profile/PlayerStartup.h"
#include "model/profile/ProfileData.h"
#include "model/profile/ProfileFeed.h"
#include "model/quests/QuestTemplates.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Configs;
using namespace Shared::Messages::NewsFeed::Requests;

Wire::Rows Wire::ProfileTypes()
{
    // AchievementCondition is listed as its own base with code 0, so the base has a code just as
    // StatCondition (1) and ComputableCondition (2) have. Config numbers jump, from 4 to 32 and
    // from 33 to 47, so a new one cannot be read off the row above.
    static constexpr Row ROWS[] = {
        Message<NickAvatarRequest>(56),
        Message<NickAvatarResponse>(57),
        Message<SendProfileViewedRequest>(130),
        Message<SendProfileViewedResponse>(131),
        Message<GetProfileFeedRequest>(132),
        Message<GetProfileFeedResponse>(133),
        Config<PlayerStartupSettings>(4),
        Config<PlayerNameSettings>(32),
        Config<FoulDictionarySettings>(33),
        Config<ProfileDataFallbackConfig>(47),
        Config<JournalFakeEventsConfig>(49),
        Config<ProfileFeedConfig>(50),
        Config<GlobalAchievementsConfig>(51),
        Config<ProfileFeedVisualConfig>(52),
        Coded<AchievementCondition, AchievementCondition>(0),
        Coded<AchievementCondition, StatCondition>(1),
        Coded<AchievementCondition, ComputableCondition>(2),
        Record<Achievement>(),
        Record<AchievementInfo>(),
        Record<AchievementTemplate>(),
        Record<AchievementVisual>(),
        Record<FoulWord>(),
        Record<InventoryEntity>(),
        Record<JournalFakeEvent>(),
        Record<ProfileEvent>(),
        Record<ProfileFeedEvent>(),
        Record<RackspotConfigEntity>(),
    };
    return ROWS;
}
