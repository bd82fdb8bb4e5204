/*
 * Answers lookups on the player's components: an owned item by template id, the current fame
 * level, the segment's letters and a running offer. Each reads only its own component and changes
 * nothing.
 */
#include "model/player/PlayerComponents.h"

#include "model/Lookups.h"
#include "model/fame/FameProgress.h"
#include "model/shop/SpecialOffers.h"

namespace Shared::Messages::Models {

std::shared_ptr<Entities::BaseEntity> PlayerSharedInventory::GetArsenalItem(std::string_view id) const
{
    return FindBy(Arsenal, &Entities::BaseEntity::TemplateId, id);
}

// The header only declares `DailyGoldInfo`, and `make_shared` needs the full type.
PlayerSharedFameInfo::PlayerSharedFameInfo()
    : GoldInfo(std::make_shared<Fame::DailyGoldInfo>())
{
}

std::shared_ptr<Fame::FameLevelProgress> PlayerSharedFameInfo::GetCurrent() const
{
    return Fame::FameLevelHelpers::Current(Progress);
}

std::string PlayerSegment::Letters() const
{
    std::string letters;
    // The dash keeps each letter in its place: with only `M` absent, "AA-A".
    for (const Text* letter : {&R, &F, &M, &P})
        letters += letter->IsAbsent() ? "-" : letter->Str();
    return letters;
}

std::shared_ptr<SpecialOffer::SpecialOfferGroupEntity>
PlayerSharedSpecialOffers::GetRunningOffer(std::string_view id) const
{
    if (const auto offer = FindBy(Running, &SpecialOffer::SpecialOfferGroupEntity::Id, id))
        return offer;
    return FindFirst(Running, [](const auto&) { return true; });
}

} // namespace Shared::Messages::Models
