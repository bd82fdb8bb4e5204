/*
 * Supplies the wire layer with the types of match traffic: starting and syncing a match, turns,
 * opponent replays, rooms, results. Messages are listed with an explicit number, plain data types
 * without one. The single function keeps no changing state and hands out the same constant table
 * on every call.
 */
#include "model/match/MatchMessages.h"
#include "model/player/PlayerSharedModel.h"
#include "wire/families/Families.h"

using namespace Shared::Messages;
using Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedRequest;
using Orvel::Vesk::Serializer::Prototypes::Messages::MatchCompletedResponse;

Wire::Rows Wire::MatchTypes()
{
    // Numbers are written out, not counted from the position, so a row can move without
    // renumbering its neighbours: 14 is followed by 53. MatchCompleted (12) and
    // MatchCompletedRequest (186) are separate types, the latter from the Orvel namespace. Types
    // nested in ShortPlayerData have rows of their own beside the outer type.
    static constexpr Row ROWS[] = {
        Message<StartMatchRequest>(3),
        Message<StartMatchResponse>(4),
        Message<PlayerStateRequest>(5),
        Message<PlayerStateResponse>(6),
        Message<MatchSyncRequest>(7),
        Message<MatchSyncResponse>(8),
        Message<AddPlayerTurnRequest>(9),
        Message<OpponentReplayRequest>(10),
        Message<OpponentReplayResponse>(11),
        Message<MatchCompleted>(12),
        Message<ViewRoomRequest>(13),
        Message<ViewRoomResponse>(14),
        Message<LeaveMatchRequest>(53),
        Message<LeaveMatchResponse>(54),
        Message<MatchCompletedRequest>(186),
        Message<MatchCompletedResponse>(187),
        Message<BuyPracticeInRoomRequest>(226),
        Message<BuyPracticeInRoomResponse>(227),
        Record<LeagueChanges>(),
        Record<MatchData>(),
        Record<MatchMetaData>(),
        Record<MatchPinLayout>(),
        Record<MatchRewardsData>(),
        Record<OpponentRewardsData>(),
        Record<PlayerBallsData>(),
        Record<PlayerFrameData>(),
        Record<PlayerMatchData>(),
        Record<PlayerRpgCharacteristics>(),
        Record<ShortPlayerData>(),
        Record<ShortPlayerData::PlayerInventoryState>(),
        Record<ShortPlayerData::PlayerInventoryState::InventoryEntryState>(),
        Record<ShortPlayerData::PlayerRackspotState>(),
        Record<ShortPlayerData::PlayerRackspotState::MatchBallState>(),
        Record<ShortPlayerData::ShortPlayerDataStat>(),
        Record<ThrowData>(),
    };
    return ROWS;
}
