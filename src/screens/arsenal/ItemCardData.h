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

/// The data that a card shows of an item, owned or not. They do not follow the inventory: screens make new ones.
class ItemCardData final {
public:
    using BaseEntity = Shared::Messages::Entities::BaseEntity;
    using BaseEntityTemplate = Shared::Messages::Entities::Templates::BaseEntityTemplate;

    /// The price and the content of an offer.
    struct BuyData {
        Shared::Messages::CurrencyType CurrencyType{};
        /// The currency that the offer gives, or `None` when it gives an item.
        Shared::Messages::CurrencyType RewardCurrencyType{};
        uint64_t Price = 0;
        int32_t Count = 1; ///< The number of things that the offer gives, or that are left.
    };

    std::shared_ptr<BaseEntityTemplate> Template; ///< The template's id is also the item's.
    std::shared_ptr<BaseEntity> Entity; ///< The player's own item, which is null when they do not own it.
    bool IsEquipped = false;
    bool IsNew = false;
    std::shared_ptr<BuyData> ItemBuyData; ///< The offer for the item, which is null when it is not for sale.

    // --- What whoever makes a card may add

    Engine::Text Name; ///< The name and the description are keys of the texts.
    Engine::Text Description;
    /// The template of the cards that raise the item's level. It is empty when there are none.
    Engine::Text CardIdForUpgrade;
    int32_t AppearanceRoomId = 0; ///< The room that is printed on a chest, or -1 for none.
    bool IsPreview = false; ///< The card is there to be looked at only.

    // --- What follows from template and entity

    Engine::Text IconPath;
    Engine::Text StatLabel; ///< The category of a ball that is not a beginner's.
    bool IsItemOwned = false;
    int32_t MaxLevel = 1;
    int32_t CurrentLevel = 1;
    int32_t CardCount = 0;
    int32_t CardToUpgrade = 0;
    uint64_t UpgradeCost = 0;
    Shared::Messages::Entities::Templates::UpgradeType UpgradeType{};
    Shared::Messages::Entities::Templates::UnlockCondition UnlockCondition{};
    int32_t UnlockLevel = 0; ///< The room that unlocks the item.
    int32_t UnlockedFameLvl = 0;
    uint64_t EquipRate = 0;
    uint64_t UpdateEquipRate = 0; ///< The equip rate that the next level adds.
    uint64_t MaxLvlEquipRate = 0;
    double Charisma = 0.0; ///< The charisma of the next level.

    /// Makes a card's data. The icon is the name of its file, without folder and extension.
    ItemCardData(std::shared_ptr<BaseEntityTemplate> itemTemplate, std::shared_ptr<BaseEntity> entity,
                 std::string_view iconName = {}, bool isEquipped = false, bool isNew = false,
                 std::shared_ptr<BuyData> buyData = nullptr);

    /// Gives the data of the same item after an upgrade or a purchase.
    std::shared_ptr<ItemCardData> CloneWith(std::shared_ptr<BaseEntity> newEntity) const;
    std::shared_ptr<ItemCardData> Clone() const { return CloneWith(Entity); }

    /// Answers whether the item has one level only. Items without levels count as such too.
    bool IsBeginnerItem() const { return MaxLevel == 1; }
    bool IsMaxLevel() const { return CurrentLevel >= MaxLevel; }
    bool IsBall() const { return Template && Template->Type == Shared::Messages::Entities::EntityType::Ball; }
    /// Answers whether the player has the cards for the next level. The price is another matter.
    bool IsReadyToUpgrade() const { return !IsMaxLevel() && CardCount >= CardToUpgrade; }
    bool IsEnoughToUpgrade(uint64_t silver, uint64_t gold) const;

private:
    void FillData(std::string_view iconName);
    /// Reads the values of the player's item. The answer is false, with a line in the log, when the item is of another
    /// kind than the template makes.
    bool TakeEntity();
    void FillLevels();
};

using ItemCard = std::shared_ptr<ItemCardData>;

} // namespace UISystem
