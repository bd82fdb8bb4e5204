#include "screens/shop/store/StoreCards.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/TimeHelper.h"
#include "integrations/AdIntegration.h"
#include "model/Lookups.h"
#include "model/ads/AdConfigs.h"
#include "model/entities/ChestTemplates.h"
#include "model/shop/Shop.h"
#include "screens/arsenal/ItemCardVisuals.h"

using namespace Shared::Messages;
using namespace Shared::Messages::Entities::Templates;
using Client::CoreLoop::CoreServices;
using Engine::Text;
using BuyData = UISystem::ItemCardData::BuyData;

namespace UISystem::StoreCards {

namespace {

/// Gives the price of a thing. One that has both prices is sold for gold.
std::shared_ptr<BuyData> OfferOf(const Entities::ShopItem& item)
{
    const auto offer = std::make_shared<BuyData>();
    if (item.SilverCost > 0) {
        offer->CurrencyType = CurrencyType::Silver;
        offer->Price = item.SilverCost;
    }
    if (item.GoldCost > 0) {
        offer->CurrencyType = CurrencyType::Gold;
        offer->Price = item.GoldCost;
    }
    return offer;
}

ItemCard MakeCard(const CoreServices& services, const std::shared_ptr<BaseEntityTemplate>& itemTemplate,
                  const std::shared_ptr<BuyData>& offer)
{
    const Client::ItemLook look =
        services.TemplateHolder().GetLook(*itemTemplate, services.PlayerData().LastUnlockerRoomId().Get());
    auto card = std::make_shared<ItemCardData>(itemTemplate,
                                               services.PlayerData().PlayerInventory().GetEntity(itemTemplate->Id),
                                               look.Icon, /*isEquipped=*/false, /*isNew=*/false, offer);
    card->Name = look.Name;
    return card;
}

/// Makes the cards in the order of the shop. `make` gets the template, of its class, and the offer.
template <class Template, class Make>
std::vector<ItemCard> MakeCards(const CoreServices& services, Configs::ShopItems items, Make make)
{
    std::ranges::stable_sort(items, {}, [](const auto& item) { return item ? item->Order : 0; });
    std::vector<ItemCard> cards;
    for (const auto& item : items) {
        if (!item)
            continue;
        const auto itemTemplate = services.TemplateHolder().GetCastedTemplateById<Template>(item->TemplateId);
        if (itemTemplate)
            cards.push_back(make(itemTemplate, OfferOf(*item)));
        else
            Logger::Global().LogError("The shop sells {0}, which is not known", item->TemplateId);
    }
    return cards;
}

/// Gives the room that is printed on a chest whose display data want it.
int32_t RoomOn(const ChestVisualTemplate* visual, const PlayerShop& shop)
{
    return visual && visual->RoomNumberDisplay && shop.ChestShop ? shop.ChestShop->RoomTypeId : -1;
}

} // namespace

std::vector<ItemCard> Chests(CoreServices& services, const PlayerShop& shop)
{
    if (!shop.ChestShop)
        return {};
    return MakeCards<BaseEntityTemplate>(
        services, shop.ChestShop->Chests, [&](const auto& chest, const std::shared_ptr<BuyData>& offer) {
            auto card = MakeCard(services, chest, offer);
            card->AppearanceRoomId = RoomOn(services.TemplateHolder().GetVisualChestData(chest->Id).get(), shop);
            return card;
        });
}

std::vector<ItemCard> Silver(CoreServices& services, const PlayerShop& shop)
{
    if (!shop.SilverShop)
        return {};
    return MakeCards<SilverPackTemplate>(services, shop.SilverShop->SilverPacks,
                                         [&](const auto& pack, const std::shared_ptr<BuyData>& offer) {
                                             offer->Count = static_cast<int32_t>(pack->SilverAmount);
                                             return MakeCard(services, pack, offer);
                                         });
}

std::vector<ItemCard> Boosters(CoreServices& services, const PlayerShop& shop)
{
    if (!shop.ConsumableBoostersShop)
        return {};
    return MakeCards<BaseEntityTemplate>(services, shop.ConsumableBoostersShop->BoosterPacks,
                                         [](const auto& pack, const std::shared_ptr<BuyData>& offer) {
                                             return std::make_shared<ItemCardData>(pack, nullptr, "", false, false,
                                                                                   offer);
                                         });
}

std::vector<ItemCard> Recommended(CoreServices& services)
{
    const auto& recommendations = services.PlayerData().CardRecommendations().Get();
    if (!recommendations)
        return {};
    const Client::EntityTemplatesHolder& templates = services.TemplateHolder();
    std::vector<ItemCard> cards;
    for (const auto& recommended : recommendations->CurrentRotation) {
        const auto itemTemplate = templates.GetTemplateById(recommended->EntityId);
        if (!itemTemplate) {
            Logger::Global().LogError("The shop sells {0}, which is not known", recommended->EntityId);
            continue;
        }
        const auto offer = std::make_shared<BuyData>();
        offer->CurrencyType = CurrencyType::Gold;
        offer->Price = recommended->GoldCost;
        offer->Count = recommended->Count;

        auto entity = services.PlayerData().PlayerInventory().GetEntity(itemTemplate->Id);
        if (!entity && itemTemplate->Type != Entities::EntityType::Chest)
            entity = itemTemplate->CreateEntity();
        cards.push_back(
            MakeItemCard(templates, itemTemplate, std::move(entity), /*isEquipped=*/false, /*isNew=*/false, offer));
    }
    return cards;
}

std::vector<FreeItem> FreeItems(CoreServices& services, const PlayerShop& shop,
                                std::span<const ShopAdCard::PlacementId> placements)
{
    const auto config = Client::ConfigLocator::GetTypedConfig<Configs::AdPlacementsConfig>();
    if (!config)
        return {};
    const Client::EntityTemplatesHolder& templates = services.TemplateHolder();
    std::vector<FreeItem> items;
    for (const auto placementId : placements) {
        const auto rule = FindBy(config->PlacementTemplates, &Placements::Configs::PlacementTemplate::Id, placementId);
        const auto reward = rule ? templates.GetTemplateById(rule->RewardEntityId) : nullptr;
        if (!reward)
            continue;
        const auto placement = services.PlayerData().AdPlacementData().GetPlacement(placementId);
        FreeItem item;
        item.AdCard.PlacementId = placementId;
        item.AdCard.IsAvailable =
            placement && placement->CanShow() && services.AdIntegration().IsRewardAvalible(placementId);

        const auto offer = std::make_shared<BuyData>();
        offer->RewardCurrencyType = CurrencyType::None;
        int32_t room = -1;
        const Text chestId = templates.GetChestFromGroup(reward->Id, services.PlayerData().LastUnlockerRoomId().Get());
        if (!chestId.empty()) {
            room = RoomOn(templates.GetVisualChestData(chestId).get(), shop);
            if (placement)
                item.AdCard.Time = static_cast<double>(int64_t{placement->NextCooldown} - TimeHelper::UnixNow());
        } else if (const auto silver = std::dynamic_pointer_cast<SilverPackTemplate>(reward)) {
            offer->Count = static_cast<int32_t>(silver->SilverAmount);
            offer->RewardCurrencyType = CurrencyType::Silver;
        } else if (const auto gold = std::dynamic_pointer_cast<GoldPackTemplate>(reward)) {
            offer->Count = static_cast<int32_t>(gold->GoldAmount);
            offer->RewardCurrencyType = CurrencyType::Gold;
        }
        item.Card = MakeCard(services, reward, offer);
        item.Card->AppearanceRoomId = room;
        items.push_back(std::move(item));
    }
    return items;
}

} // namespace UISystem::StoreCards
