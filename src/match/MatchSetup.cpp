#include "match/MatchSetup.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/GameParameters.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "core/data/constants/Stats.h"
#include "engine/picture/Texture.h"
#include "foundation/Settings.h"
#include "lane/scene/CustomImageEffects.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/match/MatchTuning.h"
#include "resources/ResourceSystem.h"
#include "screens/match/InGameController.h"

using Client::ConfigLocator;
using Client::GameParameters;
using namespace Shared::Messages::Configs;

namespace Convert = Shared::Messages::StatsConversionHelper;

namespace Gameplay {

namespace {

void SetupPinsTexture(int32_t roomId, PinHolder& pins, UISystem::IInGameController& hud)
{
    const auto* visual = Client::LocalConfigHolder::Default().VisualRoomsConfig->GetRoomData(roomId);
    if (!visual || visual->PinsVisualPath.empty())
        return;
    const auto texture = ResourceSystem::Instance()->LoadAsset<Engine::Texture>(visual->PinsVisualPath);
    pins.SetupPinsTexture(texture);
    hud.ChangePinFxTexture(texture);
}

} // namespace

std::shared_ptr<RoomGame> FindRoom(int32_t roomId)
{
    const auto rooms = ConfigLocator::BorrowTypedConfig<RoomsConfig>();
    auto room = rooms ? rooms->GetRoomData(roomId) : nullptr;
    if (!room) {
        room = std::make_shared<RoomGame>();
        room->RoomId = roomId;
        room->AccuracyMultiplier = 1.0f;
        room->PinWeightMultiplier = 1.0f;
    }
    return room;
}

void RecordBallAndPins(const ObjectHolder& scene, Replayer::ReplayObjectProvider& recorded)
{
    const auto& pins = scene.PinHolder->GetPins();
    Engine::List<Replayer::ReplayObject> objects = Engine::EMPTY;
    for (size_t i = 0; i < pins.size(); ++i)
        objects.push_back(pins[i]->ToReplayObject(static_cast<Replayer::ReplayObjectType>(i)));
    recorded.SetupReplayRecorder(scene.Ball->ToReplayObject(Replayer::ReplayObjectType::Ball), objects);
}

void SetupPrediction(ObjectHolder& scene, Client::IPlayerData& playerData)
{
    Engine::SceneObject* ball = scene.Ball->Owner();
    TrajectoryPhysicPredictor& predictor = scene.TrajectoryPredictionManager->TrajectoryPredictor();
    predictor.SetTargetObject(ball);
    predictor.SetTrackFriction(scene.TrackFriction.Get());
    scene.TrackFriction->TrackedObject = ball;
    predictor.SetPlayerData(playerData);
}

void MatchSetup::Connect() const
{
    Client::IPlayerData& playerData = Services.PlayerData();
    Hud.ExtraEffectFXHolder().SetExtraEffectHelper(EffectHelper);
    Hud.ExtraEffectFXHolder().SetupCamera(
        Scene.InGameCamera ? Scene.InGameCamera->Owner()->FindBehaviour<CustomImageEffects>() : nullptr);
    BallSelect.Setup(Hud.BallSelectMenu(), Services.TemplateHolder(), Hud, EffectHelper, Room.PowerToBallMass);

    ISlingshot& slingshot = Hud.SlingshotModule();
    TrajectoryPhysicPredictor& predictor = Scene.TrajectoryPredictionManager->TrajectoryPredictor();
    predictor.SetSlingshotModule(slingshot);
    predictor.SetBallSelectModule(BallSelect);
    predictor.SetExtraEffectHelper(EffectHelper);

    slingshot.CheckCamera = Scene.InGameCamera;
    slingshot.UICamera = Scene.UICamera;
    slingshot.SetSlingshotRoot(Scene.SlingshotObject.Get());
    slingshot.SetBall(Scene.Ball.Get());
    slingshot.SetPlayerData(&playerData);
    slingshot.SetBallSelectModule(&BallSelect);
    slingshot.SetCameraController(Scene.GameAnimationController.Get());
    slingshot.UnitAnimator = Scene.UnitAnimator;
    slingshot.SetBallFollow(Scene.BallFollow.Get());
    slingshot.ExtraEffectHelper = EffectHelper;
    slingshot.SwitchControl(Settings::ControlType());
    slingshot.AccuracyMultiplier = Room.AccuracyMultiplier;

    slingshot.SwitchForBorders(Room.ShowBorders);
    predictor.SwitchBorders(Room.ShowBorders);
    Scene.TrackFriction->Setup();
    Scene.TrackFriction->SwitchBorders(Room.ShowBorders);
    Scene.UnitAnimator->SetupCharacter(playerData.PlayerInventory());
    Scene.Ball->SetMass(GameParameters::Default().BallMass);
    Scene.IngameFXManager->SetTrackedBall(*Scene.Ball);
    Scene.IngameFXManager->SetPinHolder(*Scene.PinHolder);
    SetupPinsTexture(Room.RoomId, *Scene.PinHolder, Hud);
}

void PrepareScreen(UISystem::InGameController& hud, Gameplay::ExtraEffectHelper& effectHelper)
{
    hud.ScoreState();
    hud.FrameMonitor().SwitchState(true);
    hud.FrameMonitor().ClearMonitor();
    hud.FrameMonitor().Animator().SwithState(false);
    hud.PinMonitor().SwitchState(true);
    hud.PlayerMonitor().SetExtraEffectHelper(effectHelper);
    hud.PlayerMonitor().SwitchState(true);
    hud.PlayerMonitor().SetPlayerFame(0);
    hud.PlayerMonitor().SetOpponentFame(0);
    hud.TurnNotifier().SwitchState(false);
}

void PredictFor(ObjectHolder& scene, const Engine::Text& ballId)
{
    TrajectoryPhysicPredictor& predictor = scene.TrajectoryPredictionManager->TrajectoryPredictor();
    predictor.SetTracked(!ballId.empty());
    if (!ballId.empty())
        predictor.RequestPrediction();
}

void SetupTrail(ObjectHolder& scene, bool isBallBlasterActive)
{
    using Client::VisualTrailConfig;
    using enum VisualTrailConfig::VisualTrailType;
    const VisualTrailConfig& trails = *Client::LocalConfigHolder::Default().VisualTrailConfig;
    auto trail = trails.GetDataForType(isBallBlasterActive ? BallBlaster : Default);
    if (!trail)
        trail = trails.GetDataForType(Default);
    if (trail)
        scene.IngameFXManager->SetupBallTrailVisual(*trail);
}

void ApplyStats(const ThrowerStats& stats, Client::IPlayerData& playerData, ISlingshot& slingshot, PinHolder& pins,
                float pinMassFactor)
{
    Client::DummyPlayerModel& player = playerData.PlayerIngameModel();
    player.Loft.Set(std::min(stats.Loft, Game::Constants::MAX_STAT_VALUE));
    player.LoftAngle.Set(Convert::TossStatToTossAngle(stats.Loft));
    float pinMass = GameParameters::Default().PinMass * pinMassFactor;
    if (const auto conversion = ConfigLocator::BorrowTypedConfig<StatConversionConfig>()) {
        slingshot.PlayerAccuracyMultiplier = Convert::AccuracyStatToAimAngleMultiplier(stats.Accuracy, *conversion);
        player.Speed.Set(Convert::SpeedStatToSpeed(stats.Speed, *conversion));
        pinMass *= Convert::LoftStatToPinMultiplier(player.Loft.Get(), *conversion);
    }
    pins.SetMass(pinMass);
}

} // namespace Gameplay
