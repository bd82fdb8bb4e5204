#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "engine/base/Text.h"
#include "model/entities/EntityType.h"
#include "model/fame/FameProgress.h"

/// How far the player has come on the road of fame.
namespace Client::PlayerFame {

using Shared::Messages::Fame::FameLevelProgress;
using Shared::Messages::Fame::FameStepProgress;

/// Null when the level was not reached.
std::shared_ptr<FameLevelProgress> FindLevel(IPlayerData& playerData, int32_t fameLevel);
/// Null when the level was not reached or has no such step.
std::shared_ptr<FameStepProgress> FindStep(IPlayerData& playerData, int32_t fameLevel, const Engine::Text& fameStep);
/// Of the level; empty while none is signed.
Engine::Text SelectedSponsor(IPlayerData& playerData, int32_t fameLevel);
/// False as well without progress.
bool IsTowerWon(const std::shared_ptr<FameStepProgress>& step, const Engine::Text& pveLevel);
/// Whose colours the level has.
Shared::Messages::Entities::EntityRarity GetRarityForFameLevel(int32_t fameLevel);

} // namespace Client::PlayerFame
