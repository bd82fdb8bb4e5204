#pragma once

#include <variant>

#include "engine/base/Event.h"
#include "match_rules/replayer/ReplayCommandProvider.h"
#include "model/match/ThrowResult.h"

namespace Gameplay {

// These are the events of a match. The triggers of the content say what follows from them.

enum class MatchEventType : int32_t { None, MatchStart };

struct MatchEvent {
    MatchEventType EventType{};
};

struct ThrowEvent {
    Shared::Messages::ThrowResult EventType{};
    bool IsPlayerTurn = false; ///< Whether the throw was the player's and not the opponent's.
};

struct PhysicEvent {
    enum class Type : int32_t {
        OnThrow,
        OnBallHitLane,
        OnBallPassSpinPoint,
        OnBallHitFirstPin,
        OnBallHitPin, ///< Each pin is told once.
        OnBallHitGutter,
        OnLuckyPinTossed,
    };

    Type EventType{};
    // Each of these values belongs to some types only.
    float BallSpeedPercent = 0.0f;
    int32_t TossStat = 0;
    float TossPower = 0.0f;
    float ThrowPower = 0.0f;
    int32_t TossedPinIndex = 0;
};

using GameplayEvent = std::variant<MatchEvent, ThrowEvent, PhysicEvent>;

/// Raises events of one kind.
class Subject : public Engine::Object {
public:
    Engine::Event<const GameplayEvent&> Notified;

    virtual ~Subject() = default;
};

class MatchSubject final : public Subject {
public:
    void OnMatchStart() { Notified.Raise(MatchEvent{MatchEventType::MatchStart}); }
    void OnTurnEnded(Shared::Messages::ThrowResult throwResult, bool isPlayerTurn)
    {
        Notified.Raise(ThrowEvent{throwResult, isPlayerTurn});
    }
};

/// Raises the events of a throw. Events that no replay shows by itself travel with it as commands.
class PhysicSubject final : public Subject,
                            public Replayer::IReplayCommandSender,
                            public Replayer::IReplayCommandReceiver {
public:
    void OnThrow(float throwSpeedPercent, int32_t tossStat, float throwPower);
    /// Tells the event with a power of 0 to 1.
    void OnBallHitLane(float tossPower);
    void OnPinTossed(int32_t tossedPinIndex);
    void OnBallHitGutter() { Notified.Raise(PhysicEvent{PhysicEvent::Type::OnBallHitGutter}); }
    void OnBallHitFirstPin(float throwPower);
    void OnBallHitPin() { Notified.Raise(PhysicEvent{PhysicEvent::Type::OnBallHitPin}); }
    void OnBallPassSpinPoint() { Notified.Raise(PhysicEvent{PhysicEvent::Type::OnBallPassSpinPoint}); }

    /// Raises the event that an opponent's replay holds. Values that are missing in it count as 0.
    void ApplyCommand(const Replayer::ReplayCommand& command) override;

private:
    void Send(Shared::Messages::ReplayCommandType type, Shared::List<float> parameters);
};

} // namespace Gameplay
