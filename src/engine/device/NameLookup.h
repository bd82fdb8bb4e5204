#pragma once

// This header is for sources that speak to the network: it costs seconds to compile.

#include <cstdint>
#include <string>
#include <utility> // Boost's header needs it, and does not say so.

#include <boost/asio/awaitable.hpp>
#include <boost/asio/ip/tcp.hpp>

namespace Engine {

/// Gives the addresses that a host's name stands for, and throws `boost::system::system_error` when there are none. The
/// system may take half a minute to find out, and cannot be stopped: neither another look-up nor the program's end
/// waits.
boost::asio::awaitable<boost::asio::ip::tcp::resolver::results_type> LookUpName(std::string host, uint16_t port);

} // namespace Engine
