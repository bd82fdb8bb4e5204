#include "foundation/scene/SceneHelpers.h"

#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"

using Engine::Quaternion;
using Engine::SceneObject;
using Engine::Vector3;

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

void Utilities::MethodExtensionForCordelBehaviourTransform::RotateBy(SceneObject& t, float xDelta, float zDelta,
                                                                     float speed)
{
    constexpr float TWO_PI = 6.2831855f;
    const float way = speed * TWO_PI;
    const Quaternion aboutX = Quaternion::FromAxis(Vector3::RIGHT, zDelta / way * 360.0f);
    const Quaternion aboutZ = Quaternion::FromAxis(Vector3::FORWARD, xDelta / way * -360.0f);
    t.SetLocalRotation(aboutX * aboutZ * t.LocalRotation());
}

SceneObject* Utilities::GameObjects::GetDuplicatedObject(const SceneObject& gameObject)
{
    SceneObject* found = Engine::World::Current().FindObject(gameObject.Name);
    return found != &gameObject ? found : nullptr;
}
