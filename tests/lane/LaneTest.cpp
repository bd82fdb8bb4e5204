#include <bit>

#include <gtest/gtest.h>

#include "core/data/constants/Lane.h"
#include "lane/IngameFXManager.h"
#include "lane/PinBehaviourModule.h"
#include "local_server/Alley.h"
#include "match_rules/PinLayoutHelper.h"
#include "match_rules/Replays.h"
#include "match_rules/replayer/ReplayPlayer.h"
#include "match_rules/replayer/ReplayRecorder.h"
#include "model/match/Constants.h"
#include "tests/lane/GameLane.h"
#include "tests/lane/ServerTuning.h"

using namespace Engine;
using namespace Gameplay;
using Shared::Messages::Configs::PinType;

namespace {

constexpr Launch STRAIGHT{.Velocity = {0.0f, 0.0f, 9.0f}, .AngularVelocity = {}};

} // namespace

TEST(Pin, StandsUpToFiveDegreesAndNotWhenPutAway)
{
    GameLane game;
    Pin& pin = *game.Lane->Pins().GetPins()[0];
    for (const auto& [degrees, stands, hasFallen] : {std::tuple{0.0f, true, false},
                                                     {4.9f, true, false},
                                                     {-4.9f, true, false},
                                                     {5.0f, false, false},
                                                     {90.0f, false, true}}) {
        pin.Owner()->SetRotation(Quaternion::FromEuler({degrees, 0.0f, 0.0f}));
        EXPECT_EQ(pin.IsUp(), stands) << degrees;
        EXPECT_EQ(pin.HasFallen(), hasFallen) << degrees;
    }
    pin.Owner()->SetRotation({});
    pin.Sleep();
    EXPECT_FALSE(pin.IsUp());
    EXPECT_FALSE(pin.IsMoving());
    EXPECT_EQ(game.Lane->Pins().PinsUpCount(), 9);
    EXPECT_FALSE(game.Lane->Pins().GetPinsUpIndices().Contains(0));
}

TEST(PinHolder, SetsUpWhatStoodAndPutsTheRestAway)
{
    GameLane game;
    PinHolder& pins = game.Lane->Pins();
    const auto standing = [&](const List<int32_t>& up) {
        pins.ResetPins(up);
        return pins.GetPinsUpIndices().Items();
    };
    EXPECT_EQ(standing({6, 9}), (std::vector<int32_t>{6, 9}));
    EXPECT_EQ(standing(EMPTY), std::vector<int32_t>());
    EXPECT_EQ(standing({}).size(), 10u);
    // The layout has three places, and none for the other seven pins.
    pins.SetPinLayoutPositions({{0.0f, 0.0f, 0.0f}, {0.3f, 0.0f, 0.2f}, {-0.3f, 0.0f, 0.2f}});
    EXPECT_EQ(standing({}).size(), 3u);

    pins.SetMass(1.5f);
    pins.ApplyMassMultiplier(2.0f);
    pins.ApplyMassMultiplier(2.0f);
    EXPECT_FLOAT_EQ(pins.GetPins()[0]->Mass(), 3.0f);
}

TEST(PinHolder, NoTwoRacksAreAlikeButAPinThatStillStandsStaysWhereItIs)
{
    GameLane game;
    PinHolder& pins = game.Lane->Pins();
    pins.Scatter = PinHolder::USUAL_SCATTER;
    const auto places = [&] {
        game.World.Step(0.0f);
        std::vector<Vector3> seen;
        for (const auto& pin : pins.GetPins())
            seen.push_back(pin->GetRenderer().Owner()->Position());
        return seen;
    };
    const auto layOver = [&](std::initializer_list<size_t> fallen) {
        for (const size_t pin : fallen)
            pins.GetPins()[pin]->Owner()->SetRotation(Quaternion::FromEuler({90.0f, 0.0f, 0.0f}));
    };
    pins.SetUpRack("");
    game.World.Step(1.0f);
    const auto first = places();
    // This pin was touched, but it stands.
    pins.GetPins()[6]->Owner()->SetPosition(first[6] + Vector3(0.05f, 0.0f, 0.0f));
    layOver({0, 1, 2, 3, 4, 5, 7, 8});
    pins.SetUpRack("", {6, 9});
    EXPECT_NEAR(places()[6].x, first[6].x + 0.05f, 1e-4f) << "in the second throw of a frame";
    EXPECT_NEAR((places()[9] - first[9]).Length(), 0.0f, 1e-4f);

    pins.SetUpRack("");
    EXPECT_NEAR((places()[9] - first[9]).Length(), 0.0f, 1e-4f) << "in the next frame";
    game.World.Step(1.0f);
    const auto second = places();
    for (size_t pin = 0; pin < second.size(); ++pin) {
        const Vector3 spot = pins.GetPinPosition(static_cast<int>(pin));
        EXPECT_NEAR(second[pin].x, spot.x, PinHolder::USUAL_SCATTER + 1e-4f) << pin;
        EXPECT_NEAR(second[pin].z, spot.z, PinHolder::USUAL_SCATTER + 1e-4f) << pin;
        EXPECT_EQ((second[pin] - first[pin]).Length() < 1e-4f, pin == 9) << pin;
    }

    // An opponent's pins stand as they did on his lane, and nobody sees them leap there.
    Shared::Messages::ReplayFrame recorded;
    recorded.PositionDatas.push_back({Shared::Messages::ReplayObjectType::Pin5, {0.001f, 0.0f, 18.9f}, {0, 40, 0}});
    pins.SetUpRack("", {4}, &recorded);
    EXPECT_EQ(pins.GetPins()[4]->Owner()->Position(), Vector3(0.001f, 0.0f, 18.9f));
    EXPECT_NEAR((places()[4] - second[4]).Length(), 0.0f, 1e-4f);
}

TEST(PinHolder, WhatWasSweptAwayIsSeenInTheNextRack)
{
    GameLane game;
    PinHolder& pins = game.Lane->Pins();
    pins.SetPinLayoutPositions({{0.0f, 0.0f, 0.0f}, {0.3f, 0.0f, 0.2f}});
    pins.ResetPins({});
    const SceneObject& fallen = *pins.GetPins()[0]->GetRenderer().Owner();
    const SceneObject& standing = *pins.GetPins()[1]->GetRenderer().Owner();
    const auto height = [](const SceneObject& pin) { return pin.LocalScale().y; };
    for (const float seconds : {0.1f, 1.0f}) {
        pins.GetPins()[0]->Owner()->SetRotation(Quaternion::FromEuler({90.0f, 0.0f, 0.0f}));
        pins.SweepFallen();
        game.World.Step(seconds);
        EXPECT_LT(height(fallen), 1.0f);
        EXPECT_EQ(height(standing), 1.0f);
        pins.ResetPins({});
        game.World.Step(1.0f);
        EXPECT_EQ(height(fallen), 1.0f) << "swept for " << seconds << " s";
    }
}

TEST(PinHolder, TossesAStandingPinUpward)
{
    GameLane game;
    PinHolder& pins = game.Lane->Pins();
    for (const int32_t only : {0, 4}) {
        pins.ResetPins({only});
        ASSERT_EQ(pins.TryTossPins(0.7f), only);
        game.Lane->Step();
        EXPECT_GT(pins.GetPins()[static_cast<size_t>(only)]->Owner()->Position().y, 0.001f);
    }
    pins.ResetPins(EMPTY);
    EXPECT_EQ(pins.TryTossPins(1.0f), -1);
}

TEST(Throw, IsTheSameToTheBitAtAnyFrameRate)
{
    const auto restAt = [](int framesASecond) {
        GameLane game;
        TrackFriction& friction = *game.World.FindBehaviour<TrackFriction>();
        friction.TrackedObject = game.Lane->TheBall().Owner();
        friction.IsTracked = true;
        game.Lane->SetUp();
        game.Lane->Throw({.Velocity = {0.02f, 0.0f, 9.0f}, .AngularVelocity = {10.0f, 0.0f, -20.0f}}, 1.0f);
        for (int frame = 0; frame < 8 * framesASecond; ++frame)
            game.World.Step(1.0f / static_cast<float>(framesASecond));
        std::vector<uint32_t> places;
        for (const auto& pin : game.Lane->Pins().GetPins())
            for (const float part : {pin->Owner()->Position().x, pin->Owner()->Position().z, pin->Owner()->Up().y})
                places.push_back(std::bit_cast<uint32_t>(part));
        return places;
    };
    const auto expected = restAt(60);
    EXPECT_EQ(restAt(30), expected);
    EXPECT_EQ(restAt(144), expected);
}

TEST(Throw, EverythingRestsSoonAndNothingLeavesThePit)
{
    GameLane game;
    for (const float side : {-0.5f, -0.2f, -0.07f, 0.0f, 0.06f, 0.25f, 0.48f}) {
        SCOPED_TRACE(side);
        EXPECT_LT(game.Throw(STRAIGHT, side), 8.0f);
        for (int step = 0; step < 400; ++step)
            game.Lane->Step();
        for (const auto& pin : game.Lane->Pins().GetPins())
            EXPECT_GT(pin->Owner()->Position().y, -1.1f);
        EXPECT_GT(game.Lane->TheBall().Owner()->Position().y, -1.1f);
    }
}

TEST(Throw, NoPinFallsForEverHoweverHardTheBallHits)
{
    GameLane game;
    game.Lane->TheBall().SetMass(8.6f);
    game.Lane->Pins().SetMass(1.0f);
    for (float side = -0.3f; side < 0.31f; side += 0.04f) {
        game.Throw({.Velocity = {0.0f, 0.0f, 12.4f}, .AngularVelocity = {}}, side, /*power=*/1.2f);
        for (int step = 0; step < 400; ++step)
            game.Lane->Step();
        for (const auto& pin : game.Lane->Pins().GetPins())
            EXPECT_GT(pin->Owner()->Position().y, -1.1f) << side;
    }
}

TEST(Throw, NothingFallsAnyMoreOnceThePinsHaveSettled)
{
    GameLane game;
    PinHolder& pins = game.Lane->Pins();
    int creeping = 0; // The steps that nobody has to wait for.
    for (float side = -0.4f; side < 0.41f; side += 0.04f) {
        SCOPED_TRACE(side);
        game.Lane->SetUp();
        game.Lane->Throw(STRAIGHT, /*power=*/1.0f, side);
        while (pins.PinsUpCount() == 10 || !pins.HasSettled())
            game.Lane->Step();
        const std::vector<int32_t> standing = pins.GetPinsUpIndices().Items();
        for (int step = 0; step < 700; ++step) {
            creeping += !standing.empty() && !pins.IsAllPinStops();
            game.Lane->Step();
        }
        EXPECT_EQ(pins.GetPinsUpIndices().Items(), standing);
    }
    EXPECT_GT(creeping, 0);
}

TEST(Throw, SpinCurvesToItsSide)
{
    const auto stats = SpinStats();
    GameLane game;
    const auto sideAtPins = [&](int32_t spin) {
        game.Lane->SetUp(EMPTY);
        game.Lane->Throw(CalculateLaunch(Vector3::FORWARD, 9.0f, 0.0f, spin, stats), 1.0f);
        while (game.Lane->TheBall().Owner()->Position().z < 18.0f)
            game.Lane->Step();
        return game.Lane->TheBall().Owner()->Position().x;
    };
    const float half = sideAtPins(50);
    EXPECT_NEAR(sideAtPins(0), 0.0f, 0.001f);
    EXPECT_GT(half, 0.05f);
    EXPECT_GT(sideAtPins(100), half * 1.3f);
    EXPECT_LT(sideAtPins(-50), -0.05f);
}

TEST(Throw, ABallInTheGutterStaysThereWhateverItsSpin)
{
    const auto stats = SpinStats();
    GameLane game;
    for (const float speed : {6.0f, 9.0f, 12.0f})
        for (const int32_t spin : {-100, -40, 0, 40, 100})
            for (const float side : {-0.45f, 0.45f}) {
                SCOPED_TRACE(testing::Message() << speed << " m/s, spin " << spin << ", from " << side);
                game.Lane->SetUp();
                const Vector3 outward{side * 0.4f, 0.0f, 1.0f};
                game.Lane->Throw(CalculateLaunch(outward, speed, 0.0f, spin, stats), 1.0f, side);
                float highest = -1.0f;
                for (int step = 0; step < 700; ++step) {
                    game.Lane->Step();
                    const Vector3 ball = game.Lane->TheBall().Owner()->Position();
                    if (ball.z > 3.0f && ball.z < 19.0f)
                        highest = std::max(highest, ball.y);
                }
                EXPECT_LT(highest, 0.04f);
                EXPECT_GT(game.Lane->TheBall().Owner()->Position().z, 19.0f);
                EXPECT_EQ(game.Lane->Pins().PinsUpCount(), 10);
            }
}

TEST(Throw, OftenStrikesStraightFromWhereTheBallLies)
{
    GameLane game;
    PinHolder& pins = game.Lane->Pins();
    pins.Scatter = PinHolder::USUAL_SCATTER;
    int throws = 0;
    int strikes = 0;
    for (const auto& layout : ServerConfig("PinLayoutConfig").at("Layouts")) {
        pins.SetPinLayoutPositions(PinLayoutHelper::GetPinLayoutPositions(layout.at("Pattern").get<std::string>()));
        for (const float speed : {8.1f, 8.4f, 8.8f, 9.4f})
            for (float power = 0.8f; power < 1.21f; power += 0.1f, ++throws) {
                game.Throw({.Velocity = {0.0f, 0.0f, speed}, .AngularVelocity = {}},
                           Shared::Messages::Constants::THROW_START_ASIDE, power);
                strikes += pins.PinsUpCount() == 0;
            }
    }
    EXPECT_GT(strikes * 5, throws);
    EXPECT_LT(strikes * 3, throws * 2) << "a better place is still worth looking for";
}

TEST(Throw, PinsFlyAlikeWhereverInAStepTheBallHits)
{
    GameLane game;
    const auto flight = [&](float ahead) {
        game.Lane->SetUp();
        game.Lane->Throw({.Velocity = {0.0f, 0.0f, 8.0f}, .AngularVelocity = {}}, 1.0f, 0.08f);
        Engine::SceneObject& ball = *game.Lane->TheBall().Owner();
        ball.SetPosition(ball.Position() + Vector3::FORWARD * ahead);
        const auto& struckByHeadPin = *game.Lane->Pins().GetPins()[1]->Owner()->FindBehaviour<Engine::RigidBody>();
        while (struckByHeadPin.Velocity().Length() < 1.0f)
            game.Lane->Step();
        return struckByHeadPin.Velocity();
    };
    const Vector3 usual = flight(0.0f);
    for (float ahead = 0.005f; ahead < 0.06f; ahead += 0.005f)
        EXPECT_LT((flight(ahead) - usual).Length(), 0.05f * usual.Length()) << ahead;
}

TEST(Throw, BendsWithTheSpinOfAnyBall)
{
    const auto stats = SpinStats();
    GameLane game;
    for (const auto& [spin, least, most] : {std::tuple{10, 0.05f, 0.1f}, {40, 0.2f, 0.35f}, {100, 0.55f, 0.75f}}) {
        game.Lane->SetUp(EMPTY);
        game.Lane->Throw(CalculateLaunch(Vector3::FORWARD, 8.1f, 0.0f, spin, stats), 1.0f, -0.4f);
        while (game.Lane->TheBall().Owner()->Position().z < Game::Constants::TRACK_LENGTH)
            game.Lane->Step();
        const float bend = game.Lane->TheBall().Owner()->Position().x + 0.4f;
        EXPECT_GT(bend, least) << spin;
        EXPECT_LT(bend, most) << spin;
    }
}

TEST(Throw, KnocksDownTheSamePinsOnTheServersLane)
{
    GameLane game;
    for (const float speed : {7.5f, 8.3f, 9.0f})
        for (const float target : {-0.2f, -0.07f, 0.0f, 0.05f, 0.09f, 0.3f}) {
            SCOPED_TRACE(testing::Message() << speed << " m/s at " << target);
            const auto replay =
                LocalServer::Alley::Record("", {0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, {.Speed = speed, .Target = target});
            game.Lane->SetUp();
            constexpr float START = Shared::Messages::Constants::THROW_START_ASIDE;
            const Vector3 velocity{(target - START) / Game::Constants::TRACK_LENGTH * speed, 0.0f, speed};
            game.Lane->Throw({.Velocity = velocity, .AngularVelocity = {}}, 1.0f, START);
            for (int step = 0; step < 933; ++step)
                game.Lane->Step();
            EXPECT_EQ(game.Lane->Pins().GetPinsUpIndices().Items(),
                      Shared::Messages::Replays::GetEndPinsUpIndices(*replay).Items());
        }
}

TEST(Throw, HitsAsHardWhenItsRecordingIsWatched)
{
    GameLane game;
    Ball& ball = game.Lane->TheBall();
    const auto& pins = game.Lane->Pins().GetPins();
    List<Replayer::ReplayObject> recorded = EMPTY;
    for (size_t i = 0; i < pins.size(); ++i)
        recorded.push_back(pins[i]->ToReplayObject(static_cast<Replayer::ReplayObjectType>(i)));
    const auto objects = std::make_shared<Replayer::ReplayObjectProvider>();
    objects->SetupReplayRecorder(ball.ToReplayObject(Replayer::ReplayObjectType::Ball), recorded);

    std::vector<float> hits; // metres a second
    ball.OnCollisionWithPin.Add([&](const Contact& contact) { hits.push_back(contact.RelativeVelocity.Length()); });
    const auto run = [&](auto& film) {
        hits.clear();
        for (int step = 0; step < 400; ++step) {
            film.Update(Clock::FIXED_STEP_SECONDS);
            game.Lane->Step();
        }
        return hits;
    };
    // The speeds bring the ball to the first pin at other moments between two steps.
    for (float speed = 8.0f; speed < 10.0f; speed += 0.17f) {
        SCOPED_TRACE(speed);
        game.Lane->SetUp();
        Replayer::ReplayRecorder recorder("thrower", objects);
        recorder.Record();
        recorder.Throw();
        game.Lane->Throw({.Velocity = {0.0f, 0.0f, speed}, .AngularVelocity = {}}, /*power=*/1.0f);
        const auto thrown = run(recorder);

        game.Lane->SetUp();
        game.Lane->Pins().FreezePins();
        Replayer::ReplayPlayer player(objects);
        player.SetReplay(recorder.GetReplayData());
        player.Play();
        const auto watched = run(player);
        ASSERT_FALSE(watched.empty());
        EXPECT_NEAR(watched[0], thrown[0], 0.1f);
    }
}

TEST(Ball, EasesFromTheArmsSpeedInFourSteps)
{
    GameLane game;
    const auto wayOfSteps = [&](float armSpeed) {
        game.Lane->SetUp(EMPTY);
        game.Lane->TheBall().SetAnimatedThrowSpeed(armSpeed);
        game.Lane->Throw(STRAIGHT, 1.0f);
        std::vector<float> ways;
        for (int step = 0; step < 7; ++step) {
            const float before = game.Lane->TheBall().Owner()->Position().z;
            game.World.Step(Clock::FIXED_STEP_SECONDS);
            ways.push_back(game.Lane->TheBall().Owner()->Position().z - before);
        }
        return ways;
    };
    const auto plain = wayOfSteps(5.0f);
    const auto eased = wayOfSteps(18.0f);
    int longer = 0;
    for (size_t i = 0; i < plain.size(); ++i)
        longer += eased[i] > plain[i] + 1e-4f;
    EXPECT_EQ(longer, 4);
    EXPECT_EQ(game.Lane->TheBall().ThrowForce(), STRAIGHT.Velocity);
}

TEST(Ball, StartingToRollInEndsTheRollOut)
{
    GameLane game;
    Ball& ball = game.Lane->TheBall();
    std::vector<bool> ended;
    ball.OnRollAnimationEnded.Add([&](bool wasOut) { ended.push_back(wasOut); });
    ball.RollOut();
    for (int frame = 0; frame < 10; ++frame)
        game.World.Step(0.016f);
    EXPECT_TRUE(ended.empty());
    ball.RollIn();
    EXPECT_EQ(ended, std::vector{true});
    for (int frame = 0; frame < 40; ++frame)
        game.World.Step(0.016f);
    EXPECT_EQ(ended, (std::vector{true, false}));
}

TEST(Effects, PlayAtTheBallAndOnlyAtPinsThatThereAre)
{
    GameLane game;
    auto& effects = *Instantiate(*game.World.Content().LoadTemplate("Match/Effects")).FindBehaviour<IngameFXManager>();
    const auto seen = [&] {
        std::vector<std::string> names;
        for (const SceneObject* effect : effects.Owner()->Children())
            if (effect->IsActive())
                names.push_back(effect->Name);
        return names;
    };
    effects.StartBallTrailFX(); // The trail has no ball to follow yet.
    EXPECT_EQ(seen(), std::vector<std::string>());
    effects.SetTrackedBall(game.Lane->TheBall());
    effects.SetPinHolder(game.Lane->Pins());
    effects.PlayPinTossed(-1);
    effects.PlayPinTossed(10);
    EXPECT_EQ(seen(), std::vector<std::string>());
    effects.PlayPinTossed(9);
    EXPECT_EQ(seen(), std::vector<std::string>{"ObjLuckyPinTossedFX"});

    game.Lane->TheBall().Owner()->SetPosition({0.1f, 0.125f, 12.0f});
    effects.StartBallTrailFX();
    effects.PlayBallHitPinFX();
    game.World.Step(0.05f);
    EXPECT_EQ(effects.Owner()->FindChild("ObjBallHitPinFX")->Position(), Vector3(0.1f, 0.125f, 12.0f));
    EXPECT_GT(effects.Owner()->FindChild("ObjBallHitPinFX")->FindBehaviour<ParticleSystem>()->ParticleCount(), 0);
    EXPECT_GT(effects.Owner()->FindChild("ObjBallTrailFX/PsSparks")->FindBehaviour<ParticleSystem>()->ParticleCount(),
              0);
}

TEST(TowerPins, TakeTheirTraitsAndGiveThemBack)
{
    GameLane game;
    PinHolder& pins = game.Lane->Pins();
    pins.ResetPins({0, 2, 3});
    PinBehaviourModule module(pins);
    std::vector<std::pair<int, bool>> flashes;
    module.OnPinFlashStateChanged.Add([&](int pin, bool isSolid) { flashes.emplace_back(pin, isSolid); });
    const float mass = pins.GetPins()[2]->Mass();
    const float center = pins.GetPins()[2]->CenterOfMass().y;
    module.Prepare({PinType::StandartPin, PinType::BigPin, PinType::SmallPin, PinType::StandartFlashPin});
    EXPECT_FLOAT_EQ(pins.GetPins()[2]->Owner()->LocalScale().x, 0.775f);
    EXPECT_FLOAT_EQ(pins.GetPins()[2]->Mass(), mass * 0.4f);
    EXPECT_NEAR(pins.GetPins()[2]->CenterOfMass().y, center * 0.775f, 1e-5f);

    pins.ApplyMassMultiplier(2.0f);
    EXPECT_FLOAT_EQ(pins.GetPins()[2]->Mass(), pins.GetPins()[0]->Mass() * 0.4f) << "also in a strong throw";
    pins.ApplyMassMultiplier(1.0f);

    module.OnStartThrow();
    const auto run = [&](float seconds) {
        for (float time = 0.0f; time < seconds; time += 0.016f)
            game.World.Step(0.016f);
    };
    run(3.3f);
    ASSERT_FALSE(flashes.empty());
    EXPECT_EQ(flashes.back(), std::pair(3, false));
    run(3.1f);
    EXPECT_EQ(flashes.back(), std::pair(3, true));
    module.OnEndThrow();
    const size_t told = flashes.size();
    run(4.0f);
    module.Reset();
    EXPECT_EQ(flashes.size(), told);
    EXPECT_FLOAT_EQ(pins.GetPins()[2]->Owner()->LocalScale().x, 1.0f);
    EXPECT_FLOAT_EQ(pins.GetPins()[2]->Mass(), mass);
}

TEST(Tuning, IsTheSameBeforeAndAfterSignIn)
{
    const auto own = LocalServer::Json::parse(*ReadFile("content/Assets/AssetBundles/Data/GameParameters.asset"));
    const LocalServer::Json& server = ServerConfig("GameParametersConfig");
    int compared = 0;
    for (auto value = server.begin(); value != server.end(); ++value) {
        if (!own.contains(value.key()))
            continue;
        EXPECT_EQ(*value, own[value.key()]) << value.key();
        ++compared;
    }
    EXPECT_EQ(compared, 17);
}
