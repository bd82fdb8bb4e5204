#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <thread>

#include "local_server/SocketServer.h"

namespace LocalServer {
class GameServer;

/// The game server that players of this machine get, as long as their game runs: what `./play` starts, and the tour
/// with it. It keeps them beside the game's own files. Where one listens already, that one serves, and this one follows
/// when it ends.
class HomeServer final {
public:
    struct Options {
        std::optional<uint16_t> Port{}; ///< the product's own when there is none; 0 takes a free one
        bool Tutorial = true; ///< new players begin with it
        bool Developers = false;
        LineDelay Delay{};
    };

    explicit HomeServer(const Options& options);
    ~HomeServer();

    const std::string& Address() const { return _address; }
    /// Another one served there at the start.
    bool IsGuest() const { return _successor.joinable(); }
    /// Where it keeps the players.
    static std::string StateFile();

private:
    std::unique_ptr<GameServer> _server; ///< null when another one serves
    std::string _address;
    std::jthread _successor; ///< waits for the port; the last member, as it sets the server
};

} // namespace LocalServer
