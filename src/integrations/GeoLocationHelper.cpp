#include "integrations/GeoLocationHelper.h"

#include <algorithm>

#include "engine/base/Split.h"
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
    const std::vector<std::string_view> pieces = Engine::Split(text, '|');
    for (size_t i = 0; i < std::min(MEMBERS.size(), pieces.size()); ++i)
        data.*MEMBERS[i] = pieces[i];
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
