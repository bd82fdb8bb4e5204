#include "local_server/Alley.h"

#include <algorithm>

#include <btBulletDynamicsCommon.h>

#include "engine/base/Quaternion.h"
#include "match_rules/MatchModule.h"
#include "match_rules/MatchModuleHelper.h"
#include "match_rules/PlayerMatch.h"
#include "match_rules/Replays.h"
#include "model/match/Constants.h"
#include "model/match/MatchMessages.h"
#include "wire/Serializer.h"

namespace LocalServer {
namespace {

using namespace Shared;
using namespace Shared::Messages;

constexpr float STEP = 0.0075f; ///< a replay holds one sample a step
constexpr float LONGEST = 7.0f;
constexpr float RELEASE = 2.5f; ///< seconds that the player takes to aim
constexpr int FULL_SAMPLE_CYCLE = 75;
constexpr float PIN_DECK = 18.288f;
constexpr float PIT = 19.3f;
constexpr float PIN_STEP_X = 0.1524f;
constexpr float PIN_STEP_Z = 0.263525f;
constexpr float OFF_THE_LANE = -5.0f;
const btVector3 BALL_START(0.0f, 0.125f, 0.0f);
const btVector3 PIN_CENTER(0.0f, 0.24f, 0.0f); ///< of mass, above the pin's foot

/// One simulated thing: its shape, its body, and the place of its origin in it.
struct Thing {
    ReplayObjectType Type{};
    btVector3 Center{0.0f, 0.0f, 0.0f};
    std::vector<std::unique_ptr<btCollisionShape>> Shapes;
    std::unique_ptr<btRigidBody> Body;
    bool WasSampled = false; ///< at rest since then

    ReplayPositionData Sample() const
    {
        const btTransform& place = Body->getWorldTransform();
        const btVector3 origin = place * -Center;
        const btQuaternion turn = place.getRotation();
        const Engine::Vector3 angles = Engine::Quaternion(turn.x(), turn.y(), turn.z(), turn.w()).Euler();
        return {Type, {origin.x(), origin.y(), origin.z()}, {angles.x, angles.y, angles.z}};
    }
};

class Simulation final {
public:
    Simulation(const Text& pinLayout, const List<int32_t>& standing)
    {
        _world.setGravity({0.0f, -9.81f, 0.0f});
        AddGround({0.0f, -0.5f, 9.0f}, {1.06f, 1.0f, 20.6f}, 0.2f, 0.0f);
        AddGround({-0.86f, 0.0f, 18.9f}, {0.1f, 2.0f, 2.4f}, 0.3f, 0.5f);
        AddGround({0.86f, 0.0f, 18.9f}, {0.1f, 2.0f, 2.4f}, 0.3f, 0.5f);
        AddGround({0.0f, 0.0f, 20.15f}, {2.0f, 2.0f, 0.1f}, 0.5f, 0.0f);
        AddGround({0.0f, -1.1f, 10.0f}, {4.0f, 0.2f, 24.0f}, 0.5f, 0.0f);
        const std::vector<int32_t> codes = MatchModuleHelper::ParcePinLayout(pinLayout);
        for (const int32_t pin : standing)
            AddPin(pin, codes.at(static_cast<size_t>(pin)));
        AddBall();
    }
    ~Simulation()
    {
        for (const auto& thing : _things)
            _world.removeRigidBody(thing->Body.get());
    }

    void Throw(Alley::Throw thrown)
    {
        btRigidBody& ball = *_things.back()->Body;
        ball.setLinearVelocity({thrown.Target / PIN_DECK * thrown.Speed, 0.0f, thrown.Speed});
        ball.setAngularVelocity({thrown.Speed / BALL_RADIUS, 0.0f, 0.0f});
    }

    void Step() { _world.stepSimulation(STEP, 1, STEP); }

    bool IsOver() const
    {
        const btRigidBody& ball = *_things.back()->Body;
        const auto rests = [](const auto& thing) {
            return !thing->Body->isActive() || thing->Body->getWorldTransform().getOrigin().y() < -0.5f;
        };
        return ball.getWorldTransform().getOrigin().z() > PIT
            && std::all_of(_things.begin(), std::prev(_things.end()), rests);
    }

    std::shared_ptr<ReplayFrame> Sample(float time, bool isFull) const
    {
        auto frame = std::make_shared<ReplayFrame>();
        frame->Time = time;
        for (const auto& thing : _things)
            if (isFull || (thing->Body->isActive() && thing->Body->getWorldTransform().getOrigin().y() > OFF_THE_LANE))
                frame->PositionDatas.push_back(thing->Sample());
        return frame;
    }

private:
    static constexpr float BALL_RADIUS = 0.1085f;

    void Add(std::unique_ptr<Thing> thing, btCollisionShape& shape, float mass, btVector3 inertia, btVector3 place,
             float friction, float bounciness)
    {
        btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, &shape, inertia);
        info.m_startWorldTransform = btTransform(btQuaternion::getIdentity(), place);
        info.m_friction = friction;
        info.m_restitution = bounciness;
        thing->Body = std::make_unique<btRigidBody>(info);
        _world.addRigidBody(thing->Body.get());
        _things.push_back(std::move(thing));
    }

    void AddGround(btVector3 center, btVector3 size, float friction, float bounciness)
    {
        auto& shape = _ground.emplace_back(std::make_unique<btBoxShape>(size * 0.5f));
        btRigidBody::btRigidBodyConstructionInfo info(0.0f, nullptr, shape.get());
        info.m_startWorldTransform = btTransform(btQuaternion::getIdentity(), center);
        info.m_friction = friction;
        info.m_restitution = bounciness;
        _groundBodies.push_back(std::make_unique<btRigidBody>(info));
        _world.addRigidBody(_groundBodies.back().get());
    }

    /// A flat foot, a belly and a neck.
    void AddPin(int32_t index, int32_t code)
    {
        auto pin = std::make_unique<Thing>();
        pin->Type = static_cast<ReplayObjectType>(index);
        pin->Center = PIN_CENTER;
        auto whole = std::make_unique<btCompoundShape>();
        const auto add = [&](std::unique_ptr<btCollisionShape> part, float height) {
            whole->addChildShape(btTransform(btQuaternion::getIdentity(), btVector3(0.0f, height, 0.0f) - PIN_CENTER),
                                 part.get());
            pin->Shapes.push_back(std::move(part));
        };
        add(std::make_unique<btCylinderShape>(btVector3(0.0286f, 0.03f, 0.0286f)), 0.03f);
        add(std::make_unique<btSphereShape>(0.0605f), 0.115f);
        add(std::make_unique<btCapsuleShape>(0.03f, 0.195f), 0.2535f);
        btCollisionShape& shape = *whole;
        pin->Shapes.push_back(std::move(whole));
        const int place = code % 10;
        const int row = code / 10;
        const btVector3 foot(static_cast<float>(place - 4) * PIN_STEP_X, 0.0f,
                             PIN_DECK + static_cast<float>(4 - row) * PIN_STEP_Z);
        Add(std::move(pin), shape, 1.5f, {0.0139f, 0.0019f, 0.0139f}, foot + PIN_CENTER, 0.4f, 0.7f);
    }

    void AddBall()
    {
        auto ball = std::make_unique<Thing>();
        ball->Type = ReplayObjectType::Ball;
        constexpr float MASS = 6.8f;
        btCollisionShape& shape = *ball->Shapes.emplace_back(std::make_unique<btSphereShape>(BALL_RADIUS));
        btVector3 inertia;
        shape.calculateLocalInertia(MASS, inertia);
        Add(std::move(ball), shape, MASS, inertia, BALL_START, 0.2f, 0.0f);
    }

    btDefaultCollisionConfiguration _configuration;
    btCollisionDispatcher _dispatcher{&_configuration};
    btDbvtBroadphase _broadphase;
    btSequentialImpulseConstraintSolver _solver;
    std::vector<std::unique_ptr<btCollisionShape>> _ground;
    std::vector<std::unique_ptr<btRigidBody>> _groundBodies;
    std::vector<std::unique_ptr<Thing>> _things; ///< pins, then the ball
    btDiscreteDynamicsWorld _world{&_dispatcher, &_broadphase, &_solver, &_configuration};
};

/// What the player's hand did, for the figures that the other phone shows.
void AddCommands(ReplayTurnData& replay, const Alley::Throw& thrown)
{
    using enum ReplayCommandType;
    using Source = ReplayCommandSource;
    using State = ReplayCommandState;
    constexpr float PULL = -0.7f;
    constexpr int MOVES = 20;
    const auto add = [&](ReplayCommandType type, State state, Source source, List<float> parameters, float time) {
        ReplayCommand command(source);
        command.Type = type;
        command.State = state;
        command.Parameters = std::move(parameters);
        command.Time = time;
        replay.AddReplayCommand(std::move(command));
    };
    add(BallBlaster, State::Execute, Source::ExtraEffectHelper, {0.0f}, 0.0f);
    add(ExtraEffect, State::Execute, Source::ExtraEffectHelper, {0.0f, -1.0f}, 0.0f);
    add(AimBall, State::Start, Source::AimBallWindow, {0.0f, BALL_START.y(), 0.0f, 1.0f}, 0.5f);
    for (int i = 1; i <= MOVES; ++i) {
        const float part = static_cast<float>(i) / MOVES;
        add(AimBall, State::Execute, Source::AimBallWindow, {0.0f, BALL_START.y(), PULL * part}, 0.5f + part);
    }
    add(AimBall, State::Stop, Source::AimBallWindow, {0.0f, 0.5f}, RELEASE - 0.3f);
    add(ThrowBall, State::Execute, Source::AimBallWindow, {}, RELEASE);
    add(ThrowBall, State::Invoke, Source::PhysicEvent, {thrown.Speed / 13.0f, 0.0f, 1.0f}, RELEASE);
    add(BallHitLane, State::Invoke, Source::PhysicEvent, {0.0f}, RELEASE + 0.1f);
}

} // namespace

std::shared_ptr<ReplayTurnData> Alley::Record(const Text& pinLayout, const List<int32_t>& standing, Throw thrown)
{
    auto replay = std::make_shared<ReplayTurnData>(Text());
    replay->PinLayout = pinLayout;
    replay->FrameCompression = 1;
    AddCommands(*replay, thrown);

    Simulation simulation(pinLayout, standing);
    simulation.Throw(thrown);
    int samples = 0;
    for (float time = 0.0f; time < LONGEST && !simulation.IsOver(); time += STEP, ++samples) {
        replay->AddReplayFrame(simulation.Sample(RELEASE + time, samples % FULL_SAMPLE_CYCLE == 0));
        simulation.Step();
    }
    replay->AddReplayFrame(simulation.Sample(RELEASE + static_cast<float>(samples) * STEP, true));
    return replay;
}

void Alley::Play(const std::shared_ptr<PlayerMatchData>& player, const ILogger& logger, std::mt19937& random)
{
    // Players aim beside the head pin, or at a pin that is left; how well they hit makes the match.
    constexpr float POCKET = 0.07f;
    std::normal_distribution<float> error(0.0f, 0.06f);
    std::uniform_real_distribution<float> speed(7.5f, 9.0f);
    std::uniform_int_distribution<int32_t> famePoints(0, 20);
    const auto serializer = Orvel::Vesk::Serializer::Serializer::Create();
    const Text id = PlayerMatch(*player).Id();
    const auto match = Orvel::Match::MatchModule::Create({player}, {logger});
    while (!match->IsMatchCompleted(id)) {
        const PlayerFrameData turn = match->GetNextTurnForPlayer(id);
        const List<int32_t> standing = PlayerMatch(*player).Sheet().GetLastThrow().StartPinsUp;
        const std::vector<int32_t> codes = MatchModuleHelper::ParcePinLayout(turn.PinLayout);
        const int32_t aimedAt = codes.at(static_cast<size_t>(standing.front()));
        const bool isFresh = standing.Count() == Constants::PIN_COUNT;
        const float target = isFresh ? POCKET : static_cast<float>(aimedAt % 10 - 4) * PIN_STEP_X;

        AddPlayerTurnRequest request;
        request.Data = Record(turn.PinLayout, standing, {speed(random), target + error(random)});
        request.Data->PlayerId = id;
        request.Data->SetTurnInfo(turn.Frame, turn.Throw);
        request.Data->SetThrowInfo(match->GetBallsForThrow(id, id).front());
        request.Data->FamePoints = famePoints(random);
        Replays::SerializeInternals(*request.Data, *serializer);
        match->AddPlayerTurn(&request, id);
    }
}

} // namespace LocalServer
