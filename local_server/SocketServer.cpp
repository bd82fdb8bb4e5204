#include "local_server/SocketServer.h"

#include <atomic>
#include <deque>
#include <mutex>
#include <optional>
#include <set>
#include <thread>
#include <utility>

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <boost/beast/ssl.hpp>
#include <boost/beast/websocket.hpp>
#include <boost/beast/websocket/ssl.hpp>

#include "engine/base/Clock.h"

namespace LocalServer {
namespace {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
namespace websocket = beast::websocket;
using asio::use_awaitable;
using boost::system::error_code;

constexpr size_t SPLIT_SIZE = 1000;
constexpr size_t LARGEST_REQUEST = 1 << 20; ///< a recorded throw, the largest there is, takes a tenth of it

class ILine {
public:
    virtual ~ILine() = default;
    virtual void Send(std::string frame) = 0;
    virtual void Cut() = 0;
    virtual void Close() = 0;
};

} // namespace

struct SocketServer::Core : std::enable_shared_from_this<Core> {
    Faults CurrentFaults() const
    {
        const std::lock_guard lock(Mutex);
        return Fault;
    }

    // Ended by hand: what waits in the loop holds this object.
    std::optional<asio::io_context> Context{std::in_place, 1};
    std::optional<asio::ip::tcp::acceptor> Acceptor{std::in_place, *Context};
    std::unique_ptr<asio::ssl::context> Tls;
    SocketServer::Handler Handle;
    Pages HtmlPages;
    std::set<std::shared_ptr<ILine>> Lines; ///< server thread only
    std::atomic<int> Connections = 0;
    std::atomic<int> OpenLines = 0;
    std::atomic<int> Goodbyes = 0;
    std::thread Thread;

    mutable std::mutex Mutex;
    Faults Fault; ///< guarded by the mutex
};

namespace {

/// One client on its web socket.
template <class Stream, class Core>
class Line final : public ILine, public std::enable_shared_from_this<Line<Stream, Core>> {
public:
    Line(std::shared_ptr<Core> core, Stream stream)
        : _core(std::move(core))
        , _socket(std::move(stream))
    {
    }

    template <class Request>
    asio::awaitable<void> Run(Request upgrade)
    {
        const auto self = this->shared_from_this();
        _socket.read_message_max(LARGEST_REQUEST);
        _number = ++_core->Connections; // before the client can know that it is connected
        co_await _socket.async_accept(upgrade, use_awaitable);
        _socket.binary(true);
        _core->Lines.insert(self);
        ++_core->OpenLines;
        try {
            for (;;) {
                beast::flat_buffer buffer;
                co_await _socket.async_read(buffer, use_awaitable);
                Answer({static_cast<const char*>(buffer.data().data()), buffer.size()});
            }
        } catch (const std::exception&) {
            // The client left, or sent what is no message: either way its line ends here.
            _core->Goodbyes += _socket.reason().code == websocket::close_code::normal;
        }
        _core->Lines.erase(self);
        --_core->OpenLines;
        Cut();
    }

    void Send(std::string frame) override
    {
        _waiting.push_back(std::move(frame));
        if (_waiting.size() == 1)
            Spawn(&Line::Write);
    }

    void Cut() override
    {
        error_code ignored;
        beast::get_lowest_layer(_socket).socket().close(ignored);
    }

    void Close() override { Spawn(&Line::SayGoodbye); }

private:
    /// The line may end before the work begins, so that the reference is handed over at once.
    void Spawn(asio::awaitable<void> (Line::*work)())
    {
        const auto run = [self = this->shared_from_this(), work] { return (*self.*work)(); };
        asio::co_spawn(_socket.get_executor(), run, asio::detached);
    }

    asio::awaitable<void> SayGoodbye()
    {
        error_code ignored;
        co_await _socket.async_close(websocket::close_code::normal, asio::redirect_error(use_awaitable, ignored));
    }

    void Answer(std::string_view frame)
    {
        const Json request = Unpack(frame);
        const std::vector<Message> answers = _core->Handle({request.at(0).get<int>(), request.at(1), _number});
        for (const Message& answer : answers) {
            if (IsCutHere()) {
                // What was sent before still arrives.
                _isCut = true;
                if (_waiting.empty())
                    Cut();
                return;
            }
            _isEnding = _isEnding || answer.EndsLine;
            Send(Pack({answer.Code, answer.Body}));
        }
    }

    bool IsCutHere() const
    {
        const std::lock_guard lock(_core->Mutex);
        return _core->Fault.CutAfterAnswers >= 0 && _core->Fault.CutAfterAnswers-- == 0;
    }

    asio::awaitable<void> Write()
    {
        try {
            while (!_waiting.empty()) {
                _socket.auto_fragment(_core->CurrentFaults().SplitFrames);
                _socket.write_buffer_bytes(_core->CurrentFaults().SplitFrames ? SPLIT_SIZE : 4096);
                co_await _socket.async_write(asio::buffer(_waiting.front()), use_awaitable);
                _waiting.pop_front();
            }
            if (_isCut)
                Cut();
            else if (_isEnding)
                co_await SayGoodbye();
        } catch (const std::exception&) {
            _waiting.clear();
        }
    }

    std::shared_ptr<Core> _core;
    websocket::stream<Stream> _socket;
    std::deque<std::string> _waiting; ///< the first one is on its way
    int _number = 0;
    bool _isEnding = false; ///< with the last message that waits
    bool _isCut = false; ///< the same, without a goodbye
};

std::string VersionList(const Faults& faults)
{
    Json versions = Json::array();
    for (const std::string& version : faults.Versions)
        versions.push_back({{"Version", version}});
    return Json{{"Versions", versions}}.dump();
}

http::response<http::string_body> AnswerPlain(std::string_view target, const Pages& pages, const Faults& faults)
{
    http::response<http::string_body> response(http::status::ok, 11);
    const Engine::DateTime now = Engine::Clock::UtcNow() + Engine::TimeSpan::FromSeconds(faults.SecondsAhead);
    response.set(http::field::date, now.ToString("ddd, dd MMM yyyy HH:mm:ss") + " GMT");
    response.set(http::field::content_type, "application/json");
    if (const auto page = pages.find(target); page != pages.end() && !faults.HidesPages) {
        response.set(http::field::content_type, "text/html; charset=utf-8");
        response.body() = page->second;
    } else if (target.starts_with("/version.json")) {
        response.body() = Json{{"MaintenanceMessage", faults.Maintenance}}.dump();
    } else if (!target.starts_with("/api/versions")) {
        response.result(http::status::not_found);
    } else if (faults.VersionStatus != 200) {
        response.result(static_cast<unsigned>(faults.VersionStatus));
    } else {
        response.body() = VersionList(faults);
    }
    return response;
}

template <class Stream, class Core>
asio::awaitable<void> Serve(std::shared_ptr<Core> core, Stream stream)
{
    beast::flat_buffer buffer;
    http::request<http::string_body> request;
    co_await http::async_read(stream, buffer, request, use_awaitable);
    const Faults faults = core->CurrentFaults();
    http::response<http::string_body> response(http::status::forbidden, 11);
    if (!websocket::is_upgrade(request)) {
        response = AnswerPlain({request.target().data(), request.target().size()}, core->HtmlPages, faults);
    } else if (request.count(http::field::origin) == 0) {
        if (!faults.RefuseSockets)
            co_await std::make_shared<Line<Stream, Core>>(core, std::move(stream))->Run(std::move(request));
        co_return;
    } // Only browsers name an origin: no page that the player looks at may play in their name.
    response.keep_alive(false);
    response.prepare_payload();
    co_await http::async_write(stream, response, use_awaitable);
    error_code ignored;
    beast::get_lowest_layer(stream).socket().shutdown(asio::ip::tcp::socket::shutdown_send, ignored);
}

template <class Core>
asio::awaitable<void> Greet(std::shared_ptr<Core> core, asio::ip::tcp::socket socket)
{
    try {
        socket.set_option(asio::ip::tcp::no_delay(true));
        if (!core->Tls) {
            co_await Serve(core, beast::tcp_stream(std::move(socket)));
            co_return;
        }
        beast::ssl_stream<beast::tcp_stream> stream(beast::tcp_stream(std::move(socket)), *core->Tls);
        co_await stream.async_handshake(asio::ssl::stream_base::server, use_awaitable);
        co_await Serve(core, std::move(stream));
    } catch (const std::exception&) {
        // A client that does not speak as expected is left alone.
    }
}

template <class Core>
asio::awaitable<void> Accept(std::shared_ptr<Core> core)
{
    for (;;) {
        error_code error;
        asio::ip::tcp::socket socket =
            co_await core->Acceptor->async_accept(asio::redirect_error(use_awaitable, error));
        if (!error) {
            asio::co_spawn(*core->Context, Greet(core, std::move(socket)), asio::detached);
            continue;
        }
        // The system has no more sockets to give; it will when others are closed.
        asio::steady_timer pause(*core->Context, std::chrono::milliseconds(100));
        co_await pause.async_wait(asio::redirect_error(use_awaitable, error));
    }
}

} // namespace

SocketServer::SocketServer(Handler handler, uint16_t port, const std::string& certificate, const std::string& key,
                           Pages pages)
    : _core(std::make_shared<Core>())
{
    _core->Handle = std::move(handler);
    _core->HtmlPages = std::move(pages);
    if (!certificate.empty()) {
        _core->Tls = std::make_unique<asio::ssl::context>(asio::ssl::context::tls_server);
        _core->Tls->use_certificate_chain_file(certificate);
        _core->Tls->use_private_key_file(key, asio::ssl::context::pem);
    }
    const asio::ip::tcp::endpoint here(asio::ip::address_v4::loopback(), port);
    _core->Acceptor->open(here.protocol());
    _core->Acceptor->set_option(asio::socket_base::reuse_address(true));
    _core->Acceptor->bind(here);
    _core->Acceptor->listen();
    asio::co_spawn(*_core->Context, Accept(_core), asio::detached);
    _core->Thread = std::thread([core = _core.get()] { core->Context->run(); });
}

SocketServer::~SocketServer()
{
    _core->Context->stop();
    _core->Thread.join();
    _core->Lines.clear();
    _core->Acceptor.reset();
    _core->Context.reset();
}

uint16_t SocketServer::Port() const { return _core->Acceptor->local_endpoint().port(); }

void SocketServer::SetFaults(Faults faults)
{
    const std::lock_guard lock(_core->Mutex);
    _core->Fault = std::move(faults);
}

void SocketServer::Push(std::string frame)
{
    asio::post(*_core->Context, [core = _core, frame = std::move(frame)] {
        for (const auto& line : core->Lines)
            line->Send(frame);
    });
}

void SocketServer::Push(const Message& message) { Push(Pack({message.Code, message.Body})); }

void SocketServer::CutLines()
{
    asio::post(*_core->Context, [core = _core] {
        for (const auto& line : core->Lines)
            line->Cut();
    });
}

void SocketServer::CloseLines()
{
    asio::post(*_core->Context, [core = _core] {
        for (const auto& line : core->Lines)
            line->Close();
    });
}

int SocketServer::ConnectionCount() const { return _core->Connections; }
int SocketServer::GoodbyeCount() const { return _core->Goodbyes; }
int SocketServer::OpenLineCount() const { return _core->OpenLines; }

} // namespace LocalServer
