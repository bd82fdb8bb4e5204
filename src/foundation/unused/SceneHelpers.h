#pragma once

#include <string_view>

namespace Engine {
class SceneObject;
}

class CordelLayerHelper final {
public:
    static constexpr std::string_view UI = "UI"; ///< the layer of the user interface

    /// Of the object alone, or of everything below it too.
    static void SetLayer(Engine::SceneObject& go, std::string_view layerName, bool isRecursive);
    static void SetLayer(Engine::SceneObject& go, int layer, bool isRecursive);
};

namespace Utilities {

class GameObjects final {
public:
    /// The first active object of the same name, unless it is this one.
    static Engine::SceneObject* GetDuplicatedObject(const Engine::SceneObject& gameObject);
};

} // namespace Utilities
