/*
 * Builds the object that drives the client's state machine and forwards engine callbacks to it.
 * CreateCoreLoop sets up logging and a timer, creates the behaviour and calls Init, which
 * subscribes to scene events and fills the machine with its states. From then on updates, pauses
 * and scene changes go straight to the machine. Those callbacks use _coreLoopSM without a check,
 * so Init must be through before the first of them arrives.
 */
#include "app/MonoCoreLoop.h"

#include "app/CoreLoopStateMachine.h"
#include "app/states/AuthorizationState.h"
#include "app/states/ExperimentGameState.h"
#include "app/states/GameState.h"
#include "app/states/InitState.h"
#include "app/states/LoadingState.h"
#include "app/states/MatchLoadingState.h"
#include "app/states/MetaMenuState.h"
#include "app/states/PVEGameState.h"
#include "app/states/TutorialGameState.h"
#include "core/data/VocabularyKeys.h"
#include "engine/base/Clock.h"
#include "engine/scene/World.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "integrations/CrashReporter.h"
#include "network/CordelSchedule.h"

using namespace Engine;

namespace Client::CoreLoop {

namespace {

constexpr int CRASH_LOG_LINES = 25;

} // namespace

MonoCoreLoop& MonoCoreLoop::CreateCoreLoop(Network::ConnectionTimes times)
{
    // The logger comes first, so that the steps after it can already log.
    Logger::CreateGlobalLogger(Logger::LoggingLevel::All, Logger::StackTraceLevel::All);
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::MMLoading, /*force=*/true);
    auto& coreLoop = World::Current().Create<MonoCoreLoop>(FullTypeName<MonoCoreLoop>());
    coreLoop.Init(times);
    return coreLoop;
}

// Defaulted here and not in the header, where CoreLoopStateMachine is only declared: the
// unique_ptr needs the complete class to delete it.
MonoCoreLoop::~MonoCoreLoop() = default;

void MonoCoreLoop::Init(Network::ConnectionTimes times)
{
    Owner()->SurviveScenes();
    // Counts the starts from 0: with nothing stored, -1 + 1 gives 0, and the next start gives 1.
    // It is saved at once, so a session that ends in a crash is counted too.
    const int32_t session = PlayerStorage::GetInt(Vocabulary::SESSION_ORDER_VALUE, -1) + 1;
    PlayerStorage::SetInt(Vocabulary::SESSION_ORDER_VALUE, session, /*saveImmediately=*/true);
    CrashReporter::KeepLogLines(CRASH_LOG_LINES);
    // Both handlers use the machine that is made further down, so no scene may finish loading or
    // unloading in between.
    World::Current().SceneLoaded.Add({*this, &MonoCoreLoop::OnLevelFinishedLoading});
    World::Current().SceneUnloaded.Add({*this, &MonoCoreLoop::OnLevelFinishedUnloading});
    // The bridge to the main thread comes now, as everything that the network thread tells before it is lost.
    Owner()->AddBehaviour<Network::CordelSchedule>();

    // The states keep to this one machine by reference. It lives on the heap behind the
    // unique_ptr, so its address stays the same.
    _coreLoopSM = std::make_unique<CoreLoopStateMachine>(times);
    CoreLoopStateMachine& machine = *_coreLoopSM;
    machine.AddState(CoreLoopState::Init, std::make_unique<InitState>(machine));
    machine.AddState(CoreLoopState::MainMenu, std::make_unique<MetaMenuState>(machine));
    machine.AddState(CoreLoopState::Game, std::make_unique<GameState>(machine));
    machine.AddState(CoreLoopState::Authorization, std::make_unique<AuthorizationState>(machine));
    machine.AddState(CoreLoopState::MatchLoading, std::make_unique<MatchLoadingState>(machine));
    machine.AddState(CoreLoopState::Loading, std::make_unique<LoadingState>(machine));
    machine.AddState(CoreLoopState::TutorialGame, std::make_unique<TutorialGameState>(machine));
    machine.AddState(CoreLoopState::ExperimentGame, std::make_unique<ExperimentGameState>(machine));
    machine.AddState(CoreLoopState::PVEGame, std::make_unique<PVEGameState>(machine));
    // Set last, when the state it names has been added.
    machine.SetStartState(CoreLoopState::Init);
}

void MonoCoreLoop::OnUpdate() { _coreLoopSM->Update(Clock::DeltaTime()); }

void MonoCoreLoop::OnFixedUpdate() { _coreLoopSM->FixedUpdate(Clock::FixedDeltaTime()); }

void MonoCoreLoop::OnPause(bool paused) { _coreLoopSM->OnApplicationPause(paused); }

void MonoCoreLoop::OnQuit()
{
    // The subscriptions go first, so that scene events raised while the machine quits no longer
    // reach it.
    World::Current().SceneLoaded.Remove({*this, &MonoCoreLoop::OnLevelFinishedLoading});
    World::Current().SceneUnloaded.Remove({*this, &MonoCoreLoop::OnLevelFinishedUnloading});
    _coreLoopSM->OnApplicationQuit();
}

void MonoCoreLoop::OnLevelFinishedLoading(Scene& scene, LoadMode /*mode*/) { _coreLoopSM->OnLevelWasLoaded(scene); }

void MonoCoreLoop::OnLevelFinishedUnloading(Scene& scene) { _coreLoopSM->RemoveRootObjectsForScene(scene); }

} // namespace Client::CoreLoop
