#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "local_server/Packing.h"

namespace LocalServer {

/// The game's configuration: every config of the data files, as it can be read and as clients fetch it.
class GameData final {
public:
    /// A config in the form that clients fetch.
    struct Offer {
        std::string Name;
        std::string Hash;
        std::string Bytes;
    };
    /// The record that items are made from.
    struct Template {
        std::string Config;
        const Json* Record = nullptr;
    };

    /// Reads the folder's files, once for all servers of this process. When they hold a fault, it throws and says
    /// where.
    static std::shared_ptr<const GameData> Load(const std::string& folder);

    explicit GameData(const std::string& folder);
    GameData(const GameData&) = delete;

    /// Gives a config. Throws for an unknown name.
    const Json& Config(std::string_view name) const;
    const std::vector<Offer>& Offers() const { return _offers; }
    /// Gives the version of all configs together. Phones sign in anew when it changes.
    const std::string& Version() const { return _version; }
    /// Gives a template. Throws for an unknown id.
    const Template& FindTemplate(const std::string& id) const;
    bool HasTemplate(const std::string& id) const { return _templates.contains(id); }
    /// Gives the components of a player who just joined.
    const Json& NewPlayer() const { return _newPlayer; }

private:
    std::map<std::string, Json, std::less<>> _configs;
    std::map<std::string, Template> _templates;
    std::vector<Offer> _offers;
    std::string _version;
    Json _newPlayer;
};

/// Gives the bytes of a config as they travel.
std::string PackConfig(const std::string& name, const Json& config);

/// Gives the first record of the list whose member has the value. Throws when there is none.
const Json& Find(const Json& list, const char* member, const Json& value);
Json& Find(Json& list, const char* member, const Json& value);
/// Gives the first record of the list whose member has the value, or null when there is none.
const Json* FindOrNull(const Json& list, const char* member, const Json& value);
Json* FindOrNull(Json& list, const char* member, const Json& value);

} // namespace LocalServer
