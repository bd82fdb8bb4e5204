/*
 * Completes analytics events with common parameters and passes them to the game integration when
 * there is one. TrackEvent is the main path: the helper fills in its values, AddDeviceParams adds
 * those of the device and session, absent values become a word, and then the event is sent and
 * perhaps logged. Calls to the helper and to the integration's tracking methods run inside Try, so
 * that their standard exceptions end in the log and not in the game. The methods for deep
 * analytics and recording only store flags and log.
 */
#include "integrations/ClientAnalytic.h"

#include <exception>

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/TypeName.h"
#include "engine/base/Utf.h"
#include "engine/device/Device.h"
#include "foundation/quality/QualityManager.h"
#include "integrations/ClientAnalyticHelper.h"
#include "integrations/FBIntegration.h"
#include "integrations/GameIntegrationManagerBase.h"
#include "model/session/SessionMessages.h"
#include "network/NetworkLayer.h"

using Shared::Messages::Models::Attributes::StringAttribute;

namespace Client {

namespace {

// Stands in events and in the log wherever a value is absent.
constexpr const char* NOTHING = "non";

std::string ToText(const AnalyticValue& value)
{
    return std::visit(
        [](const auto& known) -> std::string {
            // The choice is made at compile time, so Format is never instantiated for
            // std::monostate.
            if constexpr (std::is_same_v<std::decay_t<decltype(known)>, std::monostate>)
                return NOTHING;
            else
                return Engine::Format("{0}", known);
        },
        value);
}

} // namespace

ClientAnalytic::ClientAnalytic(IPlayerData& playerData, FBIntegration& fbIntegration, Network::NetworkLayer& network)
    : _playerData(playerData)
    , _fBIntegration(fbIntegration)
    , _network(network)
    , _logger(ProjectConfiguration::Instance().CreateLogger(*this))
{
}

// The parameters are taken by value, so what is added here does not reach the caller's map.
void ClientAnalytic::TrackEvent(std::string_view eventName, AnalyticParameters data)
{
    // A helper that throws does not stop the event: it goes on with whatever was filled in before.
    Try(Engine::Format("Analytic helper cant fill data for event: {0}", eventName), [&] {
        if (Helper)
            Helper->FillBaseAnalyticParams(data);
    });
    // This runs after the helper, so the device's values replace any under the same keys from the
    // caller or the helper.
    AddDeviceParams(data);
    // Done before sending, so the integration gets no std::monostate from here.
    for (auto& [key, value] : data)
        if (std::holds_alternative<std::monostate>(value))
            value = std::string(NOTHING);
    Try(Engine::Format("_qUORIntegration can not log event {0}", eventName), [&] {
        if (_gameIntegration)
            _gameIntegration->TrackEvent(eventName, data);
    });
    // The text is built only when it will be logged, since it walks through every parameter.
    if (!_logger.CanLog(Logger::LoggingLevel::Info))
        return;
    std::string text = "Send event: " + std::string(eventName) + "\n";
    for (const auto& [key, value] : data)
        text += " • [" + key + " : " + ToText(value) + "]\n";
    _logger.LogInfo(text);
}

void ClientAnalytic::AddDeviceParams(AnalyticParameters& data) const
{
    const Quality::QualityManager& quality = Quality::QualityManagerSource::Instance();
    data["source"] = _gameIntegration ? _gameIntegration->InstallSource : NOTHING;
    data["adset"] = AdSet();
    data["cur_quality"] = Engine::ToLower(Engine::EnumName(quality.Quality()));
    data["graphic"] = Engine::Device().GraphicsName;
    data["avg_fps"] = quality.GetAvgFPS();
    data["fb_linked"] = _fBIntegration.IsLoggedIn();
    data["avg_responce_time"] = _network.AverageResponseTime();
}

std::string ClientAnalytic::AdSet() const
{
    const auto attribute = _playerData.GetAttribute(DefaultPlayerAttributes::USER_AD_SET);
    // The cast gives null for a missing attribute as well as for one of another kind; both fall
    // back to the integration's ad set.
    if (const auto known = std::dynamic_pointer_cast<StringAttribute>(attribute))
        return known->Value;
    return _gameIntegration ? _gameIntegration->AdSet : NOTHING;
}

void ClientAnalytic::TrackFirstSteps(std::string_view eventName, AnalyticParameters data)
{
    // An event at room 1 is sent, and from room 2 on it is dropped.
    if (_playerData.LastUnlockerRoomId().Get() <= 1)
        TrackEvent(eventName, std::move(data));
}

void ClientAnalytic::TrackAdjustEvent(std::string_view name,
                                      const Engine::Map<std::string, std::string>& callbackParameters)
{
    Try("Adjust log event error", [&] {
        if (_gameIntegration)
            _gameIntegration->TrackAdjustEvent(name, callbackParameters);
    });
}

void ClientAnalytic::TrackAdRevenue(const AdRevenue& revenue)
{
    Try("TrackAdRevenue: event error", [&] {
        if (_gameIntegration)
            _gameIntegration->TrackAdRevenue(revenue);
    });
}

// Catches what derives from std::exception and logs it after the given trouble; anything else
// thrown passes through.
template <class Action>
void ClientAnalytic::Try(std::string_view trouble, Action action)
{
    try {
        action();
    } catch (const std::exception& exception) {
        _logger.LogError("{0}: {1}", trouble, exception.what());
    }
}

void ClientAnalytic::InitAmplitude(bool isDeepAnalyticEnable)
{
    IsDeepAnalyticEnable = isDeepAnalyticEnable;
    if (!isDeepAnalyticEnable)
        _logger.LogInfo("Deep analis disabled for this user");
}

void ClientAnalytic::StartSessionRecord(bool isDeepAnalyticEnable, bool isRecordEnable)
{
    // Must be stored before the question below, which reads this flag.
    IsRecordEnable = isRecordEnable;
    if (IsRecordOnThisDeviceEnable(isDeepAnalyticEnable))
        _logger.LogInfo("No session is recorded: this client has no recorder");
}

bool ClientAnalytic::IsRecordOnThisDeviceEnable(bool isDeepAnalyticEnable) const
{
    // Relies on the order of LevelOfQuality, where High and whatever follows it pass. Deep
    // analytics is judged by the argument, not by the member that InitAmplitude sets.
    return Quality::QualityManagerSource::Instance().Quality() >= Quality::LevelOfQuality::High && isDeepAnalyticEnable
        && IsRecordEnable;
}

void ClientAnalytic::OnApplicationPause(bool paused)
{
    _logger.LogInfo(paused ? "ClientAnalytic: OnApplicationPause" : "ClientAnalytic: OnApplicationResume");
}

void ClientAnalytic::OnUserModeChanged(DebugMode newMode)
{
    // In user mode this logger and its stack traces are held to errors; every other mode gets
    // everything.
    const bool isUser = newMode == DebugMode::user;
    _logger.UpdateLoggingLevel(isUser ? Logger::LoggingLevel::Error : Logger::LoggingLevel::All);
    _logger.UpdateStackTraceLevel(isUser ? Logger::StackTraceLevel::Error : Logger::StackTraceLevel::All);
}

} // namespace Client
