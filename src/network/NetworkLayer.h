#pragma once

#include <atomic>
#include <cstdint>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/TypeName.h"
#include "foundation/Logger.h"
#include "network/GameConnectionStateMachine.h"
#include "network/NetworkRouter.h"

namespace Network {

/// A window that is shown while there is no way to the server.
class IReconnectWindow {
public:
    virtual ~IReconnectWindow() = default;
    virtual void Show() = 0;
    virtual void Hide() = 0;
};

enum class AuthPlatform : int32_t { Unknown, Editor, iOS, Android };

/// The client's one way to the game server. Features register a handler for a class of response, then send their
/// request; a local router may answer in the server's place. Main thread only: what the connection raises is posted
/// here in order.
class NetworkLayer final : public Engine::Object, public INetworkReceiver {
public:
    /// An application that comes back after this many seconds signs in anew, unless it still waits for an answer.
    static constexpr int32_t MAX_PAUSE_TIME = 180;

    explicit NetworkLayer(ConnectionTimes times = {});
    ~NetworkLayer();

    Engine::Event<> OnConnect; ///< Raised after the sign-in, and before the handlers of the answer run.
    Engine::Event<int32_t> OnDisconnect; ///< Tells an HTTP status (502 and 503: the server is busy), or -1.
    Engine::Event<> OnLogin;
    /// Somebody must approve the reconnect with `OnReconnectApproved`.
    Engine::Event<const std::vector<MessagePtr>&> OnReconnect;
    Engine::Event<> OnClientVersionOutdated;
    /// Tells whether the major number changed. If so, it is told when nothing waits for an answer, and again with later
    /// answers until the connection ends.
    Engine::Event<bool> OnConfigVersionChanged;
    Engine::Event<const std::string&, const std::string&> OnAuthFailed; ///< Tells the reason and the player's id.

    static const Shared::Messages::ISerializer& SerializerInstance();
    static AuthPlatform GetAuthPlatform();

    /// Throws `std::logic_error` while connected.
    void Connect(const std::string& address, const std::string& version, AuthTokens tokens, AuthParameters parameters);
    void Disconnect(int32_t responseCode = -1);
    bool IsConected() const { return _current && _current->Connected(); }

    /// The answer arrives at the handlers of its class. Without a connection the message is dropped. The time-out is
    /// part of every call and not used: a request waits for its answer as long as the line holds.
    void Send(MessagePtr message, double timeOut = 400);
    /// Sends a request that only asks and changes nothing. One question at a time is on the line, so that what the
    /// player does never waits for a row of them. One that waits already is not asked twice.
    void Ask(MessagePtr question);
    template <class Question>
    void Ask()
    {
        Ask(std::make_shared<Question>());
    }

    /// Handlers run in order of registering; one registered again moves to the end.
    template <class T>
    void RegisterHandler(const std::type_identity_t<Engine::Action<const std::shared_ptr<T>&>>& action)
    {
        UnRegisterHandler<T>(action);
        _handlers.push_back(std::make_shared<HandlerRecord<T>>(action));
    }
    template <class T>
    void UnRegisterHandler(const std::type_identity_t<Engine::Action<const std::shared_ptr<T>&>>& action)
    {
        std::erase_if(_handlers, [&](const auto& record) {
            const auto* same = dynamic_cast<const HandlerRecord<T>*>(record.get());
            return same && same->Action == action;
        });
    }
    /// Removes all handlers that are functions of this object.
    void UnRegisterAllHandlers(const Engine::Object* owner);

    void SetRouter(std::shared_ptr<INetworkRouter> router);
    void ResetRouter() { _networkRouter.reset(); }
    const std::shared_ptr<INetworkRouter>& GetRouter() const { return _networkRouter; }

    /// Lets the connection come back. The server may have moved: an address that is not empty is its new one.
    void OnReconnectApproved(std::vector<MessagePtr> pendingMessages, const std::string& address = "");

    void StartConnectionCheck();
    void StopConnectionCheck();
    void OnApplicationPause(bool paused);

    /// Answers whether the request sent last still waits for its answer.
    bool IsAwaitingAnswer() const { return _isAwaitingAnswer || _question; }
    /// Gives the mean time of an answer in seconds.
    float AverageResponseTime() const;

    void SetReconnectWindow(std::shared_ptr<IReconnectWindow> window) { _reconnectWindow = std::move(window); }

    /// Runs the handlers of the message's exact class.
    void OnReceve(const MessagePtr& message) override;

private:
    struct IHandlerRecord {
        explicit IHandlerRecord(std::type_index messageClass)
            : BaseMessageType(messageClass)
        {
        }
        virtual ~IHandlerRecord() = default;
        virtual const Engine::Object* Owner() const = 0;
        virtual void Execute(const MessagePtr& message) const = 0;

        const std::type_index BaseMessageType;
    };
    template <class T>
    struct HandlerRecord final : IHandlerRecord {
        explicit HandlerRecord(Engine::Action<const std::shared_ptr<T>&> action)
            : IHandlerRecord(typeid(T))
            , Action(std::move(action))
        {
        }
        const Engine::Object* Owner() const override { return Action.Target(); }
        void Execute(const MessagePtr& message) const override { Action(std::static_pointer_cast<T>(message)); }

        const Engine::Action<const std::shared_ptr<T>&> Action;
    };

    /// Answers whether the message goes to the server.
    bool SendToServer(const MessagePtr& message);
    void AskNext();
    void Subscribe(bool subscribed);
    void CheckConnectionLoop();
    void ReceveInMainThread(const MessagePtr& message);
    void ShowReconnectWindow(bool shown);

    template <class Function>
    void InMainThread(Function function);

    // These are called on the network thread, or by the connection check on the main thread. Each posts to the main
    // thread.
    void OnMsgSend(int32_t requestId);
    void OnMsgReceve(MessagePtr message);
    void OnConnectReceived(std::shared_ptr<Shared::Messages::AuthMessageResponse> answer);
    void OnLoginReceived();
    void OnReconnectReceived(std::vector<MessagePtr> pendingMessages);
    void OnUnstableConnection();
    void OnUnstableConnectionEnded();
    void OnDisconnected(Shared::Messages::ErrorType error, int32_t responseCode);
    void ClientOutdated();
    void OnConfigChanged(bool isMajorVersionChanged);
    void AuthFailed(std::string reason, std::string playerId);

    const ConnectionTimes _times;
    const Logger _logger;
    std::unique_ptr<NetworkThread> _thread; ///< The thread exists from the first connection on.
    std::shared_ptr<GameConnectionStateMachine> _current;
    std::shared_ptr<IReconnectWindow> _reconnectWindow;
    std::vector<std::shared_ptr<const IHandlerRecord>> _handlers;
    std::shared_ptr<INetworkRouter> _networkRouter;
    MessagePtr _question; ///< The question that is on the line.
    bool _isQuestionOld = false; ///< Something was sent after the question, and may have changed its answer.
    std::deque<MessagePtr> _questions; ///< The questions that wait for their turn.
    std::optional<int32_t> _pauseTimestamp; ///< Unix seconds
    std::atomic<int> _disconnectsAsked = 0;

    int64_t _completeRequestCount = 0;
    int64_t _completeRequestTimeMs = 0;
    int32_t _latestRequestId = -1; ///< The request that was made last. Those before it may have to go out first.
    int32_t _lastSendRequestId = -1;
    bool _isAwaitingAnswer = false;
};

} // namespace Network
