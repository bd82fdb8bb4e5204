#pragma once

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cstdint>
#include <memory>
#include <thread>
#include <vector>

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/write.hpp>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "foundation/Director.h"

/// A way to a server on this machine on which everything arrives, but late: now and then it is silent for 15 to 25 s,
/// and slow in between. It goes by the game's time.
class SlowLine final : public Engine::Object {
public:
    explicit SlowLine(uint16_t serverPort)
        : _server(boost::asio::ip::address_v4::loopback(), serverPort)
    {
        boost::asio::co_spawn(_context, Accept(), boost::asio::detached);
        _thread = std::thread([this] { _context.run(); });
    }
    ~SlowLine()
    {
        _context.stop();
        _thread.join();
    }

    uint16_t Port() const { return _acceptor.local_endpoint().port(); }
    /// From now on; until then it is as quick as any.
    void Begin() { Director::Instance().GlobalScheduler().ScheduleUpdate({*this, &SlowLine::Update}, 0.0f); }
    int Silences = 0; ///< so far

private:
    using Tcp = boost::asio::ip::tcp;
    using Socket = std::shared_ptr<Tcp::socket>;
    template <class T = void>
    using Task = boost::asio::awaitable<T>;

    void Update()
    {
        _now = Engine::Clock::Time();
        if (_now < _nextSilence)
            return;
        ++Silences;
        _silentUntil = _now + _random.Range(15.0f, 25.0f);
        _nextSilence = _silentUntil + _random.Range(5.0f, 40.0f);
        _delay = _random.Range(0.0f, 2.0f);
    }

    Task<> Accept()
    {
        for (;;) {
            const auto phone =
                std::make_shared<Tcp::socket>(co_await _acceptor.async_accept(boost::asio::use_awaitable));
            const auto server = std::make_shared<Tcp::socket>(_context);
            co_await server->async_connect(_server, boost::asio::use_awaitable);
            boost::asio::co_spawn(_context, Carry(phone, server), boost::asio::detached);
            boost::asio::co_spawn(_context, Carry(server, phone), boost::asio::detached);
        }
    }

    /// Until one of the ends closes.
    Task<> Carry(Socket from, Socket to)
    {
        std::vector<char> piece(1 << 16);
        boost::asio::steady_timer pause(_context);
        try {
            for (;;) {
                const auto size =
                    co_await from->async_read_some(boost::asio::buffer(piece), boost::asio::use_awaitable);
                const double due = _now + _delay;
                while (_now < std::max<double>(due, _silentUntil)) {
                    pause.expires_after(std::chrono::microseconds(100));
                    co_await pause.async_wait(boost::asio::use_awaitable);
                }
                co_await boost::asio::async_write(*to, boost::asio::buffer(piece.data(), size),
                                                  boost::asio::use_awaitable);
            }
        } catch (const std::exception&) {
            from->close();
            to->close();
        }
    }

    const Tcp::endpoint _server;
    boost::asio::io_context _context{1};
    Tcp::acceptor _acceptor{_context, Tcp::endpoint(boost::asio::ip::address_v4::loopback(), 0)};
    Engine::Random _random{1};
    double _nextSilence = 0.0; ///< game time
    // Told to the line's thread.
    std::atomic<double> _now = 0.0;
    std::atomic<double> _silentUntil = 0.0;
    std::atomic<float> _delay = 0.0f; ///< seconds that each piece takes
    std::thread _thread;
};
