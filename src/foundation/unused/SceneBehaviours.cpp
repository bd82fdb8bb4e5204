#include "foundation/unused/SceneBehaviours.h"

#include <algorithm>

using Engine::ParticleSystem;
using Engine::Ref;

namespace Utilities {

void ParticleSystemDisabler::OnEnabled()
{
    _waitDuration = 0.0f;
    for (const Ref<ParticleSystem>& system : _particleSystems)
        if (system)
            _waitDuration = std::max(_waitDuration, system->Duration);
    if (!_particleSystems.empty())
        StartRoutine(DisableAfterLast());
}

Engine::Routine ParticleSystemDisabler::DisableAfterLast()
{
    constexpr float SECONDS_BETWEEN_LOOKS = 0.25f;
    const auto isAlive = [](const Ref<ParticleSystem>& system) { return system && system->IsAlive(); };
    do {
        co_await Engine::Seconds{_waitDuration};
        _waitDuration = SECONDS_BETWEEN_LOOKS;
    } while (std::ranges::any_of(_particleSystems, isAlive));
    Owner()->SetActive(false);
}

} // namespace Utilities
