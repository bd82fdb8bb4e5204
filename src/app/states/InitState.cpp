/*
 * Runs the start of the application as a chain of callbacks. OnEnter configures the process, then
 * the loaded init scene leads to the consent flow, the game services, the bundles and the login,
 * which switches to Authorization. _stage tells Update whether the chain is waiting for the
 * resource system, which is polled each frame. Failed service starts and logins are tried again,
 * while damaged resources end the chain with a notice.
 */
#include "app/states/InitState.h"

#include "core/data/GameParameters.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/Vocabulary.h"
#include "core/data/VocabularyKeys.h"
#include "core/data/constants/Scenes.h"
#include "devtools/DebugUI.h"
#include "engine/device/Application.h"
#include "engine/device/Device.h"
#include "engine/device/Files.h"
#include "engine/device/Haptics.h"
#include "engine/scene/World.h"
#include "engine/ui/Font.h"
#include "foundation/Director.h"
#include "foundation/PlayerStorage.h"
#include "foundation/Settings.h"
#include "foundation/Vibration.h"
#include "foundation/reporting/CloudReporter.h"
#include "foundation/view/LogViewer.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/GameIntegrationManagerBase.h"
#include "integrations/NotificationIntegration.h"
#include "model/quests/QuestTypes.h"
#include "resources/ResourceSystem.h"
#include "resources/bundles/Indexes.h"
#include "screens/system/AuthorizationWindowController.h"
#include "ui/windows/TransferUi.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;
using namespace UISystem;
using AssetBundles::BundleBallIndex;
using Shared::Messages::Quests::Template::QuestStatAttributeLabel;
using TimerType = TickTimer::TimerType;

namespace Client::CoreLoop {

namespace {

constexpr const char* FIRST_ROOM_GROUP = "ROOM_01";

} // namespace

void InitState::OnEnter()
{
    _stage = LoadingStage::Init;
    RemoveUnfinished(Folders().Persistent);
    // This must come before the debug overlay is set below, as it fills in the value read there.
    ApplyConfiguration();
    SetupQuality();
    // The chain starts from this event, and OnExit takes the handler off again.
    _context.OnScenelWasLoaded.Add({*this, &InitState::SceneLoaded});
    DebugUI::Enable = ProjectConfiguration::Instance().UserDebugUIEnable;
    if (!Device().IsEditor) {
        _context.CloudReporter = std::make_unique<CloudReporter>(_context.PlayerData().PlayerId());
        _context.CloudReporter->Start();
    }
    ResourceSystem::Initialize("", /*reinit=*/false);
    // These questions are asked once before anybody needs an answer, as the first one builds the tables.
    Vocabulary::GetQuestDescriptionLocKey("");
    Vocabulary::GetQuestRoomForDescriptionByStat(QuestStatAttributeLabel::AccurateShots);
}

void InitState::ApplyConfiguration()
{
    ProjectConfiguration& configuration = ProjectConfiguration::Instance();
    const ConfigurationData& data = configuration.StaticData();
    configuration.UserDebugMode = data.DebugMode;
    // A tester who has switched the overlay keeps it that way.
    configuration.UserDebugUIEnable = PlayerStorage::GetBool(Vocabulary::DEBUG_UI_ENABLED, data.DebugUIEnable);
    Settings::IsDebugUIEnable = configuration.UserDebugUIEnable;
    _context.SetupConsole();
    Logger::SetCommonMaxLoggingLevel(data.DefaultLoggingLevel);
    Logger::SetCommonMaxStackTraceLevel(data.DefaultStackTraceLevel);
}

void InitState::SetupQuality()
{
    using namespace Quality;
    QualityManager& quality = QualityManagerSource::Instance();
    quality.Reset(/*resetPrefs=*/false);
    quality.AutoQualityAdjustmentEnabled = true;
    quality.EnablePerformanceEvaluation(QualityManagerSource::MAIN_MENU_ENVIRONMENT, "");
    quality.StatisticsListener = std::make_shared<QualityStatisticsListener>();
    // The handler hears later changes. The direct call after it applies the quality that is
    // already set, which raises no change here.
    quality.OnShouldChangeQuality.Add({_context, &CoreLoopStateMachine::OnQualityNeedChange});
    _context.OnQualityNeedChange(quality.Quality());
    App().VerticalSync = 0;
    Vibration::Enable = Settings::Vibration();
}

void InitState::SceneLoaded(const std::string& name)
{
    World& world = World::Current();
    // Other scenes can raise this event too. The chain goes on only for the init scene, and only
    // once it is the active one.
    if (name != Game::Constants::INIT_SCENE_NAME || world.ActiveScene().Name() != name)
        return;
    // A cover that is already in the world is used again, and otherwise one is created. The
    // pointer goes into the context, where the states' covered switches find it.
    TransferUi* cover = world.FindBehaviour<TransferUi>();
    _context.TransferUi = cover ? cover : &world.Create<TransferUi>("TransferUi");
    _context.TransferUi->Hide();
    ScheduleNextFrame({*this, &InitState::StartGDPR});
}

void InitState::StartGDPR()
{
    // The handler is added before the flow starts, so a flow that ends at once is still heard.
    _context.GameServices().OnEndCheckingPolicy.Add({*this, &InitState::OnSecurityFlowEnded});
    _context.GameServices().StartSecurityFlow();
}

void InitState::OnSecurityFlowEnded()
{
    // The window exists from here on. The progress and notice functions use it without a check, so
    // they must not be called earlier in the chain.
    _authWindow = std::make_shared<AuthorizationWindowController>(_context.LoadingProgress);
    WindowsPool::Instance().ShowWindow(_authWindow, WindowLayer::Blocker);
    StartGameService();
}

void InitState::StartGameService()
{
    // The bar is sent to its end over four seconds, and each new attempt sends it there again.
    ShowProgress(4.0f);
    _context.GameServices().Start({*this, &InitState::OnGameServiceStartCallback});
}

void InitState::OnGameServiceStartCallback(bool isSuccess)
{
    if (!isSuccess) {
        // There is no limit to the attempts. Waiting for a later frame keeps a start that fails at
        // once from calling itself ever deeper.
        ScheduleNextFrame({*this, &InitState::StartGameService});
        return;
    }
    _context.ClientAnalytic().Init(_context.GameServices());
    Haptics::DurationOf(HapticPreset::None); // This wakes the haptics before the first shake.
    DebugUI::Enable = ProjectConfiguration::Instance().UserDebugUIEnable;
    if (ProjectConfiguration::Instance().UserDebugMode == DebugMode::developer)
        ReporterExtension::Enable = true;
    _context.NotificationIntegration().CheckRecevedNotification();
    _context.NotificationIntegration().RequestNotificationAccess();
    // If the resources are ready the chain goes straight on. Otherwise Update takes over and looks
    // for readiness or damage in each frame.
    if (ResourceSystem::Instance()->IsReady())
        LoadBundles();
    else
        _stage = LoadingStage::AwaitingResourceSystemReady;
}

void InitState::Update(float /*deltaTime*/)
{
    // Both branches below move _stage on, so neither runs a second time.
    if (_stage == LoadingStage::AwaitingResourceSystemReady) {
        if (ResourceSystem::Instance()->IsReady())
            LoadBundles();
        else if (ResourceSystem::Instance()->IsDamaged())
            EndDamaged();
    }
    DrawNextLetters();
    WatchBackKey();
}

/// Draws letters before they are needed. Each takes a tenth of a millisecond when it is first seen, and behind the bar
/// that time costs nobody a frame.
void InitState::DrawNextLetters()
{
    constexpr char32_t LAST = U'~';
    constexpr int LETTERS_A_FRAME = 3;
    // The letters from '!' to '~' are 94, so at three a frame they take 32 frames, each letter in
    // normal and bold. Nothing is drawn before the window exists, and _nextLetter keeps the place
    // between frames.
    for (int i = 0; _authWindow && i < LETTERS_A_FRAME && _nextLetter <= LAST; ++i, ++_nextLetter)
        for (const bool isBold : {false, true})
            Font::Default()->Find(_nextLetter, isBold);
}

void InitState::LoadBundles()
{
    // The stage changes before the load is asked for. Update then cannot start a second load, and
    // a callback that comes at once is not overwritten by this value.
    _stage = LoadingStage::AwaitingBundleLoaded;
    Director::Instance().SimpleTimer().StartTimer(TimerType::BundleLoading, /*force=*/true);
    ResourceSystem::Instance()->LoadBundleBalls({BundleBallIndex::FULL_GAME_BALL_NAME, FIRST_ROOM_GROUP},
                                                {*this, &InitState::OnBundleLoaded});
}

void InitState::OnBundleLoaded()
{
    // The hash is refreshed after the bundles have arrived and before the needed files are looked
    // up.
    ResourceSystem::RefreshImportantResourceHash();
    // Without these files the menu shows next to nothing.
    for (const char* needed : {LocalConfigHolder::DATA_PATH, GameParameters::DATA_PATH})
        if (!ResourceSystem::Instance()->CanLoad(needed))
            return EndDamaged();
    _stage = LoadingStage::Complete;
    Director::Instance().SimpleTimer().StopTimer(TimerType::BundleLoading);
    // The bar may still be on its four second way, so the rest is now covered in a tenth of a
    // second.
    ShowProgress(0.1f);
    LogIn();
}

/// The player hears why it goes no further.
void InitState::EndDamaged()
{
    // This stage ends the polling in Update, so the notice is shown once. No further step is
    // scheduled, and the application stays in this state.
    _stage = LoadingStage::Complete;
    _authWindow->ShowNotice(Localization::GetTranslation("StartDamaged"));
}

void InitState::LogIn() { _context.GameServices().Login({*this, &InitState::GameServiceLogicCallback}); }

void InitState::GameServiceLogicCallback(bool isSuccess)
{
    // Success leaves this state for good in the chain, while a failure asks for the login again in
    // a later frame, as often as needed.
    if (isSuccess)
        _context.SwitchState(CoreLoopState::Authorization);
    else
        ScheduleNextFrame({*this, &InitState::LogIn});
}

void InitState::ShowProgress(float time) { _authWindow->UpdateProgress(1.0f, time); }

// The same object and method as in OnEnter name the handler to remove. Left in place, it would
// still be called for scenes loaded by later states.
void InitState::OnExit() { _context.OnScenelWasLoaded.Remove({*this, &InitState::SceneLoaded}); }

} // namespace Client::CoreLoop
