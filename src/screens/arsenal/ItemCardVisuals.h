#pragma once

#include <memory>
#include <string_view>

#include "core/data/DisplayData.h"
#include "core/data/ItemVisuals.h"
#include "core/services/Forward.h"
#include "screens/arsenal/ItemCardData.h"

namespace Engine {
class SceneObject;
class Sprite;
} // namespace Engine

namespace UISystem {

// The functions below look up the look of items in the designers' tables. They give null where the tables have nothing.

/// Makes the card of a ball or of gear, with its picture and texts.
ItemCard MakeItemCard(const Client::EntityTemplatesHolder& templates,
                      const std::shared_ptr<ItemCardData::BaseEntityTemplate>& itemTemplate,
                      std::shared_ptr<ItemCardData::BaseEntity> entity, bool isEquipped = false, bool isNew = false,
                      std::shared_ptr<ItemCardData::BuyData> buyData = nullptr);
/// Gives the look of an item's rarity. Items without levels have a look of their own.
const Client::ItemRaritySetup* RaritySetupOf(const ItemCardData& cardData);
/// Finds a ball's look. The answer also keeps the table alive that it is from.
std::shared_ptr<const Client::BallsVisualData> FindBallVisual(std::string_view id);
std::shared_ptr<const Client::NotBallsVisualData> FindGearVisual(std::string_view id);
/// Loads a picture of the content packages. An empty path stands for no picture.
std::shared_ptr<Engine::Sprite> LoadItemSprite(const std::string& path);

/// Shows a red badge for something new, and a green one for an upgrade that is ready. Without either, the badge is
/// hidden.
void ShowBadge(Engine::SceneObject& badge, bool isNew, bool isReadyToUpgrade);
/// Plays an effect anew that plays when its object appears.
void PlayOnce(Engine::SceneObject& effect);

} // namespace UISystem
