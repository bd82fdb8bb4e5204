// This program measures what a request costs the phone: the whole client against a bare web socket that sends and
// receives the same frames. The server runs in a process of its own, so that only the phone's side is counted.

#include <ctime>

#include <benchmark/benchmark.h>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/io_context.hpp>

#include "bench/ServerProcess.h"
#include "engine/base/Log.h"
#include "engine/device/WebLine.h"
#include "engine/scene/World.h"
#include "foundation/ProjectConfiguration.h"
#include "local_server/SocketServer.h"
#include "model/ISerializer.h"
#include "model/match/MatchMessages.h"
#include "network/CordelSchedule.h"
#include "network/NetworkLayer.h"

namespace {

namespace asio = boost::asio;
using LocalServer::Json;
using LocalServer::Message;
using namespace Shared::Messages;

constexpr int MESSAGES = 2000;
constexpr int ROOMS = 100;

/// Signs players in, and answers the rooms seen with the same rooms.
std::vector<Message> Answer(const Message& request)
{
    Json body{{"RequestId", request.Body["RequestId"]}};
    if (request.Code == 1) {
        body["Player"] = {{"PlayerId", "p1"}};
        return {{2, body}};
    }
    body["NewRooms"] = request.Body["ViewedRooms"];
    return {{14, body}};
}

double CpuSeconds()
{
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

std::shared_ptr<ViewRoomRequest> Request()
{
    auto request = std::make_shared<ViewRoomRequest>();
    for (int room = 0; room < ROOMS; ++room)
        request->ViewedRooms.push_back(room * 7919 % 1000);
    return request;
}

/// Makes a network layer that logs as a player's phone does.
Network::NetworkLayer MakeLayer()
{
    ProjectConfiguration::Instance().UserDebugMode = DebugMode::user;
    return Network::NetworkLayer();
}

/// A client whose main thread only sleeps and runs what arrived, as between frames.
class Client final {
public:
    explicit Client(uint16_t port)
    {
        Engine::Log::SetSink([](const std::string&, const std::string&, Engine::LogType) { });
        _world.Create<Network::CordelSchedule>("Bridge");
        bool isConnected = false;
        _layer.OnLogin.Add([&] { isConnected = true; });
        _layer.RegisterHandler<ViewRoomResponse>([this](const std::shared_ptr<ViewRoomResponse>&) { ++_answers; });
        _layer.Connect("ws://127.0.0.1:" + std::to_string(port) + "/ws", "1.7.3", Shared::EMPTY, Shared::EMPTY);
        RunUntil([&] { return isConnected && _layer.IsConected(); });
    }

    void Exchange()
    {
        _answers = 0;
        for (int i = 0; i < MESSAGES; ++i)
            _layer.Send(Request());
        RunUntil([&] { return _answers == MESSAGES; });
    }

private:
    template <class Condition>
    void RunUntil(Condition condition)
    {
        while (!condition()) {
            usleep(5000);
            _world.Step(0.005f);
        }
    }

    Engine::World _world;
    Network::NetworkLayer _layer = MakeLayer();
    int _answers = 0;
};

class BareSocket final {
public:
    explicit BareSocket(uint16_t port)
    {
        const Engine::WebAddress address{"ws", "127.0.0.1", port, "/ws"};
        Run([&]() -> asio::awaitable<void> {
            co_await _socket.Connect(address);
            co_await _socket.OpenWebSocket("127.0.0.1", "/ws");
        });
        ByteStream frame;
        Network::NetworkLayer::SerializerInstance().Serialize(frame, Request().get());
        _frame = std::move(frame.Bytes);
    }

    void Exchange()
    {
        Run([this]() -> asio::awaitable<void> {
            for (int i = 0; i < MESSAGES; ++i) {
                std::vector<uint8_t> answer;
                co_await _socket.Send(asio::buffer(_frame));
                co_await _socket.Receive(answer);
            }
        });
    }

private:
    void Run(const std::function<asio::awaitable<void>()>& work)
    {
        asio::co_spawn(_context, work, [](std::exception_ptr failure) {
            if (failure)
                std::rethrow_exception(failure);
        });
        _context.restart();
        _context.run();
    }

    asio::io_context _context{1};
    Engine::WebLine _socket{_context};
    std::vector<uint8_t> _frame;
};

/// The exchange should take at most 2 times the CPU time of the bare socket.
void ExchangeAgainstBareSocket(benchmark::State& state)
{
    const ServerProcess<LocalServer::SocketServer> server(&Answer);
    Client client(server.Port);
    BareSocket bare(server.Port);
    double clientSeconds = 0.0;
    double bareSeconds = 0.0;
    for (auto _ : state) {
        const double start = CpuSeconds();
        client.Exchange();
        const double middle = CpuSeconds();
        bare.Exchange();
        clientSeconds += middle - start;
        bareSeconds += CpuSeconds() - middle;
    }
    const double messages = static_cast<double>(state.iterations()) * MESSAGES;
    state.counters["times_the_cpu"] = clientSeconds / bareSeconds;
    state.counters["client_us"] = clientSeconds * 1e6 / messages;
    state.counters["bare_us"] = bareSeconds * 1e6 / messages;
}

void RoundTrips(benchmark::State& state)
{
    const ServerProcess<LocalServer::SocketServer> server(&Answer);
    Client client(server.Port);
    for (auto _ : state)
        client.Exchange();
    state.SetItemsProcessed(state.iterations() * MESSAGES);
}

} // namespace

BENCHMARK(RoundTrips)->UseRealTime()->Unit(benchmark::kMillisecond);
BENCHMARK(ExchangeAgainstBareSocket)->UseRealTime()->Unit(benchmark::kMillisecond);
