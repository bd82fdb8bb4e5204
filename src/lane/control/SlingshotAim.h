#pragma once

#include "engine/base/Vector.h"
#include "foundation/BindType.h"
#include "lane/control/ISlingshot.h"

namespace Gameplay {

/// Knows the direction and the power of a throw. The player sets a direction, and during a pull an aim swings about it,
/// the faster the stronger the pull. Angles are degrees to the right of straight.
class SlingshotAim final {
public:
    Shared::Messages::ControlType ControlType{};
    float SnapAngleMultiplier = 1.0f; ///< The factor of the green part, in which a throw goes straight.
    float SpeedMultiplier = 1.0f; ///< The factor of the swing's speed.
    bool IsFocused = false; ///< A focused aim rests in the middle.

    /// The power goes from 0 to 1, and above that in overpower.
    const BindType<float>& Power() const { return _power; }
    void SetPower(float power) { _power.Set(power); }
    /// Takes the length of the pull in metres.
    void SetPull(float length);

    /// The progress goes from -1 to 1.
    void SetDirection(float progress);
    float DirectionAngle() const { return _directionAngle; }
    Engine::Vector3 Direction() const;

    /// The swing begins on its left side, and is seen in the middle before its first frame.
    void BeginSwing();
    void Swing(float seconds);
    /// Goes from 0 to 1, from one side of the swing to the other.
    float SwingProgress() const { return _swingProgress; }
    void SetSwingProgress(float progress);
    float SwingAngle() const { return _swingAngle; }
    float SnapAngle() const;

    Engine::Vector3 ThrowDirection() const;
    Engine::Vector3 ThrowForce() const { return ThrowDirection() * _power.Value(); }
    SlingshotThrowStatus Rate() const;

private:
    /// The angle by which the aim swings to either side, and the divisor of its speed.
    struct Range {
        float Amplitude;
        float Divisor;
    };
    Range SwingRange() const;
    float SwingSpeed() const;

    BindType<float> _power;
    float _directionAngle = 0.0f;
    float _swingAngle = 0.0f;
    float _swingProgress = 0.0f;
    float _swingStep = 1.0f; ///< The step is -1 on the way back.
};

} // namespace Gameplay
