#pragma once

#include <memory>

#include "core/data/EffectVisuals.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Fields.h"

namespace Engine {
class Animator;
class Image;
class Material;
class Sprite;
} // namespace Engine

namespace UISystem {

/// Calculates the tint on its object, for people who design a screen.
class HSVApplier final : public Engine::Behaviour {
public:
    /// Calculates the tint from the green of the common button to that of this kind.
    void ApplyButtonHSVToGreenButton();
    /// Calculates the tint from the colour that the effect aims at to the one named here.
    void ApplyTargetColor();

    FIELDS(FIELD(ButtonType), FIELD(_targetColor))

private:
    Client::VisualHSVConfig::HSVButtonType ButtonType{};
    Engine::Color _targetColor = Engine::Color::WHITE;
};

/// Lays its object out once more at the end of the frame in which it appears, for texts that are set meanwhile.
class DelayedLayoutRebuild final : public Engine::Behaviour {
public:
    void OnEnabled() override;

    FIELDS()
};

/// Shows one sprite after the other on the image on its object, from its creation until it is first switched off.
class UIImageAnimation final : public Engine::Behaviour {
public:
    void OnCreated() override;
    void OnDisabled() override;

    FIELDS(FIELD(TimeBetweenImages), FIELD(loop), FIELD(destroyOnEnd), FIELD(sprites))

private:
    void UpdateImage();

    float TimeBetweenImages = 0.5f; ///< seconds
    bool loop = true;
    bool destroyOnEnd = false; ///< With a loop, the end is that of the first round.
    Engine::List<std::shared_ptr<Engine::Sprite>> sprites;

    size_t _index = 0;
};

/// The parts of a round clock.
class VisualTimer final : public Engine::Behaviour {
public:
    FIELDS(FIELD(_imgTimerBack), FIELD(_imgClockhand), OPTIONAL(_animator))

private:
    Engine::Ref<Engine::Image> _imgTimerBack;
    Engine::Ref<Engine::Image> _imgClockhand;
    Engine::Ref<Engine::Animator> _animator;
};

/// The switch for vibration, which the player feels when it goes on.
class VibrationButton final : public Engine::Behaviour {
public:
    Engine::Event<> OnClick;

    void Setup(bool enable, bool enableEffect);

    void OnEnabled() override;
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(CrossLine))

private:
    void HandleClick() { OnClick.Raise(); }

    Engine::Ref<Engine::SceneObject> CrossLine; ///< The line is seen while vibration is off.
    Engine::Subscriptions _subscriptions;
};

/// Lets the pattern of a background drift.
class PatternBackScroll final : public Engine::Behaviour {
public:
    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_matPrint), FIELD(Speed))

private:
    void UpdatePatternParalax();

    std::shared_ptr<Engine::Material> _matPrint;
    float Speed = 0.2f; ///< The speed in pictures a second.
    float _offset = 0.0f;
};

/// Puts an avatar into its frame, for people who draw avatars.
class AvatarFitter final : public Engine::Behaviour {
public:
    void Fit();

    FIELDS(OPTIONAL(AvatarGO), OPTIONAL(NewAvatarGO))

private:
    Engine::Ref<Engine::SceneObject> AvatarGO;
    Engine::Ref<Engine::SceneObject> NewAvatarGO;
    Engine::Ref<Engine::SceneObject> _instaledGO;
};

} // namespace UISystem
