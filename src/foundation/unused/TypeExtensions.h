#pragma once

#include <type_traits>
#include <vector>

namespace Utilities {

class Extentions final {
public:
    template <class T>
    static std::vector<T> ObjectToList(T item)
    {
        return {std::move(item)};
    }

    /// Each item becomes one of the list's type; an item that is no such thing does not compile.
    template <class T, class Array>
    static std::vector<T> ArrayToList(const Array& array)
    {
        return {std::begin(array), std::end(array)};
    }
};

} // namespace Utilities

class TypeExtensions final {
    template <template <class...> class Generic, class... Args>
    static std::true_type IsMadeFrom(const Generic<Args...>*);
    template <template <class...> class Generic>
    static std::false_type IsMadeFrom(const void*);

public:
    /// Answers whether a type is another, or derives from it.
    template <class AssignableFrom, class AssignableTo>
    static constexpr bool IsAssignableToGeneric()
    {
        return std::is_convertible_v<AssignableFrom*, AssignableTo*>;
    }
    /// Answers whether a type, or one of its bases, is made from a template: `IsAssignableToGeneric<Numbers,
    /// std::vector>()`.
    template <class AssignableFrom, template <class...> class AssignableTo>
    static constexpr bool IsAssignableToGeneric()
    {
        return decltype(IsMadeFrom<AssignableTo>(static_cast<const AssignableFrom*>(nullptr)))::value;
    }
};
