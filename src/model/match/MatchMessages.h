#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "model/BaseMessage.h"
#include "model/entities/EntityType.h"
#include "model/match/PlayerMatchData.h"

namespace Shared::Messages {

namespace Models {
struct PlayerSharedModel;
}

/// The place where the server sees the player.
enum class PlayerLogicState : uint8_t { InMetaGame, InPvpMatch, InBotMatch };

/// Asks for an opponent in a room.
struct StartMatchRequest : BaseMessage {
    bool WithBots = false;
    int32_t RoomID = 0;
    Messages::ControlType ControlType{};

    CATEGORY(Match)
    std::string ToString() const override;
    MEMBERS(MEMBER(WithBots), MEMBER(RoomID), MEMBER(ControlType), MEMBERS_OF(BaseMessage))
};
struct StartMatchResponse : BaseMessage {
    RESPONSE(StartMatchResponse)
    Text RoomUid; ///< The id of this match's own room.
    int32_t RoomTypeId = 0;
    std::shared_ptr<Messages::PlayerMatchData> PlayerMatchData;
    List<Text> ReplayUrls;
    std::shared_ptr<ShortPlayerData> OpponentPlayerData;
    std::shared_ptr<PlayerRpgCharacteristics> RpgCharacteristics;

    std::string ToString() const override;
    MEMBERS(MEMBER(RoomUid), MEMBER(RoomTypeId), MEMBER(PlayerMatchData), MEMBER(ReplayUrls),
            MEMBER(OpponentPlayerData), MEMBER(RpgCharacteristics), MEMBERS_OF(BaseMessage))
};

struct PlayerStateRequest : BaseMessage {
    CATEGORY(Meta)
};
struct PlayerStateResponse : BaseMessage {
    RESPONSE(PlayerStateResponse)
    PlayerLogicState LogicState{};
    std::shared_ptr<Messages::PlayerMatchData> PlayerMatchData;

    std::string ToString() const override;
    MEMBERS(MEMBER(LogicState), MEMBER(PlayerMatchData), MEMBERS_OF(BaseMessage))
};

/// Asks for the opponent's throws in one frame.
struct OpponentReplayRequest : BaseMessage {
    Text RequestingPlayerId;
    int32_t ReplayFrame = 0; ///< The number of the frame, counted from 1.

    CATEGORY(Match)
    MEMBERS(MEMBER(RequestingPlayerId), MEMBER(ReplayFrame), MEMBERS_OF(BaseMessage))
};
struct OpponentReplayResponse : BaseMessage {
    RESPONSE(OpponentReplayResponse)
    Text PlayerId; ///< The id of the opponent.
    List<std::shared_ptr<ReplayTurnData>> Replays;

    MEMBERS(MEMBER(PlayerId), MEMBER(Replays), MEMBERS_OF(BaseMessage))
};

/// Asks how the match stands.
struct MatchSyncRequest : BaseMessage {
    Text RequestingPlayerId;
    bool ShouldAddOpponentReplays = false; ///< Asks for the opponent's replays of the player's current frame.

    CATEGORY(Match)
    MEMBERS(MEMBER(RequestingPlayerId), MEMBER(ShouldAddOpponentReplays), MEMBERS_OF(BaseMessage))
};
/// How the match stands for one player; also the answer to every turn that the player adds.
struct MatchSyncResponse : BaseMessage {
    RESPONSE(MatchSyncResponse)
    int32_t RoomId = 0;
    std::shared_ptr<Messages::PlayerFrameData> PlayerFrameData; ///< The player's current turn.
    List<Text> PlayerTurnData; ///< The player ids, in the order in which the players throw.
    List<std::shared_ptr<MatchMetaData>> PlayerMetaData; ///< The part of every player in the match.
    std::shared_ptr<OpponentReplayResponse> InitialOpponentReplays;
    List<Configs::ConsumableType> Consumables; ///< The consumables that take effect in this match.

    MEMBERS(MEMBER(RoomId), MEMBER(PlayerMetaData), MEMBER(InitialOpponentReplays), MEMBER(Consumables),
            MEMBERS_OF(BaseMessage), MEMBER(PlayerFrameData), MEMBER(PlayerTurnData))
};

/// Tells the server of a throw. It answers with a `MatchSyncResponse`.
struct AddPlayerTurnRequest : BaseMessage {
    std::shared_ptr<ReplayTurnData> Data; ///< The throw that was just made, packed.

    CATEGORY(Match)
    MEMBERS(MEMBER(Data), MEMBERS_OF(BaseMessage))
};

struct LeaveMatchRequest : BaseMessage {
    CATEGORY(Match)
};
struct LeaveMatchResponse : BaseMessage {
    RESPONSE(LeaveMatchResponse)
};

/// The player's move in the table of the league.
struct LeagueChanges {
    int32_t LastChartPosition = 0; ///< The player's place before the match, counted from 1.
    int32_t CurrentChartPosition = 0;
    int64_t TotalEarned = 0; ///< The silver earned in this season of the league.

    MEMBERS(MEMBER(LastChartPosition), MEMBER(CurrentChartPosition), MEMBER(TotalEarned))
};

/// The server's verdict on a match that has ended.
struct MatchCompleted : BaseMessage {
    enum class CompletedState : int32_t { Win = 0, Loose = 1, Draw = -1 };

    RESPONSE(MatchCompleted)
    Guid MatchId;
    Text RoomUid;
    int32_t RoomTypeId = 0;
    CompletedState State{};
    std::shared_ptr<MatchRewardsData> Rewards;
    std::shared_ptr<Models::PlayerSharedModel> Player; ///< The whole player as the match has left them.
    Text OpponentId;
    std::shared_ptr<OpponentRewardsData> Opponent;
    int32_t Score = 0;
    int32_t FamePoint = 0;
    int32_t Strikes = 0;
    int32_t Spares = 0;
    int32_t Splits = 0;
    int32_t TotalThrows = 0;
    int32_t PerfectThrows = 0;
    int32_t PinsDowned = 0;
    int32_t Frames = 0;
    int32_t Followers = 0;
    List<Text> UsedBalls;
    bool MatchLeaved = false; ///< A player left before the end.
    Text WinChest; ///< The template id of the chest; null when none was won.
    Text WinChestInventoryId;
    Text PinLayout;
    std::shared_ptr<Messages::LeagueChanges> LeagueChanges;
    Text SequenceId; ///< The id of the sequence of pin layouts.
    List<Configs::ConsumableType> UsedConsumables;
    CompletedState OriginalState{};

    CATEGORY(Match)
    std::string ToString() const override;
    MEMBERS(MEMBER(MatchId), MEMBER(RoomUid), MEMBER(RoomTypeId), MEMBER(State), MEMBER(Rewards), MEMBER(Player),
            MEMBER(OpponentId), MEMBER(Opponent), MEMBER(Score), MEMBER(FamePoint), MEMBER(Strikes), MEMBER(Spares),
            MEMBER(Splits), MEMBER(TotalThrows), MEMBER(PerfectThrows), MEMBER(PinsDowned), MEMBER(Frames),
            MEMBER(Followers), MEMBER(UsedBalls), MEMBER(MatchLeaved), MEMBER(WinChest), MEMBER(WinChestInventoryId),
            MEMBER(PinLayout), MEMBER(LeagueChanges), MEMBER(SequenceId), MEMBER(UsedConsumables),
            MEMBER(OriginalState), MEMBERS_OF(BaseMessage))
};

/// Tells the server which rooms the player has looked at.
struct ViewRoomRequest : BaseMessage {
    List<int32_t> ViewedRooms = EMPTY;

    CATEGORY(Meta)
    MEMBERS(MEMBER(ViewedRooms), MEMBERS_OF(BaseMessage))
};
struct ViewRoomResponse : BaseMessage {
    RESPONSE(ViewRoomResponse)
    List<int32_t> NewRooms = EMPTY; ///< The rooms that are still new to the player.

    MEMBERS(MEMBER(NewRooms), MEMBERS_OF(BaseMessage))
};

struct BuyPracticeInRoomRequest : BaseMessage {
    int32_t Room = 0;

    CATEGORY(Meta)
    MEMBERS(MEMBER(Room), MEMBERS_OF(BaseMessage))
};
struct BuyPracticeInRoomResponse : DeltaResponse {
    using DeltaResponse::DeltaResponse;
};

} // namespace Shared::Messages

namespace Orvel::Vesk::Serializer::Prototypes::Messages {

/// The player's own view of a match that ended.
struct MatchCompletedRequest : Shared::Messages::BaseMessage {
    List<int32_t> FrameResults; ///< The full score of each frame.
    Text ClientMatchId; ///< The match's id as a text.

    CATEGORY(Match)
    MEMBERS(MEMBER(FrameResults), MEMBER(ClientMatchId), MEMBERS_OF(BaseMessage))
};
struct MatchCompletedResponse : Shared::Messages::BaseMessage {
    RESPONSE(MatchCompletedResponse)
};

} // namespace Orvel::Vesk::Serializer::Prototypes::Messages
