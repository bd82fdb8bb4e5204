/*
 * Shifts four layers of a backdrop with the tilt of the phone. Enabling switches the gyroscope on
 * and notes where the layers rest. After a short wait, each update reads the tilt, moves a
 * smoothed value towards it and places the layers from that value.
 */
#include "screens/system/AuthorizationWindowParalax.h"

#include <cmath>

#include "engine/base/Clock.h"
#include "engine/device/Device.h"
#include "engine/device/Gyroscope.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Input.h"
#include "engine/ui/Screen.h"

using Engine::Clamp01;
using Engine::Vector2;
using Engine::Vector3;

namespace UISystem {

namespace {

/// The sensor needs a moment before its values are right.
constexpr int UPDATES_BEFORE_MOTION = 2;
constexpr float FOLLOWING_SPEED = 10.0f; ///< The share of the way that the layers move in a second.

/// Gives how far an angle has come from one end of its range to the other.
float ShareOf(float angle, float center, float range)
{
    // Wraps the difference so that angles on both sides of 0 stay neighbours: 350 with a centre of
    // 0 gives 530, then 170, then -10.
    const float fromCenter = std::fmod(angle - center + 180.0f, 360.0f) - 180.0f;
    // With a range of 30, -10 becomes 20 / 60, about 0.33. A range of 0 cannot be divided by and
    // gives 0.
    return range == 0.0f ? 0.0f : Clamp01((fromCenter + range) / (2.0f * range));
}

} // namespace

void AuthorizationWindowParalax::OnEnabled()
{
    Engine::Gyro().Enabled = true;
    const std::pair<Engine::SceneObject*, Vector2> layers[] = {
        {_trLogo.Get(), {0.1f, 0.2f}},
        {_trCharacters.Get(), {0.2f, 0.0f}},
        {_trPin.Get(), {0.3f, 0.5f}},
        {_trBluredPin.Get(), {0.8f, 1.0f}},
    };
    _layers.clear();
    for (const auto& [layer, multiplier] : layers)
        _layers.push_back({*layer, layer->Position(), multiplier});
    _skippedUpdates = UPDATES_BEFORE_MOTION;
}

void AuthorizationWindowParalax::OnDisabled() { Engine::Gyro().Enabled = false; }

Vector2 AuthorizationWindowParalax::Tilt() const
{
    if (Engine::Device().IsEditor) {
        const Vector2 pointer = Engine::Input::PointerPosition(), screen = Engine::Screen::Size();
        return {(Clamp01(pointer.x / screen.x) - 0.5f) * 2.0f, (Clamp01(pointer.y / screen.y) - 0.5f) * 2.0f};
    }
    const Vector3 angles = Engine::Gyro().Attitude.Euler();
    // A turn about the y axis moves the layers sideways, so it is measured against the x parts of
    // centre and range.
    return {-ShareOf(angles.y, _gyroCenter.x, _gyroRange.x), -ShareOf(angles.x, _gyroCenter.y, _gyroRange.y)};
}

void AuthorizationWindowParalax::OnUpdate()
{
    if (_skippedUpdates > 0) {
        --_skippedUpdates;
        return;
    }
    const Vector2 tilt = Tilt();
    // A frame of 0.02 s covers 0.2 of the remaining way, and the clamp keeps frames above 0.1 s
    // from overshooting.
    const float share = Clamp01(FOLLOWING_SPEED * Engine::Clock::DeltaTime());
    passiveMotionTranslationH += (tilt.x - passiveMotionTranslationH) * share;
    passiveMotionTranslationV += (tilt.y - passiveMotionTranslationV) * share;
    // Each place is counted from the noted one, not from the last frame's, so the shifts do not
    // add up.
    for (const LayerData& layer : _layers)
        layer.Layer->SetPosition({layer.Position.x + passiveMotionTranslationH * layer.Multiplier.x,
                                  layer.Position.y + passiveMotionTranslationV * layer.Multiplier.y, layer.Position.z});
}

} // namespace UISystem
