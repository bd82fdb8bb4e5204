/*
 * Builds the bowling lane that the physics tests play on and gives them the means to throw, run
 * and count. The constructor lays the static boxes, sets the pins through AddPin and ResetPin, and
 * makes the ball last. Throw then puts the ball in place with an exact velocity, Run steps the
 * shared physics scene, and Stands and FallenPins read the outcome from the pins' poses.
 * Everything that is made belongs to the lane's World.
 */
#include "tests/engine/physics/Lane.h"

#include <algorithm>

using namespace Engine;

// Offsets from the head pin in rows of one, two, three and four, going away from the thrower. The
// order matters, because tests pick pins by index: 4 is straight behind 0.
const std::vector<Vector3> Lane::PIN_SPOTS = {
    {0.0f, 0.0f, 0.0f},         {-0.1524f, 0.0f, 0.263525f}, {0.1524f, 0.0f, 0.263525f},  {-0.3048f, 0.0f, 0.52705f},
    {0.0f, 0.0f, 0.52705f},     {0.3048f, 0.0f, 0.52705f},   {-0.4572f, 0.0f, 0.790575f}, {-0.1524f, 0.0f, 0.790575f},
    {0.1524f, 0.0f, 0.790575f}, {0.4572f, 0.0f, 0.790575f},
};

std::shared_ptr<PhysicsMaterial> Lane::Surface(float friction, float bounciness)
{
    auto surface = std::make_shared<PhysicsMaterial>();
    surface->StaticFriction = surface->DynamicFriction = friction;
    surface->Bounciness = bounciness;
    return surface;
}

Lane::Lane()
{
    const auto wall = Surface(0.3f, 0.5f);
    const auto curtain = Surface(0.5f, 0.0f);
    // The upper face is at height 0 and ends at z = 19.3, just behind the last row. Past it and
    // beside it things fall to the pit, whose upper face is at -1.
    AddGround("Lane", {0.0f, -0.5f, 9.0f}, {1.06f, 1.0f, 20.6f}, LaneSurface);
    AddGround("Left", {-0.86f, 0.0f, 18.9f}, {0.1f, 2.0f, 2.4f}, wall);
    AddGround("Right", {0.86f, 0.0f, 18.9f}, {0.1f, 2.0f, 2.4f}, wall);
    AddGround("Back", {0.0f, 0.0f, 20.15f}, {2.0f, 2.0f, 0.1f}, curtain);
    AddGround("Pit", {0.0f, -1.1f, 10.0f}, {4.0f, 0.2f, 24.0f}, curtain);

    SceneObject& holder = World.Create("Pins");
    // Has to come before the loop, since ToWorldPoint uses this place to turn the spots into world
    // positions.
    holder.SetPosition({0.0f, 0.0f, PIN_DECK});
    for (const Vector3 spot : PIN_SPOTS) {
        Pins.push_back(&AddPin(holder.ToWorldPoint(spot)));
        Pins.back()->Owner()->SetParent(&holder);
    }

    Ball = &World.Create<RigidBody>("Ball");
    auto& collider = Ball->Owner()->AddBehaviour<SphereCollider>();
    collider.SetRadius(BALL_RADIUS);
    collider.SetMaterial(Surface(0.2f, 0.0f));
    Ball->SetMass(6.8f);
    // At 10 m/s the ball covers 0.075 m in one step, so checking only the end of each step could
    // miss part of a hit.
    Ball->SetDetection(CollisionDetection::Continuous);
    Ball->SetMaxDepenetrationVelocity(100000.0f);
    Ball->SetMaxAngularVelocity(100000.0f);
    Ball->Owner()->SetPosition({0.0f, 0.125f, 0.0f});
}

SceneObject& Lane::AddGround(const char* name, Vector3 center, Vector3 size, std::shared_ptr<PhysicsMaterial> material)
{
    auto& collider = World.Create<BoxCollider>(name);
    collider.SetSize(size);
    collider.SetMaterial(std::move(material));
    collider.Owner()->SetPosition(center);
    return *collider.Owner();
}

RigidBody& Lane::AddPin(Vector3 position)
{
    auto& pin = World.Create<RigidBody>("Pin");
    SceneObject& object = *pin.Owner();
    auto& foot = object.AddBehaviour<CylinderCollider>();
    foot.SetSize(0.0286f, 0.06f);
    // The foot reaches from 0 to 0.06, so the pin's origin is on its underside. A pin placed at
    // height 0 stands on the lane, and Stands relies on this.
    foot.SetCenter({0.0f, 0.03f, 0.0f});
    auto& belly = object.AddBehaviour<SphereCollider>();
    belly.SetRadius(0.0605f);
    belly.SetCenter({0.0f, 0.115f, 0.0f});
    auto& top = World.Create<CapsuleCollider>("Top", &object);
    top.SetSize(0.03f, 0.255f);
    top.SetCenter({0.0f, 0.2535f, 0.0f});
    // Runs after all three colliders exist and goes through the descendants, because the top is on
    // a child object.
    for (Collider* collider : object.AllOnDescendants<Collider>())
        collider->SetMaterial(PinSurface);
    ResetPin(pin, position);
    return pin;
}

// Makes a new or fallen pin ready again. It is switched off while its values are set and placed
// after it is back on. Centre and tensor are given outright, so they don't depend on the shape of
// the colliders.
void Lane::ResetPin(RigidBody& pin, Vector3 position)
{
    SceneObject& object = *pin.Owner();
    object.SetActive(false);
    pin.SetMass(1.5f);
    pin.SetVelocity({});
    pin.SetAngularVelocity({});
    pin.SetMaxDepenetrationVelocity(100000.0f);
    pin.SetMaxAngularVelocity(100000.0f);
    pin.SetCenterOfMass({0.0f, 0.24f, 0.0f});
    pin.SetInertiaTensor({0.01393415f, 0.001914853f, 0.01393415f});
    pin.SetInertiaTensorRotation({});
    object.SetActive(true);
    object.SetRotation({});
    object.SetPosition(position);
}

void Lane::Throw(Vector3 from, Vector3 velocity, Vector3 spin)
{
    Ball->Owner()->SetPosition(from);
    Ball->Owner()->SetRotation({});
    // VelocityChange adds to what the ball already has, so both velocities are cleared first. A
    // second throw then starts with exactly the given values.
    Ball->SetVelocity({});
    Ball->SetAngularVelocity({});
    Ball->AddForce(velocity, ForceMode::VelocityChange);
    Ball->AddTorque(spin, ForceMode::VelocityChange);
}

void Lane::Run(float seconds)
{
    // Multiplying the count instead of summing up time keeps rounding errors from growing. A time
    // of 0.04 s takes 6 steps.
    for (int step = 0; static_cast<float>(step) * STEP < seconds; ++step)
        PhysicsScene::Shared().Step(STEP);
}

// A pin stands if its underside is from 0 up to 0.025 m high and it leans less than 5 degrees. Its
// place on the deck doesn't count, so one that slid upright still stands.
bool Lane::Stands(const RigidBody& pin)
{
    const float height = pin.Position().y;
    return height >= 0.0f && height < 0.025f && Angle(pin.Rotation() * Vector3::UP, Vector3::UP) < 5.0f;
}

int Lane::FallenPins() const
{
    // Reads each pin through its pointer, so none of them may have been destroyed before.
    return static_cast<int>(std::ranges::count_if(Pins, [](const RigidBody* pin) { return !Stands(*pin); }));
}
