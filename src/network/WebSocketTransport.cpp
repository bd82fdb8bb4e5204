/*
 * Runs the whole life of a web socket in coroutines: connecting, TLS where the address asks for
 * it, the handshake, messages, pongs and the goodbye. The transport only forwards to a shared
 * Socket. The coroutines hold references to that Socket, so it can outlive the transport until
 * they end. State steers them: Connect must have reached Open before Send and Receive are let
 * through, and KeepAlive and Disconnect go by it too. Both ways to leave end in Shutdown, which
 * cancels the timers and closes the line.
 */
#include "network/WebSocketTransport.h"

#include <optional>

#include <boost/asio/ssl/context.hpp>

#include "engine/device/WebLine.h"
#include "engine/device/WebRequest.h"
#include "network/ServerAddress.h"
#include "network/TakenBytes.h"
#include "network/ThreadSafeLogger.h"

namespace Network {
namespace {

namespace asio = boost::asio;
using asio::use_awaitable;
using boost::system::error_code;
using boost::system::system_error;

// 256 << 20 is 268,435,456 bytes, or 256 MiB.
constexpr size_t LARGEST_MESSAGE = 256 << 20;

// Counts one goodbye for as long as it exists. It cannot be copied, so each increment is met by
// exactly one decrement.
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
    // Without this, a TLS client would go on with a certificate that failed the check.
    context.set_verify_mode(asio::ssl::verify_peer);
    for (const std::string& file : Engine::WebRequest::TrustedCertificates()) {
        error_code error;
        context.load_verify_file(file, error);
        // A file that cannot be read costs only its own authorities; the others still count.
        if (error)
            ThreadSafeLogger::LogWarning("Could not read the certificates in {0}: {1}", file, error.message());
    }
    return context;
}

} // namespace

class WebSocketTransport::Socket final : public std::enable_shared_from_this<Socket> {
public:
    Socket(Engine::WebAddress address, std::string clientVersion, const ConnectionTimes& times,
           asio::io_context& context)
        : _address(std::move(address))
        , _clientVersion(std::move(clientVersion))
        , _times(times)
        , _context(context)
        , _line(context)
    {
    }

    Task<> Connect()
    {
        // Keeps the Socket alive while this coroutine is suspended, even if the transport is
        // destroyed meanwhile. Send and Receive do the same.
        const auto self = shared_from_this();
        State = ETransportState::Connecting;
        try {
            co_await _line.Connect(_address);
            // While it connects, only the system's own limits hold.
            _line.SetTimeLimit(_times.Opening);
            // The context is kept in a member because the line is given a reference to it.
            if (_address.IsSecure())
                co_await _line.SecureAsClient(_tls.emplace(MakeTlsContext()), _address.Host);
            Engine::WebHeaders headers;
            headers.Add("client-version", _clientVersion);
            _line.SetLargestMessage(LARGEST_MESSAGE);
            co_await _line.OpenWebSocket(_address.HostAndPort(), _address.Target, std::move(headers));
            _line.SetTimeLimit({});
        } catch (...) {
            // Shutdown sets Closed, so None has to be assigned after it.
            Shutdown();
            State = ETransportState::None;
            throw;
        }
        State = ETransportState::Open;
        asio::co_spawn(_context, KeepAlive(self), asio::detached);
    }

    // The buffer only points into `bytes`. Taking the vector by value keeps it in the coroutine
    // until the write has ended.
    Task<> Send(std::vector<uint8_t> bytes)
    {
        const auto self = shared_from_this();
        RequireOpen();
        try {
            co_await _line.Send(asio::buffer(bytes));
        } catch (const system_error&) {
            State = ETransportState::Closed;
            throw;
        }
    }

    Task<std::vector<uint8_t>> Receive()
    {
        const auto self = shared_from_this();
        RequireOpen();
        std::vector<uint8_t> message;
        try {
            // The count is updated after each part, so that HasMoved can see progress within a
            // long message. Parts of 1000 and 500 bytes make it 1000, then 1500, and then it falls
            // back to 0.
            for (bool isWhole = false; !isWhole; _arrived = message.size())
                isWhole = co_await _line.ReceiveSome(message);
            _arrived = 0;
        } catch (const system_error&) {
            _arrived = 0;
            // If the other end has left, the caller gets an empty message and the state is
            // Closing. Any other failure means Closed and is thrown on.
            State = _line.HasOtherLeft() ? ETransportState::Closing : ETransportState::Closed;
            if (State == ETransportState::Closed)
                throw;
            message.clear();
        }
        co_return message;
    }

    bool HasMoved()
    {
        constexpr uint64_t SIGN_OF_LIFE = 100; ///< Fewer bytes than this may only say that the line is alive.
        const uint64_t taken = TakenBytes(_line.NativeHandle());
        // With 5000 bytes seen before, 5100 is no movement yet but 5101 is. A message that is
        // being read counts as soon as its size differs from the last call.
        const bool hasMoved = taken > _seenTaken + SIGN_OF_LIFE || (_arrived > 0 && _arrived != _seenArrived);
        _seenTaken = taken;
        _seenArrived = _arrived;
        return hasMoved;
    }

    void Disconnect()
    {
        // A second call, such as the one from the destructor, must not cut short a goodbye that is
        // under way.
        if (_isLeaving)
            return;
        // There is nobody to take leave of before the line is open or after it has failed, so it
        // is just dropped. A Connect that is still waiting then fails.
        if (State != ETransportState::Open)
            return Shutdown();
        _isLeaving = true;
        State = ETransportState::Closing;
        // The Goodbye is made here and not in the coroutine, so it is counted before this call
        // returns.
        asio::co_spawn(_context, SayGoodbye(shared_from_this(), std::make_unique<Goodbye>()), asio::detached);
    }

    void Shutdown()
    {
        State = ETransportState::Closed;
        _goodbye.cancel();
        // KeepAlive wakes from the cancelled wait, finds the state no longer Open and ends.
        _keepAlive.cancel();
        _line.Close();
    }

    ETransportState State = ETransportState::None;

private:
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
            // A cancelled wait lands in `error` instead of being thrown. The state is asked again
            // afterwards because it may have changed during the wait.
            co_await _keepAlive.async_wait(asio::redirect_error(use_awaitable, error));
            if (State == ETransportState::Open)
                co_await _line.Pong(); // When it fails, whoever reads or writes next finds out.
        }
    }

    Task<> SayGoodbye(std::shared_ptr<Socket> self, std::unique_ptr<Goodbye> /*counted until the end*/)
    {
        _goodbye.expires_after(_times.Goodbye);
        // When the time runs out, this closes the line under the waiting goodbye. If the goodbye
        // is done first, Shutdown cancels the timer and the handler gets an error and does
        // nothing.
        _goodbye.async_wait([self](error_code error) {
            if (!error)
                self->Shutdown();
        });
        try {
            co_await _line.SayGoodbye();
        } catch (const system_error&) {
            // The other end was quicker.
        }
        Shutdown();
    }

    const Engine::WebAddress _address;
    const std::string _clientVersion;
    const ConnectionTimes _times;
    asio::io_context& _context;
    // Declared before the line, so it is destroyed after it.
    std::optional<asio::ssl::context> _tls;
    Engine::WebLine _line;
    asio::steady_timer _keepAlive{_context};
    asio::steady_timer _goodbye{_context};
    size_t _arrived = 0; ///< The bytes that have come of the message that is being read.
    size_t _seenArrived = 0;
    uint64_t _seenTaken = 0;
    bool _isLeaving = false; ///< The goodbye is on its way to the server.
};

WebSocketTransport::WebSocketTransport(asio::io_context& context, std::string address, std::string clientVersion,
                                       const ConnectionTimes& times)
    : _websocket(std::make_shared<Socket>(ParseServerAddress(address), std::move(clientVersion), times, context))
{
}

// Does not wait: the spawned goodbye holds the Socket until it is done or its time is up.
WebSocketTransport::~WebSocketTransport() { Disconnect(); }

Task<> WebSocketTransport::Connect() { return _websocket->Connect(); }
Task<> WebSocketTransport::Send(std::vector<uint8_t> bytes) { return _websocket->Send(std::move(bytes)); }
Task<std::vector<uint8_t>> WebSocketTransport::Receive() { return _websocket->Receive(); }
bool WebSocketTransport::HasMoved() { return _websocket->HasMoved(); }
void WebSocketTransport::Disconnect() { _websocket->Disconnect(); }
void WebSocketTransport::Shutdown() { _websocket->Shutdown(); }
ETransportState WebSocketTransport::State() const { return _websocket->State; }

} // namespace Network
