/*
 * Turns an object by two deltas, each about its own axis.
 */
#include "foundation/scene/SceneHelpers.h"

#include "engine/scene/SceneObject.h"

using Engine::Quaternion;
using Engine::SceneObject;
using Engine::Vector3;

void Utilities::MethodExtensionForCordelBehaviourTransform::RotateBy(SceneObject& t, float xDelta, float zDelta,
                                                                     float speed)
{
    constexpr float TWO_PI = 6.2831855f;
    // The way of a full turn. With a speed of 2 it is about 12.57, so a zDelta of 3.14 gives 90
    // degrees about the X axis.
    const float way = speed * TWO_PI;
    const Quaternion aboutX = Quaternion::FromAxis(Vector3::RIGHT, zDelta / way * 360.0f);
    const Quaternion aboutZ = Quaternion::FromAxis(Vector3::FORWARD, xDelta / way * -360.0f);
    t.SetLocalRotation(aboutX * aboutZ * t.LocalRotation());
}
