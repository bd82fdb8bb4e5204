/*
 * Shows the calendar as a grid of days and opens the choice of rewards for the day whose turn it
 * is. The grid asks this controller for the number of cells and their content, which are read
 * afresh from the player's data, so an update of the calendar only needs a reload. Describe gives
 * the look of a reward by itself, while UpdateCellAtIndex adds what depends on the neighbouring
 * day and the clock. A tap leads to the popup or, for a day that is not ready, to the details of
 * its free reward.
 */
#include "screens/events/calendar/FreeCalendarWindow.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/TimeHelper.h"
#include "engine/picture/Sprite.h"
#include "foundation/MultiSceneObjectHolder.h"
#include "screens/arsenal/RewardInfo.h"
#include "screens/arsenal/RewardLook.h"
#include "screens/events/calendar/FreeCalendarChooseRewardPopup.h"
#include "ui/scroll/UIDynamicGridView.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

namespace UISystem {

void FreeCalendarWindowController::OnWindowDidShow()
{
    FreeCalendarWindowView& view = *LocalView();
    CloseWith({view.BtnClose, view.BtnCloseCross});
    view.CellGrid->Setup(*this, *this);
    view.CellGrid->ResetScroll();
    ScrollToCurrentDay();
    _subscriptions.Add(_services.PlayerData().FreeCalendarData().OnRewardCalendarUpdated,
                       {*this, &FreeCalendarWindowController::OnCalendarUpdated});
}

void FreeCalendarWindowController::OnWindowWillHide() { LocalView()->CellGrid->Clear(); }

void FreeCalendarWindowController::ScrollToCurrentDay()
{
    constexpr float FRAME = 24.0f; // The frame of the day that can be collected stands out above its row.
    const auto days = _services.PlayerData().FreeCalendarData().Rewards();
    // The first unclaimed day is the current one: with three days claimed, the grid scrolls to
    // index 3. When all are claimed, or there are none, it goes to index 0.
    const auto current = std::ranges::find_if(days, [](const auto& day) { return !day->Claimed; });
    LocalView()->CellGrid->ScrollToIndexWithOffset(current == days.end() ? 0 : static_cast<int>(current - days.begin()),
                                                   {0.0f, -FRAME}, /*animated=*/false);
}

void FreeCalendarWindowController::OnCalendarUpdated() { LocalView()->CellGrid->ReloadData(); }

// --- The days

int FreeCalendarWindowController::GetCellsCount()
{
    return _services.PlayerData().FreeCalendarData().Rewards().Count();
}

FreeCalendarScrollCell::Day FreeCalendarWindowController::Describe(Client::CoreLoop::CoreServices& services,
                                                                   const CalendarReward& day, bool isForAd)
{
    using enum RewardKind;
    const RewardLook reward = RewardLook::Of(services, isForAd ? day.AdReward : day.FreeReward);
    // Balls, gear and unknown rewards take their count from the day, and the others from the
    // reward's own amount. A count missing in the day becomes 0, which the cell hides.
    const bool isCounted = reward.Kind == Ball || reward.Kind == Gear || reward.Kind == None;
    FreeCalendarScrollCell::Day shown;
    shown.Number = day.Day;
    shown.RewardType = day.Type.value_or(FreeCalendarScrollCell::CalendarRewardType::Common);
    shown.EntityType = reward.Kind == None ? Shared::Messages::Entities::EntityType::Ball : reward.Type;
    shown.Icon = reward.Icon;
    shown.Count = isCounted ? (isForAd ? day.AdRewardCount : day.FreeRewardCount).value_or(0)
                            : static_cast<int64_t>(reward.Amount);
    shown.IsClaimed = day.Claimed;
    return shown;
}

void FreeCalendarWindowController::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    const Client::FreeCalendarData& calendar = _services.PlayerData().FreeCalendarData();
    const auto days = calendar.Rewards();
    const auto place = static_cast<size_t>(index);
    // A negative index becomes a huge value in the cast, so this one test covers both ends.
    if (place >= days.size())
        return;
    FreeCalendarScrollCell::Day shown = Describe(_services, *days[place], /*isForAd=*/false);
    // Only one day in a row can have its turn: it is unclaimed and the day before it is claimed.
    // Later days keep a wait of 0 without being ready, so they show no countdown.
    const bool isTurn = !shown.IsClaimed && (place == 0 || days[place - 1]->Claimed);
    if (isTurn) {
        const int32_t refresh = calendar.RefreshTimestamp();
        // The first day never waits. For another, a refresh 600 seconds ahead gives a countdown of
        // 600, and a time already past gives a value below 1, which makes the day ready.
        if (place > 0 && refresh >= 1)
            shown.TimeToReady = refresh - TimeHelper::UnixNow();
        shown.IsReadyToClaim = shown.TimeToReady < 1;
    }
    static_cast<FreeCalendarScrollCell&>(cell).Setup(shown);
}

void FreeCalendarWindowController::CellWillDraw(UIScrollViewCell& cell)
{
    auto& day = static_cast<FreeCalendarScrollCell&>(cell);
    cell.Handlers.Add(day.OnClick, {*this, &FreeCalendarWindowController::HandleCellClick});
    cell.Handlers.Add(day.OnTimerEnded, {*this, &FreeCalendarWindowController::HandleCellTimerEnded});
}

void FreeCalendarWindowController::HandleCellClick(int32_t day, bool isReadyToClaim)
{
    const auto reward = _services.PlayerData().FreeCalendarData().GetRewardForDay(day);
    if (!reward)
        return;
    if (!isReadyToClaim) {
        ShowRewardInfo(_services, reward->FreeReward, Layer());
        return;
    }
    if (!_choosePopup)
        _choosePopup = std::make_shared<FreeCalendarChooseRewardPopupController>(_services);
    // The popup must be shown before Setup, which writes to its view. Showing it also enables the
    // advertisement's button, and Setup then corrects that to what is on offer.
    WindowsPool::Instance().ShowWindow(_choosePopup, Layer());
    _choosePopup->Setup(reward);
}

} // namespace UISystem
