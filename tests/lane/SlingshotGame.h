#pragma once

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "engine/scene/ObjectFile.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"
#include "engine/view/Camera.h"
#include "lane/ObjectHolder.h"
#include "lane/control/SlingshotModule.h"
#include "model/match/MatchTuning.h"
#include "tests/core/data/TestConfigs.h"
#include "tests/foundation/TestLog.h"
#include "tests/lane/GameLane.h"

/// A match's lane with a slingshot on the screen, and a player who has a ball and fingers. A ball that is thrown is
/// launched as in a match.
class SlingshotGame {
public:
    struct Choice final : Gameplay::IBallChoice {
        std::shared_ptr<MatchBallState> Ball = std::make_shared<MatchBallState>(MatchBallState{"newbie_3", 1});
        std::shared_ptr<MatchBallState> GetLastSelectedBall() const override { return Ball; }
    };

    TestLog Log; ///< The log misses sounds, which only the content's builder makes.
    GameWorld Game;
    TestConfigs Configs;
    Client::EntityTemplatesHolder Templates;
    Client::PlayerData Player{Templates};
    Choice Balls;
    Gameplay::ObjectHolder* Scene;
    Gameplay::SlingshotModule* Slingshot;
    Engine::Camera* Camera;
    std::vector<float> Throws; ///< The power of each throw.

    /// Begins with the player's turn, or with the opponent's.
    explicit SlingshotGame(bool isPlayers = true)
    {
        using namespace Gameplay;
        Engine::Input::Reset();
        Engine::Screen::SetSize(1080, 1920);
        Player.BallModel().TemplateId.Set("newbie_3");
        Player.BallModel().MaxSpin.Set(60);
        Player.BallModel().Trajectory.Set(1.0f);
        Player.BallModel().Mass.Set(6.8f);
        Player.PlayerIngameModel().Speed.Set(8.0f);

        Engine::World& world = Game.World;
        Engine::SceneObject& match = Instantiate(*world.Content().LoadTemplate("Match/Match"));
        Scene = &world.Create<ObjectHolder>("ObjectHolder");
        Scene->Ball = match.FindOnDescendants<Gameplay::Ball>();
        Scene->PinHolder = match.FindOnDescendants<PinHolder>();
        Scene->TrackFriction = match.FindOnDescendants<TrackFriction>();
        Scene->BallFollow = match.FindOnDescendants<BallFollow>();
        Scene->UnitAnimator = match.FindOnDescendants<UnitAnimator>();
        Scene->GameAnimationController = match.FindOnDescendants<GameAnimationsStateController>();
        Scene->SlingshotObject = match.FindOnDescendants<SlingshotObject>();
        Scene->TrajectoryPredictionManager = match.FindOnDescendants<TrajectoryPredictorManager>();
        Camera = match.FindOnDescendants<Engine::Camera>();
        Scene->TrackFriction->Setup();
        Scene->Ball->SetMass(6.8f);
        Scene->PinHolder->SpawnPins(10);
        Scene->PinHolder->SetMass(1.5f);
        Scene->GameAnimationController->Setup(*Scene, nullptr);

        world.DefineScene(TrajectoryPredictorManager::PHYSIC_SCENE_NAME, [](Engine::Scene& scene) {
            ReadScene(*Engine::ReadFile("content/Scenes/PhysicScene.json"), "PhysicScene", scene);
        });
        Scene->TrajectoryPredictionManager->LoadPhysics({});
        Frames(5);
        TrajectoryPhysicPredictor& predictor = Predictor();
        predictor.SetTargetObject(Scene->Ball->Owner());
        predictor.SetTrackFriction(Scene->TrackFriction.Get());
        predictor.SetPlayerData(Player);

        Engine::SceneObject& canvas = *world.Create<Engine::Canvas>("Canvas").Owner();
        Slingshot =
            Instantiate(*world.Content().LoadTemplate("UI/Blocks/Slingshot"), &canvas).FindBehaviour<SlingshotModule>();
        Slingshot->SwitchState(false);
        Slingshot->CheckCamera = Camera;
        Slingshot->SetSlingshotRoot(Scene->SlingshotObject.Get());
        Slingshot->SetBall(Scene->Ball.Get());
        Slingshot->SetPlayerData(&Player);
        Slingshot->SetBallSelectModule(&Balls);
        Slingshot->SetCameraController(Scene->GameAnimationController.Get());
        Slingshot->SetBallFollow(Scene->BallFollow.Get());
        Slingshot->OnBallThrow.Add([this](Engine::Vector3 force) { Launch(force); });
        predictor.SetSlingshotModule(*Slingshot);
        predictor.SetBallSelectModule(Balls);
        BeginTurn(isPlayers);
    }
    ~SlingshotGame()
    {
        Predictor().ClearPredictor();
        Engine::Input::Reset();
    }

    void BeginTurn(bool isPlayers = true)
    {
        Scene->TrackFriction->IsTracked = false;
        Scene->PinHolder->ResetPins();
        Scene->Ball->ResetBall();
        Slingshot->SwitchState(false);
        Scene->GameAnimationController->OnStartTurn(isPlayers);
        Slingshot->SwitchBallSetupControlsForPlayerTurn(isPlayers);
        Slingshot->SwitchState(true);
        Predictor().SetTracked(true);
        Frames(80);
    }

    Gameplay::TrajectoryPhysicPredictor& Predictor()
    {
        return Scene->TrajectoryPredictionManager->TrajectoryPredictor();
    }
    Engine::Vector3 Ball() const { return Scene->Ball->Owner()->Position(); }
    Gameplay::SlingshotMode Mode() const { return Slingshot->Mode().Get(); }

    void Frames(int count = 1)
    {
        for (int i = 0; i < count; ++i)
            Game.World.Step(1.0f / 60.0f);
    }
    /// Gives the point of the screen where a finger covers this place of the lane.
    Engine::Vector2 OnScreen(float x, float z) const
    {
        return static_cast<Engine::Vector2>(Camera->WorldToScreenPoint({x, 0.1f, z}));
    }
    void Touch(int finger = 1)
    {
        Engine::Input::BeginTouch(finger, static_cast<Engine::Vector2>(Camera->WorldToScreenPoint(Ball())));
        Frames();
    }
    void Drag(float fromZ, float toZ, int finger = 1)
    {
        constexpr int STEPS = 12;
        for (int i = 1; i <= STEPS; ++i) {
            Engine::Input::MoveTouch(finger, OnScreen(0.0f, fromZ + (toZ - fromZ) * static_cast<float>(i) / STEPS));
            Frames();
        }
    }
    void Lift(int finger = 1)
    {
        Engine::Input::EndTouch(finger);
        Frames();
    }
    /// Waits until the swinging aim is as good as straight.
    void WaitForMiddle()
    {
        const auto isStraight = [&] { return Angle(Slingshot->ThrowForce(), Slingshot->AimDirection()) < 0.01f; };
        for (int i = 0; i < 600 && !isStraight(); ++i)
            Frames();
    }
    void PullAndLetGoStraight(float toZ)
    {
        constexpr float ALWAYS = 10.0f;
        Slingshot->SetSnapAngleMultiplier(ALWAYS);
        Touch();
        Drag(0.0f, toZ);
        Lift();
    }

private:
    void Launch(Engine::Vector3 force)
    {
        Throws.push_back(force.Length());
        const auto conversion =
            Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::StatConversionConfig>();
        const Client::DummyPlayerModel& player = Player.PlayerIngameModel();
        const Gameplay::Launch launch =
            Gameplay::CalculateLaunch(force, Gameplay::CalculateLaunchSpeed(player.Speed, nullptr, &Balls),
                                      player.LoftAngle, Player.BallModel().Spin, *conversion);
        Scene->Ball->SetAnimatedThrowSpeed(Slingshot->AnimatedThrowSpeed());
        Scene->TrackFriction->TrackedObject = Scene->Ball->Owner();
        Scene->TrackFriction->IsTracked = true;
        Scene->Ball->ThrowBall(launch.Velocity, launch.AngularVelocity);
    }
};
