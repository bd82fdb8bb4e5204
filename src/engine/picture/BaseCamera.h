#pragma once

#include "engine/base/Geometry.h"
#include "engine/scene/Behaviour.h"

namespace Engine {

/// The part of a camera that the user interface needs. Screen points are pixels from the lower left corner.
class BaseCamera : public Behaviour {
public:
    /// Gives the point of the screen where a place is seen. Its z is the distance in front of the camera, in metres.
    virtual Vector3 WorldToScreenPoint(Vector3 place) const = 0;
    virtual Ray ScreenPointToRay(Vector2 point) const = 0;
};

/// Gives the point of the screen also without a camera, where the world's units are pixels of the screen.
inline Vector2 WorldToScreenPoint(const BaseCamera* camera, Vector3 place)
{
    return static_cast<Vector2>(camera ? camera->WorldToScreenPoint(place) : place);
}

} // namespace Engine
