/*
 * Draws one calendar day and reports taps on it and the end of its countdown. Setup sets the whole
 * look from a Day, and SetupAdState may then change it for the choice between two rewards. The
 * button is connected only while the cell is shown, and hiding it also resets the countdown, which
 * runs again only after another Setup.
 */
#include "screens/events/calendar/FreeCalendarScrollCell.h"

#include "core/data/Localization.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/GameTimer.h"
#include "screens/system/CountdownText.h"
#include "ui/widgets/UIButton.h"

using Client::Localization;
using Shared::Messages::Entities::EntityType;

namespace UISystem {

FreeCalendarScrollCell::FreeCalendarScrollCell() = default;

FreeCalendarScrollCell::~FreeCalendarScrollCell() = default;

void FreeCalendarScrollCell::ShowView(int priority)
{
    UIScrollViewCell::ShowView(priority);
    // Clearing first keeps a repeated ShowView from connecting the button twice and raising two
    // clicks for one tap.
    _subscriptions.Clear();
    _subscriptions.Add(_button->Command().OnClick, {*this, &FreeCalendarScrollCell::HandleClick});
}

void FreeCalendarScrollCell::HideView()
{
    UIScrollViewCell::HideView();
    _subscriptions.Clear();
    if (_timer)
        _timer->Reset();
}

void FreeCalendarScrollCell::Setup(const Day& day)
{
    _day = day.Number;
    _isReadyToClaim = day.IsReadyToClaim;
    _icon->SetEnabled(day.Icon != nullptr);
    _icon->SetSprite(day.Icon);
    UpdateIcon(day.EntityType);
    _dayLbl->SetText(Localization::Format("FreeCalendarDay", day.Number));
    ShowCount(day.Count);

    const bool isReady = day.IsReadyToClaim && !day.IsClaimed;
    _donePanel->SetActive(day.IsClaimed);
    _readyFx->SetActive(isReady);
    _readyPanel->SetActive(isReady);
    // A claimed or ready day passes 0, which shows the day's label in place of the countdown.
    ShowTimer(day.IsClaimed || isReady ? 0 : day.TimeToReady);
    if (day.RewardType == CalendarRewardType::Rare || day.RewardType == CalendarRewardType::Common)
        _rareFx->SetActive(day.RewardType == CalendarRewardType::Rare);
}

void FreeCalendarScrollCell::ShowCount(int64_t count)
{
    const std::string text = Engine::Format("x{0}", count);
    _countLbl->Owner()->SetActive(count > 0);
    for (const auto& label : {_countLbl, _countBiggerLbl, _countBiggerRareLbl})
        label->SetText(text);
    // The larger labels are switched by themselves and not by their owners, because SetupAdState
    // switches the owners. A count of 0 thus stays hidden even when it activates the owner
    // afterwards.
    _countBiggerLbl->SetEnabled(count > 0);
    _countBiggerRareLbl->SetEnabled(count > 0);
}

void FreeCalendarScrollCell::ShowTimer(int32_t seconds)
{
    _dayLbl->Owner()->SetActive(seconds < 1);
    _timerPanel->SetActive(seconds >= 1);
    // The reset comes before the early return, so that a reused cell does not keep the countdown
    // of its former day.
    if (_timer)
        _timer->Reset();
    if (seconds < 1)
        return;
    // The timer is made once and then reused, so its handlers are added only once.
    if (!_timer) {
        _timer = std::make_unique<GameTimer>(Director::Instance().StateScheduler());
        _timer->Extention.OnTick.Add({*this, &FreeCalendarScrollCell::HandleTimerTick});
        _timer->OnTimerEnded.Add({*this, &FreeCalendarScrollCell::HandleTimerEnded});
    }
    _timer->StartInRealTime(static_cast<float>(seconds));
}

void FreeCalendarScrollCell::UpdateIcon(EntityType type)
{
    // The comparison relies on the order of EntityType: the values up to Ball get the smaller
    // icon.
    const bool isItem = type <= EntityType::Ball;
    _imgBallShadow->SetActive(type == EntityType::Ball);
    _icon->Rectangle().SetSize(isItem ? Engine::Vector2{130.0f, 130.0f} : Engine::Vector2{160.0f, 160.0f});
    _icon->Rectangle().SetAnchoredY(isItem ? -8.0f : -14.0f);
}

void FreeCalendarScrollCell::HandleTimerTick() { _timerLbl->SetText(CountdownText::Short(_timer->Extention)); }

void FreeCalendarScrollCell::SetupAdState(bool isAdCell)
{
    _adRarePanel->SetActive(isAdCell);
    _adCommonPanel->SetActive(!isAdCell);
    _rareFx->SetActive(false);
    _readyFx->SetActive(false);
    _readyPanel->SetActive(false);
    _countLbl->Owner()->SetActive(false);
    _countBiggerLbl->Owner()->SetActive(!isAdCell);
    _countBiggerRareLbl->Owner()->SetActive(isAdCell);
}

} // namespace UISystem
