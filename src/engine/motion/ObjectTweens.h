#pragma once

#include <memory>

#include "engine/base/Vector.h"
#include "engine/motion/Tween.h"

namespace Engine {

class SceneObject;

// These are the common changes of a scene object. Those along one axis leave the others alone, so that each may have
// its own ease.

/// Moves an object to a place in the world.
std::shared_ptr<ValueTween<Vector3>> MoveTo(SceneObject& object, Vector3 position, float seconds);
std::shared_ptr<ValueTween<Vector3>> LocalMoveTo(SceneObject& object, Vector3 position, float seconds);
std::shared_ptr<ValueTween<float>> LocalMoveXTo(SceneObject& object, float x, float seconds);
std::shared_ptr<ValueTween<float>> LocalMoveYTo(SceneObject& object, float y, float seconds);
std::shared_ptr<ValueTween<float>> LocalMoveZTo(SceneObject& object, float z, float seconds);

std::shared_ptr<ValueTween<Vector3>> ScaleTo(SceneObject& object, Vector3 scale, float seconds);
std::shared_ptr<ValueTween<Vector3>> ScaleTo(SceneObject& object, float scale, float seconds);
/// Turns an object about the view's axis, in degrees against the clock.
std::shared_ptr<ValueTween<float>> TurnTo(SceneObject& object, float degrees, float seconds);

} // namespace Engine
