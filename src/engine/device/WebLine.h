#pragma once

// For sources that speak to the network: this header costs seconds to compile. The libraries behind it would cost a
// minute in each of them, so that only its own source includes these.

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include <boost/asio/awaitable.hpp>
#include <boost/asio/buffer.hpp>
#include <boost/asio/ip/tcp.hpp>

#include "engine/device/WebAddress.h"

namespace boost::asio::ssl {
class context;
}

namespace Engine {

/// The header lines of HTTP. Capital and small letters are the same in their names.
class WebHeaders final {
public:
    void Add(std::string_view name, std::string_view value) { Lines.emplace_back(name, value); }
    /// Sets a line in place of those of the same name.
    void Set(std::string_view name, std::string_view value);
    void Remove(std::string_view name);
    /// Gives the first line of that name, or an empty text.
    std::string_view Find(std::string_view name) const;

    std::vector<std::pair<std::string, std::string>> Lines;
};

struct WebQuestion {
    std::string Method = "GET";
    std::string Target = "/";
    WebHeaders Headers{};
    std::string Body{};
};

struct WebAnswer {
    int Status = 200;
    std::string Reason{}; ///< The status in the server's words.
    WebHeaders Headers{};
    std::string Body{};
};

/// One connection, plain or secure, on which HTTP or a web socket is spoken, from either end. It belongs to the thread
/// of its loop, and must live until its last task is over. Every failure throws `boost::system::system_error`.
class WebLine final {
public:
    template <class T = void>
    using Task = boost::asio::awaitable<T>;

    explicit WebLine(boost::asio::io_context& loop);
    explicit WebLine(boost::asio::ip::tcp::socket accepted);
    ~WebLine();

    // First of all, a client connects. Then, on a secure line, both ends agree on how.
    Task<> Connect(WebAddress address);
    Task<> SecureAsClient(boost::asio::ssl::context& authorities, std::string host);
    Task<> SecureAsServer(boost::asio::ssl::context& certificate);

    // HTTP.
    using ProgressHandler = std::function<void(float share)>;
    Task<WebAnswer> Ask(WebQuestion question, ProgressHandler onProgress = {});
    Task<WebQuestion> ReceiveQuestion();
    Task<> Answer(WebAnswer answer);

    // The web socket: the client asks for one, and the server agrees to the question that it received last.
    Task<> OpenWebSocket(std::string host, std::string target, WebHeaders headers = {});
    bool IsWebSocketWanted() const;
    Task<> AcceptWebSocket();

    /// Sends a message, or a piece of one.
    Task<> Send(boost::asio::const_buffer bytes, bool isLast = true);
    /// Adds what has come of the next message, at most `limit` bytes if there is one. The answer is true with its last
    /// piece.
    Task<bool> ReceiveSome(std::vector<uint8_t>& message, size_t limit = 0);
    Task<> Receive(std::vector<uint8_t>& message);
    /// Sends a sign of life, which nobody answers.
    Task<> Pong();
    Task<> SayGoodbye();
    /// Answers whether a failure came because the other end has left, and not this one.
    bool HasOtherLeft() const;
    /// Gives the other end's reason for leaving: 1000 if all was well, 0 if it said nothing.
    int GoodbyeCode() const;

    void SetLargestMessage(size_t bytes);
    /// Sends messages in pieces of this size, or whole.
    void SetPieceSize(size_t bytes);
    /// The limit holds for whatever happens on the line from now on. With 0 the line waits for ever.
    void SetTimeLimit(std::chrono::milliseconds limit);

    /// Drops the line without a word. Everybody who waits for it fails.
    void Close();
    /// Gives the system's number for the socket.
    int NativeHandle();

private:
    struct Core;
    std::unique_ptr<Core> _core;
};

} // namespace Engine
