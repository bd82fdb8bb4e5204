#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/GameConstants.h"
#include "core/data/GameParameters.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "core/data/PlayerData.h"
#include "engine/ui/Texture.h"
#include "foundation/Director.h"
#include "foundation/Settings.h"
#include "match/states/GameStates.h"
#include "match_rules/PinLayoutHelper.h"
#include "match_rules/ScoreSheet.h"
#include "match_rules/StatsConversionHelper.h"
#include "model/match/MatchTuning.h"
#include "resources/ResourceSystem.h"
#include "tutorial/TutorialModule.h"
#include "ui/windows/WindowsPool.h"

using Client::ConfigLocator;
using Network::CustomNetworkMode;
using Shared::Messages::Configs::StatConversionConfig;
using namespace UISystem;

namespace Convert = Shared::Messages::StatsConversionHelper;

namespace Gameplay {

void PrepairGameState::OnEnter()
{
    _context.Scene().TrajectoryPredictionManager->LoadPhysics({*this, &PrepairGameState::OnPhysicsLoaded});
}

void PrepairGameState::OnPhysicsLoaded()
{
    ObjectHolder& scene = _context.Scene();
    Engine::SceneObject* ball = scene.Ball->Owner();
    TrajectoryPhysicPredictor& predictor = scene.TrajectoryPredictionManager->TrajectoryPredictor();
    predictor.SetTargetObject(ball);
    predictor.SetTrackFriction(scene.TrackFriction.Get());
    scene.TrackFriction->TrackedObject = ball;
    predictor.SetPlayerData(_context.Services().PlayerData());
    _context.SwitchState(InGameState::Ready);
}

void ReadyGameState::OnEnter()
{
    constexpr int PIN_COUNT = 10;
    ObjectHolder& scene = _context.Scene();
    scene.PinHolder->SpawnPins(PIN_COUNT);
    scene.Ball->ResetBall();

    const auto& pins = scene.PinHolder->GetPins();
    Engine::List<Replayer::ReplayObject> recorded = Engine::EMPTY;
    for (size_t i = 0; i < pins.size(); ++i)
        recorded.push_back(pins[i]->ToReplayObject(static_cast<Replayer::ReplayObjectType>(i)));
    _context.ReplayObjectProvider()->SetupReplayRecorder(scene.Ball->ToReplayObject(Replayer::ReplayObjectType::Ball),
                                                         recorded);

    WindowsPool::Instance().ShowWindow(_context.Window(), WindowLayer::Default);
    SetupHud();
    SetupSlingshot();
    SetupLane();
    SetupPlayers();

    const bool isFirstTurn = !_context.ClientMatchModule().GetPlayerThrowData();
    scene.GameAnimationController->Setup(scene, scene.PindeckGlowBlink.Get());
    scene.GameAnimationController->PlayIntro(isFirstTurn, {*this, &ReadyGameState::StartGame}, /*concrete=*/-1);
}

void ReadyGameState::SetupHud()
{
    InGameController& hud = _context.InGameController();
    const bool isPractice = _context.ClientMatchModule().CustomNetworkMode == CustomNetworkMode::Practice;
    hud.ScoreState();
    hud.FrameMonitor().SwitchState(true);
    hud.FrameMonitor().ClearMonitor();
    hud.FrameMonitor().Animator().SwithState(false);
    hud.FrameMonitor().Animator().IsLocked = true;
    hud.FrameMonitor().SwitchPracticePlate(isPractice);

    const PlayerFrameData next = _context.ClientMatchModule().GetNextThrowData();
    hud.PinMonitor().SwitchState(true);
    hud.PinMonitor().SetupPinLayout(GameStateMachine::PinLayoutName(next.PinLayout), next.PinLayout,
                                    /*isPlayer=*/false);
    hud.PlayerMonitor().SetExtraEffectHelper(_context.ExtraEffectHelper());
    hud.PlayerMonitor().SwitchState(true);
    hud.PlayerMonitor().SwitchPractice(isPractice);
    hud.TurnNotifier().SwitchState(false);
    hud.ExtraEffectFXHolder().SetupCameres(_context.Scene().UICamera.Get(), _context.Scene().InGameCamera.Get());
    hud.ExtraEffectFXHolder().SetExtraEffectHelper(_context.ExtraEffectHelper());
    _context.BallSelectModule().Setup(hud.BallSelectMenu(), _context.Services().TemplateHolder(), hud,
                                      _context.ExtraEffectHelper(), _context.RoomData().PowerToBallMass);
}

void ReadyGameState::SetupSlingshot()
{
    ObjectHolder& scene = _context.Scene();
    Client::IPlayerData& playerData = _context.Services().PlayerData();
    ISlingshot& slingshot = _context.InGameController().SlingshotModule();
    TrajectoryPhysicPredictor& predictor = scene.TrajectoryPredictionManager->TrajectoryPredictor();
    predictor.SetSlingshotModule(slingshot);
    predictor.SetBallSelectModule(_context.BallSelectModule());
    predictor.SetExtraEffectHelper(_context.ExtraEffectHelper());

    slingshot.CheckCamera = scene.InGameCamera;
    slingshot.UICamera = scene.UICamera;
    slingshot.SetSlingshotRoot(scene.SlingshotObject.Get());
    slingshot.SetBall(scene.Ball.Get());
    slingshot.SetPlayerData(&playerData);
    slingshot.SetBallSelectModule(&_context.BallSelectModule());
    slingshot.SetCameraController(scene.GameAnimationController.Get());
    slingshot.UnitAnimator = scene.UnitAnimator;
    slingshot.SetBallFollow(scene.BallFollow.Get());
    slingshot.ExtraEffectHelper = _context.ExtraEffectHelper();
    slingshot.SwitchControl(Settings::ControlType());
    slingshot.SwitchForBorders(_context.RoomData().ShowBorders);
    slingshot.SwitchSpinControl(_context.Services().TutorialModule().IsStageCompleted(Tutorial::TutorialStage::Eight));
    slingshot.AccuracyMultiplier = _context.RoomData().AccuracyMultiplier;
}

void ReadyGameState::SetupLane()
{
    ObjectHolder& scene = _context.Scene();
    const auto& room = _context.RoomData();
    const PlayerFrameData next = _context.ClientMatchModule().GetNextThrowData();
    scene.UnitAnimator->SetupCharacter(_context.Services().PlayerData().PlayerInventory());
    scene.Ball->SetMass(Client::GameParameters::Default().BallMass);
    scene.PinHolder->SetPinLayoutPositions(PinLayoutHelper::GetPinLayoutPositions(next.PinLayout));

    const auto player = _context.ClientMatchModule().GetPlayerMatchData(_context.LocalPlayerId());
    Shared::List<int32_t> standing;
    if (player && player->MetaData && player->MetaData->MatchData)
        standing = Shared::Messages::ScoreSheet(*player->MetaData->MatchData).GetLastThrow().StartPinsUp;
    scene.PinHolder->ResetPins(standing);
    _context.InGameController().PinMonitor().SetupPins(standing);

    scene.IngameFXManager->SetTrackedBall(*scene.Ball);
    scene.IngameFXManager->SetPinHolder(*scene.PinHolder);
    scene.TrackFriction->Setup();
    scene.TrackFriction->SwitchBorders(room.ShowBorders);
    scene.TrajectoryPredictionManager->TrajectoryPredictor().SwitchBorders(room.ShowBorders);

    const auto* visual =
        Client::LocalConfigHolder::Default().VisualRoomsConfig->GetRoomData(_context.ClientMatchModule().RoomId);
    if (!visual || visual->PinsVisualPath.empty())
        return;
    const auto texture = ResourceSystem::Instance()->LoadAsset<Engine::Texture>(visual->PinsVisualPath);
    scene.PinHolder->SetupPinsTexture(texture);
    _context.InGameController().GameResultFXHolder().ChangePinFxTexture(texture);
}

void ReadyGameState::SetupPlayers()
{
    InGameController& hud = _context.InGameController();
    Client::IPlayerData& playerData = _context.Services().PlayerData();
    const auto& players = _context.ClientMatchModule().GetPlayers();
    std::shared_ptr<Shared::Messages::ShortPlayerData> opponent;
    for (const auto& player : players)
        if (player->MetaData && player->MetaData->PlayerData
            && (!opponent || opponent->PlayerId == _context.LocalPlayerId()))
            opponent = player->MetaData->PlayerData;
    if (!opponent)
        opponent = std::make_shared<Shared::Messages::ShortPlayerData>();
    const std::string nick = opponent->Nick.empty() ? Game::Constants::DEFAULT_NICK : opponent->Nick.Str();

    hud.PlayerMonitor().SetPlayerFame(0);
    hud.PlayerMonitor().SetOpponentFame(0);
    hud.PlayerMonitor().SetupPlayersData(
        {_context.LocalPlayerId().Str(), playerData.Nick().Get().Str(), playerData.AvatarID().Get().Str(),
         playerData.IsPremiumAcive().Get()},
        {opponent->PlayerId.Str(), nick, opponent->Avatar.Str(), opponent->PaidRewardLineUnlocked},
        _context.FamepointsModule().MaxRoomFollowers());
    const bool isPractice = _context.ClientMatchModule().CustomNetworkMode == CustomNetworkMode::Practice;
    hud.GameplayFamePointModule().Clear();
    hud.GameplayFamePointModule().SetMaxFP(_context.FamepointsModule().MaxRoomFollowers());
    hud.GameplayFamePointModule().SwitchState(!isPractice && _context.RoomData().ShowFollowerScoring);
    hud.TurnNotifier().SetupNicks(playerData.Nick().Get(), nick);
}

void ReadyGameState::StartGame()
{
    constexpr float DELAY_BEFORE_FIRST_TURN = 0.3f;
    _context.InGameController().StartGame();
    _context.InGameEmojiChatModule().SwitchInput(true);
    _context.MatchSubject().OnMatchStart();
    Director::Instance().StateScheduler().Schedule({*this, &ReadyGameState::BeginFirstTurn}, DELAY_BEFORE_FIRST_TURN);
}

} // namespace Gameplay
