/*
 * Drives the parts around a prize wheel: the look of its segments, the hue of its ring, the lamps,
 * the pointer and the spin button. Segments and the spin button listen to their UIButton while
 * enabled and pass a click on as an event of their own. The lamps run on frame time: a mode and a
 * loop length set from outside decide how OnUpdate spreads the brightness. The pointer works in
 * two places that share the wheel's angle: OnWheelTurned stores it and plays the click, and the
 * fixed update reads it to bend the pointer.
 */
#include "screens/events/wheel/WheelParts.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/data/Localization.h"
#include "engine/base/Clock.h"
#include "engine/base/Utf.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundBehaviour.h"
#include "foundation/sound/SoundsData.h"
#include "ui/widgets/UIButton.h"

using namespace Engine;
using Client::Localization;

namespace WheelOfFortune {

// --- A segment

void WheelSegment::SetupItem(const Text& templateId, std::shared_ptr<Sprite> icon, bool isButtonEnabled,
                             float iconWidth, std::string_view title)
{
    _templateId = templateId;
    // The null test must come before the move below, which leaves the pointer empty and would
    // switch the image off.
    _imgIcon->SetEnabled(icon != nullptr);
    _imgIcon->SetSprite(std::move(icon));
    _imgIcon->SetTakesHits(isButtonEnabled);
    _imgIcon->Rectangle().SetWidth(iconWidth);
    _lblCount->SetText(title);
}

void WheelSegment::SetBackColor(const Gradient& gradient) { _gradient->SetGradient(gradient); }

void WheelSegment::SetKnobColor(Color color) { _knob->SetColor(color); }

void WheelSegment::SetContentRoot(SceneObject& root)
{
    for (SceneObject* part : {_lblCount->Owner(), _imgIcon->Owner(), _knob->Owner()})
        part->SetParent(&root);
}

void WheelSegment::OnEnabled() { _btn->Command().OnClick.Add({*this, &WheelSegment::HandleClick}); }

void WheelSegment::OnDisabled()
{
    // Removes what OnEnabled added, so that enabling the segment again does not lead to two events
    // for one click.
    if (_btn)
        _btn->Command().OnClick.Remove({*this, &WheelSegment::HandleClick});
}

// --- The ring and its lamps

void WheelHolder::SetHue(float hue)
{
    for (const auto& segment : _backSegments)
        segment->Hue = hue;
}

void WheelLight::SetActive(bool isActive)
{
    _isActive = isActive;
    Redraw();
}

void WheelLight::SetBrightness(float brightness)
{
    _brightness = std::clamp(brightness, 0.0f, 1.0f);
    Redraw();
}

void WheelLight::Redraw()
{
    // The bright picture lies over the dim one and only its alpha changes, so a lamp at brightness
    // 0 still shows its dim picture, while an inactive one shows neither.
    _imgDimLight->Owner()->SetActive(_isActive);
    _imgBrightLight->Owner()->SetActive(_isActive);
    _imgBrightLight->SetColor(_brightColor.WithAlpha(_brightness));
}

void WheelLightController::OnCreated() { SpawnLights(); }

void WheelLightController::SpawnLights()
{
    // Sine gives x and cosine gives y, so the angle counts clockwise from the top. Lamp 6 stands
    // at 90 degrees, at (465, 0), and lamp 23 at 345 degrees, which leaves the top free.
    constexpr float DEGREES_BETWEEN = 15.0f;
    constexpr float RADIUS = 465.0f;
    for (int i = 1; i <= LIGHT_COUNT; ++i) {
        const float degrees = DEGREES_BETWEEN * static_cast<float>(i);
        const float radians = degrees * std::numbers::pi_v<float> / 180.0f;
        WheelLight& light = Instantiate(*_templateLight, _templateLight->Owner()->Parent());
        light.Owner()->SetLocalPosition({RADIUS * std::sin(radians), RADIUS * std::cos(radians), 0.0f});
        light.Owner()->SetLocalRotation(Quaternion::FromEuler({0.0f, 0.0f, -degrees}));
        light.Owner()->SetActive(true);
        _lights.emplace_back(&light);
    }
    // The template serves as a pattern and is hidden once its copies exist. A second call would
    // append another set of lamps to the list.
    _templateLight->Owner()->SetActive(false);
}

void WheelLightController::Rest(bool isPremium)
{
    _isPremium = isPremium;
    _state = LightState::Idle;
    _updateTime = 0.0f;
    _brightnessLoopDuration = 1.5f;
    for (size_t i = 0; i < _lights.size(); ++i) {
        // A free wheel lights the indices 2, 5, 8 up to 20, which are the lamps at 45, 90, 135 up
        // to 315 degrees.
        _lights[i]->SetActive(isPremium || i % 3 == 2);
        _lights[i]->SetBrightness(isPremium ? 1.0f : 0.0f);
    }
}

void WheelLightController::SetLoop(float seconds, LightState state)
{
    // Keeps the fraction of the loop that has passed, so the light does not jump when the speed
    // changes: 0.75 of 1.5 seconds becomes 0.125 of 0.25 seconds, both one half.
    _updateTime = _updateTime / _brightnessLoopDuration * seconds;
    _brightnessLoopDuration = seconds;
    _state = state;
}

void WheelLightController::OnUpdate()
{
    const float phase = _updateTime / _brightnessLoopDuration;
    // A free wheel that idles is left out, so its lamps keep their last brightness until the next
    // roll or Rest.
    if (_state == LightState::Roll || (_state == LightState::Idle && _isPremium)) {
        // With 12, the free wheel's visible lamps fall on the offsets 2, 5, 8 and 11, so there too
        // a running light comes at every fourth visible lamp.
        const size_t wave = _isPremium ? 4 : 12; ///< The number of lamps from one running light to the next.
        for (size_t i = 0; i < _lights.size(); ++i) {
            const float offset = static_cast<float>(i % wave) / static_cast<float>(wave);
            // Offsets grow from the last lamp back to the first, so a peak moves to higher indices
            // as the phase grows, which is clockwise.
            _lights[_lights.size() - 1 - i]->SetBrightness(_brightnessCurve.Evaluate(std::fmod(phase + offset, 1.0f)));
        }
    }
    _updateTime += Clock::DeltaTime();
    if (_updateTime >= _brightnessLoopDuration)
        _updateTime -= _brightnessLoopDuration;
}

// --- The pointer

namespace {

// Pegs stand between the segments. A peg touches the pointer from a little before the middle to a little behind.
constexpr float PEG_DISTANCE = 36.0f;
// With a distance of 36 between pegs, contact begins at the wheel angles 14, 50, 86 and so on, 4
// degrees before a peg reaches the middle.
constexpr float TOUCH_BEFORE = 4.0f;
constexpr float TOUCH_LENGTH = 10.0f;

constexpr float WIDEST_BEND = 26.0f;
constexpr float SPRING = 900.0f; ///< The force in degrees a second², for each degree of the bend.
// This is well below 60, twice the root of SPRING, at which the swing would vanish. So the pointer
// swings past its rest before it settles.
constexpr float DAMPING = 14.0f;

/// Gives the angle by which the wheel has turned since the last peg touched the pointer.
float SinceTouch(float angle) { return std::fmod(angle + PEG_DISTANCE / 2 + TOUCH_BEFORE, PEG_DISTANCE); }

} // namespace

void WheelPin::OnEnabled()
{
    _pinHitIndex = 0;
    _bend = _bendSpeed = 0.0f;
}

void WheelPin::OnWheelTurned(float angle)
{
    // A peg came into contact during this step if the way since its touch is shorter than the
    // step. From 10 to 16 the step is 6 and the way 2, so it clicks; from 16 to 18 it is 2 against
    // 4, so it does not. When a new turn starts again from a small angle the step is negative and
    // stays silent. Several pegs in one step give one click.
    const float turned = angle - _angle;
    _angle = angle;
    if (turned > 0.0f && SinceTouch(angle) < turned)
        HandleHit();
}

void WheelPin::HandleHit()
{
    if (_pinHitClips.empty())
        return;
    // Rounding down gives steps of 0.15 in volume: a draw of 2.6 becomes 2 and plays at 0.65.
    const float loudness = std::floor(_random.Range(0.0f, 4.0f));
    _hitSound->PlayOneShot(_pinHitClips[_pinHitIndex], 0.35f + 0.15f * loudness);
    _pinHitIndex = (_pinHitIndex + 1) % _pinHitClips.size();
}

void WheelPin::OnFixedUpdate()
{
    const float seconds = Clock::FixedDeltaTime();
    // The speed is changed first and the bend then uses the new speed, which keeps the spring from
    // gaining swing as it would the other way round.
    _bendSpeed -= (SPRING * _bend + DAMPING * _bendSpeed) * seconds;
    _bend += _bendSpeed * seconds;
    const float touch = SinceTouch(_angle) / TOUCH_LENGTH;
    // A peg can push the pointer further but does not pull it back. At angle 19 the peg is 5
    // degrees into its touch, so the bend is at least 13. A wheel that stops there holds the
    // pointer bent.
    if (touch < 1.0f && touch * WIDEST_BEND > _bend) {
        _bend = touch * WIDEST_BEND;
        _bendSpeed = 0.0f;
    }
    Owner()->SetLocalRotation(Quaternion::FromEuler({0.0f, 0.0f, _bend}));
}

// --- The button

void WheelSpinButton::ToNormal()
{
    // The orange would glare if only its hue were turned into green.
    constexpr float GREEN = 0.28f, SATURATION = -0.14f, VALUE = -0.18f;
    _buttonBack->Hue = GREEN;
    _buttonBack->Saturation = SATURATION;
    _buttonBack->Value = VALUE;
    _button->SetText(ToUpper(Localization::GetTranslation("ButtonFreeSpin").Str()));
    _imgSilver->SetActive(false);
}

void WheelSpinButton::ToPremium(uint64_t price)
{
    // Takes back the three shifts that ToNormal made, so the button has its own orange again.
    _buttonBack->Hue = _buttonBack->Saturation = _buttonBack->Value = 0.0f;
    _button->SetText(price > 0 ? std::to_string(price) : ToUpper(Localization::GetTranslation("CommonSpin").Str()));
    _imgSilver->SetActive(price > 0);
}

void WheelSpinButton::OnEnabled() { _button->Command().OnClick.Add({*this, &WheelSpinButton::HandleClick}); }

void WheelSpinButton::OnDisabled()
{
    if (_button)
        _button->Command().OnClick.Remove({*this, &WheelSpinButton::HandleClick});
}

} // namespace WheelOfFortune
