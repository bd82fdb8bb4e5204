#pragma once

#include <functional>
#include <memory>

#include "network/Async.h"

namespace Network {

class ClientNetworkTransport;
struct ConnectionTimes;

/// While it is there, an answer is awaited: a line on which neither the request nor the answer moves for too long is
/// dropped, and whatever waits for it fails. Who wants to know is told earlier. Network thread only.
///
///     const Patience patience(context, times, transport);
///     co_await transport->Send(request);
///     answer = co_await transport->Receive();
class Patience final {
public:
    /// The handler is told when the line has been silent for some seconds, and when it goes on after all.
    using SilenceHandler = std::function<void(bool isSilent)>;

    Patience(boost::asio::io_context& context, const ConnectionTimes& times,
             std::shared_ptr<ClientNetworkTransport> line, SilenceHandler onSilence = {});
    Patience(const Patience&) = delete;
    Patience& operator=(const Patience&) = delete;
    ~Patience();

private:
    struct Watch;
    static Task<> LookAfter(std::shared_ptr<Watch> watch);

    const std::shared_ptr<Watch> _watch;
};

} // namespace Network
