/*
 * Turns the steps of a throw into events for local listeners and, for the throw itself, the lane
 * hit and the tossed pin, also into replay commands. ApplyCommand goes the other way and raises
 * the same event from a received command, without sending it on. The places of the values in a
 * command are a contract between the sending methods and ApplyCommand, so both sides must change
 * together.
 */
#include "match/events/GameplayEvent.h"

#include <cmath>

#include "engine/base/Number.h"
#include "model/match/Replay.h"

using Shared::Messages::ReplayCommandSource;
using Shared::Messages::ReplayCommandState;
using Shared::Messages::ReplayCommandType;

namespace Gameplay {

void PhysicSubject::Send(ReplayCommandType type, Shared::List<float> parameters)
{
    OnCommandSended.Raise({ReplayCommandSource::PhysicEvent, type, ReplayCommandState::Invoke, std::move(parameters)});
}

void PhysicSubject::OnThrow(float throwSpeedPercent, int32_t tossStat, float throwPower)
{
    // A command carries only floats, so the toss stat is converted here and turned back into an
    // integer by ApplyCommand.
    Send(ReplayCommandType::ThrowBall, {throwSpeedPercent, static_cast<float>(tossStat), throwPower});
    Notified.Raise(PhysicEvent{.EventType = PhysicEvent::Type::OnThrow,
                               .BallSpeedPercent = throwSpeedPercent,
                               .TossStat = tossStat,
                               .ThrowPower = throwPower});
}

void PhysicSubject::OnBallHitLane(float tossPower)
{
    Send(ReplayCommandType::BallHitLane, {tossPower});
    Notified.Raise(PhysicEvent{.EventType = PhysicEvent::Type::OnBallHitLane, .TossPower = tossPower});
}

void PhysicSubject::OnPinTossed(int32_t tossedPinIndex)
{
    Send(ReplayCommandType::LuckyPinToss, {static_cast<float>(tossedPinIndex)});
    Notified.Raise(PhysicEvent{.EventType = PhysicEvent::Type::OnLuckyPinTossed, .TossedPinIndex = tossedPinIndex});
}

void PhysicSubject::OnBallHitFirstPin(float throwPower)
{
    // No command goes out for this event, and ApplyCommand has no case for it.
    Notified.Raise(PhysicEvent{.EventType = PhysicEvent::Type::OnBallHitFirstPin, .ThrowPower = throwPower});
}

void PhysicSubject::ApplyCommand(const Replayer::ReplayCommand& command)
{
    if (command.Source != ReplayCommandSource::PhysicEvent)
        return;
    const auto parameter = [&](size_t place) {
        // A missing value, a NaN and an infinity all read as 0, so neither the integer conversion
        // nor a listener meets such a number.
        const float value = place < command.Parameters.size() ? command.Parameters[place] : 0.0f;
        return std::isfinite(value) ? value : 0.0f;
    };
    switch (command.Type) {
    case ReplayCommandType::ThrowBall: {
        // Speed and toss stat count only if both were sent: {0.8} gives 0 for all three values,
        // while {0.8, 5} gives speed 0.8, toss stat 5 and power 0.
        const bool isWhole = command.Parameters.size() > 1;
        Notified.Raise(PhysicEvent{.EventType = PhysicEvent::Type::OnThrow,
                                   .BallSpeedPercent = isWhole ? parameter(0) : 0.0f,
                                   .TossStat = isWhole ? Engine::ToInt(parameter(1)) : 0,
                                   .ThrowPower = parameter(2)});
        break;
    }
    case ReplayCommandType::LuckyPinToss:
        Notified.Raise(PhysicEvent{.EventType = PhysicEvent::Type::OnLuckyPinTossed,
                                   .TossedPinIndex = Engine::ToInt(parameter(0))});
        break;
    case ReplayCommandType::BallHitLane:
        Notified.Raise(PhysicEvent{.EventType = PhysicEvent::Type::OnBallHitLane, .TossPower = parameter(0)});
        break;
    default:
        break;
    }
}

} // namespace Gameplay
