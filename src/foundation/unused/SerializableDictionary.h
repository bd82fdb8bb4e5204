#pragma once

#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include <pugixml.hpp>

#include "engine/base/Map.h"
#include "foundation/ClassTransformer.h"

/// A map of single values with an XML form: `<item><key><int>1</int></key><value><string>a</string></value></item>`.
template <class TKey, class TValue>
class SerializableDictionary : public Engine::Map<TKey, TValue> {
public:
    using Engine::Map<TKey, TValue>::Map;

    /// Writes into the element that the caller made for it.
    void WriteXml(pugi::xml_node writer) const
    {
        for (const auto& [key, value] : *this) {
            pugi::xml_node item = writer.append_child("item");
            Write(item.append_child("key"), key);
            Write(item.append_child("value"), value);
        }
    }

    /// Adds what the element holds. Another structure, or a key that is there already, is an error.
    void ReadXml(const pugi::xml_node& reader)
    {
        for (const pugi::xml_node& item : reader.children())
            if (item.name() != std::string_view("item")
                || !this->Add(Read<TKey>(item.child("key")), Read<TValue>(item.child("value"))))
                throw std::invalid_argument("The dictionary holds something else than items, or a key twice");
    }

private:
    template <class T>
    static std::string ElementName()
    {
        if constexpr (std::is_same_v<T, int32_t>)
            return "int";
        else if constexpr (std::is_same_v<T, bool>)
            return "boolean";
        else if constexpr (std::is_same_v<T, Engine::Text>)
            return "string";
        else
            return std::string(Engine::TypeName<T>());
    }

    template <class T>
    static void Write(pugi::xml_node parent, const T& value)
    {
        parent.append_child(ElementName<T>().c_str()).text().set(ClassCastHelper::ToText(value).c_str());
    }

    template <class T>
    static T Read(const pugi::xml_node& parent)
    {
        const pugi::xml_node element = parent.child(ElementName<T>().c_str());
        const std::optional<T> value = element ? ClassCastHelper::FromText<T>(element.text().get()) : std::nullopt;
        if (!value)
            throw std::invalid_argument("An item of the dictionary lacks its key or its value");
        return *value;
    }
};
