/*
 * Turns the configured fame levels and a follower count into a flat list of rows and one number
 * for the player's place on them. Build walks the levels by rising followers, appends the rows of
 * each and adds up the way covered in the same pass, so the rows and the lengths in the WayTo
 * functions have to change together. A stretch counts in full once its target is reached, and
 * later stretches add nothing until their start is passed. The chest icon and tower type of a step
 * keep their defaults here.
 */
#include "screens/events/activities/SponsorRoad.h"

#include <algorithm>

#include "foundation/utilities/MathExtensions.h"
#include "model/Lookups.h"
#include "model/fame/FameLevels.h"
#include "model/fame/FameProgress.h"
#include "model/fame/Sponsors.h"
#include "model/player/PlayerComponents.h"

using namespace Shared::Messages;
using Configs::FameLevel;
using Configs::FameStep;

namespace UISystem {

namespace {

constexpr float START_PLACE = 0.8f; ///< The place on the first row where the road begins.
constexpr float FAME_START_INITIAL_OFFSET = 0.33f;
constexpr float FAME_LEVEL_PROGRESS_OFFSET = 0.47f;
constexpr float FAME_STEP_PROGRESS_OFFSET = 0.1f;

float Map(float value, float from, float to, float targetFrom, float targetTo)
{
    return MathExtensions::MathExtensionMethods::MapValue(value, from, to, targetFrom, targetTo);
}

// The two bounds must differ, or this divides by zero. WayToLevel and WayToStep ensure it by
// returning early unless the followers lie strictly between them.
float Share(int32_t followers, int32_t from, int32_t to)
{
    return static_cast<float>(followers - from) / static_cast<float>(to - from);
}

/// Gives the way to the first level, whose line lies 0.6 into its row.
float WayToFirstLevel(int32_t followers, int32_t target)
{
    if (followers >= target)
        return FAME_START_INITIAL_OFFSET + FAME_LEVEL_PROGRESS_OFFSET;
    const float share = Share(followers, 0, target);
    return Map(share, 0.0f, 0.32f, 0.0f, 1.0f) * FAME_START_INITIAL_OFFSET
        + Map(share, 0.32f, 1.0f, 0.0f, FAME_LEVEL_PROGRESS_OFFSET);
}

/// Gives the way from the last step of a level over the bridge to the next level.
float WayToLevel(int32_t followers, int32_t previous, int32_t target)
{
    // The target is tested first so that a player standing on two equal thresholds gets the whole
    // way and not 0. The full 2.37 rows lead from 0.23 in the last step's row, across the
    // separator, to 0.6 in the level's row.
    if (followers >= target)
        return 1.9f + FAME_LEVEL_PROGRESS_OFFSET;
    if (followers <= previous)
        return 0.0f;
    const float share = Share(followers, previous, target);
    return Map(share, 0.0f, 0.42f, 0.0f, 0.9f) + Map(share, 0.42f, 0.66f, 0.0f, 1.0f)
        + Map(share, 0.66f, 1.0f, 0.0f, FAME_LEVEL_PROGRESS_OFFSET);
}

/// Gives the way to a step, whose line lies 0.23 into its row.
float WayToStep(int32_t followers, int32_t previous, int32_t target, bool isFirst)
{
    // A first step starts at the level's line, so its whole way is 0.53 + 0.1 = 0.63 rows. A later
    // one starts at the line of the step before and takes exactly one row.
    const float rest = 1.0f - (isFirst ? FAME_LEVEL_PROGRESS_OFFSET : FAME_STEP_PROGRESS_OFFSET);
    if (followers >= target)
        return rest + FAME_STEP_PROGRESS_OFFSET;
    if (followers <= previous)
        return 0.0f;
    const float share = Share(followers, previous, target), turn = isFirst ? 0.88f : 0.9f;
    return Map(share, 0.0f, turn, 0.0f, rest) + Map(share, turn, 1.0f, 0.0f, FAME_STEP_PROGRESS_OFFSET);
}

std::vector<Engine::Text> TowersOf(const FameStep& step)
{
    auto orders = step.PVELevels.Items();
    std::ranges::stable_sort(orders, {}, [](const auto& tower) { return tower->Order; });
    std::vector<Engine::Text> towers;
    for (const auto& tower : orders)
        towers.push_back(tower->PVELevelID);
    return towers;
}

} // namespace

bool SponsorRoad::SponsorCellData::IsUnlocked() const { return StepProgress && StepProgress->Unlocked; }

int SponsorRoad::SponsorCellData::PassedLevels() const
{
    return StepProgress ? static_cast<int>(StepProgress->LevelProgress.size()) : 0;
}

SponsorRoad SponsorRoad::Build(const Configs::FameLevelConfig& levels, int32_t followers,
                               const Configs::SponsorsConfig* sponsors, const Models::PlayerSharedFameInfo* fame)
{
    SponsorRoad road;
    road.FollowersProgress = START_PLACE;
    auto reached = levels.FameLevels.Items();
    // Each stretch is measured from the threshold before it, so the levels must be in rising
    // order.
    std::ranges::stable_sort(reached, {}, [](const auto& level) { return level->Followers; });
    const auto first = std::ranges::find(reached, 0, [](const auto& level) { return level->Followers; });
    if (first != reached.end())
        reached.erase(first);

    int32_t previous = 0;
    for (size_t i = 0; i < reached.size(); ++i) {
        const FameLevel& level = *reached[i];
        const auto progress = fame ? FindBy(fame->Progress, &Fame::FameLevelProgress::FameLevel, level.Id) : nullptr;
        SponsorCellData row{.LevelId = level.Id};
        if (progress && !progress->SelectedSponsor.empty())
            row.SponsorId = progress->SelectedSponsor;
        const auto sponsor = sponsors ? sponsors->GetSponsor(row.SponsorId) : nullptr;
        row.IsSponsorPremium = sponsor && sponsor->IsPremium;
        // Each row starts as a copy of the level's values, so a separator or finish also carries
        // its id and sponsor. The returned reference holds only until the next add, as push_back
        // may move the cells.
        const auto add = [&](CellType type) -> SponsorCellData& {
            road.Cells.push_back(row);
            road.Cells.back().Type = type;
            return road.Cells.back();
        };

        if (i == 0)
            add(CellType::Start);
        add(CellType::Level).Followers = level.Followers;
        road.FollowersProgress +=
            i == 0 ? WayToFirstLevel(followers, level.Followers) : WayToLevel(followers, previous, level.Followers);
        previous = level.Followers;
        for (const auto& step : level.FameSteps) {
            SponsorCellData& cell = add(CellType::Step);
            cell.Followers = step->Followers;
            cell.StepId = step->FameStepId;
            cell.PVELevels = TowersOf(*step);
            // The place is a pointer distance, so the loop variable has to stay a reference into
            // FameSteps.
            cell.IsMirrored = (&step - &level.FameSteps.front()) % 2 != 0;
            if (progress)
                cell.StepProgress =
                    FindBy(progress->FameStepProgresses, &Fame::FameStepProgress::FameStep, step->FameStepId);
            // With a level at 1000, steps at 2000 and 3000, and 2500 followers, the sum is 0.8 +
            // 0.8 + 0.63 + 0.5 = 2.73, half a row past the first step's line.
            road.FollowersProgress += WayToStep(followers, previous, step->Followers, step == level.FameSteps.front());
            previous = step->Followers;
        }
        add(i + 1 < reached.size() ? CellType::Separator : CellType::Finish);
    }
    return road;
}

} // namespace UISystem
