#pragma once

#include <string>
#include <string_view>

#include "core/data/VocabularyKeys.h"
#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "integrations/AnalyticParameters.h"

namespace Client {

/// The earnings of an advertisement.
struct AdRevenue {
    double Revenue = 0.0;
    std::string Currency;
    std::string Unit;
    std::string Placement;
    std::string NetworkName;
};

/// The publisher's SDK as the client sees it. This base class does without one.
class GameIntegrationManagerBase : public Engine::Object {
public:
    Engine::Event<> OnEndCheckingPolicy; ///< The player has agreed to what the publisher asks.

    std::string InstallSource = "non";
    std::string AdSet = Vocabulary::NO_ADSET;
    bool ShowCCPAButton = false; ///< Whether the privacy rules of the player's state ask for a switch in the settings.

    GameIntegrationManagerBase(IPlayerData& playerData, std::string_view /*applicationId*/,
                               std::string_view /*adjustToken*/)
        : _playerData(playerData)
    {
    }
    virtual ~GameIntegrationManagerBase() = default;

    // These are the questions about privacy that a player may be asked. Nothing here asks, and everything is allowed.
    virtual bool IsCCPAAllowed() const { return true; }
    virtual void SetCCPAAllowed(bool /*isAllowed*/) { }
    virtual bool IsPersonalAdAllowed() const { return true; }
    virtual void SetPersonalAdAllowed(bool /*isAllowed*/) { }
    virtual bool CouldShowAdSwitch() const { return false; }

    /// Gives the SDK's user, or an empty text.
    virtual std::string IntegrationToken() const { return {}; }
    virtual void StartSecurityFlow() { OnEndCheckingPolicy.Raise(); }
    // `Start` and `Login` always answer, possibly inside the call.
    virtual void Start(Engine::Action<bool> callback) { callback(true); }
    virtual void Login(Engine::Action<bool> callback) { callback(true); }
    virtual void Logout(Engine::Action<> callback) { callback(); }
    /// Asks for the device's id for advertisements. The answer may never come.
    virtual void GetDeviceAdID(Engine::Action<const std::string&> /*callback*/) { }
    /// Asks the player whether to leave the application.
    virtual void Exit() { }
    virtual void OnApplicationPause(bool /*paused*/) { }
    virtual void ResetAccount() { }
    /// Takes the player's id, once the player is signed in with the game's server.
    virtual void SetUserID(std::string_view /*pid*/, bool /*isNewUser*/) { }
    virtual void TrackEvent(std::string_view /*eventName*/, const AnalyticParameters& /*eventData*/) { }
    virtual void TrackAdjustEvent(std::string_view /*token*/,
                                  const Engine::Map<std::string, std::string>& /*parameters*/)
    {
    }
    virtual void TrackAdRevenue(const AdRevenue& /*revenue*/) { }
    virtual void TrackABTestStart(std::string_view /*testName*/) { }

protected:
    IPlayerData& _playerData;
};

} // namespace Client
