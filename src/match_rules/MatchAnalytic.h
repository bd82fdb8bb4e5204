#pragma once

#include <cstdint>

#include "model/Members.h"

namespace Orvel::Vesk::AnalyticEvents {

using Shared::Guid;

enum class MatchEventType : int32_t { THROW, MATCH_COMPLETED };

/// One event of a match, for statistics.
struct MatchEvent {
    Guid EventId;
    Text EventType; ///< The name of a `MatchEventType`.
    Text PlayerId;
    Text OpponentId;
    int32_t ThrowNumber = 0; ///< Throws count from 1 through the whole match.
    int64_t Timestamp = 0; ///< Unix seconds
    int32_t RoomId = 0;
    Guid MatchId;
    int32_t PinsDown = 0;
    Text BallId;
    float ControlTime = 0.0f; ///< The seconds that the player aimed.
    float ThrowTime = 0.0f; ///< The seconds until the aim ended.
    float SpinThrowValue = 0.0f;
    int32_t AccuracyThrowStatus = 0; ///< A perfect throw is 2.
    float Speed = 0.0f;
    float Accuracy = 0.0f;
    float Loft = 0.0f;
    float Luck = 0.0f;
    float Concentration = 0.0f;
    Text Result;
    int32_t PlayerScore = 0;
    int32_t OpponentScore = 0;
    int32_t FollowersGained = 0;
    int32_t GameOrder = 0;
    bool Leave = false;
    int32_t InstallTime = 0;
    Text SequenceId;
    int32_t LastUnlockedRoom = 0;
    int64_t RoomGameOrder = 0;
    Text PinLayout;
    Text Store;
    Text Platform;
    Text Adset;
    Text Country;
    Text CurrentQuality;

    MEMBERS(MEMBER(EventId), MEMBER(EventType), MEMBER(PlayerId), MEMBER(OpponentId), MEMBER(ThrowNumber),
            MEMBER(Timestamp), MEMBER(RoomId), MEMBER(MatchId), MEMBER(PinsDown), MEMBER(BallId), MEMBER(ControlTime),
            MEMBER(ThrowTime), MEMBER(SpinThrowValue), MEMBER(AccuracyThrowStatus), MEMBER(Speed), MEMBER(Accuracy),
            MEMBER(Loft), MEMBER(Luck), MEMBER(Concentration), MEMBER(Result), MEMBER(PlayerScore),
            MEMBER(OpponentScore), MEMBER(FollowersGained), MEMBER(GameOrder), MEMBER(Leave), MEMBER(InstallTime),
            MEMBER(SequenceId), MEMBER(LastUnlockedRoom), MEMBER(RoomGameOrder), MEMBER(PinLayout), MEMBER(Store),
            MEMBER(Platform), MEMBER(Adset), MEMBER(Country), MEMBER(CurrentQuality))
};

/// Receives the events of a match.
class IMatchAnalytic {
public:
    virtual ~IMatchAnalytic() = default;
    virtual void AddEvent(const MatchEvent& event) = 0;
};

} // namespace Orvel::Vesk::AnalyticEvents
