/*
 * Requests the match's current state from the server and waits until both a usable response and
 * the loading scene are there. It then loads the room's scene, the game scene and the player's
 * character, and lets a scheduled step finish the progress bar while the match's windows are
 * prepared. The last of those steps sends the analytics, unloads the loading scene and passes the
 * response to the state that plays the match. An unusable response or an error to this request
 * leads back to the Loading state instead.
 */
#include "app/states/MatchLoadingState.h"

#include <algorithm>
#include <array>

#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Scenes.h"
#include "core/tutorial/TutorialModule.h"
#include "devtools/ExperimentModule.h"
#include "engine/base/Clock.h"
#include "engine/base/Utf.h"
#include "engine/scene/World.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundManager.h"
#include "integrations/ClientAnalytic.h"
#include "integrations/ClientAnalyticHelper.h"
#include "model/match/MatchMessages.h"
#include "model/match/PlayerMatchData.h"
#include "network/NetworkLayer.h"
#include "resources/ResourceSystem.h"
#include "resources/bundles/Indexes.h"
#include "resources/bundles/SceneLoadOperation.h"
#include "screens/events/towers/PVEInGameController.h"
#include "screens/events/towers/PVEIngameTowerController.h"
#include "screens/match/InGameController.h"
#include "screens/match/MatchLoadingController.h"
#include "screens/match/chat/InGameEmojiChatModule.h"
#include "screens/match/result/PostGameController.h"
#include "ui/windows/TransferUi.h"
#include "ui/windows/UIRootPanel.h"
#include "ui/windows/WindowsPool.h"

using namespace Engine;
using namespace Game::Constants;
using namespace Shared::Messages;
using namespace UISystem;
using AssetBundles::BundleBallIndex;
using Network::CustomNetworkMode;
using Tutorial::TutorialStage;
using TimerType = TickTimer::TimerType;

namespace Client::CoreLoop {

void MatchLoadingState::OnEnter()
{
    using namespace Quality;
    QualityManagerSource::Instance().EnablePerformanceEvaluation(QualityManagerSource::GAME_ENVIRONMENT, "");
    // The timer runs already when an opponent was sought.
    Director::Instance().SimpleTimer().StartTimer(TimerType::MatchLoading);
    _readyToPlay = false;
    _preparedWindows = 0;
    _loadingProgress = 0.0f;
    _matchLoadingController = std::make_shared<MatchLoadingController>();
    // The handlers are registered before the request is sent, so that its answer finds them in
    // place.
    _context.OnScenelWasLoaded.Add({*this, &MatchLoadingState::SceneLoaded});
    _context.NetworkLayer().RegisterHandler<MatchSyncResponse>({*this, &MatchLoadingState::OnSyncMessageReceve});
    _context.NetworkLayer().RegisterHandler<ErrorResponse>({*this, &MatchLoadingState::OnErrorResponse});

    const auto request = std::make_shared<MatchSyncRequest>();
    request->RequestingPlayerId = _context.PlayerData().PlayerId().Get();
    request->ShouldAddOpponentReplays = true;
    _context.NetworkLayer().Send(request);
    // OnErrorResponse compares errors with this id, so an error about another request does not end
    // the loading.
    _requestId = request->RequestId;
}

void MatchLoadingState::SceneLoaded(const std::string& name)
{
    if (name == MATCH_LOADING_SCENE_NAME)
        StateReady();
}

void MatchLoadingState::OnSyncMessageReceve(const std::shared_ptr<MatchSyncResponse>& response)
{
    if (!IsUsable(*response)) {
        SwitchBehindCover(CoreLoopState::Loading);
        return;
    }
    // The first usable response is kept. Going on with a second one would add the operations
    // again.
    if (_matchSyncResponse)
        return;
    _matchSyncResponse = response;
    StateReady();
}

void MatchLoadingState::OnErrorResponse(const std::shared_ptr<ErrorResponse>& response)
{
    if (response->RequestId != _requestId)
        return;
    Logger::Global().LogError("The match cannot be loaded: {0}", *response);
    SwitchBehindCover(CoreLoopState::Loading);
}

// Checks what later steps use without asking: TrackMatch reads the data of each player, and
// AddOperations dereferences the room. A response with no players passes all_of but fails any_of,
// so it is turned down because the player is not in it.
bool MatchLoadingState::IsUsable(const MatchSyncResponse& response) const
{
    if (response.Error) {
        Logger::Global().LogError("The match cannot be loaded: {0}", response.Error->Message);
        return false;
    }
    const Text& playerId = _context.PlayerData().PlayerId().Get();
    const auto& players = response.PlayerMetaData;
    const bool isComplete =
        std::ranges::all_of(players, [](const auto& player) { return player && player->PlayerData; });
    // The completeness test has to come first, as the search dereferences each player and its
    // data.
    const bool isInMatch = isComplete
        && std::ranges::any_of(players, [&](const auto& player) { return player->PlayerData->PlayerId == playerId; });
    const bool isRoomKnown = LocalConfigHolder::Default().VisualRoomsConfig->GetRoomData(response.RoomId) != nullptr;
    if (!isComplete)
        Logger::Global().LogError("The match cannot be loaded: it has a player without data");
    else if (!isInMatch)
        Logger::Global().LogError("The match cannot be loaded: player {0} is not in it", playerId);
    if (!isRoomKnown)
        Logger::Global().LogError("The match cannot be loaded: nobody knows how room {0} looks", response.RoomId);
    return isInMatch && isRoomKnown;
}

void MatchLoadingState::StateReady()
{
    // The scene and the response may come in either order, and each calls this method, so the call
    // that finds both goes on. Asking for the active scene's name also covers a scene that was
    // there before the handler was added.
    if (!_matchSyncResponse || World::Current().ActiveScene().Name() != MATCH_LOADING_SCENE_NAME)
        return;
    _context.TransferUi->Hide();
    WindowsPool::Instance().ShowWindow(_matchLoadingController, WindowLayer::Default);

    AnalyticParameters parameters = ClientAnalyticHelper::PlayerStats(_context.PlayerData());
    parameters.Set("room_id", _matchSyncResponse->RoomId);
    _context.ClientAnalytic().TrackEvent("match_loading_screen", parameters);

    AddOperations();
    // The time counts from here, where the operations are added, so waiting for the server does
    // not use up MIN_LOADING_TIME.
    _loadingTime = 0.0f;
    _fakeProgressTime = 0.0f;
}

void MatchLoadingState::AddOperations()
{
    const LocalConfigHolder& configs = LocalConfigHolder::Default();
    const VisualRoomData& room = *configs.VisualRoomsConfig->GetRoomData(_matchSyncResponse->RoomId);
    SoundManager::Instance()->PlayMusic(room.RoomMusic.AudioClip, SoundTypes::RoomMusic, room.MusicVolume,
                                        /*loop=*/true);

    ResourceSystem& resources = *ResourceSystem::Instance();
    if (const auto preset = _context.PlayerData().PlayerInventory().ActivePreset()) {
        const auto isCharacter = [&](const Text& id) { return configs.VisualCharacterConfig->GetDataForId(id); };
        // The first entity in the preset that the character config knows is taken as the
        // character. Without a preset or such an entity, the loading goes on without this group.
        const auto character = std::ranges::find_if(preset->Entities, isCharacter);
        if (character != preset->Entities.end())
            _operations.Add(resources.LoadBundleBall(*character));
    }
    _operations.Add(std::make_shared<SceneLoadOperation>(room.VisualSceneName,
                                                         Format(BundleBallIndex::ROOM_BALL_TEMPLATE, room.ID)));

    // NextState makes the same test on the router, so the scene chosen here fits the state that is
    // entered later. Keep the two in step.
    const auto& router = _context.NetworkLayer().GetRouter();
    if (router && router->CustomMode() == CustomNetworkMode::PVE)
        _operations.Add(std::make_shared<SceneLoadOperation>(PVE_GAME_SCENE_NAME, BundleBallIndex::PVE_BALL_NAME));
    else
        _operations.Add(std::make_shared<SceneLoadOperation>(GAME_SCENE_NAME, ""));
}

void MatchLoadingState::Update(float deltaTime)
{
    if (_readyToPlay)
        return;
    if (_operations.Update()) {
        _readyToPlay = true;
        // A short load gets a slower finish. Loading for 0.5 seconds gives 1 + 1.5 = 2.5, while 2
        // seconds or more give 1.
        _fakeProgressTime = 1.0f + std::max(MIN_LOADING_TIME - _loadingTime, 0.0f);
        Director::Instance().GlobalScheduler().ScheduleUpdate({*this, &MatchLoadingState::FakeProgress}, deltaTime);
        return;
    }
    // Until StateReady has added the operations, the bar stays at the zero set on entry.
    if (!_operations.IsEmpty())
        _loadingProgress = _operations.Progress() * MAX_LOADED_SCENE_PROGRESSBAR;
    _matchLoadingController->UpdateLoadingProgress(_loadingProgress);
    _loadingTime += deltaTime;
}

void MatchLoadingState::FakeProgress()
{
    // Each call adds 0.3 * 0.65 divided by _fakeProgressTime. From 0.7, a value of 1 adds 0.195
    // and fills the bar in two calls, and a value of 2.5 adds 0.078 and takes four.
    _loadingProgress += (1.0f - MAX_LOADED_SCENE_PROGRESSBAR) * 0.65f / _fakeProgressTime;
    _matchLoadingController->UpdateLoadingProgress(_loadingProgress);
    // This comes before the check for the end, so the last step still prepares a window. Even the
    // fastest finish takes two steps, one for each of the two windows.
    PrepareWindow();
    if (_loadingProgress >= 1.0f)
        HandleVisualSceneLoaded();
}

void MatchLoadingState::PrepareWindow()
{
    const bool isTower = NextState() == CoreLoopState::PVEGame;
    const auto windows = isTower ? std::array{TypeName<PVEInGameController>(), TypeName<PVEIngameTowerController>()}
                                 : std::array{TypeName<InGameController>(), TypeName<PostGameController>()};
    // The index moves on only when there is a panel, so a window is not skipped while the panel is
    // missing.
    if (_preparedWindows < windows.size())
        if (UIRootPanel* panel = WindowsPool::Instance().GetUIRootPanel())
            panel->PrepareView(windows[_preparedWindows++]);
}

void MatchLoadingState::StopFakeProgress()
{
    Director::Instance().GlobalScheduler().Unschedule({*this, &MatchLoadingState::FakeProgress});
}

void MatchLoadingState::HandleVisualSceneLoaded()
{
    const auto& router = _context.NetworkLayer().GetRouter();
    const CustomNetworkMode mode = router ? router->CustomMode() : CustomNetworkMode::None;
    // The order matters for TrackMatch: it reports the bot profile chosen here and the loading
    // time of the timer stopped below.
    InGameEmojiChatModule::ChooseBotProfileId();
    Director::Instance().SimpleTimer().StopTimer(TimerType::MatchLoading);
    if (ClientAnalyticHelper::NeedTrackEventForValue(_context.ClientAnalytic().Helper->GetTotalGames()))
        TrackMatch(router ? ToLower(EnumName(mode)) : "core");
    // A missing router counts as None, so the duration is also timed for a match without one.
    if (mode == CustomNetworkMode::Practice || mode == CustomNetworkMode::None)
        Director::Instance().SimpleTimer().StartTimer(TimerType::MatchDuration, /*force=*/true);
    // The scheduled step has to end here, or it would find the bar full again and finish the
    // loading a second time.
    StopFakeProgress();
    WindowsPool::Instance().HideWindow(_matchLoadingController);
    ResourceSystem::Instance()->UnloadLevel(MATCH_LOADING_SCENE_NAME);
    const auto response = _matchSyncResponse; // The exit from this state drops the response.
    _context.SwitchStateWithParameters(NextState(), response);
}

void MatchLoadingState::TrackMatch(const std::string& matchType) const
{
    const Text& playerId = _context.PlayerData().PlayerId().Get();
    std::string subroomId;
    std::string opponentId;
    // The first player with another id is reported as the opponent. If there is none, the
    // opponent's id is sent empty.
    for (const auto& player : _matchSyncResponse->PlayerMetaData) {
        if (player->PlayerData->PlayerId == playerId)
            subroomId = player->PinLayoutSequenceId.Str();
        else if (opponentId.empty())
            opponentId = player->PlayerData->PlayerId.Str();
    }
    _context.ClientAnalytic().TrackEvent(
        "match_intro",
        {{"room_id", _matchSyncResponse->RoomId},
         {"subroom_id", subroomId},
         {"opponent_id", opponentId},
         {"emoji_profile_id", InGameEmojiChatModule::SelectedBotProfileId.Str()},
         {"match_loading_time", Director::Instance().SimpleTimer().GetTimeSec(TimerType::MatchLoading)},
         {"match_type", matchType}});
}

// The order sets the priority: PVE comes before an active experiment, and an experiment before a
// tutorial lesson. A missing router rules out PVE alone.
CoreLoopState MatchLoadingState::NextState() const
{
    const auto& router = _context.NetworkLayer().GetRouter();
    if (router && router->CustomMode() == CustomNetworkMode::PVE)
        return CoreLoopState::PVEGame;
    if (_context.ExperimentModule().IsActive())
        return CoreLoopState::ExperimentGame;
    const Tutorial::TutorialModule& tutorial = _context.TutorialModule();
    return tutorial.IsLesson() ? CoreLoopState::TutorialGame : CoreLoopState::Game;
}

void MatchLoadingState::OnExit()
{
    // OnEnter does not clear the response or the operations, so they are dropped here. A response
    // left over would make the next loading ignore its own.
    _matchSyncResponse.reset();
    _operations.Cancel();
    StopFakeProgress();
    _context.OnScenelWasLoaded.Remove({*this, &MatchLoadingState::SceneLoaded});
    _context.NetworkLayer().UnRegisterAllHandlers(this);
}

} // namespace Client::CoreLoop
