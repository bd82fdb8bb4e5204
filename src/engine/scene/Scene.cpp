/*
 * Deletes a scene's roots, which in turn delete everything below them.
 */
#include "engine/scene/Scene.h"

#include "engine/scene/SceneObject.h"

namespace Engine {

Scene::~Scene()
{
    for (SceneObject* root : _roots)
        delete root;
}

} // namespace Engine
