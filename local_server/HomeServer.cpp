#include "local_server/HomeServer.h"

#include <chrono>
#include <exception>
#include <iostream>

#include "engine/device/Files.h"
#include "local_server/GameServer.h"
#include "local_server/SocketServer.h"

namespace LocalServer {
namespace {

bool IsFree(uint16_t port)
{
    try {
        const SocketServer probe({}, port);
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

} // namespace

HomeServer::HomeServer(const Options& options)
{
    GameServer::Options all = GameServer::Options::ForPlayers();
    all.Port = options.Port.value_or(all.Port);
    all.StateFile = StateFile();
    all.Tutorial = options.Tutorial;
    all.Developers = options.Developers;
    all.Delay = options.Delay;
    _address = GameServer::AddressAt(all.Port);
    try {
        _server = std::make_unique<GameServer>(all);
        _address = _server->Address();
    } catch (const std::exception& error) {
        if (IsFree(all.Port))
            throw; // No other server would answer there.
        std::cerr << "No new server at " << _address << ": " << error.what() << '\n';
        _isGuest = true;
        // The other server keeps players of its own: once it ends, ours would not know the one who plays here.
        if (Engine::FileClaim(all.StateFile).IsGranted())
            return;
        _successor = std::jthread([this, all](const std::stop_token& stop) {
            constexpr std::chrono::milliseconds BETWEEN_TRIES{500};
            while (!_server && !stop.stop_requested()) {
                std::this_thread::sleep_for(BETWEEN_TRIES);
                if (!IsFree(all.Port))
                    continue;
                try {
                    _server = std::make_unique<GameServer>(all);
                } catch (const std::exception&) {
                    // Another server was faster.
                }
            }
        });
    }
}

HomeServer::~HomeServer() = default;

std::string HomeServer::StateFile() { return Engine::Folders().Persistent + "/players.json"; }

} // namespace LocalServer
