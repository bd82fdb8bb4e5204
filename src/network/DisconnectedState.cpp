#include "network/NetworkStates.h"
#include "network/NetworkThread.h"
#include "network/ThreadSafeLogger.h"

namespace Network {

DisconnectedState::DisconnectedState(GameConnectionStateMachine& context, int32_t disconnectCode)
    : INetworkState(context)
    , _disconnectCode(disconnectCode)
    , _delay(context.Thread.Context())
{
}

void DisconnectedState::Enter() { Run(&DisconnectedState::TellLater); }

void DisconnectedState::Exit()
{
    INetworkState::Exit();
    _delay.cancel();
}

Task<> DisconnectedState::TellLater()
{
    const std::chrono::milliseconds delay = RandomWait(_context.Times);
    ThreadSafeLogger::Log("Delay reconnect after {0} sec", static_cast<float>(delay.count()) / 1000.0f);

    _delay.expires_after(delay);
    boost::system::error_code cancelled;
    co_await _delay.async_wait(boost::asio::redirect_error(boost::asio::use_awaitable, cancelled));
    if (!_left)
        _context.OnDisconnected.Raise(Shared::Messages::ErrorType::Disconnected, _disconnectCode);
}

} // namespace Network
