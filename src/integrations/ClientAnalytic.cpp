#include "integrations/ClientAnalytic.h"

#include "integrations/GameIntegrationManagerBase.h"

namespace Client {

ClientAnalytic::ClientAnalytic(IPlayerData& /*playerData*/, FBIntegration& /*fbIntegration*/,
                               Network::NetworkLayer& /*network*/)
    : _logger(ProjectConfiguration::Instance().CreateLogger(*this))
{
}

void ClientAnalytic::TrackEvent(std::string_view eventName, const AnalyticParameters& data)
{
    if (_gameIntegration)
        _gameIntegration->TrackEvent(eventName, data);
    _logger.LogInfo("Send event: {0}", eventName);
}

void ClientAnalytic::TrackAdjustEvent(std::string_view name,
                                      const Engine::Map<std::string, std::string>& callbackParameters)
{
    if (_gameIntegration)
        _gameIntegration->TrackAdjustEvent(name, callbackParameters);
}

void ClientAnalytic::InitAmplitude(bool isDeepAnalyticEnable)
{
    if (!isDeepAnalyticEnable)
        _logger.LogInfo("Deep analis disabled for this user");
}

void ClientAnalytic::StartSessionRecord(bool isDeepAnalyticEnable, bool isRecordEnable)
{
    if (isDeepAnalyticEnable && isRecordEnable)
        _logger.LogInfo("No session is recorded: this client has no recorder");
}

void ClientAnalytic::OnApplicationPause(bool paused)
{
    _logger.LogInfo(paused ? "ClientAnalytic: OnApplicationPause" : "ClientAnalytic: OnApplicationResume");
}

void ClientAnalytic::OnUserModeChanged(DebugMode newMode)
{
    const bool isUser = newMode == DebugMode::user;
    _logger.UpdateLoggingLevel(isUser ? Logger::LoggingLevel::Error : Logger::LoggingLevel::All);
    _logger.UpdateStackTraceLevel(isUser ? Logger::StackTraceLevel::Error : Logger::StackTraceLevel::All);
}

} // namespace Client
