/*
 * Fills the card with the item's icon over a background chosen by its rarity, using separate
 * images for balls and for other items.
 */
#include "screens/shop/offers/SpecialOfferERCard.h"

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "engine/ui/Image.h"
#include "model/entities/Templates.h"
#include "screens/arsenal/ItemCardVisuals.h"

namespace UISystem {

void SpecialOfferERCard::Setup(const Shared::Messages::Entities::Templates::IEntityTemplate& itemTemplate,
                               const std::string& iconPath)
{
    const auto& items = *Client::LocalConfigHolder::Default().VisualItemsConfig;
    // A rarity without a setup leaves the background as it was.
    if (const Client::ItemRaritySetup* dress = items.GetSetupForRarity(itemTemplate.Rarity))
        _background->SetSprite(LoadItemSprite(dress->CellBackPath.Str()));
    const bool isBall = itemTemplate.Type == Shared::Messages::Entities::EntityType::Ball;
    // Exactly one of the two places is visible, so a reused card cannot show both icons.
    _ballIconParent->SetActive(isBall);
    _itmIcon->Owner()->SetActive(!isBall);
    (isBall ? _ballIcon : _itmIcon)->SetSprite(LoadItemSprite(iconPath));
}

} // namespace UISystem
