#include "network/NetworkThread.h"

#include <atomic>
#include <exception>

#include "engine/base/Log.h"
#include "network/Async.h"
#include "network/WebSocketTransport.h"

namespace Network {

NetworkThread::NetworkThread()
    : _context(std::make_unique<boost::asio::io_context>(1))
{
    _thread = std::thread([this] {
        const auto work = boost::asio::make_work_guard(*_context);
        while (!_context->stopped()) {
            try {
                _context->run();
            } catch (const std::exception& exception) {
                Engine::Log::Exception(exception);
            }
        }
    });
}

NetworkThread::~NetworkThread() { Stop(); }

void NetworkThread::Stop(std::chrono::milliseconds goodbyes)
{
    if (!_thread.joinable())
        return;
    // After a round through the thread, everything that was asked to end has begun its goodbye.
    std::atomic<bool> isThrough = false;
    boost::asio::post(*_context, [&isThrough] { isThrough = true; });
    const auto end = std::chrono::steady_clock::now() + goodbyes;
    while ((!isThrough || WebSocketTransport::GoodbyesUnderWay > 0) && std::chrono::steady_clock::now() < end)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    _context->stop();
    _thread.join();
}

void NetworkThread::Post(Engine::Action<> action) { boost::asio::post(*_context, std::move(action)); }

} // namespace Network
