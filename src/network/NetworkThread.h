#pragma once

#include <memory>
#include <thread>

#include "engine/base/Action.h"
#include "network/SignInPace.h"

namespace boost::asio {
class io_context;
}

namespace Network {

/// The one worker thread of the network client, with its event loop. Connections and their states live on it; what they
/// raise is posted to the main thread in order.
class NetworkThread final {
public:
    NetworkThread();
    ~NetworkThread();
    NetworkThread(const NetworkThread&) = delete;
    NetworkThread& operator=(const NetworkThread&) = delete;

    /// Ends the thread once the goodbyes that are under way are said, or their time is up. Actions that were posted and
    /// have not run are let go of with this object.
    void Stop(std::chrono::milliseconds goodbyes = {});

    /// Runs the action on this thread, after all that was posted before. Any thread may call it.
    void Post(Engine::Action<> action);
    boost::asio::io_context& Context() { return *_context; }

    SignInPace SignIns; ///< The pace belongs to this thread.

private:
    std::unique_ptr<boost::asio::io_context> _context;
    std::thread _thread;
};

} // namespace Network
