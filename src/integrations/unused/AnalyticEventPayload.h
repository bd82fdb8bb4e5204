#pragma once

#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "integrations/unused/MetaEvent.h"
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

/// Some events could not be delivered.
struct AnalyticEventException : std::runtime_error {
    std::vector<AnalyticEventPayload> FailedEvents;

    AnalyticEventException(const std::string& message, std::vector<AnalyticEventPayload> failedEvents)
        : std::runtime_error(message)
        , FailedEvents(std::move(failedEvents))
    {
    }
};

/// The way to a streaming service. This client has none: whoever connects one derives from this.
class IAnalyticTransport {
public:
    virtual ~IAnalyticTransport() = default;
    /// Throws an `AnalyticEventException`.
    virtual void SendEvents(const std::vector<AnalyticEventPayload>& events) = 0;
};

} // namespace Orvel::Vesk::AnalyticEvents
