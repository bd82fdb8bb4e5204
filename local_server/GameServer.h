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
///     server.SetGameFaults({.ConfigVersion = "1.1"});            // newer configs: a minor change, "2.0" a major one
///     EXPECT_EQ(server.RequestCount("ConfigListRequest"), 1);
///
/// Tests run in the project's root folder, where the data are found. The functions may be called from any thread.
class GameServer final {
public:
    struct Options {
        uint16_t Port = 0; ///< 0 takes a free one
        std::string StateFile{}; ///< keeps the players from run to run; empty: they are forgotten
        std::string DataFolder = "local_server/data";
        std::string Certificate{}; ///< with its key (PEM files) the server speaks TLS only
        std::string Key{};
        bool Tutorial = false; ///< new players begin with the tutorial
        bool Developers = false; ///< players may use the developers' tools
        /// Leagues, fame, offers, the calendar and the other events. Without them nothing pops up in the menu.
        bool Events = false;
        /// Every season comes with its pass: nobody can buy it here, or watch a video in its place.
        bool SeasonPass = false;
        LineDelay Delay{}; ///< until `SetFaults` tells another

        /// What whoever plays gets, at the address that the client is built for; the others suit tests.
        static Options ForPlayers();
    };
    /// What the game does wrong, beside the faults of the line.
    struct GameFaults {
        std::string RefuseSignIn{}; ///< the reason given
        std::string BrokenConfig{}; ///< name of a config that is sent unreadable
        bool EmptyLists = false; ///< configs come without the records that they list
        bool EmptyRecords = false; ///< each list of configs and players begins with an empty record
        std::string ConfigVersion = "1.0";
        std::string FailingRequest{}; ///< class of a request that is answered with an error
        std::string UnansweredRequest{}; ///< class of a request that is passed over once
        std::string ImpossibleRequest{}; ///< class of a request that the server breaks down at: a plain `ErrorResponse`
    };

    GameServer()
        : GameServer(Options{})
    {
    }
    explicit GameServer(Options options);
    ~GameServer();

    std::string Address() const;
    uint16_t Port() const;
    /// Of a server at this port of the machine.
    static std::string AddressAt(uint16_t port, bool isSecure = false);
    /// Nothing when the text names none.
    static std::optional<uint16_t> ReadPort(std::string_view text);

    void SetFaults(Faults faults);
    void SetGameFaults(GameFaults faults);
    void CutLines();
    /// Sends a message that nobody asked for, its members by name: Push("MatchCompleted", {{"State", "Win"}}).
    void Push(const std::string& className, const Json& members);
    /// Requests of this class answered so far: "ConfigListRequest".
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
