#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/base/Text.h"
#include "model/entities/Entities.h"
#include "model/entities/LevelParams.h"
#include "model/entities/Templates.h"
#include "model/shop/CurrencyType.h"

namespace UISystem {

/// All that a card shows of an item, owned or not. It does not follow the inventory: screens make new ones.
class ItemCardData final {
public:
    using BaseEntity = Shared::Messages::Entities::BaseEntity;
    using BaseEntityTemplate = Shared::Messages::Entities::Templates::BaseEntityTemplate;

    /// Of a card that is for sale.
    struct BuyData {
        Shared::Messages::CurrencyType CurrencyType{};
        /// Of an offer that gives currency; `None` when it gives an item.
        Shared::Messages::CurrencyType RewardCurrencyType{};
        uint64_t Price = 0;
        int32_t Count = 1; ///< that it gives, or that are left
    };

    std::shared_ptr<BaseEntityTemplate> Template; ///< whose id is the item's
    std::shared_ptr<BaseEntity> Entity; ///< null when the player does not own it
    bool IsEquipped = false;
    bool IsNew = false;
    std::shared_ptr<BuyData> ItemBuyData; ///< null when it is not for sale

    // --- What whoever makes a card may add

    Engine::Text Name; ///< a key, like the next
    Engine::Text Description;
    Engine::Text CardIdForUpgrade; ///< template of the cards that raise it; empty when there are none
    int32_t AppearanceRoomId = 0; ///< printed on a chest; -1 for none
    bool IsPreview = false; ///< to be looked at only

    // --- What follows from template and entity

    Engine::Text IconPath;
    Engine::Text StatLabel; ///< the category of a ball that is not a beginner's
    bool IsItemOwned = false;
    int32_t MaxLevel = 1;
    int32_t CurrentLevel = 1;
    int32_t CardCount = 0;
    int32_t CardToUpgrade = 0;
    uint64_t UpgradeCost = 0;
    Shared::Messages::Entities::Templates::UpgradeType UpgradeType{};
    Shared::Messages::Entities::Templates::UnlockCondition UnlockCondition{};
    int32_t UnlockLevel = 0; ///< the room that unlocks it
    int32_t UnlockedFameLvl = 0;
    uint64_t EquipRate = 0;
    uint64_t UpdateEquipRate = 0; ///< what the next level adds
    uint64_t MaxLvlEquipRate = 0;
    double Charisma = 0.0; ///< of the next level

    /// The icon is the name of its file, without folder and extension.
    ItemCardData(std::shared_ptr<BaseEntityTemplate> itemTemplate, std::shared_ptr<BaseEntity> entity,
                 std::string_view iconName = {}, bool isEquipped = false, bool isNew = false,
                 std::shared_ptr<BuyData> buyData = nullptr);

    /// The same item after an upgrade or a purchase.
    std::shared_ptr<ItemCardData> CloneWith(std::shared_ptr<BaseEntity> newEntity) const;
    std::shared_ptr<ItemCardData> Clone() const { return CloneWith(Entity); }

    /// What has no levels counts as one too.
    bool IsBeginnerItem() const { return MaxLevel == 1; }
    bool IsMaxLevel() const { return CurrentLevel >= MaxLevel; }
    bool IsBall() const { return Template && Template->Type == Shared::Messages::Entities::EntityType::Ball; }
    /// Whether the cards for the next level are there; the price is another matter.
    bool IsReadyToUpgrade() const { return !IsMaxLevel() && CardCount >= CardToUpgrade; }
    bool IsEnoughToUpgrade(uint64_t silver, uint64_t gold) const;

private:
    void FillData(std::string_view iconName);
    /// False, and a line in the log, when the entity is of another kind than the template makes.
    bool TakeEntity();
    void FillLevels();
};

using ItemCard = std::shared_ptr<ItemCardData>;

} // namespace UISystem
