/*
 * Sets up a match that a derived state leads through scripted steps. OnEnter creates `_match` and
 * asks for the physics; the rest waits for OnPhysicsLoaded, which connects predictor, HUD,
 * slingshot, masses and player control, then calls StartSteps and plays the intro. StartGame,
 * handed to the intro as its callback, opens the player's turn. Throws reach OnBallThrow through a
 * subscription, and OnExit drops the subscriptions, the physics and the scenes.
 */
#include "core/loop/states/ScriptedGameState.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/GameParameters.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/loop/states/MatchScene.h"
#include "core/loop/states/ScriptedMatch.h"
#include "engine/ui/Texture.h"
#include "foundation/Settings.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/match/MatchTuning.h"
#include "resources/ResourceSystem.h"
#include "ui/windows/WindowsPool.h"

using namespace Gameplay;
using namespace Shared::Messages;
using namespace UISystem;
using Shared::Messages::Configs::RoomsConfig;
using Shared::Messages::Configs::StatConversionConfig;

namespace Client::CoreLoop {

namespace {

// Used for the room's rules in OnEnter and for the look of the pins in SetupPinsTexture, so both
// come from the same room.
constexpr int32_t ROOM_ID = 1;
constexpr int PIN_COUNT = 10;
// Caps the loft stat and marks the top of the speed scale in OnBallThrow.
constexpr int32_t MAX_STAT = 100;
constexpr int INTRO = 2; ///< the one along the lane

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
    // The HUD is made for two players, however many the response lists.
    const auto hud = std::make_shared<InGameController>(2, _context);
    // Without this config the match has no room. Later steps then use no borders, factors of 1 and
    // no table of ball masses.
    const auto rooms = ConfigLocator::GetTypedConfig<RoomsConfig>();
    _match = std::make_unique<Match>(_context, scene, hud, _matchSyncResponse->Consumables,
                                     rooms ? rooms->GetRoomData(ROOM_ID) : nullptr);
    ConfigLocator::UnloadConfig(rooms);
    // Stays the last step, because the callback works on `_match`.
    scene.TrajectoryPredictionManager->LoadPhysics({*this, &ScriptedGameState::OnPhysicsLoaded});
}

void ScriptedGameState::OnPhysicsLoaded()
{
    Match& match = *_match;
    ObjectHolder& scene = match.Scene;
    Engine::SceneObject& ball = *scene.Ball->Owner();
    TrajectoryPhysicPredictor& predictor = scene.TrajectoryPredictionManager->TrajectoryPredictor();
    predictor.SetTargetObject(&ball);
    predictor.SetTrackFriction(scene.TrackFriction.Get());
    scene.TrackFriction->TrackedObject = ball;
    predictor.SetPlayerData(_context.PlayerData());

    InGameController::PlayersData players;
    for (const auto& player : _matchSyncResponse->PlayerMetaData)
        players.push_back(player->PlayerData);
    match.Hud->SetPlayersData(std::move(players));
    WindowsPool::Instance().ShowWindow(match.Hud, WindowLayer::Default);
    scene.PinHolder->SpawnPins(PIN_COUNT);
    scene.Ball->ResetBall();
    SetupChances(match);

    match.Events = std::make_shared<GameplayEventSystem>(
        std::make_unique<TutorialEventContext>(scene, *match.Hud, _context.PlayerData()));
    // Throws are reported through the physics subject, as in OnBallThrow; the match subject is
    // passed to the scripted steps. The event system hears both.
    match.Events->AddSubject(match.PhysicSubject);
    match.Events->AddSubject(match.MatchSubject);

    // The order matters. SetupHud prepares the ball selection that SetupThrow gives to the
    // slingshot and predictor, and SetupThrow sets the loft from which SetupMasses works out the
    // pin mass.
    SetupHud();
    SetupThrow();
    SetupMasses();
    // Only the ball is handed to the recorder; the list of pins stays empty.
    match.ReplayObjects->SetupReplayRecorder(scene.Ball->ToReplayObject(Replayer::ReplayObjectType::Ball),
                                             /*pins=*/{});
    match.PlayerControl = std::make_unique<PlayerControllWrapper>(
        TurnParts{_context, scene, *match.Hud, *match.Score, match.PhysicSubject, match.ReplayObjects,
                  match.TurnContext, match.BallSelect, match.AnalyticContext, match.EffectHelper, match.EmojiChat});
    // Must follow the creation of PlayerControl, which the derived state dereferences when it
    // builds its step controller.
    StartSteps(match);

    scene.GameAnimationController->Setup(scene, scene.PindeckGlowBlink.Get());
    scene.GameAnimationController->PlayIntro(/*introEnable=*/true, {*this, &ScriptedGameState::StartGame}, INTRO);
    SetupPinsTexture();
}

// Brings the HUD to its opening state: emoji chat and turn notifier off, monitors on, fame at zero
// for both sides. The ball selection follows at the end and is filled with the rack that the
// derived state chooses.
void ScriptedGameState::SetupHud()
{
    Match& match = *_match;
    InGameController& hud = *match.Hud;
    match.EmojiChat.SwitchInput(false);
    match.EmojiChat.SwitchEnabled(false);

    hud.ScoreState();
    hud.FrameMonitor().SwitchState(true);
    hud.FrameMonitor().ClearMonitor();
    hud.FrameMonitor().Animator().SwithState(false);
    hud.PinMonitor().SwitchState(true);
    hud.PlayerMonitor().SetExtraEffectHelper(match.EffectHelper);
    hud.PlayerMonitor().SwitchState(true);
    hud.PlayerMonitor().SetPlayerFame(0);
    hud.PlayerMonitor().SetOpponentFame(0);
    hud.TurnNotifier().SwitchState(false);
    SetupNicks(match);

    match.BallSelect.Init(_context.PlayerData(), *match.Scene.Ball);
    match.BallSelect.Setup(hud.BallSelectMenu(), _context.TemplateHolder(), hud, match.EffectHelper,
                           match.Room ? match.Room->PowerToBallMass : nullptr);
    match.BallSelect.SetupBallForThrow(Rack(), /*isPlayerTurn=*/true);
}

// Turns the player's stats into throw values, then gives the slingshot and the predictor the
// objects they work with. Without the conversion config, accuracy multiplier and speed keep the
// values they had.
void ScriptedGameState::SetupThrow()
{
    Match& match = *_match;
    ObjectHolder& scene = match.Scene;
    ISlingshot& slingshot = match.Hud->SlingshotModule();
    const PlayerItemStats& stats = _context.PlayerData().PlayerItemStats();
    DummyPlayerModel& player = _context.PlayerData().PlayerIngameModel();
    if (const auto conversion = ConfigLocator::GetTypedConfig<StatConversionConfig>()) {
        slingshot.PlayerAccuracyMultiplier =
            StatsConversionHelper::AccuracyStatToAimAngleMultiplier(stats.AccuracyStat().Get(), *conversion);
        player.Speed.Set(StatsConversionHelper::SpeedStatToSpeed(stats.SpeedStat().Get(), *conversion));
    }
    // A loft stat of 130 counts as 100. SetupMasses and OnBallThrow read this capped value.
    player.Loft.Set(std::min(stats.LoftStat().Get(), MAX_STAT));
    player.LoftAngle.Set(StatsConversionHelper::TossStatToTossAngle(stats.LoftStat().Get()));

    TrajectoryPhysicPredictor& predictor = scene.TrajectoryPredictionManager->TrajectoryPredictor();
    predictor.SetSlingshotModule(slingshot);
    predictor.SetBallSelectModule(match.BallSelect);
    predictor.SetExtraEffectHelper(match.EffectHelper);

    slingshot.CheckCamera = scene.InGameCamera;
    slingshot.UICamera = scene.UICamera;
    slingshot.SetSlingshotRoot(scene.SlingshotObject.Get());
    slingshot.SetBall(scene.Ball.Get());
    slingshot.SetPlayerData(&_context.PlayerData());
    slingshot.SetBallSelectModule(&match.BallSelect);
    slingshot.SetCameraController(scene.GameAnimationController.Get());
    slingshot.UnitAnimator = scene.UnitAnimator;
    slingshot.SetBallFollow(scene.BallFollow.Get());
    slingshot.ExtraEffectHelper = match.EffectHelper;
    slingshot.SwitchControl(Settings::ControlType());
    // Kept in `_subscriptions`, so that OnExit can end it before the scene goes.
    _subscriptions.Add(slingshot.OnBallThrow, {*this, &ScriptedGameState::OnBallThrow});
    // Slingshot, track and predictor all get this one value, so that the aim and the predicted
    // path reckon with the same lane as the ball. A match without a room has no borders.
    const bool hasBorders = match.Room && match.Room->ShowBorders;
    slingshot.SwitchForBorders(hasBorders);
    slingshot.AccuracyMultiplier = match.Room ? match.Room->AccuracyMultiplier : 1.0f;

    match.Hud->ExtraEffectFXHolder().SetupCameres(scene.UICamera.Get(), scene.InGameCamera.Get());
    match.Hud->ExtraEffectFXHolder().SetExtraEffectHelper(match.EffectHelper);
    scene.UnitAnimator->SetupCharacter(_context.PlayerData().PlayerInventory());
    scene.TrackFriction->Setup();
    scene.TrackFriction->SwitchBorders(hasBorders);
    predictor.SwitchBorders(hasBorders);
}

// The pin mass is a product of the base mass, the room's multiplier, PinMassFactor and a
// multiplier from the loft. With 1.5, 1.2, 1 and 0.9 it is 1.62. A missing room or conversion
// config leaves its factor out, which equals 1.
void ScriptedGameState::SetupMasses()
{
    const Match& match = *_match;
    const GameParameters& parameters = GameParameters::Default();
    match.Scene.Ball->SetMass(parameters.BallMass);
    float pinMass = parameters.PinMass * (match.Room ? match.Room->PinWeightMultiplier : 1.0f) * PinMassFactor();
    if (const auto conversion = ConfigLocator::GetTypedConfig<StatConversionConfig>())
        pinMass *= StatsConversionHelper::LoftStatToPinMultiplier(_context.PlayerData().PlayerIngameModel().Loft.Get(),
                                                                  *conversion);
    match.Scene.PinHolder->SetMass(pinMass);
    match.Scene.IngameFXManager->SetTrackedBall(*match.Scene.Ball);
    match.Scene.IngameFXManager->SetPinHolder(*match.Scene.PinHolder);
}

// Loads the room's texture and gives it to the pins and to the pin effects of the result, so the
// two match. A room without visual data or path leaves both as they are.
void ScriptedGameState::SetupPinsTexture()
{
    const VisualRoomData* visual = LocalConfigHolder::Default().VisualRoomsConfig->GetRoomData(ROOM_ID);
    if (!visual || visual->PinsVisualPath.empty())
        return;
    const auto texture = ResourceSystem::Instance()->LoadAsset<Engine::Texture>(visual->PinsVisualPath);
    _match->Scene.PinHolder->SetupPinsTexture(texture);
    _match->Hud->GameResultFXHolder().ChangePinFxTexture(texture);
}

void ScriptedGameState::StartGame()
{
    _match->Hud->TurnStarted(/*isPlayerTurn=*/true);
    _match->Scene.GameAnimationController->OnStartTurn(/*isMyPlayer=*/true);
}

// The power comes from the slingshot's speed progress, not from the force that is passed in. Pins
// get it in any case, but without the conversion config the throw is not reported to the physics
// subject.
void ScriptedGameState::OnBallThrow(Engine::Vector3 /*force*/)
{
    const GameParameters& parameters = GameParameters::Default();
    const DummyPlayerModel& player = _context.PlayerData().PlayerIngameModel();
    const float throwPower = _match->Hud->SlingshotModule().SpeedProgress().Get();
    _match->Scene.PinHolder->ApplyThrowPower(throwPower);

    const auto conversion = ConfigLocator::GetTypedConfig<StatConversionConfig>();
    if (!conversion)
        return;
    const float slowest = parameters.FamePointMinSpeed;
    // The fastest throw is the speed of a full stat, raised by the overpower multiplier.
    const float fastest =
        StatsConversionHelper::SpeedStatToSpeed(MAX_STAT, *conversion) * parameters.AimOverpowerMaxMultiplier;
    // Speed is given as its place between slowest and fastest. With limits of 5 and 25, a speed of
    // 15 gives (15 - 5) / (25 - 5) = 0.5. The result is not clamped here, so a speed outside the
    // limits falls outside 0 to 1.
    _match->PhysicSubject.OnThrow((player.Speed - slowest) / (fastest - slowest), player.Loft, throwPower);
    ConfigLocator::UnloadConfig(conversion);
}

// `_match` is null before OnEnter, and its PlayerControl and Events are null until the physics has
// loaded. Frames in between do nothing.
void ScriptedGameState::Update(float deltaTime)
{
    if (!_match)
        return;
    if (_match->PlayerControl)
        _match->PlayerControl->Update(deltaTime);
    if (_match->Events)
        _match->Events->Update();
}

// Expects OnEnter to have run, as `_match` is read without a check. Subscriptions go first, so
// that no throw or end event arrives during the teardown; the physics is unloaded while the scene
// that holds its manager is still there.
void ScriptedGameState::OnExit()
{
    _subscriptions.Clear();
    if (const auto prediction = _match->Scene.TrajectoryPredictionManager)
        prediction->UnloadPhysics();
    UnloadMatchScenes(_context);
}

} // namespace Client::CoreLoop
