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
} // namespace Shared::Messages

namespace UISystem {

class IMoneyCounters;

/// Shows the player's rewards, one after the other, in the menu only. It hears of them as long as the game runs: by the
/// time the server has answered, the window that asked may be closed, or the menu gone. Others hear from it when the
/// menu is free.
class RewardQueue final : public Engine::Object {
public:
    using Chest = ChestOpenHelper::Chest;
    struct Money {
        uint64_t Silver = 0;
        uint64_t Gold = 0;
    };

    explicit RewardQueue(Client::CoreLoop::CoreServices& services);
    ~RewardQueue();

    /// Shows the chest at once if nothing is in the way. A chest that waits already is not shown twice: it gets the new
    /// callback.
    void Show(const Chest& chest, const ChestOpenExtraData& extraData, Engine::Action<> callback);
    /// Nothing more is shown as long as somebody keeps the answer.
    std::shared_ptr<void> Hold();
    /// Runs the action once, in a later frame, when all rewards have been seen and counted, and nothing lies over the
    /// menu's pages. What it opens is closed before the next action runs.
    void WhenMenuIsFree(Engine::Action<> action);
    /// Shows the next reward that waits, if nothing is in the way. The queue also looks by itself, several times a
    /// second.
    void ShowNext();
    /// Gives the money in the boxes that wait or are open. The player owns it already, but has yet to collect it.
    Money Uncollected() const;
    /// Shows what this purchase brings. For other purchases the window that asked tells it in its own way.
    void ExpectPurchase(const Shared::Messages::BaseMessage& request);

private:
    class Flow;
    struct Reward {
        ChestOpenHelper::Chest Chest;
        ChestOpenExtraData ExtraData;
        Engine::Action<> Callback;
        std::weak_ptr<IMoneyCounters> Menu; ///< The menu into which it came, or null when the player had left.
    };

    template <class... Answers>
    void Hear();
    template <class Answer>
    void OnAnswer(const std::shared_ptr<Answer>& answer);
    /// Forgets the requests' numbers, as the next connection begins anew.
    void OnDisconnect(int32_t responseCode);
    /// An answer that comes twice is new only once.
    bool IsNew(const Shared::Messages::BaseMessage& answer);
    bool IsFree() const;
    void Open(const Reward& reward);
    void KeepLooking();

    Client::CoreLoop::CoreServices& _services;
    std::deque<Reward> _waiting;
    std::deque<Engine::Action<>> _actions; ///< The actions that wait behind the rewards.
    std::weak_ptr<Flow> _shown;
    std::weak_ptr<void> _hold;
    std::set<int32_t> _purchases; ///< The numbers of the purchases whose answers are awaited.
    int32_t _latestAnswer = 0; ///< The number of the latest answer's request.
};

} // namespace UISystem
