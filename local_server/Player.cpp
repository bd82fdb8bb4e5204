#include "local_server/Player.h"

#include <filesystem>
#include <fstream>
#include <iostream>
#include <stdexcept>

#include "local_server/Digest.h"

namespace LocalServer {

Json& Player::Change(const std::string& component)
{
    _changed.insert(component);
    return _state.at("Components").at(component);
}

void Player::Put(Json component)
{
    const std::string name = component.at("$type");
    _changed.insert(name);
    _state["Components"][name] = std::move(component);
}

void Player::Reset(const Json& components)
{
    _state["Components"] = Json::object();
    _state["Notes"] = Json::object();
    Match = nullptr;
    _changed.clear();
    for (const Json& component : components)
        _state["Components"][component.at("$type").get<std::string>()] = component;
}

void Player::Merge(const Json& changes)
{
    for (const auto& [component, members] : changes.items())
        Change(component).merge_patch(members);
}

Json Player::TakeChanges()
{
    Json changes = Json::array();
    for (const std::string& component : _changed)
        changes.push_back(See(component));
    _changed.clear();
    return changes;
}

PlayerStore::PlayerStore(std::string path) : _path(std::move(path))
{
    std::ifstream stream(_path);
    if (_path.empty() || !stream)
        return;
    const Json all = Json::parse(stream, nullptr, /*allow_exceptions=*/false);
    if (!all.is_object()) {
        const std::string aside = _path + ".damaged";
        std::filesystem::rename(_path, aside);
        std::cerr << "The file of players is damaged: starting without any, it is kept as " << aside << '\n';
        return;
    }
    for (const auto& [device, state] : all.items())
        _players[device] = std::make_shared<Player>(state);
}

std::shared_ptr<Player> PlayerStore::Find(const std::string& deviceToken) const
{
    const auto found = _players.find(Digest(deviceToken));
    return found == _players.end() ? nullptr : found->second;
}

std::shared_ptr<Player> PlayerStore::Create(const std::string& deviceToken, const Json& components)
{
    auto player = std::make_shared<Player>(Json{{"PlayerId", "player" + std::to_string(_players.size() + 1)}});
    player->Reset(components);
    return _players[Digest(deviceToken)] = player;
}

void PlayerStore::ForAll(const std::function<void(Player&)>& action)
{
    for (const auto& [device, player] : _players)
        action(*player);
}

void PlayerStore::Save() const
{
    if (_path.empty())
        return;
    try {
        Write();
    } catch (const std::exception& error) {
        // Without a place on the disk the game goes on; only the next start knows nothing of it.
        std::cerr << "The players are not kept: " << error.what() << '\n';
    }
}

void PlayerStore::Write() const
{
    Json all = Json::object();
    for (const auto& [device, player] : _players)
        all[device] = player->State();
    if (const auto folder = std::filesystem::path(_path).parent_path(); !folder.empty())
        std::filesystem::create_directories(folder);
    // Whoever ends the server while it writes finds the old file.
    const std::string written = _path + ".new";
    {
        std::ofstream stream(written, std::ios::trunc);
        stream << all.dump(1) << '\n';
        if (!stream.flush())
            throw std::runtime_error("Cannot write " + written);
    }
    std::filesystem::rename(written, _path);
}

} // namespace LocalServer
