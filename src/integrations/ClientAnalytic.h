#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>

#include "core/services/Forward.h"
#include "foundation/Logger.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/AnalyticParameters.h"

namespace Client {

class ClientAnalyticHelper;

/// The one door through which the client tells what the player does. Events end in the log.
class ClientAnalytic final : public Engine::Object {
public:
    std::shared_ptr<ClientAnalyticHelper> Helper;

    ClientAnalytic(IPlayerData& playerData, FBIntegration& fbIntegration, Network::NetworkLayer& network);

    void Init(GameIntegrationManagerBase& integration) { _gameIntegration = &integration; }

    void TrackEvent(std::string_view eventName, const AnalyticParameters& data = {});
    /// For the service that counts where players come from.
    void TrackAdjustEvent(std::string_view name, const Engine::Map<std::string, std::string>& callbackParameters = {});

    void InitAmplitude(bool isDeepAnalyticEnable);
    void StartSessionRecord(bool isDeepAnalyticEnable, bool isRecordEnable);
    void StopRecord() {}

    void OnApplicationPause(bool paused);
    void OnUserModeChanged(DebugMode newMode);

private:
    GameIntegrationManagerBase* _gameIntegration = nullptr; ///< none before the SDK has started
    Logger _logger;
};

} // namespace Client
