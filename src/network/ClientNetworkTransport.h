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

/// Messages over a web socket, one each in a binary frame. Made anew for every connection. Network thread only.
class ClientNetworkTransport final {
public:
    /// `version` is the server's, as its version list names it.
    ClientNetworkTransport(boost::asio::io_context& context, const std::string& url, const std::string& version,
                           const Shared::Messages::ISerializer& serializer, const ConnectionTimes& times);

    bool IsConnected() const { return _transport.State() == ETransportState::Open; }
    Task<> Connect();
    Task<> Send(MessagePtr message);
    /// The next message; null for a frame that holds none. Throws `UnexpectedDisconnectException` when the server
    /// closed the line, and whatever the socket or the codec throw.
    Task<MessagePtr> Receive();

    /// Whether a part of a message has gone through the line since the last call.
    bool HasMoved() { return _transport.HasMoved(); }
    void Close() { _transport.Disconnect(); }
    void Abort() { _transport.Shutdown(); }

private:
    const std::string _url;
    const Shared::Messages::ISerializer& _serializer;
    WebSocketTransport _transport;
};

} // namespace Network
