#include "network/Patience.h"

#include "network/ClientNetworkTransport.h"
#include "network/ConnectionTimes.h"
#include "network/ThreadSafeLogger.h"

namespace Network {
namespace {

/// A phone that slept, or a game that stood still, costs one of these looks and not the line.
constexpr int LOOKS = 10;
constexpr int LOOKS_UNTIL_TOLD = 3;

} // namespace

struct Patience::Watch {
    boost::asio::steady_timer Timer;
    const std::chrono::milliseconds Pause; ///< The time between two looks.
    const std::shared_ptr<ClientNetworkTransport> Line;
    const SilenceHandler OnSilence;
    bool IsSilent = false; ///< The latest that the handler was told.
    bool IsOver = false;

    void Tell(bool isSilent)
    {
        if (std::exchange(IsSilent, isSilent) != isSilent && OnSilence)
            OnSilence(isSilent);
    }
};

Patience::Patience(boost::asio::io_context& context, const ConnectionTimes& times,
                   std::shared_ptr<ClientNetworkTransport> line, SilenceHandler onSilence)
    : _watch(new Watch{boost::asio::steady_timer(context), times.Answer / LOOKS, std::move(line), std::move(onSilence)})
{
    boost::asio::co_spawn(context, LookAfter(_watch), boost::asio::detached);
}

Patience::~Patience()
{
    if (_watch->Line->IsConnected()) // On a line that is cut, the silence goes on until there is another.
        _watch->Tell(false);
    _watch->IsOver = true;
    _watch->Timer.cancel();
}

Task<> Patience::LookAfter(std::shared_ptr<Watch> watch)
{
    boost::system::error_code cancelled;
    for (int silentLooks = 0; silentLooks < LOOKS;) {
        watch->Timer.expires_after(watch->Pause);
        co_await watch->Timer.async_wait(boost::asio::redirect_error(boost::asio::use_awaitable, cancelled));
        if (watch->IsOver)
            co_return;
        silentLooks = watch->Line->HasMoved() ? 0 : silentLooks + 1;
        watch->Tell(silentLooks >= LOOKS_UNTIL_TOLD);
    }
    ThreadSafeLogger::LogWarning("The server doesn't answer: the line is dropped");
    watch->Line->Abort();
}

} // namespace Network
