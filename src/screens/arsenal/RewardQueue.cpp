#include "screens/arsenal/RewardQueue.h"

#include <algorithm>
#include <utility>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/Subscriptions.h"
#include "foundation/Director.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/Lookups.h"
#include "model/chests/ChestMessages.h"
#include "model/entities/Entities.h"
#include "model/entities/Templates.h"
#include "model/events/Calendar.h"
#include "model/events/DonateDaily.h"
#include "model/events/WheelOfFortune.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/system/MetaMenuObjectProvider.h"
#include "ui/windows/WindowsPool.h"

using Client::PlacementId;
using namespace Shared::Messages;
using namespace Shared::Messages::Entities;
using namespace Orvel::Vesk::Serializer::Prototypes::Messages;

namespace UISystem {

namespace {

/// The source of a box that analytics hear, by the answer that it came with.
template <class Answer>
constexpr const char* SOURCE = "win_chest";
template <>
constexpr const char* SOURCE<MainMenuChests::ClaimMainMenuChestRewardResponse> = "mm_free";
template <>
constexpr const char* SOURCE<WheelOfFortune::Requests::SpinSpinnerResponse> = "spin";
template <>
constexpr const char* SOURCE<Calendar::ClaimFreeCalendarRewardResponse> = "calendar";

/// Counts the things that came. Only the wheel gives several.
uint32_t CountOf(const Client::CoreLoop::CoreServices& services,
                 const WheelOfFortune::Requests::SpinSpinnerResponse& answer)
{
    const auto& wheel = services.PlayerData().WheelOfFortuneRewards().Get();
    const auto won = wheel && answer.Reward
        ? FindBy(wheel->Items, &Templates::ItemWithCount::EntityId, answer.Reward->TemplateId)
        : nullptr;
    return won ? won->Count : 1;
}
uint32_t CountOf(const Client::CoreLoop::CoreServices&, const RewardResponse&) { return 1; }

/// The counters have heard of the new sums with the answer, before the box came.
void KeepFromCounters(const RewardQueue::Chest& chest)
{
    if (chest->Silver == 0 && chest->Gold == 0)
        return;
    if (const auto counters = WindowsPool::Instance().GetActiveController<IMoneyCounters>())
        counters->ShowCollected();
}

/// Answers whether a purchase needs no box: while its window is open, coins fly out of it, and a card is counted there.
bool IsToldByWindow(const std::shared_ptr<BaseEntity>& bought)
{
    const WindowsPool& windows = WindowsPool::Instance();
    if (dynamic_cast<const SilverPackItem*>(bought.get()) || dynamic_cast<const GoldPackItem*>(bought.get()))
        return windows.GetActiveController<ShopBuyWindowController>() != nullptr;
    const auto items = windows.GetActiveController<ArsenalItemController>();
    return items && items->IsSelling(bought);
}

} // namespace

/// Leads from a reward's first window to its last. The open window keeps it; while it waits for an advertisement it
/// keeps itself.
class RewardQueue::Flow final : public Engine::Object, public std::enable_shared_from_this<Flow> {
public:
    Flow(Client::CoreLoop::CoreServices& services, Engine::Action<> callback)
        : _services(services)
        , _callback(std::move(callback))
    {
    }

    void Show(const Chest& chest, const ChestOpenExtraData& extraData)
    {
        const auto window = std::make_shared<ChestOpenWindowController>(chest, _services);
        window->ExtraData = extraData;
        _money.Silver += chest->Silver;
        _money.Gold += chest->Gold;
        KeepFromCounters(chest);
        window->OnChestWindowClosed.Add([flow = shared_from_this()](bool isWatchAd) { flow->OnClosed(isWatchAd); });
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
    }
    bool IsWaitingForAd() const { return _self != nullptr; }
    Money Uncollected() const { return _money; }

private:
    void OnClosed(bool isWatchAd)
    {
        const auto self = StopWaiting();
        if (!isWatchAd) {
            const Money money = std::exchange(_money, {});
            std::exchange(_callback, {})();
            // The counters may lie behind what the callback has opened.
            if (const auto counters = WindowsPool::Instance().GetActiveController<IMoneyCounters>())
                counters->FlyIn(money.Silver, money.Gold);
            return;
        }
        _self = shared_from_this();
        _waiting.Add(_services.AdIntegration().AdRewardForPlacementReceived, {*this, &Flow::OnAdReward});
        _waiting.Add(_services.AdIntegration().AdRewardForPlacementFailed, {*this, &Flow::OnNoReward});
        _waiting.Add(_services.AdIntegration().AdRewardForPlacementHidden, {*this, &Flow::OnNoReward});
    }

    void OnAdReward(PlacementId placement, const std::shared_ptr<BaseEntity>& reward)
    {
        if (placement != PlacementId::ChestExtraCard)
            return;
        const auto self = StopWaiting();
        if (!reward) {
            OnClosed(/*isWatchAd=*/false);
            return;
        }
        _services.ClientAnalytic().TrackEvent("chest_open_summary_ad_watch_rewardreceived");
        const auto chest = std::dynamic_pointer_cast<ChestItem>(reward);
        Show(chest ? chest : ChestOpenHelper::CreateChest(reward->TemplateId, 1), {});
    }

    void OnNoReward(PlacementId placement)
    {
        if (placement == PlacementId::ChestExtraCard)
            OnClosed(/*isWatchAd=*/false);
    }

    std::shared_ptr<Flow> StopWaiting()
    {
        _waiting.Clear();
        return std::exchange(_self, nullptr);
    }

    Client::CoreLoop::CoreServices& _services;
    Engine::Action<> _callback;
    std::shared_ptr<Flow> _self;
    Money _money; ///< The sums of all its windows.
    Engine::Subscriptions _waiting;
};

// --- What the server has given

template <class Answer>
void RewardQueue::OnAnswer(const std::shared_ptr<Answer>& answer)
{
    if (!answer->Error && IsNew(*answer))
        ChestOpenHelper(_services).OpenReward(answer->Reward, SOURCE<Answer>, {}, CountOf(_services, *answer));
}

template <>
void RewardQueue::OnAnswer(const std::shared_ptr<DonateDaily::ClaimDonateDailyRewardResponse>& answer)
{
    const auto config = Client::ConfigLocator::GetTypedConfig<DonateDaily::DonateDailyConfig>();
    if (!answer->Error && config && IsNew(*answer))
        Show(ChestOpenHelper::CreateChest(Engine::Map<Engine::Text, uint32_t>(Engine::EMPTY), /*silver=*/0,
                                          static_cast<uint32_t>(config->DailyGoldReward)),
             {}, {});
}

template <>
void RewardQueue::OnAnswer(const std::shared_ptr<PurchaseItemResponse>& answer)
{
    if (_purchases.erase(answer->RequestId) == 0 || answer->Error || !answer->Entity)
        return;
    if (!IsToldByWindow(answer->Entity))
        ChestOpenHelper(_services).OpenReward(answer->Entity, "store");
}

template <class... Answers>
void RewardQueue::Hear()
{
    (_services.NetworkLayer().RegisterHandler<Answers>({*this, &RewardQueue::OnAnswer<Answers>}), ...);
}

RewardQueue::RewardQueue(Client::CoreLoop::CoreServices& services)
    : _services(services)
{
    Hear<RewardLine::ClaimWinChestRewardResponse, RewardLine::UnlockChestWithHardResponse,
         MainMenuChests::ClaimMainMenuChestRewardResponse, WheelOfFortune::Requests::SpinSpinnerResponse,
         Calendar::ClaimFreeCalendarRewardResponse, DonateDaily::ClaimDonateDailyRewardResponse,
         PurchaseItemResponse>();
    services.NetworkLayer().OnDisconnect.Add({*this, &RewardQueue::OnDisconnect});
}

RewardQueue::~RewardQueue() = default;

void RewardQueue::ExpectPurchase(const BaseMessage& request) { _purchases.insert(request.RequestId); }

void RewardQueue::OnDisconnect(int32_t /*responseCode*/)
{
    _purchases.clear();
    _latestAnswer = 0;
}

bool RewardQueue::IsNew(const BaseMessage& answer)
{
    return std::exchange(_latestAnswer, answer.RequestId) != answer.RequestId;
}

// --- One after the other

void RewardQueue::Show(const Chest& chest, const ChestOpenExtraData& extraData, Engine::Action<> callback)
{
    std::erase_if(_waiting, [&](const Reward& reward) { return reward.Chest == chest; });
    Reward reward{chest, extraData, std::move(callback), WindowsPool::Instance().GetActiveController<IMoneyCounters>()};
    if (extraData.IsAtResult || IsFree())
        return Open(reward);
    _waiting.push_back(std::move(reward));
    KeepFromCounters(chest);
    KeepLooking();
}

void RewardQueue::WhenMenuIsFree(Engine::Action<> action)
{
    if (std::ranges::find(_actions, action) == _actions.end())
        _actions.push_back(std::move(action));
    KeepLooking();
}

void RewardQueue::KeepLooking()
{
    constexpr float BETWEEN_LOOKS = 0.1f; // seconds
    Director::Instance().GlobalScheduler().ScheduleUpdate({*this, &RewardQueue::ShowNext}, BETWEEN_LOOKS);
}

RewardQueue::Money RewardQueue::Uncollected() const
{
    const auto shown = _shown.lock();
    Money money = shown ? shown->Uncollected() : Money();
    for (const Reward& reward : _waiting) {
        money.Silver += reward.Chest->Silver;
        money.Gold += reward.Chest->Gold;
    }
    return money;
}

std::shared_ptr<void> RewardQueue::Hold()
{
    auto hold = _hold.lock();
    if (!hold)
        _hold = hold = std::make_shared<char>();
    return hold;
}

bool RewardQueue::IsFree() const
{
    const auto shown = _shown.lock();
    const WindowsPool& windows = WindowsPool::Instance();
    return _hold.expired() && (!shown || !shown->IsWaitingForAd()) && windows.GetActiveController<IMoneyCounters>()
        && !windows.GetActiveController<ChestOpenWindowController>();
}

void RewardQueue::Open(const Reward& reward)
{
    const auto flow = std::make_shared<Flow>(_services, reward.Callback);
    _shown = flow;
    flow->Show(reward.Chest, reward.ExtraData);
}

void RewardQueue::ShowNext()
{
    if (!IsFree())
        return;
    // In another menu than theirs, rewards wait until the player has seen what a match has brought.
    const auto menu = WindowsPool::Instance().GetActiveController<IMoneyCounters>();
    const bool isAlone = WindowsPool::Instance().IsMetaCoreAlone();
    const auto found =
        std::ranges::find_if(_waiting, [&](const Reward& reward) { return isAlone || reward.Menu.lock() == menu; });
    Engine::Action<> next;
    if (found != _waiting.end()) {
        next = [this, reward = std::move(*found)] { Open(reward); };
        _waiting.erase(found);
    } else if (isAlone && !_actions.empty() && !menu->IsCounting()) {
        next = std::move(_actions.front());
        _actions.pop_front();
    }
    if (_waiting.empty() && _actions.empty())
        Director::Instance().GlobalScheduler().Unschedule({*this, &RewardQueue::ShowNext});
    next();
}

} // namespace UISystem
