#include "foundation/PlayerStorage.h"

#include "engine/base/Split.h"
#include "engine/device/StoredSettings.h"

using Engine::StoredSettings;

namespace {

constexpr int32_t StorageTrue = 1;
constexpr int32_t StorageFalse = 0;
constexpr char LIST_SEPARATOR = '|';

void SaveIf(bool saveImmediately)
{
    if (saveImmediately)
        PlayerStorage::Save();
}

} // namespace

void PlayerStorage::SetInt(std::string_view key, int32_t value, bool saveImmediately)
{
    StoredSettings::Shared().SetInt(key, value);
    SaveIf(saveImmediately);
}

int32_t PlayerStorage::GetInt(std::string_view key, int32_t defaultValue)
{
    return StoredSettings::Shared().GetInt(key, defaultValue);
}

void PlayerStorage::SetFloat(std::string_view key, float value, bool saveImmediately)
{
    StoredSettings::Shared().SetFloat(key, value);
    SaveIf(saveImmediately);
}

float PlayerStorage::GetFloat(std::string_view key, float defaultValue)
{
    return StoredSettings::Shared().GetFloat(key, defaultValue);
}

void PlayerStorage::SetString(std::string_view key, std::string_view value, bool saveImmediately)
{
    StoredSettings::Shared().SetText(key, value);
    SaveIf(saveImmediately);
}

std::string PlayerStorage::GetString(std::string_view key, std::string_view defaultValue)
{
    return StoredSettings::Shared().GetText(key, defaultValue);
}

void PlayerStorage::SetBool(std::string_view key, bool value, bool saveImmediately)
{
    SetInt(key, value ? StorageTrue : StorageFalse, saveImmediately);
}

bool PlayerStorage::GetBool(std::string_view key, bool byDefault)
{
    return GetInt(key, byDefault ? StorageTrue : StorageFalse) == StorageTrue;
}

void PlayerStorage::SetList(std::string_view key, const std::vector<std::string>& value, bool saveImmediately)
{
    std::string joined;
    for (const std::string& item : value) {
        if (&item != &value.front())
            joined += LIST_SEPARATOR;
        joined += item;
    }
    SetString(key, joined, saveImmediately);
}

std::vector<std::string> PlayerStorage::GetList(std::string_view key)
{
    const std::string joined = GetString(key);
    if (joined.empty())
        return {};
    const std::vector<std::string_view> items = Engine::Split(joined, LIST_SEPARATOR);
    return std::vector<std::string>(items.begin(), items.end());
}

bool PlayerStorage::HasKey(std::string_view key) { return StoredSettings::Shared().Has(key); }

void PlayerStorage::DeleteKey(std::string_view key)
{
    StoredSettings::Shared().Delete(key);
    Save();
}

void PlayerStorage::DeleteAll()
{
    StoredSettings::Shared().DeleteAll();
    Save();
}

void PlayerStorage::Save() { StoredSettings::Shared().Flush(); }
