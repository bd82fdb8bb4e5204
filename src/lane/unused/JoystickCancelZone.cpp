/*
 * Decides whether a finger lies where it takes back a joystick's action. Joysticks reserve the
 * zone up to a set number; the first reservation shows it and the last release hides it. Hiding
 * also forgets the centre, so the next holder's is worked out afresh.
 */
#include "lane/unused/JoystickCancelZone.h"

#include <algorithm>

#include "lane/unused/TapJoystick.h"

namespace Gameplay {

using Engine::Rectangle;
using Engine::Vector2;

void JoystickCancelZone::ChangeZoneVisibility(bool isVisible)
{
    if (_objZoneImage)
        _objZoneImage->SetActive(isVisible && _zoneType == CancelZoneType::Rectangle);
    if (!isVisible)
        _holderCenter = {};
}

bool JoystickCancelZone::TryReserveZone(const TapJoystick& holder)
{
    if (std::ssize(_holders) >= _reserveCount || std::ranges::find(_holders, &holder) != _holders.end())
        return false;
    _holders.push_back(&holder);
    if (_holders.size() == 1)
        ChangeZoneVisibility(true);
    return true;
}

void JoystickCancelZone::ReleaseZone(const TapJoystick& holder)
{
    if (std::erase(_holders, &holder) > 0 && _holders.empty())
        ChangeZoneVisibility(false);
}

bool JoystickCancelZone::IsZoneContainTouch(Vector2 position, const Engine::BaseCamera* camera)
{
    const Rectangle& area = Rectangle::Of(*Owner());
    if (_zoneType == CancelZoneType::Rectangle)
        return area.HoldsScreenPoint(position, camera);
    if (_holderCenter == Vector2{} && !_holders.empty())
        _holderCenter = static_cast<Vector2>(Owner()->ToLocalPoint(_holders.front()->Owner()->Position()));
    const auto touch = area.FromScreen(position, camera);
    // Far from the centre counts as inside: with a radius of 450, a distance of 500 is in the zone
    // and 200 is not. A point that cannot be converted is outside.
    return touch && (*touch - _holderCenter).Length() > _circleZoneRadius;
}

} // namespace Gameplay
