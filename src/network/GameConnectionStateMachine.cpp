#include "network/GameConnectionStateMachine.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/device/Device.h"
#include "network/NetworkStates.h"
#include "network/NetworkThread.h"

using namespace Shared::Messages;

namespace Network {

GameConnectionStateMachine::GameConnectionStateMachine(NetworkThread& thread, std::string url, std::string version,
                                                       const Shared::Messages::ISerializer& serializer,
                                                       ConnectionTimes times)
    : Thread(thread)
    , URL(std::move(url))
    , Version(std::move(version))
    , Serializer(serializer)
    , Times(times)
    , _currentState(std::make_shared<DisconnectedState>(*this, -1))
{
}

GameConnectionStateMachine::~GameConnectionStateMachine() = default;

void GameConnectionStateMachine::Connect(AuthTokens authTokens, AuthParameters parameters)
{
    if (!Disconnected())
        throw std::logic_error("Game is not disconnected");
    _stateName = NetworkStateName::Auth;
    Thread.Post([self = shared_from_this(), tokens = std::move(authTokens), parameters = std::move(parameters)] {
        self->Enter(std::make_shared<AuthState>(*self, tokens, parameters));
    });
}

void GameConnectionStateMachine::Disconnect()
{
    if (Disconnected())
        return;
    // From here on no task of the old state may move the machine on.
    _disconnecting = true;
    _stateName = NetworkStateName::Disconnected;
    Thread.Post([self = shared_from_this()] {
        self->_disconnecting = false;
        if (self->_currentState->Name() != NetworkStateName::Disconnected)
            self->Enter(std::make_shared<DisconnectedState>(*self, -1));
    });
}

void GameConnectionStateMachine::Send(MessagePtr message)
{
    message->RequestId = ++_lastRequestId;
    Thread.Post(
        [self = shared_from_this(), message = std::move(message)] { self->_currentState->Send({message, {}}); });
}

void GameConnectionStateMachine::OnReconnectApproved(std::vector<MessagePtr> messages, const std::string& url)
{
    const NetworkStateName state = _stateName;
    if (state != NetworkStateName::SilentReconnect)
        throw std::logic_error(Engine::Format("Can approve reconnect only in {0} but now is {1}",
                                              NetworkStateName::SilentReconnect, state));
    Thread.Post([self = shared_from_this(), messages = std::move(messages), url] {
        const auto reconnect = std::dynamic_pointer_cast<SilentReconnectState>(self->_currentState);
        if (!reconnect)
            return;
        if (!url.empty())
            self->URL = url;
        reconnect->OnReconnectApproved(messages);
    });
}

void GameConnectionStateMachine::CheckInternet()
{
    if (Engine::Device().Reachability != Engine::Reachability::None) {
        _badConnectivity = false;
        if (Connected() && !IsServerSilent)
            OnUnstableConnectionEnded.Raise();
    } else if (!_badConnectivity) {
        _badConnectivity = true;
        OnUnstableConnectionStarted.Raise();
    }
}

bool GameConnectionStateMachine::SwitchState(const INetworkState& from, std::shared_ptr<INetworkState> next)
{
    if (_currentState.get() != &from || _disconnecting)
        return false;
    Enter(std::move(next));
    return true;
}

void GameConnectionStateMachine::Enter(std::shared_ptr<INetworkState> next)
{
    Log(Engine::Format("[GameConnectionStateMachine] Exit {0}", _currentState->Name()));
    _currentState->Exit();
    _currentState = std::move(next);
    if (!_disconnecting)
        _stateName = _currentState->Name();
    _currentState->Enter();
    Log(Engine::Format("[GameConnectionStateMachine]  Entered {0}", _currentState->Name()));
}

void GameConnectionStateMachine::Log(std::string_view message, std::string_view extra)
{
    Engine::Log::Plain("<b>CL: {0}</b>{1}{2}", message, extra.empty() ? "" : "\n", extra);
}

void GameConnectionStateMachine::LogError(std::string_view message, std::string_view extra)
{
    Engine::Log::Error("<b><color=red>CL: {0}</color></b>{1}{2}", message, extra.empty() ? "" : "\n", extra);
}

void GameConnectionStateMachine::LogException(const std::exception& exception, std::string_view message)
{
    if (!message.empty())
        LogError(message);
    Engine::Log::Exception(exception);
}

void GameConnectionStateMachine::LogMessage(const BaseMessage& data, std::string_view message)
{
    if (data.Error)
        LogError(message, Engine::Format("{0} {1}", data.Error->Type(), data.Error->Message));
    else
        Log(message, data.ToString());
}

} // namespace Network
