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

/// The one door through which the client tells what the player does. It adds to each event who the player is and how
/// the device does. Events end in the log, as the publisher's integration does nothing with them.
class ClientAnalytic final : public Engine::Object {
public:
    std::shared_ptr<ClientAnalyticHelper> Helper;

    bool IsDeepAnalyticEnable = true; ///< Whether detailed analytics are on in the player's country.
    bool IsRecordEnable = false; ///< Whether sessions of this player may be recorded.

    ClientAnalytic(IPlayerData& playerData, FBIntegration& fbIntegration, Network::NetworkLayer& network);

    void Init(GameIntegrationManagerBase& integration) { _gameIntegration = &integration; }

    void TrackEvent(std::string_view eventName, AnalyticParameters data = {});
    /// Tells an event only of players who have the first room alone, as others know the way.
    void TrackFirstSteps(std::string_view eventName, AnalyticParameters data = {});
    /// Tells an event to the service that counts where players come from.
    void TrackAdjustEvent(std::string_view name, const Engine::Map<std::string, std::string>& callbackParameters = {});

    /// Tells what an advertisement has earned, once a provider of advertisements is connected.
    void TrackAdRevenue(const AdRevenue& revenue);

    void InitAmplitude(bool isDeepAnalyticEnable);
    void StartSessionRecord(bool isDeepAnalyticEnable, bool isRecordEnable);
    void StopRecord() { }
    /// Answers whether a session may be recorded, which is so only where the graphics have time to spare.
    bool IsRecordOnThisDeviceEnable(bool isDeepAnalyticEnable) const;
    /// Hears that the server has deleted the player's account. Nothing is kept here that would have to go with it.
    void WipeAccount() { }

    void OnApplicationPause(bool paused);
    void OnUserModeChanged(DebugMode newMode);

private:
    /// Runs an action and logs its failure, so that the caller goes on whatever becomes of the event.
    template <class Action>
    void Try(std::string_view trouble, Action action);
    void AddDeviceParams(AnalyticParameters& data) const;
    std::string AdSet() const;

    IPlayerData& _playerData;
    FBIntegration& _fBIntegration;
    Network::NetworkLayer& _network;
    GameIntegrationManagerBase* _gameIntegration = nullptr; ///< The integration is null before the SDK has started.
    Logger _logger;
};

} // namespace Client
