#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>

#include "engine/device/Files.h"
#include "local_server/Packing.h"

namespace Orvel::Match {
class MatchModule;
}

namespace LocalServer {

/// Everything that the server keeps of one player: the components that clients see, and notes of its own. A component
/// that was asked for to be changed travels with the next answer.
class Player final {
public:
    explicit Player(Json state)
        : _state(std::move(state))
    {
    }

    const std::string& Id() const { return _state.at("PlayerId").get_ref<const std::string&>(); }
    bool Has(const std::string& component) const { return _state.at("Components").contains(component); }
    /// Gives a component to read. Throws when the player has no such component.
    const Json& See(const std::string& component) const { return _state.at("Components").at(component); }
    Json& Change(const std::string& component);
    void Put(Json component);
    /// Changes single members of components: {"PlayerSharedWallet": {"Gold": 5}}.
    void Merge(const Json& changes);
    Json& Notes() { return _state["Notes"]; }
    /// Begins anew with these components.
    void Reset(const Json& components);

    /// Gives the names of the changed components.
    const std::set<std::string>& Changed() const { return _changed; }
    /// Gives the changed components, which count as unchanged from then on.
    Json TakeChanges();
    /// Gives the player as sent at login.
    Json Model() const { return {{"PlayerId", Id()}, {"Components", _state.at("Components")}}; }
    const Json& State() const { return _state; }

    std::shared_ptr<Orvel::Match::MatchModule> Match; ///< The match that is being played. The notes hold it too.

private:
    Json _state;
    std::set<std::string> _changed;
};

/// Holds every player who ever signed in, by the token of the device. The players are kept in a file if one is named.
class PlayerStore final {
public:
    /// Throws when another store has the file: two of them would write over what the other one's players win.
    explicit PlayerStore(std::string path);

    /// Gives the player, or null for a device that was never seen.
    std::shared_ptr<Player> Find(const std::string& deviceToken) const;
    std::shared_ptr<Player> Create(const std::string& deviceToken, const Json& components);
    void Save() const;
    void ForAll(const std::function<void(Player&)>& action);

private:
    std::string _path;
    std::optional<Engine::FileClaim> _claim;
    std::map<std::string, std::shared_ptr<Player>> _players; ///< The players by the digest of the token.
};

} // namespace LocalServer
