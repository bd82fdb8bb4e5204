#pragma once

#include <memory>
#include <string>

#include "app/states/CoreState.h"
#include "integrations/GeoLocationHelper.h"

namespace Shared::Messages {
struct AuthMessageResponse;
}
namespace UISystem {
class AuthorizationWindowController;
}

namespace Client::CoreLoop {

/// Signs the player in, fetches the game's configs, and leads to the menu or back into a match. Every broken connection
/// ends here.
class AuthorizationState final : public CoreState {
public:
    using CoreState::CoreState;

    void OnEnter() override;
    void OnExit() override;
    void Update(float /*deltaTime*/) override { WatchBackKey(); }

private:
    using AuthMessageResponse = Shared::Messages::AuthMessageResponse;

    // These functions run in this order, each from the end of the one before.
    void SceneLoaded(const std::string& name);
    void LogIn();
    void GameServiceLoginCallback(bool isSuccess);
    void OnVersionLoaded(int32_t responseCode);
    void ConnectToServer();
    void AuthorisationCompleted(const std::shared_ptr<AuthMessageResponse>& authMessageResponse);
    void InitConfigSystem();
    void OnConfigSystemInited();
    void ReadyPlayGame();
    void LoadBowler();

    void TrackLogin(bool isNewPlayer);
    void CheckLocation();
    void OnInitialGeoLocationReceived(const GeoLocationHelper::LocationData& data);
    void OnDeviceADidReceived(const std::string& adid);
    /// Gives the number of the player's test group, or 0 for none.
    int32_t AbTestGroup() const;
    bool IsNewPlayer() const;
    bool IsAmplitudeAnalitycEnable() const;

    std::shared_ptr<UISystem::AuthorizationWindowController> _authorizationWindowController;
    std::shared_ptr<AuthMessageResponse> _authMessageResponse;
    Engine::Routine _versionLoading;
};

} // namespace Client::CoreLoop
