/*
 * Runs HTTP requests on one background thread, so that the main thread can start a request and
 * look in on it without waiting. `Send` hands the shared `Exchange` to a coroutine on the worker's
 * loop, which opens a new connection for each address, follows redirects and brings back an answer
 * or an exception. Success, failure, time-out and cancelling meet in `Exchange::Finish` on the
 * worker's thread, where the first one decides. Storing `Result` there publishes the other fields;
 * until then the getters of the answer give 0 or empty texts. Whatever describes the request must
 * be set before `Send`.
 */
#include "engine/device/WebRequest.h"

#include <atomic>
#include <cassert>
#include <chrono>
#include <cmath>
#include <functional>
#include <mutex>
#include <random>
#include <stdexcept>
#include <thread>
#include <utility>

#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/steady_timer.hpp>

#include "engine/base/Log.h"
#include "engine/device/Files.h"
#include "engine/device/WebLine.h"

namespace Engine {

namespace asio = boost::asio;

namespace {

constexpr int MAX_REDIRECTS = 10;

/// The one thread behind all requests.
class Worker final {
public:
    Worker()
    {
        // A client context accepts any certificate by default. With this the handshake fails when
        // the server's does not lead to a known authority.
        _certificates.set_verify_mode(asio::ssl::verify_peer);
        _thread = std::thread([this] { Loop.run(); });
    }
    ~Worker()
    {
        // Stopping makes `run` return even with requests still open, as the work guard alone would
        // keep it going and the join would never end.
        Loop.stop();
        _thread.join();
    }

    /// Gives the worker, which ends with the program. Objects that may live longer hold it weakly.
    static const std::shared_ptr<Worker>& Shared()
    {
        // Made on first use, so a program that sends nothing starts no thread.
        static const auto shared = std::make_shared<Worker>();
        return shared;
    }

    /// Gives the certificates. It is for the worker's own thread, as reading those of the system takes as long as three
    /// frames.
    asio::ssl::context& Certificates()
    {
        // The flag needs no lock, as only the worker's thread comes here. The first secure
        // connection or added PEM file pays for the reading.
        if (!std::exchange(_areCertificatesRead, true))
            _certificates.set_default_verify_paths();
        return _certificates;
    }

    asio::io_context Loop{1};

private:
    /// The context is made here, so that its library outlives the worker.
    asio::ssl::context _certificates{asio::ssl::context::tls_client};
    bool _areCertificatesRead = false;
    // Without this guard `run` would return as soon as the loop had nothing to do, and later
    // requests would never start.
    asio::executor_work_guard<asio::io_context::executor_type> _work{Loop.get_executor()};
    std::thread _thread;
};

/// Makes one line of a header's value. Header lines end at a line break, and one inside a value would begin a line of
/// its own.
std::string OneLine(std::string_view text)
{
    // "a\r\nb" becomes "ab": the breaks are dropped, not replaced by spaces.
    std::string line(text);
    std::erase_if(line, [](char c) { return c == '\r' || c == '\n' || c == '\0'; });
    return line;
}

/// Writes a name into the quotes of a form's part as browsers do.
std::string Quotable(std::string_view name)
{
    std::string result;
    for (const char c : OneLine(name))
        c == '"' ? result += "%22" : result += c;
    return result;
}

} // namespace

/// The state that a request and the worker share. The main thread writes it until it is sent, then the worker does
/// until `Result` says that it is done.
struct WebRequest::Exchange {
    std::string Address;
    std::string Method;
    std::string RequestBody;
    WebHeaders RequestHeaders;
    float TimeOut = 0.0f;
    std::weak_ptr<Worker> Sender; ///< There is no sender until the request is sent.

    WebAnswer Answer;
    int Status = 0;
    std::string Error;
    std::atomic<WebResult> Result = WebResult::InProgress;
    // Atomic by itself, because the main thread reads it while the answer is still arriving.
    std::atomic<float> Progress = 0.0f;

    /// Ends all that the worker waits for. Only the worker calls and changes it.
    std::function<void()> CloseConnection;

    bool IsDone() const { return Result.load(std::memory_order_acquire) != WebResult::InProgress; }

    /// Sets the result. The first end counts, as an answer may arrive just when the time is up.
    void Finish(WebResult result, std::string error = {})
    {
        if (IsDone())
            return;
        Error = std::move(error);
        // The release store comes after `Error` and the answer are written. A thread that sees the
        // new result through the acquire load in `IsDone` therefore sees them complete.
        Result.store(result, std::memory_order_release);
        Result.notify_all();
        // Closing makes the coroutine's pending wait fail. Its exception leads to a second
        // `Finish`, which returns at once because the result is already set. After an ordinary
        // answer the connection is gone and there is nothing to call.
        if (CloseConnection)
            CloseConnection();
    }

    void Finish(WebAnswer answer)
    {
        if (IsDone())
            return;
        Answer = std::move(answer);
        Status = Answer.Status;
        Progress = 1.0f;
        // An error status still keeps its answer, so the body can be read. A 404 with the reason
        // "Not Found" gives the error "HTTP 404 Not Found".
        if (Status >= 400)
            Finish(WebResult::ProtocolError, Format("HTTP {0} {1}", Status, Answer.Reason));
        else
            Finish(WebResult::Success);
    }
};

/// The worker's side of an exchange.
class WebRequest::Conversation final {
public:
    // The coroutine holds the exchange by shared pointer, so the request object may be gone long
    // before it ends.
    static asio::awaitable<void> Run(Worker& worker, std::shared_ptr<Exchange> exchange)
    {
        asio::steady_timer timer(worker.Loop);
        if (exchange->TimeOut > 0.0f) {
            // 2.5 seconds become 2500 milliseconds. One timer covers connecting, the handshake and
            // all redirects together.
            timer.expires_after(std::chrono::milliseconds(std::llround(exchange->TimeOut * 1000.0)));
            // When the coroutine ends, the timer goes with it and calls this with an error code,
            // which must not count as a time-out.
            timer.async_wait([exchange](boost::system::error_code cancelled) {
                if (!cancelled)
                    exchange->Finish(WebResult::ConnectionError, "The request timed out");
            });
        }
        try {
            exchange->Finish(co_await AskAndFollow(worker, *exchange));
        } catch (const std::exception& exception) {
            exchange->Finish(WebResult::ConnectionError, exception.what());
        }
    }

private:
    static asio::awaitable<WebAnswer> AskAndFollow(Worker& worker, Exchange& exchange)
    {
        auto address = WebAddress::Parse(exchange.Address);
        if (!address)
            throw std::runtime_error("Malformed address");
        // Only the request's own address may name a file. The loop below takes http and https
        // alone, so a redirect cannot lead to a local file.
        if (address->Scheme == "file")
            co_return ReadLocalFile(*address);

        WebQuestion question{exchange.Method, {}, exchange.RequestHeaders, {}};
        // Counts from 0 to 10 inclusive, so up to eleven questions are asked and ten redirects
        // followed. An eleventh redirect ends in the exception.
        for (int redirects = 0; redirects <= MAX_REDIRECTS; ++redirects) {
            if (address->Scheme != "http" && address->Scheme != "https")
                throw std::runtime_error("Unsupported scheme");
            WebAnswer answer = co_await Ask(worker, *address, question, exchange);
            if (!Redirect(*address, question, answer))
                co_return answer;
        }
        throw std::runtime_error("Too many redirects");
    }

    static WebAnswer ReadLocalFile(const WebAddress& address)
    {
        // The query is cut off before unescaping, so that an escaped question mark stays part of
        // the file's name. Without a query `find` gives `npos` and the whole target is taken.
        const std::string path = Unescape(std::string_view(address.Target).substr(0, address.Target.find('?')));
        std::optional<std::string> content = ReadFile(path);
        if (!content)
            throw std::runtime_error("No such file: " + path);
        // The status keeps its default of 200, so `Finish` counts a file that was read as a
        // success.
        return {.Body = std::move(*content)};
    }

    /// Turns the question to where the answer points. Gives false when the answer points nowhere else.
    static bool Redirect(WebAddress& address, WebQuestion& question, const WebAnswer& answer)
    {
        const int status = answer.Status;
        std::string place(answer.Headers.Find("Location"));
        if (place.empty() || (status != 301 && status != 302 && status != 303 && status != 307 && status != 308))
            return false;
        // A place such as "/login" lacks scheme and host, and takes both from the address that was
        // just asked.
        if (place.starts_with('/'))
            place = address.Scheme + "://" + address.HostAndPort() + place;
        const auto next = WebAddress::Parse(place);
        // A secure request never goes on over a plain line. The exception ends the exchange as a
        // connection error.
        if (!next || (address.IsSecure() && !next->IsSecure()))
            throw std::runtime_error("Refused redirect to " + place);
        // Credentials meant for one host or port must not reach another. They are removed from the
        // question that later rounds use too, so they stay away even if a redirect leads back.
        if (next->Host != address.Host || next->Port != address.Port) {
            question.Headers.Remove("Authorization");
            question.Headers.Remove("Cookie");
        }
        // 301, 302 and 303 turn a POST into a GET, which `Ask` sends without the body. 307 and 308
        // repeat the method and body unchanged.
        if (status < 307 && question.Method != "HEAD")
            question.Method = "GET";
        address = *next;
        return true;
    }

    // Takes the question by value, so that the target, host and body set here do not carry over to
    // the next redirect.
    static asio::awaitable<WebAnswer> Ask(Worker& worker, const WebAddress& address, WebQuestion question,
                                          Exchange& exchange)
    {
        question.Target = address.Target;
        question.Headers.Set("Host", address.HostAndPort());
        question.Headers.Set("Connection", "close");
        if (question.Method != "GET")
            question.Body = exchange.RequestBody;

        WebLine line(worker.Loop);
        // Stands after the line, so it is destroyed first and the exchange never holds a call to a
        // dead line. It stands before `Connect`, so that a time-out can break off connecting as
        // well.
        const Closing closing(exchange, line);
        co_await line.Connect(address);
        if (address.IsSecure())
            co_await line.SecureAsClient(worker.Certificates(), address.Host);
        co_return co_await line.Ask(std::move(question), [&exchange](float share) { exchange.Progress = share; });
    }

    /// Lets the exchange close a connection for as long as there is one.
    class Closing final {
    public:
        Closing(Exchange& exchange, WebLine& line)
            : _exchange(exchange)
        {
            exchange.CloseConnection = [&line] { line.Close(); };
        }
        Closing(const Closing&) = delete;
        Closing& operator=(const Closing&) = delete;
        ~Closing() { _exchange.CloseConnection = nullptr; }

    private:
        Exchange& _exchange;
    };
};

WebForm::WebForm()
{
    std::random_device random;
    // Three random numbers make it very unlikely that a field or file contains the boundary, which
    // would end its part early.
    _boundary = Format("----form{0:x8}{1:x8}{2:x8}", random(), random(), random());
}

void WebForm::AddField(std::string_view name, std::string_view value)
{
    _parts += Format("--{0}\r\nContent-Disposition: form-data; name=\"{1}\"\r\n\r\n", _boundary, Quotable(name));
    // The value goes in byte for byte, line breaks and quotes included, as only the next boundary
    // ends a part.
    _parts.append(value).append("\r\n");
}

void WebForm::AddFile(std::string_view name, std::string_view fileName, std::string_view content,
                      std::string_view contentType)
{
    _parts += Format("--{0}\r\nContent-Disposition: form-data; name=\"{1}\"; filename=\"{2}\"\r\nContent-Type: "
                     "{3}\r\n\r\n",
                     _boundary, Quotable(name), Quotable(fileName), OneLine(contentType));
    _parts.append(content).append("\r\n");
}

WebRequest::WebRequest(std::string_view address, std::string_view method)
    : _exchange(std::make_shared<Exchange>())
{
    _exchange->Address = address;
    _exchange->Method = OneLine(method);
}

WebRequest::WebRequest(WebRequest&&) noexcept = default;

WebRequest& WebRequest::operator=(WebRequest&& other) noexcept
{
    // The old exchange must be cancelled while this object still holds it; afterwards nobody could
    // reach it.
    Cancel();
    _exchange = std::move(other._exchange);
    return *this;
}

WebRequest::~WebRequest() { Cancel(); }

WebRequest WebRequest::Post(std::string_view address, std::string_view body, std::string_view contentType)
{
    WebRequest request(address, "POST");
    request.SetBody(body);
    request.SetHeader("Content-Type", contentType);
    return request;
}

WebRequest WebRequest::Post(std::string_view address, const WebForm& form)
{
    // The closing boundary is added to a copy, so the form stays open for more fields or another
    // request.
    return Post(address, form._parts + "--" + form._boundary + "--\r\n",
                "multipart/form-data; boundary=" + form._boundary);
}

void WebRequest::SetHeader(std::string_view name, std::string_view value)
{
    assert(_exchange->Sender.expired());
    _exchange->RequestHeaders.Set(OneLine(name), OneLine(value));
}

void WebRequest::SetBody(std::string_view body) { _exchange->RequestBody = body; }
void WebRequest::SetTimeOut(float seconds) { _exchange->TimeOut = seconds; }

void WebRequest::Send()
{
    assert(_exchange->Sender.expired());
    const auto worker = Worker::Shared();
    // From here on the exchange belongs to the worker. The setting also marks the request as sent,
    // which the asserts and `Cancel` rely on.
    _exchange->Sender = worker;
    asio::co_spawn(worker->Loop, Conversation::Run(*worker, _exchange), asio::detached);
}

void WebRequest::SendAndForget() &&
{
    Send();
    // With the exchange let go, the destructor finds nothing to cancel. The coroutine's own
    // pointer keeps it alive.
    _exchange.reset();
}

void WebRequest::Wait()
{
    assert(!_exchange->Sender.expired());
    // Sleeps until `Finish` stores a result and notifies. A request that was never sent would wait
    // here for ever.
    _exchange->Result.wait(WebResult::InProgress);
}

// Only asks the worker to end the exchange, and returns before that has happened. An answer that
// gets in first still counts. It does nothing for a request that was moved from, never sent or is
// done.
void WebRequest::Cancel()
{
    if (!_exchange || IsDone())
        return;
    if (const auto worker = _exchange->Sender.lock())
        asio::post(worker->Loop, [exchange = _exchange] {
            exchange->Finish(WebResult::ConnectionError, "The request was cancelled");
        });
}

WebResult WebRequest::Result() const { return _exchange->Result.load(std::memory_order_acquire); }
float WebRequest::Progress() const { return _exchange->Progress; }
const std::string& WebRequest::Address() const { return _exchange->Address; }

int WebRequest::Status() const { return IsDone() ? _exchange->Status : 0; }

const std::string& WebRequest::Body() const
{
    // The getter returns a reference, so the empty text must outlive the call.
    static const std::string nothing;
    return IsDone() ? _exchange->Answer.Body : nothing;
}

const std::string& WebRequest::Error() const
{
    static const std::string nothing;
    return IsDone() ? _exchange->Error : nothing;
}

std::string_view WebRequest::Header(std::string_view name) const
{
    return IsDone() ? _exchange->Answer.Headers.Find(name) : std::string_view();
}

namespace {

// Guards the list of paths, which other threads may ask for while the main thread adds to it.
std::mutex trustedMutex;
std::vector<std::string> trustedFiles;

} // namespace

std::vector<std::string> WebRequest::TrustedCertificates()
{
    const std::lock_guard lock(trustedMutex);
    return trustedFiles;
}

void WebRequest::TrustCertificates(std::string pemFile)
{
    {
        const std::lock_guard lock(trustedMutex);
        // The path is listed before the worker tries the file, so the list also names files that
        // turn out unreadable.
        trustedFiles.push_back(pemFile);
    }
    const auto worker = Worker::Shared();
    // Captures a plain pointer: a shared one, kept in the worker's own queue, could make the
    // worker its own owner. The context itself is changed only on the worker's thread.
    asio::post(worker->Loop, [worker = worker.get(), pemFile = std::move(pemFile)] {
        boost::system::error_code error;
        worker->Certificates().load_verify_file(pemFile, error);
        if (error)
            Log::Error("Could not read the certificates in {0}: {1}", pemFile, error.message());
    });
}

} // namespace Engine
