#include "foundation/unused/SceneHelpers.h"

#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

using Engine::SceneObject;

void CordelLayerHelper::SetLayer(SceneObject& go, std::string_view layerName, bool isRecursive)
{
    SetLayer(go, Engine::LayerNumber(layerName), isRecursive);
}

void CordelLayerHelper::SetLayer(SceneObject& go, int layer, bool isRecursive)
{
    if (isRecursive)
        go.SetLayerOfAll(layer);
    else
        go.Layer = layer;
}

SceneObject* Utilities::GameObjects::GetDuplicatedObject(const SceneObject& gameObject)
{
    SceneObject* found = Engine::World::Current().FindObject(gameObject.Name);
    return found != &gameObject ? found : nullptr;
}
