/*
 * Lists the requests and responses for win chests and for the chest of the main menu. Their codes
 * run from 66 to 81 without 74 and 75, which CheatTypes gives to the cheat for win chests. The
 * rows hold messages only.
 */
#include "model/chests/ChestMessages.h"
#include "model/chests/WinChests.h"
#include "model/entities/Entities.h"
#include "wire/families/Families.h"

using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::RewardLine;

Wire::Rows Wire::ChestMessageTypes()
{
    static constexpr Row ROWS[] = {
        Message<ClaimWinChestRewardRequest>(66),
        Message<ClaimWinChestRewardResponse>(67),
        Message<GetWinChestsRequest>(68),
        Message<GetWinChestsResponse>(69),
        Message<UnlockChestWithHardRequest>(70),
        Message<UnlockChestWithHardResponse>(71),
        Message<StartWinChestUnlockRequest>(72),
        Message<StartWinChestUnlockResponse>(73),
        Message<GiveTutorialWinChestRequest>(76),
        Message<GiveTutorialWinChestResponse>(77),
        Message<ClaimMainMenuChestRewardRequest>(78),
        Message<ClaimMainMenuChestRewardResponse>(79),
        Message<GetMainMenuChestRequest>(80),
        Message<GetMainMenuChestResponse>(81),
    };
    return ROWS;
}
