#include "engine/physics/Simulation.h"

#include <algorithm>
#include <array>
#include <cassert>
#include <cmath>
#include <tuple>
#include <utility>

#include <BulletCollision/BroadphaseCollision/btCollisionAlgorithm.h>
#include <BulletCollision/CollisionDispatch/btCollisionDispatcher.h>
#include <BulletCollision/CollisionDispatch/btCollisionObjectWrapper.h>
#include <BulletCollision/CollisionDispatch/btCollisionWorld.h>
#include <BulletCollision/CollisionDispatch/btDefaultCollisionConfiguration.h>
#include <BulletCollision/CollisionDispatch/btManifoldResult.h>
#include <BulletCollision/CollisionShapes/btConvexShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletDynamics/ConstraintSolver/btSequentialImpulseConstraintSolver.h>
#include <LinearMath/btTransformUtil.h>

#include "engine/base/Clock.h"
#include "engine/physics/BodyState.h"

namespace Engine {

namespace {

/// Bodies rest this far from each other, so that one on a floor never reads as sunk into it.
constexpr float REST_GAP = 0.0005f;
/// Bodies that are nearer than this touch. Once they do, they part beyond the second distance.
constexpr float TOUCH_DISTANCE = 0.001f;
constexpr float PART_DISTANCE = 0.01f;
/// Contacts are looked for this far ahead.
constexpr float CONTACT_MARGIN = 0.02f;

/// A body falls asleep when it and all that it touches have had less motion than this for a while. The energy is in
/// joules for each kilogram.
constexpr float QUIET_ENERGY = 0.001f;
constexpr float QUIET_SECONDS = 0.5f;
/// A body that moves so little while it touches something loses this share of its velocity a second, so that nothing
/// rolls for ever.
constexpr float SETTLING_ENERGY = 0.05f;
constexpr float SETTLING_DRAG = 1.5f;

/// The greatest number of cuts that impacts make in one step.
constexpr int MAX_CUTS = 16;
/// Bodies that near each other more slowly than this, in metres a second, are left to the ordinary contacts.
constexpr float SLOW_APPROACH = 2.7f;
/// An impact is solved in a piece of its own, so that it does the same however much of the step is left.
constexpr float IMPACT_SECONDS = 0.0001f;
/// Below this slipping speed the static friction holds.
constexpr float STICKING_VELOCITY = 0.02f;
/// The solver begins with this share of the previous pushes.
constexpr float KEPT_PUSH = 0.85f;

float Combine(float a, float b, CombineRule rule)
{
    switch (rule) {
    case CombineRule::Average:
        return (a + b) * 0.5f;
    case CombineRule::Minimum:
        return std::min(a, b);
    case CombineRule::Multiply:
        return a * b;
    case CombineRule::Maximum:
        return std::max(a, b);
    }
    return a;
}

/// The properties of two surfaces that meet.
struct Surface {
    float StaticFriction;
    float DynamicFriction;
    float Bounciness;

    Surface(const Solid& first, const Solid& second)
    {
        static const PhysicsMaterial ordinary;
        const PhysicsMaterial& a = first.Material ? *first.Material : ordinary;
        const PhysicsMaterial& b = second.Material ? *second.Material : ordinary;
        const CombineRule friction = std::max(a.FrictionCombine, b.FrictionCombine);
        StaticFriction = Combine(a.StaticFriction, b.StaticFriction, friction);
        DynamicFriction = Combine(a.DynamicFriction, b.DynamicFriction, friction);
        Bounciness = Combine(a.Bounciness, b.Bounciness, std::max(a.BounceCombine, b.BounceCombine));
    }
};

bool CanMeet(const Solid& a, const Solid& b, bool oneCanBePushed, const MeetingLayers& layers)
{
    return (oneCanBePushed || a.IsTrigger || b.IsTrigger) && !(a.IsTrigger && b.IsTrigger)
        && layers.Meet(a.Layer, b.Layer);
}

btVector3 VelocityAt(const Part& part, const btVector3& place)
{
    return part.Rigid->getVelocityInLocalPoint(place - part.Rigid->getWorldTransform().getOrigin());
}

} // namespace

void MeetingLayers::Set(int a, int b, bool meet)
{
    const auto set = [meet](uint32_t& row, int layer) { row = meet ? row | 1u << layer : row & ~(1u << layer); };
    set(_rows[static_cast<size_t>(a)], b);
    set(_rows[static_cast<size_t>(b)], a);
}

/// The parts of the library that are used. Its own world ties the order of its work to memory addresses and gives a
/// body one friction, so `Simulation` stands in its place.
struct Simulation::Library {
    btDefaultCollisionConfiguration Configuration{PoolSizes()};
    btCollisionDispatcher Dispatcher{&Configuration};
    btSequentialImpulseConstraintSolver Solver;
    btContactSolverInfo SolverInfo;
    btDispatcherInfo DispatchInfo;

    btManifoldArray Contacts; ///< The contacts of the pair that is looked at.
    std::vector<btPersistentManifold*> ToSolve;
    std::vector<btCollisionObject*> AwakeBodies;

    Library()
    {
        Dispatcher.setDispatcherFlags(Dispatcher.getDispatcherFlags()
                                      & ~btCollisionDispatcher::CD_USE_RELATIVE_CONTACT_BREAKING_THRESHOLD);
        SolverInfo.m_linearSlop = -REST_GAP;
        // Pushing bodies apart never makes them faster.
        SolverInfo.m_splitImpulsePenetrationThreshold = BT_LARGE_FLOAT;
    }

    btManifoldArray& ContactsOf(const Pair& pair);

private:
    /// Gives sizes that do for a lane with all its pins; more memory is asked for bit by bit. By default the library
    /// takes 5 MB for each scene.
    static btDefaultCollisionConstructionInfo PoolSizes()
    {
        btDefaultCollisionConstructionInfo info;
        info.m_defaultMaxPersistentManifoldPoolSize = 256;
        info.m_defaultMaxCollisionAlgorithmPoolSize = 256;
        return info;
    }
};

/// Two parts so near that they may touch in this step.
struct Simulation::Pair {
    Part* A; ///< The part of a mover.
    Part* B;
    btCollisionAlgorithm* Algorithm = nullptr;
    /// The distance is below 0 when the parts are in each other. It is only known when it is small.
    float Distance = BT_LARGE_FLOAT;

    bool HasContacts() const { return Distance < BT_LARGE_FLOAT; }
    bool IsTrigger() const { return A->Source->IsTrigger || B->Source->IsTrigger; }
    bool Concerns(const Body& body) const { return A->Whole == &body || B->Whole == &body; }
};

/// Two bodies that touch, or a body inside a trigger.
struct Simulation::Meeting {
    const Body* A;
    const Body* B;
    Solid* Trigger = nullptr; ///< The trigger, or null for bodies that touch.
    Solid* Visitor = nullptr;
    bool IsOver = false;
};

btManifoldArray& Simulation::Library::ContactsOf(const Pair& pair)
{
    Contacts.resizeNoInitialize(0);
    pair.Algorithm->getAllContactManifolds(Contacts);
    return Contacts;
}

Simulation::Simulation(std::shared_ptr<const MeetingLayers> layers)
    : _layers(std::move(layers))
    , _library(std::make_unique<Library>())
{
}

Simulation::~Simulation()
{
    for (Pair& pair : _pairs)
        End(pair);
    for (const auto* bodies : {&_movers, &_grounds})
        for (Body* body : *bodies)
            body->_state->Home = nullptr;
}

// --- Who takes part

void Simulation::Add(Body& body)
{
    assert(!body._state->Home);
    std::vector<Body*>& bodies = body.IsGround() ? _grounds : _movers;
    bodies.insert(std::ranges::upper_bound(bodies, body.Order, {}, &Body::Order), &body);
    body._state->Home = this;
    body.WakeUp();
    OnPartsChanged();
}

void Simulation::Remove(Body& body)
{
    assert(body._state->Home == this);
    for (const auto& part : body._state->Parts)
        OnPartRemoved(*part);
    std::erase(_movers, &body);
    std::erase(_grounds, &body);
    std::erase_if(_meetings, [&](const Meeting& meeting) { return meeting.A == &body || meeting.B == &body; });
    body._state->Home = nullptr;
}

void Simulation::OnPartsChanged()
{
    _ranksAreStale = true;
    _isChanged = true;
}

void Simulation::OnPartRemoved(const Part& part)
{
    std::erase_if(_pairs, [&](Pair& pair) {
        if (pair.A != &part && pair.B != &part)
            return false;
        if (pair.HasContacts() && !pair.IsTrigger())
            (pair.A == &part ? pair.B : pair.A)->Whole->WakeUp();
        End(pair);
        return true;
    });
    std::erase_if(_meetings, [&](const Meeting& meeting) {
        return meeting.Trigger == part.Source || meeting.Visitor == part.Source;
    });
    OnPartsChanged();
}

void Simulation::OnPlaced(const Body& body)
{
    _isChanged = true;
    for (const Pair& pair : _pairs)
        if (pair.HasContacts() && !pair.IsTrigger() && pair.Concerns(body)) {
            pair.A->Whole->WakeUp();
            pair.B->Whole->WakeUp();
        }
}

void Simulation::End(Pair& pair)
{
    if (!pair.Algorithm)
        return;
    pair.Algorithm->~btCollisionAlgorithm();
    _library->Dispatcher.freeCollisionAlgorithm(pair.Algorithm);
}

// --- A step

void Simulation::Step(float seconds)
{
    _moved.clear();
    _touches.clear();
    _passages.clear();
    const auto isAwake = [](const Body* body) { return body->_state->Awake; };
    if (seconds <= 0.0f || (!_isChanged && std::ranges::none_of(_movers, isAwake)))
        return;
    _isChanged = false;

    BeginStep(seconds);
    const int parts = std::max(1, static_cast<int>(std::ceil(seconds / Clock::FIXED_STEP_SECONDS - 0.01f)));
    for (int part = 0; part < parts; ++part)
        Advance(seconds / static_cast<float>(parts));
    FallAsleep(seconds);
    EndStep();
}

void Simulation::BeginStep(float seconds)
{
    for (Body* body : _grounds)
        body->UpdateMass();
    for (Body* body : _movers) {
        body->UpdateMass();
        BodyState& state = *body->_state;
        btRigidBody& rigid = state.Rigid;
        state.Earlier = body->IsDynamic() ? state.Carried : rigid.getLinearVelocity();
        if (body->IsDynamic()) {
            state.Carried.setZero();
            if (state.HasTarget) {
                state.Carried = ToBullet(state.TargetPosition - body->_position) / seconds;
                body->Place(state.TargetPosition, state.TargetRotation);
                state.HasTarget = false;
            }
            if (body->_useGravity)
                rigid.applyCentralForce(ToBullet(Gravity * body->_mass));
            continue;
        }
        btVector3 velocity(0.0f, 0.0f, 0.0f);
        btVector3 angularVelocity(0.0f, 0.0f, 0.0f);
        if (state.HasTarget)
            btTransformUtil::calculateVelocity(rigid.getWorldTransform(),
                                               ToBullet(state.TargetPosition, state.TargetRotation) * state.MassFrame,
                                               seconds, velocity, angularVelocity);
        rigid.setLinearVelocity(velocity);
        rigid.setAngularVelocity(angularVelocity);
    }
}

void Simulation::Advance(float seconds)
{
    for (int cut = 0; seconds > 0.0f; ++cut) {
        FindPairs(seconds);
        Collide();
        // Nothing goes further than to the next impact, and the rest of the step begins after it.
        const float now = cut < MAX_CUTS ? UntilChange(seconds) : seconds;
        PrepareContacts(now);
        Solve(now);
        Move(now);
        seconds -= now;
    }
}

void Simulation::Solve(float seconds)
{
    Library& library = *_library;
    library.AwakeBodies.clear();
    for (Body* body : _movers)
        if (body->IsDynamic() && body->_state->Awake)
            library.AwakeBodies.push_back(&body->_state->Rigid);
    if (library.AwakeBodies.empty())
        return;

    // The solver begins with the pushes of the previous time, which were for another length.
    library.SolverInfo.m_warmstartingFactor = KEPT_PUSH * std::min(seconds / library.SolverInfo.m_timeStep, 1.0f);
    library.SolverInfo.m_timeStep = seconds;
    library.Solver.solveGroup(library.AwakeBodies.data(), static_cast<int>(library.AwakeBodies.size()),
                              library.ToSolve.data(), static_cast<int>(library.ToSolve.size()), nullptr, 0,
                              library.SolverInfo, nullptr, &library.Dispatcher);
}

void Simulation::Move(float seconds)
{
    for (Body* body : _movers) {
        BodyState& state = *body->_state;
        if (!state.Awake)
            continue;
        btRigidBody& rigid = state.Rigid;
        if (body->IsDynamic()) {
            rigid.setLinearVelocity(rigid.getLinearVelocity() * std::max(1.0f - body->_drag * seconds, 0.0f));
            btVector3 spin = rigid.getAngularVelocity() * std::max(1.0f - body->_angularDrag * seconds, 0.0f);
            if (const float speed = spin.length(); speed > body->_maxAngularVelocity)
                spin *= body->_maxAngularVelocity / speed;
            rigid.setAngularVelocity(spin);
        }
        btTransform place;
        btTransformUtil::integrateTransform(rigid.getWorldTransform(), rigid.getLinearVelocity(),
                                            rigid.getAngularVelocity(), seconds, place);
        rigid.setWorldTransform(place);
        rigid.updateInertiaTensor();
        state.BoxIsStale = true;
        state.HasMoved = true;
    }
}

void Simulation::FallAsleep(float seconds)
{
    for (Body* body : _movers) {
        BodyState& state = *body->_state;
        btRigidBody& rigid = state.Rigid;
        const btVector3 spin = rigid.getAngularVelocity() * rigid.getWorldTransform().getBasis();
        const float energy =
            0.5f * (rigid.getLinearVelocity().length2() + (spin * spin).dot(state.Tensor) / body->_mass);
        if (std::exchange(state.IsTouched, false) && body->IsDynamic() && energy < SETTLING_ENERGY) {
            const float kept = std::max(1.0f - SETTLING_DRAG * seconds, 0.0f);
            rigid.setLinearVelocity(rigid.getLinearVelocity() * kept);
            rigid.setAngularVelocity(rigid.getAngularVelocity() * kept);
        }
        state.QuietSeconds = body->IsDynamic() && energy < QUIET_ENERGY ? state.QuietSeconds + seconds : 0.0f;
        state.IsRestless = state.Awake && state.QuietSeconds < QUIET_SECONDS;
    }
    Spread(&BodyState::IsRestless);
    for (Body* body : _movers) {
        BodyState& state = *body->_state;
        if (!body->IsDynamic() || !state.Awake || state.IsRestless)
            continue;
        state.Awake = false;
        state.Rigid.setLinearVelocity(btVector3(0.0f, 0.0f, 0.0f));
        state.Rigid.setAngularVelocity(btVector3(0.0f, 0.0f, 0.0f));
    }
}

void Simulation::EndStep()
{
    for (Body* body : _movers) {
        BodyState& state = *body->_state;
        state.Rigid.clearForces();
        if (!body->IsDynamic()) {
            state.Awake = false;
            if (!std::exchange(state.HasTarget, false))
                continue;
            body->_position = state.TargetPosition;
            body->_rotation = state.TargetRotation;
            body->UpdatePlace();
        } else {
            if (!std::exchange(state.HasMoved, false))
                continue;
            const btTransform place = state.Rigid.getWorldTransform() * state.MassFrame.inverse();
            body->_position = FromBullet(place.getOrigin());
            body->_rotation = FromBullet(place.getRotation());
        }
        _moved.push_back(body);
    }
    for (Body* body : _grounds)
        body->_state->Awake = false;
    EndMeetings();
}

/// Passes a state on to dynamic bodies through their contacts, until nobody new gets it.
void Simulation::Spread(bool BodyState::* state)
{
    for (bool goesOn = true; goesOn;) {
        goesOn = false;
        for (const Pair& pair : _pairs) {
            if (!pair.HasContacts() || pair.IsTrigger())
                continue;
            Body* const a = pair.A->Whole;
            Body* const b = pair.B->Whole;
            if ((*a->_state).*state == (*b->_state).*state)
                continue;
            Body* const next = (*a->_state).*state ? b : a;
            if (next->IsDynamic())
                goesOn = (*next->_state).*state = true;
        }
    }
}

// --- Contacts

void Simulation::UpdateBox(Body& body, float seconds)
{
    BodyState& state = *body._state;
    // The boxes of two solids meet halfway.
    const btVector3 margin = btVector3(CONTACT_MARGIN, CONTACT_MARGIN, CONTACT_MARGIN) * 0.5f;
    const btVector3 way = state.Rigid.getLinearVelocity() * seconds;
    state.Box = {};
    for (const auto& part : state.Parts) {
        part->World = state.Rigid.getWorldTransform() * part->OnBody;
        part->Source->Form.Get()->getAabb(part->World, part->Box.Min, part->Box.Max);
        btVector3 before = part->Box.Min + way;
        btVector3 beyond = part->Box.Max + way;
        before.setMin(part->Box.Min);
        beyond.setMax(part->Box.Max);
        part->Box.Min = before - margin;
        part->Box.Max = beyond + margin;
        state.Box.Include(part->Box);
    }
    state.BoxIsStale = false;
}

void Simulation::Rank()
{
    int rank = 0;
    for (const auto* bodies : {&_movers, &_grounds})
        for (const Body* body : *bodies)
            for (const auto& part : body->_state->Parts)
                part->Rank = rank++;
    _ranksAreStale = false;
}

void Simulation::FindPairs(float seconds)
{
    if (_ranksAreStale)
        Rank();
    for (const auto* bodies : {&_movers, &_grounds})
        for (Body* body : *bodies)
            if (body->_state->Awake || body->_state->BoxIsStale)
                UpdateBox(*body, seconds);

    // The pairs of the last time come in the same order, and those that are passed over have parted.
    _nearPairs.clear();
    auto known = _pairs.begin();
    const auto rankOf = [](const Part& a, const Part& b) {
        return std::tuple(a.Whole->_state->Parts[0]->Rank, b.Whole->_state->Parts[0]->Rank, a.Rank, b.Rank);
    };
    const auto add = [&](Part& a, Part& b) {
        while (known != _pairs.end() && rankOf(*known->A, *known->B) < rankOf(a, b))
            End(*known++);
        if (known != _pairs.end() && known->A == &a && known->B == &b)
            _nearPairs.push_back(*known++);
        else
            _nearPairs.push_back({&a, &b});
    };
    const auto meet = [&](const Body& a, const Body& b) {
        if (!a._state->Box.Overlaps(b._state->Box))
            return;
        const bool canPush = a.IsDynamic() || b.IsDynamic();
        for (const auto& partA : a._state->Parts)
            for (const auto& partB : b._state->Parts)
                if (partA->Box.Overlaps(partB->Box) && CanMeet(*partA->Source, *partB->Source, canPush, *_layers))
                    add(*partA, *partB);
    };
    for (auto a = _movers.begin(); a != _movers.end(); ++a) {
        for (auto b = a + 1; b != _movers.end(); ++b)
            meet(**a, **b);
        for (const Body* b : _grounds)
            meet(**a, *b);
    }
    while (known != _pairs.end())
        End(*known++);
    std::swap(_pairs, _nearPairs);
}

void Simulation::Collide()
{
    Library& library = *_library;
    for (Pair& pair : _pairs) {
        BodyState& a = *pair.A->Whole->_state;
        BodyState& b = *pair.B->Whole->_state;
        if (pair.Algorithm && !a.Awake && !b.Awake)
            continue;
        const btCollisionObjectWrapper wrapA(nullptr, pair.A->Source->Form.Get(), pair.A->Rigid, pair.A->World, -1, -1);
        const btCollisionObjectWrapper wrapB(nullptr, pair.B->Source->Form.Get(), pair.B->Rigid, pair.B->World, -1, -1);
        if (!pair.Algorithm)
            pair.Algorithm = library.Dispatcher.findAlgorithm(&wrapA, &wrapB, nullptr, BT_CONTACT_POINT_ALGORITHMS);
        btManifoldResult result(&wrapA, &wrapB);
        pair.Algorithm->processCollision(&wrapA, &wrapB, library.DispatchInfo, &result);

        pair.Distance = BT_LARGE_FLOAT;
        const btManifoldArray& contacts = library.ContactsOf(pair);
        for (int i = 0; i < contacts.size(); ++i)
            for (int point = 0; point < contacts[i]->getNumContacts(); ++point)
                pair.Distance = std::min(pair.Distance, contacts[i]->getContactPoint(point).getDistance());
    }
    Spread(&BodyState::Awake);
}

float Simulation::UntilChange(float seconds) const
{
    float first = seconds;
    for (const Pair& pair : _pairs) {
        const Body& a = *pair.A->Whole;
        const Body& b = *pair.B->Whole;
        const bool isLookedAfter = (a.IsDynamic() && b.IsDynamic()) || a._detection == CollisionDetection::Continuous
            || b._detection == CollisionDetection::Continuous;
        if (!isLookedAfter || pair.IsTrigger() || (!a._state->Awake && !b._state->Awake))
            continue;
        if (pair.Distance >= TOUCH_DISTANCE)
            first = std::min(first, UntilImpact(pair, seconds));
        else if (IsImpact(pair))
            return std::min(seconds, IMPACT_SECONDS);
    }
    return first;
}

bool Simulation::IsImpact(const Pair& pair) const
{
    const btManifoldArray& contacts = _library->ContactsOf(pair);
    for (int i = 0; i < contacts.size(); ++i)
        for (int j = 0; j < contacts[i]->getNumContacts(); ++j) {
            const btManifoldPoint& point = contacts[i]->getContactPoint(j);
            const btVector3& place = point.getPositionWorldOnB();
            const btVector3 velocity = VelocityAt(*pair.A, place) - VelocityAt(*pair.B, place);
            const float parting = point.m_normalWorldOnB.dot(velocity);
            const float approach = contacts[i]->getBody0() == pair.A->Rigid ? -parting : parting;
            if (point.getDistance() < REST_GAP && approach > SLOW_APPROACH)
                return true;
        }
    return false;
}

float Simulation::UntilImpact(const Pair& pair, float seconds)
{
    const bool isA = pair.A->Whole->IsDynamic();
    const Part& moved = isA ? *pair.A : *pair.B;
    const Part& other = isA ? *pair.B : *pair.A;
    const btTransform& from = moved.World;
    const btVector3 velocity = VelocityAt(moved, from.getOrigin()) - VelocityAt(other, from.getOrigin());
    const btCollisionShape* const form = moved.Source->Form.Get();
    if (velocity.length2() < SLOW_APPROACH * SLOW_APPROACH || !form->isConvex())
        return seconds;

    const btTransform to(from.getBasis(), from.getOrigin() + velocity * seconds);
    btCollisionWorld::ClosestConvexResultCallback hit(from.getOrigin(), to.getOrigin());
    btCollisionWorld::objectQuerySingle(static_cast<const btConvexShape*>(form), from, to, other.Rigid,
                                        other.Source->Form.Get(), other.World, hit, 0.0f);
    const float approach = -hit.m_hitNormalWorld.dot(velocity);
    // The time is a little beyond the first touch, so that the contact counts at once.
    return hit.hasHit() && approach > SLOW_APPROACH ? seconds * hit.m_closestHitFraction + REST_GAP / approach
                                                    : seconds;
}

void Simulation::PrepareContacts(float seconds)
{
    Library& library = *_library;
    library.ToSolve.clear();
    for (const Pair& pair : _pairs) {
        const Body& a = *pair.A->Whole;
        const Body& b = *pair.B->Whole;
        if (!pair.HasContacts() || pair.IsTrigger() || (!a._state->Awake && !b._state->Awake))
            continue;
        Notice(pair, seconds);
        a._state->IsTouched = b._state->IsTouched = true;

        const Surface surface(*pair.A->Source, *pair.B->Source);
        const float deepest =
            -std::min(a._maxDepenetrationVelocity, b._maxDepenetrationVelocity) * seconds / library.SolverInfo.m_erp2;
        const btManifoldArray& contacts = library.ContactsOf(pair);
        for (int i = 0; i < contacts.size(); ++i) {
            btPersistentManifold& contact = *contacts[i];
            if (contact.getNumContacts() == 0)
                continue;
            for (int j = 0; j < contact.getNumContacts(); ++j) {
                btManifoldPoint& point = contact.getContactPoint(j);
                point.m_combinedRestitution = surface.Bounciness;
                point.m_combinedFriction = surface.DynamicFriction;
                if (surface.StaticFriction != surface.DynamicFriction) {
                    const btVector3 slip = VelocityAt(*pair.A, point.getPositionWorldOnA())
                        - VelocityAt(*pair.B, point.getPositionWorldOnA());
                    const btVector3 along = slip - point.m_normalWorldOnB * slip.dot(point.m_normalWorldOnB);
                    if (along.length2() < STICKING_VELOCITY * STICKING_VELOCITY)
                        point.m_combinedFriction = surface.StaticFriction;
                }
                point.setDistance(std::max(point.getDistance(), deepest));
            }
            // Surfaces that do not bounce are stopped right at the surface. A bounce needs its full speed until it is
            // there.
            contact.setContactProcessingThreshold(surface.Bounciness > 0.0f ? TOUCH_DISTANCE : CONTACT_MARGIN);
            library.ToSolve.push_back(&contact);
        }
    }
}

// --- What listeners are told

void Simulation::Notice(const Pair& pair, float seconds)
{
    const Body& a = *pair.A->Whole;
    const Body& b = *pair.B->Whole;
    const auto isKnown = [&](const Meeting& meeting) { return meeting.A == &a && meeting.B == &b && !meeting.Trigger; };
    if (std::ranges::any_of(_meetings, isKnown))
        return;

    bool areTouching = false;
    std::vector<Touch::Point> points;
    const btManifoldArray& contacts = _library->ContactsOf(pair);
    for (int i = 0; i < contacts.size(); ++i) {
        const bool isTurned = contacts[i]->getBody0() != pair.A->Rigid;
        for (int j = 0; j < contacts[i]->getNumContacts(); ++j) {
            const btManifoldPoint& point = contacts[i]->getContactPoint(j);
            const btVector3 normal = isTurned ? -point.m_normalWorldOnB : point.m_normalWorldOnB;
            const btVector3& place = point.getPositionWorldOnB();
            const float approach = -normal.dot(VelocityAt(*pair.A, place) - VelocityAt(*pair.B, place));
            areTouching |= point.getDistance() <= std::max(TOUCH_DISTANCE, approach * seconds);
            points.push_back({pair.A->Source, pair.B->Source, FromBullet(place), FromBullet(normal)});
        }
    }
    if (!areTouching)
        return;
    const auto velocityOf = [](const Body& body) {
        return body._state->Rigid.getLinearVelocity() + body._state->Carried;
    };
    const auto earlierOf = [](const Body& body) {
        const BodyState& state = *body._state;
        return body.IsDynamic() ? state.Rigid.getLinearVelocity() + state.Earlier : state.Earlier;
    };
    // A recording moves what meets to where it is after the hit, which has already slowed it down.
    const btVector3 now = velocityOf(a) - velocityOf(b);
    const btVector3 earlier = earlierOf(a) - earlierOf(b);
    const btVector3 velocity = earlier.length2() > now.length2() ? earlier : now;
    _meetings.push_back({.A = &a, .B = &b});
    _touches.push_back({pair.A->Whole, pair.B->Whole, FromBullet(velocity), std::move(points)});
}

void Simulation::EndMeetings()
{
    for (Meeting& meeting : _meetings)
        meeting.IsOver = true;
    for (const Pair& pair : _pairs) {
        if (pair.Distance > (pair.IsTrigger() ? 0.0f : PART_DISTANCE))
            continue;
        const bool isTurned = pair.B->Source->IsTrigger;
        const Part& a = isTurned ? *pair.B : *pair.A;
        const Part& b = isTurned ? *pair.A : *pair.B;
        Solid* const trigger = a.Source->IsTrigger ? a.Source : nullptr;
        const auto known = std::ranges::find_if(_meetings, [&](const Meeting& meeting) {
            return meeting.A == a.Whole && meeting.B == b.Whole && meeting.Trigger == trigger;
        });
        if (known != _meetings.end()) {
            known->IsOver = false;
        } else if (trigger) {
            _meetings.push_back({a.Whole, b.Whole, trigger, b.Source});
            _passages.push_back({trigger, b.Source, /*Entered=*/true});
        }
    }
    std::erase_if(_meetings, [&](const Meeting& meeting) {
        if (meeting.IsOver && meeting.Trigger)
            _passages.push_back({meeting.Trigger, meeting.Visitor, /*Entered=*/false});
        return meeting.IsOver;
    });
}

// --- Rays

/// Has `tryPart` look at each part on these layers whose box the way meets, and keeps the nearest hit.
template <class Try>
std::optional<SolidHit> Simulation::Nearest(const Ray& ray, float radius, float distance, uint32_t layers, Try tryPart)
{
    const btVector3 from = ToBullet(ray.Origin);
    const btVector3 to = ToBullet(ray.At(distance));
    Hold way;
    way.Min = from;
    way.Min.setMin(to);
    way.Max = from;
    way.Max.setMax(to);
    way.Min -= btVector3(radius, radius, radius);
    way.Max += btVector3(radius, radius, radius);

    std::optional<SolidHit> nearest;
    for (const auto* bodies : {&_movers, &_grounds})
        for (Body* body : *bodies) {
            body->UpdateMass();
            if (body->_state->BoxIsStale)
                UpdateBox(*body, 0.0f);
            if (!way.Overlaps(body->_state->Box))
                continue;
            for (const auto& part : body->_state->Parts) {
                if ((layers >> part->Source->Layer & 1u) == 0 || !way.Overlaps(part->Box))
                    continue;
                const auto [share, normal] = tryPart(*part, btTransform(btQuaternion::getIdentity(), from),
                                                     btTransform(btQuaternion::getIdentity(), to));
                if (share < 1.0f && (!nearest || share * distance < nearest->Distance))
                    nearest = SolidHit{part->Source, body, ray.At(share * distance) - FromBullet(normal) * radius,
                                       FromBullet(normal), share * distance};
            }
        }
    return nearest;
}

std::optional<SolidHit> Simulation::Raycast(const Ray& ray, float distance, uint32_t layers)
{
    return Nearest(ray, 0.0f, distance, layers, [](const Part& part, const btTransform& from, const btTransform& to) {
        btCollisionWorld::ClosestRayResultCallback hit(from.getOrigin(), to.getOrigin());
        btCollisionWorld::rayTestSingle(from, to, part.Rigid, part.Source->Form.Get(), part.World, hit);
        return std::pair(hit.m_closestHitFraction, hit.m_hitNormalWorld);
    });
}

std::optional<SolidHit> Simulation::SphereCast(const Ray& ray, float radius, float distance, uint32_t layers)
{
    const btSphereShape ball(radius);
    return Nearest(
        ray, radius, distance, layers, [&](const Part& part, const btTransform& from, const btTransform& to) {
            btCollisionWorld::ClosestConvexResultCallback hit(from.getOrigin(), to.getOrigin());
            btCollisionWorld::objectQuerySingle(&ball, from, to, part.Rigid, part.Source->Form.Get(), part.World, hit,
                                                0.0f);
            return std::pair(hit.m_closestHitFraction > 0.0f ? hit.m_closestHitFraction : 1.0f, hit.m_hitNormalWorld);
        });
}

} // namespace Engine
