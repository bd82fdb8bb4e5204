#include <algorithm>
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

void SilentReconnectState::OnReconnectApproved(const std::vector<MessagePtr>& messages)
{
    for (const MessagePtr& message : messages)
        _pendingRequests.push_back({message, {}});
    Run(&SilentReconnectState::Reconnect);
}

Task<> SilentReconnectState::Reconnect()
{
    using std::chrono::steady_clock;
    const auto end = steady_clock::now() + _context.Times.Away;
    AuthOutcome outcome;
    do
        outcome = co_await SignIn("Error while silent reconnect");
    while (outcome.HasFailed && outcome.DisconnectCode == -1 && !_left && steady_clock::now() < end);
    if (!outcome.Answer || !outcome.Answer->Player)
        co_return GiveUp(outcome);

    std::ranges::move(_tempQueue, std::back_inserter(_pendingRequests));
    SwitchToConnected(outcome.Transport, std::move(_pendingRequests));
}

} // namespace Network
