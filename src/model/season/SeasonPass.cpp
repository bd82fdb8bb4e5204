/*
 * Builds a player's reward levels from their templates, with new slots not yet opened.
 */
#include "model/season/SeasonPass.h"

namespace Shared::Messages::RewardLine {

std::shared_ptr<RewardSlot> RewardSlot::Create(const RewardSlotTemplate& slotTemplate)
{
    auto slot = std::make_shared<RewardSlot>();
    // The zero value of the enum is `Received`, so without this line a new slot would count as
    // claimed.
    slot->Status = RewardStatus::NotOpened;
    slot->RewardEnitityId = slotTemplate.RewardEnitityId;
    slot->RewardCount = slotTemplate.RewardCount;
    return slot;
}

std::shared_ptr<RewardLineItem> RewardLineItem::Create(const RewardLineItemTemplate& itemTemplate)
{
    auto item = std::make_shared<RewardLineItem>();
    item->VisualConfig = itemTemplate.VisualConfig;
    item->RewardLevel = itemTemplate.RewardLevel;
    // Without a slot in the template, the item keeps its default one, not null.
    if (itemTemplate.FreeRewardSlot)
        item->FreeRewardSlot = RewardSlot::Create(*itemTemplate.FreeRewardSlot);
    if (itemTemplate.PaidRewardSlot)
        item->PaidRewardSlot = RewardSlot::Create(*itemTemplate.PaidRewardSlot);
    return item;
}

} // namespace Shared::Messages::RewardLine
