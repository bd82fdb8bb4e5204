#include "integrations/ClientAnalyticHelper.h"

#include <algorithm>
#include <iterator>

#include "core/data/PlayerData.h"
#include "tutorial/TutorialModule.h"

namespace Client {

namespace {

/// Up to a number, one of so many each.
struct Milestones {
    int64_t Last;
    int64_t Step;
};
constexpr Milestones MILESTONES[] = {{20, 1},     {50, 5},     {100, 10},     {500, 50},
                                     {1000, 100}, {5000, 500}, {10000, 1000}, {100000, 10000}};

} // namespace

int64_t ClientAnalyticHelper::GetTotalGames() const
{
    const auto& stats = _playerData.Stats().Get();
    if (!stats || !stats->ShortStat)
        return 0;
    return _tutorialModule.CurrentTutorialStage() < Tutorial::TutorialStage::Six ? -1 : stats->ShortStat->TotalMatches;
}

bool ClientAnalyticHelper::NeedTrackEventForValue(int64_t value)
{
    const auto milestones = std::ranges::find_if(MILESTONES, [&](const auto& row) { return value <= row.Last; });
    return value >= -1 && milestones != std::end(MILESTONES) && value % milestones->Step == 0;
}

} // namespace Client
