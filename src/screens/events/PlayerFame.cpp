#include "screens/events/PlayerFame.h"

#include "core/data/PlayerData.h"
#include "model/Lookups.h"

using Shared::Messages::FindBy;
using Shared::Messages::Entities::EntityRarity;
using Shared::Messages::Fame::PVELevelProgress;

namespace Client::PlayerFame {

std::shared_ptr<FameLevelProgress> FindLevel(IPlayerData& playerData, int32_t fameLevel)
{
    const auto& fame = playerData.FameInfo().Get();
    return fame ? FindBy(fame->Progress, &FameLevelProgress::FameLevel, fameLevel) : nullptr;
}

std::shared_ptr<FameStepProgress> FindStep(IPlayerData& playerData, int32_t fameLevel, const Engine::Text& fameStep)
{
    const auto level = FindLevel(playerData, fameLevel);
    return level ? FindBy(level->FameStepProgresses, &FameStepProgress::FameStep, fameStep) : nullptr;
}

Engine::Text SelectedSponsor(IPlayerData& playerData, int32_t fameLevel)
{
    const auto level = FindLevel(playerData, fameLevel);
    return level ? level->SelectedSponsor : Engine::Text("");
}

bool IsTowerWon(const std::shared_ptr<FameStepProgress>& step, const Engine::Text& pveLevel)
{
    return step && FindBy(step->LevelProgress, &PVELevelProgress::PveLevel, pveLevel);
}

EntityRarity GetRarityForFameLevel(int32_t fameLevel)
{
    constexpr int32_t FIRST_RARE = 5, FIRST_EPIC = 8;
    return fameLevel >= FIRST_EPIC ? EntityRarity::Epic
        : fameLevel >= FIRST_RARE  ? EntityRarity::Rare
                                   : EntityRarity::Common;
}

} // namespace Client::PlayerFame
