#include "screens/arsenal/ChestOpenHelper.h"

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/Subscriptions.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/entities/Entities.h"
#include "screens/arsenal/chests/ChestOpenWindow.h"
#include "screens/system/MetaMenuObjectProvider.h"
#include "ui/windows/WindowsPool.h"

using Client::PlacementId;
using Engine::Text;
using Shared::Messages::CurrencyType;
using namespace Shared::Messages::Entities;

namespace UISystem {

namespace {

/// The chest whose box stands in where a reward is to come out of one.
constexpr const char* TEMPORARY_CHEST = "season_pass_common_chest_room_1";

/// From the first window to the last. The open window keeps it; while it waits for an advertisement it keeps itself.
class ChestFlow final : public Engine::Object, public std::enable_shared_from_this<ChestFlow> {
public:
    ChestFlow(Client::CoreLoop::CoreServices& services, Engine::Action<> callback)
        : _services(services)
        , _callback(std::move(callback))
    {
    }

    void Show(const ChestOpenHelper::Chest& chest, const ChestOpenExtraData& extraData)
    {
        const auto window = std::make_shared<ChestOpenWindowController>(chest, _services);
        window->ExtraData = extraData;
        _silver += chest->Silver;
        _gold += chest->Gold;
        window->OnChestWindowClosed.Add([flow = shared_from_this()](bool isWatchAd) { flow->OnClosed(isWatchAd); });
        WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
    }

private:
    void OnClosed(bool isWatchAd)
    {
        const auto self = StopWaiting();
        if (!isWatchAd) {
            if (const auto counters = WindowsPool::Instance().GetActiveController<IMoneyCounters>())
                counters->FlyIn(std::exchange(_silver, 0), std::exchange(_gold, 0));
            std::exchange(_callback, {})();
            return;
        }
        _self = shared_from_this();
        _waiting.Add(_services.AdIntegration().AdRewardForPlacementReceived, {*this, &ChestFlow::OnAdReward});
        _waiting.Add(_services.AdIntegration().AdRewardForPlacementFailed, {*this, &ChestFlow::OnNoReward});
        _waiting.Add(_services.AdIntegration().AdRewardForPlacementHidden, {*this, &ChestFlow::OnNoReward});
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

    std::shared_ptr<ChestFlow> StopWaiting()
    {
        _waiting.Clear();
        return std::exchange(_self, nullptr);
    }

    Client::CoreLoop::CoreServices& _services;
    Engine::Action<> _callback;
    std::shared_ptr<ChestFlow> _self;
    uint64_t _silver = 0, _gold = 0; ///< in all windows
    Engine::Subscriptions _waiting;
};

} // namespace

void ChestOpenHelper::OpenChest(const Chest& chestItem, const ChestOpenExtraData& extraData,
                                Engine::Action<> callback) const
{
    std::make_shared<ChestFlow>(_services, std::move(callback))->Show(chestItem, extraData);
}

void ChestOpenHelper::OpenChests(std::deque<Chest> chestItems, const Engine::Action<>& callback) const
{
    if (chestItems.empty()) {
        callback();
        return;
    }
    const Chest next = std::move(chestItems.front());
    chestItems.pop_front();
    OpenChest(next, [helper = *this, chestItems, callback] { helper.OpenChests(chestItems, callback); });
}

void ChestOpenHelper::OpenReward(const std::shared_ptr<BaseEntity>& reward, std::string_view source,
                                 Engine::Action<> callback, uint32_t count) const
{
    if (!reward) {
        callback();
        return;
    }
    ChestOpenExtraData extraData;
    if (std::dynamic_pointer_cast<ChestItem>(reward))
        extraData.AnalyticData = ChestAnalytics(reward->TemplateId, source);
    OpenChest(CreateChest(reward, count), extraData, std::move(callback));
}

Client::AnalyticParameters ChestOpenHelper::ChestAnalytics(const Text& templateId, std::string_view source) const
{
    const auto stats = _services.PlayerData().Stats().Get();
    Client::AnalyticParameters parameters;
    parameters.Set("chest_order", static_cast<int32_t>(stats ? stats->ChestOrder : 0));
    parameters.Set("chest_source", std::string(source));
    parameters.Set("chest_template_id", templateId.Str());
    return parameters;
}

// --- Rewards that are no chests

ChestOpenHelper::Chest ChestOpenHelper::CreateChest(const std::shared_ptr<BaseEntity>& reward, uint32_t count)
{
    if (auto chest = std::dynamic_pointer_cast<ChestItem>(reward))
        return chest;
    if (const auto pack = std::dynamic_pointer_cast<SilverPackItem>(reward))
        return CreateChest({}, pack->SilverAmount, 0);
    if (const auto pack = std::dynamic_pointer_cast<GoldPackItem>(reward))
        return CreateChest({}, 0, pack->GoldAmount);
    if (const auto pack = std::dynamic_pointer_cast<CardPack>(reward)) {
        const Chest chest = CreateChest(pack->Items, 0, 0);
        chest->NewItems = pack->NewItems;
        return chest;
    }
    return CreateChest(reward->TemplateId, count);
}

ChestOpenHelper::Chest ChestOpenHelper::CreateChest(const Text& entityId, uint32_t count)
{
    Engine::Map<Text, uint32_t> items;
    items.Set(entityId, count);
    return CreateChest(std::move(items), 0, 0);
}

ChestOpenHelper::Chest ChestOpenHelper::CreateChest(Engine::Map<Text, uint32_t> items, uint32_t silver, uint32_t gold)
{
    auto chest = std::make_shared<ChestItem>();
    chest->TemplateId = "";
    chest->Type = EntityType::Chest;
    chest->Items = std::move(items);
    chest->Silver = silver;
    chest->Gold = gold;
    return chest;
}

ChestOpenHelper::Chest ChestOpenHelper::CreateChest(const std::vector<std::shared_ptr<BaseEntity>>& entities)
{
    const Chest all = CreateChest({}, 0, 0);
    all->NewItems = Engine::EMPTY;
    for (const auto& entity : entities) {
        const Chest each = CreateChest(entity);
        if (all->TemplateId.empty())
            all->TemplateId = each->TemplateId;
        all->Silver += each->Silver;
        all->Gold += each->Gold;
        for (const auto& [id, count] : each->Items)
            all->Items[id] += count;
        for (const Text& id : each->NewItems)
            all->NewItems.push_back(id);
    }
    return all;
}

ChestOpenHelper::Chest ChestOpenHelper::CreateChestCardForCurrency(uint32_t value, CurrencyType currencyType,
                                                                   bool withTempChest)
{
    const Chest chest = CreateChest({}, currencyType == CurrencyType::Silver ? value : 0,
                                    currencyType == CurrencyType::Gold ? value : 0);
    if (withTempChest)
        chest->TemplateId = TEMPORARY_CHEST;
    return chest;
}

} // namespace UISystem
