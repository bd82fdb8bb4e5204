#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Event.h"
#include "engine/base/Gradient.h"
#include "engine/base/Random.h"
#include "engine/scene/Fields.h"

class SoundBehaviour;
class SoundClip;

namespace Engine {
class GradientEffect;
class Graphic;
class HsvEffect;
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace UISystem {
class UIButton;
}

// These are the parts of the wheel of fortune, beside the wheel that turns.

namespace WheelOfFortune {

/// A tenth of the wheel, with a prize.
class WheelSegment final : public Engine::Behaviour {
public:
    Engine::UniqueEvent<const Engine::Text&> OnRewardClick; ///< Tells the id of the reward's template.

    void SetupItem(const Engine::Text& templateId, std::shared_ptr<Engine::Sprite> icon, bool isButtonEnabled,
                   float iconWidth, std::string_view title);
    void SetBackColor(const Engine::Gradient& gradient);
    void SetKnobColor(Engine::Color color);
    /// Puts the segment's content above the backs of all segments.
    void SetContentRoot(Engine::SceneObject& root);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_gradient), FIELD(_lblCount), FIELD(_imgIcon), FIELD(_knob), FIELD(_btn))

private:
    void HandleClick(UISystem::UIButton&) { OnRewardClick.Raise(_templateId); }

    Engine::Ref<Engine::GradientEffect> _gradient;
    Engine::Ref<Engine::Label> _lblCount;
    Engine::Ref<Engine::Image> _imgIcon;
    Engine::Ref<Engine::Graphic> _knob;
    Engine::Ref<UISystem::UIButton> _btn;

    Engine::Text _templateId = "";
};

/// The ring around the wheel.
class WheelHolder final : public Engine::Behaviour {
public:
    void ToNormal() { SetHue(_normalHue); }
    void ToPremium() { SetHue(_premiumHue); }

    FIELDS(FIELD(_backSegments), FIELD(_normalHue), FIELD(_premiumHue))

private:
    void SetHue(float hue);

    Engine::List<Engine::Ref<Engine::HsvEffect>> _backSegments;
    float _normalHue = 0.0f;
    float _premiumHue = 0.0f;
};

/// A lamp on the ring.
class WheelLight final : public Engine::Behaviour {
public:
    void SetActive(bool isActive);
    /// Sets the brightness, from 0 to 1.
    void SetBrightness(float brightness);
    bool IsActive() const { return _isActive; }
    float Brightness() const { return _brightness; }

    FIELDS(FIELD(_imgDimLight), FIELD(_imgBrightLight), FIELD(_brightColor))

private:
    void Redraw();

    Engine::Ref<Engine::Graphic> _imgDimLight;
    Engine::Ref<Engine::Graphic> _imgBrightLight;
    Engine::Color _brightColor = Engine::Color::WHITE;
    bool _isActive = false;
    float _brightness = 0.0f;
};

/// Lets light run around the ring.
class WheelLightController final : public Engine::Behaviour {
public:
    /// There is a lamp every 15 degrees, but for the place at the top, which the pointer has.
    static constexpr int LIGHT_COUNT = 23;

    void ToNormal() { Rest(/*isPremium=*/false); }
    void ToPremium() { Rest(/*isPremium=*/true); }
    void Roll() { SetLoop(0.25f, LightState::Roll); }
    void EndRoll() { SetLoop(1.2f, LightState::Idle); }

    void OnCreated() override;
    void OnUpdate() override;

    FIELDS(FIELD(_templateLight), FIELD(_brightnessCurve))

private:
    enum class LightState : int32_t { None, Idle, Roll };

    void SpawnLights();
    void Rest(bool isPremium);
    /// Sets the speed and the kind of the running light, which goes on from its present place.
    void SetLoop(float seconds, LightState state);

    Engine::Ref<WheelLight> _templateLight;
    Engine::Curve _brightnessCurve;

    std::vector<Engine::Ref<WheelLight>> _lights; ///< The lamps clockwise, from the first beside the top.
    bool _isPremium = false;
    float _updateTime = 0.0f;
    float _brightnessLoopDuration = 1.5f;
    LightState _state = LightState::None;
};

/// The pointer over the wheel. Each peg that passes bends it and makes it click, and then it springs back.
class WheelPin final : public Engine::Behaviour {
public:
    /// Has to be called when the wheel turns. The angle is in degrees clockwise since the turn began.
    void OnWheelTurned(float angle);

    void OnEnabled() override;
    void OnFixedUpdate() override;

    FIELDS(FIELD(_hitSound), FIELD(_pinHitClips))

private:
    void HandleHit();

    Engine::Ref<SoundBehaviour> _hitSound;
    Engine::List<std::shared_ptr<SoundClip>> _pinHitClips;

    size_t _pinHitIndex = 0;
    Engine::Random _random{1};
    float _angle = 0.0f; ///< The angle of the wheel.
    float _bend = 0.0f; ///< degrees
    float _bendSpeed = 0.0f; ///< degrees a second
};

class WheelSpinButton final : public Engine::Behaviour {
public:
    Engine::UniqueEvent<> OnButtonClick;

    void ToNormal();
    /// Shows the price of a turn, which is 0 when the player has a ticket.
    void ToPremium(uint64_t price);

    void OnEnabled() override;
    void OnDisabled() override;

    FIELDS(FIELD(_button), FIELD(_buttonBack), FIELD(_imgSilver))

private:
    void HandleClick(UISystem::UIButton&) { OnButtonClick.Raise(); }

    Engine::Ref<UISystem::UIButton> _button;
    Engine::Ref<Engine::HsvEffect> _buttonBack;
    Engine::Ref<Engine::SceneObject> _imgSilver; ///< The picture of the currency beside the price.
};

} // namespace WheelOfFortune
