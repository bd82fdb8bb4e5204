/*
 * Loads the authorization scene, shows a progress window over it, and from the next frame loads
 * the two menu scenes beside it, with the comic's scene when the tutorial calls for it. Update
 * steps the operations. Once they are complete it renews the configs if the config system asks for
 * that, then unloads the authorization scene and switches to the menu. OnExit drops the
 * subscriptions, the unfinished operations and the window, whichever step was reached.
 */
#include "app/states/LoadingState.h"

#include "core/data/ConfigLocator.h"
#include "core/data/constants/Scenes.h"
#include "core/tutorial/TutorialModule.h"
#include "foundation/sound/SoundManager.h"
#include "model/match/MatchTuning.h"
#include "resources/ResourceSystem.h"
#include "resources/bundles/Indexes.h"
#include "resources/bundles/SceneLoadOperation.h"
#include "screens/system/AuthorizationWindowController.h"
#include "ui/windows/TransferUi.h"
#include "ui/windows/WindowsPool.h"

using namespace Game::Constants;
using namespace UISystem;
using AssetBundles::BundleBallIndex;
using Shared::Messages::Configs::GameParametersConfig;
using Tutorial::TutorialStage;

namespace Client::CoreLoop {

namespace {

constexpr float START_PROGRESS = 0.1f;

bool IsComixWanted()
{
    // Without a config the answer is false, and the comic is left out.
    const auto parameters = ConfigLocator::GetTypedConfig<GameParametersConfig>();
    return parameters && !parameters->SkipComix;
}

bool IsComicStage(const Tutorial::TutorialModule& tutorial)
{
    return tutorial.IsStageActive(TutorialStage::Third) && !tutorial.IsComicRead();
}

} // namespace

void LoadingState::OnEnter()
{
    DropLocalMatch();
    _isLoadEnded = false;
    SoundManager::Instance()->PlayMusic(SoundTypes::MenuMusic);
    // The handler and the window's controller are in place before the level is requested, because
    // SceneLoaded depends on them.
    _context.OnScenelWasLoaded.Add({*this, &LoadingState::SceneLoaded});
    _loadController = std::make_shared<AuthorizationWindowController>(_context.LoadingProgress);
    ResourceSystem::Instance()->LoadLevel(AUTHORIZATION_SCENE_NAME, /*additive=*/false);
}

void LoadingState::SceneLoaded(const std::string& name)
{
    if (name != AUTHORIZATION_SCENE_NAME)
        return;
    _context.TransferUi->Hide();
    WindowsPool::Instance().ShowWindow(_loadController, WindowLayer::Blocker);
    _loadController->SetProgress(START_PROGRESS);
    ScheduleNextFrame({*this, &LoadingState::StartMenuLoading});
}

void LoadingState::StartMenuLoading()
{
    // The comic's group goes first, as no group is loaded while a scene waits for its activation.
    if (IsComicStage(_context.TutorialModule()) && IsComixWanted())
        ResourceSystem::Instance()->LoadBundleBall(BundleBallIndex::COMIX_BALL_NAME,
                                                   [this, switchCount = _context.SwitchCount()] {
                                                       // The group may arrive after a switch to another
                                                       // state. The changed count shows that, and no scenes
                                                       // are added then.
                                                       if (switchCount == _context.SwitchCount())
                                                           AddScenes();
                                                   });
    else
        AddScenes();
}

void LoadingState::AddScenes()
{
    ResourceSystem& resources = *ResourceSystem::Instance();
    for (const char* name : {MAIN_MENU_SCENE_NAME, MAIN_MENU_VISUAL_SCENE_NAME})
        if (const auto scene = resources.LoadLevelAsync(name, /*additive=*/true)) {
            // The scene stops short of its activation until LoadingOperations lets it in together
            // with the rest.
            scene->AllowActivation = false;
            _operations.Add(std::make_shared<AsyncOperationWrapper>(scene));
        }
    if (!IsComicStage(_context.TutorialModule()))
        return;
    // When the comic is not wanted or its group is not available, the stage is completed here, so
    // the tutorial does not wait for a comic that cannot be shown.
    if (IsComixWanted() && resources.IsBundleBallAvailable(BundleBallIndex::COMIX_BALL_NAME))
        _operations.Add(std::make_shared<SceneLoadOperation>(COMIX_SCENE_NAME, BundleBallIndex::COMIX_BALL_NAME));
    else
        _context.TutorialModule().CompleteStage(TutorialStage::Third);
}

void LoadingState::Update(float /*deltaTime*/)
{
    if (_isLoadEnded)
        return;
    if (_operations.Update()) {
        // This is set before the branch because a config reload may end some frames later. Until
        // then Update must neither step the finished operations nor start the reload again.
        _isLoadEnded = true;
        if (_context.ConfigSystem().NeedConfigReload())
            ReloadConfigs();
        else
            StateReady();
        return;
    }
    // The bar goes on from the 0.1 that SceneLoaded set. Operations that are half done give 0.1 +
    // 0.9 * 0.5 = 0.55.
    if (_loadController->IsActive())
        _loadController->SetProgress(START_PROGRESS + (1.0f - START_PROGRESS) * _operations.Progress());
}

void LoadingState::ReloadConfigs()
{
    _context.ConfigSystem().OnConfigSystemInited.Add({*this, &LoadingState::HandleConfigSystemInited});
    _context.ConfigSystem().Init(_context.NetworkLayer());
}

void LoadingState::HandleConfigSystemInited()
{
    _context.ConfigSystem().OnConfigSystemInited.Remove({*this, &LoadingState::HandleConfigSystemInited});
    StateReady();
}

void LoadingState::StateReady()
{
    if (!_isLoadEnded)
        return;
    // This scene is unloaded only on the way to the menu, as a sign-in after a broken line needs it.
    ResourceSystem::Instance()->UnloadLevel(AUTHORIZATION_SCENE_NAME);
    _context.SwitchState(CoreLoopState::MainMenu);
}

void LoadingState::OnExit()
{
    // The handler is still registered if the state is left while the configs are on their way.
    _context.ConfigSystem().OnConfigSystemInited.Remove({*this, &LoadingState::HandleConfigSystemInited});
    _context.OnScenelWasLoaded.Remove({*this, &LoadingState::SceneLoaded});
    _operations.Cancel();
    WindowsPool::Instance().HideWindow(_loadController);
    _loadController.reset();
}

} // namespace Client::CoreLoop
