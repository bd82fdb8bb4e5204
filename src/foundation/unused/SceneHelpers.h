#pragma once

#include <string_view>

namespace Engine {
class SceneObject;
}

class CordelLayerHelper final {
public:
    static constexpr std::string_view UI = "UI"; ///< The layer of the user interface.

    /// Sets the layer of the object alone, or of everything below it too.
    static void SetLayer(Engine::SceneObject& go, std::string_view layerName, bool isRecursive);
    static void SetLayer(Engine::SceneObject& go, int layer, bool isRecursive);
};

namespace Utilities {

class GameObjects final {
public:
    /// Gives the first active object of the same name, unless it is this one.
    static Engine::SceneObject* GetDuplicatedObject(const Engine::SceneObject& gameObject);
};

} // namespace Utilities
