#include "engine/physics/SeenBetweenSteps.h"

#include <utility>

namespace Engine {

SeenBetweenSteps::SeenBetweenSteps(SceneObject& object, uint32_t* placementVersion)
    : Object(&object)
    , _placementVersion(placementVersion)
    , _before(World())
    , _now(_before)
    , _own(Local())
{
}

void SeenBetweenSteps::Remember()
{
    // Nothing that rolls or falls gets this far in a step, so an object that did was put there.
    constexpr float JUMP_METRES = 0.25f;
    const Place place = World();
    const bool hasJumped = (place.Position - _now.Position).SqrLength() > JUMP_METRES * JUMP_METRES;
    _before = hasJumped ? place : _now;
    _now = place;
    _own = Local();
}

void SeenBetweenSteps::Show(float share)
{
    if (_before == _now || Local() != _own)
        return;
    Unnoticed([&] {
        Object->SetPosition(Lerp(_before.Position, _now.Position, share));
        Object->SetRotation(Slerp(_before.Rotation, _now.Rotation, share));
    });
    _seen = Local();
    _isShown = true;
}

void SeenBetweenSteps::Return()
{
    if (!std::exchange(_isShown, false))
        return;
    Unnoticed([&] {
        if (Object->LocalPosition() == _seen.Position)
            Object->SetLocalPosition(_own.Position);
        if (Object->LocalRotation() == _seen.Rotation)
            Object->SetLocalRotation(_own.Rotation);
    });
}

template <class Move>
void SeenBetweenSteps::Unnoticed(Move move)
{
    const bool isKnown = _placementVersion && *_placementVersion == Object->PlacementVersion();
    move();
    if (isKnown)
        *_placementVersion = Object->PlacementVersion();
}

} // namespace Engine
