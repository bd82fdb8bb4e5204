/*
 * Answers for the server in a local match: it supplies the opponent, the rack, the replays and the
 * closing result. Start, sync and replay answers take the opponent from GetOpponentMatchData,
 * which calls the `_opponent` delegate anew and rewrites the recording as the coach's; without a
 * usable recording they leave the opponent out. The player's own throws pass through the
 * serializer in Received. SendMatchComplete builds the last message from the player's current
 * data, the room's prize and some fixed values.
 */
#include "core/local_match/TutorialNetworkRouter.h"

#include "core/data/ConfigLocator.h"
#include "core/data/constants/Tutorial.h"
#include "foundation/ProjectConfiguration.h"
#include "match_rules/IMatchModule.h"
#include "match_rules/Replays.h"
#include "model/ISerializer.h"
#include "model/chests/ChestMessages.h"
#include "model/match/Constants.h"
#include "model/match/RecordedReplay.h"
#include "model/match/Rooms.h"

namespace Network {
namespace {

using namespace Shared;
using namespace Shared::Messages;
using Tutorial::TutorialStage;

std::shared_ptr<ShortPlayerData::ShortPlayerDataStat> StatisticsOfCoach()
{
    const auto stat = std::make_shared<ShortPlayerData::ShortPlayerDataStat>();
    stat->TotalSilverEarned = 808;
    stat->TotalFollowers = 1823;
    stat->TotalMatches = 18;
    stat->TotalWins = 1231;
    stat->WinRate = 0.39f;
    stat->TotalStrikes = 29;
    stat->TotalSpares = 33;
    stat->LongestWinStreak = 2;
    stat->DownedPins = 558;
    stat->EarnedCommonItems = 8;
    stat->EarnedRareItems = 6;
    stat->EarnedEpicItems = 3;
    stat->Followers = 1111;
    return stat;
}

/// Players meet the coach, whoever threw in the recording. The balls stay the thrower's.
void ShowAsCoach(ShortPlayerData& profile)
{
    // The same id is put on each replay in GetOpponentMatchData, so that profile and throws belong
    // to one player.
    profile.PlayerId = Constants::BOT_ID;
    profile.Avatar = "tutorial_avatar_full_game_1";
    profile.Nick = "Coach Zoze";
    profile.Rating = 10;
    profile.CurrentLeagueId = "league_1";
    profile.Charisma = 4.04f;
    profile.EquipRate = 2275;
    profile.PaidRewardLineUnlocked = true;
    profile.ProfileViews = 18;
    profile.Stat = StatisticsOfCoach();
    // A new inventory replaces the thrower's, so nothing that the thrower wore is left among the
    // coach's items.
    profile.Inventory = std::make_shared<ShortPlayerData::PlayerInventoryState>();
    using Worn = ShortPlayerData::PlayerInventoryState::InventoryEntryState;
    for (const Worn& worn : {Worn{"glasses_2", 5}, Worn{"shoes_4", 2}, Worn{"medallions_3", 3}, Worn{"gloves_2", 4},
                             Worn{"workout_3", 2}, Worn{"character_1", 3}})
        profile.Inventory->InventoryState.push_back(std::make_shared<Worn>(worn));
}

// Creates a component, lets `fill` set its fields and returns it. Callers must name T, as it
// cannot be deduced from a lambda; the lambda's `auto&` then becomes T&.
template <class T>
std::shared_ptr<T> With(const std::function<void(T&)>& fill)
{
    auto component = std::make_shared<T>();
    fill(*component);
    return component;
}

} // namespace

// Two stages get a fixed set of balls with fixed levels, whatever the player owns. Every other
// stage falls back on the base router's rack.
std::shared_ptr<LocalMatchRouter::PlayerRackspotState> TutorialNetworkRouter::Rack() const
{
    if (_tutorialStage != TutorialStage::Second && _tutorialStage != TutorialStage::Eight)
        return LocalMatchRouter::Rack();
    const auto rack = std::make_shared<PlayerRackspotState>();
    for (const auto& [id, level] : Game::Constants::FirstTutorialGameBalls) {
        const auto ball = std::make_shared<PlayerRackspotState::MatchBallState>();
        ball->BallTemplateId = id;
        ball->Level = level;
        rack->BallsState.push_back(ball);
    }
    return rack;
}

// Gives the recorded match with the coach as its player, or null when the delegate is empty, gives
// nothing, or the record lacks match data, metadata or a profile. Callers may therefore use
// MetaData and PlayerData without checking again. The changes are made in place on the delegate's
// result, so that must not be shared with anyone.
std::shared_ptr<PlayerMatchData> TutorialNetworkRouter::GetOpponentMatchData() const
{
    const auto recording = _opponent ? _opponent() : nullptr;
    const auto match = recording ? recording->MatchData : nullptr;
    if (!match || !match->MetaData || !match->MetaData->PlayerData)
        return nullptr;
    ShowAsCoach(*match->MetaData->PlayerData);
    // Empty entries have to go first, because the loop below dereferences each replay.
    std::erase(match->Replays.Items(), nullptr);
    for (const auto& replay : match->Replays)
        replay->PlayerId = Constants::BOT_ID;
    return match;
}

void TutorialNetworkRouter::AddOpponent(StartMatchResponse& response)
{
    if (const auto opponent = GetOpponentMatchData())
        response.OpponentPlayerData = opponent->MetaData->PlayerData;
}

// Consumables are set even when there is no opponent. With one, GetReplayResponse asks the
// delegate again, so the metadata and the replays come from two separate copies of the recording.
void TutorialNetworkRouter::AddOpponent(MatchSyncResponse& response)
{
    response.Consumables = UsedConsumables();
    if (const auto opponent = GetOpponentMatchData()) {
        response.PlayerMetaData.push_back(opponent->MetaData);
        response.InitialOpponentReplays = GetReplayResponse(response.RequestId);
    }
}

/// The answer is always the whole match, whatever frame was asked for.
std::shared_ptr<OpponentReplayResponse> TutorialNetworkRouter::GetReplayResponse(int32_t requestId)
{
    // The base router's answer is kept as it is when there is no opponent; otherwise its player
    // and replays are replaced.
    const auto response = LocalMatchRouter::GetReplayResponse(requestId);
    if (const auto opponent = GetOpponentMatchData()) {
        response->PlayerId = Constants::BOT_ID;
        response->Replays = opponent->Replays;
    }
    return response;
}

/// The match records the throw as it would arrive from another phone.
MessagePtr TutorialNetworkRouter::Received(const std::shared_ptr<AddPlayerTurnRequest>& request)
{
    // A turn without data goes on unchanged, since the steps below dereference it.
    if (!request->Data)
        return request;
    // The steps mirror each other: internals are serialized, the request is compressed and
    // decompressed, and the copy's internals are deserialized. A change on one side needs its
    // counterpart on the other. The result is a new object made from bytes.
    Replays::SerializeInternals(*request->Data, _serializer);
    const auto copy = _serializer.Decompress<AddPlayerTurnRequest>(_serializer.Compress(*request).Items());
    Replays::DeserializeInternals(*copy->Data, _serializer);
    return copy;
}

// Lists each owned consumable type with a count above zero, and only in debug mode; otherwise the
// list is empty. Counts of 2, 0 and 1 give the first and third types, once each.
List<Configs::ConsumableType> TutorialNetworkRouter::UsedConsumables() const
{
    List<Configs::ConsumableType> used = EMPTY;
    const auto& owned = _playerData.ConsumablesData().Consumables();
    if (CustomMode() == CustomNetworkMode::Debug && owned)
        for (const auto& consumable : owned->Consumables)
            if (consumable.Count > 0)
                used.push_back(consumable.Type);
    return used;
}

void TutorialNetworkRouter::SendMatchComplete()
{
    const Text& playerId = _playerData.PlayerId().Get();
    const auto rooms = Client::ConfigLocator::BorrowTypedConfig<Configs::RoomsConfig>();
    const auto room = rooms ? rooms->GetRoomData(GameRoomID) : nullptr;
    // Without a match module the fame is 0. The same number is sent below as followers and as fame
    // points.
    const int32_t fame = MatchModule() ? MatchModule()->GetMatchFamePointsForPlayer(playerId).Get(playerId) : 0;

    const bool isDeveloper = ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer;
    const auto push = std::make_shared<MatchCompleted>();
    push->RequestId = DEFAULT_REQUEST_ID; // Nobody asked for this message.
    push->State = MatchCompleted::CompletedState::Win;
    push->OpponentId = Constants::BOT_ID;
    push->SequenceId = LayoutSequence;
    push->Player = std::make_shared<Models::PlayerSharedModel>();
    push->Player->PlayerId = playerId;
    push->Player->SetComponent(With<Models::PlayerSharedInfo>([&](auto& info) {
        info.Rating = _playerData.Rating().Get();
        info.Nick = _playerData.Nick().Get();
        info.AdsDisabled = _playerData.AdsDisabled().Get();
        info.ProfileMode = isDeveloper ? Models::ProfileMode::Debug : Models::ProfileMode::Normal;
    }));
    // The wallet holds the silver and gold as they stand now. The prize is not added here but
    // travels apart in Rewards.
    push->Player->SetComponent(With<Models::PlayerSharedWallet>([&](auto& wallet) {
        wallet.Silver = _playerData.CurrenrySilver().Get();
        wallet.Gold = _playerData.CurrenryGold().Get();
    }));
    push->Player->SetComponent(_playerData.PlayerInventory().InventoryModel());
    push->Player->SetComponent(_playerData.Stats().Get());
    push->Player->SetComponent(With<Models::PlayerSharedRooms>([&](auto& unlocked) {
        unlocked.UnlockedRooms = _playerData.UnlockedRooms().Get();
        unlocked.LastUnlockedRoomId = _playerData.LastUnlockerRoomId().Get();
        unlocked.NewRooms = {};
    }));
    push->Player->SetComponent(_playerData.PlayerAttributes().Get());

    // Created in debug mode too, where its amounts keep their defaults. Otherwise an unknown room
    // or missing config makes silver and rating 0, while the reward points and the chest are still
    // given.
    push->Rewards = std::make_shared<MatchRewardsData>();
    // The server pays the lane's prize with the chest of the lessons, and nothing for a test of a replay.
    if (CustomMode() != CustomNetworkMode::Debug) {
        push->Rewards->AddSilver = room ? room->WinSilver : 0;
        push->Rewards->AddRating = room ? room->WinRating : 0;
        push->Rewards->AddRewardPoints = RewardLine::GiveTutorialWinChestRequest::REWARD_POINTS;
        push->WinChest = "win_newbie_chest_room_1";
    }
    push->Followers = fame;
    push->FamePoint = fame;
    // Fixed like the opponent's 43 below, so the scores agree with the Win state whatever was
    // thrown.
    push->Score = 45;
    push->RoomUid = Game::Constants::TUTORIAL_MATCH_ROOM_UID;
    push->UsedConsumables = UsedConsumables();
    push->Opponent = std::make_shared<OpponentRewardsData>();
    push->Opponent->Score = 43;
    Send(push);
}

} // namespace Network
