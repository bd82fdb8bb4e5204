#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Text.h"
#include "model/entities/EntityType.h"
#include "model/fame/FameProgress.h"

/// These functions tell how far the player has come on the road of fame.
namespace Client::PlayerFame {

using Shared::Messages::Fame::FameLevelProgress;
using Shared::Messages::Fame::FameStepProgress;

/// Finds the progress of a level. The answer is null when the level was not reached.
std::shared_ptr<FameLevelProgress> FindLevel(IPlayerData& playerData, int32_t fameLevel);
/// Finds the progress of a step. The answer is null when the level was not reached or has no such step.
std::shared_ptr<FameStepProgress> FindStep(IPlayerData& playerData, int32_t fameLevel, const Engine::Text& fameStep);
/// Gives the sponsor of a level. The answer is empty while none is signed.
Engine::Text SelectedSponsor(IPlayerData& playerData, int32_t fameLevel);
/// Answers whether a tower was won. The step may be null when there is no progress.
bool IsTowerWon(const std::shared_ptr<FameStepProgress>& step, const Engine::Text& pveLevel);
/// Gives the rarity whose colours the level has.
Shared::Messages::Entities::EntityRarity GetRarityForFameLevel(int32_t fameLevel);

} // namespace Client::PlayerFame
