#include "local_server/GameData.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <stdexcept>
#include <utility>

#include "local_server/Content.h"
#include "local_server/Digest.h"
#include "local_server/Recipes.h"
#include "local_server/Schema.h"

namespace LocalServer {
namespace {

constexpr const char* NEW_PLAYER_FILE = "new_player.json";
constexpr const char* CONTENT_KEY = "$content";

Json ReadFile(const std::filesystem::path& path)
{
    std::ifstream stream(path);
    if (!stream)
        throw std::runtime_error("Cannot read " + path.string());
    try {
        return Expand(Json::parse(stream));
    } catch (const std::exception& error) {
        throw std::runtime_error(path.filename().string() + ": " + error.what());
    }
}

/// Adds to a config what the named file of the game's content says about it.
void TakeFromContent(const std::string& name, Json& config)
{
    const auto file = config.find(CONTENT_KEY);
    if (file == config.end())
        return;
    const Json& content = Content(*file);
    config.erase(file);
    for (const auto& [member, value] : content.items())
        if (HasMember(Family::Config, name, member) && !config.emplace(member, value).second)
            throw std::runtime_error(name + ": the content says " + member + " already");
}

} // namespace

std::string PackConfig(const std::string& name, const Json& config)
{
    return Pack({CodeOf(Family::Config, name), ToWire(Family::Config, name, config)});
}

std::shared_ptr<const GameData> GameData::Load(const std::string& folder)
{
    static std::mutex mutex;
    static std::map<std::string, std::shared_ptr<const GameData>> loaded;
    const std::lock_guard lock(mutex);
    auto& data = loaded[folder];
    if (!data)
        data = std::make_shared<GameData>(folder);
    return data;
}

GameData::GameData(const std::string& folder)
{
    std::vector<std::filesystem::path> paths;
    for (const auto& entry : std::filesystem::directory_iterator(folder))
        if (entry.path().extension() == ".json" && entry.path().filename() != NEW_PLAYER_FILE)
            paths.push_back(entry.path());
    std::ranges::sort(paths);
    for (const auto& path : paths)
        for (Json& config : ReadFile(path)) {
            const std::string name = std::as_const(config)["$type"];
            TakeFromContent(name, config);
            if (!_configs.emplace(name, std::move(config)).second)
                throw std::runtime_error(path.filename().string() + ": " + name + " is there twice");
        }
    _newPlayer = ReadFile(std::filesystem::path(folder) / NEW_PLAYER_FILE);

    std::string hashes;
    for (const auto& [name, config] : _configs) {
        std::string bytes = PackConfig(name, config);
        _offers.push_back({name, Digest(bytes), std::move(bytes)});
        hashes += _offers.back().Hash;
        if (name.find("Template") == std::string::npos && name != "ConsumableBoostersConfig")
            continue;
        for (const Json& list : config)
            for (const Json& record : list)
                if (record.is_object() && record.contains("Id") && record.contains("Icon"))
                    if (!_templates.emplace(record["Id"], Template{name, &record}).second)
                        throw std::runtime_error("Two templates are called " + record["Id"].get<std::string>());
    }
    constexpr size_t DIGITS = 7; // So many fit into a number of a version.
    _version = std::to_string(std::stoi(Digest(hashes).substr(0, DIGITS), nullptr, 16)) + ".0";
}

const Json& GameData::Config(std::string_view name) const
{
    const auto found = _configs.find(name);
    if (found == _configs.end())
        throw std::runtime_error("There is no config " + std::string(name));
    return found->second;
}

const GameData::Template& GameData::FindTemplate(const std::string& id) const
{
    const auto found = _templates.find(id);
    if (found == _templates.end())
        throw std::runtime_error("No template has an Icon and the Id " + id);
    return found->second;
}

Json* FindOrNull(Json& list, const char* member, const Json& value)
{
    const auto fits = [&](const Json& record) { return record.value(member, Json()) == value; };
    const auto found = std::ranges::find_if(list, fits);
    return found == list.end() ? nullptr : &*found;
}

const Json* FindOrNull(const Json& list, const char* member, const Json& value)
{
    return FindOrNull(const_cast<Json&>(list), member, value);
}

Json& Find(Json& list, const char* member, const Json& value)
{
    if (Json* found = FindOrNull(list, member, value))
        return *found;
    throw std::runtime_error(std::string("Nothing has ") + member + " " + value.dump());
}

const Json& Find(const Json& list, const char* member, const Json& value)
{
    return Find(const_cast<Json&>(list), member, value);
}

} // namespace LocalServer
