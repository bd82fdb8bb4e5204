#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

/// What the phone remembers between runs, by key. A value can be read at once; it reaches the disk with the next save.
class PlayerStorage final {
public:
    static void SetInt(std::string_view key, int32_t value, bool saveImmediately = false);
    static int32_t GetInt(std::string_view key, int32_t defaultValue = 0);
    static void SetFloat(std::string_view key, float value, bool saveImmediately = false);
    static float GetFloat(std::string_view key, float defaultValue = 0.0f);
    static void SetString(std::string_view key, std::string_view value, bool saveImmediately = false);
    static std::string GetString(std::string_view key, std::string_view defaultValue = {});
    /// The value is kept as 1 or 0. Any other number reads as false.
    static void SetBool(std::string_view key, bool value, bool saveImmediately = false);
    static bool GetBool(std::string_view key, bool byDefault = false);
    /// The items are kept as one text with "|" between them, so an item that holds one comes back as two.
    static void SetList(std::string_view key, const std::vector<std::string>& value, bool saveImmediately = false);
    static std::vector<std::string> GetList(std::string_view key);

    static bool HasKey(std::string_view key);
    static void DeleteKey(std::string_view key);
    static void DeleteAll();
    static void Save();
};
