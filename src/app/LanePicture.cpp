#include "app/LanePicture.h"

#include <algorithm>
#include <array>

#include "app/FrameLoop.h"
#include "core/data/DisplayData.h"
#include "core/data/GameParameters.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/MatchVisuals.h"
#include "engine/base/Format.h"
#include "engine/base/Number.h"
#include "engine/picture/Texture.h"
#include "engine/scene/World.h"
#include "lane/ObjectHolder.h"
#include "model/match/Constants.h"
#include "resources/ResourceSystem.h"
#include "resources/bundles/Indexes.h"

using namespace Engine;
using AssetBundles::BundleBallIndex;

namespace {

constexpr const char* BOWLER = "character_1"; ///< The character's id, which is also the name of its packages.
constexpr Vector3 LAUNCH{0.01f, 0.0f, 9.0f}; ///< The velocity of a ball into the pocket, in metres a second.

/// A moment that can be shown, by the place that the ball has come to.
struct Moment {
    std::string_view Name;
    float BallZ;
    float SecondsThen;
};
constexpr std::array MOMENTS{Moment{"aim", 0.0f, 1.5f}, Moment{"pull", 0.0f, 1.5f}, Moment{"flight", 7.0f, 0.0f},
                             Moment{"pins", 18.3f, 0.16f}, Moment{"bowler", 0.0f, 1.5f}};

/// The motion of a hook, for the line that shows the way.
struct PulledThrow final : Gameplay::IPredictorDataProvider {
    Vector3 GetLinearForce() const override { return {0.5f, 0.0f, 9.0f}; }
    Vector3 GetAngularForce() const override { return {0.0f, 0.0f, 30.0f}; }
};

/// Puts the ball into the slingshot, as a player aims with it.
void Pull(World& world, Gameplay::ObjectHolder& scene)
{
    constexpr float POWER = 1.1f; // This is more power than is good.
    Gameplay::SlingshotObject& slingshot = *scene.SlingshotObject;
    SceneObject& ball = *scene.Ball->Owner();
    scene.TrackFriction->Setup();
    scene.TrajectoryPredictionManager->LoadPhysics({});
    SkipSeconds(world, 0.2f);
    Gameplay::TrajectoryPhysicPredictor& predictor = scene.TrajectoryPredictionManager->TrajectoryPredictor();
    const PulledThrow pulled;
    predictor.DataProvider = &pulled;
    predictor.SetTargetObject(&ball);
    predictor.SetTrackFriction(scene.TrackFriction.Get());
    predictor.PredictTrajectory();
    predictor.DataProvider = nullptr;
    world.FindBehaviour<Gameplay::TrajectoryPredictionRenderer>()->SetSpeedProgress(POWER);

    scene.Ball->SwitchFreeze(true);
    scene.BallFollow->SwitchState(false); // A finger on the lane switches this off too.
    ball.SetPosition({0.0f, 0.25f, -0.7f});
    slingshot.Owner()->SetActive(true);
    slingshot.AimFlow().SetRootTransform(&ball);
    slingshot.AimFlow().IsInversed = true;
    slingshot.ActiveRoot().SetAimYRotation(3.0f, 0.0f);
    slingshot.ActiveRoot().UpdateArrowVisualForAngle(3.0f, 2.0f);
    slingshot.ActiveRoot().SwitchMaxLoft(true);
    slingshot.AimFlow().SetSpeedProgress(POWER);
    SkipSeconds(world, 0.1f);
}

void Throw(World& world, Gameplay::ObjectHolder& scene, const Moment& moment)
{
    scene.Ball->SwitchFreeze(false);
    scene.GameAnimationController->OnStartMove(Gameplay::ThrowVisualVariant::WithoutAnimation, 0.7f);
    scene.Ball->ThrowBall(LAUNCH, {});
    constexpr int MAX_FRAMES = 600;
    for (int i = 0; i < MAX_FRAMES && scene.Ball->Owner()->Position().z < moment.BallZ; ++i)
        SkipSeconds(world, 0.01f);
    SkipSeconds(world, moment.SecondsThen);
}

/// Gives the ball another look of the arsenal in each room.
void Dress(Gameplay::Ball& ball, int32_t room)
{
    const auto looks = ResourceSystem::Instance()->LoadAsset<Client::BallsVisualDataConfig>(
        "Assets/Data/ExportData/ballsVisual.asset");
    if (looks && !looks->Data.empty())
        ball.Owner()->FindOnDescendants<Gameplay::BallVisualBehaviour>()->Setup(
            looks->Data[static_cast<size_t>(room) * 5 % looks->Data.size()]);
}

bool LoadContent(World& world, const std::vector<std::string>& groups)
{
    ResourceSystem& resources = *ResourceSystem::Instance();
    resources.LoadBundleBalls(groups);
    return RunFramesUntil(world, [&] {
        return std::ranges::all_of(groups, [&](const auto& one) { return resources.IsBundleBallAvailable(one); });
    });
}

} // namespace

bool ShowLane(World& world, const std::string& room, std::string_view name)
{
    const auto moment = std::ranges::find(MOMENTS, name, &Moment::Name);
    const std::optional<int32_t> number = ParseInt(room);
    if (!number || moment == MOMENTS.end())
        return false;
    ResourceSystem::Initialize("", /*reinit=*/true);
    if (!RunFramesUntil(world, [] { return ResourceSystem::Instance()->IsReady(); })
        || !LoadContent(world, {BundleBallIndex::FULL_GAME_BALL_NAME, BOWLER}))
        return false;
    const auto* visual = Client::LocalConfigHolder::Default().VisualRoomsConfig->GetRoomData(*number);
    if (!visual || !LoadContent(world, {Format(BundleBallIndex::ROOM_BALL_TEMPLATE, *number)}))
        return false;

    world.LoadScene("Game");
    world.LoadScene(visual->VisualSceneName, LoadMode::Additive);
    SkipSeconds(world, 0.2f);
    auto* scene = world.FindBehaviour<Gameplay::ObjectHolder>();
    if (!scene)
        return false;
    scene->PinHolder->Scatter = 0.0f; // Pictures of one moment can be compared.
    scene->PinHolder->SpawnPins(Shared::Messages::Constants::PIN_COUNT);
    scene->PinHolder->SetMass(Client::GameParameters::Default().PinMass);
    scene->PinHolder->SetupPinsTexture(ResourceSystem::Instance()->LoadAsset<Texture>(visual->PinsVisualPath));
    scene->Ball->PutOnStart();
    scene->Ball->ShowBall();
    Dress(*scene->Ball, *number);
    scene->GameAnimationController->Setup(*scene, nullptr);
    scene->FollowController->OnPlayerTurn();
    scene->GameAnimationController->OnStartTurn(/*isMyPlayer=*/true);
    if (moment->Name == "bowler") {
        scene->UnitAnimator->ShowCharacter(BOWLER);
        scene->GameAnimationController->ShowCharacter();
        scene->UnitAnimator->PlayUnitAnimation(Gameplay::UnitAnimator::UnitAnimationTypes::Happiness, /*stop=*/false);
        SkipSeconds(world, moment->SecondsThen);
    } else if (moment->BallZ > 0.0f) {
        SkipSeconds(world, 1.2f);
        Throw(world, *scene, *moment);
    } else {
        SkipSeconds(world, moment->SecondsThen);
        if (moment->Name == "pull")
            Pull(world, *scene);
    }
    return true;
}
