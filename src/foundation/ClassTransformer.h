#pragma once

#include <exception>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Map.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/base/TypeName.h"

/// Turns single values into text and back, as configuration files hold them: "true", "0.5", "Slingshot".
class ClassCastHelper final {
public:
    /// Answers whether the value is there and the type is one that a text can be changed into.
    template <class T>
    static bool CanChangeType(const Engine::Text& value)
    {
        return !value.IsAbsent() && (std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, Engine::Text>);
    }

    template <class T>
    static Engine::Text ToText(const T& value)
    {
        if constexpr (std::is_same_v<T, bool>)
            return value ? "true" : "false";
        else if constexpr (std::is_same_v<T, Engine::Text>)
            return value;
        else
            return Engine::FormatValue(value);
    }

    /// The answer is empty when the text does not read as such a value.
    template <class T>
    static std::optional<T> FromText(const Engine::Text& text)
    {
        if constexpr (std::is_same_v<T, Engine::Text>) {
            return text;
        } else if constexpr (std::is_same_v<T, bool>) {
            return text == "true" ? std::optional(true) : text == "false" ? std::optional(false) : std::nullopt;
        } else if constexpr (std::is_enum_v<T>) {
            return Engine::EnumByName<T>(text);
        } else if constexpr (std::is_floating_point_v<T>) {
            return Engine::ParseFloat(text);
        } else {
            return Engine::ParseInt(text);
        }
    }
};

/// Turns records with a member list into maps from member names to texts, and back.
class ClassTransformer final {
public:
    using Dictionary = Engine::Map<std::string, Engine::Text>;

    /// Gives the members in order of declaration. An absent text is an empty one.
    template <class T>
    static Dictionary ClassToDictionary(const T& classInstance)
    {
        Dictionary result = Engine::EMPTY;
        const auto add = [&result](const char* name, const auto& value) {
            const Engine::Text text = ClassCastHelper::ToText(value);
            result.Set(name, text.IsAbsent() ? "" : text);
        };
        T::Members(add, classInstance);
        return result;
    }

    /// Sets the members that the map names. One that cannot be read is logged and left as it is.
    template <class T>
    static void DictionaryToClass(T& classInstance, const Dictionary& info)
    {
        const auto set = [&info]<class Member>(const char* name, Member& member) {
            const Engine::Text* text = info.Find(name);
            if (!text)
                return;
            if (const std::optional<Member> value = ClassCastHelper::FromText<Member>(*text))
                member = *value;
            else
                Engine::Log::Error("Input string was not in a correct format. {0}", name);
        };
        T::Members(set, classInstance);
    }

    /// Gives the members that the class lists in `OBSOLETE_MEMBERS`.
    template <class T>
    static std::vector<std::string> GetListObsoleteAtrtributes()
    {
        if constexpr (requires { T::OBSOLETE_MEMBERS; })
            return {std::begin(T::OBSOLETE_MEMBERS), std::end(T::OBSOLETE_MEMBERS)};
        else
            return {};
    }
};
