#pragma once

#include <string_view>

#include "engine/scene/Fields.h"

namespace Client {

/// Knows the token by which the attribution service calls an event, for each store.
class AdjustEvents final : public Engine::Asset {
public:
    /// Gives the token of an event. When a name has several entries the last one counts. An unknown name gets the first
    /// entry's token.
    Engine::Text GetEventToken(std::string_view eventName) const;

    struct EventData {
        Engine::Text EventName;
        Engine::Text IosToken;
        Engine::Text AndroidToken;
        Engine::Text AmazonToken;

        FIELDS(FIELD(EventName), FIELD(IosToken), FIELD(AndroidToken), FIELD(AmazonToken))
    };

    FIELDS(FIELD(_eventDatas))

private:
    Engine::List<EventData> _eventDatas;
};

} // namespace Client
