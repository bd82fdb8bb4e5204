#include <iterator>

#include "model/session/SessionMessages.h"
#include "network/Exceptions.h"
#include "network/NetworkStates.h"
#include "network/Patience.h"

namespace Network {
namespace {

void MoveToEnd(RequestQueue& from, RequestQueue& to)
{
    std::move(from.begin(), from.end(), std::back_inserter(to));
    from.clear();
}

} // namespace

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
    constexpr const char* FAILURE = "Error while silent reconnect";
    const AuthOutcome outcome = co_await SignIn(FAILURE);
    if (!outcome.Transport)
        co_return SwitchToDisconnected(outcome.DisconnectCode);

    MessagePtr response;
    try {
        if (!outcome.Answer || !outcome.Answer->Player)
            throw SharedException(Shared::Messages::ErrorType::AuthenticationError, "The login brought no player");
        if (!_pendingRequests.empty() && !_left) {
            const RequestInfo request = std::move(_pendingRequests.front());
            _pendingRequests.pop_front();
            response = co_await Resend(outcome.Transport, request);
        }
    } catch (const std::exception& exception) {
        if (!_left)
            GameConnectionStateMachine::LogException(exception, FAILURE);
        co_return SwitchToDisconnected(-1);
    }

    MoveToEnd(_tempQueue, _pendingRequests);
    if (SwitchToConnected(outcome.Transport, std::move(_pendingRequests)) && response)
        _context.OnMessageReceived.Raise(response);
}

Task<MessagePtr> SilentReconnectState::Resend(std::shared_ptr<ClientNetworkTransport> transport, RequestInfo request)
{
    const Patience patience(_context.Thread.Context(), _context.Times, transport);
    request.SentTime = Engine::Clock::LocalNow();
    _context.OnMessageSent.Raise(request.Request->RequestId);
    co_await transport->Send(request.Request);
    while (!_left) {
        const MessagePtr message = co_await transport->Receive();
        if (!message)
            continue;
        if (message->RequestId == request.Request->RequestId) {
            request.LogResponse(*message);
            co_return message;
        }
        if (message->RequestId < 0)
            _context.OnMessageReceived.Raise(message);
    }
    co_return nullptr;
}

} // namespace Network
