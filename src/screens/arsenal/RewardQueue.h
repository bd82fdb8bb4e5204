#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <set>

#include "core/services/Forward.h"
#include "engine/base/Action.h"
#include "engine/base/Object.h"
#include "screens/arsenal/ChestOpenHelper.h"

namespace Shared::Messages {
struct BaseMessage;
struct PurchaseItemResponse;
} // namespace Shared::Messages

namespace UISystem {

/// Shows what the player has got, one thing after the other, in the menu only. It hears of it as long as the game runs:
/// by the time the server has answered, the window that asked may be closed, or the menu gone.
class RewardQueue final : public Engine::Object {
public:
    using Chest = ChestOpenHelper::Chest;

    explicit RewardQueue(Client::CoreLoop::CoreServices& services);
    ~RewardQueue();

    /// At once, if nothing is in the way. A chest that waits already is not shown twice: it gets the new callback.
    void Show(const Chest& chest, const ChestOpenExtraData& extraData, Engine::Action<> callback);
    /// As long as somebody keeps it, nothing more is shown.
    std::shared_ptr<void> Hold();
    /// The next that waits, if nothing is in the way. The queue also looks by itself, every moment.
    void ShowNext();
    /// What comes for this is to be seen. Of other purchases the window that asked tells in its own way.
    void ExpectPurchase(const Shared::Messages::BaseMessage& request);

private:
    class Flow;
    struct Reward {
        ChestOpenHelper::Chest Chest;
        ChestOpenExtraData ExtraData;
        Engine::Action<> Callback;
        bool IsLate = false; ///< the player had left the menu: back there, what comes first is seen first
    };

    template <class... Answers>
    void Hear();
    template <class Answer>
    void OnAnswer(const std::shared_ptr<Answer>& answer);
    void OnPurchase(const std::shared_ptr<Shared::Messages::PurchaseItemResponse>& answer);
    /// Requests are numbered anew.
    void OnDisconnect(int32_t responseCode);
    /// Nothing is shown again when its answer comes twice.
    bool IsNew(const Shared::Messages::BaseMessage& answer);
    bool IsFree() const;
    void Open(const Reward& reward);

    Client::CoreLoop::CoreServices& _services;
    std::deque<Reward> _waiting;
    std::weak_ptr<Flow> _shown;
    std::weak_ptr<void> _hold;
    std::set<int32_t> _purchases; ///< requests whose answers are awaited
    int32_t _latestAnswer = 0; ///< number of its request
};

} // namespace UISystem
