#pragma once

#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "integrations/unused/MetaEvent.h"
#include "match_rules/MatchAnalytic.h"

namespace Orvel::Vesk::AnalyticEvents {

/// A line of a log, with the name of the stream that it goes to.
struct LogEvent {
    Guid EventId;
    Text PlayerId;
    Text Message;
    Text StreamName;

    MEMBERS(MEMBER(EventId), MEMBER(PlayerId), MEMBER(Message))
};

/// An event in the form that a streaming service takes. Events of one player stay in order.
struct AnalyticEventPayload {
    std::string Data; ///< The event's members as JSON.
    Text StreamName;
    Text PartitionKey;

    static AnalyticEventPayload FromAnalyticEvent(const MatchEvent& event);
    static AnalyticEventPayload FromAnalyticEvent(const MetaEvent& event);
    static AnalyticEventPayload FromAnalyticEvent(const LogEvent& event);
};

/// Tells that some events could not be delivered.
struct AnalyticEventException : std::runtime_error {
    std::vector<AnalyticEventPayload> FailedEvents;

    AnalyticEventException(const std::string& message, std::vector<AnalyticEventPayload> failedEvents)
        : std::runtime_error(message)
        , FailedEvents(std::move(failedEvents))
    {
    }
};

/// The way to a streaming service. This client has none: a class that connects one derives from this one.
class IAnalyticTransport {
public:
    virtual ~IAnalyticTransport() = default;
    /// Sends events. Throws an `AnalyticEventException` when some could not be delivered.
    virtual void SendEvents(const std::vector<AnalyticEventPayload>& events) = 0;
};

} // namespace Orvel::Vesk::AnalyticEvents
