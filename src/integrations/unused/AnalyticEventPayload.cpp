/*
 * Turns an event into JSON text and pairs it with a stream name and the player's id as the
 * partition key.
 */
#include "integrations/unused/AnalyticEventPayload.h"

#include <type_traits>

#include <nlohmann/json.hpp>

#include "engine/base/TypeName.h"

namespace Orvel::Vesk::AnalyticEvents {

namespace {

template <class Event>
std::string ToJson(const Event& event)
{
    nlohmann::ordered_json json;
    const auto add = [&json]<class Member>(const char* name, const Member& member) {
        // An absent text becomes null, which keeps it apart from an empty one, written as "".
        if constexpr (std::is_same_v<Member, Text>)
            json[name] = member.IsAbsent() ? nlohmann::ordered_json() : nlohmann::ordered_json(member.Str());
        else if constexpr (std::is_same_v<Member, Guid>)
            json[name] = member.ToString();
        else if constexpr (std::is_enum_v<Member>)
            json[name] = Engine::EnumName(member);
        else
            json[name] = member;
    };
    // The event's own member list decides what is written and in which order.
    Event::Members(add, event);
    // Writes one line; bytes that are not valid UTF-8 are replaced, where the default would throw.
    return json.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

} // namespace

AnalyticEventPayload AnalyticEventPayload::FromAnalyticEvent(const MatchEvent& event)
{
    return {ToJson(event), "Match", event.PlayerId};
}

AnalyticEventPayload AnalyticEventPayload::FromAnalyticEvent(const MetaEvent& event)
{
    return {ToJson(event), "Meta", event.PlayerId};
}

AnalyticEventPayload AnalyticEventPayload::FromAnalyticEvent(const LogEvent& event)
{
    // `StreamName` is not in the member list of `LogEvent`, so it steers the payload but stays out
    // of the JSON.
    return {ToJson(event), event.StreamName, event.PlayerId};
}

} // namespace Orvel::Vesk::AnalyticEvents
