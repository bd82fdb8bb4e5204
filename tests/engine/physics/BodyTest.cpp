/*
 * Checks what a rigid body does under pushes, drag, friction, bounces, sleep, hand-set motion and
 * changes to the object it sits on. Yard supplies the world, the floor and the cubes. A test sets
 * up its bodies, advances time in fixed steps and compares the result with a value worked out from
 * simple mechanics. Yard::Run steps the shared physics scene directly, while the last test goes
 * through World::Step and mixes the steps with random edits of the scene. Setters that should act
 * at once are checked before any step is run.
 */
#include "engine/physics/RigidBody.h"

#include <gtest/gtest.h>

#include "engine/base/Random.h"
#include "engine/physics/RegisterPhysics.h"
#include "engine/scene/ObjectFile.h"
#include "tests/engine/physics/Lane.h"

using namespace Engine;

namespace {

/// A small world: a floor at height 0 and cubes of 0.2 m and 1 kg.
struct Yard {
    Engine::World World;
    // Shared with the floor's collider, so a test that changes these values changes the floor
    // under bodies that already lie on it.
    std::shared_ptr<PhysicsMaterial> Floor = Lane::Surface(0.5f, 0.0f);

    Yard()
    {
        auto& floor = World.Create<BoxCollider>("Floor");
        floor.SetSize({50.0f, 1.0f, 50.0f});
        floor.SetMaterial(Floor);
        // The box is 1 m high and is placed by its centre, so -0.5 brings its upper face to height
        // 0. A cube at rest therefore has its centre at 0.1.
        floor.Owner()->SetPosition({0.0f, -0.5f, 0.0f});
    }
    RigidBody& AddCube(Vector3 position)
    {
        auto& cube = World.Create<RigidBody>("Cube");
        cube.Owner()->AddBehaviour<BoxCollider>().SetSize({0.2f, 0.2f, 0.2f});
        cube.Owner()->SetPosition(position);
        return cube;
    }
    // Runs whole steps until the time is covered, so the time is rounded up: 0.1 s takes 14 steps
    // of 0.0075 s, which is 0.105 s. The tolerances of the tests have to leave room for this.
    void Run(float seconds)
    {
        for (int step = 0; static_cast<float>(step) * Lane::STEP < seconds; ++step)
            PhysicsScene::Shared().Step(Lane::STEP);
    }
};

} // namespace

// Pushes with 1 along x and 1 about y in each mode. Force divides by mass and multiplies by the
// step, Acceleration only multiplies, Impulse only divides, and VelocityChange does neither. For
// Impulse that gives 1 / 2 = 0.5 m/s and 1 / 0.5 = 2 rad/s.
TEST(RigidBody, PushesByTheirMode)
{
    struct Push {
        ForceMode Mode;
        float Velocity;
        float Spin;
    };
    // The cube has 2 kg and 0.5 kg m².
    for (const Push& push : {Push{ForceMode::Force, Lane::STEP / 2.0f, Lane::STEP / 0.5f},
                             Push{ForceMode::Acceleration, Lane::STEP, Lane::STEP},
                             Push{ForceMode::Impulse, 0.5f, 2.0f}, Push{ForceMode::VelocityChange, 1.0f, 1.0f}}) {
        Yard yard;
        RigidBody& cube = yard.AddCube({0.0f, 5.0f, 0.0f});
        cube.SetUseGravity(false);
        // Without this the second step would damp the spin and blur the comparison.
        cube.SetAngularDrag(0.0f);
        cube.SetMass(2.0f);
        cube.SetInertiaTensor({0.5f, 0.5f, 0.5f});
        cube.AddForce({1.0f, 0.0f, 0.0f}, push.Mode);
        cube.AddTorque({0.0f, 1.0f, 0.0f}, push.Mode);
        // The force acts in one step and not in the next.
        yard.Run(2.0f * Lane::STEP);
        EXPECT_NEAR(cube.Velocity().x, push.Velocity, 1e-5f);
        EXPECT_NEAR(cube.AngularVelocity().y, push.Spin, 1e-4f);
    }
}

TEST(RigidBody, ChangeOfMassLeavesWhatWasSet)
{
    Yard yard;
    RigidBody& cube = yard.AddCube({0.0f, 5.0f, 0.0f});
    cube.SetMass(6.0f);
    // A solid cube has mass times edge squared over 6, here 6 * 0.04 / 6 = 0.04.
    EXPECT_NEAR(cube.InertiaTensor().y, 6.0f * 0.04f / 6.0f, 1e-4f) << "by default it is the cube's own";
    const Vector3 center(0.0f, 0.24f, 0.0f);
    const Vector3 tensor(0.3f, 0.1f, 0.3f);
    cube.SetCenterOfMass(center);
    cube.SetInertiaTensor(tensor);
    // The new mass comes after the centre and the tensor on purpose: values set by hand must not
    // be worked out again from the collider.
    cube.SetMass(1.5f);
    yard.Run(Lane::STEP);
    EXPECT_EQ(cube.CenterOfMass(), center);
    EXPECT_EQ(cube.InertiaTensor(), tensor);
    EXPECT_EQ(cube.WorldCenterOfMass(), cube.Position() + center);
    // An impulse shows in the velocity without a step. The tensor's y is 0.1, so 1 / 0.1 gives 10
    // rad/s; a tensor scaled with the mass would give another number.
    cube.AddTorque({0.0f, 1.0f, 0.0f}, ForceMode::Impulse);
    EXPECT_NEAR(cube.AngularVelocity().y, 10.0f, 1e-3f);
}

// Uses drags so strong that a plain factor of 1 - drag * step would turn the motion round: 100 *
// 0.05 is 5, which would make 8 m/s into -32 m/s. Both velocities are therefore checked after
// every step and not just at the end.
TEST(RigidBody, DragStopsAndNeverTurnsBack)
{
    for (const float step : {Lane::STEP, 0.05f}) {
        Yard yard;
        RigidBody& cube = yard.AddCube({0.0f, 5.0f, 0.0f});
        cube.SetUseGravity(false);
        cube.SetDrag(100.0f);
        cube.SetAngularDrag(1000.0f);
        cube.SetVelocity({8.0f, 0.0f, 0.0f});
        cube.SetAngularVelocity({0.0f, 8.0f, 0.0f});
        for (int i = 0; i < 20; ++i) {
            PhysicsScene::Shared().Step(step);
            EXPECT_GE(cube.Velocity().x, 0.0f);
            EXPECT_GE(cube.AngularVelocity().y, 0.0f);
        }
        EXPECT_LT(cube.Velocity().x, 1e-4f);
    }
}

TEST(RigidBody, SharedSurfaceChangesUnderWhatLiesOnIt)
{
    Yard yard;
    // Slides a new cube at 2 m/s and returns how far it came. The cube has the floor's own
    // surface, so both sides of the contact change together. It is destroyed at the end to leave
    // the starting place free for the next call.
    const auto distanceIn = [&](float seconds) {
        RigidBody& cube = yard.AddCube({0.0f, 0.1f, 0.0f});
        cube.Owner()->FindBehaviour<Collider>()->SetMaterial(yard.Floor);
        cube.SetVelocity({2.0f, 0.0f, 0.0f});
        yard.Run(seconds);
        const float distance = cube.Position().x;
        cube.Owner()->DestroyNow();
        return distance;
    };
    // Braking distance is v² / (2 * friction * g) = 4 / 9.81, about 0.41 m. The cube stops after
    // roughly 0.4 s, well within the second.
    EXPECT_NEAR(distanceIn(1.0f), 2.0f * 2.0f / (2.0f * 0.5f * 9.81f), 0.03f);
    yard.Floor->DynamicFriction = yard.Floor->StaticFriction = 0.0f;
    EXPECT_NEAR(distanceIn(1.0f), 2.0f, 0.02f);

    // Static friction holds the cube on a slope that is too steep for the dynamic one.
    yard.World.FindObject("Floor")->SetRotation(Quaternion::FromAxis({0.0f, 0.0f, 1.0f}, 20.0f));
    // The tangent of 20 degrees is about 0.36, which lies between the two frictions: 0.5 holds a
    // cube at rest, and 0.1 can't stop one that slides.
    yard.Floor->StaticFriction = 0.5f;
    yard.Floor->DynamicFriction = 0.1f;
    RigidBody& held = yard.AddCube({0.3f, 0.23f, 0.0f});
    held.Owner()->SetRotation(Quaternion::FromAxis({0.0f, 0.0f, 1.0f}, 20.0f));
    held.Owner()->FindBehaviour<Collider>()->SetMaterial(yard.Floor);
    yard.Run(1.0f);
    EXPECT_NEAR(held.Position().x, 0.3f, 0.03f);
    // The slope rises towards +x, so this pushes the cube downhill along its own axis. Once it
    // moves, only the dynamic friction counts, and it speeds up and passes x = -1.
    held.SetVelocity(held.Rotation() * Vector3(-1.0f, 0.0f, 0.0f));
    yard.Run(1.0f);
    EXPECT_LT(held.Position().x, -1.0f);
}

// Drops a ball of bounciness 0.8 on a floor of 0.2 and compares the speeds before and after the
// impact. The expected shares are the mean 0.5, the smaller 0.2, the product 0.16 and the larger
// 0.8. Only the ball's surface is given the rule, so that one has to decide.
TEST(RigidBody, BouncesAsItsSurfacesSay)
{
    for (const auto& [rule, share] : {std::pair(CombineRule::Average, 0.5f), std::pair(CombineRule::Minimum, 0.2f),
                                      std::pair(CombineRule::Multiply, 0.16f), std::pair(CombineRule::Maximum, 0.8f)}) {
        Yard yard;
        yard.Floor->Bounciness = 0.2f;
        auto& ball = yard.World.Create<RigidBody>("Ball");
        auto& collider = ball.Owner()->AddBehaviour<SphereCollider>();
        collider.SetRadius(0.1f);
        collider.SetMaterial(Lane::Surface(0.5f, 0.8f));
        collider.Material()->BounceCombine = rule;
        ball.SetDetection(CollisionDetection::Continuous);
        ball.Owner()->SetPosition({0.0f, 1.1f, 0.0f});
        float fastest = 0.0f;
        // Ends with the first upward velocity, so fastest holds the highest falling speed that was
        // read before the bounce. Dividing by it makes the check independent of the height of the
        // drop.
        while (ball.Velocity().y <= 0.0f) {
            fastest = std::max(fastest, -ball.Velocity().y);
            yard.Run(Lane::STEP);
        }
        EXPECT_NEAR(ball.Velocity().y / fastest, share, 0.04f);
    }
}

TEST(RigidBody, SwitchedOffLeavesAtOnceAndWakesNeighbours)
{
    Yard yard;
    RigidBody& lower = yard.AddCube({0.0f, 0.1f, 0.0f});
    RigidBody& upper = yard.AddCube({0.0f, 0.3f, 0.0f});
    yard.Run(1.5f);
    // Both must sleep first, otherwise the check that the upper cube wakes would prove nothing.
    ASSERT_TRUE(lower.IsSleeping() && upper.IsSleeping());
    lower.Owner()->SetActive(false);
    EXPECT_FALSE(upper.IsSleeping());
    // No step has run since the switch, so queries must already miss the cube. The ray at height
    // 0.1 would go through its middle, and it passes below the upper cube, whose underside is at
    // 0.2.
    EXPECT_FALSE(PhysicsScene::Shared().Raycast({{-1.0f, 0.1f, 0.0f}, {1.0f, 0.0f, 0.0f}}, 5.0f));
    yard.Run(1.5f);
    EXPECT_NEAR(upper.Position().y, 0.1f, 0.002f);
    EXPECT_TRUE(upper.IsSleeping());

    lower.Owner()->SetPosition({2.0f, 0.5f, 0.0f});
    lower.Owner()->SetActive(true);
    EXPECT_FALSE(lower.IsSleeping());
    yard.Run(0.5f);
    EXPECT_NEAR(lower.Position().y, 0.1f, 0.002f);
}

TEST(RigidBody, ANewOneTakesOverTheCollidersInTheSameCall)
{
    Yard yard;
    RigidBody& old = yard.AddCube({0.0f, 0.1f, 0.0f});
    SceneObject& object = *old.Owner();
    SceneObject& child = yard.World.Create("Top", &object);
    child.SetLocalPosition({0.0f, 0.2f, 0.0f});
    auto& top = child.AddBehaviour<SphereCollider>();
    top.SetRadius(0.1f);
    yard.Run(1.0f);

    // Read again only after the new body exists, so the reference must not take the new body for
    // the old one.
    const Ref<RigidBody> gone = old;
    old.DestroyNow();
    // Between the two bodies the colliders belong to none. The new body then has to gather the one
    // on its own object and the one on the child.
    EXPECT_EQ(top.AttachedBody(), nullptr);
    auto& body = object.AddBehaviour<RigidBody>();
    EXPECT_FALSE(gone);
    EXPECT_EQ(top.AttachedBody(), &body);
    EXPECT_EQ(object.FindBehaviour<BoxCollider>()->AttachedBody(), &body);
    body.SetVelocity({0.0f, 3.0f, 0.0f});
    yard.Run(0.1f);
    // The child starts at 0.3, rises 3 * 0.1 and loses about 0.05 to gravity, which gives 0.55. It
    // gets there only if it moves with the new body.
    EXPECT_NEAR(child.Position().y, 0.55f, 0.02f);
    yard.Run(2.0f);
    EXPECT_GT(object.Position().y, 0.09f);
}

TEST(RigidBody, KinematicOneGoesWhereItIsToldAndPushes)
{
    Yard yard;
    RigidBody& pusher = yard.AddCube({0.0f, 0.1f, 0.0f});
    RigidBody& pushed = yard.AddCube({0.3f, 0.1f, 0.0f});
    pusher.SetKinematic(true);
    yard.Run(1.0f);
    // A kinematic body must ignore this push. If it took the velocity, it would miss the exact
    // targets below.
    pusher.AddForce({5.0f, 0.0f, 0.0f}, ForceMode::VelocityChange);
    const Quaternion turned = Quaternion::FromEuler({0.0f, 30.0f, 0.0f});
    for (int step = 1; step <= 100; ++step) {
        const Vector3 target(0.01f * static_cast<float>(step), 0.1f, 0.0f);
        pusher.MoveTo(target, step == 100 ? turned : Quaternion());
        EXPECT_NE(pusher.Position(), target) << "only with the next step";
        yard.Run(Lane::STEP);
        EXPECT_EQ(pusher.Position(), target);
    }
    EXPECT_EQ(pusher.Rotation(), turned);
    // The pusher ends at x = 1. Two half edges of 0.1 m put the pushed cube's centre at about 1.2,
    // less a little for overlap.
    EXPECT_GT(pushed.Position().x, 1.18f);
}

TEST(RigidBody, FreeOneCanBeCarriedAndKeepsItsVelocity)
{
    Yard yard;
    RigidBody& cube = yard.AddCube({0.0f, 5.0f, 0.0f});
    cube.SetUseGravity(false);
    cube.SetVelocity({0.0f, 0.0f, 4.0f});
    cube.MoveTo(cube.Position() + Vector3(0.0f, 0.0f, 0.05f), cube.Rotation());
    yard.Run(Lane::STEP);
    // The carried 0.05 m and the body's own 4 * 0.0075 = 0.03 m add up to 0.08 m. The carrying
    // must not turn into velocity, which the next line checks.
    EXPECT_NEAR(cube.Position().z, 0.05f + 4.0f * Lane::STEP, 1e-5f);
    EXPECT_EQ(cube.Velocity(), Vector3(0.0f, 0.0f, 4.0f));
}

TEST(RigidBody, CollidersFollowTheirObjects)
{
    Yard yard;
    RigidBody& cube = yard.AddCube({0.0f, 0.5f, 0.0f});
    SceneObject& leg = yard.World.Create("Leg", cube.Owner());
    leg.AddBehaviour<SphereCollider>().SetRadius(0.05f);
    yard.Run(1.0f);
    leg.SetLocalPosition({0.0f, -0.1f, 0.0f});
    yard.Run(0.5f);
    // The sphere's centre is now on the cube's lower face, so 0.05 m of it sticks out and the cube
    // can't lie flat at 0.1.
    EXPECT_GT(cube.Position().y, 0.11f) << "a leg stands out";
    leg.DestroyNow();
    cube.Owner()->SetRotation({});
    yard.Run(1.0f);
    EXPECT_NEAR(cube.Position().y, 0.1f, 0.002f);
    // Doubling the scale makes the edge 0.4 m, so the collider must grow with its object for the
    // centre to rest at 0.2.
    cube.Owner()->SetLocalScale({2.0f, 2.0f, 2.0f});
    cube.Owner()->SetPosition({0.0f, 0.5f, 0.0f});
    yard.Run(1.0f);
    EXPECT_NEAR(cube.Position().y, 0.2f, 0.002f);
}

TEST(RigidBody, ComesFromADataFileAndIsCopied)
{
    Yard yard;
    // Comes before the reading, because the text names the behaviours by their class.
    RegisterPhysics(yard.World.Classes());
    SceneObject* pin = ReadObject(R"({"Name": "Pin", "Position": [0, 2, 0],
        "RigidBody": {"Mass": 1.5, "Detection": "Continuous", "IsKinematic": true},
        "Children": [{"Name": "Top", "Position": [0, 0.3, 0], "SphereCollider": {"Radius": 0.03}}]})",
                                  "pin.json", yard.World.ActiveScene());
    ASSERT_TRUE(pin);
    auto& body = *pin->FindBehaviour<RigidBody>();
    // Set in code and not in the text, so the copy must take over the body's present state and not
    // just what was read.
    body.SetCenterOfMass({0.0f, 0.24f, 0.0f});
    RigidBody& copy = Instantiate(body);
    EXPECT_EQ(copy.Mass(), 1.5f);
    EXPECT_EQ(copy.Detection(), CollisionDetection::Continuous);
    EXPECT_TRUE(copy.IsKinematic());
    EXPECT_EQ(copy.CenterOfMass(), body.CenterOfMass());
    // The copied child has to hang on the copied body and not on the original.
    EXPECT_EQ(copy.Owner()->FindChild("Top")->FindBehaviour<Collider>()->AttachedBody(), &copy);
    yard.Run(0.1f);
    EXPECT_EQ(copy.Position().y, 2.0f);
}

// Applies 30,000 random edits to at most 40 listed objects, with a fixed seed so that a failure
// comes back in the same way. About one turn in 14 steps the world, so many edits pile up between
// steps in any order.
TEST(RigidBody, StandsAnyDisorder)
{
    Yard yard;
    Random random(11);
    std::vector<Ref<SceneObject>> objects;
    // Returns nullptr only while the list is empty. Gone objects are erased after each turn, so a
    // picked one is alive.
    const auto any = [&]() -> SceneObject* { return objects.empty() ? nullptr : random.Pick(objects).Get(); };
    const auto anywhere = [&] {
        return Vector3(random.Range(-0.6f, 0.6f), random.Range(0.0f, 1.0f), random.Range(-0.6f, 0.6f));
    };
    for (int i = 0; i < 30'000; ++i) {
        SceneObject* const object = any();
        switch (object ? random.Below(14) : 0) {
        case 0:
            if (objects.size() < 40) {
                objects.push_back(yard.World.Create("Thing", random.Below(3) == 0 ? object : nullptr));
                objects.back()->SetPosition(anywhere());
            }
            break;
        case 1:
            object->GetOrAddBehaviour<RigidBody>();
            break;
        case 2:
            object->AddBehaviour<SphereCollider>().SetRadius(random.Range(0.05f, 0.2f));
            break;
        case 3:
            object->AddBehaviour<BoxCollider>().SetSize({0.2f, 0.3f, 0.2f});
            break;
        case 4:
            object->SetActive(!object->IsActiveSelf());
            break;
        case 5:
            // The check keeps an object from being hung below something that it holds itself,
            // which would close the tree into a ring.
            if (SceneObject* parent = any(); !object->Holds(*parent))
                object->SetParent(random.Below(2) == 0 ? nullptr : parent);
            break;
        case 6:
            object->SetPosition(anywhere());
            break;
        case 7:
            object->SetLocalScale(Vector3::ONE * random.Range(0.8f, 1.2f));
            break;
        case 8:
            if (!object->Behaviours().empty())
                random.Pick(object->Behaviours())->DestroyNow();
            break;
        case 9:
            if (random.Below(4) == 0)
                object->DestroyNow();
            break;
        case 10:
            for (Behaviour* behaviour : object->Behaviours())
                behaviour->SetEnabled(!behaviour->IsEnabled());
            break;
        case 11:
            if (auto* body = object->FindBehaviour<RigidBody>()) {
                body->SetKinematic(!body->IsKinematic());
                body->MoveTo(anywhere(), {});
                body->SetDetection(CollisionDetection::Continuous);
            }
            break;
        case 12:
            if (auto* collider = object->FindBehaviour<Collider>())
                collider->SetTrigger(!collider->IsTrigger());
            break;
        default:
            yard.World.Step(Lane::STEP);
            break;
        }
        // Destroying one object can take others in the list with it, so the whole list is searched
        // and not just the picked one.
        std::erase_if(objects, [](const Ref<SceneObject>& gone) { return !gone; });
    }
    // One NaN in any coordinate makes the squared length NaN, so a single check covers all three.
    for (const Ref<SceneObject>& object : objects)
        EXPECT_FALSE(std::isnan(object->Position().SqrLength()));
}
