/*
 * Feeds the scroll list with the rows of the current season and turns presses in those rows into
 * claims or requests for reward details. The season is read anew from the quest module on each
 * call and may be missing, so nothing about it is stored here. CellWillDraw connects a cell's
 * events and UpdateCellAtIndex fills the cell. Changes to the season and claimed rewards both end
 * in OnSeasonPassUpdated, which tells the owner that the rows are out of date.
 */
#include "screens/progress/season/SeasonPassScrollDataProvider.h"

#include "core/services/CoreServices.h"
#include "engine/base/TypeName.h"
#include "integrations/ClientAnalytic.h"
#include "model/season/SeasonPass.h"
#include "screens/progress/QuestModule.h"
#include "screens/progress/RewardDescription.h"
#include "screens/progress/season/SeasonPassCell.h"

using namespace Shared::Messages::RewardLine;
using Engine::Text;
using Shared::Messages::FindBy;

namespace UISystem {

SeasonPassScrollDataProvider::SeasonPassScrollDataProvider(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _questModule(services.QuestModule())
{
}

void SeasonPassScrollDataProvider::Init(SeasonPassNextLevelBuyButton* nextLevelBuyButton)
{
    // Lets Init be called again without handling each quest event twice.
    Clear();
    _nextLevelBuyButton = nextLevelBuyButton;
    _subscriptions.Add(_questModule.OnSeasonPassUpdated,
                       {*this, &SeasonPassScrollDataProvider::HandleSeasonPassUpdated});
    _subscriptions.Add(_questModule.OnSeasonPassRewardClaimed,
                       {*this, &SeasonPassScrollDataProvider::HandleSeasonPassRewardClaimed});
}

void SeasonPassScrollDataProvider::Clear() { _subscriptions.Clear(); }

int SeasonPassScrollDataProvider::GetTargetCellIndex() const
{
    const auto& season = _questModule.CurrentSeason();
    // Rows count from 0 and levels from 1, so level 5 gives index 3, the row of level 4. Level 1
    // gives -1, the same as having no season.
    return season ? season->Level - 2 : -1;
}

// --- The levels

int SeasonPassScrollDataProvider::GetCellsCount()
{
    const auto& season = _questModule.CurrentSeason();
    return season ? season->RewardLine.Count() : 0;
}

void SeasonPassScrollDataProvider::UpdateCellAtIndex(UIScrollViewCell& scrollCell, int index)
{
    const auto& season = _questModule.CurrentSeason();
    if (!season || index >= season->RewardLine.Count())
        return; // The list is reloaded for the new season.
    // The cast throws if the list hands over another kind of cell. GetCellTypeKeyForIndex names
    // the same kind for every row.
    auto& cell = dynamic_cast<SeasonPassCell&>(scrollCell);
    const auto& item = season->RewardLine[static_cast<size_t>(index)];
    const auto& last = season->RewardLine.back();
    // An incomplete level leaves the cell untouched, since both slots are dereferenced below.
    if (!item || !item->FreeRewardSlot || !item->PaidRewardSlot)
        return;
    // If the last entry is null, no row counts as the last one.
    const bool isLastLevel = last && item->RewardLevel == last->RewardLevel;
    const bool isPremium = season->PaidRewardLineUnlocked;
    cell.SetupCell(item->RewardLevel, season->Level, isLastLevel, isPremium);
    // The last level gets no buy button, as no level follows it.
    if (item->RewardLevel == season->Level && !isLastLevel && _nextLevelBuyButton)
        cell.SetupNextLevelBuyButton(*_nextLevelBuyButton);

    const RewardSlot& free = *item->FreeRewardSlot;
    cell.SetupFree(free.RewardEnitityId, Client::DescribeReward(_services, free.RewardEnitityId, free.RewardCount),
                   free.Status, /*isPurchased=*/true);
    // A locked premium line shows the rewards that it would give by now.
    const RewardSlot& paid = *item->PaidRewardSlot;
    // Once the premium line is bought, its own status counts. Until then the status follows the
    // free reward of the same level: if that is NotOpened, so is this one, and if it is Received,
    // this one shows as NotReceived, highlighted but without a collect button.
    const RewardStatus status = isPremium        ? paid.Status
        : free.Status == RewardStatus::NotOpened ? RewardStatus::NotOpened
                                                 : RewardStatus::NotReceived;
    cell.SetupPremium(paid.RewardEnitityId, Client::DescribeReward(_services, paid.RewardEnitityId, paid.RewardCount),
                      status, isPremium);
    // Has to follow both slot setups, because it reads their new statuses to decide which prizes
    // can be pressed.
    cell.SetWaiting(_questModule.IsClaiming());
}

void SeasonPassScrollDataProvider::CellWillDraw(UIScrollViewCell& scrollCell)
{
    auto& cell = dynamic_cast<SeasonPassCell&>(scrollCell);
    cell.Handlers.Add(cell.OnFreeRewardCollect, {*this, &SeasonPassScrollDataProvider::HandleFreeRewardCollectClicked});
    cell.Handlers.Add(cell.OnPaidRewardCollect, {*this, &SeasonPassScrollDataProvider::HandlePaidRewardCollectClicked});
    cell.Handlers.Add(cell.OnRewardClick, {*this, &SeasonPassScrollDataProvider::HandleRewardCellClicked});
    cell.UpdateCellSize();
}

// --- What the player presses

void SeasonPassScrollDataProvider::HandleFreeRewardCollectClicked(int32_t level)
{
    // Comes before the tracking, so a press that is dropped because another claim is running isn't
    // counted as a claim.
    if (_questModule.IsClaiming())
        return;
    Track("spass_claim", level, RewardLineType::Free);
    _questModule.ClaimSeasonPassFreeReward(level);
}

void SeasonPassScrollDataProvider::HandlePaidRewardCollectClicked(int32_t level)
{
    const auto& season = _questModule.CurrentSeason();
    if (!season)
        return;
    // Without the premium line, a press opens the details of the reward instead of claiming it.
    // This comes before the check for a running claim, so the details can be opened during one. A
    // missing level, slot or id raises nothing.
    if (!season->PaidRewardLineUnlocked) {
        const auto item = FindBy(season->RewardLine, &RewardLineItem::RewardLevel, level);
        if (item && item->PaidRewardSlot && !item->PaidRewardSlot->RewardEnitityId.empty())
            OnRewardCellClick.Raise(item->PaidRewardSlot->RewardEnitityId);
        return;
    }
    if (_questModule.IsClaiming())
        return;
    Track("spass_claim", level, RewardLineType::Paid);
    _questModule.ClaimSeasonPassPaidReward(level);
}

void SeasonPassScrollDataProvider::HandleRewardCellClicked(const Text& entityId, int32_t level, bool isFree)
{
    Track("spass_rewardinfo", level, isFree ? RewardLineType::Free : RewardLineType::Paid);
    OnRewardCellClick.Raise(entityId);
}

void SeasonPassScrollDataProvider::Track(const char* eventName, int32_t level, RewardLineType line) const
{
    const auto& season = _questModule.CurrentSeason();
    // The event is sent even without a season, with an empty season id.
    _services.ClientAnalytic().TrackEvent(eventName,
                                          {{"spass_lvl", level},
                                           {"season_id", season ? season->Id.Str() : std::string()},
                                           {"spass_type", std::string(Engine::EnumName(line))}});
}

void SeasonPassScrollDataProvider::HandleSeasonPassUpdated() { OnSeasonPassUpdated.Raise(); }

} // namespace UISystem
