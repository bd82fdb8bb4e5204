#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "model/player/PlayerSharedModel.h"
#include "model/session/SessionMessages.h"
#include "network/Exceptions.h"
#include "network/NetworkStates.h"
#include "network/NetworkThread.h"
#include "network/VersionProvider.h"

using namespace Shared::Messages;

namespace Network {
namespace {

/// Sends the request and skips whatever else arrives until its answer does.
Task<MessagePtr> Ask(ClientNetworkTransport& transport, std::shared_ptr<AuthMessageRequest> request)
{
    GameConnectionStateMachine::LogMessage(*request, "Request >>> AuthMessageRequest");
    co_await transport.Send(request);
    for (;;) {
        const MessagePtr message = co_await transport.Receive();
        if (!message)
            continue;
        if (message->Error)
            throw SharedException(*message->Error, message->RequestId);
        if (message->RequestId == request->RequestId)
            co_return message;
        GameConnectionStateMachine::LogMessage(
            *message, Engine::Format("UNEXPECTED MESSAGE RECEIVED rid = {0}", message->RequestId));
    }
}

void TellOutcome(GameConnectionStateMachine& context, const std::shared_ptr<AuthMessageResponse>& answer)
{
    if (answer && answer->FailReason.empty()) {
        context.OnConnected.Raise(answer);
        context.OnUnstableConnectionEnded.Raise();
    } else if (answer) {
        Engine::Log::Write(Engine::LogType::Error, "Player couldn't have auth couse " + answer->FailReason.Str());
        context.OnAuthFailed.Raise(answer->FailReason, answer->Player ? answer->Player->PlayerId.Str() : std::string());
    }
    context.OnLoggedIn.Raise();
}

} // namespace

Task<AuthOutcome> SignIn(GameConnectionStateMachine& context, const AuthTokens& tokens, const AuthParameters& parameters,
                         const char* failureText)
{
    AuthOutcome outcome;
    try {
        const std::optional<std::string> version = co_await GetBestFittingVersion(context);
        if (!version) {
            context.OnClientVersionOutdated.Raise();
            co_return outcome;
        }
        const auto transport = std::make_shared<ClientNetworkTransport>(context.Thread.Context(), context.URL, *version,
                                                                        context.Serializer);
        co_await transport->Connect();

        const auto request = std::make_shared<AuthMessageRequest>();
        request->AuthTokens = tokens;
        request->Parameters = parameters;
        request->Version = *version;
        const MessagePtr answer = co_await Ask(*transport, request);
        outcome.Answer = std::dynamic_pointer_cast<AuthMessageResponse>(answer);
        TellOutcome(context, outcome.Answer);
        if (!transport->IsConnected())
            throw std::runtime_error("Transport is disconnected");
        outcome.Transport = transport;
    } catch (const WebRequestException& exception) {
        GameConnectionStateMachine::LogException(exception, failureText);
        outcome.DisconnectCode = exception.ResponseCode;
    } catch (const std::exception& exception) {
        GameConnectionStateMachine::LogException(exception, failureText);
    }
    co_return outcome;
}

AuthState::AuthState(GameConnectionStateMachine& context, AuthTokens authTokens, AuthParameters authParameters)
    : INetworkState(context), _authTokens(std::move(authTokens)), _authParameters(std::move(authParameters))
{
}

void AuthState::Enter() { Run(&AuthState::Authenticate); }

Task<> AuthState::Authenticate()
{
    const AuthOutcome outcome = co_await SignIn(_context, _authTokens, _authParameters, "Auth failed");
    if (!outcome.Transport)
        _context.SwitchState(*this, std::make_shared<DisconnectedState>(_context, outcome.DisconnectCode));
    else if (!_context.SwitchState(*this, std::make_shared<ConnectedState>(_context, outcome.Transport, _authTokens,
                                                                           _authParameters)))
        outcome.Transport->Close();
}

} // namespace Network
