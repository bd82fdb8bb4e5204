#pragma once

#include "engine/base/Curve.h"
#include "engine/scene/Fields.h"
#include "engine/view/Renderer.h"

namespace Gameplay {

/// The light over the pins, which is a part of a room's own scene. It flares up when the ball hits the lane.
class PindeckGlowBlink final : public Engine::Behaviour {
public:
    void Blink() { _time = _duration; }
    void StopBlink();

    void OnUpdate() override;

    FIELDS(FIELD(_renderers), FIELD(_blinkCurve), FIELD(_duration))

private:
    void SetGlow(float glow);

    Engine::List<Engine::Ref<Engine::Renderer>> _renderers;
    Engine::Curve _blinkCurve; ///< The strength over 0 to 1 of the time.
    float _duration = 1.0f; ///< seconds
    float _time = 0.0f; ///< The seconds that are left.
};

} // namespace Gameplay
