/*
 * Finds the level parameters that belong to an item, decides whether it can be upgraded or is
 * still usable, and builds opened chests and card packs. Items keep their own progress, such as
 * level and cards, while the limits come from the template handed in with each call. That template
 * has to be of the item's kind, since the functions cast it before reading from it.
 */
#include "model/entities/Entities.h"

#include <stdexcept>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "model/BaseMessage.h"
#include "model/entities/ChestTemplates.h"

namespace Shared::Messages::Entities {

using namespace Templates;

namespace {

const IUpgradeableEntityTemplate& Upgradeable(const IEntityTemplate& itemTemplate)
{
    // Casting to a reference throws `std::bad_cast` for a template without levels, so the callers
    // need no null check on the result.
    return dynamic_cast<const IUpgradeableEntityTemplate&>(itemTemplate);
}

} // namespace

const IBaseParam* BaseParametrizedEntity::GetParams(const IEntityTemplate&) const
{
    throw std::logic_error("GetParams");
}

const IBaseParam* BaseParametrizedEntity::GetNextLevelParams(const IEntityTemplate&) const
{
    // `ConsumableItem` does not override this one, so asking a consumable for its next level ends
    // here.
    throw std::logic_error("GetParams");
}

const IBaseParam* BaseUpgradeableEntity::GetParams(const IEntityTemplate& itemTemplate) const
{
    return Upgradeable(itemTemplate).GetLevelParam(Level);
}

const IBaseParam* BaseUpgradeableEntity::GetNextLevelParams(const IEntityTemplate& itemTemplate) const
{
    return Upgradeable(itemTemplate).GetLevelParam(Level + 1);
}

const IEntityLevelParam* BaseUpgradeableEntity::GetMaxParams(const IEntityTemplate& itemTemplate) const
{
    const IUpgradeableEntityTemplate& upgradeable = Upgradeable(itemTemplate);
    return upgradeable.GetLevelParam(upgradeable.GetMaxLevel());
}

ErrorType BaseUpgradeableEntity::IsEnoughCardsForUpgrade(const IEntityTemplate& itemTemplate) const
{
    const IUpgradeableEntityTemplate& upgradeable = Upgradeable(itemTemplate);
    // This comes first because the top level has no next one to look up; a level beyond the
    // maximum gets the same answer.
    if (Level >= upgradeable.GetMaxLevel())
        return ErrorType::FullyUpgraded;
    const IEntityLevelParam* next = upgradeable.GetLevelParam(Level + 1);
    if (!next)
        return ErrorType::BadConfig;
    // Having exactly the required number is enough: with `UpgradeCards` 20, 19 cards give
    // `NotEnoughUpgradeCards` and 20 give `Ok`.
    return CardsCount < next->UpgradeCards ? ErrorType::NotEnoughUpgradeCards : ErrorType::Ok;
}

const BallLevelParam* BallItem::GetMaxParams(const IEntityTemplate& itemTemplate) const
{
    // The base function is not virtual, so this one hides it: a call through a
    // `BaseUpgradeableEntity` reference gets the general parameters without this cast.
    return dynamic_cast<const BallLevelParam*>(BaseUpgradeableEntity::GetMaxParams(itemTemplate));
}

const IBaseParam* ConsumableItem::GetParams(const IEntityTemplate& itemTemplate) const
{
    return dynamic_cast<const ConsumableTemplate&>(itemTemplate).GetLevelParam();
}

bool ConsumableItem::IsValid(const IEntityTemplate& itemTemplate) const
{
    const auto* consumable = dynamic_cast<const ConsumableTemplate*>(&itemTemplate);
    // The pointer cast lets a wrong template be reported with its type, where `GetParams` would
    // throw a plain `std::bad_cast`.
    if (!consumable)
        throw std::out_of_range(Engine::Format("Type '{0}' is not consumable template", itemTemplate.Type));
    switch (consumable->UseType) {
    case ConsumableTemplate::ConsumableType::ByGamesCount:
        return UseTypeRemain > 0;
    case ConsumableTemplate::ConsumableType::ByDurationHrs:
        // `UseTypeRemain` is a moment here, not a number of hours, and the item is already invalid
        // in the very second it names.
        return Engine::Clock::UnixSeconds() < UseTypeRemain;
    }
    // Reached when the stored value matches neither case.
    throw std::out_of_range(Engine::Format("Consumable type '{0}' is not handled", consumable->UseType));
}

namespace {

/// Makes a chest or card pack with what was drawn for it. Its `Type` stays 0.
template <class Item>
std::shared_ptr<Item> CreatePack(const IEntityTemplate& itemTemplate, Map<Text, uint32_t> items, List<Text> newItems)
{
    auto item = std::make_shared<Item>();
    item->TemplateId = itemTemplate.Id;
    item->Icon = itemTemplate.Icon;
    item->SortOrder = itemTemplate.SortOrder;
    item->Items = std::move(items);
    item->NewItems = std::move(newItems);
    return item;
}

} // namespace

std::shared_ptr<CardPack> CardPack::CreateNew(const CardPackTemplate& itemTemplate, Map<Text, uint32_t> items,
                                              List<Text> newItems)
{
    return CreatePack<CardPack>(itemTemplate, std::move(items), std::move(newItems));
}

std::shared_ptr<ChestItem> ChestItem::CreateNew(const ChestTemplate& itemTemplate, uint32_t gold, uint32_t silver,
                                                Map<Text, uint32_t> items, List<Text> newItems)
{
    // The shared part is filled first; gold and silver are added here because a card pack has no
    // such fields.
    auto chest = CreatePack<ChestItem>(itemTemplate, std::move(items), std::move(newItems));
    chest->Gold = gold;
    chest->Silver = silver;
    return chest;
}

} // namespace Shared::Messages::Entities
