#include "network/WebSocketTransport.h"

#include <optional>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include "engine/device/NameLookup.h"
#include "engine/device/WebRequest.h"
#include "network/ServerAddress.h"
#include "network/TakenBytes.h"

namespace Network {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using boost::system::error_code;
using boost::system::system_error;

constexpr size_t LARGEST_MESSAGE = 256 << 20;

using PlainStream = beast::tcp_stream;
using SecureStream = beast::ssl_stream<beast::tcp_stream>;

struct Goodbye {
    Goodbye() { ++WebSocketTransport::GoodbyesUnderWay; }
    Goodbye(const Goodbye&) = delete;
    Goodbye& operator=(const Goodbye&) = delete;
    ~Goodbye() { --WebSocketTransport::GoodbyesUnderWay; }
};

/// Checks the server's certificate against the authorities that web requests trust.
asio::ssl::context MakeTlsContext()
{
    asio::ssl::context context(asio::ssl::context::tls_client);
    context.set_default_verify_paths();
    context.set_verify_mode(asio::ssl::verify_peer);
    for (const std::string& file : Engine::WebRequest::TrustedCertificates())
        context.load_verify_file(file);
    return context;
}

} // namespace

class WebSocketTransport::ISocket {
public:
    virtual ~ISocket() = default;
    virtual Task<> Connect() = 0;
    virtual Task<> Send(std::vector<uint8_t> bytes) = 0;
    virtual Task<std::vector<uint8_t>> Receive() = 0;
    virtual bool HasMoved() = 0;
    virtual void Disconnect() = 0;
    virtual void Shutdown() = 0;

    ETransportState State = ETransportState::None;
};

template <class Stream>
class WebSocketTransport::Socket final : public ISocket, public std::enable_shared_from_this<Socket<Stream>> {
public:
    Socket(Engine::WebAddress address, std::string clientVersion, const ConnectionTimes& times,
           asio::io_context& context)
        : _address(std::move(address))
        , _clientVersion(std::move(clientVersion))
        , _times(times)
        , _context(context)
        , _tls(MakeTls())
        , _stream(MakeStream())
    {
    }

    Task<> Connect() override
    {
        const auto self = this->shared_from_this();
        State = ETransportState::Connecting;
        try {
            auto& line = beast::get_lowest_layer(_stream);
            const auto places = co_await Engine::LookUpName(_address.Host, _address.Port);
            if (State != ETransportState::Connecting)
                throw system_error(asio::error::operation_aborted);
            co_await line.async_connect(places, use_awaitable);
            line.socket().set_option(asio::ip::tcp::no_delay(true));
            // Until here the system's own limits hold.
            line.expires_after(_times.Opening);
            if constexpr (IS_SECURE)
                co_await Secure();

            _stream.set_option(websocket::stream_base::decorator(
                [this](websocket::request_type& request) { request.set("client-version", _clientVersion); }));
            _stream.read_message_max(LARGEST_MESSAGE);
            _stream.binary(true);
            co_await _stream.async_handshake(_address.HostAndPort(), _address.Target, use_awaitable);
            line.expires_never();
        } catch (...) {
            Shutdown();
            State = ETransportState::None;
            throw;
        }
        State = ETransportState::Open;
        asio::co_spawn(_context, KeepAlive(self), asio::detached);
    }

    Task<> Send(std::vector<uint8_t> bytes) override
    {
        const auto self = this->shared_from_this();
        RequireOpen();
        error_code error;
        co_await _stream.async_write(asio::buffer(bytes), asio::redirect_error(use_awaitable, error));
        if (error) {
            State = ETransportState::Closed;
            throw system_error(error);
        }
    }

    Task<std::vector<uint8_t>> Receive() override
    {
        const auto self = this->shared_from_this();
        RequireOpen();
        std::vector<uint8_t> message;
        auto buffer = asio::dynamic_buffer(message);
        error_code error;
        do
            _arrived += co_await _stream.async_read_some(buffer, 0, asio::redirect_error(use_awaitable, error));
        while (!error && !_stream.is_message_done());
        _arrived = 0;
        if (error == websocket::error::closed) {
            State = ETransportState::Closing;
            co_return std::vector<uint8_t>();
        }
        if (error) {
            State = ETransportState::Closed;
            throw system_error(error);
        }
        co_return message;
    }

    bool HasMoved() override
    {
        constexpr uint64_t SIGN_OF_LIFE = 100; ///< bytes, more than those by which a quiet line says that it is alive
        const uint64_t taken = TakenBytes(beast::get_lowest_layer(_stream).socket().native_handle());
        const bool hasMoved = taken > _seenTaken + SIGN_OF_LIFE || (_arrived > 0 && _arrived != _seenArrived);
        _seenTaken = taken;
        _seenArrived = _arrived;
        return hasMoved;
    }

    void Disconnect() override
    {
        if (_isLeaving)
            return;
        if (State != ETransportState::Open)
            return Shutdown();
        _isLeaving = true;
        State = ETransportState::Closing;
        asio::co_spawn(_context, SayGoodbye(this->shared_from_this(), std::make_unique<Goodbye>()), asio::detached);
    }

    void Shutdown() override
    {
        State = ETransportState::Closed;
        _goodbye.cancel();
        _keepAlive.cancel();
        error_code ignored;
        beast::get_lowest_layer(_stream).socket().close(ignored);
    }

private:
    static constexpr bool IS_SECURE = std::is_same_v<Stream, SecureStream>;

    static std::optional<asio::ssl::context> MakeTls()
    {
        return IS_SECURE ? std::optional(MakeTlsContext()) : std::nullopt;
    }
    Stream MakeStream()
    {
        if constexpr (IS_SECURE)
            return SecureStream(PlainStream(_context), *_tls);
        else
            return PlainStream(_context);
    }

    Task<> Secure()
    {
        auto& secure = _stream.next_layer();
        if (!SSL_set_tlsext_host_name(secure.native_handle(), _address.Host.c_str()))
            throw system_error(asio::error::invalid_argument);
        secure.set_verify_callback(asio::ssl::host_name_verification(_address.Host));
        co_await secure.async_handshake(asio::ssl::stream_base::client, use_awaitable);
    }

    void RequireOpen() const
    {
        if (State != ETransportState::Open)
            throw system_error(asio::error::not_connected, "connection closed prematurely");
    }

    // What is spawned begins later, when the last owner may be gone: it is handed a reference.

    /// Lets routers and servers know that a quiet line is alive.
    Task<> KeepAlive(std::shared_ptr<Socket> self)
    {
        error_code error;
        while (self->State == ETransportState::Open) {
            _keepAlive.expires_after(_times.KeepAlive);
            co_await _keepAlive.async_wait(asio::redirect_error(use_awaitable, error));
            if (State == ETransportState::Open)
                co_await _stream.async_pong({}, asio::redirect_error(use_awaitable, error));
            if (error)
                co_return; // whoever reads or writes next finds out
        }
    }

    Task<> SayGoodbye(std::shared_ptr<Socket> self, std::unique_ptr<Goodbye> /*counted until the end*/)
    {
        _goodbye.expires_after(_times.Goodbye);
        _goodbye.async_wait([self](error_code error) {
            if (!error)
                self->Shutdown();
        });
        error_code ignored;
        co_await _stream.async_close(websocket::close_code::normal, asio::redirect_error(use_awaitable, ignored));
        Shutdown();
    }

    const Engine::WebAddress _address;
    const std::string _clientVersion;
    const ConnectionTimes _times;
    asio::io_context& _context;
    std::optional<asio::ssl::context> _tls;
    websocket::stream<Stream> _stream;
    asio::steady_timer _keepAlive{_context};
    asio::steady_timer _goodbye{_context};
    size_t _arrived = 0; ///< bytes of the message that is being read
    size_t _seenArrived = 0;
    uint64_t _seenTaken = 0;
    bool _isLeaving = false; ///< its goodbye is on the way
};

WebSocketTransport::WebSocketTransport(asio::io_context& context, std::string address, std::string clientVersion,
                                       const ConnectionTimes& times)
{
    Engine::WebAddress url = ParseServerAddress(address);
    if (url.IsSecure())
        _websocket = std::make_shared<Socket<SecureStream>>(std::move(url), std::move(clientVersion), times, context);
    else
        _websocket = std::make_shared<Socket<PlainStream>>(std::move(url), std::move(clientVersion), times, context);
}

WebSocketTransport::~WebSocketTransport() { Disconnect(); }

Task<> WebSocketTransport::Connect() { return _websocket->Connect(); }
Task<> WebSocketTransport::Send(std::vector<uint8_t> bytes) { return _websocket->Send(std::move(bytes)); }
Task<std::vector<uint8_t>> WebSocketTransport::Receive() { return _websocket->Receive(); }
bool WebSocketTransport::HasMoved() { return _websocket->HasMoved(); }
void WebSocketTransport::Disconnect() { _websocket->Disconnect(); }
void WebSocketTransport::Shutdown() { _websocket->Shutdown(); }
ETransportState WebSocketTransport::State() const { return _websocket->State; }

} // namespace Network
