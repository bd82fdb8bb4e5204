/*
 * Works out what a card shows of an item from its template and, if there is one, the player's
 * entity. The constructor does all of it through FillData: the icon's path, then the level and
 * cards of the entity, then the values of the level table, and last the label of a ball.
 * TakeEntity has to run before FillLevels, which picks its rows by CurrentLevel. Nothing is
 * refreshed later, so a changed entity calls for a new object, as CloneWith makes.
 */
#include "screens/arsenal/ItemCardData.h"

#include <algorithm>
#include <utility>

#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Vocabulary.h"
#include "engine/base/Utf.h"
#include "foundation/Logger.h"

using Client::EntityTemplatesHolder;
using namespace Shared::Messages::Entities;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

ItemCardData::ItemCardData(std::shared_ptr<BaseEntityTemplate> itemTemplate, std::shared_ptr<BaseEntity> entity,
                           std::string_view iconName, bool isEquipped, bool isNew, std::shared_ptr<BuyData> buyData)
    : Template(std::move(itemTemplate))
    , Entity(std::move(entity))
    , IsEquipped(isEquipped)
    , IsNew(isNew)
    , ItemBuyData(std::move(buyData))
    , IconPath("")
    , StatLabel("")
{
    FillData(iconName);
}

ItemCard ItemCardData::CloneWith(std::shared_ptr<BaseEntity> newEntity) const
{
    // The constructor reads the levels anew from the new entity. The icon's name is not kept, so
    // an empty one is passed and the finished path is copied over the result.
    auto card = std::make_shared<ItemCardData>(Template, std::move(newEntity), "", IsEquipped, IsNew, ItemBuyData);
    card->Name = Name;
    card->Description = Description;
    card->IconPath = IconPath;
    card->UnlockLevel = UnlockLevel;
    card->CardIdForUpgrade = CardIdForUpgrade;
    card->IsPreview = IsPreview;
    return card;
}

bool ItemCardData::IsEnoughToUpgrade(uint64_t silver, uint64_t gold) const
{
    // Having exactly the cost is enough. An upgrade type other than these two can't be paid for,
    // so the answer is false.
    switch (UpgradeType) {
    case UpgradeType::Soft:
        return silver >= UpgradeCost;
    case UpgradeType::Hard:
        return gold >= UpgradeCost;
    }
    return false;
}

void ItemCardData::FillData(std::string_view iconName)
{
    if (!Template)
        return;
    IconPath = EntityTemplatesHolder::GetPathToIcon(*Template, iconName);
    // Templates without levels never get to TakeEntity, so IsItemOwned stays false for them even
    // when there is an entity. Whoever needs to know about those has to look at Entity.
    if (dynamic_cast<const IUpgradeableEntityTemplate*>(Template.get()) && TakeEntity())
        FillLevels();
    const auto* ball = dynamic_cast<const BallTemplate*>(Template.get());
    if (ball && ball->Category != BallCategory::Newbie)
        StatLabel = Engine::ToUpper(Client::Vocabulary::GetBallTypeName(ball->Category).Str());
}

bool ItemCardData::TakeEntity()
{
    // An item that is not owned still gets its level values, read for the default level 1.
    if (!Entity)
        return true;
    // This is set before the check, so an entity of the wrong kind still counts as owned, but
    // keeps level 1 and no cards.
    IsItemOwned = true;
    const auto isMadeBy = [this] {
        switch (Template->Type) {
        case EntityType::Ball:
            return dynamic_cast<const BallItem*>(Entity.get()) != nullptr;
        case EntityType::Character:
            return dynamic_cast<const Character*>(Entity.get()) != nullptr;
        case EntityType::Workout:
            return dynamic_cast<const UpgradeableInventoryItem*>(Entity.get()) != nullptr;
        default:
            return true;
        }
    };
    const auto* item = dynamic_cast<const BaseUpgradeableEntity*>(Entity.get());
    if (!item || !isMadeBy()) {
        Logger::Global().LogError("!!!!!!!!!! " + Template->Id.Str());
        return false;
    }
    CurrentLevel = item->Level;
    CardCount = static_cast<int32_t>(item->CardsCount);
    return true;
}

void ItemCardData::FillLevels()
{
    const auto& levels = dynamic_cast<const IUpgradeableEntityTemplate&>(*Template);
    UnlockLevel = levels.CardRoomTypeId;
    UnlockedFameLvl = levels.FameLevel;
    UnlockCondition = levels.UnlockCondition;

    const int32_t highest = levels.GetMaxLevel();
    // Both levels are clamped to the table. Level 0 reads the row of level 1, and level 10 of 10
    // reads row 10 again as its next one, so that UpdateEquipRate becomes 0.
    const IEntityLevelParam* current = levels.GetLevelParam(std::max(CurrentLevel, 1));
    const IEntityLevelParam* next = levels.GetLevelParam(std::min(CurrentLevel + 1, highest));
    const IEntityLevelParam* last = levels.GetLevelParam(highest);
    // Leaving before MaxLevel is written keeps it at 1, so the card then passes for a beginner's
    // item without upgrades.
    if (!current || !next || !last) {
        Logger::Global().LogError("{0} has no parameters for level {1} or the next one", Template->Id, CurrentLevel);
        return;
    }
    MaxLevel = highest;
    CardToUpgrade = static_cast<int32_t>(next->UpgradeCards);
    UpgradeType = next->UpgradeType;
    UpgradeCost = UpgradeType == UpgradeType::Hard ? next->UpgradeGold
        : UpgradeType == UpgradeType::Soft         ? next->UpgradeSilver
                                                   : 0;
    EquipRate = current->EquipRate;
    // The difference is kept unsigned, so the rates in the table must not fall from one level to
    // the next.
    UpdateEquipRate = next->EquipRate - EquipRate;
    MaxLvlEquipRate = last->EquipRate;
    Charisma = next->Charisma;
}

} // namespace UISystem
