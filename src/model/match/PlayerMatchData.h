#pragma once

#include <cstdint>
#include <memory>

#include "model/ControlType.h"
#include "model/match/MatchData.h"
#include "model/match/Replay.h"
#include "model/match/ShortPlayerData.h"

namespace Shared::Messages {

enum class GameMode : int32_t { Regular };

enum class MatchMetaDataFlags : int32_t {
    None,
    PredefinedReplay, ///< The opponent's throws come with the game's configuration.
};

/// The pins of one fresh rack of a match.
struct MatchPinLayout {
    Text Id; ///< The id of the configured layout, empty for a built-in one.
    Text Layout;

    MEMBERS_BY_INDEX(MEMBER(Id), MEMBER(Layout))
};

/// A player's part of a match, apart from the replays.
struct MatchMetaData {
    int32_t RoomId = 0;
    int32_t FramesCount = 0;
    int32_t Score = 0;
    int32_t ReplayVersion = 0;
    std::shared_ptr<ShortPlayerData> PlayerData;
    std::shared_ptr<Messages::MatchData> MatchData;
    int32_t FamePoints = 0;
    GameMode Mode{};
    Messages::ControlType ControlType{};
    std::shared_ptr<Messages::PlayerRpgCharacteristics> PlayerRpgCharacteristics;
    int32_t Quality = 0; ///< The quickness of the player's throws, from 1 to 5.
    List<std::shared_ptr<MatchPinLayout>> PinLayouts = EMPTY;
    Messages::MatchMetaDataFlags MatchMetaDataFlags{};
    Text PinLayoutSequenceId;

    MEMBERS_BY_INDEX(MEMBER(RoomId), MEMBER(FramesCount), MEMBER(Score), MEMBER(ReplayVersion), MEMBER(PlayerData),
                     MEMBER(MatchData), MEMBER(FamePoints), MEMBER(Mode), MEMBER(ControlType),
                     MEMBER(PlayerRpgCharacteristics), MEMBER(Quality), MEMBER(PinLayouts), MEMBER(MatchMetaDataFlags),
                     MEMBER(PinLayoutSequenceId))
};

/// A player's part of a match with the replay of every throw, invalid ones included.
struct PlayerMatchData {
    std::shared_ptr<MatchMetaData> MetaData;
    List<std::shared_ptr<ReplayTurnData>> Replays;
    bool BotData = false; ///< A bot plays this part.

    MEMBERS_BY_INDEX(MEMBER(MetaData), MEMBER(Replays), MEMBER(BotData))
};

/// One player's rack, as somebody in the match sees it.
struct PlayerBallsData {
    Text PlayerID;
    List<std::shared_ptr<ShortPlayerData::PlayerRackspotState::MatchBallState>> State;

    MEMBERS_BY_INDEX(MEMBER(PlayerID), MEMBER(State))
};

/// The player whose turn it is, and how far the match has come.
struct PlayerFrameData {
    Text PlayerID;
    int32_t Frame = 0; ///< The frame, and `Throw` below it, count from 1.
    int32_t Throw = 0;
    Text PinLayout;
    int64_t Time = 0; ///< Unix seconds

    /// Answers whether the replay shows this throw.
    bool IsShownBy(const ReplayTurnData& replay) const
    {
        return replay.PlayerId == PlayerID && replay.Frame == Frame && replay.Throw == Throw;
    }

    MEMBERS(MEMBER(PlayerID), MEMBER(Frame), MEMBER(Throw), MEMBER(PinLayout), MEMBER(Time))
};

/// The rewards that a match gave the player.
struct MatchRewardsData {
    uint64_t AddSilver = 0;
    uint64_t FromFollowersSilver = 0;
    int32_t AddRating = 0;
    int32_t AddRewardPoints = 0;
    int32_t AddFollowers = 0;

    MEMBERS(MEMBER(AddSilver), MEMBER(FromFollowersSilver), MEMBER(AddRating), MEMBER(AddRewardPoints),
            MEMBER(AddFollowers))
};

struct OpponentRewardsData {
    uint64_t Silver = 0;
    int32_t Score = 0;

    MEMBERS(MEMBER(Silver), MEMBER(Score))
};

} // namespace Shared::Messages
