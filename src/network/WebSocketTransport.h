#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "network/Async.h"
#include "network/ConnectionTimes.h"

namespace Network {

enum class ETransportState { None, Connecting, Open, Closing, Closed };

/// Moves whole binary messages over one web socket, plain or secure. One send and one receive may be waiting at a time.
/// Network thread only; never reconnected.
class WebSocketTransport final {
public:
    /// An address such as "wss://host:port/path". `clientVersion` goes into the handshake's header "client-version".
    WebSocketTransport(boost::asio::io_context& context, std::string address, std::string clientVersion,
                       const ConnectionTimes& times = {});
    ~WebSocketTransport();

    Task<> Connect();
    Task<> Send(std::vector<uint8_t> bytes);
    /// Gives one message, however it was cut on its way. It is empty when the server closed the line.
    Task<std::vector<uint8_t>> Receive();

    /// Answers whether a part of a message has come, or has reached the server's machine, since the last call.
    bool HasMoved();

    /// Says goodbye without waiting for the answer; what waits for the line fails soon after.
    void Disconnect();
    /// Drops the line: what waits for it fails at once.
    void Shutdown();

    ETransportState State() const;

    /// Counts the goodbyes of all lines. Whoever ends their thread gives them a moment.
    static inline std::atomic<int> GoodbyesUnderWay = 0;

private:
    class Socket;

    std::shared_ptr<Socket> _websocket;
};

} // namespace Network
