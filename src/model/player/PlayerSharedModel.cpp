/*
 * Stores a player's components under the name of their class, which is how GetComponent finds them
 * again.
 */
#include "model/player/PlayerSharedModel.h"

#include <utility>

#include "engine/base/Log.h"

namespace Shared::Messages::Models {

void ComponentsContainerBase::TellOfWrongClass(std::string_view name, const IPlayerSharedComponent& component)
{
    Engine::Log::Error("The player's component {0} is a {1}", name, Engine::TypeNameOf(component));
}

void ComponentsContainerBase::SetComponent(std::shared_ptr<IPlayerSharedComponent> component)
{
    if (!component)
        return;
    // The name comes from the object's actual class, not the pointer's type, and must be read
    // before the move empties the pointer.
    const Text name = Engine::TypeNameOf(*component);
    Components.Set(name, std::move(component));
}

PlayerSharedModel::PlayerSharedModel(Text playerId, Map<Text, std::shared_ptr<IPlayerSharedComponent>> components)
    : PlayerId(std::move(playerId))
{
    Components = std::move(components);
}

} // namespace Shared::Messages::Models
