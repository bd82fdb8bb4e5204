#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/services/Forward.h"
#include "core/services/SceneRootHolder.h"
#include "engine/base/Event.h"
#include "foundation/BindType.h"

class CrashlyticIntegration;

namespace Client::CoreLoop {

/// The states of the application.
enum class CoreLoopState : int32_t {
    Init,
    Authorization,
    Loading,
    MainMenu,
    Game,
    MatchLoading,
    TutorialGame,
    ExperimentGame,
    PVEGame,
};

/// Everything that lives as long as the client, and the way to the application's states. This is the part of the core
/// loop that windows, tools and the tutorial see. There is one; the core loop fills it while it is constructed.
class CoreServices {
public:
    Engine::Event<const std::string&> OnScenelWasLoaded; ///< Tells the scene's name.

    Engine::Ref<UISystem::TransferUi> TransferUi; ///< Covers the screen while scenes change.
    bool IsFirstLoad = true; ///< The value is true until the main menu is left for the first time.
    int32_t MainMenuEnterCount = 0;
    BindType<bool> IsNoSpaceForChestWasShowed; ///< The notice comes once a run.

    CoreServices(const CoreServices&) = delete;
    CoreServices& operator=(const CoreServices&) = delete;

    /// Does nothing when the state is the current one, unless it is forced.
    virtual void SwitchState(CoreLoopState nextStateType, bool force = false) = 0;

    /// Gives the first designated behaviour of the loaded scenes that is a T, or null.
    template <class T>
    T* GetCastedRootObject() const
    {
        return _rootObjects.Find<T>();
    }

    Network::NetworkLayer& NetworkLayer() const { return *_networkLayer; }
    Network::ConnectionModule& ConnectionModule() const { return *_connectionModule; }
    Client::ConfigSystem& ConfigSystem() const { return *_configSystem; }
    EntityTemplatesHolder& TemplateHolder() const { return *_templateHolder; }
    IPlayerData& PlayerData() const { return *_playerData; }
    /// Gives the publisher's SDK.
    GameIntegrationManagerBase& GameServices() const { return *_quorIntegration; }
    ::CrashlyticIntegration& CrashlyticIntegration() const { return *_crashlyticIntegration; }
    Client::FBIntegration& FBIntegration() const { return *_fbIntegration; }
    Tutorial::TutorialModule& TutorialModule() const { return *_tutorialModule; }
    Client::ExperimentModule& ExperimentModule() const { return *_experimentModule; }
    Client::ClientAnalytic& ClientAnalytic() const { return *_clientAnalytic; }
    Client::AdIntegration& AdIntegration() const { return *_adIntegration; }
    UISystem::RewardQueue& RewardQueue() const { return *_rewardQueue; }
    Client::QuestModule& QuestModule() const { return *_questModule; }
    Client::LeagueModule& LeagueModule() const { return *_leagueModule; }
    Client::JournalModule& JournalModule() const { return *_journalModule; }
    Client::ShopModule& ShopModule() const { return *_shopModule; }
    Client::PracticeModule& PracticeModule() const { return *_practiceModule; }
    Client::EventModule& EventModule() const { return *_eventModule; }
    Client::PlayerVisualManager& PlayerVisualManager() const { return *_playerVisualManager; }
    Client::NotificationIntegration& NotificationIntegration() const { return *_notificationIntegration; }

protected:
    CoreServices() { IsNoSpaceForChestWasShowed.Set(false); }
    ~CoreServices() = default;

    SceneRootObjects _rootObjects;

    // The services stand in order of creation: each may use those above it to its end.
    std::shared_ptr<Network::NetworkLayer> _networkLayer;
    std::shared_ptr<Network::ConnectionModule> _connectionModule;
    std::shared_ptr<Client::ConfigSystem> _configSystem;
    std::shared_ptr<EntityTemplatesHolder> _templateHolder;
    std::shared_ptr<Client::PlayerData> _playerData;
    std::shared_ptr<GameIntegrationManagerBase> _quorIntegration;
    std::shared_ptr<::CrashlyticIntegration> _crashlyticIntegration;
    std::shared_ptr<Client::FBIntegration> _fbIntegration;
    std::shared_ptr<Tutorial::TutorialModule> _tutorialModule;
    std::shared_ptr<Client::ExperimentModule> _experimentModule;
    std::shared_ptr<Client::ClientAnalytic> _clientAnalytic;
    std::shared_ptr<Client::AdIntegration> _adIntegration;
    std::shared_ptr<UISystem::RewardQueue> _rewardQueue;
    std::shared_ptr<Client::QuestModule> _questModule;
    std::shared_ptr<Client::LeagueModule> _leagueModule;
    std::shared_ptr<Client::JournalModule> _journalModule;
    std::shared_ptr<Client::ShopModule> _shopModule;
    std::shared_ptr<Client::PracticeModule> _practiceModule;
    std::shared_ptr<Client::EventModule> _eventModule;
    std::shared_ptr<Client::PlayerVisualManager> _playerVisualManager;
    std::shared_ptr<Client::NotificationIntegration> _notificationIntegration;
};

} // namespace Client::CoreLoop
