#include <chrono>
#include <iterator>

#include "model/session/SessionMessages.h"
#include "network/NetworkStates.h"

namespace Network {

SilentReconnectState::SilentReconnectState(GameConnectionStateMachine& context, AuthTokens authTokens,
                                           AuthParameters authParameters)
    : LoginState(context, std::move(authTokens), std::move(authParameters))
{
}

void SilentReconnectState::OnReconnectApproved(std::vector<MessagePtr> messages)
{
    _pendingRequests = std::move(messages);
    Run(&SilentReconnectState::Reconnect);
}

Task<> SilentReconnectState::Reconnect()
{
    using std::chrono::steady_clock;
    const auto end = steady_clock::now() + _context.Times.Approval;
    AuthOutcome outcome;
    // A server that starts again is busy at first, and waited for like a line.
    const auto mayGoOn = [&] { return outcome.HasFailed && !_left; };
    do
        outcome = co_await SignIn("Error while silent reconnect");
    while (mayGoOn() && steady_clock::now() < end);
    if (mayGoOn() && !HasLine())
        co_return _context.OnReconnect.Raise(_pendingRequests);
    if (!outcome.Answer || !outcome.Answer->Player)
        co_return GiveUp(outcome);

    RequestQueue requests;
    for (const MessagePtr& message : _pendingRequests)
        requests.push_back({message, {}});
    std::ranges::move(_tempQueue, std::back_inserter(requests));
    SwitchToConnected(outcome.Transport, std::move(requests));
}

} // namespace Network
