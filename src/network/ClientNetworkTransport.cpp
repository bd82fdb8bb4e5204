#include "network/ClientNetworkTransport.h"

#include "model/ISerializer.h"
#include "network/Exceptions.h"
#include "network/ThreadSafeLogger.h"

namespace Network {

ClientNetworkTransport::ClientNetworkTransport(boost::asio::io_context& context, const std::string& url,
                                               const std::string& version,
                                               const Shared::Messages::ISerializer& serializer,
                                               const ConnectionTimes& times)
    : _url(url)
    , _serializer(serializer)
    , _transport(context, url, version, times)
{
}

Task<> ClientNetworkTransport::Connect()
{
    ThreadSafeLogger::Log("Connecting to: '{0}'", _url);
    co_await _transport.Connect();
    ThreadSafeLogger::LogWarning("Connect status: '{0}'", _transport.State());
}

Task<> ClientNetworkTransport::Send(MessagePtr message)
{
    if (!message)
        co_return;
    Shared::Messages::ByteStream stream;
    _serializer.Serialize(stream, message.get());
    co_await _transport.Send(std::move(stream.Bytes));
}

Task<MessagePtr> ClientNetworkTransport::Receive()
{
    std::vector<uint8_t> bytes = co_await _transport.Receive();
    Shared::Messages::ByteStream stream{std::move(bytes)};
    if (stream.Bytes.empty() && _transport.State() == ETransportState::Closing)
        throw UnexpectedDisconnectException();
    co_return _serializer.Deserialize(stream);
}

} // namespace Network
