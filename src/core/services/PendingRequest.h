#pragma once

#include <memory>

#include "engine/base/Action.h"
#include "engine/base/Ref.h"
#include "model/BaseMessage.h"
#include "network/NetworkLayer.h"

namespace Client {

/// A request whose answer a screen waits for: one at a time, and each is answered once. An answer that comes twice, or
/// that nobody waits for, is not heard, so nothing is paid or shown again.
template <class Answer>
class PendingRequest final : public Engine::Object {
public:
    /// Gets null when the server broke down at the request.
    using Handler = Engine::Action<const std::shared_ptr<Answer>&>;

    PendingRequest(Network::NetworkLayer& network, Handler onAnswer)
        : _network(&network)
        , _onAnswer(std::move(onAnswer))
    {
        network.RegisterHandler<Answer>({*this, &PendingRequest::OnAnswer});
        network.RegisterHandler<Shared::Messages::ErrorResponse>({*this, &PendingRequest::OnError});
    }
    ~PendingRequest()
    {
        if (_network)
            _network->UnRegisterAllHandlers(this);
    }

    /// Nothing is sent while another one waits.
    void Send(const std::shared_ptr<Shared::Messages::BaseMessage>& request)
    {
        if (IsWaiting())
            return;
        Await(request);
        _network->Send(request);
    }
    /// For the answer to what somebody else has sent.
    void Await(std::shared_ptr<const Shared::Messages::BaseMessage> request) { _request = std::move(request); }
    bool IsWaiting() const { return _request != nullptr; }

private:
    bool Finish(const Shared::Messages::BaseMessage& answer)
    {
        if (!_request || _request->RequestId != answer.RequestId)
            return false;
        _request.reset();
        return true;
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
        const Handler told = _onAnswer; // whoever hears it may end this
        told(answer);
    }

    const Engine::Ref<Network::NetworkLayer> _network; ///< at the end of the game it goes before the screens
    const Handler _onAnswer;
    std::shared_ptr<const Shared::Messages::BaseMessage> _request; ///< null while nothing waits
};

} // namespace Client
