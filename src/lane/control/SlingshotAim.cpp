#include "lane/control/SlingshotAim.h"

#include <algorithm>
#include <cmath>

#include "core/data/GameParameters.h"
#include "core/data/constants/Lane.h"
#include "engine/base/Quaternion.h"
#include "foundation/utilities/MathExtensions.h"

namespace Gameplay {

using Client::GameParameters;
using Engine::Quaternion;
using Engine::Vector3;
using Game::Constants::AIM_MAX_Z_OFFSET;
using Game::Constants::AIM_START_Z_OFFSET;
using MathExtensions::MathExtensionMethods;
using Shared::Messages::ControlType;

void SlingshotAim::SetPull(float length)
{
    const GameParameters& parameters = GameParameters::Default();
    const float sources[] = {0.0f, parameters.AimProgressToOverpower, 1.0f};
    const float powers[] = {0.0f, 1.0f, parameters.AimOverpowerMaxMultiplier};
    const float share = (length - AIM_START_Z_OFFSET) / (AIM_MAX_Z_OFFSET - AIM_START_Z_OFFSET);
    _power.Set(MathExtensionMethods::MapValue(share, sources, powers));
}

void SlingshotAim::SetDirection(float progress)
{
    _directionAngle = progress * Game::Constants::AIM_CLAMP_ANGLE_DEGREE;
}

Vector3 SlingshotAim::Direction() const
{
    return Quaternion::FromAxis(Vector3::UP, _directionAngle) * Vector3::FORWARD;
}

// --- The swing

SlingshotAim::Range SlingshotAim::SwingRange() const
{
    switch (ControlType) {
    case ControlType::Slingshot:
    case ControlType::SlingshotReverseVisual:
    case ControlType::SlingshotReverseVisualWithoutAim: {
        const float angle = GameParameters::Default().AimThrowDirectionChangeAngle;
        return IsFocused ? Range{0.0f, 1.0f} : Range{angle, angle};
    }
    case ControlType::Swipe:
        return {90.0f, 25.0f};
    default:
        return {0.0f, 1.0f};
    }
}

float SlingshotAim::SwingSpeed() const
{
    const GameParameters& parameters = GameParameters::Default();
    const float sources[] = {0.0f, 1.0f, parameters.AimOverpowerMaxMultiplier};
    const float speeds[] = {parameters.AimMinAngleSpeed, parameters.AimMaxNormalAngleSpeed,
                            parameters.AimMaxOverpowerAngleSpeed};
    return MathExtensionMethods::MapValue(_power, sources, speeds) * SpeedMultiplier;
}

void SlingshotAim::BeginSwing()
{
    _swingProgress = 0.0f;
    _swingStep = 1.0f;
    _swingAngle = 0.0f;
}

void SlingshotAim::Swing(float seconds)
{
    float progress = _swingProgress + _swingStep * 2.0f * SwingSpeed() * seconds / SwingRange().Divisor;
    if (progress >= 1.0f) {
        progress = 2.0f - progress;
        _swingStep = -1.0f;
    }
    if (progress <= 0.0f) {
        progress = std::min(-progress, 1.0f); // After a long frame the progress may be far beyond the end.
        _swingStep = 1.0f;
    }
    SetSwingProgress(progress);
}

void SlingshotAim::SetSwingProgress(float progress)
{
    _swingProgress = progress;
    _swingAngle = SwingRange().Amplitude * (2.0f * progress - 1.0f);
}

// --- The throw

float SlingshotAim::SnapAngle() const
{
    const GameParameters& parameters = GameParameters::Default();
    return (_power > 1.0f ? parameters.AimOverpowerSpeedSnapAngle : parameters.AimNormalSpeedSnapAngle)
        * SnapAngleMultiplier;
}

Vector3 SlingshotAim::ThrowDirection() const
{
    if (std::abs(_swingAngle) < SnapAngle())
        return Direction();
    const GameParameters& parameters = GameParameters::Default();
    const float swing = parameters.AimThrowDirectionChangeAngle;
    const float turn = parameters.ThrowMappedDirectionAngle;
    return Quaternion::FromAxis(Vector3::UP, MathExtensionMethods::MapValue(_swingAngle, -swing, swing, -turn, turn))
        * Direction();
}

SlingshotThrowStatus SlingshotAim::Rate() const
{
    const float deviation = std::abs(_swingAngle);
    if (deviation <= SnapAngle())
        return SlingshotThrowStatus::Perfect;
    return deviation <= GameParameters::Default().ThrowNiceStatusClampAngle ? SlingshotThrowStatus::Nice
                                                                            : SlingshotThrowStatus::Good;
}

} // namespace Gameplay
