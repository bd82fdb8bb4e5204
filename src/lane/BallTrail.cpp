/*
 * Keeps the trail on the tracked ball and turns it along the ball's last move. Show takes the
 * start position, so that the first move is not measured from where an earlier throw ended.
 */
#include "lane/BallTrail.h"

namespace Gameplay {

void BallTrail::Show()
{
    if (!TrackedObject)
        return Hide();
    _previousPosition = TrackedObject->Position();
    Owner()->SetPosition(_previousPosition);
    Owner()->SetRotation({});
    Owner()->SetActive(true);
    SetEnabled(true);
}

void BallTrail::SetupVisualData(const Style& style)
{
    _psSphere->StartColor = style.SphereColor;
    _psSparks->StartColor = style.SparksColor;
    _psOrbital->StartColor = style.OrbitalColor;
    if (_matTrail)
        _matTrail->SetColor("_Color2", style.TrailColor);
}

void BallTrail::OnLateUpdate()
{
    if (!TrackedObject)
        return;
    const Engine::Vector3 position = TrackedObject->Position();
    // A ball at rest gives no direction, so the last rotation stays.
    if (position == _previousPosition)
        return;
    Owner()->SetRotation(Engine::Quaternion::Look(position - _previousPosition));
    Owner()->SetPosition(position);
    _previousPosition = position;
}

} // namespace Gameplay
