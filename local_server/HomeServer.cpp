#include "local_server/HomeServer.h"

#include <exception>
#include <iostream>

#include "engine/device/Files.h"
#include "local_server/GameServer.h"

namespace LocalServer {

HomeServer::HomeServer(const Options& options)
{
    GameServer::Options all = GameServer::Options::ForPlayers();
    all.Port = options.Port.value_or(all.Port);
    all.StateFile = StateFile();
    all.Tutorial = options.Tutorial;
    all.Developers = options.Developers;
    _address = GameServer::AddressAt(all.Port);
    try {
        _server = std::make_unique<GameServer>(all);
        _address = _server->Address();
    } catch (const std::exception& error) {
        std::cerr << "No new server at " << _address << ": " << error.what() << '\n';
    }
}

HomeServer::~HomeServer() = default;

std::string HomeServer::StateFile() { return Engine::Folders().Persistent + "/players.json"; }

} // namespace LocalServer
