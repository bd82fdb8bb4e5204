#include "integrations/GeoLocationHelper.h"

#include <algorithm>

#include "engine/base/Utf.h"
#include "engine/device/Device.h"
#include "foundation/Logger.h"

namespace Client {

std::string GeoLocationHelper::LocationData::ToString() const
{
    std::string text;
    for (const auto member : MEMBERS)
        text += (member == MEMBERS.front() ? "" : "|") + this->*member;
    return text;
}

GeoLocationHelper::LocationData GeoLocationHelper::LocationData::CreateFromString(std::string_view text)
{
    LocationData data;
    for (const auto member : MEMBERS) {
        const size_t end = std::min(text.find('|'), text.size());
        data.*member = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
    }
    return data;
}

Engine::Event<const GeoLocationHelper::LocationData&>& GeoLocationHelper::OnLocationReceived()
{
    static Engine::Event<const LocationData&> received;
    return received;
}

void GeoLocationHelper::GetOrRequstLocation()
{
    Logger::Global().LogInfo("GeoLocationHelper: no location service is available");
}

bool GeoLocationHelper::IsCCPAOrVDPL(const LocationData& data)
{
    const std::string region = Engine::ToLower(data.regionName);
    return Engine::ToLower(data.countryCode) == "us" && (region == "california" || region == "virginia");
}

std::string GeoLocationHelper::GetLanguageIso()
{
    return Engine::ToLower(Engine::Device().Language + "-" + Engine::Device().Country);
}

} // namespace Client
