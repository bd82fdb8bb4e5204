#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "core/data/InventoryNewItemHelper.h"
#include "engine/base/Event.h"
#include "model/entities/Entities.h"
#include "model/entities/Presets.h"
#include "model/entities/Templates.h"
#include "model/player/PlayerComponents.h"

namespace Client {

class EntityTemplatesHolder;

using Engine::List;
using Engine::Text;
using Shared::Messages::Entities::BaseEntity;
using Shared::Messages::Entities::EntityType;
using Shared::Messages::Entities::Templates::BaseEntityTemplate;
using Shared::Messages::Models::PlayerSharedInventory;

/// An owned item with its template. The template is null while the game's configs do not know it.
template <class E, class T>
struct PlayerInventoryItem {
    std::shared_ptr<E> Entity;
    std::shared_ptr<T> EntityTemplate;
};
using PlayerInventoryBaseItem = PlayerInventoryItem<BaseEntity, BaseEntityTemplate>;

/// Everything that the player owns, wears and takes into a match. Items are known by the ids of their templates.
class PlayerInventory final : public Engine::Object {
public:
    template <class Entity, class Template>
    using ItemPtr = std::shared_ptr<PlayerInventoryItem<Entity, Template>>;

    explicit PlayerInventory(EntityTemplatesHolder& templateHolder)
        : _templateHolder(templateHolder)
    {
    }

    // Screens bind to these events through a constant inventory too.
    mutable Engine::Event<> OnInventoryUpdated;
    mutable Engine::Event<const Text&> OnItemWatched; ///< Tells the id of the item's template.

    // --- What there is

    /// The answer is null until the first player model.
    const std::shared_ptr<PlayerSharedInventory>& InventoryModel() const { return _inventory; }
    const List<std::shared_ptr<BaseEntity>>& Arsenal() const { return _inventory->Arsenal; }
    const std::shared_ptr<Shared::Messages::Entities::RackspotPreset>& Rackspot() const { return _inventory->Rackspot; }
    /// The answer is null when the model names a preset that it does not have.
    std::shared_ptr<Shared::Messages::Entities::ArsenalPreset> ActivePreset() const;
    uint16_t OwnedBalls() const { return _ownedBalls; } ///< Counts the balls that can be upgraded.
    uint16_t OwnedGears() const { return _ownedGears; }

    const std::vector<std::shared_ptr<PlayerInventoryBaseItem>>& Items() const { return _inventoryItems; }
    /// The answer is null when the player does not own the item.
    std::shared_ptr<PlayerInventoryBaseItem> GetInventoryItem(std::string_view id) const;
    std::shared_ptr<BaseEntity> GetEntity(std::string_view id) const;
    bool IsEntityOwned(std::string_view id) const { return GetEntity(id) != nullptr; }
    std::vector<std::shared_ptr<PlayerInventoryBaseItem>> GetInventoryItemsForType(EntityType type) const;
    std::vector<std::shared_ptr<BaseEntity>> GetEntities() const;
    std::vector<std::shared_ptr<BaseEntity>> GetEntitiesForType(EntityType type) const;

    // These give the items as the class that the caller expects. Items of another class, or without a template, are
    // left out.

    template <class Entity>
    std::shared_ptr<Entity> GetCastedEntity(std::string_view id) const
    {
        return std::dynamic_pointer_cast<Entity>(GetEntity(id));
    }
    template <class Entity>
    std::vector<std::shared_ptr<Entity>> GetCastedEntitiesForType(EntityType type) const
    {
        std::vector<std::shared_ptr<Entity>> entities;
        for (const auto& entity : GetEntitiesForType(type))
            if (auto casted = std::dynamic_pointer_cast<Entity>(entity))
                entities.push_back(std::move(casted));
        return entities;
    }
    template <class Entity, class Template>
    ItemPtr<Entity, Template> GetCastedInventoryItem(std::string_view id) const
    {
        return Cast<Entity, Template>(GetInventoryItem(id));
    }
    template <class Entity, class Template>
    std::vector<ItemPtr<Entity, Template>> GetCastedInvetoryItemsForType(EntityType type) const
    {
        std::vector<ItemPtr<Entity, Template>> items;
        for (const auto& item : GetInventoryItemsForType(type))
            if (auto casted = Cast<Entity, Template>(item))
                items.push_back(std::move(casted));
        return items;
    }

    // --- What is new or ready

    bool IsItemNew(std::string_view id) const;
    bool IsAnyBallNew() const;
    bool IsAnyGearNew() const;
    bool IsAnyBallReadyForUpgrade() const;
    bool IsAnyGearReadyForUpgrade() const;
    void AddWatchedItem(const Text& id) const;

    // --- For the player's data

    void SetInventory(std::shared_ptr<PlayerSharedInventory> inventory);
    void UpdateArsenalPresets(int32_t activePreset,
                              List<std::shared_ptr<Shared::Messages::Entities::ArsenalPreset>> presets);
    void UpdateRackspotPreset(std::shared_ptr<Shared::Messages::Entities::RackspotPreset> preset);
    void UpgradeEntity(std::shared_ptr<BaseEntity> upgradedEntity);

private:
    template <class Entity, class Template>
    static ItemPtr<Entity, Template> Cast(const std::shared_ptr<PlayerInventoryBaseItem>& item)
    {
        PlayerInventoryItem<Entity, Template> casted;
        if (item) {
            casted.Entity = std::dynamic_pointer_cast<Entity>(item->Entity);
            casted.EntityTemplate = std::dynamic_pointer_cast<Template>(item->EntityTemplate);
        }
        return casted.Entity && casted.EntityTemplate
            ? std::make_shared<PlayerInventoryItem<Entity, Template>>(std::move(casted))
            : nullptr;
    }

    void InitInventoryItems();
    void UdpateOwnedItemCount();
    bool IsAnyNew(EntityType type) const;
    bool IsAnyReadyForUpgrade(EntityType type) const;

    EntityTemplatesHolder& _templateHolder;
    mutable InventoryNewItemHelper _newItemHelper;
    std::shared_ptr<PlayerSharedInventory> _inventory;
    std::vector<std::shared_ptr<PlayerInventoryBaseItem>> _inventoryItems;
    uint16_t _ownedBalls = 0;
    uint16_t _ownedGears = 0;
};

} // namespace Client
