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
struct AdRevenue;

/// The one door through which the client tells what the player does. To each event it adds who the player is and how
/// the device does. Events end in the log: the publisher's integration does nothing with them.
class ClientAnalytic final : public Engine::Object {
public:
    std::shared_ptr<ClientAnalyticHelper> Helper;

    bool IsDeepAnalyticEnable = true; ///< in the player's country
    bool IsRecordEnable = false; ///< for this player

    ClientAnalytic(IPlayerData& playerData, FBIntegration& fbIntegration, Network::NetworkLayer& network);

    void Init(GameIntegrationManagerBase& integration) { _gameIntegration = &integration; }

    void TrackEvent(std::string_view eventName, AnalyticParameters data = {});
    /// Only of players who have the first room alone: later they know the way.
    void TrackFirstSteps(std::string_view eventName, AnalyticParameters data = {});
    /// For the service that counts where players come from.
    void TrackAdjustEvent(std::string_view name, const Engine::Map<std::string, std::string>& callbackParameters = {});

    /// For whoever connects a provider of advertisements.
    void TrackAdRevenue(const AdRevenue& revenue);

    void InitAmplitude(bool isDeepAnalyticEnable);
    void StartSessionRecord(bool isDeepAnalyticEnable, bool isRecordEnable);
    void StopRecord() { }
    /// Whether a session may be recorded: only where the graphics have time to spare.
    bool IsRecordOnThisDeviceEnable(bool isDeepAnalyticEnable) const;
    /// The server has deleted the player's account. Nothing is kept here that would have to go with it.
    void WipeAccount() { }

    void OnApplicationPause(bool paused);
    void OnUserModeChanged(DebugMode newMode);

private:
    /// Whoever reports an event goes on, whatever becomes of it.
    template <class Action>
    void Try(std::string_view trouble, Action action);
    void AddDeviceParams(AnalyticParameters& data) const;
    std::string AdSet() const;

    IPlayerData& _playerData;
    FBIntegration& _fBIntegration;
    Network::NetworkLayer& _network;
    GameIntegrationManagerBase* _gameIntegration = nullptr; ///< none before the SDK has started
    Logger _logger;
};

} // namespace Client
