#include "integrations/GeoLocationHelper.h"

#include <algorithm>
#include <array>
#include <memory>

#include <nlohmann/json.hpp>

#include "core/data/VocabularyKeys.h"
#include "engine/base/Split.h"
#include "engine/base/Utf.h"
#include "engine/device/Device.h"
#include "engine/device/WebAddress.h"
#include "engine/device/WebRequest.h"
#include "foundation/Director.h"
#include "foundation/Logger.h"
#include "foundation/PlayerStorage.h"
#include "foundation/ProjectConfiguration.h"

using LocationData = Client::GeoLocationHelper::LocationData;

namespace Client {

namespace {

/// The members have the names of the service's answer, and stand in the order of the text that the server keeps.
struct Member {
    const char* Name;
    std::string LocationData::* Value;
};
constexpr std::array MEMBERS{
    Member{"country", &LocationData::country},
    Member{"countryCode", &LocationData::countryCode},
    Member{"regionName", &LocationData::regionName},
    Member{"region", &LocationData::region},
    Member{"city", &LocationData::city},
    Member{"district", &LocationData::district},
};

void NotifyLocation(const std::string& text)
{
    PlayerStorage::SetString(Vocabulary::LOCATION_DATA, text);
    GeoLocationHelper::OnLocationReceived().Raise(LocationData::CreateFromJSON(text));
}

Engine::Routine RequestLocation(std::string host, std::string key)
{
    Engine::WebRequest request(host + "/json/?key=" + Engine::EscapeForAddress(key));
    request.Send();
    while (!request.IsDone())
        co_await Engine::NextFrame();
    // The address is not logged, as it holds the key, and neither are the words of the error, which may hold it too.
    Logger::Global().LogInfo("GeoLocationHelper: {0}:{1}", request.Result(), request.Status());
    if (request.Result() == Engine::WebResult::Success)
        NotifyLocation(request.Body());
}

} // namespace

std::string LocationData::ToString() const
{
    std::string text;
    for (const Member& member : MEMBERS)
        text += (&member == &MEMBERS.front() ? "" : "|") + this->*member.Value;
    return text;
}

LocationData LocationData::CreateFromString(std::string_view text)
{
    LocationData data;
    const std::vector<std::string_view> pieces = Engine::Split(text, '|');
    for (size_t i = 0; i < std::min(MEMBERS.size(), pieces.size()); ++i)
        data.*MEMBERS[i].Value = pieces[i];
    return data;
}

LocationData LocationData::CreateFromJSON(std::string_view text)
{
    LocationData data;
    const nlohmann::json answer = nlohmann::json::parse(text, nullptr, /*allow_exceptions=*/false);
    if (!answer.is_object())
        return data;
    for (const Member& member : MEMBERS)
        if (const auto value = answer.find(member.Name); value != answer.end() && value->is_string())
            data.*member.Value = value->get<std::string>();
    return data;
}

Engine::Event<const LocationData&>& GeoLocationHelper::OnLocationReceived()
{
    static Engine::Event<const LocationData&> received;
    return received;
}

void GeoLocationHelper::GetOrRequstLocation()
{
    if (const std::string known = PlayerStorage::GetString(Vocabulary::LOCATION_DATA); !known.empty()) {
        NotifyLocation(known);
        return;
    }
    const ConfigurationData& configuration = ProjectConfiguration::Instance().StaticData();
    if (configuration.GeoLocationAdress.empty())
        Logger::Global().LogInfo("GeoLocationHelper: this build names no location service");
    else
        Director::Instance().StartCoroutine(
            RequestLocation(configuration.GeoLocationAdress, configuration.GeoLocationKey));
}

bool GeoLocationHelper::IsCCPAOrVDPL(const LocationData& data)
{
    const std::string region = Engine::ToLower(data.regionName);
    return Engine::ToLower(data.countryCode) == "us" && (region == "california" || region == "virginia");
}

std::string GeoLocationHelper::GetLanguageIso()
{
    std::string code = PlayerStorage::GetString(Vocabulary::ISO_CODE);
    if (code.empty()) {
        code = Engine::ToLower(Engine::Device().Language + "-" + Engine::Device().Country);
        Logger::Global().LogInfo("Lang ISO {0}", code);
        PlayerStorage::SetString(Vocabulary::ISO_CODE, code);
    }
    return code;
}

} // namespace Client
