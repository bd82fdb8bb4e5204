#include <deque>
#include <memory>

#include <btBulletDynamicsCommon.h>

#include "bench/SecondsOf.h"
#include "tests/engine/physics/Lane.h"

using namespace Engine;

namespace {

constexpr float SECONDS = 6.0f;
constexpr int STEPS = static_cast<int>(SECONDS / Lane::STEP);
constexpr float SPEED = 9.0f;

/// The same lane, pins and ball in the physics library's own world, without the engine around it.
class BareLane final {
public:
    BareLane()
    {
        _world.setGravity({0.0f, -9.81f, 0.0f});
        AddGround({0.0f, -0.5f, 9.0f}, {1.06f, 1.0f, 20.6f}, 0.47f, 0.42f);
        AddGround({-0.86f, 0.0f, 18.9f}, {0.1f, 2.0f, 2.4f}, 0.6f, 0.7f);
        AddGround({0.86f, 0.0f, 18.9f}, {0.1f, 2.0f, 2.4f}, 0.6f, 0.7f);
        AddGround({0.0f, 0.0f, 20.15f}, {2.0f, 2.0f, 0.1f}, 0.8f, 0.0f);
        AddGround({0.0f, -1.1f, 10.0f}, {4.0f, 0.2f, 24.0f}, 0.8f, 0.0f);

        const float center = 0.24f;
        const auto addToPin = [&](btCollisionShape& shape, float height) {
            _pin.addChildShape(btTransform(btQuaternion::getIdentity(), {0.0f, height - center, 0.0f}), &shape);
        };
        addToPin(_foot, 0.03f);
        addToPin(_belly, 0.115f);
        addToPin(_top, 0.2535f);
        for (const Vector3 spot : Lane::PIN_SPOTS)
            Add(_pin, 1.5f, {0.01393415f, 0.001914853f, 0.01393415f}, {spot.x, center, Lane::PIN_DECK + spot.z}, 0.63f,
                0.84f);
        btVector3 inertia;
        _sphere.calculateLocalInertia(6.8f, inertia);
        _ball = &Add(_sphere, 6.8f, inertia, {0.0f, 0.125f, 0.0f}, 0.47f, 0.42f);
    }
    ~BareLane()
    {
        for (btRigidBody& body : _bodies)
            _world.removeRigidBody(&body);
    }

    void Throw(float side)
    {
        _ball->setWorldTransform(btTransform(btQuaternion::getIdentity(), {side, 0.11f, 0.0f}));
        _ball->setLinearVelocity({0.0f, 0.0f, SPEED});
        for (int step = 0; step < STEPS; ++step)
            _world.stepSimulation(Lane::STEP, 0);
    }

private:
    btRigidBody& Add(btCollisionShape& shape, float mass, const btVector3& inertia, const btVector3& place,
                     float friction, float bounciness)
    {
        btRigidBody::btRigidBodyConstructionInfo about(mass, nullptr, &shape, inertia);
        about.m_startWorldTransform.setOrigin(place);
        about.m_friction = friction;
        about.m_restitution = bounciness;
        btRigidBody& body = _bodies.emplace_back(about);
        _world.addRigidBody(&body);
        return body;
    }
    void AddGround(const btVector3& center, const btVector3& size, float friction, float bounciness)
    {
        Add(_boxes.emplace_back(size * 0.5f), 0.0f, {0.0f, 0.0f, 0.0f}, center, friction, bounciness);
    }

    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;
    btDiscreteDynamicsWorld _world{&_dispatcher, &_broadphase, &_solver, &_configuration};
    std::deque<btBoxShape> _boxes;
    btCylinderShape _foot{{0.0286f, 0.03f, 0.0286f}};
    btSphereShape _belly{0.0605f};
    btCapsuleShape _top{0.03f, 0.195f};
    btSphereShape _sphere{Lane::BALL_RADIUS};
    btCompoundShape _pin;
    std::deque<btRigidBody> _bodies;
    btRigidBody* _ball;
};

/// Compares a throw of six seconds into ten pins, scene objects and contacts included, with the bare library. Both take
/// turns, so that a busy machine slows both.
void ThrowAgainstBareLibrary(benchmark::State& state)
{
    double ours = 0.0;
    double bare = 0.0;
    int throws = 0;
    for (auto _ : state) {
        // The pins fly differently with each aim, so only the mean of all aims compares.
        for (const float side : {-0.12f, -0.09f, -0.06f, -0.03f, 0.0f, 0.02f, 0.04f, 0.07f, 0.1f, 0.14f}) {
            Lane lane;
            ours += SecondsOf([&] {
                lane.Throw({side, 0.11f, 0.0f}, {0.0f, 0.0f, SPEED});
                lane.Run(SECONDS);
            });
            BareLane bareLane;
            bare += SecondsOf([&] { bareLane.Throw(side); });
            ++throws;
        }
    }
    state.counters["times faster than real time (at least 200)"] = SECONDS * throws / ours;
    state.counters["times the bare library (at most 0.6)"] = ours / bare;
}
BENCHMARK(ThrowAgainstBareLibrary)->Unit(benchmark::kMillisecond);

} // namespace
