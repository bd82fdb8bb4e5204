/*
 * Turns the aim's angle into what the player sees: the rotation of the aim, the length and colour
 * of its arrow, and an effect at the middle. DefaultAimControl passes the angle to its base class
 * and then to its SlingshotAimArrow, while BCAimControl changes just the rotations. The previous
 * angle and the glow flag last from call to call.
 */
#include "lane/control/AimControl.h"

#include <cmath>

namespace Gameplay {

using Engine::Clamp01;
using Engine::Quaternion;
using Engine::Vector3;

void BaseAimControl::UpdateArrowVisualForAngle(float angle, float /*snapAngle*/)
{
    // Angles on opposite sides have a negative product: from 2 to -1 gives -2. Without the
    // NO_ANGLE test, a first angle to the right would count as a crossing.
    if (_previousAimAngle != NO_ANGLE && _previousAimAngle * angle < 0.0f && _aimCenterFX)
        _aimCenterFX->Play();
    _previousAimAngle = angle;
}

// --- The arrow

void SlingshotAimArrow::UpdateArrowVisualForAngle(float angle, float snapAngle)
{
    const float deviation = std::abs(angle);
    // Up to the snap angle the share is 0 and the arrow keeps its centred length. With the default
    // values and a snap angle of 5, a deviation of 25 gives 20 / 40 = 0.5 and a scale of 0.85.
    const float share = Clamp01((deviation - snapAngle) / (_maxDeviationAngle - snapAngle));
    const Vector3 scale = Owner()->LocalScale();
    Owner()->SetLocalScale({scale.x, _centeredScale + (_maxDeviationScale - _centeredScale) * share, scale.z});

    const Engine::Color middle = _isGlow ? _glowFillColor : _highlightFillColor;
    // The blend reaches the fill colour right at the snap angle, so the colour does not jump
    // there.
    _arrowFill->Color = deviation > snapAngle ? _fillColor : Lerp(middle, _fillColor, Clamp01(deviation / snapAngle));
}

void SlingshotAimArrow::SwitchGlow(bool isGlow)
{
    _isGlow = isGlow;
    if (const auto material = _glowRenderer->SharedMaterial())
        material->SetFloat("_Power", isGlow ? 1.0f : 0.0f);
    _arrowFill->Color = _glowFillColor;
}

void DefaultAimControl::SetRootYRotation(float angle)
{
    const Vector3 euler = _arrowRoot->LocalRotation().Euler();
    _arrowRoot->SetLocalRotation(Quaternion::FromEuler({euler.x, angle, euler.z}));
}

void DefaultAimControl::SetAimYRotation(float angle, float /*directionAngle*/)
{
    _aimRoot->SetLocalRotation(Quaternion::FromEuler({0.0f, angle, 0.0f}));
}

void DefaultAimControl::UpdateArrowVisualForAngle(float angle, float snapAngle)
{
    // The base call remembers the angle and plays the effect; without it no crossing would be
    // noticed.
    BaseAimControl::UpdateArrowVisualForAngle(angle, snapAngle);
    _aimArrow->UpdateArrowVisualForAngle(angle, snapAngle);
}

// --- The pointer

void BCAimControl::SetRootYRotation(float angle)
{
    // This look turns about z, not y, so the root's other two angles are read back and kept.
    const Vector3 euler = _objRoot->LocalRotation().Euler();
    _objRoot->SetLocalRotation(Quaternion::FromEuler({euler.x, euler.y, -angle}));
}

void BCAimControl::SetAimYRotation(float angle, float /*directionAngle*/)
{
    _objArrow->SetLocalRotation(Quaternion::FromEuler({0.0f, 0.0f, angle}));
}

} // namespace Gameplay
