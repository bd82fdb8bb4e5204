#pragma once

#include <concepts>
#include <memory>
#include <string_view>

#include "engine/base/TypeName.h"
#include "model/BaseMessage.h"
#include "model/Members.h"

namespace Shared::Messages::Models {

/// Holds components by the short name of their class, and at most one of each class.
struct ComponentsContainerBase {
    Map<Text, std::shared_ptr<IPlayerSharedComponent>> Components;

    virtual ~ComponentsContainerBase() = default;

    /// Gives the component of this class. The answer is null when there is none, or another class stands in its place.
    template <std::derived_from<IPlayerSharedComponent> T>
    std::shared_ptr<T> GetComponent() const
    {
        const auto component = Components.Get(Engine::TypeName<T>());
        auto wanted = std::dynamic_pointer_cast<T>(component);
        if (component && !wanted)
            TellOfWrongClass(Engine::TypeName<T>(), *component);
        return wanted;
    }
    /// Replaces the component of the same class, or adds it. Null changes nothing.
    void SetComponent(std::shared_ptr<IPlayerSharedComponent> component);

protected:
    ComponentsContainerBase() = default;

private:
    static void TellOfWrongClass(std::string_view name, const IPlayerSharedComponent& component);
};

/// All that the server keeps about a player. It sends the model whole at login and after a match that it completed
/// itself; later responses bring the components that changed.
struct PlayerSharedModel : ComponentsContainerBase {
    Text PlayerId;

    PlayerSharedModel() = default;
    PlayerSharedModel(Text playerId, Map<Text, std::shared_ptr<IPlayerSharedComponent>> components);

    BUILT_FROM_MEMBERS
    MEMBERS(MEMBER(Components), MEMBER(PlayerId))
};

} // namespace Shared::Messages::Models
