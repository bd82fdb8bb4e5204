/*
 * Turns a text with tags into letters that each hold the index of a style. The parser keeps a list
 * of the open tags; whenever one opens or closes, it works out a new style from that whole list,
 * and the letters that follow point to it. What is no known tag stays in the text as ordinary
 * letters. Letters that make up one picture are joined at the end, once the tags are out of the
 * way.
 */
#include "engine/ui/RichText.h"

#include <algorithm>

#include "engine/base/Number.h"
#include "engine/base/Utf.h"
#include "engine/ui/Font.h"

namespace Engine {

namespace {

// The value is a view into the parsed text, so a tag must not outlive that text. The name is a
// copy, because it is put into lower case.
struct Tag {
    std::string Name;
    std::string_view Value; ///< The value stands here without quotes.
    bool IsEnd = false;
};

/// Takes the tag at the start of the text, which begins with '<'. When there is none it gives nothing and takes nothing
/// off.
std::optional<Tag> TakeTag(std::string_view& text)
{
    const size_t end = text.find('>');
    if (end == std::string_view::npos)
        return std::nullopt;
    std::string_view inside = text.substr(1, end - 1);
    Tag tag;
    tag.IsEnd = inside.starts_with('/');
    if (tag.IsEnd)
        inside.remove_prefix(1);
    else if (inside.ends_with('/'))
        inside.remove_suffix(1); // Tags such as <br/> end in a slash.
    const size_t equals = inside.find('=');
    tag.Name = ToLower(inside.substr(0, equals));
    // Spaces before the equals sign go, so "size =20" gives "size". For an empty name the search
    // gives npos, and adding 1 wraps to 0, which leaves the name empty.
    tag.Name.resize(tag.Name.find_last_not_of(' ') + 1);
    if (equals != std::string_view::npos)
        tag.Value = inside.substr(equals + 1);
    // The test of the length keeps a lone quote from counting as both the opening and the closing
    // one.
    if (tag.Value.size() >= 2 && tag.Value.front() == '"' && tag.Value.back() == '"')
        tag.Value = tag.Value.substr(1, tag.Value.size() - 2);
    text.remove_prefix(end + 1);
    return tag;
}

/// A number and its unit: "44", "75%", "-0.1em".
struct Measure {
    float Number = 0.0f;
    std::string_view Unit;
};

std::optional<Measure> ReadMeasure(std::string_view text)
{
    // Letters end the number, so "-0.1em" splits into -0.1 and "em". When the text is a number to
    // its end, the search gives npos, which `min` turns into the length.
    const size_t end = std::min(text.find_first_not_of("+-.0123456789"), text.size());
    const std::optional<float> number = ParseFloat(text.substr(0, end));
    const std::string_view unit = text.substr(end);
    if (!number || (!unit.empty() && unit != "%" && unit != "em" && unit != "px"))
        return std::nullopt;
    return Measure{*number, unit};
}

// A parser serves for one text, since Parse moves the result out of it.
class Parser final {
public:
    RichText Parse(std::string_view text)
    {
        // Style 0 is the plain one, which letters before the first tag point to.
        _rich.Styles.emplace_back();
        while (!text.empty()) {
            // A tag that is refused leaves the text untouched, so its '<' is read below as a
            // letter. In "a < b > c" the name would be " b" with a space in front, which is no
            // tag.
            if (text.front() == '<' && TakeKnownTag(text))
                continue;
            const char32_t code = TakeCodePoint(text);
            if (code != U'\r')
                _rich.Letters.push_back({code, _style});
        }
        JoinLetters();
        return std::move(_rich);
    }

private:
    /// Joins letters that are one picture together, such as a face, the colour of its skin and that of its hair.
    void JoinLetters()
    {
        constexpr char32_t FIRST_PICTURE = 0x2600;
        std::vector<TextLetter>& letters = _rich.Letters;
        if (std::ranges::none_of(letters, [](const TextLetter& letter) { return letter.Code >= FIRST_PICTURE; }))
            return;
        std::u32string codes;
        for (const TextLetter& letter : letters)
            codes += letter.Code;
        // A joined picture takes the style of its first letter. Join must count at least one code,
        // or the loop would not move on.
        std::vector<TextLetter> joined;
        for (size_t i = 0; i < letters.size();) {
            const auto [count, code] = Font::Join(std::u32string_view(codes).substr(i));
            joined.push_back({code, letters[i].Style});
            i += count;
        }
        letters = std::move(joined);
    }

    bool TakeKnownTag(std::string_view& text)
    {
        std::string_view rest = text;
        const std::optional<Tag> tag = TakeTag(rest);
        if (!tag)
            return false;
        if (tag->Name == "br") {
            _rich.Letters.push_back({U'\n', _style});
        } else if (tag->Name == "sign") {
            const char32_t sign = Font::Sign(tag->Value);
            if (!sign)
                return false;
            _rich.Letters.push_back({sign, _style});
        } else if (tag->IsEnd) {
            // The search runs from the latest tag back, and the tag need not be the innermost:
            // after "<b><i>x</b>" the text is still italic.
            const auto open =
                std::find_if(_open.rbegin(), _open.rend(), [&](const Tag& t) { return t.Name == tag->Name; });
            if (open == _open.rend())
                return false;
            _open.erase(std::prev(open.base()));
            SetStyle();
        } else {
            // The tag is tried on a spare style first, so that one with a bad value does not get
            // among the open tags.
            TextStyle tried;
            if (!Apply(*tag, tried))
                return false;
            _open.push_back(*tag);
            SetStyle();
        }
        text = rest;
        return true;
    }

    /// Sets the style that all open tags give together, the latest last.
    void SetStyle()
    {
        // Starting anew lets an end tag bring back what was hidden: in
        // "<size=20>a<size=40>b</size>c" the letter c has size 20 again.
        TextStyle style;
        for (const Tag& tag : _open)
            Apply(tag, style);
        _rich.Styles.push_back(style);
        _style = static_cast<int>(_rich.Styles.size()) - 1;
    }

    /// Applies a tag to a style. The answer is false when there is no such tag, or not with this value.
    bool Apply(const Tag& tag, TextStyle& style)
    {
        if (tag.Name == "b")
            return style.IsBold = true;
        if (tag.Name == "i")
            return style.IsItalic = true;
        if (tag.Name == "color") {
            const std::optional<Color> color = Color::Parse(tag.Value);
            style.Color = color ? color : style.Color;
            return color.has_value();
        }
        if (tag.Name == "link") {
            // Equal links share one entry. For a new one the index is the present length, which is
            // where the entry then lands. It is taken before the list grows, as growing may make
            // the iterator invalid.
            const auto known = std::ranges::find(_rich.Links, tag.Value);
            style.Link = static_cast<int>(known - _rich.Links.begin());
            if (known == _rich.Links.end())
                _rich.Links.emplace_back(tag.Value);
            return true;
        }
        const std::optional<Measure> measure = ReadMeasure(tag.Value);
        if (!measure)
            return false;
        const float share = measure->Unit == "%" ? measure->Number / 100.0f : measure->Number;
        const bool isShare = measure->Unit == "%" || measure->Unit == "em";
        // Both fields are set, so an inner tag fully replaces an outer one and shares do not
        // multiply. "150%" and "1.5em" both give size 0 and share 1.5, while "44" gives size 44
        // and share 1.
        if (tag.Name == "size") {
            style.Size = isShare ? 0.0f : share;
            style.SizeShare = isShare ? share : 1.0f;
            return true;
        }
        if (tag.Name == "voffset") {
            style.Offset = isShare ? 0.0f : share;
            style.OffsetShare = isShare ? share : 0.0f;
            return true;
        }
        return false;
    }

    RichText _rich;
    std::vector<Tag> _open;
    int _style = 0;
};

} // namespace

// Tags and '\r' stay as letters here, and no pictures are joined.
RichText RichText::Plain(std::string_view text)
{
    RichText rich;
    rich.Styles.emplace_back();
    while (!text.empty())
        rich.Letters.push_back({TakeCodePoint(text), 0});
    return rich;
}

RichText RichText::Parse(std::string_view text) { return Parser().Parse(text); }

} // namespace Engine
