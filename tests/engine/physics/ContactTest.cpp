/*
 * Checks what contact listeners and scene queries report, and how a physics scene of its own is
 * stepped. Listener stores each call, and the tests compare the stored lists with what must have
 * happened on a bowling lane or at a wheel with pegs. Contacts are told to both sides, triggers
 * tell of entering and leaving, and each meeting should be told once however many steps or
 * colliders it involves. The later tests send rays and spheres through chosen layers and run a
 * second scene by hand beside the shared one.
 */
#include "engine/physics/Contact.h"

#include <gtest/gtest.h>

#include "engine/base/Clock.h"
#include "engine/scene/Layers.h"
#include "tests/engine/physics/Lane.h"

using namespace Engine;

namespace {

/// Writes down the contacts that it is told of.
class Listener final : public Behaviour, public IContactListener {
public:
    // Kept as copies in the order of the calls, so a test can look at them after the step that
    // made them.
    std::vector<Contact> Contacts;
    // A name with "+" for entering and "-" for leaving, in one list so that the order can be
    // checked too.
    std::vector<std::string> Passages;

    void OnContact(const Contact& contact) override { Contacts.push_back(contact); }
    void OnTriggerEntered(Collider& other) override { Passages.push_back("+" + other.Owner()->Name); }
    void OnTriggerLeft(Collider& other) override { Passages.push_back("-" + other.Owner()->Name); }

    // Compares addresses and not names, because all pins are called "Pin".
    int CountOf(const SceneObject& object) const
    {
        return static_cast<int>(std::ranges::count(Contacts, &object, &Contact::Object));
    }
};

} // namespace

TEST(Contact, IsToldOnceForEachBodyWithTheSpeedBefore)
{
    Lane lane;
    auto& listener = lane.Ball->Owner()->AddBehaviour<Listener>();
    auto& struck = lane.Pins[0]->Owner()->AddBehaviour<Listener>();
    SceneObject& floor = *lane.World.FindObject("Lane");
    lane.Throw({0.0f, 0.15f, 15.0f}, {0.0f, 0.0f, 9.0f});
    lane.Run(Lane::STEP);
    // The ball starts with its underside 0.15 - 0.1085, about 0.04 m, above the lane and needs
    // some 0.09 s to land.
    EXPECT_EQ(listener.CountOf(floor), 0) << "still in the air";
    while (lane.Ball->Position().z < Lane::PIN_DECK - 0.3f)
        lane.Run(Lane::STEP);
    // The ball has been rolling for many steps by now, but only its landing may count.
    EXPECT_EQ(listener.CountOf(floor), 1);
    EXPECT_EQ(listener.Contacts[0].Body, nullptr);

    lane.Run(0.04f);
    // A pin has three colliders, and they must still give one contact for the body.
    ASSERT_EQ(listener.CountOf(*lane.Pins[0]->Owner()), 1);
    const Contact& contact = *std::ranges::find(listener.Contacts, lane.Pins[0], &Contact::Body);
    // The speed is the one before the impact, so it must be near the thrown 9 m/s and not what is
    // left after the hit.
    EXPECT_NEAR(contact.RelativeVelocity.z, 9.0f, 1.0f);
    EXPECT_LT(contact.Points[0].Normal.z, -0.9f) << "out of the pin, against the ball's way";
    // The ball meets the widest part of the pin, whose sphere has a radius of 0.0605 m, so the
    // point lies that far in front of the pin's axis.
    EXPECT_NEAR(contact.Points[0].Point.z, Lane::PIN_DECK - 0.0605f, 0.01f);
    EXPECT_EQ(contact.Points[0].Own->AttachedBody(), lane.Ball);

    const Contact& seenFromPin = *std::ranges::find(struck.Contacts, lane.Ball, &Contact::Body);
    EXPECT_EQ(seenFromPin.RelativeVelocity, -contact.RelativeVelocity);
    EXPECT_EQ(seenFromPin.Points[0].Normal, -contact.Points[0].Normal);
}

// The ball is thrown with no velocity and moved by MoveTo alone. The speed in the contact must
// therefore come from the distance between the places: 0.06 m in 0.0075 s is 8 m/s.
TEST(Contact, ComesAlsoWhenOneIsFrozenAndTheOtherCarried)
{
    Lane lane;
    for (RigidBody* pin : lane.Pins)
        pin->SetKinematic(true);
    auto& listener = lane.Ball->Owner()->AddBehaviour<Listener>();
    // The ball moves as in a recorded throw, with a place for each step, at 8 m/s.
    lane.Throw({0.0f, Lane::BALL_RADIUS, 17.0f}, {});
    for (int step = 0; step < 40; ++step) {
        lane.Ball->MoveTo({0.0f, Lane::BALL_RADIUS, 17.0f + 0.06f * static_cast<float>(step)}, {});
        lane.Run(Lane::STEP);
    }
    ASSERT_EQ(listener.CountOf(*lane.Pins[0]->Owner()), 1);
    EXPECT_NEAR(std::ranges::find(listener.Contacts, lane.Pins[0], &Contact::Body)->RelativeVelocity.z, 8.0f, 0.5f);
    EXPECT_EQ(listener.CountOf(*lane.World.FindObject("Lane")), 1);
    EXPECT_EQ(lane.FallenPins(), 0);
}

TEST(Contact, TriggersTellWhoPassesAndStopNobody)
{
    Lane lane;
    SceneObject& gate = lane.AddGround("Gate", {0.0f, 0.3f, 12.0f}, {1.0f, 1.0f, 0.3f});
    // The gate also reaches into the lane below it, but only the ball may appear in its list.
    gate.FindBehaviour<Collider>()->SetTrigger(true);
    auto& atGate = gate.AddBehaviour<Listener>();
    auto& atBall = lane.Ball->Owner()->AddBehaviour<Listener>();
    for (Collider* collider : lane.Pins[0]->Owner()->AllOnDescendants<Collider>())
        collider->SetTrigger(true);
    // With triggers only, nothing would hold the pin up, so it is made kinematic to stay in place.
    lane.Pins[0]->SetKinematic(true);

    lane.Throw({0.0f, 0.11f, 10.0f}, {0.0f, 0.0f, 10.0f});
    // The ball touches the gate after about 0.17 s and is clear of it after about 0.23 s, so both
    // passages fall within this time.
    lane.Run(0.3f);
    EXPECT_EQ(atGate.Passages, (std::vector<std::string>{"+Ball", "-Ball"}));
    EXPECT_EQ(atBall.Passages, (std::vector<std::string>{"+Gate", "-Gate"}));
    EXPECT_TRUE(atGate.Contacts.empty());
    EXPECT_GT(lane.Ball->Velocity().z, 9.0f);

    // A ghost pin lets the ball through to the one behind it.
    lane.Run(0.7f);
    EXPECT_TRUE(Lane::Stands(*lane.Pins[0]));
    // Pin 4 stands in the middle of the third row, straight behind pin 0.
    EXPECT_FALSE(Lane::Stands(*lane.Pins[4]));
    EXPECT_EQ(atBall.CountOf(*lane.Pins[0]->Owner()), 0);
}

// Ten pegs sit 36 degrees apart on a circle of radius 400, and the pin's tip lies on the same
// circle. Peg and tip overlap within about 2.9 degrees to each side, so a step of 1.5 degrees
// meets every peg and one of 13.5 degrees can jump over some.
TEST(Contact, PegsOfATurningWheelTickAtAPinOnceEach)
{
    World world;
    SceneObject& wheel = world.Create("Wheel");
    for (int i = 0; i < 10; ++i) {
        SceneObject& segment = world.Create("Segment", &wheel);
        segment.SetLocalRotation(Quaternion::FromEuler({0.0f, 0.0f, 36.0f * static_cast<float>(i)}));
        world.Create<SphereCollider>("Peg", &segment).SetRadius(10.0f);
        segment.Children()[0]->SetLocalPosition({0.0f, 400.0f, 0.0f});
    }
    auto& pin = world.Create<RigidBody>("Pin");
    pin.SetKinematic(true);
    // 400 * sin 30 is 200 and 400 * cos 30 is 346.4, which puts the tip on the pegs' circle.
    pin.Owner()->SetPosition({-200.0f, 346.4f, 0.0f}); // The pin leans 30 degrees from the top.
    auto& tip = pin.Owner()->AddBehaviour<SphereCollider>();
    tip.SetRadius(10.0f);
    tip.SetTrigger(true);
    auto& listener = pin.Owner()->AddBehaviour<Listener>();

    const auto ticksOfATurn = [&](float degreesAStep) {
        listener.Passages.clear();
        for (float angle = 0.0f; angle < 360.0f; angle += degreesAStep) {
            wheel.SetRotation(Quaternion::FromEuler({0.0f, 0.0f, -angle}));
            PhysicsScene::Shared().Step(Clock::FIXED_STEP_SECONDS);
        }
        // Counts only the entering, so a peg that stays on the tip for several steps is one tick.
        return std::ranges::count(listener.Passages, "+Peg");
    };
    EXPECT_EQ(ticksOfATurn(1.5f), 10);
    const auto fast = ticksOfATurn(13.5f);
    EXPECT_GT(fast, 0) << "some jump over it";
    EXPECT_LE(fast, 10);
}

// Destroys each struck body from inside the call, so the rest of the step has to cope with objects
// that are gone. The lane has no body and is spared.
TEST(Contact, ListenersMayDestroyWhatTheyAreToldOf)
{
    class Destroyer final : public Behaviour, public IContactListener {
        void OnContact(const Contact& contact) override
        {
            if (contact.Body)
                contact.Object->DestroyNow();
        }
    };
    Lane lane;
    lane.Ball->Owner()->AddBehaviour<Destroyer>();
    lane.Throw({0.0f, 0.11f, 17.0f}, {0.0f, 0.0f, 10.0f});
    lane.Run(0.5f);
    EXPECT_GT(lane.Ball->Position().z, 19.0f);
    // A length is never negative, so with 1 added even a ball at rest passes and only NaN fails.
    EXPECT_GT(lane.Ball->Velocity().Length() + 1.0f, 0.0f);
}

TEST(Physics, RaysAndSpheresFindTheNearestOnTheirLayers)
{
    Lane lane;
    // The layer is set to touch no other, so the finger's sphere can be found by rays but can't
    // carry the ball. If it did, the ball would rest at 0.3.
    const int touchLayer = LayerNumber("BallTouch");
    for (int layer = 0; layer < 32; ++layer)
        PhysicsScene::Shared().Layers().Set(touchLayer, layer, false);
    // This is a larger sphere around the ball, for fingers only.
    auto& finger = lane.World.Create<SphereCollider>("Finger", lane.Ball->Owner());
    finger.SetRadius(0.3f);
    finger.Owner()->Layer = touchLayer;
    lane.Ball->Owner()->SetPosition({0.0f, Lane::BALL_RADIUS, 5.0f});
    lane.Run(1.0f);
    EXPECT_NEAR(lane.Ball->Position().y, Lane::BALL_RADIUS, 0.001f) << "the finger's sphere holds nothing up";

    PhysicsScene& physics = PhysicsScene::Shared();
    const Ray ray{{0.0f, 0.1f, 2.0f}, Vector3::FORWARD};
    const auto touched = physics.Raycast(ray, 10.0f, LayerMask(touchLayer));
    ASSERT_TRUE(touched);
    EXPECT_EQ(touched->Collider, &finger);
    // The sphere's near side is at 5 - 0.3 = 4.7, and the ray starts at 2. A ray of length 2
    // therefore ends before it.
    EXPECT_NEAR(touched->Distance, 2.7f, 0.001f);
    EXPECT_EQ(touched->Normal, Vector3(touched->Normal.x, touched->Normal.y, touched->Normal.z).Normalized());
    EXPECT_LT(touched->Normal.z, -0.99f);
    EXPECT_FALSE(physics.Raycast(ray, 2.0f, LayerMask(touchLayer)));

    const auto solid = physics.Raycast(ray, 10.0f, ~LayerMask(touchLayer));
    ASSERT_TRUE(solid);
    EXPECT_EQ(solid->Collider->AttachedBody(), lane.Ball);
    EXPECT_NEAR(solid->Distance, 3.0f - Lane::BALL_RADIUS, 0.001f);

    // The path runs about 0.22 m from the ball's centre. A thin ray would miss the radius of
    // 0.1085, but with the swept 0.15 the reach is 0.2585. Its underside stays 0.05 m above the
    // lane.
    const auto swept = physics.SphereCast({{0.2f, 0.2f, 2.0f}, Vector3::FORWARD}, 0.15f, 30.0f, ~LayerMask(touchLayer));
    ASSERT_TRUE(swept);
    EXPECT_EQ(swept->Collider->AttachedBody(), lane.Ball);
}

// Loads a second scene with its own physics and shows that frames of the world move only the ball
// in the shared scene. The proxy starts at the same height as the ball, so any wrong step would
// show at once.
TEST(Physics, SceneOfItsOwnIsSteppedByHandOnly)
{
    Clock::Reset();
    Lane lane;
    RigidBody* proxy = nullptr;
    lane.World.DefineScene("PhysicScene", [&](Scene& scene) {
        proxy = &lane.World.Create("Proxy", scene).AddBehaviour<RigidBody>();
        proxy->Owner()->AddBehaviour<SphereCollider>().SetRadius(Lane::BALL_RADIUS);
        proxy->Owner()->SetPosition({0.0f, 0.3f, 0.0f});
    });
    lane.World.LoadScene("PhysicScene", LoadMode::Additive, ScenePhysics::Own);
    lane.Ball->Owner()->SetPosition({0.0f, 0.3f, 0.0f});
    for (int frame = 0; frame < 30; ++frame)
        lane.World.Step(0.02f);
    ASSERT_TRUE(proxy);
    EXPECT_NEAR(lane.Ball->Position().y, Lane::BALL_RADIUS, 0.001f) << "the frames move the match";
    EXPECT_EQ(proxy->Position().y, 0.3f);

    PhysicsScene& own = PhysicsScene::Of(*lane.World.FindScene("PhysicScene"));
    own.Step(0.05f);
    own.Step(0.02f);
    // Both steps count in full, so the speed is g times 0.07 s, whatever the length of each step.
    EXPECT_NEAR(proxy->Velocity().y, -9.81f * 0.07f, 0.001f);
    own.Step(1.0f);
    EXPECT_LT(proxy->Position().y, -1.0f) << "the match's lane is not there";
    lane.World.UnloadScene("PhysicScene");
    lane.World.Step(0.02f);
    EXPECT_EQ(lane.World.FindScene("PhysicScene"), nullptr);
}
