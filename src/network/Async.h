#pragma once

// This header is for the sources of this folder that run on the network thread: it costs seconds to compile.

#include <utility>

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/redirect_error.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/asio/use_awaitable.hpp>

namespace Network {

/// Work of the network thread that waits without holding it up.
template <class T = void>
using Task = boost::asio::awaitable<T>;

/// Wakes the task that waits for it, at once or at its next wait. Network thread only.
class Signal final {
public:
    explicit Signal(boost::asio::io_context& context)
        : _timer(context, boost::asio::steady_timer::time_point::max())
    {
    }

    void Set()
    {
        _set = true;
        _timer.cancel();
    }

    Task<> Wait()
    {
        while (!_set) {
            boost::system::error_code cancelled;
            co_await _timer.async_wait(boost::asio::redirect_error(boost::asio::use_awaitable, cancelled));
        }
        _set = false;
    }

private:
    boost::asio::steady_timer _timer;
    bool _set = false;
};

} // namespace Network
