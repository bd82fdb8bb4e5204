#include "local_server/Alley.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <map>
#include <numbers>

#include "engine/base/Clock.h"
#include "engine/base/Curve.h"
#include "engine/physics/Body.h"
#include "engine/physics/Simulation.h"
#include "engine/physics/Solid.h"
#include "local_server/Content.h"
#include "match_rules/MatchModule.h"
#include "match_rules/MatchModuleHelper.h"
#include "match_rules/PinLayoutHelper.h"
#include "match_rules/PlayerMatch.h"
#include "match_rules/Replays.h"
#include "model/match/Constants.h"
#include "model/match/MatchMessages.h"
#include "wire/Serializer.h"

namespace LocalServer {
namespace {

using namespace Shared;
using namespace Shared::Messages;
using Engine::Body;
using Engine::Form;
using Engine::Solid;
using Engine::Vector3;

constexpr float STEP = Engine::Clock::FIXED_STEP_SECONDS; ///< A replay holds one sample a step.
constexpr float LONGEST = 7.0f;
constexpr int FULL_SAMPLE_CYCLE = 75;
constexpr float PIT = 19.3f;
constexpr float OFF_THE_LANE = -5.0f;
constexpr float UNLIMITED_VELOCITY = 100000.0f;
constexpr Vector3 BALL_START{Constants::THROW_START_ASIDE, 0.125f, 0.0f};

constexpr const char* PARAMETERS = "Assets/AssetBundles/Data/GameParameters.asset";

/// Gives a file of the match's lane, as rivals throw on the lane that the player has.
const Json& Match(const std::string& name) { return Content("BuiltIn/" + name + ".json"); }

Vector3 ToVector(const Json& object, const char* name)
{
    if (!object.contains(name))
        return {};
    const Json& parts = object[name];
    return {parts.at(0).get<float>(), parts.at(1).get<float>(), parts.at(2).get<float>()};
}

/// Gives the way from the ball's first place to the head pin, in metres.
float PinDeck()
{
    static const float place = ToVector(Match("Match/PinHolder"), "Position").z;
    return place;
}

/// A body with the solids that others touch.
struct Thing {
    explicit Thing(Body::Kind kind)
        : Whole(kind)
    {
    }

    ReplayObjectType Type{};
    std::deque<Solid> Solids;
    Body Whole; ///< The body is destroyed before its solids.

    ReplayPositionData Sample() const
    {
        const Vector3 place = Whole.Position();
        const Vector3 angles = Whole.Rotation().Euler();
        return {Type, {place.x, place.y, place.z}, {angles.x, angles.y, angles.z}};
    }
};

class Simulation final {
public:
    Simulation(const Text& pinLayout, const List<int32_t>& standing)
    {
        const Json& lane = Match("Match/LaneBodies");
        AddGrounds(lane, {});
        const Json& friction = lane["TrackFriction"];
        _oil = &friction["Frictions"].at(friction.value("SelectedFrictionData", 0));
        _oilStart = friction["StartFrictionZPosition"].get<float>();
        std::vector<Engine::Vector2> points;
        for (const Json& point : (*_oil)["Curve"])
            points.push_back({point.at(0).get<float>(), point.at(1).get<float>()});
        _grip = Engine::Curve::Smooth(std::move(points));
        _track = Surface(friction["TrackMaterial"]);

        const Json& parameters = Content(PARAMETERS);
        _ball = &AddMover(Match("Match/Ball"), ReplayObjectType::Ball, BALL_START);
        _ball->Whole.SetMass(parameters["BallMass"].get<float>());

        const Json& pinTemplate = Match("Match/Pin");
        const Json& pinClass = pinTemplate["Pin"];
        const std::vector<Vector3> places = PinLayoutHelper::GetPinLayoutPositions(pinLayout);
        for (const int32_t pin : standing) {
            Body& body = AddMover(pinTemplate, static_cast<ReplayObjectType>(pin),
                                  places.at(static_cast<size_t>(pin)) + Vector3(0.0f, 0.0f, PinDeck()))
                             .Whole;
            body.SetCenterOfMass(ToVector(pinClass, "CenterOfMass"));
            body.SetInertiaTensor(ToVector(pinClass, "InertiaTensor"));
            body.SetInertiaTensorRotation({});
            body.SetMass(parameters["PinMass"].get<float>()
                         * parameters["AimMaxNormalPinWeightMultiplier"].get<float>());
        }
        for (Thing& thing : _things)
            _simulation.Add(thing.Whole);
    }

    void Throw(Alley::Throw thrown)
    {
        const float way = thrown.Target + thrown.Missed - BALL_START.x;
        _ball->Whole.SetVelocity({way / PinDeck() * thrown.Speed, 0.0f, thrown.Speed});
    }

    void Step()
    {
        const float share = Engine::Clamp01((_ball->Whole.Position().z - _oilStart) / (PinDeck() - _oilStart));
        const float least = (*_oil)["MinFriction"].get<float>();
        const float most = (*_oil)["MaxFriction"].get<float>();
        _track->StaticFriction = _track->DynamicFriction =
            least + (most - least) * Engine::Clamp01(_grip.Evaluate(share));
        _simulation.Step(STEP);
    }

    bool IsOver() const
    {
        return _ball->Whole.Position().z > PIT && std::ranges::none_of(_simulation.Movers(), &IsInPlay);
    }

    std::shared_ptr<ReplayFrame> Sample(float time, bool isFull) const
    {
        auto frame = std::make_shared<ReplayFrame>();
        frame->Time = time;
        for (const Thing& thing : _things)
            if (thing.Whole.Order >= _ball->Whole.Order
                && (isFull || (!thing.Whole.IsSleeping() && thing.Whole.Position().y > OFF_THE_LANE)))
                frame->PositionDatas.push_back(thing.Sample());
        return frame;
    }

private:
    static bool IsInPlay(const Body* body)
    {
        return !body->IsSleeping() && body->Position().y >= -0.5f
            && MatchModuleHelper::IsPinInPlay((body->Rotation() * Vector3::UP).y, body->Velocity().Length(),
                                              body->AngularVelocity().Length());
    }

    /// Adds the solids of an object and of everything below it. `above` is the place of its parent.
    void AddGrounds(const Json& object, Vector3 above)
    {
        if (!object.value("Active", true))
            return;
        const Vector3 place = above + ToVector(object, "Position");
        if (object.contains("BoxCollider"))
            Add(object, Body::Kind::Ground, place);
        if (object.contains("Children"))
            for (const Json& child : object["Children"])
                AddGrounds(child, place);
    }

    Thing& AddMover(const Json& object, ReplayObjectType type, Vector3 place)
    {
        Thing& thing = Add(object, Body::Kind::Mover, place);
        thing.Type = type;
        const Json& about = object["RigidBody"];
        thing.Whole.SetAngularDrag(about.value("AngularDrag", thing.Whole.AngularDrag()));
        if (about.value("Detection", "") == "Continuous")
            thing.Whole.SetDetection(Engine::CollisionDetection::Continuous);
        thing.Whole.SetMaxDepenetrationVelocity(UNLIMITED_VELOCITY);
        thing.Whole.SetMaxAngularVelocity(UNLIMITED_VELOCITY);
        return thing;
    }

    Thing& Add(const Json& object, Body::Kind kind, Vector3 place)
    {
        Thing& thing = _things.emplace_back(kind);
        thing.Whole.Order = static_cast<uint32_t>(_things.size());
        for (const auto& [name, make] : FORMS) {
            if (!object.contains(name))
                continue;
            const Json& collider = object[name];
            thing.Solids.push_back({.Form = make(collider),
                                    .Position = ToVector(collider, "Center"),
                                    .Rotation = {},
                                    .Material = Surface(collider["Material"])});
            thing.Whole.Add(thing.Solids.back());
        }
        thing.Whole.Place(place, {});
        return thing;
    }

    std::shared_ptr<Engine::PhysicsMaterial> Surface(const std::string& name)
    {
        std::shared_ptr<Engine::PhysicsMaterial>& surface = _surfaces[name];
        if (!surface) {
            surface = std::make_shared<Engine::PhysicsMaterial>();
            const Json& about = Match(name);
            surface->StaticFriction = about.value("StaticFriction", surface->StaticFriction);
            surface->DynamicFriction = about.value("DynamicFriction", surface->DynamicFriction);
            surface->Bounciness = about.value("Bounciness", surface->Bounciness);
        }
        return surface;
    }

    struct NamedForm {
        const char* Collider;
        Form (*Make)(const Json& collider);
    };
    static constexpr NamedForm FORMS[] = {
        {"BoxCollider", [](const Json& box) { return Form::Box(ToVector(box, "Size")); }},
        {"CylinderCollider",
         [](const Json& it) { return Form::Cylinder(it["Radius"].get<float>(), it["Height"].get<float>()); }},
        {"SphereCollider", [](const Json& ball) { return Form::Sphere(ball["Radius"].get<float>()); }},
        {"CapsuleCollider",
         [](const Json& it) { return Form::Capsule(it["Radius"].get<float>(), it["Height"].get<float>()); }},
    };

    std::map<std::string, std::shared_ptr<Engine::PhysicsMaterial>> _surfaces;
    std::shared_ptr<Engine::PhysicsMaterial> _track;
    const Json* _oil = nullptr;
    Engine::Curve _grip;
    float _oilStart = 0.0f;
    Engine::Simulation _simulation;
    std::deque<Thing> _things; ///< The lane, the ball, and then the pins.
    Thing* _ball = nullptr;
};

/// Gives the place of the swinging aim when the ball was let go, from 0 to 1.
float AimOf(float missed)
{
    const Json& parameters = Content(PARAMETERS);
    const float turn = std::atan(missed / PinDeck()) * 180.0f / std::numbers::pi_v<float>;
    return Engine::Clamp01(0.5f + 0.5f * turn / parameters["ThrowMappedDirectionAngle"].get<float>());
}

/// Adds the moves of the player's hand, for the figures that the other phone shows. Gives the moment of the release.
float AddCommands(ReplayTurnData& replay, const Alley::Throw& thrown)
{
    using enum ReplayCommandType;
    using Source = ReplayCommandSource;
    using State = ReplayCommandState;
    constexpr float LIST_CLOSES = 0.8f;
    constexpr float PULL = -0.7f;
    constexpr float LET_GO = 0.3f;
    constexpr int MOVES = 20;
    const float drawn = thrown.ChoiceSeconds + LIST_CLOSES;
    const float released = drawn + thrown.AimSeconds + LET_GO;
    const auto add = [&](ReplayCommandType type, State state, Source source, List<float> parameters, float time) {
        ReplayCommand command(source, type, state, std::move(parameters));
        command.Time = time;
        replay.AddReplayCommand(std::move(command));
    };
    add(OpenWindow, State::Execute, Source::PresetMonitor, {}, 0.0f);
    add(ChangePreset, State::Execute, Source::PresetMonitor, {static_cast<float>(thrown.Ball)}, thrown.ChoiceSeconds);
    add(BallBlaster, State::Execute, Source::ExtraEffectHelper, {0.0f}, thrown.ChoiceSeconds);
    add(ExtraEffect, State::Execute, Source::ExtraEffectHelper, {0.0f, -1.0f}, thrown.ChoiceSeconds);
    add(AimBall, State::Start, Source::AimBallWindow, {BALL_START.x, BALL_START.y, 0.0f, 1.0f}, drawn);
    for (int i = 1; i <= MOVES; ++i) {
        const float part = static_cast<float>(i) / MOVES;
        // The pull is at its full length early, and then the player waits until the aim swings to where it should be.
        const float length = std::min(1.0f, 2.5f * part);
        add(AimBall, State::Execute, Source::AimBallWindow, {BALL_START.x, BALL_START.y, PULL * length},
            drawn + thrown.AimSeconds * part);
    }
    add(AimBall, State::Stop, Source::AimBallWindow, {0.0f, AimOf(thrown.Missed)}, released - LET_GO);
    add(ThrowBall, State::Execute, Source::AimBallWindow, {}, released);
    add(ThrowBall, State::Invoke, Source::PhysicEvent, {thrown.Speed / 13.0f, 0.0f, 1.0f}, released);
    add(BallHitLane, State::Invoke, Source::PhysicEvent, {0.0f}, released + 0.1f);
    return released;
}

/// Tells how well and how quickly a player throws.
struct Skill {
    float Error; ///< The usual distance to the place that the player aims at.
    float Pace; ///< The pace, of which 1 takes the usual time.

    Skill(int32_t rating, std::mt19937& random)
    {
        // The best score is 90 points. Beginners reach some 30 of them and masters some 70.
        constexpr float ERROR_OF_BEGINNERS = 0.32f;
        constexpr float ERROR_OF_MASTERS = 0.012f;
        constexpr float HIGHEST_OF_BEGINNERS = 100.0f;
        constexpr float RATING_OF_MASTERS = 7000.0f;
        std::uniform_real_distribution<float> form(0.7f, 1.4f);
        const float mastery = Engine::Clamp01((static_cast<float>(rating) - HIGHEST_OF_BEGINNERS)
                                              / (RATING_OF_MASTERS - HIGHEST_OF_BEGINNERS));
        Error = ERROR_OF_BEGINNERS * std::pow(ERROR_OF_MASTERS / ERROR_OF_BEGINNERS, mastery) * form(random);
        Pace = form(random);
    }
};

} // namespace

std::shared_ptr<ReplayTurnData> Alley::Record(const Text& pinLayout, const List<int32_t>& standing, Throw thrown)
{
    auto replay = std::make_shared<ReplayTurnData>(Text());
    replay->PinLayout = pinLayout;
    replay->FrameCompression = 1;
    const float released = AddCommands(*replay, thrown);

    Simulation simulation(pinLayout, standing);
    simulation.Throw(thrown);
    int samples = 0;
    for (float time = 0.0f; time < LONGEST && !simulation.IsOver(); time += STEP, ++samples) {
        replay->AddReplayFrame(simulation.Sample(released + time, samples % FULL_SAMPLE_CYCLE == 0));
        simulation.Step();
    }
    replay->AddReplayFrame(simulation.Sample(released + static_cast<float>(samples) * STEP, true));
    return replay;
}

void Alley::Play(const std::shared_ptr<PlayerMatchData>& player, const ILogger& logger, std::mt19937& random)
{
    // Players aim beside the head pin, or at a pin that is left. The match depends on how well they hit.
    constexpr float POCKET = 0.07f;
    const Skill skill(player->MetaData->PlayerData->Rating, random);
    std::normal_distribution<float> error(0.0f, skill.Error);
    std::uniform_real_distribution<float> speed(7.5f, 9.0f);
    std::uniform_real_distribution<float> seconds(0.8f, 2.5f);
    std::uniform_int_distribution<int32_t> famePoints(0, 20);
    const auto serializer = Orvel::Vesk::Serializer::Serializer::Create();
    const Text id = PlayerMatch(*player).Id();
    const auto match = Orvel::Match::MatchModule::Create({player}, {logger});
    while (!match->IsMatchCompleted(id)) {
        const PlayerFrameData turn = match->GetNextTurnForPlayer(id);
        const List<int32_t> standing = PlayerMatch(*player).Sheet().GetLastThrow().StartPinsUp;
        const std::vector<int32_t> codes = MatchModuleHelper::CodesOf(turn.PinLayout);
        const int32_t aimedAt = codes.at(static_cast<size_t>(standing.front()));
        const bool isFresh = standing.Count() == Constants::PIN_COUNT;
        const float target =
            isFresh ? POCKET : static_cast<float>(aimedAt % 10 - 4) * PinLayoutHelper::PinStepHorizontal;

        const List<Text> balls = match->GetBallsForThrow(id, id);
        std::uniform_int_distribution<int32_t> ball(0, balls.Count() - 1);
        const Throw thrown{.Speed = speed(random),
                           .Target = target,
                           .Missed = error(random),
                           .Ball = ball(random),
                           .ChoiceSeconds = seconds(random) * skill.Pace,
                           .AimSeconds = seconds(random) * skill.Pace};

        AddPlayerTurnRequest request;
        request.Data = Record(turn.PinLayout, standing, thrown);
        request.Data->PlayerId = id;
        request.Data->SetTurnInfo(turn.Frame, turn.Throw);
        request.Data->SetThrowInfo(balls[static_cast<size_t>(thrown.Ball)]);
        request.Data->FamePoints = famePoints(random);
        Replays::SerializeInternals(*request.Data, *serializer);
        match->AddPlayerTurn(&request, id);
    }
}

} // namespace LocalServer
