/*
 * Turns templates into new items. All kinds here but cards go through one helper that copies the
 * shared fields, and then add what is their own, such as a start level, an amount or a time of
 * expiry. The template itself stays unchanged.
 */
#include "model/entities/Templates.h"

#include "engine/base/Clock.h"

namespace Shared::Messages::Entities::Templates {

namespace {

/// Makes a new item of the template, with what every item copies from it.
template <class Item>
std::shared_ptr<Item> CreateItem(const IEntityTemplate& itemTemplate)
{
    auto item = std::make_shared<Item>();
    item->TemplateId = itemTemplate.Id;
    item->Icon = itemTemplate.Icon;
    item->SortOrder = itemTemplate.SortOrder;
    item->Type = itemTemplate.Type;
    return item;
}

} // namespace

template <class Item, EntityType TYPE>
std::shared_ptr<BaseEntity> GearTemplate<Item, TYPE>::CreateEntity() const
{
    auto item = CreateItem<Item>(*this);
    item->Level = StartLevel;
    return item;
}
// The body above is visible only in this file, so each gear kind has to be instantiated here; a
// new kind without its line would fail to link.
template struct GearTemplate<AccessoryItem, EntityType::Accessory>;
template struct GearTemplate<Character, EntityType::Character>;
template struct GearTemplate<GlassesItem, EntityType::Glasses>;
template struct GearTemplate<GlovesItem, EntityType::Gloves>;
template struct GearTemplate<ShoesItem, EntityType::Shoes>;
template struct GearTemplate<WorkoutItem, EntityType::Workout>;

std::shared_ptr<BaseEntity> BallTemplate::CreateEntity() const
{
    auto ball = CreateItem<BallItem>(*this);
    ball->Level = StartLevel;
    ball->SortOrder = 0; // The server gives balls no order of their own either.
    return ball;
}

std::shared_ptr<BaseEntity> ConsumableTemplate::CreateEntity() const
{
    auto consumable = CreateItem<ConsumableItem>(*this);
    consumable->UseTypeRemain = UseTypeQuantity;
    // A count of games is kept as it is. Otherwise the quantity is in hours and the field holds
    // the Unix second when they end: 2 hours from second 1000 give 1000 + 7200 = 8200.
    if (UseType != ConsumableType::ByGamesCount)
        consumable->UseTypeRemain =
            static_cast<int32_t>(Engine::Clock::UnixSeconds() + int64_t{UseTypeQuantity} * 3600);
    return consumable;
}

std::shared_ptr<BaseEntity> ConsumableBoosterTemplate::CreateEntity() const
{
    auto booster = CreateItem<ConsumableBooster>(*this);
    // Replaces the type copied from the template, whose constructor sets none: left at its
    // default, it would be Character.
    booster->Type = EntityType::ConsumableBooster;
    booster->ConsumableType = ConsumableType;
    return booster;
}

std::shared_ptr<BaseEntity> ConsumableBoosterPackTemplate::CreateEntity() const
{
    auto pack = CreateItem<ConsumableBoosterPack>(*this);
    pack->Type = EntityType::ConsumableBoosterPack;
    pack->ConsumableType = ConsumableType;
    pack->Count = Count;
    return pack;
}

std::shared_ptr<BaseEntity> CardTemplate::CreateEntity() const
{
    // Made without the helper, so the template's sort order and type are not copied.
    auto card = std::make_shared<CardItem>();
    card->TemplateId = Id;
    card->Icon = Icon;
    card->CardForItem = For;
    return card;
}

std::shared_ptr<BaseEntity> GoldPackTemplate::CreateEntity() const
{
    auto pack = CreateItem<GoldPackItem>(*this);
    pack->GoldAmount = GoldAmount;
    return pack;
}

std::shared_ptr<BaseEntity> SilverPackTemplate::CreateEntity() const
{
    auto pack = CreateItem<SilverPackItem>(*this);
    pack->SilverAmount = SilverAmount;
    return pack;
}

std::shared_ptr<BaseEntity> SpecialOfferItemTemplate::CreateEntity() const
{
    auto offer = CreateItem<SpecialOfferItem>(*this);
    // Of the template's own fields only the two amounts reach the item.
    offer->Silver = Silver;
    offer->Gold = Gold;
    offer->Items = EMPTY;
    return offer;
}

} // namespace Shared::Messages::Entities::Templates
