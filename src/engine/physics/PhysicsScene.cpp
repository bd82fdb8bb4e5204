#include "engine/physics/PhysicsScene.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Guarded.h"
#include "engine/scene/World.h"

namespace Engine {

namespace {

/// Gives the object that listens for a collider: that of its body, or else its own.
SceneObject& WholeOf(const Collider& collider)
{
    return collider.AttachedBody() ? *collider.AttachedBody()->Owner() : *collider.Owner();
}

template <class Tell>
void TellListeners(const SceneObject& object, Tell tell)
{
    for (Behaviour* behaviour : std::vector(object.Behaviours()))
        if (auto* listener = dynamic_cast<IContactListener*>(behaviour); listener && behaviour->IsRunning())
            Guarded([&] { tell(*listener); });
}

std::optional<RayHit> FromSolid(const std::optional<SolidHit>& hit)
{
    if (!hit)
        return std::nullopt;
    return RayHit{hit->What->Source, hit->Point, hit->Normal, hit->Distance};
}

} // namespace

PhysicsScene::PhysicsScene(std::shared_ptr<MeetingLayers> layers)
    : _layers(std::move(layers))
    , _simulation(std::make_unique<Simulation>(_layers))
{
}

PhysicsScene::~PhysicsScene() = default;

PhysicsScene& PhysicsScene::Shared() { return Of(World::Current().SurvivingScene()); }

PhysicsScene& PhysicsScene::Of(Scene& scene)
{
    World& world = World::Current();
    Scene& home = scene.Physics() == ScenePhysics::Own ? scene : world.SurvivingScene();
    if (!home.Extension) {
        const bool isShared = &home == &world.SurvivingScene();
        home.Extension.reset(new PhysicsScene(isShared ? std::make_shared<MeetingLayers>() : Shared()._layers));
        if (isShared) {
            auto& shared = static_cast<PhysicsScene&>(*home.Extension);
            world.At(FramePhase::PhysicsStep).Add({shared, &PhysicsScene::StepFrame});
            world.At(FramePhase::PhysicsSeen).Add({shared, &PhysicsScene::ShowObjects});
            world.At(FramePhase::EndOfFrame).Add({shared, &PhysicsScene::ReturnObjects});
        }
    }
    return static_cast<PhysicsScene&>(*home.Extension);
}

void PhysicsScene::StepFrame()
{
    Step(Clock::FixedDeltaTime());
    for (SeenBetweenSteps& seen : _seen)
        seen.Remember();
}

void PhysicsScene::ShowBetweenSteps(SceneObject& object, uint32_t* placementVersion)
{
    _seen.emplace_back(object, placementVersion);
}

void PhysicsScene::ShowAsStepped(SceneObject& object)
{
    const auto seen = std::ranges::find(_seen, &object, &SeenBetweenSteps::Object);
    if (seen == _seen.end())
        return;
    seen->Return();
    _seen.erase(seen);
}

void PhysicsScene::ShowObjects()
{
    const float share = Clock::ShareOfNextStep();
    for (SeenBetweenSteps& seen : _seen)
        seen.Show(share);
}

void PhysicsScene::ReturnObjects()
{
    for (SeenBetweenSteps& seen : _seen)
        seen.Return();
}

void PhysicsScene::Step(float seconds)
{
    FollowObjects();
    _simulation->Step(seconds);
    for (Body* body : _simulation->Moved())
        static_cast<RigidBody*>(body)->MoveObject();
    TellContacts();
}

void PhysicsScene::FollowObjects()
{
    for (Body* body : _simulation->Movers())
        static_cast<RigidBody*>(body)->FollowObject();
    for (Collider* ground : _grounds)
        ground->FollowObject();
}

void PhysicsScene::TellContacts()
{
    // Listeners may step, destroy and switch off. Colliders that ended meanwhile neither tell nor are told.
    const auto bothRun = [](const Collider& a, const Collider& b) { return a.IsRunning() && b.IsRunning(); };
    for (const Touch& touch : std::vector(_simulation->Touches())) {
        for (const bool isFirst : {true, false}) {
            Contact contact;
            contact.RelativeVelocity = isFirst ? touch.RelativeVelocity : -touch.RelativeVelocity;
            for (const Touch::Point& point : touch.Points)
                contact.Points.push_back({point.Place, isFirst ? point.Normal : -point.Normal,
                                          (isFirst ? point.First : point.Second)->Source,
                                          (isFirst ? point.Second : point.First)->Source});
            const Collider& own = *contact.Points.front().Own;
            const Collider& other = *contact.Points.front().Other;
            if (!bothRun(own, other))
                break;
            contact.Body = other.AttachedBody();
            contact.Object = &WholeOf(other);
            TellListeners(WholeOf(own), [&](IContactListener& listener) { listener.OnContact(contact); });
        }
    }
    for (const Passage& passage : std::vector(_simulation->Passages())) {
        for (const bool isTrigger : {true, false}) {
            Collider& own = *(isTrigger ? passage.Trigger : passage.Other)->Source;
            Collider& other = *(isTrigger ? passage.Other : passage.Trigger)->Source;
            const auto tell = [&](IContactListener& listener) {
                passage.Entered ? listener.OnTriggerEntered(other) : listener.OnTriggerLeft(other);
            };
            if (!bothRun(own, other))
                break;
            TellListeners(*own.Owner(), tell);
            if (&WholeOf(own) != own.Owner())
                TellListeners(WholeOf(own), tell);
        }
    }
}

std::optional<RayHit> PhysicsScene::Raycast(const Ray& ray, float distance, uint32_t layers)
{
    FollowObjects();
    return FromSolid(_simulation->Raycast(ray, distance, layers));
}

std::optional<RayHit> PhysicsScene::SphereCast(const Ray& ray, float radius, float distance, uint32_t layers)
{
    FollowObjects();
    return FromSolid(_simulation->SphereCast(ray, radius, distance, layers));
}

} // namespace Engine
