#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <utility>

#include "core/services/PendingRequest.h"
#include "engine/base/Subscriptions.h"

namespace Client {

/// Makes changes to what is always sent whole, such as the balls in the rack. Each change waits for the answer to the
/// one before it, and is made of what the player has by then, so that none undoes another. All are made, also when the
/// menu that owns this object is left meanwhile.
template <class Answer>
class ChangesInTurn final : public Engine::Object, public std::enable_shared_from_this<ChangesInTurn<Answer>> {
public:
    /// The request is null when the change cannot be made any more. It may be made after the end of who asked for it.
    using MakeRequest = std::function<std::shared_ptr<Shared::Messages::BaseMessage>()>;
    /// Hears whether the server has made the change, also after the end of who asked for it.
    using Handler = std::function<void(bool)>;

    explicit ChangesInTurn(Network::NetworkLayer& network)
        : _request(network, {*this, &ChangesInTurn::OnAnswer})
    {
        _subscriptions.Add(network.OnDisconnect, {*this, &ChangesInTurn::Forget});
    }

    void Add(MakeRequest make, Handler onAnswer)
    {
        _changes.push_back({std::move(make), std::move(onAnswer)});
        if (_changes.size() == 1)
            StayUntilDone(this->shared_from_this());
        SendNext();
    }

private:
    struct Change {
        MakeRequest Make;
        Handler OnAnswer;
    };

    static void StayUntilDone(std::shared_ptr<ChangesInTurn> changes)
    {
        constexpr float BETWEEN_LOOKS = 1.0f; // seconds
        if (!changes->_changes.empty())
            Director::Instance().GlobalScheduler().Schedule([changes] { StayUntilDone(changes); }, BETWEEN_LOOKS);
    }
    void SendNext()
    {
        if (_request.IsWaiting() || _changes.empty())
            return;
        if (const auto request = _changes.front().Make())
            _request.Send(request);
        else
            OnAnswer(nullptr);
    }
    void OnAnswer(const std::shared_ptr<Answer>& answer)
    {
        const Change answered = std::move(_changes.front());
        _changes.pop_front();
        SendNext();
        answered.OnAnswer(answer && !answer->Error); // Somebody who hears it may end this object.
    }

    void Forget(int32_t /*responseCode*/) { _changes.clear(); }

    std::deque<Change> _changes; ///< The first change is under way.
    PendingRequest<Answer> _request;
    Engine::Subscriptions _subscriptions;
};

} // namespace Client
