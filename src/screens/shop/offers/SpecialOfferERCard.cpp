#include "screens/shop/offers/SpecialOfferERCard.h"

#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "engine/ui/Image.h"
#include "model/entities/Templates.h"
#include "screens/arsenal/ItemCardVisuals.h"

using Client::EntityTemplatesHolder;

namespace UISystem {

void SpecialOfferERCard::Setup(const Shared::Messages::Entities::Templates::IEntityTemplate& itemTemplate,
                               const Client::BallsVisualData* ballsVisualData,
                               const Client::NotBallsVisualData* notBallsVisualData)
{
    const auto& items = *Client::LocalConfigHolder::Default().VisualItemsConfig;
    if (const Client::ItemRaritySetup* dress = items.GetSetupForRarity(itemTemplate.Rarity))
        _background->SetSprite(LoadItemSprite(dress->CellBackPath.Str()));
    const bool isBall = itemTemplate.Type == Shared::Messages::Entities::EntityType::Ball;
    _ballIconParent->SetActive(isBall);
    _itmIcon->Owner()->SetActive(!isBall);
    if (isBall)
        _ballIcon->SetSprite(LoadItemSprite(
            ballsVisualData ? EntityTemplatesHolder::GetPathToBallIcon(ballsVisualData->Icon) : std::string()));
    else
        _itmIcon->SetSprite(LoadItemSprite(
            notBallsVisualData ? EntityTemplatesHolder::GetPathToEquipIcon(notBallsVisualData->Icon) : std::string()));
}

} // namespace UISystem
