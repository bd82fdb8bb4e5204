#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "model/player/PlayerSharedModel.h"
#include "model/session/SessionMessages.h"
#include "network/Exceptions.h"
#include "network/NetworkStates.h"
#include "network/NetworkThread.h"
#include "network/Patience.h"
#include "network/VersionProvider.h"

using namespace Shared::Messages;

namespace Network {
namespace {

/// Sends the request and skips whatever else arrives until its answer does.
Task<MessagePtr> Ask(GameConnectionStateMachine& context, std::shared_ptr<ClientNetworkTransport> transport,
                     std::shared_ptr<AuthMessageRequest> request)
{
    const Patience patience(context.Thread.Context(), context.Times, transport);
    GameConnectionStateMachine::LogMessage(*request, "Request >>> AuthMessageRequest");
    co_await transport->Send(request);
    for (;;) {
        const MessagePtr message = co_await transport->Receive();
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

LoginState::LoginState(GameConnectionStateMachine& context, AuthTokens authTokens, AuthParameters authParameters)
    : INetworkState(context)
    , _authTokens(std::move(authTokens))
    , _authParameters(std::move(authParameters))
    , _pause(context.Thread.Context())
    , _notice(context.Thread.Context())
{
}

void LoginState::Enter() { Run(&LoginState::TellIfItLasts); }

void LoginState::Exit()
{
    INetworkState::Exit();
    _pause.cancel();
    _notice.cancel();
    // Everybody who waits for an answer of this line is let go here.
    if (_newTransport)
        _newTransport->Abort();
}

Task<> LoginState::TellIfItLasts()
{
    _notice.expires_after(_context.Times.Notice);
    boost::system::error_code cancelled;
    co_await _notice.async_wait(boost::asio::redirect_error(boost::asio::use_awaitable, cancelled));
    if (!cancelled && !_left)
        _context.OnUnstableConnectionStarted.Raise();
}

Task<AuthOutcome> LoginState::SignIn(const char* failureText)
{
    AuthOutcome failure;
    failure.HasFailed = true;
    try {
        co_return co_await SignInOrThrow();
    } catch (const WebRequestException& exception) {
        GameConnectionStateMachine::LogException(exception, failureText);
        failure.DisconnectCode = exception.ResponseCode;
    } catch (const std::exception& exception) {
        if (!_left)
            GameConnectionStateMachine::LogException(exception, failureText);
    }
    _context.Thread.SignIns.OnFailure(/*isServerBusy=*/failure.DisconnectCode != -1);
    co_return failure;
}

Task<AuthOutcome> LoginState::SignInOrThrow()
{
    AuthOutcome outcome;
    _newTransport = nullptr; // The login before may have been refused on a line that holds.
    if (const auto wait = _context.Thread.SignIns.NextWait(_context.Times); wait.count() > 0) {
        _pause.expires_after(wait);
        boost::system::error_code cancelled;
        co_await _pause.async_wait(boost::asio::redirect_error(boost::asio::use_awaitable, cancelled));
        if (_left)
            co_return outcome;
    }
    const std::optional<std::string> version = co_await GetBestFittingVersion(_context);
    if (_left)
        co_return outcome;
    if (!version) {
        _context.OnClientVersionOutdated.Raise();
        co_return outcome;
    }
    _newTransport = std::make_shared<ClientNetworkTransport>(_context.Thread.Context(), _context.URL, *version,
                                                             _context.Serializer, _context.Times);
    co_await _newTransport->Connect();

    const auto request = std::make_shared<AuthMessageRequest>();
    request->AuthTokens = _authTokens;
    request->Parameters = _authParameters;
    request->Version = *version;
    const MessagePtr answer = co_await Ask(_context, _newTransport, request);
    outcome.Answer = std::dynamic_pointer_cast<AuthMessageResponse>(answer);
    _notice.cancel();
    TellOutcome(_context, outcome.Answer);
    if (!_newTransport->IsConnected())
        throw std::runtime_error("Transport is disconnected");
    outcome.Transport = _newTransport;
    co_return outcome;
}

bool LoginState::SwitchToConnected(const std::shared_ptr<ClientNetworkTransport>& transport,
                                   RequestQueue pendingRequests)
{
    _newTransport = nullptr;
    if (_context.SwitchState(*this,
                             std::make_shared<ConnectedState>(_context, transport, _authTokens, _authParameters,
                                                              std::move(pendingRequests))))
        return true;
    transport->Close();
    return false;
}

void LoginState::GiveUp(const AuthOutcome& outcome)
{
    if (outcome.HasFailed && !_left)
        _context.OnUnstableConnectionStarted.Raise();
    _context.SwitchState(*this, std::make_shared<DisconnectedState>(_context, outcome.DisconnectCode));
}

AuthState::AuthState(GameConnectionStateMachine& context, AuthTokens authTokens, AuthParameters authParameters)
    : LoginState(context, std::move(authTokens), std::move(authParameters))
{
}

void AuthState::Enter()
{
    LoginState::Enter();
    Run(&AuthState::Authenticate);
}

Task<> AuthState::Authenticate()
{
    const AuthOutcome outcome = co_await SignIn("Auth failed");
    if (outcome.Transport)
        SwitchToConnected(outcome.Transport);
    else
        GiveUp(outcome);
}

} // namespace Network
