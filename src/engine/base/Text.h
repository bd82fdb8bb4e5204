#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

namespace Engine {

/// UTF-8 text that may be absent. An absent text reads as empty, but equals only another absent one.
class Text {
public:
    Text() = default;
    Text(std::nullptr_t) { }
    Text(const char* text)
        : _text(text ? text : "")
        , _present(text != nullptr)
    {
    }
    Text(std::string text)
        : _text(std::move(text))
        , _present(true)
    {
    }
    Text(std::string_view text)
        : _text(text)
        , _present(true)
    {
    }

    bool IsAbsent() const { return !_present; }
    /// Answers whether the text is absent or without a character.
    bool empty() const { return _text.empty(); }
    size_t size() const { return _text.size(); }
    const char* c_str() const { return _text.c_str(); }

    const std::string& Str() const { return _text; }
    operator const std::string&() const { return _text; }
    operator std::string_view() const { return _text; }

    friend bool operator==(const Text& a, const Text& b) { return a._present == b._present && a._text == b._text; }
    friend bool operator==(const Text& a, const char* b) { return a._present && a._text == b; }
    friend bool operator==(const Text& a, const std::string& b) { return a._present && a._text == b; }
    friend bool operator==(const Text& a, std::string_view b) { return a._present && a._text == b; }
    /// Compares by bytes. An absent text comes before an empty one.
    friend bool operator<(const Text& a, const Text& b)
    {
        return a._present != b._present ? b._present : a._text < b._text;
    }

private:
    std::string _text;
    bool _present = false;
};

} // namespace Engine

template <>
struct std::hash<Engine::Text> {
    size_t operator()(const Engine::Text& text) const noexcept { return std::hash<std::string_view>()(text.Str()); }
};
