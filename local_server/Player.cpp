/*
 * Keeps the state of each player as JSON components and remembers which of them changed, so that
 * TakeChanges can hand out just those. The store finds players by a digest of their device token,
 * loads them all from one file when it is constructed and writes them back in Save.
 */
#include "local_server/Player.h"

#include <iostream>
#include <stdexcept>

#include "local_server/Digest.h"

namespace LocalServer {

// Marks the component at once, so the caller has to write through the reference before the next
// TakeChanges. A component that doesn't exist throws.
Json& Player::Change(const std::string& component)
{
    _changed.insert(component);
    return _state.at("Components").at(component);
}

void Player::Put(Json component)
{
    // The name is copied out first, because the component is moved away below.
    const std::string name = component.at("$type");
    _changed.insert(name);
    _state["Components"][name] = std::move(component);
}

// Replaces components, notes and match but leaves the rest of the state, such as PlayerId. Nothing
// counts as changed afterwards.
void Player::Reset(const Json& components)
{
    _state["Components"] = Json::object();
    _state["Notes"] = Json::object();
    Match = nullptr;
    _changed.clear();
    for (const Json& component : components)
        _state["Components"][component["$type"].get<std::string>()] = component;
}

// A merge patch removes members given as null, merges nested objects and replaces arrays whole.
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

PlayerStore::PlayerStore(std::string path)
    : _path(std::move(path))
{
    // Without a path the players live in memory only, and Save does nothing either.
    if (_path.empty())
        return;
    // The claim comes before reading, and a member holds it beyond the constructor.
    if (!_claim.emplace(_path).IsGranted())
        throw std::runtime_error("Another game has the players in " + _path + ". Close it first.");
    const auto content = Engine::ReadFile(_path);
    if (!content)
        return;
    const Json all = Json::parse(*content, nullptr, /*allow_exceptions=*/false);
    // Text that doesn't parse gives a discarded value, which is no object either. The file is set
    // aside before a later Save writes to the same path.
    if (!all.is_object()) {
        std::cerr << "The file of players is damaged: starting without any, it is kept as " << Engine::SetAside(_path)
                  << '\n';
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
    // The number comes from the count before insertion: with two players stored, the new one is
    // "player3".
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
    // Has the shape that the constructor reads: an object from digest to state.
    Json all = Json::object();
    for (const auto& [device, player] : _players)
        all[device] = player->State();
    // Phones may send letters that no text can hold. These must not keep the others from being saved.
    const std::string text = all.dump(1, ' ', /*ensure_ascii=*/false, Json::error_handler_t::replace);
    // Without a place on the disk the game goes on, and only the next start knows nothing of it.
    Engine::WriteFile(_path, text + '\n');
}

} // namespace LocalServer
