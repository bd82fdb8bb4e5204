/*
 * Turns follower counts, ids and the text fields of the fame config into levels, steps, quest
 * ranges and sponsor lists. Most lookups read the loaded lists directly, but the quest range is
 * filled only by `BuildIndex`, which the config passes on to its levels. The sponsor list is split
 * on first use and dropped by `BuildIndex`, so that call must follow a change to either text.
 */
#include "model/fame/FameLevels.h"

#include <stdexcept>

#include "engine/base/Format.h"
#include "engine/base/Split.h"
#include "model/WholeNumber.h"

namespace Shared::Messages::Configs {

Text FameStep::GetLvlIDByOrder(int32_t order) const
{
    if (const auto level = FindBy(PVELevels, &PVELevelOrder::Order, order))
        return level->PVELevelID;
    if (const auto first = FindFirst(PVELevels, [](const PVELevelOrder&) { return true; }))
        return first->PVELevelID;
    throw std::out_of_range(Engine::Format("The fame step {0} has no towers", FameStepId));
}

std::shared_ptr<FameStep> FameLevel::GetFameStep(int32_t followers) const
{
    // With steps at 0, 100 and 300, 250 followers give the step at 100, and `GetNextFameStep`
    // gives the one at 300.
    return FindBest(FameSteps, &FameStep::Followers, std::greater<>(),
                    [followers](const FameStep& step) { return step.Followers <= followers; });
}

std::shared_ptr<FameStep> FameLevel::GetNextFameStep(int32_t followers) const
{
    return FindBest(FameSteps, &FameStep::Followers, std::less<>(),
                    [followers](const FameStep& step) { return step.Followers > followers; });
}

bool FameLevel::ContainStep(const Text& id) const { return FindBy(FameSteps, &FameStep::FameStepId, id) != nullptr; }

const List<Text>& FameLevel::GetAvailableSponsors()
{
    if (_availableSponsors.IsAbsent()) {
        // The list becomes present even when the text holds no ids, so the split is not repeated
        // on each call.
        _availableSponsors = EMPTY;
        for (const std::string_view id : Engine::Split(SponsorsForLevel, ','))
            if (!id.empty())
                _availableSponsors.push_back(id);
    }
    return _availableSponsors;
}

void FameLevel::BuildIndex()
{
    const auto ends = Engine::Split(QuestsLevelRange, '-');
    if (ends.size() < 2)
        throw std::invalid_argument(Engine::Format("\"{0}\" is no range of quest levels", QuestsLevelRange));
    _questRange = {ToWholeNumber(ends[0]), ToWholeNumber(ends[1])};
    _availableSponsors = nullptr;
}

std::shared_ptr<FameLevel> FameLevelConfig::GetFameLevel(int64_t followers) const
{
    std::shared_ptr<FameLevel> reached;
    for (const auto& level : FameLevels) {
        if (!level)
            continue;
        // The loop stops at the first level out of reach, so a lower level listed after it would
        // not be found.
        if (level->Followers > followers)
            break;
        reached = level;
    }
    return reached;
}

std::shared_ptr<FameLevel> FameLevelConfig::GetFameLevelById(int32_t levelId) const
{
    return FindBy(FameLevels, &FameLevel::Id, levelId);
}

std::shared_ptr<FameLevel> FameLevelConfig::GetNextFameLevel(const std::shared_ptr<FameLevel>& curLevel) const
{
    // Without a current level every level qualifies, and the lowest id wins.
    auto next = FindBest(FameLevels, &FameLevel::Id, std::less<>(),
                         [&](const FameLevel& level) { return !curLevel || level.Id > curLevel->Id; });
    return next ? next : curLevel;
}

void FameLevelConfig::BuildIndex()
{
    for (const auto& level : FameLevels)
        if (level)
            level->BuildIndex();
}

} // namespace Shared::Messages::Configs
