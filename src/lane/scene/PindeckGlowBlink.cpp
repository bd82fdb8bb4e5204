#include "lane/scene/PindeckGlowBlink.h"

#include "engine/base/Clock.h"

namespace Gameplay {

void PindeckGlowBlink::StopBlink()
{
    if (_time <= 0.0f)
        return;
    _time = 0.0f;
    SetGlow(0.0f);
}

void PindeckGlowBlink::OnUpdate()
{
    if (_time <= 0.0f)
        return;
    SetGlow(_blinkCurve.Evaluate(1.0f - _time / _duration));
    _time -= Engine::Clock::DeltaTime();
    if (_time <= 0.0f) {
        _time = 0.0f;
        SetGlow(0.0f);
    }
}

void PindeckGlowBlink::SetGlow(float glow)
{
    for (const auto& renderer : _renderers)
        if (renderer)
            renderer->OwnMaterial()->SetFloat("_BallImpact", Engine::Clamp01(glow));
}

} // namespace Gameplay
