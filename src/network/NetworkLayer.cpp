#include "network/NetworkLayer.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/TimeHelper.h"
#include "engine/device/Device.h"
#include "foundation/Director.h"
#include "foundation/ProjectConfiguration.h"
#include "model/session/SessionMessages.h"
#include "network/CordelSchedule.h"
#include "network/NetworkThread.h"
#include "wire/Records.h"
#include "wire/Registry.h"
#include "wire/Serializer.h"

using namespace Shared::Messages;

namespace Network {
namespace {

bool ChangesPlayer(const BaseMessage& message)
{
    const Wire::RecordType* type = Wire::Registry::Instance().FindRecord(typeid(message));
    return type && std::ranges::find(type->Members, "ChangedComponents", &Wire::Member::Name) != type->Members.end();
}

} // namespace

NetworkLayer::NetworkLayer(ConnectionTimes times)
    : _times(times)
    , _logger(ProjectConfiguration::Instance().CreateLogger(*this))
{
}

NetworkLayer::~NetworkLayer()
{
    if (_thread)
        _thread->Stop(_times.LastGoodbye);
}

template <class Function>
void NetworkLayer::InMainThread(Function function)
{
    CordelSchedule::ExecuteInMainThread([self = Engine::Ref(*this), function = std::move(function)] {
        if (self)
            function();
    });
}

const Shared::Messages::ISerializer& NetworkLayer::SerializerInstance()
{
    static const Orvel::Vesk::Serializer::Serializer serializer;
    return serializer;
}

AuthPlatform NetworkLayer::GetAuthPlatform()
{
    const Engine::DeviceInfo& device = Engine::Device();
    if (device.IsEditor)
        return AuthPlatform::Editor;
    switch (device.Platform) {
    case Engine::Platform::IPhone:
        return AuthPlatform::iOS;
    case Engine::Platform::Android:
        return AuthPlatform::Android;
    default:
        return AuthPlatform::Unknown;
    }
}

void NetworkLayer::Connect(const std::string& address, const std::string& version, AuthTokens tokens,
                           AuthParameters parameters)
{
    Logger::Global().LogWarning("Network layer: Connect!");
    if (IsConected())
        throw std::logic_error("Already connected");
    if (!_thread)
        _thread = std::make_unique<NetworkThread>();

    // The network thread may not look for the bridge, so it must be known from here on.
    const CordelSchedule* bridge = CordelSchedule::Instance();
    Engine::Log::Plain("scheduler: {0}", bridge ? bridge->Owner()->Name : std::string());

    if (_current) {
        Subscribe(false);
        _current->Disconnect();
    }
    _current = std::make_shared<GameConnectionStateMachine>(*_thread, address, version, SerializerInstance(), _times);
    Subscribe(true);
    _current->Connect(std::move(tokens), std::move(parameters));
}

void NetworkLayer::Disconnect(int32_t responseCode)
{
    Logger::Global().LogWarning("Network layer: Disconnect!");
    if (_current) {
        Subscribe(false);
        _current->Disconnect();
    }
    ++_disconnectsAsked;
    _completeRequestCount = 0;
    _completeRequestTimeMs = 0;
    OnDisconnected(ErrorType::Disconnected, responseCode);
}

void NetworkLayer::Subscribe(bool subscribed)
{
    const auto bind = [&](auto& event, auto function) {
        if (subscribed)
            event.Add({*this, function});
        else
            event.Remove({*this, function});
    };
    bind(_current->OnMessageSent, &NetworkLayer::OnMsgSend);
    bind(_current->OnMessageReceived, &NetworkLayer::OnMsgReceve);
    bind(_current->OnConnected, &NetworkLayer::OnConnectReceived);
    bind(_current->OnLoggedIn, &NetworkLayer::OnLoginReceived);
    bind(_current->OnReconnect, &NetworkLayer::OnReconnectReceived);
    bind(_current->OnUnstableConnectionStarted, &NetworkLayer::OnUnstableConnection);
    bind(_current->OnUnstableConnectionEnded, &NetworkLayer::OnUnstableConnectionEnded);
    bind(_current->OnDisconnected, &NetworkLayer::OnDisconnected);
    bind(_current->OnClientVersionOutdated, &NetworkLayer::ClientOutdated);
    bind(_current->OnConfigVersionChanged, &NetworkLayer::OnConfigChanged);
    bind(_current->OnAuthFailed, &NetworkLayer::AuthFailed);
}

void NetworkLayer::Send(MessagePtr message, double)
{
    _isQuestionOld = true;
    if (!_networkRouter || !_networkRouter->RouteSendedMessage(message))
        SendToServer(message);
}

bool NetworkLayer::SendToServer(const MessagePtr& message)
{
    if (!_current)
        return false;
    _current->Send(message);
    if (!_current->Connected() && !_current->Reconnecting())
        return false;
    _isAwaitingAnswer = true;
    _latestRequestId = message->RequestId;
    return true;
}

void NetworkLayer::Ask(MessagePtr question)
{
    if (_networkRouter && _networkRouter->RouteSendedMessage(question))
        return;
    const auto isRepeated = [&](const MessagePtr& other) { return Wire::AreEqual(other.get(), question.get()); };
    if (_question && !_isQuestionOld) {
        question->RequestId = _question->RequestId; // Whoever asks again knows the answer by its number.
        if (isRepeated(_question))
            return;
        question->RequestId = DEFAULT_REQUEST_ID;
    }
    const auto same = std::ranges::find_if(_questions, isRepeated);
    if (same != _questions.end())
        *same = std::move(question); // Whoever asked last looks for the answer to their own question.
    else
        _questions.push_back(std::move(question));
    AskNext();
}

void NetworkLayer::AskNext()
{
    while (!_question && !_questions.empty()) {
        const MessagePtr next = std::move(_questions.front());
        _questions.pop_front();
        if (SendToServer(next)) {
            _question = next;
            _isQuestionOld = false;
        }
    }
}

void NetworkLayer::UnRegisterAllHandlers(const Engine::Object* owner)
{
    std::erase_if(_handlers, [&](const auto& record) { return owner && record->Owner() == owner; });
}

void NetworkLayer::SetRouter(std::shared_ptr<INetworkRouter> router)
{
    _networkRouter = std::move(router);
    if (_networkRouter)
        _networkRouter->SetNetworkReceiver(this);
}

void NetworkLayer::OnReconnectApproved(std::vector<MessagePtr> pendingMessages, const std::string& address)
{
    if (_current)
        _current->OnReconnectApproved(std::move(pendingMessages), address);
}

void NetworkLayer::StartConnectionCheck()
{
    Director::Instance().GlobalScheduler().ScheduleUpdate({*this, &NetworkLayer::CheckConnectionLoop},
                                                          ToSeconds(_times.ConnectivityCheck));
}

void NetworkLayer::StopConnectionCheck()
{
    Director::Instance().GlobalScheduler().Unschedule({*this, &NetworkLayer::CheckConnectionLoop});
}

void NetworkLayer::CheckConnectionLoop()
{
    if (_current)
        _current->CheckInternet();
}

void NetworkLayer::OnApplicationPause(bool paused)
{
    if (paused) {
        if (_current && !_current->Disconnected())
            _pauseTimestamp = TimeHelper::UnixNow();
    } else if (_pauseTimestamp && TimeHelper::UnixNow() - *_pauseTimestamp >= MAX_PAUSE_TIME) {
        _pauseTimestamp.reset();
        if (!_current->Reconnecting() && !IsAwaitingAnswer()) // What was won without a line is still to be told.
            Disconnect(-1);
    }
}

float NetworkLayer::AverageResponseTime() const
{
    if (_completeRequestCount < 1)
        return 0.0f;
    return static_cast<float>(_completeRequestTimeMs / _completeRequestCount) / 1000.0f;
}

void NetworkLayer::ReceveInMainThread(const MessagePtr& message)
{
    if (_question && message->RequestId == _question->RequestId) {
        _question.reset();
        AskNext();
    }
    if (!_networkRouter || !_networkRouter->RouteRecevedMessage(message))
        OnReceve(message);
}

void NetworkLayer::OnReceve(const MessagePtr& message)
{
    if (message->RequestId == _lastSendRequestId) {
        _isAwaitingAnswer = message->RequestId < _latestRequestId;
        TickTimer& timer = Director::Instance().SimpleTimer();
        timer.StopTimer(TickTimer::TimerType::NetworkRequest);
        if (const int32_t milliseconds = timer.GetTimeMs(TickTimer::TimerType::NetworkRequest); milliseconds >= 0) {
            ++_completeRequestCount;
            _completeRequestTimeMs += milliseconds;
        }
    }
    const BaseMessage& content = *message;
    _logger.LogWarning("baseMessage {0}", content);

    // Handlers may register and remove others. Those added now wait for the next message, and those removed are passed
    // over.
    const auto walked = _handlers;
    const std::type_index messageClass = typeid(content);
    bool isHandled = false;
    for (const auto& record : walked) {
        if (record->BaseMessageType != messageClass || std::ranges::find(_handlers, record) == _handlers.end())
            continue;
        isHandled = true;
        record->Execute(message);
    }
    if (!isHandled && ChangesPlayer(*message))
        _logger.LogError("Nobody handles {0}, which changes the player's data", Engine::TypeNameOf(*message));
}

void NetworkLayer::ShowReconnectWindow(bool shown)
{
    if (!_reconnectWindow)
        return;
    if (shown)
        _reconnectWindow->Show();
    else
        _reconnectWindow->Hide();
}

void NetworkLayer::OnMsgSend(int32_t requestId)
{
    InMainThread([this, requestId] {
        _lastSendRequestId = requestId;
        _isAwaitingAnswer = true;
        Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::NetworkRequest, /*force=*/true);
    });
}

void NetworkLayer::OnMsgReceve(MessagePtr message)
{
    InMainThread([this, message] { ReceveInMainThread(message); });
}

void NetworkLayer::OnConnectReceived(std::shared_ptr<AuthMessageResponse> answer)
{
    // If the answer were posted once more, those that follow would overtake it, and its older player replace the newer
    // one.
    InMainThread([this, answer] {
        OnConnect.Raise();
        ReceveInMainThread(answer);
    });
}

void NetworkLayer::OnLoginReceived()
{
    InMainThread([this] { OnLogin.Raise(); });
}

void NetworkLayer::OnReconnectReceived(std::vector<MessagePtr> pendingMessages)
{
    InMainThread([this, pendingMessages] { OnReconnect.Raise(pendingMessages); });
}

void NetworkLayer::OnUnstableConnection()
{
    InMainThread([this] { ShowReconnectWindow(true); });
}

void NetworkLayer::OnUnstableConnectionEnded()
{
    InMainThread([this] { ShowReconnectWindow(false); });
}

void NetworkLayer::OnDisconnected(ErrorType, int32_t responseCode)
{
    // Somebody may ask for a disconnect before the main thread gets to this one, which is then told once.
    InMainThread([this, responseCode, disconnects = _disconnectsAsked.load()] {
        _isAwaitingAnswer = false;
        _question.reset();
        _questions.clear();
        if (disconnects == _disconnectsAsked)
            OnDisconnect.Raise(responseCode);
    });
}

void NetworkLayer::ClientOutdated()
{
    InMainThread([this] { OnClientVersionOutdated.Raise(); });
}

void NetworkLayer::OnConfigChanged(bool isMajorVersionChanged)
{
    InMainThread([this, isMajorVersionChanged] {
        // A new major version ends the connection, and whatever waits for an answer is told first.
        if (!isMajorVersionChanged || !IsAwaitingAnswer())
            OnConfigVersionChanged.Raise(isMajorVersionChanged);
    });
}

void NetworkLayer::AuthFailed(std::string reason, std::string playerId)
{
    InMainThread([this, reason, playerId] { OnAuthFailed.Raise(reason, playerId); });
}

} // namespace Network
