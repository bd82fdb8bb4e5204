#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Map.h"
#include "engine/base/Text.h"
#include "model/BaseMessage.h"
#include "network/ConnectionTimes.h"

namespace Shared::Messages {
struct AuthMessageResponse;
struct AuthToken;
class ISerializer;
} // namespace Shared::Messages

namespace Network {

class INetworkState;
class NetworkThread;
struct RequestInfo;

using MessagePtr = std::shared_ptr<Shared::Messages::BaseMessage>;
using AuthTokens = Engine::List<std::shared_ptr<Shared::Messages::AuthToken>>;
using AuthParameters = Engine::Map<Engine::Text, Engine::Text>;

enum class NetworkStateName { Auth, Connected, SilentReconnect, Disconnected };

/// An event that one thread raises while another adds and removes its handlers.
template <class... Args>
class SharedEvent final {
public:
    using Handler = Engine::Action<Args...>;

    void Add(Handler handler)
    {
        const std::lock_guard lock(_mutex);
        _handlers.push_back(std::move(handler));
    }
    void Remove(const Handler& handler)
    {
        const std::lock_guard lock(_mutex);
        std::erase(_handlers, handler);
    }
    void Raise(Args... args) const
    {
        std::vector<Handler> walked;
        {
            const std::lock_guard lock(_mutex);
            walked = _handlers;
        }
        for (const Handler& handler : walked)
            handler(args...);
    }

private:
    mutable std::mutex _mutex;
    std::vector<Handler> _handlers;
};

/// One connection to the game server: finds the server's version, signs in, carries one request at a time, passes on
/// what the server pushes, and reconnects silently when the line breaks.
///
/// Its states live on the network thread, and it raises its events there. Its functions are called on the main thread.
class GameConnectionStateMachine final : public std::enable_shared_from_this<GameConnectionStateMachine> {
public:
    GameConnectionStateMachine(NetworkThread& thread, std::string url, std::string version,
                               const Shared::Messages::ISerializer& serializer, ConnectionTimes times = {});
    ~GameConnectionStateMachine();

    /// Signs in. Throws `std::logic_error` unless disconnected.
    void Connect(AuthTokens authTokens, AuthParameters parameters);
    void Disconnect();
    /// Numbers the request and queues it. It is dropped, with its number used up, while there is nothing to wait for.
    void Send(MessagePtr message);
    /// Lets a silent reconnect begin, which sends these requests again. An address that is not empty is the server's
    /// new one. Throws `std::logic_error` in any other state.
    void OnReconnectApproved(std::vector<MessagePtr> messages, const std::string& url);
    /// Tells when the device loses its network and finds it again. It is to be called every few seconds.
    void CheckInternet();

    bool Connected() const { return _stateName == NetworkStateName::Connected; }
    bool Disconnected() const { return _stateName == NetworkStateName::Disconnected; }
    /// Answers whether the line is away, and requests wait for the next one.
    bool Reconnecting() const { return _stateName == NetworkStateName::SilentReconnect; }

    SharedEvent<int32_t> OnMessageSent; ///< Tells the request's id, just before it goes out.
    SharedEvent<MessagePtr> OnMessageReceived;
    SharedEvent<std::shared_ptr<Shared::Messages::AuthMessageResponse>> OnConnected;
    /// The number is the HTTP status of a failed version query, or -1.
    SharedEvent<Shared::Messages::ErrorType, int32_t> OnDisconnected;
    SharedEvent<> OnLoggedIn;
    SharedEvent<std::vector<MessagePtr>> OnReconnect; ///< Tells the requests that may have been lost.
    SharedEvent<> OnUnstableConnectionStarted;
    SharedEvent<> OnUnstableConnectionEnded;
    SharedEvent<> OnClientVersionOutdated;
    SharedEvent<bool> OnConfigVersionChanged; ///< Tells whether the major number changed.
    SharedEvent<std::string, std::string> OnAuthFailed; ///< Tells the reason, and the player's id when it is known.

    // --- For the states, on the network thread
    NetworkThread& Thread;
    std::string URL;
    const std::string Version; ///< The version of the client.
    const Shared::Messages::ISerializer& Serializer;
    const ConnectionTimes Times;
    std::atomic<bool> IsServerSilent = false; ///< The server is silent though the device has a network.
    /// How long one answer was awaited on lines that broke before it came.
    std::chrono::milliseconds WaitOnBrokenLines{0};
    /// The version of the server's configs that the game knows of. They may change while the line is away.
    std::string ConfigVersion;

    /// Leaves `from` for the next state. The answer is false, and nothing happens, when `from` was left already.
    bool SwitchState(const INetworkState& from, std::shared_ptr<INetworkState> next);

    static void Log(std::string_view message, std::string_view extra = {});
    static void LogError(std::string_view message, std::string_view extra = {});
    static void LogException(const std::exception& exception, std::string_view message = {});
    static void LogMessage(const Shared::Messages::BaseMessage& data, std::string_view message);

private:
    void Enter(std::shared_ptr<INetworkState> next);

    /// The state belongs to the network thread. The first one is never entered, as a connection that was never made has
    /// no end to tell of.
    std::shared_ptr<INetworkState> _currentState;
    std::atomic<NetworkStateName> _stateName = NetworkStateName::Disconnected;
    /// `Disconnect` was called, and the network thread has not seen to it yet.
    std::atomic<bool> _disconnecting = false;

    // The number belongs to the main thread.
    int32_t _lastRequestId = 0;
    bool _badConnectivity = false;
};

} // namespace Network
