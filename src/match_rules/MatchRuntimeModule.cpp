/*
 * Follows the match separately for each participant and works out from their last recorded turn
 * who throws next, what they may see and whether they are done. Start has to come first, because
 * it fills the turn orders and racks that later calls look up and throw for when missing.
 * UpdatePlayer and Sync then move a participant's view forward. Scores are not stored here: the
 * caller passes the players' records each time, and the sheets are read from them. SightsOf sets
 * how far each sheet may be read, and racks, frames and points all keep to it.
 */
#include "match_rules/MatchRuntimeModule.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/TimeHelper.h"
#include "foundation/Logger.h"
#include "match_rules/PlayerMatch.h"
#include "match_rules/ScoreSheet.h"
#include "model/match/Constants.h"

namespace Shared::Messages {
namespace {

/// Gives the player's entry. Callers may only name players of the match.
auto& Get(auto& entries, const Text& playerId)
{
    auto* found = entries.Find(playerId);
    if (!found)
        throw std::out_of_range("Player " + playerId.Str() + " is not in the match");
    return *found;
}

// An id that is not in the list gives -1. RestoreInitialOrder therefore sorts unknown balls to the
// front, and GetNextTurnForPlayer, which adds 1, goes on with the first player.
int32_t PlaceOf(const List<Text>& ids, const Text& id)
{
    const auto found = std::ranges::find(ids, id);
    return found == ids.end() ? -1 : static_cast<int32_t>(found - ids.begin());
}

/// Brings the balls back into the order in which the match began, and remembers that order the first time.
void RestoreInitialOrder(const std::shared_ptr<ShortPlayerData::PlayerRackspotState>& rack, bool isStart)
{
    if (!rack)
        return;
    // Empty entries must go first, since the sort and the loop below read every ball.
    std::erase(rack->BallsState.Items(), nullptr);
    if (!rack->InitialBallsState.empty()) {
        // With A, B, C remembered, a rack of C, A, B becomes A, B, C again. The sort is stable, so
        // balls of the same template keep their order among themselves.
        std::ranges::stable_sort(rack->BallsState, {}, [&](const auto& ball) {
            return PlaceOf(rack->InitialBallsState, ball->BallTemplateId);
        });
    } else if (isStart) {
        // Only Start may set the order. During a sync the rack may already have been changed by
        // play, so a rack without a remembered order is left as it is.
        rack->InitialBallsState = EMPTY;
        for (const auto& ball : rack->BallsState)
            rack->InitialBallsState.push_back(ball->BallTemplateId);
    }
}

List<BallSelectRuntimePlayerHelper::PlayerRack>
GeneratePlayersBallData(const List<std::shared_ptr<ShortPlayerData>>& players)
{
    List<BallSelectRuntimePlayerHelper::PlayerRack> racks = EMPTY;
    for (const auto& player : players)
        racks.push_back({player->PlayerId, player->Rackspot});
    return racks;
}

// The first record with this id wins, and entries without a player or metadata are passed over.
const MatchMetaData* RecordOf(const Players& players, const Text& playerId)
{
    for (const auto& player : players)
        if (player && player->MetaData && PlayerMatch::IdOf(*player->MetaData) == playerId)
            return player->MetaData.get();
    return nullptr;
}

/// Gives the score sheet of a player's record. The answer is null when either is missing.
MatchData* SheetOf(const Players& players, const Text& playerId)
{
    const MatchMetaData* record = RecordOf(players, playerId);
    return record ? record->MatchData.get() : nullptr;
}

/// Gives the number of the throw that closed the frame.
int32_t ClosingThrow(const ScoreSheet& sheet, int32_t frame)
{
    // The third throw is the answer left over and is not checked, so the frame should be known to
    // be finished.
    return sheet.IsFrameClosedFor(frame, 1) ? 1 : sheet.IsFrameClosedFor(frame, 2) ? 2 : 3;
}

} // namespace

void MatchRuntimeModule::Start(const List<std::shared_ptr<ShortPlayerData>>& players)
{
    List<Text> ids = EMPTY;
    for (const auto& player : players) {
        if (player->PlayerId.empty())
            throw std::invalid_argument("MatchRuntimeModule: initial player ID is null or empty");
        RestoreInitialOrder(player->Rackspot, /*isStart=*/true);
        ids.push_back(player->PlayerId);
        // Each participant gets the racks of all players, because each of them follows the match
        // at their own pace.
        _ballSelectRuntimePlayers[player->PlayerId].Setup(player->PlayerId, GeneratePlayersBallData(players));
    }
    std::string names;
    for (const Text& id : ids)
        names += (names.empty() ? "" : ", ") + id.Str();
    _logger.Log(Engine::Format("MatchRuntimeModule: Started with data: {0}", names));
    // All participants begin with the same order. Sync may later replace it for one of them.
    for (const Text& id : ids)
        _playersTurnMap.Set(id, ids);
}

void MatchRuntimeModule::Sync(const Text& fromPlayer, const PlayerFrameData* playerFrameData,
                              const List<Text>& playersTurnMap, const Players& players)
{
    _logger.Log("MatchRuntimeModule: SYNC for PID: " + fromPlayer.Str());
    if (!playersTurnMap.empty()) // Somebody has to throw next.
        _playersTurnMap.Set(fromPlayer, playersTurnMap);
    if (playerFrameData)
        UpdatePlayer(fromPlayer, playerFrameData->PlayerID, playerFrameData->Frame, playerFrameData->Throw, "",
                     playerFrameData->PinLayout, playerFrameData->Time);
    // This must come last, as it reads the order and the turn that were stored just above.
    UpdateRackspots(fromPlayer, players);
}

void MatchRuntimeModule::UpdateRackspots(const Text& fromPlayer, const Players& players)
{
    List<std::shared_ptr<ShortPlayerData>> profiles = EMPTY;
    for (const auto& player : players) {
        RestoreInitialOrder(player->MetaData->PlayerData->Rackspot, /*isStart=*/false);
        profiles.push_back(player->MetaData->PlayerData);
    }
    auto& racks = Get(_ballSelectRuntimePlayers, fromPlayer);
    // The racks start again from the profiles here, and the throws are then played through from
    // the sheets.
    racks.Sync(GeneratePlayersBallData(profiles));

    // Every ball that was thrown before goes to the back again.
    for (const Sight& sight : SightsOf(fromPlayer, players)) {
        // During the first frame, players whose turn is still to come have a sight of frame 0:
        // they have thrown nothing.
        if (sight.Frame < 1)
            continue;
        const ScoreSheet sheet(*sight.Sheet);
        // A throw of 0 stands for the whole frame, so the index has to come from the throw that
        // closed it.
        const int32_t lastThrow = sight.Throw ? sight.Throw : ClosingThrow(sheet, sight.Frame);
        const List<Text> balls = sheet.GetPlayedBalls();
        // The index of the last throw is included, hence the "<=". The second bound ends the loop
        // when the sheet names fewer balls than throws. Going from the oldest throw to the newest
        // leaves the latest ball furthest back.
        for (int32_t i = 0; i <= sheet.GetThrowIndex(sight.Frame, lastThrow) && i < balls.Count(); ++i)
            racks.BallSelected(sight.PlayerID, balls[static_cast<size_t>(i)]);
    }
}

void MatchRuntimeModule::UpdatePlayer(const Text& fromPlayer, const Text& playerID, int32_t frameNumber,
                                      int32_t throwNumber, const Text& selectedBallId, const Text& pinLayout,
                                      int64_t time)
{
    // The entry is made at the first turn and overwritten in place afterwards, so whoever holds
    // the pointer from GetPlayerFrameData sees the new turn as well.
    auto& turn = _playersState[fromPlayer];
    if (!turn)
        turn = std::make_shared<PlayerFrameData>();
    *turn = {playerID, frameNumber, throwNumber, pinLayout, time ? time : TimeHelper::UnixNow()};
    Get(_ballSelectRuntimePlayers, fromPlayer).BallSelected(playerID, selectedBallId);
}

const List<Text>& MatchRuntimeModule::GetMapTurnsForPlayer(const Text& playerId) const
{
    return Get(_playersTurnMap, playerId);
}

List<Text> MatchRuntimeModule::GetBallsForThrow(const Text& fromPlayer, const Text& forPlayer) const
{
    return Get(_ballSelectRuntimePlayers, fromPlayer).GetBallsForThrow(forPlayer);
}

// Goes on from the last turn this participant saw: the first player opens the match, a closed
// frame passes the turn on, and an open frame gives the same player another throw. The end of the
// match is not looked at here; IsMatchCompletedForPlayer answers that.
PlayerFrameData MatchRuntimeModule::GetNextTurnForPlayer(const Text& playerId, const Players& players) const
{
    const List<Text>& order = GetMapTurnsForPlayer(playerId);
    PlayerFrameData next;
    if (const auto last = GetPlayerFrameData(playerId); !last) {
        next = {order.front(), 1, 1, {}, 0};
    } else if (MatchData* sheet = SheetOf(players, last->PlayerID);
               sheet && ScoreSheet(*sheet).IsFrameClosedFor(last->Frame, last->Throw)) {
        const int32_t place = PlaceOf(order, last->PlayerID) + 1;
        // With the order A, B and frame 4 closed by B, the place is 2, which equals the count, so
        // A comes next in frame 5. Had A closed it, the place would be 1 and B would throw in
        // frame 4.
        const bool isRoundOver = place == order.Count();
        next = {order[isRoundOver ? 0 : static_cast<size_t>(place)], last->Frame + isRoundOver, 1, {}, 0};
    } else {
        // A player whose sheet is missing ends up here too, since nothing can tell that the frame
        // is closed.
        next = {last->PlayerID, last->Frame, last->Throw + 1, {}, 0};
    }
    // The layout depends on the player, frame and throw, so it can only be filled in once those
    // are settled.
    next.PinLayout = PinLayoutOf(next, players);
    return next;
}

Text MatchRuntimeModule::PinLayoutOf(const PlayerFrameData& turn, const Players& players) const
{
    const Text standard = Constants::PIN_LAYOUT_DEFAULT_PATTERN;
    const MatchMetaData* record = RecordOf(players, turn.PlayerID);
    if (!record || !record->MatchData || record->PinLayouts.empty())
        return standard;

    // Layouts are stored from 0 and frames count from 1. The first throw of the last frame uses
    // this place as well.
    int32_t place = std::max(turn.Frame - 1, 0);
    if (turn.Frame >= Constants::FRAME_COUNT && turn.Throw != 1) {
        if (turn.Throw != 2 && turn.Throw != 3)
            return standard;
        // A strike before this throw has brought a fresh rack.
        const FrameInfo frame = GetFrameInfoForFrameThrow(record->MatchData.get(), turn.Frame, turn.Throw);
        // The second throw takes place 2, or 3 after a strike; the third takes 3, or 4 after a
        // strike.
        place = turn.Throw + (frame.GetThrowResult(turn.Throw - 1) == ThrowResult::Strike);
    }
    // A record with too few layouts repeats its last one: place 4 of three layouts reads index 2.
    const auto& layout = record->PinLayouts[static_cast<size_t>(std::min(place, record->PinLayouts.Count() - 1))];
    return layout ? layout->Layout : standard;
}

std::vector<int32_t> MatchRuntimeModule::GetReplayFramesForPlayer(const Text& playerId) const
{
    const auto last = GetPlayerFrameData(playerId);
    // Before any turn is recorded, the first two frames are needed.
    if (!last)
        return {1, 2};
    const List<Text>& order = GetMapTurnsForPlayer(playerId);
    std::vector<int32_t> frames;
    // Opponents who come after the last thrower still have to play the current frame. One of them
    // is enough to ask for it, so the loop stops there. For A in the order A, B, C, a last turn by
    // B in frame 2 gives frame 2, and frame 3 too if the match has one.
    for (int32_t place = PlaceOf(order, last->PlayerID) + 1; place < order.Count() && frames.empty(); ++place)
        if (order[static_cast<size_t>(place)] != playerId)
            frames.push_back(last->Frame);
    if (last->Frame < Constants::FRAME_COUNT)
        frames.push_back(last->Frame + 1);
    return frames;
}

FrameInfo MatchRuntimeModule::GetFrameInfoForFrameThrow(MatchData* matchData, int32_t frameNumber, int32_t throwNumber)
{
    FrameInfo latest;
    // Later valid frames overwrite earlier ones. Without a sheet or a valid frame, the answer is a
    // default FrameInfo.
    if (matchData)
        for (const FrameInfo& frame : ScoreSheet(*matchData).GetFrameInfoTill(frameNumber, throwNumber))
            if (frame.IsValid())
                latest = frame;
    return latest;
}

// Players up to the last thrower have played the current frame, those after them only the one
// before. With the order A, B, C and a last turn by B in frame 3, throw 1, A is seen through frame
// 3, B up to throw 1 of frame 3, and C through frame 2.
std::vector<MatchRuntimeModule::Sight> MatchRuntimeModule::SightsOf(const Text& playerId, const Players& players) const
{
    std::vector<Sight> sights;
    const auto last = GetPlayerFrameData(playerId);
    if (!last)
        return sights;
    bool isAfterLast = false;
    for (const Text& id : GetMapTurnsForPlayer(playerId)) {
        const bool isLast = id == last->PlayerID;
        if (MatchData* sheet = SheetOf(players, id))
            sights.push_back({id, sheet, last->Frame - isAfterLast, isLast ? last->Throw : 0});
        // The mark is set after the player's own entry, so the last thrower keeps the current
        // frame. It is set even when that player has no sheet.
        isAfterLast |= isLast;
    }
    return sights;
}

Map<Text, std::vector<FrameInfo>> MatchRuntimeModule::GetMatchFrameInfosForPlayer(const Text& playerId,
                                                                                  const Players& players) const
{
    Map<Text, std::vector<FrameInfo>> frames = EMPTY;
    for (const Sight& sight : SightsOf(playerId, players)) {
        const ScoreSheet sheet(*sight.Sheet);
        frames.Set(sight.PlayerID,
                   sight.Throw ? sheet.GetFrameInfoTill(sight.Frame, sight.Throw)
                               : sheet.GetFrameInfoTill(sight.Frame));
    }
    return frames;
}

// A player without a sheet gets no entry at all, rather than 0 points.
Map<Text, int32_t> MatchRuntimeModule::GetMatchFamePointsForPlayer(const Text& playerId, const Players& players) const
{
    Map<Text, int32_t> points = EMPTY;
    for (const Sight& sight : SightsOf(playerId, players)) {
        const ScoreSheet sheet(*sight.Sheet);
        points.Set(sight.PlayerID,
                   sight.Throw ? sheet.GetFamePointsTill(sight.Frame, sight.Throw)
                               : sheet.GetFamePointsTill(sight.Frame));
    }
    return points;
}

bool MatchRuntimeModule::IsMatchCompletedForPlayer(const Text& playerId, const Players& players) const
{
    // Once the match has been left, it counts as completed for everybody.
    if (_matchLeaved)
        return true;
    const auto last = GetPlayerFrameData(playerId);
    MatchData* sheet = last ? SheetOf(players, last->PlayerID) : nullptr;
    // The sheet must be complete and its owner last in the order: with A, B, the match goes on
    // after A's final throw until B has finished.
    return sheet && ScoreSheet(*sheet).IsMatchCompletedFor(last->Frame, last->Throw)
        && GetMapTurnsForPlayer(playerId).back() == last->PlayerID;
}

bool MatchRuntimeModule::IsMatchCompleted(const Players& players) const
{
    // Everyone in the turn map must be done. Before Start the map is empty, and the answer is
    // true.
    return std::ranges::all_of(_playersTurnMap,
                               [&](const auto& entry) { return IsMatchCompletedForPlayer(entry.first, players); });
}

} // namespace Shared::Messages
