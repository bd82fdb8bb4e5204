#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace Engine {

/// Values kept from run to run by key. A set value can be read at once; it reaches the disk with `Flush`, or at the
/// end.
class StoredSettings final {
public:
    /// Reads the file when it is there. After a damaged file the settings start empty and that file is kept beside the
    /// new one; a file that cannot be read now stays as it is.
    explicit StoredSettings(std::string path);
    StoredSettings(const StoredSettings&) = delete;
    StoredSettings& operator=(const StoredSettings&) = delete;
    ~StoredSettings();

    /// Gives a whole number. The fallback is also the answer for a value of another kind.
    int32_t GetInt(std::string_view key, int32_t fallback = 0) const { return Get(key, fallback); }
    float GetFloat(std::string_view key, float fallback = 0.0f) const { return Get(key, fallback); }
    std::string GetText(std::string_view key, std::string_view fallback = {}) const
    {
        return Get(key, std::string(fallback));
    }
    void SetInt(std::string_view key, int32_t value) { Set(key, value); }
    void SetFloat(std::string_view key, float value) { Set(key, value); }
    void SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }

    bool Has(std::string_view key) const { return _values.find(key) != _values.end(); }
    void Delete(std::string_view key);
    void DeleteAll();

    /// Writes the file when something changed. The answer is false when the disk refused.
    bool Flush();

    /// Gives the application's own settings, the file "settings" in the persistent folder, which is read at first use.
    static StoredSettings& Shared();

private:
    using Value = std::variant<int32_t, float, std::string>;

    template <class T>
    T Get(std::string_view key, T fallback) const
    {
        const auto found = _values.find(key);
        const T* value = found == _values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : fallback;
    }
    void Set(std::string_view key, Value value);
    bool Read(std::string_view content);

    std::string _path;
    std::map<std::string, Value, std::less<>> _values;
    bool _isReadable = true; ///< The file could be read or is missing, so it may be written.
    bool _changed = false;
};

} // namespace Engine
