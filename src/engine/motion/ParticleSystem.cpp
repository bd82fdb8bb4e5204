/*
 * Emits particles, ages them and works out their look and place. Step feeds each frame's time into
 * Simulate, which moves the living particles, drops the dead, measures the system's own motion and
 * then lets Emit fill the frame with births. Emit hands each birth's age to Add, which moves the
 * newcomer on by that age, so the frame rate does not bunch particles together. FreePosition
 * carries the real motion, while Position is worked out from it anew in each Move and may bend
 * towards a target.
 */
#include "engine/motion/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/motion/TweenRunner.h"

namespace Engine {

namespace {

// Keeps the loop in Simulate finite: a looping system with a Duration of 0 would otherwise use up
// no time in a round.
constexpr float SHORTEST_EMISSION = 0.001f;

// --- Particles with a target
constexpr float BURST_SHARE = 0.25f; ///< The share of its life in which a particle bursts out.
// On a way of 10 along x, the particle is 1.6 aside in y when share is 0.5.
constexpr float ARC = 0.16f; ///< A particle's arc leads aside by this share of the way.
constexpr float SIZE_AT_TARGET = 0.6f;

float AgeOf(const Particle& particle)
{
    // A particle may overshoot its end within a step, so the remainder is held at 0 and the age
    // never passes 1.
    return 1.0f - std::max(particle.RemainingLifetime, 0.0f) / particle.StartLifetime;
}

/// Goes from 0 to 1, fast at first.
float BurstAt(float age)
{
    // At an age of 0.125 half the burst is left, which gives 1 - 0.25 = 0.75. From 0.25 on it
    // stays at 1.
    const float left = 1.0f - std::min(age / BURST_SHARE, 1.0f);
    return 1.0f - left * left;
}

} // namespace

std::vector<ParticleSystem*> ParticleSystem::Systems(bool withChildren) const
{
    // The cast lets the const IsAlive use the same list as the methods that change the systems.
    return withChildren ? Owner()->AllOnDescendants<ParticleSystem>()
                        : std::vector<ParticleSystem*>{const_cast<ParticleSystem*>(this)};
}

void ParticleSystem::Play(bool withChildren)
{
    for (ParticleSystem* system : Systems(withChildren)) {
        // A system that already plays keeps its time and numbering. Living particles of an earlier
        // run stay in either case.
        if (std::exchange(system->_isPlaying, true))
            continue;
        system->_time = 0.0f;
        system->_unborn = 0.0f;
        system->_emitted = 0;
        // Without this, the way moved since the last run would count as drift in the first step.
        system->_previousPlace = system->Owner()->Position();
    }
}

void ParticleSystem::Stop(bool withChildren)
{
    for (ParticleSystem* system : Systems(withChildren))
        system->_isPlaying = false;
}

void ParticleSystem::Clear(bool withChildren)
{
    for (ParticleSystem* system : Systems(withChildren))
        system->_particles.clear();
}

bool ParticleSystem::IsAlive(bool withChildren) const
{
    return std::ranges::any_of(Systems(withChildren), [](const ParticleSystem* system) {
        return system->_isPlaying || !system->_particles.empty();
    });
}

Color ParticleSystem::ColorOf(const Particle& particle) const
{
    return particle.StartColor * ColorOverLifetime.Evaluate(AgeOf(particle));
}

Vector2 ParticleSystem::SizeOf(const Particle& particle) const
{
    if (Targets.empty())
        return particle.StartSize;
    const float age = AgeOf(particle);
    // The size grows from 0 during the burst and then shrinks to 0.6, mostly near the end: at an
    // age of 0.5 it is still 0.95.
    return particle.StartSize * (BurstAt(age) * Lerp(1.0f, SIZE_AT_TARGET, age * age * age));
}

Vector3 ParticleSystem::WorldPositionOf(const Particle& particle) const
{
    return StaysInWorld ? particle.Position : Owner()->ToWorldPoint(particle.Position);
}

void ParticleSystem::OnEnabled()
{
    TweenRunner::AfterTweens().Add({*this, &ParticleSystem::Step});
    if (PlayOnEnable)
        Play(/*withChildren=*/false);
}

void ParticleSystem::OnDisabled()
{
    TweenRunner::AfterTweens().Remove({*this, &ParticleSystem::Step});
    // Nothing steps the particles any more, so IsAlive must not keep anyone waiting for them.
    Stop(/*withChildren=*/false);
    Clear(/*withChildren=*/false);
}

void ParticleSystem::Step() { Simulate(Clock::DeltaTime() * SimulationSpeed); }

void ParticleSystem::Simulate(float seconds)
{
    // This comes before Emit, as Add already moves new particles up to the end of the step.
    for (Particle& particle : _particles)
        Move(particle, seconds);
    std::erase_if(_particles, [](const Particle& particle) { return particle.RemainingLifetime <= 0.0f; });

    const Vector3 place = Owner()->Position();
    // Drift is measured in the system's seconds, like the ages it is multiplied with in Add, so
    // SimulationSpeed cancels out.
    _drift = seconds > 0.0f ? (place - _previousPlace) / seconds : Vector3::ZERO;
    _previousPlace = place;
    const float duration = std::max(Duration, SHORTEST_EMISSION);
    // A long step is cut at the end of the emission. What is left of it goes to the next loop, and
    // tells Emit how long ago its stretch ended.
    while (_isPlaying && seconds > 0.0f && _time < duration) {
        const float part = std::min(seconds, duration - _time);
        seconds -= part;
        Emit(part, seconds);
        _time += part;
        if (IsLooping && _time >= duration)
            _time = 0.0f;
    }
    // The system counts as playing until its last particle is gone, not just until the emission
    // ends.
    if (_time >= duration && _particles.empty())
        _isPlaying = false;
}

void ParticleSystem::Emit(float seconds, float secondsAgo)
{
    // The stretch includes its start but not its end, so a burst on the border of two steps comes
    // once. With _time 0.45 and a step of 0.1, a burst at 0.5 is already 0.05 old.
    for (const ParticleBurst& burst : Bursts)
        if (burst.Time >= _time && burst.Time < _time + seconds)
            for (int i = std::min(burst.Count, MaxParticles); i > 0; --i)
                Add(secondsAgo + _time + seconds - burst.Time);

    // At a rate of 30, a step of 0.05 gives 1.5: one particle is born now, 0.5 / 30 seconds before
    // the stretch ended, and 0.5 is kept.
    _unborn += std::max(EmissionRate, 0.0f) * seconds;
    const float whole = std::floor(_unborn);
    _unborn -= whole;
    // When there are more particles than there may be, only the youngest are made.
    for (int i = ToInt(std::min(whole, static_cast<float>(MaxParticles))); i-- > 0;)
        Add(secondsAgo + (_unborn + static_cast<float>(i)) / EmissionRate);
}

void ParticleSystem::Add(float age)
{
    if (ParticleCount() >= MaxParticles)
        return;
    const auto between = [this](Vector2 range) { return _random.Range(range.x, range.y); };
    const auto within = [this](float size) { return _random.Range(-0.5f, 0.5f) * size; };
    Particle particle;
    particle.FreePosition =
        Shape.Position + Vector3(within(Shape.Scale.x), within(Shape.Scale.y), within(Shape.Scale.z));
    particle.Velocity = Direction.Normalized() * between(StartSpeed);
    if (StaysInWorld) {
        // A system that moves at 4 m/s leaves a particle born 0.05 seconds ago 0.2 m behind it.
        particle.FreePosition = Owner()->ToWorldPoint(particle.FreePosition) - _drift * age;
        particle.Velocity = Owner()->Rotation() * particle.Velocity;
    }
    particle.Position = particle.FreePosition;
    particle.StartSize = StartSize;
    particle.StartColor = StartColor;
    particle.StartLifetime = particle.RemainingLifetime = between(StartLifetime);
    particle.Number = _emitted++;
    Move(particle, age);
    // A particle whose life was over before the step ended is never shown.
    if (particle.RemainingLifetime > 0.0f)
        _particles.push_back(particle);
}

void ParticleSystem::Move(Particle& particle, float seconds) const
{
    particle.RemainingLifetime -= seconds;
    particle.Velocity.y -= Gravity * seconds;
    particle.FreePosition += particle.Velocity * seconds;
    particle.Position = particle.FreePosition;
    if (Targets.empty())
        return;
    // The number picks the target, so with three targets particle 7 flies to the second. If that
    // object is gone, the particle flies free.
    const SceneObject* target = Targets[particle.Number % Targets.size()].Get();
    if (!target)
        return;
    // Both points must be in the same space as FreePosition.
    const Vector3 middle = StaysInWorld ? Owner()->ToWorldPoint(Shape.Position) : Shape.Position;
    const Vector3 end = StaysInWorld ? target->Position() : Owner()->ToLocalPoint(target->Position());
    const float age = AgeOf(particle);
    // Particles fly slowly at first, and are there with their last breath.
    const float share = age * age;
    const Vector3 start = Lerp(middle, particle.FreePosition, BurstAt(age));
    const Vector3 way = end - start;
    particle.Position =
        start + way * share + Vector3{-way.y, way.x, 0.0f} * (ARC * std::sin(std::numbers::pi_v<float> * share));
}

} // namespace Engine
