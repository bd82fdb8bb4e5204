/*
 * Keeps typed values in a map and mirrors them to a text file. The constructor reads the whole
 * file once; from then on lookups use the map alone. Changes set `_changed`, without which `Flush`
 * writes nothing, and a flush rewrites the file as a whole. `_isReadable` blocks that rewrite when
 * a file exists but could not be read. The destructor flushes too.
 */
#include "engine/device/StoredSettings.h"

#include <type_traits>

#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/device/Files.h"

namespace Engine {

namespace {

// The file holds a line for each value between these two: its kind, key and content, parted by tabs. A file without the
// last line was cut off.
constexpr std::string_view FIRST_LINE = "settings 1\n";
constexpr std::string_view LAST_LINE = "end\n";
// The order must match the alternatives of `Value`, as `Flush` picks the name by the variant's
// index.
constexpr std::string_view KIND_NAMES[] = {"int", "float", "text"};

// Line breaks and tabs part the file's fields, so they must not occur inside a key or text. The
// backslash is doubled to keep the way back unambiguous.
std::string Escaped(std::string_view text)
{
    std::string result;
    for (const char c : text) {
        switch (c) {
        case '\\':
            result += "\\\\";
            break;
        case '\n':
            result += "\\n";
            break;
        case '\t':
            result += "\\t";
            break;
        default:
            result += c;
        }
    }
    return result;
}

std::string Unescaped(std::string_view text)
{
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        // A backslash at the very end has nothing to escape and is kept.
        if (text[i] != '\\' || i + 1 == text.size()) {
            result += text[i];
            continue;
        }
        const char escaped = text[++i];
        // Anything but n and t stands for itself, which turns a doubled backslash back into one.
        result += escaped == 'n' ? '\n' : escaped == 't' ? '\t' : escaped;
    }
    return result;
}

std::string_view TakeUpTo(std::string_view& text, char end)
{
    const size_t place = text.find(end);
    const std::string_view taken = text.substr(0, place);
    // The end character is dropped as well; without one, everything is taken. From int, volume and
    // 7 parted by tabs, two calls take int and volume and leave 7.
    text.remove_prefix(place == std::string_view::npos ? text.size() : place + 1);
    return taken;
}

} // namespace

StoredSettings::StoredSettings(std::string path)
    : _path(std::move(path))
{
    const auto content = ReadFile(_path);
    if (!content && !IsMissing(_path)) {
        _isReadable = false;
        Log::Error("The stored settings in {0} cannot be read: this run has none, and leaves them as they are", _path);
    }
    if (!content || Read(*content))
        return;
    // `Read` may have stored some lines before it met a bad one.
    _values.clear();
    Log::Error("The stored settings in {0} are damaged: starting without any, the file is kept as {1}", _path,
               SetAside(_path));
}

StoredSettings::~StoredSettings() { Flush(); }

bool StoredSettings::Read(std::string_view content)
{
    if (!content.starts_with(FIRST_LINE) || !content.ends_with(LAST_LINE))
        return false;
    content.remove_prefix(FIRST_LINE.size());
    content.remove_suffix(LAST_LINE.size());
    while (!content.empty()) {
        std::string_view line = TakeUpTo(content, '\n');
        const std::string_view kind = TakeUpTo(line, '\t');
        const std::string key = Unescaped(TakeUpTo(line, '\t'));
        if (kind == KIND_NAMES[0]) {
            const auto number = ParseInt(line);
            if (!number)
                return false;
            // A key that comes twice keeps its later value.
            _values[key] = *number;
        } else if (kind == KIND_NAMES[1]) {
            const auto number = ParseFloat(line);
            if (!number)
                return false;
            _values[key] = *number;
        } else if (kind == KIND_NAMES[2]) {
            _values[key] = Unescaped(line);
        } else {
            return false;
        }
    }
    return true;
}

// Only a difference marks the settings as changed, so setting the same value again causes no
// write. The kind counts too: a float 1 replaces a whole number 1.
void StoredSettings::Set(std::string_view key, Value value)
{
    const auto found = _values.find(key);
    if (found == _values.end())
        _values.emplace(key, std::move(value));
    else if (found->second != value)
        found->second = std::move(value);
    else
        return;
    _changed = true;
}

void StoredSettings::Delete(std::string_view key)
{
    if (const auto found = _values.find(key); found != _values.end()) {
        _values.erase(found);
        _changed = true;
    }
}

void StoredSettings::DeleteAll()
{
    // An earlier change that is not written yet must stay marked, even when the map is already
    // empty.
    _changed |= !_values.empty();
    _values.clear();
}

bool StoredSettings::Flush()
{
    if (!_changed)
        return true;
    // Writing now would replace a file whose content was never seen.
    if (!_isReadable)
        return false;
    std::string content(FIRST_LINE);
    for (const auto& [key, value] : _values) {
        content.append(KIND_NAMES[value.index()]).append("\t").append(Escaped(key)).append("\t");
        std::visit(
            [&](const auto& held) {
                if constexpr (std::is_same_v<std::decay_t<decltype(held)>, std::string>)
                    content += Escaped(held);
                else
                    content += FormatValue(held);
            },
            value);
        content += '\n';
    }
    content += LAST_LINE;
    // Login tokens are among the values, so only the owner may read the file.
    _changed = !WriteFile(_path, content, FileAccess::OwnerOnly);
    // After a failed write `_changed` stays set, so the next flush tries again.
    return !_changed;
}

StoredSettings& StoredSettings::Shared()
{
    static StoredSettings shared(Folders().Persistent + "/settings");
    return shared;
}

} // namespace Engine
