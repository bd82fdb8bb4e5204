#include "model/player/PlayerSharedModel.h"

#include <utility>

namespace Shared::Messages::Models {

void ComponentsContainerBase::SetComponent(std::shared_ptr<IPlayerSharedComponent> component)
{
    if (!component)
        return;
    const Text name = Engine::TypeNameOf(*component);
    Components.Set(name, std::move(component));
}

PlayerSharedModel::PlayerSharedModel(Text playerId, Map<Text, std::shared_ptr<IPlayerSharedComponent>> components)
    : PlayerId(std::move(playerId))
{
    Components = std::move(components);
}

} // namespace Shared::Messages::Models
