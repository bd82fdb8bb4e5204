/*
 * Supplies the wire layer with the types that make up a player's shared model: the container, its
 * components, the player's attributes and some plain records. Polymorphic types are listed by
 * base, concrete type and code, so a code has a meaning only together with its base. Records carry
 * neither. The table is constant and its function has no other input, so it can be asked for at
 * any time and in any order with the other families.
 */
#include "model/ads/AdMessages.h"
#include "model/ads/Cinema.h"
#include "model/ads/OneTimeAdOffers.h"
#include "model/ads/Placements.h"
#include "model/chests/WinChests.h"
#include "model/events/Calendar.h"
#include "model/events/LavaEvent.h"
#include "model/events/RewardableEvents.h"
#include "model/events/WheelOfFortune.h"
#include "model/fame/FameProgress.h"
#include "model/leagues/LeagueSeason.h"
#include "model/match/MatchMessages.h"
#include "model/player/PlayerAttributes.h"
#include "model/player/PlayerComponents.h"
#include "model/player/PlayerDataFallback.h"
#include "model/player/PlayerSharedModel.h"
#include "model/quests/Quests.h"
#include "model/season/SeasonPass.h"
#include "model/shop/SpecialOffers.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Models;
using namespace Shared::Messages::Models::Attributes;

// The row kinds follow the role of a type: Coded for one that stands in for a base, Record for one
// listed by itself.
Wire::Rows Wire::PlayerTypes()
{
    // Codes start again for each base: 0 is PlayerSharedModel under ComponentsContainerBase,
    // PlayerSharedInfo under IPlayerSharedComponent and PlayerAbstractAttribute under itself.
    // Components fill 0 to 25 without a gap, so the next unused code there is 26; attributes fill
    // 0 to 3. Since the code is an explicit argument, sorting the rows changes no code, but
    // swapping two arguments does.
    static constexpr Row ROWS[] = {
        Coded<ComponentsContainerBase, PlayerSharedModel>(0),
        Coded<IPlayerSharedComponent, PlayerSharedInfo>(0),
        Coded<IPlayerSharedComponent, PlayerSharedInventory>(1),
        Coded<IPlayerSharedComponent, PlayerSharedStat>(2),
        Coded<IPlayerSharedComponent, PlayerSharedQuests>(3),
        Coded<IPlayerSharedComponent, PlayerSharedRooms>(4),
        Coded<IPlayerSharedComponent, PlayerSharedWallet>(5),
        Coded<IPlayerSharedComponent, PlayerSharedState>(6),
        Coded<IPlayerSharedComponent, PlayerAttributes>(7),
        Coded<IPlayerSharedComponent, PlayerSharedRewardLine>(8),
        Coded<IPlayerSharedComponent, PlayerSharedSpecialOffers>(9),
        Coded<IPlayerSharedComponent, PlayerSharedWheelOfFortuneTickets>(10),
        Coded<IPlayerSharedComponent, PlayerSharedRecommendations>(11),
        Coded<IPlayerSharedComponent, PlayerSharedLeagues>(12),
        Coded<IPlayerSharedComponent, PlayerSharedFeed>(13),
        Coded<IPlayerSharedComponent, PlayerSharedPlacements>(14),
        Coded<IPlayerSharedComponent, PlayerSharedAdRewardLine>(15),
        Coded<IPlayerSharedComponent, PlayerSharedWinChests>(16),
        Coded<IPlayerSharedComponent, PlayerSharedFameInfo>(17),
        Coded<IPlayerSharedComponent, PlayerSharedConsumables>(18),
        Coded<IPlayerSharedComponent, PlayerSharedOneTimeAdOffers>(19),
        Coded<IPlayerSharedComponent, PlayerSharedCinema>(20),
        Coded<IPlayerSharedComponent, PlayerSharedLavaEvent>(21),
        Coded<IPlayerSharedComponent, PlayerSharedRewardableEvents>(22),
        Coded<IPlayerSharedComponent, PlayerSharedABTests>(23),
        Coded<IPlayerSharedComponent, PlayerSharedRewardsCalendar>(24),
        Coded<IPlayerSharedComponent, PlayerSharedDonateDaily>(25),
        Record<PlayerSegment>(),
        Record<RotationEntity>(),
        Record<WinChest>(),
        Record<ExtraWinChest>(),
        Record<MainMenuChest>(),

        Coded<PlayerAbstractAttribute, PlayerAbstractAttribute>(0),
        Coded<PlayerAbstractAttribute, StringAttribute>(1),
        Coded<PlayerAbstractAttribute, NumericAttribute>(2),
        Coded<PlayerAbstractAttribute, BooleanAttribute>(3),

        Record<PlayerDataFallback>(),
        Record<ProfailMinMaxPair>(),
        Record<ProfailMinMaxPairFloat>(),
        Record<GearInfo>(),
        Record<BallInfo>(),
    };
    // The array is static, so a result that only refers to it stays valid after the return.
    return ROWS;
}
