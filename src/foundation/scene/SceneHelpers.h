#pragma once

namespace Engine {
class SceneObject;
}

namespace Utilities {

class MethodExtensionForCordelBehaviourTransform final {
public:
    /// Rolls an object under a finger: `speed` is the way, in units of the deltas, of 1/2π of a turn.
    static void RotateBy(Engine::SceneObject& t, float xDelta, float zDelta, float speed);
};

} // namespace Utilities
