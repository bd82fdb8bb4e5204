/*
 * Runs a group of particle systems as one flight and reports on it through events. Play restarts
 * the systems, schedules TrackParticlesProgress and starts a routine that calls End once the time
 * is up. The tracking derives the threshold and the progress from the live particles, whereas End
 * goes by time alone and raises the closing events. OnDisabled stops the tracking without raising
 * an event.
 */
#include "ui/widgets/CoinFlow.h"

#include <algorithm>

#include "engine/motion/ParticleSystem.h"
#include "engine/view/ParticleRenderer.h"
#include "foundation/Director.h"

using Engine::ParticleSystem;

namespace UISystem {

void CoinFlow::OnCreated()
{
    // The loop below dereferences each System, so entries without one have to go first.
    std::erase_if(_particleDatas.Items(), [](const ParticleData& data) { return !data.System; });
    for (ParticleData& data : _particleDatas) {
        data.System->PlayOnEnable = false;
        if (data.System->Targets.empty())
            data.System->Targets = {_objPathEnd};
        if (!data.Renderer)
            data.Renderer = data.System->Owner()->FindBehaviour<Engine::Renderer>();
        if (!data.Renderer)
            data.Renderer = data.System->Owner()->AddBehaviour<Engine::ParticleRenderer>();
    }
}

void CoinFlow::SetStartPosition(Engine::Vector3 position) { Owner()->SetPosition(position); }

void CoinFlow::SetEndPosition(Engine::Vector3 position)
{
    if (_objPathEnd)
        _objPathEnd->SetPosition(position);
}

void CoinFlow::SetMaterial(const std::shared_ptr<Engine::Material>& material)
{
    for (const ParticleData& data : _particleDatas)
        if (data.Renderer)
            data.Renderer->SetSharedMaterial(material);
}

void CoinFlow::SetTextureSheetSetup(bool shouldUseTextureSheet, int textureSheetCycles)
{
    for (const ParticleData& data : _particleDatas) {
        if (!data.System)
            continue;
        data.System->UsesTextureSheet = shouldUseTextureSheet;
        if (shouldUseTextureSheet && textureSheetCycles > 0)
            data.System->TextureSheetCycles = textureSheetCycles;
    }
}

// --- On its way

void CoinFlow::Play()
{
    constexpr float REST_SECONDS = 0.5f;
    _totalParticles = 0;
    float duration = 0.0f;
    for (const ParticleData& data : _particleDatas) {
        if (!data.System)
            continue;
        data.System->Stop();
        data.System->Clear();
        data.System->Play();
        _totalParticles += data.System->MaxParticles;
        // The slowest system sets the time of the flight: durations of 1 and 1.5 seconds, with the
        // rest of 0.5, bring the end after 2 seconds.
        duration = std::max(duration, data.System->Duration);
    }
    // The routine of an earlier flight must not live on, or its End would cut the new flight
    // short.
    _flight.Stop();
    _flight = StartRoutine([this, seconds = duration + REST_SECONDS]() -> Engine::Routine {
        co_await Engine::Seconds{seconds};
        End();
    });
    _isPlaying = false; // The first call of the tracking comes before the first particle.
    Director::Instance().StateScheduler().ScheduleUpdate({*this, &CoinFlow::TrackParticlesProgress}, 0.0f);
    _maxLiveParticles = 0;
    _hasReachedThreshold = false;
    _isPlaying = true;
}

void CoinFlow::TrackParticlesProgress()
{
    if (!_isPlaying)
        return;
    if (IsThresholdReached()) {
        _hasReachedThreshold = true;
        OnFlowReachThreshold.Raise();
    }
    int live = 0;
    for (const ParticleData& data : _particleDatas)
        live += data.System ? data.System->ParticleCount() : 0;
    float progress = 0.0f;
    // Before the peak has reached the total, a low count means that particles are still to appear,
    // so the progress stays 0. After that, a falling count means arrivals: with 20 particles in
    // total and 5 alive, the progress is 1 - 5 / 20 = 0.75.
    if (_maxLiveParticles < _totalParticles)
        _maxLiveParticles = std::max(_maxLiveParticles, live);
    else if (_totalParticles > 0)
        progress = 1.0f - static_cast<float>(live) / static_cast<float>(_totalParticles);
    OnFlowCompletionProgressUpdated.Raise(progress);
}

bool CoinFlow::IsThresholdReached() const
{
    // An entry without a system does not hold the others up. A system counts only while its full
    // number of particles is alive, so the condition ceases to hold once the first of them has
    // died.
    return std::ranges::all_of(_particleDatas, [](const ParticleData& data) {
        return !data.System
            || (data.System->ParticleCount() == data.System->MaxParticles
                && std::ranges::all_of(data.System->Particles(), [](const Engine::Particle& particle) {
                       // This is the share of its life that a particle has behind it: with 1 of 2
                       // seconds remaining it is 0.5, which passes the threshold of 0.4.
                       return 1.0f - particle.RemainingLifetime / particle.StartLifetime >= PARTICLE_LIFETIME_THRESHOLD;
                   }));
    });
}

void CoinFlow::End()
{
    // The tracking ends first, so that no smaller progress follows the final 1.
    Director::Instance().StateScheduler().Unschedule({*this, &CoinFlow::TrackParticlesProgress});
    _isPlaying = false;
    // One long frame, for instance after a phone call, may have seen the swarm come and go.
    if (!std::exchange(_hasReachedThreshold, true))
        OnFlowReachThreshold.Raise();
    OnFlowCompletionProgressUpdated.Raise(1.0f);
    OnFlowEnded.Raise();
}

void CoinFlow::OnDisabled()
{
    _isPlaying = false;
    Director::Instance().StateScheduler().Unschedule({*this, &CoinFlow::TrackParticlesProgress});
}

} // namespace UISystem
