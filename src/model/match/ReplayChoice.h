#pragma once

#include <cstdint>
#include <memory>

#include "model/BaseConfig.h"
#include "model/match/ReplayPathHolder.h"

// A player meets a recorded match of another player. The server chooses it by these configs; the client carries them.

namespace Shared::Messages {

struct ShortPlayerData;

namespace Configs {

/// An opponent's name and looks, for when no recorded match is fit.
struct Bot {
    Text Nick = "";
    int32_t Rating = 0;

    MEMBERS(MEMBER(Nick), MEMBER(Rating))
};

/// The result of an opponent for whom there is no recorded match.
struct FallbackMatchData {
    int32_t Score = 0;
    List<uint8_t> DownKegs = EMPTY; ///< The pins knocked down by each throw.

    MEMBERS(MEMBER(Score), MEMBER(DownKegs))
};

struct FallbackReplaysOptions {
    List<std::shared_ptr<Bot>> Bots = EMPTY;
    List<std::shared_ptr<FallbackMatchData>> MatchData = EMPTY;

    MEMBERS(MEMBER(Bots), MEMBER(MatchData))
};

/// A band of match scores.
struct ScoreSegment {
    int32_t Index = 0;
    int32_t MinValue = 0;
    int32_t MaxValue = 0;

    MEMBERS(MEMBER(Index), MEMBER(MinValue), MEMBER(MaxValue))
};

/// How many recorded matches the server keeps. A cell holds those of one room and score segment.
struct ReplayGameOptions : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ReplayGameOptions";
    List<ScoreSegment> ScoreSegments = EMPTY;
    std::shared_ptr<FallbackReplaysOptions> FallbackReplays = std::make_shared<FallbackReplaysOptions>();
    int32_t MaxReplaysInCell = 100;
    int32_t ReplaysInCellShrinkThreshold = 130;
    uint32_t PlayerMaxPredefinedReplays = 10; ///< The most configured replays that one player meets.

    MEMBERS(MEMBER(ScoreSegments), MEMBER(FallbackReplays), MEMBER(MaxReplaysInCell),
            MEMBER(ReplaysInCellShrinkThreshold), MEMBER(PlayerMaxPredefinedReplays), MEMBERS_OF(BaseConfig))
};

/// A recorded match that comes with the configuration.
struct ReplayData {
    std::shared_ptr<Configs::ReplayPathHolder> ReplayPathHolder = std::make_shared<Configs::ReplayPathHolder>();
    Bytes PlayerMatchData; ///< The packed `PlayerMatchData`.
    std::shared_ptr<ShortPlayerData> PlayerData;
    int32_t RoomId = 0;
    Text CreatedDate = "";
    Text Name = "";
    int32_t GameOrder = 0; ///< The replay is meant for this game of a player.
    Text Hash = "";

    MEMBERS(MEMBER(PlayerMatchData), MEMBER(PlayerData), MEMBER(RoomId), MEMBER(CreatedDate), MEMBER(Name),
            MEMBER(GameOrder), MEMBER(Hash))
};

struct PredefinedReplaysConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "PredefinedReplaysConfig";
    List<std::shared_ptr<ReplayData>> Replays = EMPTY;

    MEMBERS(MEMBER(Replays), MEMBERS_OF(BaseConfig))
};

/// Opponents for players whose win rate lies between two percentages.
struct ReplayControlInterval {
    enum class AlgorithmType : int32_t { BestSegmentFirst, RandomSegmentFirst };

    int32_t WinRateMin = 0;
    int32_t WinRateMax = 0; ///< The greatest win rate of the interval.
    int32_t SegmentAdditionValue = 0; ///< This is added to the score segment of the player.
    int32_t Order = 0; ///< Where several intervals fit, the one with the lowest number counts.
    AlgorithmType Algorithm{};

    MEMBERS(MEMBER(WinRateMin), MEMBER(WinRateMax), MEMBER(SegmentAdditionValue), MEMBER(Order), MEMBER(Algorithm))
};

struct RoomReplayControlEntity {
    int32_t RoomId = 0;
    List<std::shared_ptr<ReplayControlInterval>> ControlIntervals = EMPTY;

    MEMBERS(MEMBER(RoomId), MEMBER(ControlIntervals))
};

/// The intervals for one player segment.
struct SegementedControlOption {
    Text RFMSegment;
    List<std::shared_ptr<RoomReplayControlEntity>> RoomOptions = EMPTY;

    MEMBERS(MEMBER(RFMSegment), MEMBER(RoomOptions))
};

/// Steers how strong the opponents are.
struct ReplayControlOptions : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "ReplayControlOptions";
    uint64_t ActivationGameOrder = 0; ///< Opponents are steered from this game of the player on.
    Text DefaultRfmName = "DEFAULT"; ///< The segment for players whose own segment has no entry.
    List<std::shared_ptr<SegementedControlOption>> SegmentedControls = EMPTY;

    ReplayControlOptions() { ConfigTarget = Configs::ConfigTarget::ServerOnly; }
    /// The answer is null when nothing is said about the room or the win rate.
    std::shared_ptr<ReplayControlInterval> Get(int32_t roomId, float winRate, const Text& rfmSegment) const;
    /// Finds the interval like `Get`, for the default segment if need be, and answers whether the segment has an entry
    /// of its own.
    bool GetOrFallback(int32_t roomId, float winRate, const Text& rfmSegment,
                       std::shared_ptr<ReplayControlInterval>& interval) const;

    MEMBERS(MEMBER(ActivationGameOrder), MEMBER(DefaultRfmName), MEMBER(SegmentedControls), MEMBERS_OF(BaseConfig))
};

struct RMFToGameOrder {
    Text RFMIndex; ///< The letters of a player segment.
    int32_t GameOrder = 0;

    MEMBERS(MEMBER(RFMIndex), MEMBER(GameOrder))
};

/// The first game after which the players of each segment see advertisements.
struct RFMIndexToFirstInterGameOrderConfig : BaseConfig {
    static constexpr std::string_view SECTION_NAME = "RFMIndexToFirstInterGameOrderConfig";
    List<std::shared_ptr<RMFToGameOrder>> RMFToGameOrders = EMPTY;

    MEMBERS(MEMBER(RMFToGameOrders), MEMBERS_OF(BaseConfig))
};

} // namespace Configs
} // namespace Shared::Messages
