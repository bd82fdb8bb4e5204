#include "core/data/AdjustEvents.h"

#include "foundation/ProjectConfiguration.h"

namespace Client {

Engine::Text AdjustEvents::GetEventToken(std::string_view eventName) const
{
    EventData tokens;
    if (!_eventDatas.empty())
        tokens = _eventDatas.front();
    for (const EventData& data : _eventDatas)
        if (data.EventName == eventName)
            tokens = data;

    switch (ProjectConfiguration::Instance().StaticData().BuildStore) {
    case BuildStore::Ios:
        return tokens.IosToken;
    case BuildStore::Android:
    case BuildStore::EGS:
        return tokens.AndroidToken;
    case BuildStore::Amazon:
        return tokens.AmazonToken;
    case BuildStore::China:
        break;
    }
    return "test";
}

} // namespace Client
