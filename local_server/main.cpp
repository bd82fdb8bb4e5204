#include <csignal>
#include <iostream>

#include "local_server/GameServer.h"

using LocalServer::GameServer;

namespace {

constexpr const char* USAGE = "local_server [options]: the game's server, for players on this machine\n"
                              "  --port N        listens there instead of at 7777; 0 takes a free port\n"
                              "  --state FILE    keeps the players there\n"
                              "  --data FOLDER   the configuration, in place of local_server/data\n"
                              "  --tutorial      new players begin with the tutorial\n"
                              "  --developer     players may use the developers' tools\n"
                              "  --line SECONDS  holds each answer back for so long, or with 0.1-2 by chance\n"
                              "  --quiet         without leagues, offers and events\n"
                              "  --no-pass       without the season pass, which players of a new season have\n";

} // namespace

int main(int count, char** arguments)
{
    auto options = GameServer::Options::ForPlayers();
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        const char* value = i + 1 < count ? arguments[i + 1] : nullptr;
        if (option == "--tutorial") {
            options.Tutorial = true;
        } else if (option == "--developer") {
            options.Developers = true;
        } else if (option == "--quiet") {
            options.Events = false;
        } else if (option == "--no-pass") {
            options.SeasonPass = false;
        } else if (std::optional<uint16_t> port; value && option == "--port" && (port = GameServer::ReadPort(value))) {
            options.Port = *port;
            ++i;
        } else if (std::optional<LocalServer::LineDelay> delay;
                   value && option == "--line" && (delay = LocalServer::LineDelay::Read(value))) {
            options.Delay = *delay;
            ++i;
        } else if (value && option == "--state") {
            options.StateFile = value;
            ++i;
        } else if (value && option == "--data") {
            options.DataFolder = value;
            ++i;
        } else {
            std::cerr << USAGE;
            return 2;
        }
    }

    // The server's thread inherits the mask, and this one waits for the signal to stop.
    sigset_t signals;
    sigemptyset(&signals);
    sigaddset(&signals, SIGINT);
    sigaddset(&signals, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &signals, nullptr);
    try {
        const GameServer server(options);
        std::cout << "Serving at " << server.Address() << std::endl;
        int received = 0;
        sigwait(&signals, &received);
    } catch (const std::exception& error) {
        std::cerr << "No new server at port " << options.Port << ": " << error.what() << '\n';
        return 1;
    }
    return 0;
}
