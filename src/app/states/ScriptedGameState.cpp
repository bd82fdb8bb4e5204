#include "app/states/ScriptedGameState.h"

#include "app/states/MatchScene.h"
#include "app/states/ScriptedMatch.h"
#include "core/data/PlayerData.h"
#include "match/MatchSetup.h"
#include "model/match/Constants.h"
#include "tutorial/GuidedThrows.h"
#include "ui/windows/WindowsPool.h"

using namespace Gameplay;
using namespace Shared::Messages;
using namespace UISystem;

namespace Client::CoreLoop {

namespace {

constexpr int32_t ROOM_ID = 1;
constexpr int INTRO = 2; ///< The number of the flight along the lane.

} // namespace

ScriptedGameState::ScriptedGameState(CoreLoopStateMachine& context)
    : CoreState(context)
{
}
ScriptedGameState::~ScriptedGameState() = default;

void ScriptedGameState::SetParameters(std::shared_ptr<MatchSyncResponse> parameters)
{
    _matchSyncResponse = std::move(parameters);
}

void ScriptedGameState::OnEnter()
{
    ObjectHolder& scene = FindObjectHolder(_context);
    const auto hud = std::make_shared<InGameController>(2, _context);
    _match = std::make_unique<Match>(_context, scene, hud, _matchSyncResponse->Consumables, FindRoom(ROOM_ID));
    scene.TrajectoryPredictionManager->LoadPhysics({*this, &ScriptedGameState::OnPhysicsLoaded});
}

void ScriptedGameState::OnPhysicsLoaded()
{
    Match& match = *_match;
    ObjectHolder& scene = match.Scene;
    SetupPrediction(scene, _context.PlayerData());

    InGameController::PlayersData players;
    for (const auto& player : _matchSyncResponse->PlayerMetaData)
        players.push_back(player->PlayerData);
    match.Hud->SetPlayersData(std::move(players));
    WindowsPool::Instance().ShowWindow(match.Hud, WindowLayer::Default);
    scene.PinHolder->SpawnPins(Shared::Messages::Constants::PIN_COUNT);
    scene.Ball->ResetBall();
    SetupChances(match);

    match.Events = std::make_shared<GameplayEventSystem>(
        std::make_unique<TutorialEventContext>(scene, *match.Hud, _context.PlayerData()));
    match.Events->AddSubject(match.PhysicSubject);
    match.Events->AddSubject(match.MatchSubject);

    match.BallSelect.Init(_context.PlayerData(), *scene.Ball);
    PrepareScreen(*match.Hud, match.EffectHelper);
    MatchSetup{_context, scene, *match.Hud, match.BallSelect, match.EffectHelper, *match.Room}.Connect();
    match.EmojiChat.SetPlayerInput(match.Hud->InGameChatPlayerInput());
    match.EmojiChat.SwitchInput(false);
    match.EmojiChat.SwitchEnabled(false);
    SetupNicks(match);
    match.BallSelect.SetupBallForThrow(Rack(), /*isPlayerTurn=*/true);
    const PlayerItemStats& stats = _context.PlayerData().PlayerItemStats();
    ApplyStats({stats.AccuracyStat().Get(), stats.SpeedStat().Get(), stats.LoftStat().Get()}, _context.PlayerData(),
               match.Hud->SlingshotModule(), *scene.PinHolder, match.Room->PinWeightMultiplier * PinMassFactor());
    RecordBallAndPins(scene, *match.ReplayObjects);
    match.PlayerControl = std::make_unique<PlayerControllWrapper>(
        TurnParts{_context, scene, *match.Hud, *match.Score, match.PhysicSubject, match.ReplayObjects,
                  match.TurnContext, match.BallSelect, match.AnalyticContext, match.EffectHelper, match.EmojiChat});
    StartSteps(match);

    scene.GameAnimationController->Setup(scene, scene.PindeckGlowBlink.Get());
    scene.GameAnimationController->PlayIntro(/*introEnable=*/true, {*this, &ScriptedGameState::StartGame}, INTRO);
}

Tutorial::GuideParts ScriptedGameState::Parts(Match& match) const
{
    return {_context,         match.Scene,          *match.Score, match.MatchSubject,
            match.BallSelect, *match.PlayerControl, *match.Hud,   match.EffectHelper};
}

void ScriptedGameState::StartGame()
{
    _match->Hud->TurnStarted(/*isPlayerTurn=*/true);
    _match->Scene.GameAnimationController->OnStartTurn(/*isMyPlayer=*/true);
}

void ScriptedGameState::Update(float deltaTime)
{
    if (!_match)
        return;
    if (_match->PlayerControl)
        _match->PlayerControl->Update(deltaTime);
    if (_match->Events)
        _match->Events->Update();
}

void ScriptedGameState::FixedUpdate(float fixedDeltaTime)
{
    if (_match && _match->PlayerControl)
        _match->PlayerControl->FixedUpdate(fixedDeltaTime);
}

void ScriptedGameState::OnExit()
{
    _subscriptions.Clear();
    if (const auto prediction = _match->Scene.TrajectoryPredictionManager)
        prediction->UnloadPhysics();
    UnloadMatchScenes(_context);
}

} // namespace Client::CoreLoop
