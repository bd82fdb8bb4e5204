/*
 * Builds short texts for match messages. The answers put the base message's text first and their
 * own fields in brackets.
 */
#include "model/match/MatchMessages.h"

#include "engine/base/Format.h"

namespace Shared::Messages {

// RoomID is left out, so requests for different rooms can read the same.
std::string StartMatchRequest::ToString() const { return Engine::Format("{0}:{1}", WithBots, ControlType); }

std::string StartMatchResponse::ToString() const
{
    return Engine::Format("{0}[{1}:{2}]", BaseMessage::ToString(), RoomTypeId, RoomUid);
}

std::string PlayerStateResponse::ToString() const
{
    return Engine::Format("{0}[State:{1}]", BaseMessage::ToString(), LogicState);
}

std::string MatchCompleted::ToString() const
{
    return Engine::Format("{0}[{1}:{2}][{3}]", BaseMessage::ToString(), RoomTypeId, RoomUid, State);
}

} // namespace Shared::Messages
