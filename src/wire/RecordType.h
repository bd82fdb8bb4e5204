#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <typeinfo>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/TypeName.h"
#include "model/Values.h"

// Everything that the codec knows of the shared records while the game runs: tables made once from their member lists.
// Reading, writing, comparing, copying and printing walk these tables, so no class has a function of its own for any of
// them.

namespace Wire {

struct RecordType;

enum class Kind : uint8_t {
    Bool,
    U8,
    U16,
    U32,
    U64,
    I32,
    I64,
    F32,
    F64,
    Enum, ///< An enumeration travels as 32 bits.
    Enum8,
    Text,
    Bytes,
    Date,
    Span,
    Guid,
    Record, ///< A record inside its owner, which is never null.
    Pointer, ///< A shared record, or a value of a family with codes.
    Optional,
    List,
    Set,
    Queue,
    Map,
};

/// The items of a list as they lie in memory. The items of a map are pairs.
struct Items {
    const void* First = nullptr;
    size_t Count = 0;
    bool Absent = true;
};

/// One type of member, such as `List<std::shared_ptr<Quest>>`. The kind decides which functions are set.
struct ValueType {
    Wire::Kind Kind;
    uint32_t Size; ///< The size in memory.
    const std::type_info* Class;
    const ValueType* Element = nullptr; ///< The type of a list's items, of an optional value, or of a map's values.
    const ValueType* Key = nullptr; ///< The type of a map's keys.
    RecordType* Record = nullptr; ///< The class of a record, or of what a pointer points to.
    uint32_t PairSize = 0; ///< The size of a map's pairs.
    uint32_t PairValueOffset = 0;

    /// Makes a container, pointer or optional value absent, and a record a new one. It is not set where nil is an
    /// error.
    void (*Reset)(void* value) = nullptr;
    /// Gives what a pointer or optional value holds, or null.
    const void* (*Get)(const void* holder) = nullptr;
    /// Puts a new value into a pointer or optional value.
    void* (*Make)(void* holder) = nullptr;
    /// Puts an object of a class of the family into a pointer to the root of the family.
    void (*Assign)(void* pointer, const std::shared_ptr<void>& object, void* root) = nullptr;
    Items (*View)(const void* container) = nullptr;
    /// Makes a list present with `count` new items, and gives the first.
    void* (*Resize)(void* list, size_t count) = nullptr;
    /// Takes the null pointers out of a list, and tells how many there were. It is not set for lists that keep them.
    size_t (*DropEmpty)(void* list) = nullptr;
    /// Adds a pair to a map, which is present from then on; `fill` may be null.
    bool (*Insert)(void* map, void* context, void (*fill)(void* context, void* key, void* value)) = nullptr;
    const std::string& (*EnumType)() = nullptr;
    std::string_view (*EnumValue)(int64_t) = nullptr;
};

/// One member of a record.
struct Member {
    std::string_view Name;
    const ValueType* Type = nullptr;
    uint32_t Offset = 0;
    /// This is set for a member that is written with a value of the moment and passed over when read.
    std::shared_ptr<void> (*Compute)(const void* record) = nullptr;

    // The codec works with the key: the name with its length in front, as it travels.
    static constexpr size_t MAX_KEY_SIZE = 48;
    char Key[MAX_KEY_SIZE] = {};
    uint32_t KeySize = 0;
    uint32_t RoomAfter = 0; ///< The room, as in `RecordType::Room`, of all members after this one.
};

/// One class of the shared records. A class that is the root of a family has codes in place of members.
struct RecordType {
    struct Case {
        int32_t Code = 0;
        const RecordType* Type = nullptr;
        std::ptrdiff_t RootOffset = 0; ///< The place of the family's root within the object.
    };

    /// A name such as "Shared.Messages.BaseMessage"; null until the class is registered.
    const std::string* FullName = nullptr;
    const std::type_info* Class = nullptr;
    std::vector<Member> Members; ///< The members in the order in which they travel.
    bool ByIndex = false;
    bool BuiltLast = false;
    uint32_t Size = 0;
    uint32_t Room = 0; ///< The most bytes that the whole record needs, leaving out texts and what is nested.

    std::shared_ptr<void> (*Create)() = nullptr;
    void (*AfterReading)(void* record) = nullptr;

    std::vector<Case> Cases; ///< The classes of a family, by code.
    const std::type_info& (*ClassOf)(const void* root) = nullptr; ///< Gives the exact class of an object.
    std::unordered_map<std::type_index, int32_t> CaseOfClass; ///< Leads from a class to its code.

    bool IsFamily() const { return !Cases.empty(); }
    const Case* FindCase(int32_t code) const;
    const Case* FindCase(const std::type_info& exactClass) const;
};

/// The one description of a class, which is empty until the registry fills it.
template <class T>
inline RecordType RECORD;

namespace Detail {

template <class T>
inline constexpr bool IS_LIST = false;
template <class T>
inline constexpr bool IS_LIST<Engine::List<T>> = true;
template <class T>
inline constexpr bool IS_LIST<Shared::Set<T>> = true;
template <class T>
inline constexpr bool IS_LIST<Shared::Queue<T>> = true;

template <class T>
inline constexpr Kind LIST_KIND = Kind::List;
template <class T>
inline constexpr Kind LIST_KIND<Shared::Set<T>> = Kind::Set;
template <class T>
inline constexpr Kind LIST_KIND<Shared::Queue<T>> = Kind::Queue;

template <class T>
inline constexpr bool IS_OPTIONAL = false;
template <class T>
inline constexpr bool IS_OPTIONAL<std::optional<T>> = true;

template <class T>
inline constexpr bool IS_POINTER = false;
template <class T>
inline constexpr bool IS_POINTER<std::shared_ptr<T>> = true;

template <class T>
inline constexpr bool DROPS_EMPTY = false;
template <class T>
inline constexpr bool DROPS_EMPTY<std::shared_ptr<T>> = !requires { T::IS_KNOWN_BY_PLACE; };

template <class T>
inline constexpr bool IS_MAP = false;
template <class K, class V>
inline constexpr bool IS_MAP<Engine::Map<K, V>> = true;

template <class T>
struct MapParts;
template <class K, class V>
struct MapParts<Engine::Map<K, V>> {
    using Key = K;
    using Value = V;
};

template <class T>
constexpr std::optional<Kind> PlainKind()
{
    if constexpr (std::is_same_v<T, bool>)
        return Kind::Bool;
    else if constexpr (std::is_enum_v<T>)
        return sizeof(T) == 1 ? Kind::Enum8 : Kind::Enum;
    else if constexpr (std::is_same_v<T, uint8_t>)
        return Kind::U8;
    else if constexpr (std::is_same_v<T, uint16_t>)
        return Kind::U16;
    else if constexpr (std::is_same_v<T, uint32_t>)
        return Kind::U32;
    else if constexpr (std::is_same_v<T, uint64_t>)
        return Kind::U64;
    else if constexpr (std::is_same_v<T, int32_t>)
        return Kind::I32;
    else if constexpr (std::is_same_v<T, int64_t>)
        return Kind::I64;
    else if constexpr (std::is_same_v<T, float>)
        return Kind::F32;
    else if constexpr (std::is_same_v<T, double>)
        return Kind::F64;
    else if constexpr (std::is_same_v<T, Engine::Text>)
        return Kind::Text;
    else if constexpr (std::is_same_v<T, Shared::Bytes>)
        return Kind::Bytes;
    else if constexpr (std::is_same_v<T, Engine::DateTime>)
        return Kind::Date;
    else if constexpr (std::is_same_v<T, Engine::TimeSpan>)
        return Kind::Span;
    else if constexpr (std::is_same_v<T, Shared::Guid>)
        return Kind::Guid;
    else
        return std::nullopt;
}

/// The compiler writes a value without a name as "{(Type)0}".
template <auto VALUE>
constexpr bool HasName()
{
    constexpr std::string_view signature = Engine::Detail::ValuesSignature<VALUE>();
    return signature.find("{(") == std::string_view::npos && signature.find("<(") == std::string_view::npos;
}

template <class T>
constexpr ValueType Describe();

} // namespace Detail

/// The one description of a type of member.
template <class T>
inline constexpr ValueType VALUE = Detail::Describe<T>();

namespace Detail {

template <class L>
constexpr ValueType DescribeList()
{
    using T = typename L::value_type;
    ValueType type{.Kind = LIST_KIND<L>, .Size = sizeof(L), .Class = &typeid(L), .Element = &VALUE<T>};
    type.Reset = [](void* list) { *static_cast<L*>(list) = L(); };
    type.View = [](const void* container) {
        const L& list = *static_cast<const L*>(container);
        return Items{list.Items().data(), list.size(), list.IsAbsent()};
    };
    type.Resize = [](void* container, size_t count) -> void* {
        L& list = *static_cast<L*>(container);
        list.Items() = std::vector<T>(count);
        return list.Items().data();
    };
    if constexpr (DROPS_EMPTY<T>)
        type.DropEmpty = [](void* list) { return std::erase(static_cast<L*>(list)->Items(), nullptr); };
    return type;
}

template <class M>
constexpr ValueType DescribeMap()
{
    using K = typename MapParts<M>::Key;
    using V = typename MapParts<M>::Value;
    using Pair = typename M::value_type;
    ValueType type{.Kind = Kind::Map,
                   .Size = sizeof(M),
                   .Class = &typeid(M),
                   .Element = &VALUE<V>,
                   .Key = &VALUE<K>,
                   .PairSize = sizeof(Pair)};
    // The first member of a pair lies at its start, and the second at the next place that suits it.
    type.PairValueOffset = (sizeof(K) + alignof(V) - 1) / alignof(V) * alignof(V);
    type.Reset = [](void* map) { *static_cast<M*>(map) = M(); };
    type.View = [](const void* container) {
        const M& map = *static_cast<const M*>(container);
        return Items{map.empty() ? nullptr : &*map.begin(), map.size(), map.IsAbsent()};
    };
    type.Insert = [](void* container, void* context, void (*fill)(void*, void*, void*)) {
        M& map = *static_cast<M*>(container);
        if (!fill) {
            map = Engine::EMPTY;
            return true;
        }
        K key{};
        V value{};
        fill(context, &key, &value);
        if constexpr (IS_POINTER<K>)
            if (!key)
                return true; // An object of an unknown class counts as equal: nobody could ask for its value.
        const size_t before = map.size();
        map.Set(key, std::move(value));
        return map.size() > before;
    };
    return type;
}

template <class P>
constexpr ValueType DescribePointer()
{
    using T = typename P::element_type;
    ValueType type{.Kind = Kind::Pointer, .Size = sizeof(P), .Class = &typeid(P), .Record = &RECORD<T>};
    type.Reset = [](void* pointer) { static_cast<P*>(pointer)->reset(); };
    type.Get = [](const void* pointer) -> const void* { return static_cast<const P*>(pointer)->get(); };
    if constexpr (!std::is_abstract_v<T>)
        type.Make = [](void* pointer) -> void* {
            P made = std::make_shared<T>();
            T* record = made.get();
            *static_cast<P*>(pointer) = std::move(made);
            return record;
        };
    if constexpr (std::is_polymorphic_v<T>) {
        type.Assign = [](void* pointer, const std::shared_ptr<void>& object, void* root) {
            *static_cast<P*>(pointer) = P(object, static_cast<T*>(root));
        };
    }
    return type;
}

template <class O>
constexpr ValueType DescribeOptional()
{
    using T = typename O::value_type;
    ValueType type{.Kind = Kind::Optional, .Size = sizeof(O), .Class = &typeid(O), .Element = &VALUE<T>};
    type.Reset = [](void* holder) { static_cast<O*>(holder)->reset(); };
    type.Get = [](const void* holder) -> const void* {
        const O& value = *static_cast<const O*>(holder);
        return value ? &*value : nullptr;
    };
    type.Make = [](void* holder) -> void* { return &static_cast<O*>(holder)->emplace(); };
    return type;
}

template <class T>
constexpr ValueType Describe()
{
    if constexpr (constexpr std::optional<Kind> plain = PlainKind<T>(); plain.has_value()) {
        ValueType type{.Kind = *plain, .Size = sizeof(T), .Class = &typeid(T)};
        if constexpr (std::is_enum_v<T>) {
            static_assert(sizeof(T) == 1 || sizeof(T) == 4, "enumerations travel as 8 or 32 bits");
            static_assert(HasName<static_cast<T>(0)>() || HasName<static_cast<T>(1)>(),
                          "include the enumeration's whole declaration: its names would be lost without a word");
            type.EnumType = &Engine::FullTypeName<T>;
            type.EnumValue = [](int64_t value) { return Engine::EnumName(static_cast<T>(value)); };
        }
        return type;
    } else if constexpr (IS_LIST<T>) {
        return DescribeList<T>();
    } else if constexpr (IS_MAP<T>) {
        return DescribeMap<T>();
    } else if constexpr (IS_POINTER<T>) {
        return DescribePointer<T>();
    } else if constexpr (IS_OPTIONAL<T>) {
        return DescribeOptional<T>();
    } else {
        static_assert(std::is_class_v<T>, "model/Members.h says what members can be");
        ValueType type{.Kind = Kind::Record, .Size = sizeof(T), .Class = &typeid(T), .Record = &RECORD<T>};
        if constexpr (!requires { T::IS_NEVER_NULL; })
            type.Reset = [](void* record) { *static_cast<T*>(record) = T(); };
        return type;
    }
}

} // namespace Detail

} // namespace Wire
