#pragma once

#include <memory>
#include <string>

#include "network/WebSocketTransport.h"

namespace Shared::Messages {
struct BaseMessage;
class ISerializer;
} // namespace Shared::Messages

namespace Network {

using MessagePtr = std::shared_ptr<Shared::Messages::BaseMessage>;

/// Carries messages over a web socket, one each in a binary frame. It is made anew for every connection, and lives on
/// the network thread only.
class ClientNetworkTransport final {
public:
    /// `version` is the server's own, as its version list names it.
    ClientNetworkTransport(boost::asio::io_context& context, const std::string& url, const std::string& version,
                           const Shared::Messages::ISerializer& serializer, const ConnectionTimes& times);

    bool IsConnected() const { return _transport.State() == ETransportState::Open; }
    Task<> Connect();
    Task<> Send(MessagePtr message);
    /// Gives the next message, or null for a frame that holds none. Throws `UnexpectedDisconnectException` when the
    /// server closed the line, and whatever the socket or the codec throw.
    Task<MessagePtr> Receive();

    /// Answers whether a part of a message has gone through the line since the last call.
    bool HasMoved() { return _transport.HasMoved(); }
    void Close() { _transport.Disconnect(); }
    void Abort() { _transport.Shutdown(); }

private:
    const std::string _url;
    const Shared::Messages::ISerializer& _serializer;
    WebSocketTransport _transport;
};

} // namespace Network
