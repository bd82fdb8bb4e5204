/*
 * Runs a client transport and a deliberately slow WebSocket server in one io_context, to see when
 * Patience gives up a line. The client sends a large message, receives its echo and then waits for
 * a second message that never comes. The echo must arrive although it takes more than twice the
 * allowed answer time, because bytes keep moving. The silence afterwards must end the wait with an
 * error.
 */
#include "network/Patience.h"

#include <algorithm>
#include <chrono>
#include <random>

#include <boost/asio/ip/tcp.hpp>
#include <gtest/gtest.h>

#include "engine/device/WebLine.h"
#include "model/match/MatchMessages.h"
#include "network/ClientNetworkTransport.h"
#include "network/NetworkLayer.h"
#include "tests/foundation/TestLog.h"

using namespace Network;
using Shared::Messages::ViewRoomRequest;

namespace {

using Tcp = boost::asio::ip::tcp;

/// Takes one message and sends it back, a little at a time, and is silent from then on.
class SlowEcho final {
public:
    // Port 0 lets the system pick a free port, which Address() reads back from the acceptor.
    // Answer() starts only when the context runs and uses the members, so this object must live as
    // long as that run.
    explicit SlowEcho(boost::asio::io_context& context)
        : _acceptor(context, {boost::asio::ip::address_v4::loopback(), 0})
        , _pause(context)
    {
        // The buffer is small, as the phone's system counts the bytes that the line has taken, also when they wait at
        // this end.
        _acceptor.set_option(Tcp::socket::receive_buffer_size(PIECE));
        boost::asio::co_spawn(context, Answer(), boost::asio::detached);
    }
    std::string Address() const { return "ws://127.0.0.1:" + std::to_string(_acceptor.local_endpoint().port()) + "/"; }

private:
    // One size serves as the receive buffer, as the portion read after each pause and as the size
    // of a returned piece.
    static constexpr size_t PIECE = 12'288;

    Task<> Pause()
    {
        _pause.expires_after(std::chrono::milliseconds(20));
        co_await _pause.async_wait(boost::asio::use_awaitable);
    }
    Task<> Answer()
    {
        _line.emplace(co_await _acceptor.async_accept(boost::asio::use_awaitable));
        co_await _line->ReceiveQuestion();
        co_await _line->AcceptWebSocket();
        std::vector<uint8_t> message;
        for (bool isComplete = false; !isComplete;) {
            co_await Pause();
            const size_t taken = message.size() + PIECE;
            // One call may bring less than a full piece, so reading repeats until the portion is
            // filled or the message ends.
            while (message.size() < taken && !isComplete)
                isComplete = co_await _line->ReceiveSome(message, PIECE);
        }
        for (size_t sent = 0; sent < message.size(); sent += PIECE) {
            co_await Pause();
            // The last piece may be shorter, and only that one is sent with true. A message of
            // 30,000 bytes goes out as 12,288, 12,288 and 5,424.
            const size_t size = std::min(message.size() - sent, PIECE);
            co_await _line->Send(boost::asio::buffer(message.data() + sent, size), sent + size == message.size());
        }
    }

    Tcp::acceptor _acceptor;
    std::optional<Engine::WebLine> _line;
    boost::asio::steady_timer _pause;
};

} // namespace

TEST(Patience, HoldsALineForAsLongAsAMessageMoves)
{
    const TestLog log;
    constexpr ConnectionTimes TIMES{.Answer = std::chrono::milliseconds(600)};
    // One thread runs both ends, so that a busy machine holds up neither alone.
    boost::asio::io_context context;
    const SlowEcho server(context);
    const auto line = std::make_shared<ClientNetworkTransport>(context, server.Address(), "1.0.0",
                                                               NetworkLayer::SerializerInstance(), TIMES);
    const auto request = std::make_shared<ViewRoomRequest>();
    std::mt19937 random(3);
    // Random numbers can hardly be compressed: 100,000 of four bytes make 400,000 bytes, or about
    // 33 pieces. At 20 ms a piece that is some 660 ms each way, which together exceeds twice the
    // 600 ms of Answer. The fixed seed gives the same message in each run.
    for (int i = 0; i < 100'000; ++i)
        request->ViewedRooms.push_back(static_cast<int32_t>(random()));

    MessagePtr echo;
    std::chrono::steady_clock::duration taken{};
    bool isDropped = false;
    const auto talk = [&]() -> Task<> {
        co_await line->Connect();
        const auto start = std::chrono::steady_clock::now();
        // Created once the line is connected, and kept until the coroutine ends, so it watches the
        // echo as well as the silence.
        const Patience patience(context, TIMES, line);
        co_await line->Send(request);
        echo = co_await line->Receive();
        taken = std::chrono::steady_clock::now() - start;
        // The server has nothing left to send, so only an error can end this wait.
        co_await line->Receive();
    };
    boost::asio::co_spawn(context, talk, [&](std::exception_ptr error) {
        isDropped = error != nullptr;
        // Ends run_for() early. Its 60 seconds pass only if the line is never dropped, and
        // isDropped then stays false.
        context.stop();
    });
    context.run_for(std::chrono::seconds(60));
    ASSERT_TRUE(echo) << "dropped on the way";
    EXPECT_EQ(dynamic_cast<const ViewRoomRequest&>(*echo).ViewedRooms, request->ViewedRooms);
    EXPECT_GT(taken, 2 * TIMES.Answer);
    EXPECT_TRUE(isDropped) << "nothing moves";
}
