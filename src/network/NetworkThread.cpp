#include "network/NetworkThread.h"

#include <exception>

#include "engine/base/Log.h"
#include "network/Async.h"

namespace Network {

NetworkThread::NetworkThread() : _context(std::make_unique<boost::asio::io_context>(1))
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

void NetworkThread::Stop()
{
    _context->stop();
    if (_thread.joinable())
        _thread.join();
}

void NetworkThread::Post(Engine::Action<> action) { boost::asio::post(*_context, std::move(action)); }

} // namespace Network
