#pragma once

#include <concepts>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/base/Text.h"
#include "engine/base/TypeName.h"

namespace Engine {

/// One value to be put into a text. It borrows texts and objects, so it may only be used within the call it is made
/// for.
class FormatArgument {
public:
    FormatArgument(std::nullptr_t) { }
    FormatArgument(bool value)
        : FormatArgument(std::string_view(value ? "True" : "False"))
    {
    }
    FormatArgument(char value)
        : _kind(Kind::Character)
        , _integer(value)
    {
    }
    FormatArgument(std::signed_integral auto value)
        : _kind(Kind::Signed)
        , _integer(value)
    {
    }
    FormatArgument(std::unsigned_integral auto value)
        : _kind(Kind::Unsigned)
        , _integer(static_cast<int64_t>(value))
    {
    }
    FormatArgument(float value)
        : _kind(Kind::Single)
        , _real(value)
    {
    }
    FormatArgument(double value)
        : _kind(Kind::Double)
        , _real(value)
    {
    }
    FormatArgument(std::string_view text)
        : _kind(Kind::Text)
        , _text(text)
    {
    }
    FormatArgument(const std::string& text)
        : FormatArgument(std::string_view(text))
    {
    }
    FormatArgument(const Text& text)
        : FormatArgument(std::string_view(text))
    {
    }
    FormatArgument(const char* text)
        : FormatArgument(text ? std::string_view(text) : std::string_view())
    {
    }

    /// An enumeration shows the name of its value, or the number when it has none.
    template <class E>
        requires std::is_enum_v<E>
    FormatArgument(E value)
        : _kind(Kind::Enumeration)
        , _integer(static_cast<int64_t>(value))
        , _name([](int64_t number) { return EnumName(static_cast<E>(number)); })
    {
    }

    /// Any object that has a function for its own text is taken. That function may take the pattern into account.
    template <class T>
        requires requires(const T& value) {
            { value.ToString() } -> std::convertible_to<std::string>;
        }
    FormatArgument(const T& value)
        : _kind(Kind::Object)
        , _object(&value)
        , _read([](const void* object, std::string_view pattern) -> std::string {
            const T& value = *static_cast<const T*>(object);
            if constexpr (requires { value.ToString(pattern); })
                return pattern.empty() ? value.ToString() : value.ToString(pattern);
            else
                return value.ToString();
        })
    {
    }

    /// A pointer reads as what it points at, or as nothing.
    template <class T>
        requires(!std::same_as<std::remove_cv_t<T>, char>)
    FormatArgument(T* value)
    {
        if (value)
            *this = FormatArgument(*value);
    }
    template <class T>
    FormatArgument(const std::shared_ptr<T>& value)
        : FormatArgument(value.get())
    {
    }
    template <class T>
    FormatArgument(const std::optional<T>& value)
    {
        if (value)
            *this = FormatArgument(*value);
    }

    /// Adds the value as the pattern says, or in its plain form when the pattern is empty.
    void AppendTo(std::string& result, std::string_view pattern) const;

private:
    enum class Kind : uint8_t { None, Text, Character, Signed, Unsigned, Single, Double, Enumeration, Object };

    Kind _kind = Kind::None;
    int64_t _integer = 0;
    double _real = 0.0;
    std::string_view _text;
    std::string_view (*_name)(int64_t) = nullptr;
    const void* _object = nullptr;
    std::string (*_read)(const void*, std::string_view) = nullptr;
};

std::string FormatList(std::string_view format, const FormatArgument* arguments, size_t count);

/// Fills "{0} of {1:0.00}" with its arguments, in no country's manner. Patterns: digits and literals such as "00",
/// "0.#", "#,0M", "x0.##", "0%", and "N0" (groups parted by a blank), "P0", "F2", "D3", "X2"; halves are rounded away
/// from zero. A text whose braces are no placeholders keeps them; it never fails.
template <class... Args>
std::string Format(std::string_view format, const Args&... arguments)
{
    if constexpr (sizeof...(Args) == 0) {
        return FormatList(format, nullptr, 0);
    } else {
        const FormatArgument list[] = {FormatArgument(arguments)...};
        return FormatList(format, list, sizeof...(Args));
    }
}

/// Writes one value by a bare pattern: `FormatValue(1240000, "#,0K")`.
std::string FormatValue(const FormatArgument& value, std::string_view pattern = {});

} // namespace Engine
