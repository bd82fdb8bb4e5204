#include "screens/match/hud/FamePointFXHolder.h"

#include <algorithm>

#include "engine/motion/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "ui/windows/EffectView.h"

namespace UISystem {

void FamePointFXHolder::ShowPredictedFP(FamePointsValuesTypes type, float fpByTypeProgress)
{
    const auto effect = std::ranges::find(_famePointFXs, type, &FamePointFX::Type);
    if (effect == _famePointFXs.end())
        return;
    effect->Score = std::clamp(fpByTypeProgress, 0.0f, 1.0f) * static_cast<float>(_maxParticles);
    effect->View->Owner()->SetActive(true);
    if (!effect->System->IsPlaying())
        effect->System->Play();
}

void FamePointFXHolder::ResetScores()
{
    for (FamePointFX& effect : _famePointFXs)
        effect.Score = 0.0f;
}

void FamePointFXHolder::StopEmittion()
{
    for (const FamePointFX& effect : _famePointFXs)
        effect.System->Stop();
}

void FamePointFXHolder::Clear()
{
    for (const FamePointFX& effect : _famePointFXs)
        effect.View->Owner()->SetActive(false);
}

void FamePointFXHolder::OnLateUpdate()
{
    constexpr float SMALLEST = 0.3f;
    if (!_ballTransform)
        return;
    const float intensity = _fpIntencityCurve.Evaluate(_ballTransform->Position().z);
    for (const FamePointFX& effect : _famePointFXs) {
        effect.System->EmissionRate = intensity * effect.Score;
        // Once the ball is far, there are no new particles, and those that still fly come to their end.
        effect.System->SimulationSpeed = intensity > 0.0f ? 2.0f * intensity : 2.0f;
        // The size of the system's particles stays as it is, and its object grows.
        const float scale = intensity + SMALLEST;
        effect.System->Owner()->SetLocalScale({scale, scale, scale});
    }
}

} // namespace UISystem
