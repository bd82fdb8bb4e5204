#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/base/Action.h"
#include "engine/scene/Routine.h"
#include "network/ConnectionTimes.h"

namespace Network {

/// The part of the version file about one version of the client.
struct ServerVersion {
    std::string Address; ///< The address of the game server.
    bool ReviewMode = false;
    std::string MaintenanceMessage{};
    bool IsSessionRecordEnable = false;
    std::string AnalitycEnableCountryCodes{};
};

/// Finds out where the game server is. The results are those of the last load.
class ConnectionModule final {
public:
    explicit ConnectionModule(ConnectionTimes times = {})
        : _times(times)
    {
    }

    /// Asks the version file, when the project has one, in up to three attempts. Then it calls `onLoaded` with 200 or
    /// with the last answer's HTTP status, which is 0 without an answer. It runs as a routine.
    Engine::Routine LoadVersion(Engine::Action<int32_t> onLoaded);

    const std::string& ServerAddress() const { return _loaded.Address; }
    const std::string& Version() const { return _version; } ///< Gives the client's version.
    const std::string& MaintenanceMessage() const { return _loaded.MaintenanceMessage; }
    /// Gives the countries with detailed analytics, or "all".
    const std::string& AnalitycEnableCountryCodes() const { return _loaded.AnalitycEnableCountryCodes; }
    bool IsSessionRecordEnable() const { return _loaded.IsSessionRecordEnable; }

    /// Reads the version file's text over `known`. Throws `std::exception` when it cannot be read.
    static ServerVersion ReadVersionFile(std::string_view text, std::string_view version, std::string_view buildVersion,
                                         ServerVersion known);

private:
    const ConnectionTimes _times;
    ServerVersion _loaded;
    std::string _version;
};

} // namespace Network
