#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Material;
class ParticleSystem;
class Renderer;
} // namespace Engine

namespace UISystem {

/// A swarm of coins, or of other things that were earned, that flies to their counter. Each of its systems throws all
/// its particles at once, and they end their lives at the end of the path.
class CoinFlow final : public Engine::Behaviour {
public:
    static constexpr float PARTICLE_LIFETIME_THRESHOLD = 0.4f;

    Engine::Event<> OnFlowEnded;
    /// The whole swarm is well on its way. The event comes in each frame in which that holds, and at the latest right
    /// before the end, so that whoever waits for it always goes on, however long the frames are.
    Engine::Event<> OnFlowReachThreshold;
    /// Tells in each frame the share of the swarm that has arrived, which is always 1 in the end.
    Engine::Event<float> OnFlowCompletionProgressUpdated;

    // These positions are in the world.
    void SetStartPosition(Engine::Vector3 position);
    void SetEndPosition(Engine::Vector3 position);
    void SetMaterial(const std::shared_ptr<Engine::Material>& material);
    /// Sets the animation of the particles' picture. With 0 cycles, the present number stays.
    void SetTextureSheetSetup(bool shouldUseTextureSheet, int textureSheetCycles);

    /// Plays the flight from its start, also when the swarm is on its way.
    void Play();

    void OnCreated() override;
    void OnDisabled() override;

    FIELDS(FIELD(_objPathEnd), FIELD(_particleDatas, 1))

private:
    struct ParticleData {
        Engine::Ref<Engine::ParticleSystem> System;
        Engine::Ref<Engine::Renderer> Renderer; ///< Without a renderer, the one on the system's object is taken.
        FIELDS(FIELD(System), OPTIONAL(Renderer))
    };

    void TrackParticlesProgress();
    bool IsThresholdReached() const;
    void End();

    Engine::Ref<Engine::SceneObject> _objPathEnd;
    Engine::List<ParticleData> _particleDatas;

    Engine::Routine _flight;
    int _totalParticles = 0;
    int _maxLiveParticles = 0;
    bool _isPlaying = false;
    bool _hasReachedThreshold = false;
};

} // namespace UISystem
