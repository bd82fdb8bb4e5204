/*
 * Turns web pages into text for labels, and loads such pages. Both readers first let
 * DecodeCharacters replace the character codes, then walk the page tag by tag and letter by
 * letter: ReadDocument keeps bold parts and tightens blanks, while HtmlToPlainText drops the tags
 * and keeps most blanks. The two public loaders share LoadPage and differ only in the reader they
 * hand to it; ReadStyledBody wraps HtmlToPlainText and carries the bold parts past it as marks.
 */
#include "ui/windows/DocumentPage.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "engine/base/Utf.h"
#include "engine/device/WebRequest.h"

using namespace Engine;

namespace UISystem {

namespace {

constexpr float TIME_OUT = 5.0f;

struct Replacement {
    std::string_view From, To;
};

constexpr Replacement CHARACTERS[] = {
    {"amp", "&"},       {"lt", "<"},    {"gt", ">"},    {"quot", "\""},  {"apos", "'"},
    {"nbsp", "\u00A0"}, {"ldquo", "“"}, {"rdquo", "”"}, {"lsquo", "‘"},  {"rsquo", "’"},
    {"middot", "·"},    {"mdash", "—"}, {"ndash", "–"}, {"hellip", "…"}, {"copy", "©"},
};

// Tags are compared whole and with their case, so a tag with attributes matches none of these and
// is dropped.
constexpr Replacement TAGS[] = {
    {"<strong>", "<b>"}, {"</strong>", "</b>"}, {"<br>", "\n"},  {"<br/>", "\n"},
    {"<br />", "\n"},    {"<BR>", "\n"},        {"<BR/>", "\n"}, {"<BR />", "\n"},
};

/// Replaces codes such as "&lt;", "&#20013;" and "&#x4E2D;" by their characters. Unknown codes stay.
std::string DecodeCharacters(std::string_view html)
{
    std::string text;
    while (!html.empty()) {
        const size_t start = std::min(html.find('&'), html.size());
        text += html.substr(0, start);
        html.remove_prefix(start);
        const size_t end = html.find(';');
        // An '&' with no ';' within the next 10 places is plain text. Only this one character is
        // copied, so that a code right behind it is still found.
        if (html.empty() || end == std::string_view::npos || end > 10) {
            text += html.substr(0, 1);
            html.remove_prefix(std::min<size_t>(html.size(), 1));
            continue;
        }
        const std::string_view name = html.substr(1, end - 1);
        const auto* known = std::ranges::find(CHARACTERS, name, &Replacement::From);
        if (known != std::end(CHARACTERS)) {
            text += known->To;
        } else if (name.starts_with('#')) {
            const bool isHex = name.substr(1).starts_with('x');
            // The digits start after "#" or "#x". "&#20013;" is read in base 10 and "&#x4E2D;" in
            // base 16, and both give 0x4E2D.
            const uint32_t code =
                std::strtoul(std::string(name.substr(isHex ? 2 : 1)).c_str(), nullptr, isHex ? 16 : 10);
            // Unicode ends at 0x10FFFF, so greater numbers become the replacement character.
            AppendCodePoint(text, code < 0x110000 ? static_cast<char32_t>(code) : U'\uFFFD');
        } else {
            text += html.substr(0, end + 1);
        }
        html.remove_prefix(end + 1);
    }
    return text;
}

/// Answers whether a character is a letter, digit or punctuation of any language, and not a blank or invisible.
bool IsWritten(char32_t letter)
{
    return letter > U' ' && letter != 0x7F && letter != 0xA0 && letter != 0x3000
        && !(letter >= 0x2000 && letter <= 0x200F) && letter != 0xFEFF;
}

bool IsLetterOrDigit(char32_t letter)
{
    if (letter < 0x80)
        return (letter >= '0' && letter <= '9') || (letter >= 'A' && letter <= 'Z') || (letter >= 'a' && letter <= 'z');
    const bool isPunctuation = (letter >= 0x2010 && letter <= 0x206F) || (letter >= 0x3000 && letter <= 0x303F)
        || (letter >= 0xFF01 && letter <= 0xFF0F) || (letter >= 0xFF1A && letter <= 0xFF20);
    return IsWritten(letter) && !isPunctuation;
}

/// Answers whether a character is Chinese or Japanese. These languages do not part words.
bool IsEastern(char32_t letter)
{
    return (letter >= 0x2E80 && letter <= 0x9FFF) || (letter >= 0xF900 && letter <= 0xFAFF)
        || (letter >= 0xFF00 && letter <= 0xFFEF) || (letter >= 0x20000 && letter <= 0x3FFFF);
}

} // namespace

std::string ReadDocument(std::string_view html)
{
    const std::string page = DecodeCharacters(html);
    std::string_view rest = page;
    if (const size_t body = rest.find("<body>"); body != std::string_view::npos)
        rest.remove_prefix(body + std::string_view("<body>").size());

    std::string text;
    size_t textEnd = 0; ///< The place after the last character that is seen.
    bool hasBegun = false;
    bool isParted = false; ///< Blanks part the next letter from the one before.
    bool wasEastern = false; ///< The letter before was Chinese or Japanese.
    while (!rest.empty()) {
        if (rest.starts_with('<')) {
            // Without a '>', find gives npos, and npos + 1 wraps to 0. The tag is then empty, and
            // reading ends here instead of looping on the same '<'.
            const std::string_view tag = rest.substr(0, rest.find('>') + 1);
            if (tag.empty() || tag == "</body>")
                break;
            if (const auto* kept = std::ranges::find(TAGS, tag, &Replacement::From); kept != std::end(TAGS))
                text += kept->To;
            // The end of a bold part belongs to the text before it.
            if (tag == "</strong>")
                textEnd = text.size();
            rest.remove_prefix(tag.size());
            continue;
        }
        const char32_t letter = TakeCodePoint(rest);
        // Signs before the first letter or digit are kept, but blanks and line feeds there are
        // not.
        hasBegun = hasBegun || IsLetterOrDigit(letter);
        if (IsWritten(letter)) {
            const bool isEastern = IsEastern(letter);
            // A space is only written once the next character comes, so a run of blanks shrinks to
            // one: "a   b" gives "a b". It is left out after a line break and next to an Eastern
            // letter. The exchange stands first so that the flag is cleared in each of these
            // cases.
            if (std::exchange(isParted, false) && !text.ends_with('\n') && !wasEastern && !isEastern)
                text += ' ';
            wasEastern = isEastern;
            AppendCodePoint(text, letter);
            textEnd = text.size();
        } else if (letter == U'\n' && hasBegun) {
            text += '\n';
        } else {
            isParted = hasBegun;
        }
    }
    // A page with nothing but signs and blanks counts as empty.
    if (!hasBegun)
        return {};
    // Cuts off line breaks, and bold parts opened without any text, that follow the last character
    // seen. The next step removes the line breaks at the start.
    text.resize(textEnd);
    text.erase(0, text.find_first_not_of('\n'));
    return text;
}

std::string HtmlToPlainText(std::string_view html)
{
    const std::string page = DecodeCharacters(html);
    std::string text;
    for (std::string_view rest = page; !rest.empty();) {
        if (rest.starts_with('<')) {
            const std::string_view tag = rest.substr(0, rest.find('>'));
            if (tag == "<br" || tag == "<br/" || tag == "<br /" || tag == "<BR" || tag == "<BR/" || tag == "<BR /")
                text += '\n';
            // If the '>' is missing, the tag is the whole rest, and the minimum keeps the step
            // from going past the end.
            rest.remove_prefix(std::min(tag.size() + 1, rest.size()));
        } else {
            const char32_t letter = TakeCodePoint(rest);
            if (letter != U'>')
                AppendCodePoint(text, letter);
            if (!rest.starts_with('\n'))
                continue;
        }
        // When there is no letter between a tag or a line's end and the next tag, the characters there only order the
        // page's source.
        for (std::string_view next = rest; !next.empty() && !next.starts_with('<');) {
            const char32_t letter = TakeCodePoint(next);
            if (IsLetterOrDigit(letter) || letter == U'_')
                break;
            // Only when the next tag is reached without a letter does `rest` jump there. In "<p>
            // <b>" the blank is lost, while in "<p> a" the loop breaks at the letter and the blank
            // is still read.
            if (next.starts_with('<'))
                rest = next;
        }
    }
    return text;
}

namespace {

// The url is taken by value, so that the coroutine keeps its own string while it waits. A
// reference could outlive the caller's string.
Routine LoadPage(std::string url, std::string (*read)(std::string_view), Action<const std::string&> callback)
{
    WebRequest request(url);
    request.SetTimeOut(TIME_OUT);
    request.Send();
    co_await Until{[&request] { return request.IsDone(); }};
    // The callback also runs when the load fails, so the caller can stop waiting.
    callback(request.Result() == WebResult::Success ? read(request.Body()) : "");
}

std::string ReplaceAll(std::string text, std::initializer_list<Replacement> replacements)
{
    // The search goes on behind the inserted text, so a replacement is never searched again.
    for (const auto& [from, to] : replacements)
        for (size_t at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size()))
            text.replace(at, from.size(), to);
    return text;
}

std::string ReadStyledBody(std::string_view html)
{
    // Without "<body>", `start` is npos and the first test fails, so the whole page is read.
    // Otherwise the cut begins at the tag itself, which HtmlToPlainText removes.
    const size_t start = html.find("<body>"), end = html.find("</body>");
    if (start < end && end != std::string_view::npos)
        html = html.substr(start, end - start);
    // The tags of bold parts are replaced, as all tags are removed.
    const std::string marked = ReplaceAll(std::string(html), {{"<strong>", "[b]"}, {"</strong>", "[/b]"}});
    return ReplaceAll(HtmlToPlainText(marked), {{"[b]", "<b>"}, {"[/b]", "</b>"}});
}

} // namespace

Routine LoadPrivacyUpdated(std::string url, Action<const std::string&> callback)
{
    return LoadPage(std::move(url), &ReadDocument, std::move(callback));
}

Routine LoadPrivacy(std::string url, Action<const std::string&> callback)
{
    return LoadPage(std::move(url), &ReadStyledBody, std::move(callback));
}

} // namespace UISystem
