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

// What cards and windows of items look up in the designers' tables. Null where they have nothing.

/// The card of a ball or of gear, with its picture and texts.
ItemCard MakeItemCard(const Client::EntityTemplatesHolder& templates,
                      const std::shared_ptr<ItemCardData::BaseEntityTemplate>& itemTemplate,
                      std::shared_ptr<ItemCardData::BaseEntity> entity, bool isEquipped = false, bool isNew = false,
                      std::shared_ptr<ItemCardData::BuyData> buyData = nullptr);
/// How an item's rarity is dressed; items without levels have a dress of their own.
const Client::ItemRaritySetup* RaritySetupOf(const ItemCardData& cardData);
/// Keeps the table that it is from.
std::shared_ptr<const Client::BallsVisualData> FindBallVisual(std::string_view id);
std::shared_ptr<const Client::NotBallsVisualData> FindGearVisual(std::string_view id);
/// Of the content packages. An empty path stands for no picture.
std::shared_ptr<Engine::Sprite> LoadItemSprite(const std::string& path);

/// Red for something new, green for an upgrade that is ready; hidden without either.
void ShowBadge(Engine::SceneObject& badge, bool isNew, bool isReadyToUpgrade);
/// Has an effect that plays when its object appears play anew.
void PlayOnce(Engine::SceneObject& effect);

} // namespace UISystem
