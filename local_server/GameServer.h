#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "local_server/SocketServer.h"

namespace LocalServer {

/// The whole game on this machine: signs players in, hands out the configuration, and answers whatever the menus and
/// matches ask. In a test:
///
///     LocalServer::GameServer server;                            // a free port, nothing kept, a known state
///     configuration.ServerAdress = server.Address();             // "ws://127.0.0.1:PORT/ws"
///     server.SetFaults({.VersionStatus = 503});                  // the version list says: busy
///     server.SetFaults({.Versions = {"2.0.0"}});                 // the client is outdated
///     server.SetFaults({.CutAfterAnswers = 2});                  // the line breaks in place of the third answer
///     server.SetFaults({.Delay = {0.1f, 2.0f}});                 // an answer takes 0.1 to 2 s
///     server.SetGameFaults({.RefuseSignIn = "blocked"});
///     server.SetGameFaults({.BrokenConfig = "RoomsConfig"});     // its bytes are no config
///     EXPECT_EQ(server.RequestCount("ConfigListRequest"), 1);
///
/// Tests run in the project's root folder, where the data are found. The functions may be called from any thread.
class GameServer final {
public:
    struct Options {
        uint16_t Port = 0; ///< With port 0 the server takes a free one.
        std::string StateFile{}; ///< This file keeps the players from run to run. Without one they are forgotten.
        std::string DataFolder = "local_server/data";
        std::string Certificate{}; ///< With a certificate and its key (PEM files) the server speaks TLS only.
        std::string Key{};
        bool Tutorial = false; ///< Whether new players begin with the tutorial.
        bool Developers = false; ///< Whether players may use the developers' tools.
        /// Whether there are leagues, fame, offers, the calendar and the other events. Without them nothing pops up in
        /// the menu.
        bool Events = false;
        /// Whether every season comes with its pass, as nobody can buy it here, or watch a video in its place.
        bool SeasonPass = false;
        LineDelay Delay{}; ///< The delay of each answer, until `SetFaults` sets another.

        /// Gives the options for real players, at the address that the client is built for. The default options suit
        /// tests.
        static Options ForPlayers();
    };
    /// The faults that the game makes, beside those of the line.
    struct GameFaults {
        std::string RefuseSignIn{}; ///< The reason for which players are refused.
        std::string BrokenConfig{}; ///< The name of a config that is sent unreadable.
        bool EmptyLists = false; ///< Whether configs come without the records that they list.
        bool EmptyRecords = false; ///< Whether each list of configs and players begins with an empty record.
        std::string FailingRequest{}; ///< The class of a request that is answered with an error.
        std::string UnansweredRequest{}; ///< The class of a request that is passed over once.
        /// The class of a request that the server breaks down at, with a plain `ErrorResponse`.
        std::string ImpossibleRequest{};
    };

    GameServer()
        : GameServer(Options{})
    {
    }
    explicit GameServer(Options options);
    ~GameServer();

    std::string Address() const;
    uint16_t Port() const;
    /// Gives the address of a server at this port of the machine.
    static std::string AddressAt(uint16_t port, bool isSecure = false);
    /// Reads a port, or gives nothing when the text names none.
    static std::optional<uint16_t> ReadPort(std::string_view text);

    void SetFaults(Faults faults);
    void SetGameFaults(GameFaults faults);
    void CutLines();
    /// Sends a message that nobody asked for, its members by name: Push("MatchCompleted", {{"State", "Win"}}).
    void Push(const std::string& className, const Json& members);
    /// Gives how many requests of this class were answered so far, such as "ConfigListRequest".
    int RequestCount(const std::string& request) const;
    /// Changes the components of all players, those to come included: {"PlayerSharedWallet": {"Gold": 5}}. Members that
    /// are not named stay. The next sign-in delivers it.
    void ChangePlayers(const Json& changes);

private:
    class Game;
    std::unique_ptr<Game> _game;
    std::unique_ptr<SocketServer> _sockets;
};

} // namespace LocalServer
