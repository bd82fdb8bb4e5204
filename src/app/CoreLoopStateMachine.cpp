#include "app/CoreLoopStateMachine.h"

#include <algorithm>
#include <exception>
#include <utility>

#include "app/MetaNetworkTask.h"
#include "app/ServiceWindows.h"
#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/ServerCodes.h"
#include "core/tutorial/TutorialModule.h"
#include "devtools/ConsoleHelper.h"
#include "devtools/ExperimentModule.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/scene/World.h"
#include "engine/view/Graphics.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "foundation/reporting/CloudReporter.h"
#include "foundation/reporting/CrashlyticIntegration.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/ClientAnalyticHelper.h"
#include "integrations/FBIntegration.h"
#include "integrations/NotificationIntegration.h"
#include "network/ConnectionModule.h"
#include "screens/arsenal/RewardQueue.h"
#include "screens/events/EventModule.h"
#include "screens/match/PracticeModule.h"
#include "screens/profile/JournalModule.h"
#include "screens/profile/PlayerVisualManager.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/QuestModule.h"
#include "screens/shop/ShopModule.h"
#include "ui/windows/UIRootPanel.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using namespace Game;
using namespace UISystem;
using Engine::Platform;
using HSVButtonType = UISystem::BaseAlertWindowController::HSVButtonType;

namespace Client::CoreLoop {

namespace {

/// The settings of each level of quality.
struct LevelRow {
    Quality::LevelOfQuality Level;
    int FrameRate;
    Engine::DrawingCosts Costs;
};
constexpr LevelRow LEVEL_ROWS[] = {
    {Quality::LevelOfQuality::Low, 30, {.Samples = 1, .Shadows = false, .Mirrors = false}},
    {Quality::LevelOfQuality::Medium, 30, {.Samples = 2}},
    {Quality::LevelOfQuality::High, 60, {}},
    {Quality::LevelOfQuality::Ultra, 60, {}},
};

bool IsServerBusy(int32_t responseCode)
{
    return responseCode == Constants::RESPONSE_CODE_SERVER_BUSY_ON_SERVER_URL
        || responseCode == Constants::RESPONSE_CODE_SERVER_BUSY_ON_BEST_VERSION;
}

bool IsShown(const std::shared_ptr<BaseController>& window) { return window && window->IsActive(); }

} // namespace

CoreLoopStateMachine::CoreLoopStateMachine(Network::ConnectionTimes times)
{
    LogEnabled = true;
    StateWillChange.Add([this](auto, auto) { ++_switchCount; });

    _networkLayer = std::make_shared<Network::NetworkLayer>(times);
    _reconnectWindow = std::make_shared<ReconnectWindow>();
    _networkLayer->SetReconnectWindow(_reconnectWindow);
    _networkLayer->OnDisconnect.Add({*this, &CoreLoopStateMachine::OnDisconnect});
    _networkLayer->OnReconnect.Add({*this, &CoreLoopStateMachine::OnReconnect});
    _networkLayer->OnClientVersionOutdated.Add({*this, &CoreLoopStateMachine::ClientVersionOutdated});
    _networkLayer->OnAuthFailed.Add({*this, &CoreLoopStateMachine::ClientCouldNotBeConnected});
    _networkLayer->StartConnectionCheck();
    _connectionModule = std::make_shared<Network::ConnectionModule>(times);
    // The states end before this system and give their configs back, so the locator is cleared only when the system
    // goes.
    _configSystem = std::shared_ptr<Client::ConfigSystem>(new Client::ConfigSystem, [](Client::ConfigSystem* configs) {
        ConfigLocator::ProvideConfig(nullptr);
        delete configs;
    });
    // Only the phone knows how far a player has climbed in a tower, and a result is told again until the menu opens.
    _configSystem->MayDisconnect = [this] { return CurrentStateType() == CoreLoopState::MainMenu; };
    ConfigLocator::ProvideConfig(_configSystem.get());
    _templateHolder = std::make_shared<EntityTemplatesHolder>();
    _playerData = std::make_shared<Client::PlayerData>(*_templateHolder);
    _quorIntegration = CreateIntegration();
    _crashlyticIntegration = std::make_shared<::CrashlyticIntegration>();
    _fbIntegration = std::make_shared<Client::FBIntegration>();
    _tutorialModule = std::make_shared<Tutorial::TutorialModule>(*_playerData, *_networkLayer);
    _experimentModule = std::make_shared<Client::ExperimentModule>(*_playerData, *_networkLayer);
    _clientAnalytic = std::make_shared<Client::ClientAnalytic>(*_playerData, *_fbIntegration, *_networkLayer);
    _adIntegration = std::make_shared<Client::AdIntegration>(*_networkLayer, *_clientAnalytic, *_playerData);

    // This task registers its handlers before all others, so that everybody else who hears of an answer finds the
    // player's data up to date.
    _metaNetworkTask = std::make_shared<MetaNetworkTask>();
    _metaNetworkTask->OnDebugModeUpdated.Add({*this, &CoreLoopStateMachine::OnDebugModeUpdated});
    _metaNetworkTask->Start(*_networkLayer, *_playerData, *_quorIntegration, *_fbIntegration);

    Engine::App().SleepAllowed = false;
    _rewardQueue = std::make_shared<UISystem::RewardQueue>(*this);
    _questModule = std::make_shared<Client::QuestModule>(*this);
    _leagueModule = std::make_shared<Client::LeagueModule>(*_playerData, *_networkLayer);
    _journalModule = std::make_shared<Client::JournalModule>(*_playerData, *_networkLayer, *_templateHolder);
    _shopModule = std::make_shared<Client::ShopModule>(*_networkLayer);
    _practiceModule = std::make_shared<Client::PracticeModule>();
    _eventModule = std::make_shared<Client::EventModule>(*_playerData, *_networkLayer);
    _clientAnalytic->Helper = std::make_shared<ClientAnalyticHelper>(_playerData.get(), _tutorialModule.get());
    _playerVisualManager = std::make_shared<Client::PlayerVisualManager>(*_networkLayer, *_playerData);
    _notificationIntegration = std::make_shared<Client::NotificationIntegration>();
}

CoreLoopStateMachine::~CoreLoopStateMachine() = default;

std::shared_ptr<GameIntegrationManagerBase> CoreLoopStateMachine::CreateIntegration()
{
    const ConfigurationData& data = ProjectConfiguration::Instance().StaticData();
    std::string appleAppId;
    std::string adjustToken = "_";
    if (Engine::Device().Platform == Platform::Android) {
        adjustToken = data.AdjustAndroidKey;
    } else if (Engine::Device().Platform == Platform::IPhone) {
        appleAppId = data.IosAppID;
        adjustToken = data.AdjustIOSKey;
    }
    if (data.BuildStore == BuildStore::Amazon)
        adjustToken = data.AdjustAmazonKey;
    return std::make_shared<GameIntegrationManageChina>(*_playerData, appleAppId, adjustToken,
                                                        std::make_shared<PublisherWindows>());
}

// --- States

void CoreLoopStateMachine::SetStartState(CoreLoop::CoreLoopState startState)
{
    FiniteStateMachine::SetStartState(startState);
    AfterSwitch();
}

void CoreLoopStateMachine::SwitchState(CoreLoop::CoreLoopState nextStateType, bool force)
{
    if (CurrentStateType() == CoreLoop::CoreLoopState::Init)
        OnInitializationEnded.Raise();
    Director::Instance().StateScheduler().UnscheduleAll();
    FiniteStateMachine::SwitchState(nextStateType, force);
    AfterSwitch();
}

void CoreLoopStateMachine::SwitchParametrized(CoreLoop::CoreLoopState nextStateType, const IParameters& parameters,
                                              bool force)
{
    Director::Instance().StateScheduler().UnscheduleAll();
    FiniteStateMachine::SwitchParametrized(nextStateType, parameters, force);
    AfterSwitch();
}

void CoreLoopStateMachine::AfterSwitch()
{
    using enum CoreLoop::CoreLoopState;
    _currentCoreLoopState = dynamic_cast<IMonoState*>(CurrentState());
    const CoreLoop::CoreLoopState state = CurrentStateType();
    if (state != Init && state != Authorization && state != Loading)
        LoadingProgress = 0.0f;
}

void CoreLoopStateMachine::Update(float time)
{
    if (_currentCoreLoopState)
        _currentCoreLoopState->Update(time);
    _reconnectWindow->Update(!_currentCoreLoopState || _currentCoreLoopState->NeedsLine());
}

void CoreLoopStateMachine::FixedUpdate(float time)
{
    if (_currentCoreLoopState)
        _currentCoreLoopState->FixedUpdate(time);
}

void CoreLoopStateMachine::OnLevelWasLoaded(Engine::Scene& scene)
{
    _rootObjects.Collect(scene);
    ShowServiceWindowsAgain();
    OnScenelWasLoaded.Raise(scene.Name());
}

void CoreLoopStateMachine::RemoveRootObjectsForScene(Engine::Scene& scene)
{
    _rootObjects.Remove(scene);
    if (Engine::World::Current().FindBehaviour<UIRootPanel>()) // Without the panel the game is ending.
        ShowServiceWindowsAgain();
}

void CoreLoopStateMachine::ShowServiceWindowsAgain()
{
    if (_serverBusy && !IsShown(_serverBusy))
        WindowsPool::Instance().ShowWindow(_serverBusy, WindowLayer::System);
}

// --- The application

void CoreLoopStateMachine::OnApplicationPause(bool value)
{
    _quorIntegration->OnApplicationPause(value);
    _clientAnalytic->OnApplicationPause(value);
    _networkLayer->OnApplicationPause(value);
    if (value) // The system may end a paused game without another word.
        PlayerStorage::Save();
}

void CoreLoopStateMachine::OnApplicationQuit()
{
    _metaNetworkTask->Stop();
    _networkLayer->Disconnect(-1);
    PlayerStorage::Save();
    if (CloudReporter)
        CloudReporter->Stop();
}

void CoreLoopStateMachine::OnQualityNeedChange(Quality::LevelOfQuality newLevel)
{
    const auto row = std::ranges::find(LEVEL_ROWS, newLevel, &LevelRow::Level);
    if (row == std::end(LEVEL_ROWS))
        return;
    Engine::App().TargetFrameRate = row->FrameRate;
    Engine::Graphics::Costs = row->Costs;
}

void CoreLoopStateMachine::LinkToStore() { UIUtils::OpenStore(); }

void CoreLoopStateMachine::OnDebugModeUpdated()
{
    const DebugMode mode = ProjectConfiguration::Instance().UserDebugMode;
    _clientAnalytic->OnUserModeChanged(mode);
    _notificationIntegration->OnUserModeChanged(mode);
}

// --- The network

void CoreLoopStateMachine::OnDisconnect(int32_t responseCode)
{
    _versionLoading.Stop(); // The line that waits for the version is gone.
    try {
        _adIntegration->Stop();
        _notificationIntegration->Stop();
        _clientAnalytic->TrackEvent("logout");
    } catch (const std::exception& exception) {
        Logger::Global().LogError(exception.what());
    }
    if (IsServerBusy(responseCode))
        ShowServerBusy(responseCode);
    else
        SignInAgain();
}

void CoreLoopStateMachine::SignInAgain()
{
    HideServerBusy();
    SwitchState(CoreLoop::CoreLoopState::Authorization, /*force=*/true);
}

void CoreLoopStateMachine::OnReconnect(const std::vector<Network::MessagePtr>& pendingMessages)
{
    _versionLoading = Director::Instance().StartCoroutine(_connectionModule->LoadVersion(
        [this, pendingMessages](int32_t responseCode) { OnVersionLoaded(responseCode, pendingMessages); }));
}

void CoreLoopStateMachine::OnVersionLoaded(int32_t responseCode,
                                           const std::vector<Network::MessagePtr>& pendingMessages)
{
    if (!_connectionModule->MaintenanceMessage().empty()) {
        _networkLayer->Disconnect(-1);
        return;
    }
    // Whoever knows where the server is may be away or busy, too. The connection then waits at the old address.
    const bool isKnown = responseCode == Constants::RESPONSE_CODE_OK;
    std::vector<Network::MessagePtr> pending = pendingMessages;
    std::erase(pending, nullptr);
    _networkLayer->OnReconnectApproved(std::move(pending), isKnown ? _connectionModule->ServerAddress() : "");
}

void CoreLoopStateMachine::ShowServerBusy(int32_t responseCode)
{
    HideServerBusy();
    HideReconnectWindow();
    _serverBusy = std::make_shared<ServerBusyPopupController>(responseCode);
    _serverBusy->OnReconnectClick = {*this, &CoreLoopStateMachine::SignInAgain};
    WindowsPool::Instance().ShowWindow(_serverBusy, WindowLayer::System);
}

void CoreLoopStateMachine::HideServerBusy()
{
    if (const auto popup = std::exchange(_serverBusy, nullptr))
        WindowsPool::Instance().HideWindow(popup);
}

void CoreLoopStateMachine::HideReconnectWindow() { _reconnectWindow->Hide(); }

void CoreLoopStateMachine::SetupConsole() { ConsoleHelper::SetupConsoleGlobalCommmand(*this, *_playerData); }

void CoreLoopStateMachine::ClientVersionOutdated()
{
    HideReconnectWindow();
    // The client goes on trying to sign in, and hears the same answer again and again.
    if (IsShown(_outdatedAlert))
        return;
    _outdatedAlert =
        std::make_shared<BaseAlertWindowController>(Localization::GetTranslation("UpdatePopUpANewUpdateIsOnTh"),
                                                    Localization::GetTranslation("UpdatePopUpUpdateAppCheck"));
    if (ProjectConfiguration::Instance().StaticData().BuildStore != BuildStore::China)
        _outdatedAlert->AddButton(HSVButtonType::Green, Localization::GetTranslation("ButtonUpdate"),
                                  {*this, &CoreLoopStateMachine::LinkToStore});
    WindowsPool::Instance().ShowWindow(_outdatedAlert, WindowLayer::System);
}

void CoreLoopStateMachine::ClientCouldNotBeConnected(const std::string& /*reason*/, const std::string& playerID)
{
    HideReconnectWindow();
    if (IsShown(_blockedAlert))
        return;
    _blockedAlert = std::make_shared<BaseAlertWindowController>(
        Localization::GetTranslation("BanAccountPopUpYourAccountIsBlocked"),
        Localization::Format("BanAccountPopUpPleaseContactUs",
                             Localization::GetTranslation("BanAccountPopUpSuspiciousActi")));
    _blockedAlert->SwitchWarningSign(true);
    _blockedAlert->AddButton(HSVButtonType::Blue, Localization::GetTranslation("ButtonSupport"),
                             [playerID] { UIUtils::CallSupport(playerID); });
    WindowsPool::Instance().ShowWindow(_blockedAlert, WindowLayer::System);
}

} // namespace Client::CoreLoop
