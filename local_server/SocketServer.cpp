#include "local_server/SocketServer.h"

#include <algorithm>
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
#include <boost/asio/post.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>

#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/base/Random.h"
#include "engine/device/WebLine.h"

namespace LocalServer {
namespace {

namespace asio = boost::asio;
using asio::use_awaitable;
using boost::system::error_code;
using Engine::WebLine;

constexpr size_t SPLIT_SIZE = 1000;
/// A recorded throw, which is the largest request there is, takes a tenth of this.
constexpr size_t LARGEST_REQUEST = 1 << 20;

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

    /// Gives the moment at which something that sets out now has gone this share of its way.
    double Due(float share)
    {
        const LineDelay delay = CurrentFaults().Delay;
        const double now = Engine::Clock::RealTime();
        if (delay.FallsSilent && now >= NextSilence) {
            SilentUntil = now + Chance.Range(15.0f, 25.0f);
            NextSilence = SilentUntil + Chance.Range(5.0f, 40.0f);
        }
        return std::max(now + share * Chance.Range(delay.Least, delay.Most), SilentUntil);
    }
    asio::awaitable<void> WaitUntil(double due)
    {
        asio::steady_timer pause(*Context);
        const double start = Engine::Clock::RealTime();
        for (double now = start; start <= now && now < due; now = Engine::Clock::RealTime()) {
            pause.expires_after(std::chrono::microseconds(100));
            co_await pause.async_wait(use_awaitable);
        }
    }

    // The context is ended by hand, as what waits in the loop holds this object.
    std::optional<asio::io_context> Context{std::in_place, 1};
    std::optional<asio::ip::tcp::acceptor> Acceptor{std::in_place, *Context};
    std::unique_ptr<asio::ssl::context> Tls;
    SocketServer::Handler Handle;
    Pages HtmlPages;
    // Only the server's thread uses the lines and what follows here.
    std::set<std::shared_ptr<ILine>> Lines;
    Engine::Random Chance{1};
    double SilentUntil = 0.0;
    double NextSilence = 0.0;

    std::atomic<int> Connections = 0;
    std::atomic<int> OpenLines = 0;
    std::atomic<int> Goodbyes = 0;
    std::thread Thread;

    mutable std::mutex Mutex;
    Faults Fault; ///< The mutex guards the faults.
};

namespace {

std::string VersionList(const Faults& faults)
{
    Json versions = Json::array();
    for (const std::string& version : faults.Versions)
        versions.push_back({{"Version", version}});
    return Json{{"Versions", versions}}.dump();
}

Engine::WebAnswer AnswerPlain(std::string_view target, const Pages& pages, const Faults& faults)
{
    Engine::WebAnswer answer;
    const Engine::DateTime now = Engine::Clock::UtcNow() + Engine::TimeSpan::FromSeconds(faults.SecondsAhead);
    answer.Headers.Set("Date", now.ToString("ddd, dd MMM yyyy HH:mm:ss") + " GMT");
    answer.Headers.Set("Connection", "close");
    answer.Headers.Set("Content-Type", "application/json");
    if (const auto page = pages.find(target); page != pages.end() && !faults.HidesPages) {
        answer.Headers.Set("Content-Type", "text/html; charset=utf-8");
        answer.Body = page->second;
    } else if (const bool isFile = target.starts_with("/version.json"); isFile || target.starts_with("/api/versions")) {
        answer.Status = faults.VersionStatus;
        answer.Body = isFile ? Json{{"MaintenanceMessage", faults.Maintenance}}.dump() : VersionList(faults);
    } else {
        answer.Status = 404;
    }
    return answer;
}

/// One client on its web socket.
template <class Core>
class Line final : public ILine, public std::enable_shared_from_this<Line<Core>> {
public:
    Line(std::shared_ptr<Core> core, asio::ip::tcp::socket socket)
        : _core(std::move(core))
        , _line(std::move(socket))
    {
    }

    /// Answers whoever wants a page, and stays for whoever wants to play.
    asio::awaitable<void> Serve()
    {
        const auto self = this->shared_from_this();
        if (_core->CurrentFaults().IsAway)
            co_return;
        if (_core->Tls)
            co_await _line.SecureAsServer(*_core->Tls);
        const Engine::WebQuestion question = co_await _line.ReceiveQuestion();
        co_await _core->WaitUntil(_core->Due(1.0f));
        const Faults faults = _core->CurrentFaults();
        if (!_line.IsWebSocketWanted()) {
            co_await _line.Answer(AnswerPlain(question.Target, _core->HtmlPages, faults));
        } else if (!question.Headers.Find("Origin").empty()) {
            // Only browsers name an origin. A page that the player happens to visit must not play in their name.
            Engine::WebAnswer refusal;
            refusal.Status = 403;
            co_await _line.Answer(std::move(refusal));
        } else if (!faults.RefuseSockets) {
            co_await Play();
        }
    }

    void Send(std::string frame) override
    {
        _waiting.push_back({std::move(frame), _core->Due(0.5f)});
        if (_waiting.size() == 1)
            Spawn(&Line::Write);
    }

    void Cut() override { _line.Close(); }

    void Close() override { Spawn(&Line::SayGoodbye); }

private:
    asio::awaitable<void> Play()
    {
        _line.SetLargestMessage(LARGEST_REQUEST);
        _number = ++_core->Connections; // The number is counted before the client can know that it is connected.
        co_await _line.AcceptWebSocket();
        const auto self = this->shared_from_this();
        _core->Lines.insert(self);
        ++_core->OpenLines;
        try {
            for (;;) {
                std::vector<uint8_t> request;
                co_await _line.Receive(request);
                co_await _core->WaitUntil(_core->Due(0.5f));
                Answer({reinterpret_cast<const char*>(request.data()), request.size()});
            }
        } catch (const std::exception&) {
            // The client left, or sent what is no message: either way its line ends here.
            _core->Goodbyes += _line.GoodbyeCode() == 1000;
        }
        _core->Lines.erase(self);
        --_core->OpenLines;
        Cut();
    }

    /// Begins a work that keeps the line alive. The line may end before it begins, so it gets its reference at once.
    void Spawn(asio::awaitable<void> (Line::*work)())
    {
        const auto run = [self = this->shared_from_this(), work] { return (*self.*work)(); };
        asio::co_spawn(*_core->Context, run, asio::detached);
    }

    asio::awaitable<void> SayGoodbye() { co_await _line.SayGoodbye(); }

    void Answer(std::string_view frame)
    {
        const Json request = Unpack(frame);
        const std::vector<Message> answers = _core->Handle({request.at(0).get<int>(), request.at(1), _number});
        for (const Message& answer : answers) {
            if (IsCutHere()) {
                // Messages that were sent before still arrive.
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
                co_await _core->WaitUntil(_waiting.front().Due);
                _line.SetPieceSize(_core->CurrentFaults().SplitFrames ? SPLIT_SIZE : 0);
                co_await _line.Send(asio::buffer(_waiting.front().Bytes));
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

    struct Frame {
        std::string Bytes;
        double Due;
    };

    std::shared_ptr<Core> _core;
    WebLine _line;
    std::deque<Frame> _waiting; ///< The first one is on its way, and the others wait for it.
    int _number = 0;
    bool _isEnding = false; ///< Whether the line ends with the last message that waits.
    bool _isCut = false; ///< Whether the line is cut after the last message that waits, without a goodbye.
};

template <class Core>
asio::awaitable<void> Accept(std::shared_ptr<Core> core)
{
    for (;;) {
        error_code error;
        asio::ip::tcp::socket socket =
            co_await core->Acceptor->async_accept(asio::redirect_error(use_awaitable, error));
        if (!error) {
            const auto line = std::make_shared<Line<Core>>(core, std::move(socket));
            // A client that does not speak as expected is left alone.
            asio::co_spawn(*core->Context, [line] { return line->Serve(); }, asio::detached);
            continue;
        }
        // The system has no more sockets to give. It will when others are closed.
        asio::steady_timer pause(*core->Context, std::chrono::milliseconds(100));
        co_await pause.async_wait(asio::redirect_error(use_awaitable, error));
    }
}

} // namespace

std::optional<LineDelay> LineDelay::Read(std::string_view text)
{
    const size_t dash = text.find('-');
    const auto least = Engine::ParseFloat(text.substr(0, dash));
    const auto most = dash == std::string_view::npos ? least : Engine::ParseFloat(text.substr(dash + 1));
    if (!least || !most || *least < 0.0f || *most < *least)
        return std::nullopt;
    return LineDelay{.Least = *least, .Most = *most};
}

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
