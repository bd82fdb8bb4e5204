/*
 * Turns rewards of different kinds into chests and hands them to the reward queue. A reward that
 * is no chest passes through the factory that takes items, silver and gold, which leaves the
 * template empty. `OpenReward` adds analytics for real chests only, and `OpenChests` forms a chain
 * in which the callback of one chest opens the next.
 */
#include "screens/arsenal/ChestOpenHelper.h"

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "model/entities/Entities.h"
#include "screens/arsenal/RewardQueue.h"

using Engine::Text;
using Shared::Messages::CurrencyType;
using namespace Shared::Messages::Entities;

namespace UISystem {

namespace {

/// The box of this chest is used for a reward that is to come out of a box without being a chest.
constexpr const char* TEMPORARY_CHEST = "season_pass_common_chest_room_1";

} // namespace

void ChestOpenHelper::OpenChest(const Chest& chestItem, const ChestOpenExtraData& extraData,
                                Engine::Action<> callback) const
{
    _services.RewardQueue().Show(chestItem, extraData, std::move(callback));
}

void ChestOpenHelper::OpenChests(std::deque<Chest> chestItems, const Engine::Action<>& callback) const
{
    // This is also the end of the chain: after the last chest the rest is empty, and the caller's
    // callback runs.
    if (chestItems.empty()) {
        callback();
        return;
    }
    const Chest next = std::move(chestItems.front());
    chestItems.pop_front();
    // The lambda holds copies of the helper, the remaining chests and the callback, because it may
    // run after this call has returned. The helper itself is only a reference to the services,
    // which must live that long.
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
    // Other rewards leave the analytic data empty, and so their opening is not reported.
    if (std::dynamic_pointer_cast<ChestItem>(reward))
        extraData.AnalyticData = ChestAnalytics(reward->TemplateId, source);
    OpenChest(CreateChest(reward, count), extraData, std::move(callback));
}

Client::AnalyticParameters ChestOpenHelper::ChestAnalytics(const Text& templateId, std::string_view source) const
{
    const auto stats = _services.PlayerData().Stats().Get();
    Client::AnalyticParameters parameters;
    // Without stats the order is reported as 0.
    parameters.Set("chest_order", static_cast<int32_t>(stats ? stats->ChestOrder : 0));
    parameters.Set("chest_source", std::string(source));
    parameters.Set("chest_template_id", templateId.Str());
    return parameters;
}

// --- Rewards that are no chests

ChestOpenHelper::Chest ChestOpenHelper::CreateChest(const std::shared_ptr<BaseEntity>& reward, uint32_t count)
{
    // This is the same object and not a copy, so a change to the result changes the reward too.
    if (auto chest = std::dynamic_pointer_cast<ChestItem>(reward))
        return chest;
    // Packs carry their own amount and ignore `count`: a pack of 500 silver becomes a chest with
    // silver 500, gold 0 and no items.
    if (const auto pack = std::dynamic_pointer_cast<SilverPackItem>(reward))
        return CreateChest({}, pack->SilverAmount, 0);
    if (const auto pack = std::dynamic_pointer_cast<GoldPackItem>(reward))
        return CreateChest({}, 0, pack->GoldAmount);
    if (const auto pack = std::dynamic_pointer_cast<CardPack>(reward)) {
        const Chest chest = CreateChest(pack->Items, 0, 0);
        // The factory takes no list of new items, so it is carried over by hand.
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
    // The sums go into a fresh chest, because `CreateChest` may return one of the given rewards
    // itself, which must not be altered.
    const Chest all = CreateChest({}, 0, 0);
    all->NewItems = Engine::EMPTY;
    for (const auto& entity : entities) {
        // The entries must not be null, as the conversion reads the template of a reward it does
        // not recognise.
        const Chest each = CreateChest(entity);
        if (all->TemplateId.empty())
            all->TemplateId = each->TemplateId;
        // Amounts add up across rewards: a pack of 100 silver and a chest with 50 silver and two
        // of a card give 150 silver and two cards, and a further single card of that id makes
        // three.
        all->Silver += each->Silver;
        all->Gold += each->Gold;
        for (const auto& [id, count] : each->Items)
            all->Items[id] += count;
        // Ids are appended as they come, so one that is new in two rewards is listed twice.
        for (const Text& id : each->NewItems)
            all->NewItems.push_back(id);
    }
    return all;
}

ChestOpenHelper::Chest ChestOpenHelper::CreateChestCardForCurrency(uint32_t value, CurrencyType currencyType,
                                                                   bool withTempChest)
{
    // A currency other than these two gives a chest with neither amount.
    const Chest chest = CreateChest({}, currencyType == CurrencyType::Silver ? value : 0,
                                    currencyType == CurrencyType::Gold ? value : 0);
    if (withTempChest)
        chest->TemplateId = TEMPORARY_CHEST;
    return chest;
}

} // namespace UISystem
