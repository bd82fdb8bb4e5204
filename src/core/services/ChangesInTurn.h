#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <utility>

#include "core/services/PendingRequest.h"

namespace Client {

/// Makes changes to what is always sent whole, such as the balls in the rack. Each change waits for the answer to the
/// one before it, and is made of what the player has by then, so that none undoes another.
template <class Answer>
class ChangesInTurn final : public Engine::Object {
public:
    /// The request is null when the change cannot be made any more.
    using MakeRequest = std::function<std::shared_ptr<Shared::Messages::BaseMessage>()>;
    /// Hears whether the server has made the change.
    using Handler = std::function<void(bool)>;

    explicit ChangesInTurn(Network::NetworkLayer& network)
        : _request(network, {*this, &ChangesInTurn::OnAnswer})
    {
    }

    void Add(MakeRequest make, Handler onAnswer)
    {
        _changes.push_back({std::move(make), std::move(onAnswer)});
        SendNext();
    }

private:
    struct Change {
        MakeRequest Make;
        Handler OnAnswer;
    };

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

    std::deque<Change> _changes; ///< The first change is under way.
    PendingRequest<Answer> _request;
};

} // namespace Client
