#pragma once

#include <string>

#include "integrations/MetaEvent.h"
#include "match_rules/MatchAnalytic.h"

namespace Orvel::Vesk::AnalyticEvents {

/// A line of a log that goes where it is told.
struct LogEvent {
    Guid EventId;
    Text PlayerId;
    Text Message;
    Text StreamName;

    MEMBERS(MEMBER(EventId), MEMBER(PlayerId), MEMBER(Message))
};

/// An event as a streaming service takes it: events of one player stay in order.
struct AnalyticEventPayload {
    std::string Data; ///< JSON with the event's members
    Text StreamName;
    Text PartitionKey;

    static AnalyticEventPayload FromAnalyticEvent(const MatchEvent& event);
    static AnalyticEventPayload FromAnalyticEvent(const MetaEvent& event);
    static AnalyticEventPayload FromAnalyticEvent(const LogEvent& event);
};

} // namespace Orvel::Vesk::AnalyticEvents
