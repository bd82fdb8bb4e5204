#pragma once

#include "engine/base/Vector.h"
#include "foundation/BindType.h"
#include "lane/control/ISlingshot.h"

namespace Gameplay {

/// Where a throw goes, and how strongly. The player sets a direction; during a pull an aim swings about it, the faster
/// the stronger the pull. Degrees to the right of straight.
class SlingshotAim final {
public:
    Shared::Messages::ControlType ControlType{};
    float SnapAngleMultiplier = 1.0f; ///< of the green part, in which a throw goes straight
    float SpeedMultiplier = 1.0f; ///< of the swing
    bool IsFocused = false; ///< then the aim rests in the middle

    /// 0 to 1, above that overpower.
    const BindType<float>& Power() const { return _power; }
    void SetPower(float power) { _power.Set(power); }
    /// For a ball that is pulled back so many metres.
    void SetPull(float length);

    /// -1 to 1.
    void SetDirection(float progress);
    float DirectionAngle() const { return _directionAngle; }
    Engine::Vector3 Direction() const;

    /// The swing begins on its left side, and is seen in the middle before its first frame.
    void BeginSwing();
    void Swing(float seconds);
    /// 0 to 1, from one side to the other.
    float SwingProgress() const { return _swingProgress; }
    void SetSwingProgress(float progress);
    float SwingAngle() const { return _swingAngle; }
    float SnapAngle() const;

    Engine::Vector3 ThrowDirection() const;
    Engine::Vector3 ThrowForce() const { return ThrowDirection() * _power.Value(); }
    SlingshotThrowStatus Rate() const;

private:
    /// How far the aim swings to either side, and what its speed is divided by.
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
    float _swingStep = 1.0f; ///< -1 on the way back
};

} // namespace Gameplay
