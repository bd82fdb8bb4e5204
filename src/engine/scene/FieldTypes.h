#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/Geometry.h"
#include "engine/base/Gradient.h"
#include "engine/base/Quaternion.h"
#include "engine/base/TypeName.h"
#include "engine/scene/Fields.h"

// These are the engine's descriptions of declared fields while the game runs. Reading, copying and making defaults walk
// them, so that no class has a function of its own for any of these.

namespace Engine {

struct Field;

enum class FieldKind : uint8_t {
    Bool,
    Integer,
    Real,
    Text,
    Enumeration,
    Floats, ///< Vectors and boxes are several floats in a row.
    Rotation,
    Color,
    Curve,
    Gradient,
    Record,
    Asset,
    Object,
    Behaviour,
    List,
};

/// The way in which members of one C++ type are handled. Which functions are set depends on the kind.
struct FieldType {
    FieldKind Kind;
    /// Gives the name of the member's type, or for a reference that of the type it refers to.
    const std::string& (*Name)();
    void (*Assign)(void* to, const void* from);

    /// Sets a whole number. The answer is false when it does not fit.
    bool (*SetInteger)(void* member, int64_t value) = nullptr;
    void (*SetReal)(void* member, double value) = nullptr;
    void (*SetText)(void* member, std::string value) = nullptr;
    /// Sets an enumeration by a name. The answer is false when it has none like that.
    bool (*SetByName)(void* member, std::string_view name) = nullptr;
    size_t FloatCount = 0;

    std::vector<Field> (*FieldsOf)(void* record) = nullptr;

    const FieldType* Item = nullptr;
    size_t (*Count)(const void* list) = nullptr;
    void (*Resize)(void* list, size_t count) = nullptr; ///< The function is null for lists of a fixed length.
    void* (*At)(void* list, size_t place) = nullptr;

    /// A behaviour of this class is made when the reference needs one. It is null for abstract classes.
    const BehaviourClass* Class = nullptr;
    const AssetClass* AssetType = nullptr;
    bool (*Accepts)(const Engine::Behaviour* behaviour) = nullptr;
    /// Sets a reference. The answer is false, and nothing changes, when the behaviour is of another class.
    bool (*SetBehaviour)(void* reference, Engine::Behaviour* behaviour) = nullptr;
    Engine::Behaviour* (*GetBehaviour)(const void* reference) = nullptr;
    bool (*SetAsset)(void* reference, const std::shared_ptr<Engine::Asset>& asset) = nullptr;
};

template <class T>
const FieldType& FieldTypeOf();

/// One field of one object.
struct Field {
    std::string_view Name;
    void* Member = nullptr;
    const FieldType* Type = nullptr;
    size_t Length = 0; ///< The length that a list needs, or 0 for any.
    bool IsTemplate = false; ///< The field refers to an object that is there to be copied.
    bool IsOptional = false; ///< The field refers to nothing unless somebody says so.

    /// Gives the field's name in files: `_buyButton` is "BuyButton" there, and "_buyButton" is understood too.
    std::string NameInFiles() const;
    bool IsNamed(std::string_view name) const;
};

/// Collects the fields that `FIELDS` lists.
class FieldCollector final {
public:
    template <class T>
    void Add(const char* name, T& member, size_t length = 0)
    {
        Fields.push_back({name, &member, &FieldTypeOf<T>(), length, false});
    }
    template <class T>
    void AddTemplate(const char* name, T& member)
    {
        Fields.push_back({name, &member, &FieldTypeOf<T>(), 0, true});
    }

    template <class T>
    void AddOptional(const char* name, T& member)
    {
        Fields.push_back({name, &member, &FieldTypeOf<T>(), 0, false, true});
    }

    std::vector<Field> Fields;
};

template <class T>
std::vector<Field> FieldsOf(T& object)
{
    FieldCollector collector;
    collector.Fields.reserve(24); // Most classes have fewer fields than this.
    FieldAccess::List(object, collector);
    return std::move(collector.Fields);
}

namespace Detail {

template <class T>
inline constexpr size_t FLOAT_COUNT = 0;
template <>
inline constexpr size_t FLOAT_COUNT<Vector2> = 2;
template <>
inline constexpr size_t FLOAT_COUNT<Vector3> = 3;
template <>
inline constexpr size_t FLOAT_COUNT<Vector4> = 4;
template <>
inline constexpr size_t FLOAT_COUNT<Rect> = 4;
template <>
inline constexpr size_t FLOAT_COUNT<Bounds> = 6;

template <class T>
struct ReferenceTo;
template <class T>
struct ReferenceTo<Ref<T>> {
    using Type = T;
};
template <class T>
struct ReferenceTo<std::shared_ptr<T>> {
    using Type = T;
};
template <class T>
concept ObjectReference = std::same_as<T, Ref<SceneObject>>;
template <class T>
concept BehaviourReference = requires {
    typename ReferenceTo<T>::Type;
} && std::same_as<T, Ref<typename ReferenceTo<T>::Type>> && std::derived_from<typename ReferenceTo<T>::Type, Behaviour>;
template <class T>
concept AssetReference =
    requires { typename ReferenceTo<T>::Type; } && std::same_as<T, std::shared_ptr<typename ReferenceTo<T>::Type>>
    && std::derived_from<typename ReferenceTo<T>::Type, Asset>;
template <class T>
concept ListOfFields = requires(T& list) { list.size(), list.begin(), list[0]; };

template <class T>
FieldType DescribeField()
{
    FieldType type{FieldKind::Record, &FullTypeName<T>,
                   [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};
    if constexpr (std::same_as<T, bool>) {
        type.Kind = FieldKind::Bool;
    } else if constexpr (std::integral<T>) {
        type.Kind = FieldKind::Integer;
        type.SetInteger = [](void* member, int64_t value) {
            if (!std::in_range<T>(value))
                return false;
            *static_cast<T*>(member) = static_cast<T>(value);
            return true;
        };
    } else if constexpr (std::floating_point<T>) {
        type.Kind = FieldKind::Real;
        type.SetReal = [](void* member, double value) { *static_cast<T*>(member) = static_cast<T>(value); };
    } else if constexpr (std::same_as<T, Text> || std::same_as<T, std::string>) {
        type.Kind = FieldKind::Text;
        type.SetText = [](void* member, std::string value) { *static_cast<T*>(member) = std::move(value); };
    } else if constexpr (std::is_enum_v<T>) {
        type.Kind = FieldKind::Enumeration;
        type.SetInteger = [](void* member, int64_t value) {
            if (!std::in_range<std::underlying_type_t<T>>(value))
                return false;
            *static_cast<T*>(member) = static_cast<T>(value);
            return true;
        };
        type.SetByName = [](void* member, std::string_view name) {
            const std::optional<T> value = EnumByName<T>(name);
            if (value)
                *static_cast<T*>(member) = *value;
            return value.has_value();
        };
    } else if constexpr (FLOAT_COUNT<T> > 0) {
        static_assert(sizeof(T) == FLOAT_COUNT<T> * sizeof(float));
        type.Kind = FieldKind::Floats;
        type.FloatCount = FLOAT_COUNT<T>;
    } else if constexpr (std::same_as<T, Quaternion>) {
        type.Kind = FieldKind::Rotation;
    } else if constexpr (std::same_as<T, Color>) {
        type.Kind = FieldKind::Color;
    } else if constexpr (std::same_as<T, Curve>) {
        type.Kind = FieldKind::Curve;
    } else if constexpr (std::same_as<T, Gradient>) {
        type.Kind = FieldKind::Gradient;
    } else if constexpr (ObjectReference<T>) {
        type.Kind = FieldKind::Object;
        type.Name = &FullTypeName<SceneObject>;
    } else if constexpr (BehaviourReference<T>) {
        using Target = typename ReferenceTo<T>::Type;
        type.Kind = FieldKind::Behaviour;
        type.Name = &FullTypeName<Target>;
        if constexpr (std::is_default_constructible_v<Target> && !std::same_as<Target, Behaviour>)
            type.Class = &ClassOf<Target>();
        type.Accepts = [](const Behaviour* behaviour) { return dynamic_cast<const Target*>(behaviour) != nullptr; };
        type.SetBehaviour = [](void* reference, Behaviour* behaviour) {
            Target* target = dynamic_cast<Target*>(behaviour);
            if (!target && behaviour)
                return false;
            *static_cast<T*>(reference) = target;
            return true;
        };
        type.GetBehaviour = [](const void* reference) -> Behaviour* { return static_cast<const T*>(reference)->Get(); };
    } else if constexpr (AssetReference<T>) {
        using Target = typename ReferenceTo<T>::Type;
        type.Kind = FieldKind::Asset;
        type.Name = &FullTypeName<Target>;
        type.AssetType = &AssetClassOf<Target>();
        type.SetAsset = [](void* reference, const std::shared_ptr<Asset>& asset) {
            auto target = std::dynamic_pointer_cast<Target>(asset);
            if (!target && asset)
                return false;
            *static_cast<T*>(reference) = std::move(target);
            return true;
        };
    } else if constexpr (ListOfFields<T>) {
        using Item = std::remove_cvref_t<decltype(std::declval<T&>()[0])>;
        static_assert(std::is_lvalue_reference_v<decltype(std::declval<T&>()[0])>, "a list of bool has no items");
        type.Kind = FieldKind::List;
        type.Item = &FieldTypeOf<Item>();
        type.Count = [](const void* list) { return static_cast<const T*>(list)->size(); };
        if constexpr (requires(T& list) { list.resize(0); })
            type.Resize = [](void* list, size_t count) { static_cast<T*>(list)->resize(count); };
        type.At = [](void* list, size_t place) -> void* { return &(*static_cast<T*>(list))[place]; };
    } else {
        static_assert(FieldAccess::HAS_FIELDS<T, FieldCollector>, "a record used as a field needs FIELDS of its own");
        type.FieldsOf = [](void* record) { return Engine::FieldsOf(*static_cast<T*>(record)); };
    }
    return type;
}

} // namespace Detail

template <class T>
const FieldType& FieldTypeOf()
{
    static const FieldType type = Detail::DescribeField<T>();
    return type;
}

} // namespace Engine
