#pragma once

#include <memory>
#include <string_view>

#include "core/data/DisplayData.h"
#include "core/data/ItemVisuals.h"
#include "screens/arsenal/ItemCardData.h"

namespace Engine {
class SceneObject;
class Sprite;
} // namespace Engine

namespace UISystem {

// What cards and windows of items look up in the designers' tables. Null where they have nothing.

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
