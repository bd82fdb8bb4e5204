#include <algorithm>
#include <cassert>
#include <chrono>
#include <cmath>

#include <boost/system/system_error.hpp>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"
#include "network/DottedVersion.h"
#include "network/Exceptions.h"
#include "network/NetworkStates.h"
#include "network/NetworkThread.h"
#include "network/Patience.h"
#include "network/ThreadSafeLogger.h"

using namespace Shared::Messages;

namespace Network {

void RequestInfo::LogResponse(const BaseMessage& response) const
{
    GameConnectionStateMachine::LogMessage(response,
                                           Engine::Format("Receive Response {0} <<< {1} [{2:c}] responce: {3}",
                                                          response.RequestId, Engine::FullTypeNameOf(*Request),
                                                          RequestTime(), response));
}

ConnectedState::ConnectedState(GameConnectionStateMachine& context, std::shared_ptr<ClientNetworkTransport> transport,
                               AuthTokens authTokens, AuthParameters authParameters, RequestQueue pendingRequests)
    : INetworkState(context)
    , _transport(std::move(transport))
    , _authTokens(std::move(authTokens))
    , _authParameters(std::move(authParameters))
    , _pendingRequests(std::move(pendingRequests))
    , _requestQueued(context.Thread.Context())
    , _responseReceived(context.Thread.Context())
{
}

void ConnectedState::Enter()
{
    assert(_transport->IsConnected());
    _context.IsServerSilent = false;
    Run(&ConnectedState::ReceiveLoop);
    Run(&ConnectedState::SendLoop);
}

void ConnectedState::Exit()
{
    INetworkState::Exit();
    _requestQueued.Set();
    _responseReceived.Set();
    _transport->Close();
}

void ConnectedState::Send(RequestInfo request)
{
    _pendingRequests.push_back(std::move(request));
    _requestQueued.Set();
}

Task<> ConnectedState::SendLoop()
{
    try {
        for (;;) {
            while (_pendingRequests.empty() && !_left)
                co_await _requestQueued.Wait();
            if (_left)
                co_return;
            _currentRequest = std::move(_pendingRequests.front());
            _pendingRequests.pop_front();

            const MessagePtr request = _currentRequest->Request;
            GameConnectionStateMachine::LogMessage(*request,
                                                   Engine::Format("[{0}] Request {1} >>> {2}", "ConnectedState",
                                                                  request->RequestId, Engine::TypeNameOf(*request)));
            _currentRequest->SentTime = Engine::Clock::LocalNow();
            _awaitsResponse = true;
            _context.OnMessageSent.Raise(request->RequestId);
            // A match goes on meanwhile, so nothing lies over the lane before the line is lost.
            Patience::SilenceHandler onSilence;
            if (request->Category() != MessageCategory::Match)
                onSilence = [this](bool isSilent) { TellSilence(isSilent); };
            const Patience patience(_context.Thread.Context(), _context.Times, _transport, onSilence);
            co_await _transport->Send(request);
            while (_awaitsResponse && !_left)
                co_await _responseReceived.Wait();
        }
    } catch (const std::exception& exception) {
        Engine::Log::Exception(exception);
        // The receive loop finds the line cut, and reconnects.
        _transport->Abort();
    }
}

void ConnectedState::TellSilence(bool isSilent)
{
    _context.IsServerSilent = isSilent;
    (isSilent ? _context.OnUnstableConnectionStarted : _context.OnUnstableConnectionEnded).Raise();
}

Task<> ConnectedState::ReceiveLoop()
{
    try {
        while (!_left) {
            const MessagePtr message = co_await _transport->Receive();
            if (!_left)
                Receive(message);
        }
    } catch (const UnexpectedDisconnectException& exception) {
        Engine::Log::Exception(exception);
        ReconnectSilently();
    } catch (const boost::system::system_error& exception) {
        if (!_left)
            Engine::Log::Exception(exception);
        ReconnectSilently();
    } catch (const std::exception& exception) {
        Engine::Log::Exception(exception);
        if (!_left)
            Disconnect();
    }
}

void ConnectedState::Disconnect()
{
    _context.OnUnstableConnectionStarted.Raise();
    _context.SwitchState(*this, std::make_shared<DisconnectedState>(_context, -1));
}

void ConnectedState::Receive(const MessagePtr& message)
{
    if (!message)
        throw SharedException(ErrorType::UnknownException, "A frame without a message");
    if (_currentRequest && message->RequestId == _currentRequest->Request->RequestId) {
        _currentRequest->LogResponse(*message);
        _awaitsResponse = false;
        _context.WaitOnBrokenLines = {};
        _responseReceived.Set();
        _context.OnMessageReceived.Raise(message);
    } else if (message->RequestId < 0) {
        _context.OnMessageReceived.Raise(message);
    } else if (message->Error) {
        GameConnectionStateMachine::LogMessage(*message, "Error response <<<");
        throw SharedException(*message->Error, message->RequestId);
    } else {
        const std::string text =
            Engine::Format("UNEXPECTED MESSAGE RECEIVED rid = {0} error = {1}", message->RequestId, "");
        GameConnectionStateMachine::LogMessage(*message, text);
        throw SharedException(ErrorType::UnknownException, text, message->RequestId);
    }
    CheckConfigVersion(*message);
}

void ConnectedState::CheckConfigVersion(const BaseMessage& message)
{
    if (message.ConfigVersion.empty())
        return;
    const DottedVersion version(message.ConfigVersion);
    if (_context.ConfigVersion.empty())
        _context.ConfigVersion = message.ConfigVersion; // The first one only serves to compare later ones with it.
    const DottedVersion known(_context.ConfigVersion);
    if (known.Major != version.Major)
        return _context.OnConfigVersionChanged.Raise(true); // It is told again with each answer until the line ends.
    if (known.Minor != version.Minor)
        _context.OnConfigVersionChanged.Raise(false);
    _context.ConfigVersion = message.ConfigVersion;
}

bool ConnectedState::EndsEachLine()
{
    using std::chrono::milliseconds;
    const ConnectionTimes& times = _context.Times;
    const milliseconds wait(std::llround(_currentRequest->RequestTime().TotalSeconds() * 1000.0));
    // A line that breaks at once costs the time of the next sign-in, and a phone that slept was silent itself.
    _context.WaitOnBrokenLines += std::clamp(wait, times.ReconnectMax, times.Answer);
    return _context.WaitOnBrokenLines >= 2 * times.Answer;
}

void ConnectedState::ReconnectSilently()
{
    if (_left)
        return;
    if (_awaitsResponse && EndsEachLine()) {
        ThreadSafeLogger::LogWarning("Request {0} ends each line", _currentRequest->Request->RequestId);
        return Disconnect();
    }
    ThreadSafeLogger::Log("Unexpected Disconnect got, will reconnect try silently...");
    if (_context.SwitchState(*this, std::make_shared<SilentReconnectState>(_context, _authTokens, _authParameters)))
        _context.OnReconnect.Raise(PendingRequests());
}

std::vector<MessagePtr> ConnectedState::PendingRequests() const
{
    std::vector<MessagePtr> pending;
    if (_currentRequest)
        pending.push_back(_currentRequest->Request);
    for (const RequestInfo& request : _pendingRequests)
        pending.push_back(request.Request);
    return pending;
}

} // namespace Network
