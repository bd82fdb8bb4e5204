#include "screens/events/PlayerFame.h"

#include "core/data/PlayerData.h"
#include "model/Lookups.h"

using Shared::Messages::FindBy;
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

} // namespace Client::PlayerFame
