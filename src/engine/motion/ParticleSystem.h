#pragma once

#include <cstdint>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Gradient.h"
#include "engine/base/List.h"
#include "engine/base/Random.h"
#include "engine/base/Ref.h"
#include "engine/scene/Behaviour.h"
#include "engine/scene/Fields.h"
#include "engine/scene/SceneObject.h"

namespace Engine {

/// One spark, coin or puff of smoke. Its place is in the system's space, unless the system says otherwise.
struct Particle {
    Vector3 Position;
    Vector3 Velocity;
    Vector2 StartSize;
    Color StartColor;
    float StartLifetime = 0.0f; ///< seconds
    float RemainingLifetime = 0.0f;
    Vector3 FreePosition; ///< The place where the particle would be without a target.
    uint32_t Number = 0; ///< The particle's number since the system began to play.
};

/// A number of particles that begin at once, at a time of the emission.
struct ParticleBurst {
    float Time = 0.0f;
    int Count = 0;

    FIELDS(FIELD(Time), FIELD(Count))
};

/// A box in which particles begin. With a size of 0 it is a point.
struct ParticleShape {
    Vector3 Position;
    Vector3 Scale;

    FIELDS(FIELD(Position), FIELD(Scale))
};

/// Emits particles and moves each of them, whether anybody draws them or not: the game waits for their lives.
/// Everything public may be changed while it plays.
///
/// By default it emits ten particles at once, and no more than ten: whoever waits for a full swarm gets one. Smoke that
/// rises for ever, drawn by a `ParticleRenderer` beside it, would be
///
///     "ParticleSystem": {"IsLooping": true, "EmissionRate": 30, "Bursts": [], "MaxParticles": 100,
///                        "StartLifetime": [1, 2], "StartSpeed": [0.5, 0.8], "StartSize": 0.2,
///                        "ColorOverLifetime": {"Alphas": [[0.5, 0], [0, 1]]}}
///
/// and coins that fly to a counter `{"MaxParticles": 15, "Bursts": [{"Count": 15}], "Targets": ["/Hud/Counter"]}`.
class ParticleSystem final : public Behaviour {
public:
    float Duration = 1.0f; ///< The seconds of emission. A loop then begins it again.
    bool IsLooping = false;
    int MaxParticles = 10; ///< The most particles that may be alive at one time.
    float EmissionRate = 0.0f; ///< The number of particles a second.
    List<ParticleBurst> Bursts = {ParticleBurst{0.0f, 10}};
    ParticleShape Shape;

    // Each particle lives for a time between these two, evenly spread.
    Vector2 StartLifetime{1.0f, 1.0f};
    Vector2 StartSpeed; ///< The speed along `Direction`, between these two.
    Vector3 Direction = Vector3::UP;
    Vector2 StartSize{1.0f, 1.0f}; ///< The width and height.
    Color StartColor = Color::WHITE;
    Gradient ColorOverLifetime; ///< The colours are multiplied with the start colour.
    float Gravity = 0.0f; ///< The pull downward in m/s².
    float SimulationSpeed = 1.0f;
    bool StaysInWorld = false; ///< Particles stay behind when the system moves.
    /// Particles end their lives at these objects, one target after the other: they burst out of the middle, fly there
    /// in an arc and get smaller on the way. Without any targets they fly free.
    List<Ref<SceneObject>> Targets;

    bool UsesTextureSheet = false;
    int TextureSheetCycles = 1;
    bool PlayOnEnable = true;

    // These act on the systems of the objects below as well, unless told otherwise.
    /// Goes on, or begins when the system was stopped or is over.
    void Play(bool withChildren = true);
    /// Ends the emission. Living particles live on.
    void Stop(bool withChildren = true);
    /// Removes all particles at once.
    void Clear(bool withChildren = true);
    /// Answers whether the system emits, or will emit, or has living particles.
    bool IsAlive(bool withChildren = true) const;

    /// Answers whether the system has begun, and was neither stopped nor came to its end.
    bool IsPlaying() const { return _isPlaying; }
    int ParticleCount() const { return static_cast<int>(_particles.size()); }
    /// Gives the living particles, the oldest first.
    const std::vector<Particle>& Particles() const { return _particles; }
    Color ColorOf(const Particle& particle) const;
    Vector2 SizeOf(const Particle& particle) const;
    Vector3 WorldPositionOf(const Particle& particle) const;

    /// Moves everything on by this many seconds of the system's time.
    void Simulate(float seconds);

private:
    void OnEnabled() override;
    void OnDisabled() override;

    std::vector<ParticleSystem*> Systems(bool withChildren) const;
    void Step();
    /// Emits all particles that begin within a stretch of time that ended a while ago. Both are in seconds.
    void Emit(float seconds, float secondsAgo);
    void Add(float age);
    void Move(Particle& particle, float seconds) const;

    std::vector<Particle> _particles;
    /// The system has random numbers of its own, so that effects never change what the game draws by lot.
    Random _random{1};
    uint32_t _emitted = 0;
    float _time = 0.0f; ///< The time of the emission.
    float _unborn = 0.0f; ///< The share of the next particle that has come together so far.
    bool _isPlaying = false;
    Vector3 _previousPlace; ///< The system's previous place in the world.
    /// The system's own speed in metres a second. Particles that stay in the world are born along its way.
    Vector3 _drift;

    FIELDS(FIELD(Duration), FIELD(IsLooping), FIELD(MaxParticles), FIELD(EmissionRate), FIELD(Bursts), FIELD(Shape),
           FIELD(StartLifetime), FIELD(StartSpeed), FIELD(Direction), FIELD(StartSize), FIELD(StartColor),
           FIELD(ColorOverLifetime), FIELD(Gravity), FIELD(SimulationSpeed), FIELD(StaysInWorld), FIELD(Targets),
           FIELD(UsesTextureSheet), FIELD(TextureSheetCycles), FIELD(PlayOnEnable))
};

} // namespace Engine
