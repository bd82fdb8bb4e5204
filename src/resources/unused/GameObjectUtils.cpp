#include "resources/unused/GameObjectUtils.h"

#include <stdexcept>

#include "engine/device/Device.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/BehaviourRegistry.h"

void GameObjectUtils::DestroyGameObject(Engine::SceneObject& gameObject)
{
    if (Engine::Device().IsEditor)
        gameObject.DestroyNow();
    else
        gameObject.Destroy();
}

std::string GameObjectUtils::GetGameObjectPath(const Engine::SceneObject& gameObject)
{
    const Engine::SceneObject* parent = gameObject.Parent();
    return (parent ? GetGameObjectPath(*parent) : std::string()) + '/' + gameObject.Name;
}

GameObjectUtils::AnimationRoot GameObjectUtils::GetGameObjectAnimationRoot(Engine::SceneObject& gameObject)
{
    auto* animation = gameObject.FindOnAncestors<Engine::ClipPlayer>();
    return {animation ? animation->Owner() : nullptr, animation};
}

void GameObjectUtils::CopyComponentValues(Engine::Behaviour& dst, Engine::Behaviour& src)
{
    if (dst.Class() != src.Class())
        throw std::invalid_argument("Component types mismatch.");
    Engine::BehaviourRegistry& classes = Engine::World::Current().Classes();
    const std::vector<Engine::Field> to = classes.FieldsOf(dst);
    const std::vector<Engine::Field> from = classes.FieldsOf(src);
    for (size_t i = 0; i < to.size(); ++i)
        to[i].Type->Assign(to[i].Member, from[i].Member);
}
