#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Clock.h"
#include "network/Async.h"
#include "network/ClientNetworkTransport.h"
#include "network/GameConnectionStateMachine.h"
#include "network/NetworkThread.h"

namespace Network {

/// A request on its way, and the time when it went out.
struct RequestInfo {
    MessagePtr Request;
    Engine::DateTime SentTime;

    Engine::TimeSpan RequestTime() const { return Engine::Clock::LocalNow() - SentTime; }
    void LogResponse(const Shared::Messages::BaseMessage& response) const;
};
using RequestQueue = std::deque<RequestInfo>;

/// The present activity of a connection. A state is made anew for every entry, and lives on the network thread. Its
/// tasks hold it until they end, and change nothing once it was left.
class INetworkState : public std::enable_shared_from_this<INetworkState> {
public:
    explicit INetworkState(GameConnectionStateMachine& context)
        : _context(context)
    {
    }
    virtual ~INetworkState() = default;

    virtual NetworkStateName Name() const = 0;
    virtual void Enter() = 0;
    virtual void Exit() { _left = true; }
    virtual void Send(RequestInfo) { }

protected:
    /// Runs a task that keeps this state and its machine alive.
    template <class State>
    void Run(Task<> (State::*task)())
    {
        boost::asio::co_spawn(
            _context.Thread.Context(),
            [state = std::static_pointer_cast<State>(shared_from_this()), machine = _context.shared_from_this(),
             task]() -> Task<> { co_await (state.get()->*task)(); },
            boost::asio::detached);
    }

    GameConnectionStateMachine& _context;
    bool _left = false;
};

/// Tells of the disconnect after a while.
class DisconnectedState final : public INetworkState {
public:
    DisconnectedState(GameConnectionStateMachine& context, int32_t disconnectCode);

    NetworkStateName Name() const override { return NetworkStateName::Disconnected; }
    void Enter() override;
    void Exit() override;

private:
    Task<> TellLater();

    const int32_t _disconnectCode;
    boost::asio::steady_timer _delay;
};

/// A line with a signed-in player, or the code that tells why there is none.
struct AuthOutcome {
    std::shared_ptr<ClientNetworkTransport> Transport;
    /// The answer is null when the server answered something else.
    std::shared_ptr<Shared::Messages::AuthMessageResponse> Answer;
    bool HasFailed = false; ///< Whether the server could not be asked.
    int32_t DisconnectCode = -1;
};

/// Begins with a login over a new line, which is dropped when the state is left before it hands the line on.
class LoginState : public INetworkState {
public:
    void Enter() override;
    void Exit() override;

protected:
    LoginState(GameConnectionStateMachine& context, AuthTokens authTokens, AuthParameters authParameters);

    /// Signs in and tells how the server answered. Failures are logged with `failureText`.
    Task<AuthOutcome> SignIn(const char* failureText);
    /// Goes on with the line. The answer is false when the state was left.
    bool SwitchToConnected(const std::shared_ptr<ClientNetworkTransport>& transport, RequestQueue pendingRequests = {});
    /// Answers whether the latest login has reached the server, also when it was not let in.
    bool HasLine() const { return _newTransport && _newTransport->IsConnected(); }
    /// Ends the connection after a login that has led to none.
    void GiveUp(const AuthOutcome& outcome);

private:
    Task<AuthOutcome> SignInOrThrow();
    Task<> TellIfItLasts();

    const AuthTokens _authTokens;
    const AuthParameters _authParameters;
    boost::asio::steady_timer _pause;
    boost::asio::steady_timer _notice;
    std::shared_ptr<ClientNetworkTransport> _newTransport; ///< The line is null once it was handed on.
};

/// Signs in for the first time.
class AuthState final : public LoginState {
public:
    AuthState(GameConnectionStateMachine& context, AuthTokens authTokens, AuthParameters authParameters);

    NetworkStateName Name() const override { return NetworkStateName::Auth; }
    void Enter() override;

private:
    Task<> Authenticate();
};

/// Sends one request at a time, each after the answer to the one before, and takes what the server sends.
class ConnectedState final : public INetworkState {
public:
    ConnectedState(GameConnectionStateMachine& context, std::shared_ptr<ClientNetworkTransport> transport,
                   AuthTokens authTokens, AuthParameters authParameters, RequestQueue pendingRequests = {});

    NetworkStateName Name() const override { return NetworkStateName::Connected; }
    void Enter() override;
    void Exit() override;
    void Send(RequestInfo request) override;

private:
    Task<> SendLoop();
    Task<> ReceiveLoop();
    void Receive(const MessagePtr& message);
    void CheckConfigVersion(const Shared::Messages::BaseMessage& message);
    void ReconnectSilently();
    /// Answers whether the present request was on so many broken lines that it must be the reason.
    bool EndsEachLine();
    void Disconnect();
    void TellSilence(bool isSilent);
    /// Gives the latest request, answered or not, and those that wait.
    std::vector<MessagePtr> PendingRequests() const;

    const std::shared_ptr<ClientNetworkTransport> _transport;
    const AuthTokens _authTokens; ///< The tokens serve a silent reconnect.
    const AuthParameters _authParameters;
    RequestQueue _pendingRequests;
    /// The request stays here after its answer, until the next one goes out.
    std::optional<RequestInfo> _currentRequest;
    bool _awaitsResponse = false;
    Signal _requestQueued;
    Signal _responseReceived;
};

/// Waits for leave to reconnect, then signs in again and hands on what may have been lost. It tries for as long as the
/// line is away, as it holds what the player has won or paid for. The server may move or close meanwhile, so that it
/// asks for leave again now and then.
class SilentReconnectState final : public LoginState {
public:
    SilentReconnectState(GameConnectionStateMachine& context, AuthTokens authTokens, AuthParameters authParameters);

    NetworkStateName Name() const override { return NetworkStateName::SilentReconnect; }
    void Send(RequestInfo request) override { _tempQueue.push_back(std::move(request)); }
    void OnReconnectApproved(std::vector<MessagePtr> messages);

private:
    Task<> Reconnect();

    std::vector<MessagePtr> _pendingRequests; ///< The requests that may have been lost.
    RequestQueue _tempQueue; ///< The requests that were sent while reconnecting.
};

} // namespace Network
