#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace Engine {

namespace Detail {

template <class T>
constexpr std::string_view Signature()
{
    return __PRETTY_FUNCTION__;
}

/// Gives the compiler's text for all values at once, which costs one instantiation an enumeration.
template <auto... VALUES>
constexpr std::string_view ValuesSignature()
{
    return __PRETTY_FUNCTION__;
}

std::string TypeNameFromSignature(std::string_view signature, const std::string* outer);
const std::string& TypeNameFromInfo(const std::type_info& type);
std::string_view NameInSignature(std::string_view signature, size_t place);

template <class E, int64_t FIRST, int64_t... OFFSETS>
constexpr std::string_view RangeSignature(std::integer_sequence<int64_t, OFFSETS...>)
{
    return ValuesSignature<static_cast<E>(FIRST + OFFSETS)...>();
}

} // namespace Detail

/// Gives a type's name with its namespaces: "Shared.Messages.BaseMessage". A class declared inside another reads
/// "Outer+Inner" when it says so with `using DeclaredIn = Outer;`.
template <class T>
const std::string& FullTypeName()
{
    static const std::string name = [] {
        if constexpr (requires { typename T::DeclaredIn; })
            return Detail::TypeNameFromSignature(Detail::Signature<T>(), &FullTypeName<typename T::DeclaredIn>());
        else
            return Detail::TypeNameFromSignature(Detail::Signature<T>(), nullptr);
    }();
    return name;
}

/// Gives the part behind the last dot or plus of a full name.
std::string_view ShortName(std::string_view fullName);

template <class T>
std::string_view TypeName()
{
    return ShortName(FullTypeName<T>());
}

/// Gives the names of an object's real class, for objects with virtual functions. Any thread may ask.
template <class T>
const std::string& FullTypeNameOf(const T& object)
{
    return Detail::TypeNameFromInfo(typeid(object));
}
template <class T>
std::string_view TypeNameOf(const T& object)
{
    return ShortName(FullTypeNameOf(object));
}

/// The names of all values of an enumeration from one number to another.
template <class E, int64_t FIRST, int64_t LAST>
struct EnumRange {
    static std::string_view Name(E value)
    {
        const int64_t place = static_cast<int64_t>(value) - FIRST;
        if (place < 0 || place > LAST - FIRST)
            return {};
        using Places = std::make_integer_sequence<int64_t, LAST - FIRST + 1>;
        return Detail::NameInSignature(Detail::RangeSignature<E, FIRST>(Places()), static_cast<size_t>(place));
    }
    static std::optional<E> Value(std::string_view name)
    {
        for (int64_t value = FIRST; value <= LAST; ++value)
            if (!name.empty() && Name(static_cast<E>(value)) == name)
                return static_cast<E>(value);
        return std::nullopt;
    }
};

template <class E>
inline constexpr int64_t FIRST_NAMED = std::is_signed_v<std::underlying_type_t<E>> ? -2 : 0;

/// Tells which values of an enumeration have names: by default 64, from -2 on where there are numbers below 0.
/// Enumerations with larger values tell their range, or list them:
///     template <> struct Engine::NamedValues<SoundTypes> : EnumRange<SoundTypes, -1, 64> {};
///     template <> struct Engine::NamedValues<ErrorType> : EnumList<ErrorType::Ok, ErrorType::Error> {};
template <class E>
struct NamedValues : EnumRange<E, FIRST_NAMED<E>, FIRST_NAMED<E> + 63> { };

template <auto... VALUES>
struct EnumList {
    template <class E>
    static std::string_view Name(E value)
    {
        size_t place = 0;
        const bool known = ((VALUES == value || (++place, false)) || ...);
        return known ? Detail::NameInSignature(Detail::ValuesSignature<VALUES...>(), place) : std::string_view();
    }
    static auto Value(std::string_view name)
    {
        std::optional<std::common_type_t<decltype(VALUES)...>> found;
        ((!found && Name(VALUES) == name ? static_cast<void>(found = VALUES) : static_cast<void>(0)), ...);
        return found;
    }
};

/// Gives the value's own name, or nothing when it has none.
template <class E>
    requires std::is_enum_v<E>
std::string_view EnumName(E value)
{
    return NamedValues<E>::Name(value);
}

/// Gives the value that has this name, or none.
template <class E>
    requires std::is_enum_v<E>
std::optional<E> EnumByName(std::string_view name)
{
    return NamedValues<E>::Value(name);
}

} // namespace Engine
