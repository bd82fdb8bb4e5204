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
    Vector3 FreePosition; ///< where it would be without a target
    uint32_t Number = 0; ///< since the system began to play
};

/// So many particles at once, at a time of the emission.
struct ParticleBurst {
    float Time = 0.0f;
    int Count = 0;

    FIELDS(FIELD(Time), FIELD(Count))
};

/// A box in which particles begin. A size of 0 is a point.
struct ParticleShape {
    Vector3 Position;
    Vector3 Scale;

    FIELDS(FIELD(Position), FIELD(Scale))
};

/// Emits particles and moves each of them, whether anybody draws them or not: the game waits for their lives.
/// Everything public may be changed while it plays.
///
/// Without a word it is ten particles at once, and no more than ten: whoever waits for a full swarm gets one. Smoke
/// that rises for ever, drawn by a `ParticleRenderer` beside it, would be
///
///     "ParticleSystem": {"IsLooping": true, "EmissionRate": 30, "Bursts": [], "MaxParticles": 100,
///                        "StartLifetime": [1, 2], "StartSpeed": [0.5, 0.8], "StartSize": 0.2,
///                        "ColorOverLifetime": {"Alphas": [[0.5, 0], [0, 1]]}}
///
/// and coins that fly to a counter `{"MaxParticles": 15, "Bursts": [{"Count": 15}], "Targets": ["/Hud/Counter"]}`.
class ParticleSystem final : public Behaviour {
public:
    float Duration = 1.0f; ///< seconds of emission; a loop begins it again
    bool IsLooping = false;
    int MaxParticles = 10; ///< alive at one time
    float EmissionRate = 0.0f; ///< a second
    List<ParticleBurst> Bursts = {ParticleBurst{0.0f, 10}};
    ParticleShape Shape;

    // Between the two, evenly.
    Vector2 StartLifetime{1.0f, 1.0f};
    Vector2 StartSpeed; ///< along `Direction`
    Vector3 Direction = Vector3::UP;
    Vector2 StartSize{1.0f, 1.0f}; ///< width and height
    Color StartColor = Color::WHITE;
    Gradient ColorOverLifetime; ///< multiplied with the start colour
    float Gravity = 0.0f; ///< m/s² downward
    float SimulationSpeed = 1.0f;
    bool StaysInWorld = false; ///< particles stay behind when the system moves
    /// Where particles end their lives, one target after the other: they burst out of the middle, fly there in an arc
    /// and get smaller on the way. Without any they fly free.
    List<Ref<SceneObject>> Targets;

    bool UsesTextureSheet = false;
    int TextureSheetCycles = 1;
    bool PlayOnEnable = true;

    // With the systems on the objects below, unless told otherwise:
    /// Goes on, or begins when it was stopped or is over.
    void Play(bool withChildren = true);
    /// Emits no more; what lives lives on.
    void Stop(bool withChildren = true);
    /// All particles are gone at once.
    void Clear(bool withChildren = true);
    /// Emits, or will, or has living particles.
    bool IsAlive(bool withChildren = true) const;

    /// Begun, and neither stopped nor at its end.
    bool IsPlaying() const { return _isPlaying; }
    int ParticleCount() const { return static_cast<int>(_particles.size()); }
    /// The oldest first.
    const std::vector<Particle>& Particles() const { return _particles; }
    Color ColorOf(const Particle& particle) const;
    Vector2 SizeOf(const Particle& particle) const;
    Vector3 WorldPositionOf(const Particle& particle) const;

    /// Moves everything on by so much of its time.
    void Simulate(float seconds);

private:
    void OnEnabled() override;
    void OnDisabled() override;

    std::vector<ParticleSystem*> Systems(bool withChildren) const;
    void Step();
    /// All that begins within so many seconds, which ended so long ago.
    void Emit(float seconds, float secondsAgo);
    void Add(float age);
    void Move(Particle& particle, float seconds) const;

    std::vector<Particle> _particles;
    Random _random{1}; ///< its own: effects never change what the game draws by lot
    uint32_t _emitted = 0;
    float _time = 0.0f; ///< of the emission
    float _unborn = 0.0f; ///< share of the next particle
    bool _isPlaying = false;
    Vector3 _previousPlace; ///< of the system, in the world
    Vector3 _drift; ///< of the system, in metres a second: what stays in the world is born along its way

    FIELDS(FIELD(Duration), FIELD(IsLooping), FIELD(MaxParticles), FIELD(EmissionRate), FIELD(Bursts), FIELD(Shape),
           FIELD(StartLifetime), FIELD(StartSpeed), FIELD(Direction), FIELD(StartSize), FIELD(StartColor),
           FIELD(ColorOverLifetime), FIELD(Gravity), FIELD(SimulationSpeed), FIELD(StaysInWorld), FIELD(Targets),
           FIELD(UsesTextureSheet), FIELD(TextureSheetCycles), FIELD(PlayOnEnable))
};

} // namespace Engine
