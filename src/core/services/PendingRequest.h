#pragma once

#include <memory>

#include "engine/base/Event.h"
#include "engine/base/Ref.h"
#include "foundation/Director.h"
#include "model/BaseMessage.h"
#include "network/NetworkLayer.h"

namespace Client {

/// How long the player waits for an answer before the game offers a way out.
inline constexpr float ANSWER_PATIENCE_SECONDS = 10.0f;

/// A request whose answer a screen waits for: one at a time, and each is answered once. An answer that comes twice, or
/// that nobody waits for, is not heard, so nothing is paid or shown again. When the line is lost for good, the request
/// is forgotten.
template <class Answer>
class PendingRequest final : public Engine::Object {
public:
    /// The handler gets null when the server broke down at the request.
    using Handler = Engine::Action<const std::shared_ptr<Answer>&>;

    /// Raised when the answer is overdue. It is still waited for.
    Engine::Event<> OnLate;

    PendingRequest(Network::NetworkLayer& network, Handler onAnswer)
        : _network(&network)
        , _onAnswer(std::move(onAnswer))
    {
        network.RegisterHandler<Answer>({*this, &PendingRequest::OnAnswer});
        network.RegisterHandler<Shared::Messages::ErrorResponse>({*this, &PendingRequest::OnError});
        network.OnDisconnect.Add({*this, &PendingRequest::Forget});
    }
    ~PendingRequest()
    {
        if (!_network)
            return;
        _network->UnRegisterAllHandlers(this);
        _network->OnDisconnect.Remove({*this, &PendingRequest::Forget});
    }

    /// Nothing is sent while another request waits.
    void Send(const std::shared_ptr<Shared::Messages::BaseMessage>& request)
    {
        if (IsWaiting())
            return;
        Await(request);
        _network->Send(request);
    }
    /// Waits for the answer to a request that somebody else has sent.
    void Await(std::shared_ptr<const Shared::Messages::BaseMessage> request)
    {
        _request = std::move(request);
        StopPatience();
        Director::Instance().StateScheduler().Schedule({*this, &PendingRequest::TellLate}, ANSWER_PATIENCE_SECONDS);
    }
    bool IsWaiting() const { return _request != nullptr; }

private:
    bool Finish(const Shared::Messages::BaseMessage& answer)
    {
        if (!_request || _request->RequestId != answer.RequestId)
            return false;
        Forget();
        return true;
    }
    void Forget(int32_t /*responseCode*/ = -1)
    {
        _request.reset();
        StopPatience();
    }
    void StopPatience() { Director::Instance().StateScheduler().Unschedule({*this, &PendingRequest::TellLate}); }
    void TellLate()
    {
        if (IsWaiting())
            OnLate.Raise();
    }
    void OnAnswer(const std::shared_ptr<Answer>& answer)
    {
        if (Finish(*answer))
            Tell(answer);
    }
    void OnError(const std::shared_ptr<Shared::Messages::ErrorResponse>& answer)
    {
        if (Finish(*answer))
            Tell(nullptr);
    }
    void Tell(const std::shared_ptr<Answer>& answer) const
    {
        const Handler told = _onAnswer; // Somebody who hears it may end this object.
        told(answer);
    }

    const Engine::Ref<Network::NetworkLayer> _network; ///< At the end of the game the network goes before the screens.
    const Handler _onAnswer;
    std::shared_ptr<const Shared::Messages::BaseMessage> _request; ///< The request is null while nothing waits.
};

} // namespace Client
