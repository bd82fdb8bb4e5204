#pragma once

#include <array>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/TypeName.h"
#include "engine/scene/Behaviour.h"

namespace Engine {

/// The callbacks that come every frame.
enum class FrameCallback : uint8_t { FixedUpdate, Update, LateUpdate, AfterLayout, Count };

/// The engine's description of a class of behaviours. There is one for each class.
struct BehaviourClass {
    const std::string& (*Name)(); ///< Gives the name of the class with its namespaces.
    std::unique_ptr<Behaviour> (*Create)();
    /// Tells which frame callbacks the class overrides.
    std::array<bool, static_cast<size_t>(FrameCallback::Count)> Wants;
};

namespace Detail {

/// Answers whether a class overrides a callback. One that is still the base's own has the base's type, and one that is
/// overridden out of reach has none.
#define ENGINE_OVERRIDES(callback) !requires { requires std::same_as<decltype(&T::callback), void (Behaviour::*)()>; }

template <class T>
inline constexpr BehaviourClass BEHAVIOUR_CLASS{
    &FullTypeName<T>,
    []() -> std::unique_ptr<Behaviour> { return std::make_unique<T>(); },
    {ENGINE_OVERRIDES(OnFixedUpdate), ENGINE_OVERRIDES(OnUpdate), ENGINE_OVERRIDES(OnLateUpdate),
     ENGINE_OVERRIDES(OnAfterLayout)},
};

#undef ENGINE_OVERRIDES

} // namespace Detail

template <std::derived_from<Behaviour> T>
constexpr const BehaviourClass& ClassOf()
{
    return Detail::BEHAVIOUR_CLASS<T>;
}

} // namespace Engine
