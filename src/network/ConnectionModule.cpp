#include "network/ConnectionModule.h"

#include <nlohmann/json.hpp>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/device/Application.h"
#include "engine/device/WebRequest.h"
#include "foundation/Logger.h"
#include "foundation/ProjectConfiguration.h"

using nlohmann::json;

namespace Network {
namespace {

constexpr int ATTEMPTS = 3;
constexpr int OK = 200;

/// A null value counts as missing.
template <class T>
T ValueOf(const json& record, const char* name, T fallback)
{
    const auto found = record.find(name);
    return found != record.end() && !found->is_null() ? found->template get<T>() : fallback;
}
std::string TextOf(const json& record, const char* name) { return ValueOf(record, name, std::string()); }
bool FlagOf(const json& record, const char* name) { return ValueOf(record, name, false); }

const json& ListOf(const json& record, const char* name)
{
    static const json none = json::array();
    const auto found = record.find(name);
    return found != record.end() && found->is_array() ? *found : none;
}

} // namespace

ServerVersion ConnectionModule::ReadVersionFile(std::string_view text, std::string_view version,
                                                std::string_view buildVersion, ServerVersion known)
{
    const json file = json::parse(text);
    known.AnalitycEnableCountryCodes = TextOf(file, "AnalyticISOCodes");
    for (const json& item : ListOf(file, "Items")) {
        if (TextOf(item, "Version") != version)
            continue;
        known.Address = TextOf(item, "URL");
        known.MaintenanceMessage = TextOf(item, "MaintenanceMessage");
        known.IsSessionRecordEnable = FlagOf(item, "SessionRec");
        known.ReviewMode = FlagOf(item, "ReviewMode");
        for (const json& build : ListOf(item, "ClientVersionItems"))
            if (TextOf(build, "ClientVersion") == buildVersion)
                known.ReviewMode = FlagOf(build, "ReviewMode") || FlagOf(item, "ReviewMode");
        break;
    }
    if (const std::string everybody = TextOf(file, "MaintenanceMessage"); !everybody.empty())
        known.MaintenanceMessage = everybody;
    return known;
}

Engine::Routine ConnectionModule::LoadVersion(Engine::Action<int32_t> onLoaded)
{
    ProjectConfiguration& project = ProjectConfiguration::Instance();
    ServerVersion found{.Address = project.StaticData().ServerAdress, .ReviewMode = project.ReviewMode};
    const std::string version = project.StaticData().Version;

    int code = OK;
    if (project.StaticData().UseVersiontoURLAddress) {
        // The time in the address keeps old answers out of the way.
        const std::string address =
            Engine::Format("{0}?t={1}", project.StaticData().VersionToURLAdress, Engine::Clock::UtcNow().Ticks);
        for (int attempt = 1; attempt <= ATTEMPTS; ++attempt) {
            Engine::WebRequest request(address);
            request.SetTimeOut(ToSeconds(_times.VersionFileAttempt));
            request.Send();
            co_await Engine::Until{[&] { return request.IsDone(); }};
            code = request.Status();
            if (request.Result() == Engine::WebResult::Success) {
                try {
                    found = ReadVersionFile(request.Body(), version, Engine::App().Version, found);
                    project.ReviewMode = found.ReviewMode;
                } catch (const std::exception& error) {
                    Logger::Global().LogWarning(error.what());
                }
                break;
            }
            if (attempt < ATTEMPTS)
                co_await Engine::Seconds{ToSeconds(_times.VersionFilePause)};
        }
    }
    _loaded = found;
    _version = version;
    onLoaded(code);
}

} // namespace Network
