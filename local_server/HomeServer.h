#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <thread>

#include "local_server/SocketServer.h"

namespace LocalServer {
class GameServer;

/// The game server for players of this machine, as long as their game runs. `./play` and the tour start it. It keeps
/// the players beside the game's own files. When another server listens already, that one serves. If it has the same
/// players, this one follows when it ends.
class HomeServer final {
public:
    struct Options {
        std::optional<uint16_t> Port{}; ///< The port, where 0 takes a free one. Without a port it is the product's own.
        bool Tutorial = true; ///< Whether new players begin with the tutorial.
        bool Developers = false;
        LineDelay Delay{};
    };

    explicit HomeServer(const Options& options);
    ~HomeServer();

    const std::string& Address() const { return _address; }
    /// Answers whether another server was there at the start.
    bool IsGuest() const { return _isGuest; }
    /// Gives the path of the file in which the server keeps the players.
    static std::string StateFile();

private:
    std::unique_ptr<GameServer> _server; ///< The server is null while another one serves.
    std::string _address;
    bool _isGuest = false;
    std::jthread _successor; ///< This thread waits for the port. It is the last member, as it sets the server.
};

} // namespace LocalServer
