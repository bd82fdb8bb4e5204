/*
 * Throws a ball down a simulated bowling lane and judges the physics by what comes of it: pins
 * that stand, fall or sleep, and the path of the ball. Tests build a Lane, start the ball with
 * Throw, and advance time through Run or directly through the shared PhysicsScene. Some accept a
 * range of results, while others compare positions bit for bit to show that equal inputs give
 * equal outcomes. Because the scene is shared, lanes that are to be compared live one after the
 * other.
 */
#include <cmath>
#include <cstring>

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "tests/engine/physics/Lane.h"

using namespace Engine;

TEST(Throw, PinsFallAsleepWithinASecondAndStandForAMinute)
{
    Lane lane;
    lane.Run(1.0f);
    // The first pass looks at the pins after 1 s, the second after 61 s.
    for (int minute = 0; minute < 2; ++minute) {
        for (const RigidBody* pin : lane.Pins) {
            EXPECT_TRUE(pin->IsSleeping());
            EXPECT_TRUE(Lane::Stands(*pin)) << pin->Position().y;
        }
        lane.Run(60.0f);
    }
}

TEST(Throw, PinTiltedLittleRightsItselfAndFallsWhenTiltedMuch)
{
    // The tilts sit on both sides of the 5 degree limit used below, and each gets a lane of its
    // own, so no pin carries motion over from an earlier case.
    for (const float degrees : {1.0f, 3.0f, 4.9f, 12.0f})
        for (const float around : {0.0f, 50.0f, 90.0f, 200.0f}) {
            SCOPED_TRACE(testing::Message() << degrees << " degrees toward " << around);
            Lane lane;
            RigidBody& pin = *lane.Pins[0];
            // The axis is a unit vector without a y part, so the pin leans over instead of turning
            // about its own height.
            pin.Owner()->SetRotation(Quaternion::FromAxis({std::cos(around), 0.0f, std::sin(around)}, degrees));
            lane.Run(4.0f);
            EXPECT_EQ(Lane::Stands(pin), degrees < 5.0f);
            EXPECT_TRUE(pin.IsSleeping());
        }
}

TEST(Throw, FastBallPassesThroughNeitherPinNorWall)
{
    // The wall is only 0.01 m thick, and at 60 m/s the ball crosses that in 1/6000 s. The late
    // offsets shift where the steps fall relative to the wall, so that a lucky hit at one distance
    // cannot hide a miss at another.
    for (const float speed : {6.0f, 12.0f, 25.0f, 60.0f})
        for (const float late : {0.0f, 0.02f, 0.04f, 0.06f}) {
            SCOPED_TRACE(testing::Message() << speed << " m/s from " << late);
            Lane lane;
            lane.AddGround("Thin", {0.0f, 0.5f, 12.0f}, {2.0f, 1.0f, 0.01f});
            lane.Throw({0.0f, 0.11f, 10.0f + late}, {0.0f, 0.0f, speed});
            lane.Run(1.0f);
            EXPECT_LT(lane.Ball->Position().z, 12.0f);

            // This throw starts beyond the wall at 12 m, so only the pins are in its way.
            lane.Throw({0.0f, 0.11f, 17.0f + late}, {0.0f, 0.0f, speed});
            while (lane.Ball->Position().z < Lane::PIN_DECK + 0.05f)
                lane.Run(Lane::STEP);
            // The front pin must have taken up a good part of the speed: at 60 m/s, more than 24
            // m/s.
            EXPECT_GT(lane.Pins[0]->Velocity().Length(), speed * 0.4f);
        }
}

namespace {

/// Gives how far aside a spinning ball is at 17 m.
float SideAtEnd(float step, float spin, float speed)
{
    Lane lane;
    lane.Run(0.6f);
    // With both frictions at 0.1 the curve does not depend on the lane's default surface.
    lane.LaneSurface->StaticFriction = lane.LaneSurface->DynamicFriction = 0.1f;
    lane.Throw({0.0f, Lane::BALL_RADIUS + 0.01f, 0.0f}, {0.0f, 0.0f, speed}, {0.0f, 0.0f, spin});
    Vector3 before;
    while (lane.Ball->Position().z < 17.0f) {
        before = lane.Ball->Position();
        // Stepping the scene directly lets the caller choose the step length.
        PhysicsScene::Shared().Step(step);
    }
    const Vector3 after = lane.Ball->Position();
    // The last step overshoots 17 m by a distance that depends on the step, so x is interpolated
    // back to exactly 17 m. With z going from 16.8 to 17.2 the weight is 0.5, halfway between both
    // x values.
    return Lerp(before.x, after.x, (17.0f - before.z) / (after.z - before.z));
}

} // namespace

TEST(Throw, SpinCurvesTheBallAlikeInShortAndLongSteps)
{
    // 300 turns times 2 pi, divided by 60 seconds, is about 31.4 radians a second.
    constexpr float RADIANS_OF_300_TURNS_A_MINUTE = 31.4f;
    for (const float speed : {5.0f, 7.5f, 10.0f}) {
        const float side = SideAtEnd(Lane::STEP, RADIANS_OF_300_TURNS_A_MINUTE, speed);
        EXPECT_LT(side, -0.2f);
        // Opposite spin must give the mirrored curve, within 2 cm.
        EXPECT_NEAR(SideAtEnd(Lane::STEP, -RADIANS_OF_300_TURNS_A_MINUTE, speed), -side, 0.02f);
        for (const float step : {0.035f, 0.05f, 0.07f})
            EXPECT_NEAR(SideAtEnd(step, RADIANS_OF_300_TURNS_A_MINUTE, speed), side, 0.02f) << speed << ' ' << step;
    }
}

TEST(Throw, PinsFallAsAPlayerWouldExpect)
{
    // The bounds apply to the average over all throws of one aim, because a single throw may vary
    // widely.
    struct Aim {
        const char* Name;
        float Side;
        float LeastOnAverage;
        float MostOnAverage;
    };
    for (const Aim& aim : {Aim{"head on", 0.0f, 5.0f, 9.0f}, Aim{"pocket", 0.07f, 7.5f, 10.0f},
                           Aim{"corner pin only", 0.5f, 1.0f, 4.0f}, Aim{"gutter", 0.75f, 0.0f, 0.0f}}) {
        int fallen = 0;
        int throws = 0;
        // Four speeds and five small offsets give 20 throws for each aim, so "head on" passes with
        // 100 to 180 fallen pins in total.
        for (const float speed : {7.0f, 9.0f, 11.0f, 13.0f})
            for (const float aside : {-0.01f, -0.005f, 0.0f, 0.005f, 0.01f}) {
                Lane lane;
                // A spin of speed divided by radius makes the ball roll without slipping from the
                // start.
                lane.Throw({aim.Side + aside, 0.11f, 15.0f}, {0.0f, 0.0f, speed},
                           {speed / Lane::BALL_RADIUS, 0.0f, 0.0f});
                lane.Run(4.0f);
                fallen += lane.FallenPins();
                ++throws;
            }
        const float average = static_cast<float>(fallen) / static_cast<float>(throws);
        EXPECT_GE(average, aim.LeastOnAverage) << aim.Name;
        EXPECT_LE(average, aim.MostOnAverage) << aim.Name;
    }
}

namespace {

/// Gives a fingerprint of every bit of the places of all bodies, after each step of a throw.
uint64_t FingerprintOfThrow(Lane& lane)
{
    uint64_t fingerprint = 14695981039346656037ull;
    // Every value is mixed in by xor and a multiplication that wraps at 64 bits, so the order of
    // bodies and steps counts too.
    const auto add = [&](const RigidBody& body) {
        const Vector3 position = body.Position();
        const Quaternion rotation = body.Rotation();
        for (const float value : {position.x, position.y, position.z, rotation.x, rotation.y, rotation.z, rotation.w}) {
            uint32_t bits;
            // Bits are compared instead of floats, since 0.0 and -0.0 are equal as floats but
            // differ here.
            std::memcpy(&bits, &value, sizeof bits);
            fingerprint = (fingerprint ^ bits) * 1099511628211ull;
        }
    };
    lane.Throw({0.05f, 0.11f, 10.0f}, {0.1f, 0.0f, 11.0f}, {0.0f, 0.0f, 20.0f});
    for (int step = 0; step < 400; ++step) {
        lane.Run(Lane::STEP);
        add(*lane.Ball);
        for (const RigidBody* pin : lane.Pins)
            add(*pin);
    }
    return fingerprint;
}

} // namespace

TEST(Throw, SameInputsGiveTheSameBits)
{
    const auto inNewWorld = [] {
        Lane lane;
        return FingerprintOfThrow(lane);
    };
    const uint64_t first = inNewWorld();
    EXPECT_EQ(inNewWorld(), first);

    // These scenes lived before, and left their memory in disorder.
    std::vector<std::unique_ptr<char[]>> holes;
    {
        // The pins of this lane are freed at the end of the block while the char arrays in holes
        // stay, so the next lane is built in scattered memory. A result that depended on addresses
        // would show up as another fingerprint.
        Lane other;
        for (int i = 0; i < 200; ++i) {
            holes.push_back(std::make_unique<char[]>(static_cast<size_t>(i * 37 % 4000)));
            other.AddPin({static_cast<float>(i % 20), 0.0f, static_cast<float>(-i)});
        }
        other.Run(0.5f);
    }
    EXPECT_EQ(inNewWorld(), first);
}

TEST(Throw, PinsPutBackFallAgainInTheSameWay)
{
    Lane lane;
    const auto throwOnce = [&] {
        lane.Ball->Owner()->SetActive(false);
        lane.Ball->Owner()->SetActive(true);
        for (size_t i = 0; i < lane.Pins.size(); ++i)
            Lane::ResetPin(*lane.Pins[i], Vector3(0.0f, 0.0f, Lane::PIN_DECK) + Lane::PIN_SPOTS[i]);
        return FingerprintOfThrow(lane);
    };
    // The reference throw also follows a reset, so all three begin from the same state.
    const uint64_t first = throwOnce();
    // If hardly any pin fell, putting them back would prove little.
    EXPECT_GT(lane.FallenPins(), 3);
    EXPECT_EQ(throwOnce(), first);
    EXPECT_EQ(throwOnce(), first);
}

namespace {

// The ball comes first and the pins follow in their order, so two lists can be compared entry by
// entry.
std::vector<Vector3> Places(const Lane& lane)
{
    std::vector<Vector3> places{lane.Ball->Position()};
    for (const RigidBody* pin : lane.Pins)
        places.push_back(pin->Position());
    return places;
}

} // namespace

TEST(Throw, IsSeenToMoveEvenlyAtAnyFrameRateAndTakesTheSameWay)
{
    constexpr Vector3 VELOCITY{0.1f, 0.0f, 8.0f};
    for (const int framesASecond : {30, 60, 144}) {
        SCOPED_TRACE(framesASecond);
        int steps = 0;
        std::vector<Vector3> ends;
        {
            Clock::Reset();
            Lane lane;
            lane.Throw({0.0f, 0.125f, 0.0f}, VELOCITY);
            std::vector<float> seen;
            lane.World.At(FramePhase::Draw).Add([&] { seen.push_back(lane.Ball->Position().z); });
            // The count lets the second lane be advanced by exactly as many steps.
            lane.World.At(FramePhase::PhysicsStep).Add([&] { ++steps; });
            // Bodies look for their objects whenever somebody asks what lies in a ray's way.
            lane.World.At(FramePhase::Pointer).Add([] {
                PhysicsScene::Shared().Raycast({{0.0f, 5.0f, 9.0f}, -Vector3::UP}, 10.0f);
            });
            for (int frame = 0; frame < 4 * framesASecond; ++frame)
                lane.World.Step(1.0f / static_cast<float>(framesASecond));
            // At 60 frames a second the ball covers 8 / 60 = 0.133 m a frame, so neighbouring
            // frames may differ by 0.004 m.
            const float way = VELOCITY.z / static_cast<float>(framesASecond);
            // The first frames are left out, and the check ends at 17 m, before the pins disturb
            // the ball.
            for (size_t frame = 4; seen[frame] < 17.0f; ++frame)
                EXPECT_NEAR(seen[frame] - seen[frame - 1], seen[frame - 1] - seen[frame - 2], way * 0.03f) << frame;
            EXPECT_GT(lane.FallenPins(), 2);
            // The places are copied out because the lane ends with this block, before the next one
            // uses the shared scene.
            ends = Places(lane);
        }
        Lane stepped;
        stepped.Throw({0.0f, 0.125f, 0.0f}, VELOCITY);
        for (int step = 0; step < steps; ++step)
            PhysicsScene::Shared().Step(Lane::STEP);
        // The comparison is exact: neither the frame rate nor the raycasts may change the path.
        EXPECT_EQ(Places(stepped), ends);
    }
}
