#pragma once

#include <optional>

#include "engine/base/Curve.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Image.h"

// Small effects that the authors of scenes hang on their objects, and call by their events.

namespace Gameplay {

/// Flashes the image on its object.
class HitBlink final : public Engine::Behaviour {
public:
    void BlinkWithDelay(float delay);
    void Blink();
    void StopBlink();

    void OnCreated() override;
    void OnUpdate() override;

    FIELDS(FIELD(_animationCurve))

private:
    Engine::Ref<Engine::Image> _blinkImage;
    Engine::Curve _animationCurve; ///< The opacity over seconds.
    Engine::Color _startColor;
    Engine::Color _endColor;
    float _time = 0.0f;
    float _animationDelay = 0.15f; ///< The seconds that a flash lasts.
};

/// Slow motion that comes back to the usual pace by itself.
class SlowdownManager final : public Engine::Behaviour {
public:
    void Slowdown();

    void OnUpdate() override;
    /// Ends the slow motion, as nobody else would.
    void OnDisabled() override;

    FIELDS(FIELD(slowdown), FIELD(slowdownDuration), FIELD(curve))

private:
    void SetPace(float pace) const;
    void End();

    float slowdown = 0.5f; ///< The pace at the start.
    float slowdownDuration = 2.0f; ///< real seconds
    /// The way from the slowest pace to the usual one.
    Engine::Curve curve = Engine::Curve::Linear(0.0f, 0.0f, 1.0f, 1.0f);

    float _unscaledFixedDeltaTime = 0.0f;
    float _currentSlowdownDuration = -1.0f; ///< The real seconds that are left. Below 0 there is no slow motion.
};

/// Switches its object off or on, a moment after it was shown.
class GameObjectActivator final : public Engine::Behaviour {
public:
    float TimeToDeactivate = 0.5f;
    bool PlayOnEnable = true;
    bool Active = false; ///< Whether the object is on after that moment.

    void Play();
    void Stop();

    void OnEnabled() override;

    FIELDS(FIELD(TimeToDeactivate), FIELD(PlayOnEnable), FIELD(Active))

private:
    void Switch() { Owner()->SetActive(Active); }
};

/// Marks an object that others refer to.
class ReferencedFrom final : public Engine::Behaviour {
public:
    FIELDS()
};

} // namespace Gameplay
