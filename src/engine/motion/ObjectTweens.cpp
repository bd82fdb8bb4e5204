/*
 * Makes tweens that move, scale and turn an object from the value it has to a given one. Each
 * pairs a way to read the value with a way to write it, and hands both to `ChangeTo` with the goal
 * and the seconds. Values that the object offers whole use its own methods; a single axis or angle
 * goes through lambdas.
 */
#include "engine/motion/ObjectTweens.h"

#include "engine/scene/SceneObject.h"

namespace Engine {

namespace {

template <float Vector3::* AXIS>
std::shared_ptr<ValueTween<float>> LocalMoveAlong(SceneObject& object, float to, float seconds)
{
    auto tween = ChangeTo<float>([&object] { return object.LocalPosition().*AXIS; },
                                 [&object](float value) {
                                     // The position is read afresh for each write and only one
                                     // axis replaced, so tweens along x and y can run on the same
                                     // object together.
                                     Vector3 position = object.LocalPosition();
                                     position.*AXIS = value;
                                     object.SetLocalPosition(position);
                                 },
                                 to, seconds);
    // The lambdas hold a bare reference to the object, so the tween must be told separately whom
    // it belongs to.
    tween->SetOwner(object);
    return tween;
}

} // namespace

std::shared_ptr<ValueTween<Vector3>> MoveTo(SceneObject& object, Vector3 position, float seconds)
{
    return ChangeTo<Vector3>({object, &SceneObject::Position}, {object, &SceneObject::SetPosition}, position, seconds);
}

std::shared_ptr<ValueTween<Vector3>> LocalMoveTo(SceneObject& object, Vector3 position, float seconds)
{
    return ChangeTo<Vector3>({object, &SceneObject::LocalPosition}, {object, &SceneObject::SetLocalPosition}, position,
                             seconds);
}

std::shared_ptr<ValueTween<float>> LocalMoveXTo(SceneObject& object, float x, float seconds)
{
    return LocalMoveAlong<&Vector3::x>(object, x, seconds);
}

std::shared_ptr<ValueTween<float>> LocalMoveYTo(SceneObject& object, float y, float seconds)
{
    return LocalMoveAlong<&Vector3::y>(object, y, seconds);
}

std::shared_ptr<ValueTween<float>> LocalMoveZTo(SceneObject& object, float z, float seconds)
{
    return LocalMoveAlong<&Vector3::z>(object, z, seconds);
}

std::shared_ptr<ValueTween<Vector3>> ScaleTo(SceneObject& object, Vector3 scale, float seconds)
{
    return ChangeTo<Vector3>({object, &SceneObject::LocalScale}, {object, &SceneObject::SetLocalScale}, scale, seconds);
}

std::shared_ptr<ValueTween<Vector3>> ScaleTo(SceneObject& object, float scale, float seconds)
{
    // One number scales all axes alike: 2 becomes (2, 2, 2).
    return ScaleTo(object, Vector3::ONE * scale, seconds);
}

std::shared_ptr<ValueTween<float>> TurnTo(SceneObject& object, float degrees, float seconds)
{
    auto tween = ChangeTo<float>(
        [&object] {
            // The angle goes from -180 to 180, so that a small turn back does not go all the way round.
            const float angle = object.LocalRotation().Euler().z;
            // An angle of 350 is read as -10, so a turn to 0 covers 10 degrees. The goal is taken
            // as given: from -10 to 270 it turns by 280.
            return angle > 180.0f ? angle - 360.0f : angle;
        },
        [&object](float angle) {
            // The other two angles are read again and written back, so that the tween changes z
            // alone.
            const Vector3 angles = object.LocalRotation().Euler();
            object.SetLocalRotation(Quaternion::FromEuler({angles.x, angles.y, angle}));
        },
        degrees, seconds);
    tween->SetOwner(object);
    return tween;
}

} // namespace Engine
