#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/Application.h"
#include "local_server/Packing.h"

namespace LocalServer {

/// A message on the line.
struct Message {
    int Code = 0;
    Json Body;
    int Line = 0; ///< The number of the connection that the message came from, from 1.
    bool EndsLine = false; ///< Whether the server says goodbye after this message.
};

/// How long an answer takes, half of it as a question. Where the game runs in the same program and holds the clock
/// (`Engine::Clock::HoldWallClock`), it is the game's time that counts: stepped frames are enough for a slow line.
struct LineDelay {
    float Least = 0.0f; ///< seconds
    float Most = 0.0f; ///< Each delay lies between the least and this, by chance.
    bool FallsSilent = false; ///< Now and then the line is silent for 15 to 25 s.

    /// Reads "0.25", or "0.1-2" for something between. Gives nothing when the text is neither.
    static std::optional<LineDelay> Read(std::string_view text);
};

/// What the server does wrong, for tests. A fault takes effect at the next event that it concerns.
struct Faults {
    int VersionStatus = 200; ///< The HTTP status of the version file and the version list.
    std::vector<std::string> Versions{Engine::App().Version};
    int SecondsAhead = 0; ///< The seconds by which the clock in the version list is ahead.
    bool HidesPages = false; ///< Whether requests for pages are answered with an error.
    std::string Maintenance{}; ///< The version file tells this to everybody who wants to play.
    bool RefuseSockets = false;
    bool IsAway = false; ///< Whether nobody gets through, for a page or to play. Lines that are open hold.
    int CutAfterAnswers = -1; ///< After this number of messages the line is dropped in place of the next, once.
    bool SplitFrames = false; ///< Each message is sent in pieces of 1000 bytes.
    LineDelay Delay{};
};

/// The web pages by their target, such as "/publisher/privacy".
using Pages = std::map<std::string, std::string, std::less<>>;

/// Serves the version file ("/version.json"), the version list and some pages over HTTP and the game over a web socket,
/// all on one loopback port and in a thread of its own.
class SocketServer final {
public:
    /// Answers a request with any number of messages, which are sent in order. It is called on the server's thread.
    using Handler = std::function<std::vector<Message>(const Message& request)>;

    /// Starts the server. Port 0 takes a free one. With a certificate and key (PEM files) the server speaks TLS only.
    explicit SocketServer(Handler handler, uint16_t port = 0, const std::string& certificate = {},
                          const std::string& key = {}, Pages pages = {});
    ~SocketServer();

    uint16_t Port() const;
    void SetFaults(Faults faults);
    /// Sends these bytes as one frame to every connected client, whatever they are.
    void Push(std::string frame);
    void Push(const Message& message);
    /// Drops every line without a goodbye.
    void CutLines();
    /// Says goodbye on every line.
    void CloseLines();
    int ConnectionCount() const; ///< Gives how many sockets were opened so far.
    int OpenLineCount() const;
    int GoodbyeCount() const; ///< Gives how many lines the client ended as it should.

private:
    struct Core;
    std::shared_ptr<Core> _core;
};

} // namespace LocalServer
