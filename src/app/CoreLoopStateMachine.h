#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/services/CoreServices.h"
#include "core/services/IMonoState.h"
#include "engine/scene/Routine.h"
#include "foundation/FiniteStateMachine.h"
#include "foundation/quality/QualityManager.h"
#include "network/GameConnectionStateMachine.h"

class CloudReporter;

namespace UISystem {
class BaseAlertWindowController;
class ServerBusyPopupController;
} // namespace UISystem

namespace Client::CoreLoop {

class MetaNetworkTask;
class ReconnectWindow;

/// Leads the application from state to state. Its constructor makes every service that lives as long as the client, in
/// the one order in which they can be made.
class CoreLoopStateMachine final : public CoreServices, public FiniteStateMachine<CoreLoopState> {
public:
    Engine::Event<> OnInitializationEnded; ///< The first state was left.

    std::unique_ptr<::CloudReporter> CloudReporter; ///< It is null within the developers' tools.

    explicit CoreLoopStateMachine(Network::ConnectionTimes times = {});
    ~CoreLoopStateMachine() override;

    /// Gives the current state, or null before the first.
    IMonoState* CoreLoopState() const { return _currentCoreLoopState; }
    /// Gives a number that grows whenever a state is left. Work that a state began for later compares it to see whether
    /// it is still wanted.
    int SwitchCount() const { return _switchCount; }

    void SetStartState(CoreLoop::CoreLoopState startState) override;
    /// Switches to another state. Everything that the old state has on the director's state scheduler is dropped, also
    /// when the switch is refused.
    void SwitchState(CoreLoop::CoreLoopState nextStateType, bool force = false) override;

    void Update(float time);
    void FixedUpdate(float time);
    void OnLevelWasLoaded(Engine::Scene& scene);
    void RemoveRootObjectsForScene(Engine::Scene& scene);
    void OnApplicationPause(bool value);
    void OnApplicationQuit();

    /// How far the bar has come on the way to the menu. When the way starts over, the bar does not.
    float LoadingProgress = 0.0f;
    /// Hides the window for a window that tells more of why the player cannot come in.
    void HideReconnectWindow();

    /// Fits the frame rate and the drawing to a level of quality.
    void OnQualityNeedChange(Quality::LevelOfQuality newLevel);
    void LinkToStore();
    /// Makes a new console with the developers' commands.
    void SetupConsole();

private:
    void SwitchParametrized(CoreLoop::CoreLoopState nextStateType, const IParameters& parameters, bool force) override;
    void AfterSwitch();

    std::shared_ptr<GameIntegrationManagerBase> CreateIntegration();

    // These functions hear what the network layer tells.
    void OnDisconnect(int32_t responseCode);
    void OnReconnect(const std::vector<Network::MessagePtr>& pendingMessages);
    void OnVersionLoaded(int32_t responseCode, const std::vector<Network::MessagePtr>& pendingMessages);
    void ClientVersionOutdated();
    void ClientCouldNotBeConnected(const std::string& reason, const std::string& playerID);
    void SignInAgain();
    void ShowServerBusy(int32_t responseCode);
    void HideServerBusy();
    /// A scene that goes takes along the windows that opened in it, also those with the only way back to the server.
    void ShowServiceWindowsAgain();

    void OnDebugModeUpdated();

    IMonoState* _currentCoreLoopState = nullptr;
    int _switchCount = 0;
    Engine::Routine _versionLoading; ///< This routine runs before a broken line is taken up again.
    std::shared_ptr<MetaNetworkTask> _metaNetworkTask;
    std::shared_ptr<ReconnectWindow> _reconnectWindow;
    /// The window is the player's only way back to the server, so it is shown in every scene until he takes it.
    std::shared_ptr<UISystem::ServerBusyPopupController> _serverBusy;
    std::shared_ptr<UISystem::BaseAlertWindowController> _outdatedAlert;
    std::shared_ptr<UISystem::BaseAlertWindowController> _blockedAlert;
};

} // namespace Client::CoreLoop
