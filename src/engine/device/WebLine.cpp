/*
 * Carries one connection through its stages, as client or server: TCP, TLS if wanted, then HTTP or
 * a web socket. A client calls `Connect`, perhaps `SecureAsClient`, then `Ask` or `OpenWebSocket`.
 * A server starts from an accepted socket, perhaps calls `SecureAsServer`, then `ReceiveQuestion`,
 * and replies with `Answer` or, if `IsWebSocketWanted`, with `AcceptWebSocket`. The tasks share
 * one `Core`, whose `Bytes` hide whether TLS is in use. Failed waits throw `system_error`. The
 * line must outlive its tasks, as they use `Core` until they end.
 */
#include "engine/device/WebLine.h"

#include <array>
#include <optional>

#include <boost/asio/redirect_error.hpp>
#include <boost/asio/ssl/host_name_verification.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/http/parser.hpp>
#include <boost/beast/http/string_body.hpp>
#include <boost/beast/ssl/ssl_stream.hpp>
#include <boost/beast/websocket/rfc6455.hpp>
#include <boost/beast/websocket/stream.hpp>

#include "engine/device/NameLookup.h"

namespace Engine {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using boost::system::error_code;
using boost::system::system_error;

namespace {

// This is 1 GiB, or 1073741824 bytes. `Ask` sets it in place of the library's much smaller
// default, so that large downloads pass.
constexpr uint64_t LARGEST_BODY = uint64_t(1) << 30;

/// Moves the bytes below HTTP and web sockets, plain or secure. Everything above is compiled once, as it does not see
/// which of the two it is. Only tasks on the line's own loop may wait for these bytes.
class Bytes {
public:
    using executor_type = beast::tcp_stream::executor_type;

    explicit Bytes(beast::tcp_stream plain)
        : _plain(std::move(plain))
    {
    }

    executor_type get_executor() { return Tcp().get_executor(); }
    // Once `Secure` has run, `_plain` is an empty shell and the TCP stream lives inside the secure
    // one. Going through here reaches the right one in both states.
    beast::tcp_stream& Tcp() { return _secure ? beast::get_lowest_layer(*_secure) : _plain; }
    beast::ssl_stream<beast::tcp_stream>& Secure(asio::ssl::context& context)
    {
        // The open connection moves into the secure stream, so this must come after connecting or
        // accepting and before any byte that is to be encrypted.
        return _secure.emplace(std::move(_plain), context);
    }

    template <class Buffers, class Handler>
    auto async_read_some(const Buffers& buffers, Handler&& handler) ->
        typename asio::async_result<std::decay_t<Handler>, void(error_code, size_t)>::return_type
    {
        // `async_initiate` turns whatever the caller waits with, such as `use_awaitable`, into a
        // plain handler and passes it here as `done`. The buffers are already reduced to one fixed
        // type, so `Read` need not be a template.
        const auto start = [this](auto&& done, const Some<asio::mutable_buffer>& some) {
            Read(some, Shared<error_code, size_t>(std::move(done)));
        };
        return asio::async_initiate<Handler, void(error_code, size_t)>(start, handler,
                                                                       FirstOf<asio::mutable_buffer>(buffers));
    }

    template <class Buffers, class Handler>
    auto async_write_some(const Buffers& buffers, Handler&& handler) ->
        typename asio::async_result<std::decay_t<Handler>, void(error_code, size_t)>::return_type
    {
        const auto start = [this](auto&& done, const Some<asio::const_buffer>& some) {
            Write(some, Shared<error_code, size_t>(std::move(done)));
        };
        return asio::async_initiate<Handler, void(error_code, size_t)>(start, handler,
                                                                       FirstOf<asio::const_buffer>(buffers));
    }

    // The library looks for these two by their names.
    template <class Handler>
    friend void async_teardown(beast::role_type role, Bytes& bytes, Handler&& handler)
    {
        // The library calls this at the end of a web socket's closing handshake, which
        // `SayGoodbye` starts.
        bytes.TearDown(role, Shared<error_code>(std::forward<Handler>(handler)));
    }
    friend void beast_close_socket(Bytes& bytes) { bytes.Tcp().close(); }

private:
    template <class Buffer>
    using Some = std::array<Buffer, 8>;

    /// Reading or writing some bytes, nobody expects all buffers to be used.
    template <class Buffer, class Buffers>
    static Some<Buffer> FirstOf(const Buffers& buffers)
    {
        Some<Buffer> some;
        size_t count = 0;
        // Empty buffers are skipped and at most 8 are taken; unused places stay empty buffers. Of
        // 10 filled ones the last 2 wait for the next call, which is allowed because the reported
        // byte count tells the caller how far it got.
        for (auto at = asio::buffer_sequence_begin(buffers), end = asio::buffer_sequence_end(buffers);
             at != end && count < some.size(); ++at)
            if (const Buffer buffer(*at); buffer.size() > 0)
                some[count++] = buffer;
        return some;
    }

    // Hides the handler's type, so that the streams below are compiled for one kind of handler.
    // `std::function` demands something that can be copied and the library's handlers may only be
    // movable, hence the shared pointer. The wrapper does not pass on the executor tied to the
    // handler, so completions run on the stream's own executor.
    template <class... Results, class Handler>
    static std::function<void(Results...)> Shared(Handler&& handler)
    {
        return [shared = std::make_shared<std::decay_t<Handler>>(std::forward<Handler>(handler))](Results... results) {
            (*shared)(results...);
        };
    }

    void Read(const Some<asio::mutable_buffer>& buffers, std::function<void(error_code, size_t)> done)
    {
        _secure ? _secure->async_read_some(buffers, std::move(done)) : _plain.async_read_some(buffers, std::move(done));
    }
    void Write(const Some<asio::const_buffer>& buffers, std::function<void(error_code, size_t)> done)
    {
        _secure ? _secure->async_write_some(buffers, std::move(done))
                : _plain.async_write_some(buffers, std::move(done));
    }
    void TearDown(beast::role_type role, std::function<void(error_code)> done)
    {
        // A secure line ends with the TLS shutdown, which needs no role. On a plain one the role
        // tells the library which side closes the TCP connection first.
        _secure ? _secure->async_shutdown(std::move(done))
                : websocket::async_teardown(role, _plain.socket(), std::move(done));
    }

    beast::tcp_stream _plain;
    /// The secure stream takes the place of the plain one.
    std::optional<beast::ssl_stream<beast::tcp_stream>> _secure;
};

// Writes what follows the first line of a question or an answer: the header lines, the length if
// asked for, the blank line that ends the headers, and the body. A body of "hello" gives
// "Content-Length: 5".
std::string TextOf(const WebHeaders& headers, const std::string& body, bool tellsLength)
{
    std::string text;
    for (const auto& [name, value] : headers.Lines)
        text.append(name).append(": ").append(value).append("\r\n");
    if (tellsLength)
        text.append("Content-Length: ").append(std::to_string(body.size())).append("\r\n");
    return text.append("\r\n").append(body);
}

WebHeaders HeadersOf(const http::fields& fields)
{
    WebHeaders headers;
    for (const auto& field : fields)
        headers.Add({field.name_string().data(), field.name_string().size()},
                    {field.value().data(), field.value().size()});
    return headers;
}

} // namespace

void WebHeaders::Set(std::string_view name, std::string_view value)
{
    Remove(name);
    Add(name, value);
}

// Header names are compared without regard to case, and every line with the name goes, not just
// the first.
void WebHeaders::Remove(std::string_view name)
{
    std::erase_if(Lines, [name](const auto& line) {
        return beast::iequals({line.first.data(), line.first.size()}, {name.data(), name.size()});
    });
}

// Gives the first match. A missing header and one with an empty value look the same to the caller.
// The view refers to the stored line, so it must not be used after `Lines` has changed.
std::string_view WebHeaders::Find(std::string_view name) const
{
    for (const auto& [known, value] : Lines)
        if (beast::iequals({known.data(), known.size()}, {name.data(), name.size()}))
            return value;
    return {};
}

// The web socket stream owns the bytes from the start, even when the line only ever speaks HTTP.
// HTTP goes past it, straight to the layer below.
struct WebLine::Core {
    explicit Core(beast::tcp_stream stream)
        : Socket(std::move(stream))
    {
    }

    Bytes& Below() { return Socket.next_layer(); }

    // The text is taken by value so that it lives in the task while the write is under way; the
    // buffer only points to it.
    Task<> Write(std::string text) { co_await asio::async_write(Below(), asio::buffer(text), use_awaitable); }

    /// Reads one message of HTTP.
    template <class Parser>
    Task<> Read(Parser& parser, ProgressHandler onProgress)
    {
        constexpr size_t PIECE = 1 << 16;
        // Without this the parser would stop after the headers and leave the body for a later
        // call.
        parser.eager(true);
        beast::flat_buffer buffer;
        while (!parser.is_done()) {
            error_code error;
            buffer.commit(
                co_await Below().async_read_some(buffer.prepare(PIECE), asio::redirect_error(use_awaitable, error)));
            // A message that gives no length ends when the other side closes, so the end of the
            // stream may be its proper end. `put_eof` decides that, and sets an error if the
            // message was cut short. An end before the first byte stays an error.
            if (error == asio::error::eof && parser.got_some()) {
                error = {};
                parser.put_eof(error);
            } else if (!error) {
                // Only the bytes that the parser used are removed. With `need_more` the rest, such
                // as half a header line, stays in the buffer and is parsed again together with the
                // next piece.
                buffer.consume(parser.put(buffer.data(), error));
                if (error == http::error::need_more)
                    error = {};
            }
            if (error)
                throw system_error(error);
            if (!onProgress || !parser.is_header_done())
                continue;
            // Progress needs a known length above 0, which also avoids a division by zero. With 50
            // of 200 bytes read it is 0.25; a message without a length reports nothing.
            if (const auto length = parser.content_length(); length && *length > 0)
                onProgress(static_cast<float>(parser.get().body().size()) / static_cast<float>(*length));
        }
    }

    websocket::stream<Bytes, /*can compress=*/false> Socket;
    // It is kept because `IsWebSocketWanted` and `AcceptWebSocket` need it after `ReceiveQuestion`
    // has taken it off the line.
    http::request<http::string_body> Question; ///< The question that was received last.
    bool HasOtherLeft = false;
    bool IsClosed = false;
};

WebLine::WebLine(asio::io_context& loop)
    : _core(std::make_unique<Core>(beast::tcp_stream(loop)))
{
}

WebLine::WebLine(asio::ip::tcp::socket accepted)
    : _core(std::make_unique<Core>(beast::tcp_stream(std::move(accepted))))
{
    error_code ignored; // The client may have left already.
    // Small writes go out at once instead of waiting to be joined with later ones.
    _core->Below().Tcp().socket().set_option(asio::ip::tcp::no_delay(true), ignored);
}

WebLine::~WebLine() = default;

WebLine::Task<> WebLine::Connect(WebAddress address)
{
    const auto places = co_await LookUpName(address.Host, address.Port);
    // The look-up may have taken longer than anybody waits.
    if (_core->IsClosed)
        throw system_error(asio::error::operation_aborted);
    beast::tcp_stream& stream = _core->Below().Tcp();
    // The addresses are tried one after another until one accepts; if none does, this throws.
    co_await stream.async_connect(places, use_awaitable);
    stream.socket().set_option(asio::ip::tcp::no_delay(true));
}

// Both settings must be in place before the handshake, which sends the name and checks the
// certificate.
WebLine::Task<> WebLine::SecureAsClient(asio::ssl::context& authorities, std::string host)
{
    auto& stream = _core->Below().Secure(authorities);
    // The name goes out in the clear at the start, so that a server with several hosts can choose
    // the fitting certificate.
    if (!SSL_set_tlsext_host_name(stream.native_handle(), host.c_str()))
        throw system_error(asio::error::invalid_argument);
    // The callback compares the certificate's names with the host. The trusted roots and the
    // verify mode come from `authorities`.
    stream.set_verify_callback(asio::ssl::host_name_verification(host));
    co_await stream.async_handshake(asio::ssl::stream_base::client, use_awaitable);
}

WebLine::Task<> WebLine::SecureAsServer(asio::ssl::context& certificate)
{
    co_await _core->Below().Secure(certificate).async_handshake(asio::ssl::stream_base::server, use_awaitable);
}

// Sends the question and reads its answer. The headers are written as given and no Host line is
// added, though HTTP/1.1 requires one, so the caller must include it.
WebLine::Task<WebAnswer> WebLine::Ask(WebQuestion question, ProgressHandler onProgress)
{
    // A POST or PUT without a body still says "Content-Length: 0", so the server does not have to
    // guess; a GET without a body says nothing.
    const bool tellsLength = !question.Body.empty() || question.Method == "POST" || question.Method == "PUT";
    co_await _core->Write(question.Method + " " + question.Target + " HTTP/1.1\r\n"
                          + TextOf(question.Headers, question.Body, tellsLength));
    http::response_parser<http::string_body> parser;
    parser.body_limit(LARGEST_BODY);
    // The answer to HEAD may name the length of a body that is not sent. Without this the parser
    // would wait for it.
    parser.skip(question.Method == "HEAD");
    co_await _core->Read(parser, std::move(onProgress));
    auto& answer = parser.get();
    // The headers are copied before the body is moved out, as the parts of a braced list are
    // evaluated from left to right.
    co_return WebAnswer{static_cast<int>(answer.result_int()), std::string(answer.reason()), HeadersOf(answer),
                        std::move(answer.body())};
}

WebLine::Task<WebQuestion> WebLine::ReceiveQuestion()
{
    http::request_parser<http::string_body> parser;
    co_await _core->Read(parser, {});
    // The body is copied into the result rather than moved, so the kept question stays whole.
    const auto& question = _core->Question = parser.release();
    co_return WebQuestion{std::string(question.method_string()), std::string(question.target()), HeadersOf(question),
                          question.body()};
}

WebLine::Task<> WebLine::Answer(WebAnswer answer)
{
    // An empty reason is filled in from the status: 404 gives "Not Found".
    if (answer.Reason.empty())
        answer.Reason = std::string(http::obsolete_reason(static_cast<http::status>(answer.Status)));
    co_await _core->Write("HTTP/1.1 " + std::to_string(answer.Status) + " " + answer.Reason + "\r\n"
                          + TextOf(answer.Headers, answer.Body, /*tellsLength=*/true));
    error_code ignored;
    // This closes the sending half, so a line gives one answer and nothing can be sent after it.
    // Receiving remains possible.
    _core->Below().Tcp().socket().shutdown(asio::ip::tcp::socket::shutdown_send, ignored);
}

WebLine::Task<> WebLine::OpenWebSocket(std::string host, std::string target, WebHeaders headers)
{
    // The library calls this on its own opening request before sending it. The headers are
    // captured by copy because the stream keeps the function. `set` replaces, so a given header
    // wins over the library's, and of two with the same name the last one stays.
    _core->Socket.set_option(websocket::stream_base::decorator([headers](websocket::request_type& request) {
        for (const auto& [name, value] : headers.Lines)
            request.set(name, value);
    }));
    _core->Socket.binary(true);
    co_await _core->Socket.async_handshake(host, target, use_awaitable);
}

// Before the first question this is false, as an empty request is no upgrade.
bool WebLine::IsWebSocketWanted() const { return websocket::is_upgrade(_core->Question); }

WebLine::Task<> WebLine::AcceptWebSocket()
{
    _core->Socket.binary(true);
    // The question's bytes were already read by `ReceiveQuestion`, so it is handed over here
    // instead of being read from the line again.
    co_await _core->Socket.async_accept(_core->Question, use_awaitable);
}

// The memory behind `bytes` must stay valid until the task ends. With `isLast` false the message
// stays open and the next call continues it: a call with false and one with true make a single
// message.
WebLine::Task<> WebLine::Send(asio::const_buffer bytes, bool isLast)
{
    co_await _core->Socket.async_write_some(isLast, bytes, use_awaitable);
}

WebLine::Task<bool> WebLine::ReceiveSome(std::vector<uint8_t>& message, size_t limit)
{
    // New bytes are added behind those that `message` already holds; it is not cleared here.
    auto buffer = asio::dynamic_buffer(message);
    error_code error;
    co_await _core->Socket.async_read_some(buffer, limit, asio::redirect_error(use_awaitable, error));
    // This is set before the throw, so whoever catches the error can tell a proper goodbye from a
    // broken line with `HasOtherLeft`.
    _core->HasOtherLeft = error == websocket::error::closed;
    if (error)
        throw system_error(error);
    // False means that more of the same message is to come.
    co_return _core->Socket.is_message_done();
}

WebLine::Task<> WebLine::Receive(std::vector<uint8_t>& message)
{
    // GCC 12 makes nonsense of a loop that waits in its condition alone.
    for (bool isWhole = false; !isWhole;)
        isWhole = co_await ReceiveSome(message);
}

// This pong answers no ping; it carries no data and the other side sends nothing back for it.
WebLine::Task<> WebLine::Pong() { co_await _core->Socket.async_pong({}, use_awaitable); }

WebLine::Task<> WebLine::SayGoodbye()
{
    // Sends the close code 1000 and waits for the other side's goodbye; messages that still arrive
    // until then are dropped.
    co_await _core->Socket.async_close(websocket::close_code::normal, use_awaitable);
}

bool WebLine::HasOtherLeft() const { return _core->HasOtherLeft; }
// This is 0 as long as the other side has sent no close code.
int WebLine::GoodbyeCode() const { return _core->Socket.reason().code; }

// When an incoming message grows beyond this, `ReceiveSome` throws.
void WebLine::SetLargestMessage(size_t bytes) { _core->Socket.read_message_max(bytes); }

void WebLine::SetPieceSize(size_t bytes)
{
    // With pieces of 4096 bytes, a send of 10000 goes out as frames of 4096, 4096 and 1808. With 0
    // each send is one frame and the buffer size stays as it was. The library refuses sizes from 1
    // to 7.
    _core->Socket.auto_fragment(bytes > 0);
    if (bytes > 0)
        _core->Socket.write_buffer_bytes(bytes);
}

void WebLine::SetTimeLimit(std::chrono::milliseconds limit)
{
    beast::tcp_stream& stream = _core->Below().Tcp();
    // The time runs from this call and covers the operations started after it together; it does
    // not begin anew with each one. When it is up, the connection is closed and the waiting task
    // gets an error. Zero or less removes the limit. The name look-up in `Connect` does not use
    // this stream and is not covered.
    limit.count() > 0 ? stream.expires_after(limit) : stream.expires_never();
}

void WebLine::Close()
{
    // During a name look-up there is no connection to cut yet, and connecting afterwards would
    // open the socket again. `Connect` therefore checks this flag.
    _core->IsClosed = true;
    // This cuts the connection without a goodbye, and reads and writes under way end with an
    // error. `SayGoodbye` is the orderly way.
    _core->Below().Tcp().close();
}

// The line still owns the handle, so the caller must not close it.
int WebLine::NativeHandle() { return _core->Below().Tcp().socket().native_handle(); }

} // namespace Engine
