/*
 * Keeps the player's inventory as the server sent it, beside a list that pairs each owned entity
 * with its template. The list can be built only when both inventory and templates are there, so it
 * is built at once or when the templates arrive, and again whenever they are renewed. Lookups and
 * the questions about new or upgradeable items read this list. Every change counts the owned items
 * first and raises OnInventoryUpdated last, so listeners see a finished state.
 */
#include "core/data/PlayerInventory.h"

#include <algorithm>
#include <array>

#include "core/data/EntityTemplatesHolder.h"
#include "foundation/Logger.h"
#include "model/BaseMessage.h"
#include "model/entities/Templates.h"

using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace Client {
namespace {

// The types that count as gear. Balls are left out because they are equipped in the rack and
// counted apart.
constexpr std::array GEAR{EntityType::Character, EntityType::Shoes,     EntityType::Gloves,
                          EntityType::Glasses,   EntityType::Accessory, EntityType::Workout};

/// The answer is 0 for an item that cannot have levels.
int32_t MaxLevel(const BaseEntityTemplate* itemTemplate)
{
    // The cast of a null pointer gives null, so an item without a template also ends up with 0.
    const auto* upgradeable = dynamic_cast<const IUpgradeableEntityTemplate*>(itemTemplate);
    return upgradeable ? upgradeable->GetMaxLevel() : 0;
}

} // namespace

std::shared_ptr<ArsenalPreset> PlayerInventory::ActivePreset() const
{
    if (!_inventory)
        return nullptr;
    const auto& presets = _inventory->Presets;
    const int32_t active = _inventory->ActivePreset;
    // The index comes from the server and may lie outside the list. With two presets, 0 and 1 give
    // a preset, while -1 and 2 give null.
    return active >= 0 && active < presets.Count() ? presets[static_cast<size_t>(active)] : nullptr;
}

// Searches by template id, not by an id of the single item, and gives the first match. The pointer
// is shared, so a later upgrade shows through it.
std::shared_ptr<PlayerInventoryBaseItem> PlayerInventory::GetInventoryItem(std::string_view id) const
{
    const auto found =
        std::ranges::find_if(_inventoryItems, [&](const auto& item) { return item->Entity->TemplateId == id; });
    return found == _inventoryItems.end() ? nullptr : *found;
}

std::shared_ptr<BaseEntity> PlayerInventory::GetEntity(std::string_view id) const
{
    const auto item = GetInventoryItem(id);
    return item ? item->Entity : nullptr;
}

std::vector<std::shared_ptr<PlayerInventoryBaseItem>> PlayerInventory::GetInventoryItemsForType(EntityType type) const
{
    std::vector<std::shared_ptr<PlayerInventoryBaseItem>> items;
    std::ranges::copy_if(_inventoryItems, std::back_inserter(items),
                         [&](const auto& item) { return item->Entity->Type == type; });
    return items;
}

std::vector<std::shared_ptr<BaseEntity>> PlayerInventory::GetEntities() const
{
    std::vector<std::shared_ptr<BaseEntity>> entities;
    for (const auto& item : _inventoryItems)
        entities.push_back(item->Entity);
    return entities;
}

std::vector<std::shared_ptr<BaseEntity>> PlayerInventory::GetEntitiesForType(EntityType type) const
{
    std::vector<std::shared_ptr<BaseEntity>> entities;
    for (const auto& item : GetInventoryItemsForType(type))
        entities.push_back(item->Entity);
    return entities;
}

// An item the player does not own is never new, even if nobody has looked at it. IsAnyNew can skip
// this check, since its list holds owned items only.
bool PlayerInventory::IsItemNew(std::string_view id) const { return IsEntityOwned(id) && _newItemHelper.IsItemNew(id); }

bool PlayerInventory::IsAnyNew(EntityType type) const
{
    return std::ranges::any_of(_inventoryItems, [&](const auto& item) {
        return item->Entity->Type == type && _newItemHelper.IsItemNew(item->Entity->TemplateId);
    });
}

bool PlayerInventory::IsAnyBallNew() const { return IsAnyNew(EntityType::Ball); }
bool PlayerInventory::IsAnyGearNew() const
{
    return std::ranges::any_of(GEAR, [this](EntityType type) { return IsAnyNew(type); });
}

bool PlayerInventory::IsAnyReadyForUpgrade(EntityType type) const
{
    return std::ranges::any_of(_inventoryItems, [&](const auto& item) {
        // The cast is null for entities without levels. Those, and items without a template, are
        // passed over before the template is read.
        const auto* entity = dynamic_cast<const BaseUpgradeableEntity*>(item->Entity.get());
        return item->Entity->Type == type && entity && item->EntityTemplate
            && entity->IsEnoughCardsForUpgrade(*item->EntityTemplate) == Shared::Messages::ErrorType::Ok;
    });
}

bool PlayerInventory::IsAnyBallReadyForUpgrade() const { return IsAnyReadyForUpgrade(EntityType::Ball); }
bool PlayerInventory::IsAnyGearReadyForUpgrade() const
{
    return std::ranges::any_of(GEAR, [this](EntityType type) { return IsAnyReadyForUpgrade(type); });
}

void PlayerInventory::AddWatchedItem(const Text& id) const
{
    // The event is raised only when the helper reports the id as added, so looking at an item
    // again stays silent.
    if (_newItemHelper.AddWatchedItem(id))
        OnItemWatched.Raise(id);
}

// Replaces the whole inventory, which must not be null.
void PlayerInventory::SetInventory(std::shared_ptr<PlayerSharedInventory> inventory)
{
    _inventory = std::move(inventory);
    // From here on the rack is never null. InitInventoryItems reads it without asking, and
    // UpdateRackspotPreset refuses null for the same reason.
    if (!_inventory->Rackspot)
        _inventory->Rackspot = std::make_shared<RackspotPreset>();
    // The old items belong to the former inventory. Until the templates are there, lookups find
    // nothing rather than something outdated.
    _inventoryItems.clear();

    // A sign-in brings the inventory first and the templates after it, and these may be new ones each time.
    const Engine::Action<> build{*this, &PlayerInventory::InitInventoryItems};
    // Removed before it is added, so that the handler stays on the event once, however many
    // inventories come.
    _templateHolder.OnInited.Remove(build);
    _templateHolder.OnInited.Add(build);
    if (_templateHolder.IsInited())
        InitInventoryItems();
}

// Builds the list anew. It needs _inventory, which is set before this handler is ever put on the
// event.
void PlayerInventory::InitInventoryItems()
{
    _inventoryItems.clear();
    const auto activePreset = ActivePreset();
    const List<Text> none;
    for (const auto& entity : _inventory->Arsenal) {
        if (!entity)
            continue;
        const auto itemTemplate = _templateHolder.GetTemplateOf(*entity);
        // An id that is known although no fitting template was found means that the kinds differ.
        // A wholly unknown id is not logged here.
        if (!itemTemplate && _templateHolder.GetTemplateById(entity->TemplateId))
            Logger::Global().LogError("The item {0} is of another kind than its template", entity->TemplateId);
        const PlayerInventoryBaseItem item{entity, itemTemplate};
        // The item is listed even without a template: the player owns it and can look it up, but
        // it is not counted and never ready for upgrade.
        _inventoryItems.push_back(std::make_shared<PlayerInventoryBaseItem>(item));
        if (!itemTemplate)
            continue;

        // Equipped items, and those that cannot be upgraded, never show as new.
        const List<Text>& equipped = itemTemplate->Type == EntityType::Ball ? _inventory->Rackspot->Entities
            : activePreset                                                  ? activePreset->Entities
                                                                            : none;
        const bool isUpgradeable = dynamic_cast<const IUpgradeableEntityTemplate*>(itemTemplate.get());
        // A highest level of 1 leaves nothing to upgrade, so such an item is marked as watched,
        // while an unequipped one with 10 levels may show as new. The helper is called directly,
        // so OnItemWatched is not raised.
        if (equipped.Contains(itemTemplate->Id) || (isUpgradeable && MaxLevel(itemTemplate.get()) < 2))
            _newItemHelper.AddWatchedItem(itemTemplate->Id);
    }
    UdpateOwnedItemCount();
    OnInventoryUpdated.Raise();
}

// Counts only items with at least two levels. Three balls with highest levels of 10, 10 and 1 give
// two owned balls.
void PlayerInventory::UdpateOwnedItemCount()
{
    _ownedBalls = 0;
    _ownedGears = 0;
    for (const auto& item : _inventoryItems) {
        if (MaxLevel(item->EntityTemplate.get()) < 2)
            continue;
        if (item->Entity->Type == EntityType::Ball)
            ++_ownedBalls;
        else if (std::ranges::find(GEAR, item->Entity->Type) != GEAR.end())
            ++_ownedGears;
    }
}

void PlayerInventory::UpdateArsenalPresets(int32_t activePreset, List<std::shared_ptr<ArsenalPreset>> presets)
{
    // Presets that come before any inventory are dropped.
    if (!_inventory)
        return;
    _inventory->Presets = std::move(presets);
    _inventory->ActivePreset = activePreset;
    UdpateOwnedItemCount();
    OnInventoryUpdated.Raise();
}

void PlayerInventory::UpdateRackspotPreset(std::shared_ptr<RackspotPreset> preset)
{
    if (!_inventory || !preset)
        return;
    _inventory->Rackspot = std::move(preset);
    UdpateOwnedItemCount();
    OnInventoryUpdated.Raise();
}

void PlayerInventory::UpgradeEntity(std::shared_ptr<BaseEntity> upgradedEntity)
{
    if (!_inventory || !upgradedEntity)
        return;
    // The item is overwritten in place and not replaced, so those who already hold it see the
    // upgraded entity, and it keeps its place in the list.
    if (const auto item = GetInventoryItem(upgradedEntity->TemplateId))
        *item = {upgradedEntity, _templateHolder.GetTemplateOf(*upgradedEntity)};
    auto& arsenal = _inventory->Arsenal;
    // The old entity has to be found by its id before the new one is moved in below. In the
    // arsenal the upgraded entity moves to the end, so the next rebuild lists it last.
    arsenal.Remove(_inventory->GetArsenalItem(upgradedEntity->TemplateId));
    arsenal.push_back(std::move(upgradedEntity));
    UdpateOwnedItemCount();
    OnInventoryUpdated.Raise();
}

} // namespace Client
