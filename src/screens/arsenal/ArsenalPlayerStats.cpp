/*
 * Fills a panel of stat rows from two constant tables, one for balls and one for gear. A change of
 * layout first drops all bindings of the old one, then pairs table row i with widget i, so the
 * order of the scene's list decides where a stat appears. Each widget binds itself to a value and
 * redraws its percentage and bar from it. A tap on a tooltip travels the other way: the widget
 * raises an event, and the panel reports the row's event name. `Setup` has to come before either
 * layout, because both dereference the pointers it stores.
 */
#include "screens/arsenal/ArsenalPlayerStats.h"

#include <algorithm>
#include <string>

#include "core/data/ItemVisuals.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/Vocabulary.h"
#include "engine/base/Utf.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/UIProgressBarView.h"

using Client::BallStatTypes;
using Client::Localization;
using Client::PlayerItemStats;
using Client::PlayerStatTypes;

namespace UISystem {

namespace {

// These are the values of a full bar. The rack holds six balls.
constexpr int32_t HIGHEST_GEAR_STAT = 100;
constexpr int32_t HIGHEST_BALL_STAT = 600;
constexpr float BAR_SECONDS = 0.2f;

/// A row of the panel: a stat, the place of its value, and the name that analytics hear when it is explained.
template <class Type>
struct StatRow {
    Type Stat;
    // This getter returns the bindable value and not a number, so a widget can go on following it
    // after the layout was built.
    const IReadOnlyBindType<int32_t>& (PlayerItemStats::*Value)() const;
    const char* TooltipEvent;
};
// There is one row fewer here than there are widgets, which is why the balls' layout hides the
// last one.
constexpr StatRow<BallStatTypes> BALL_ROWS[] = {
    {BallStatTypes::Power, &PlayerItemStats::PowerStat, "inv_power_info"},
    {BallStatTypes::Trajectory, &PlayerItemStats::TrajectoryStat, "inv_trajectory_info"},
    {BallStatTypes::Spin, &PlayerItemStats::SpinStat, "inv_spin_info"},
    {BallStatTypes::Critical, &PlayerItemStats::CriticalStat, "inv_critical_info"},
};
// The event names are texts of their own and do not follow from the enum: Concentration, for
// example, reports as "inv_focus_info".
constexpr StatRow<PlayerStatTypes> GEAR_ROWS[] = {
    {PlayerStatTypes::Speed, &PlayerItemStats::SpeedStat, "inv_speed_info"},
    {PlayerStatTypes::Accuracy, &PlayerItemStats::AccuracyStat, "inv_accuracy_info"},
    {PlayerStatTypes::Loft, &PlayerItemStats::LoftStat, "inv_loft_info"},
    {PlayerStatTypes::Concentration, &PlayerItemStats::ConcentrationStat, "inv_focus_info"},
    {PlayerStatTypes::Stamina, &PlayerItemStats::StaminaStat, "inv_luck_info"},
};

// Translates first and changes the case afterwards, so the capitals are those of the translated
// text.
std::string TitleOf(Client::Vocabulary::Key key) { return Engine::ToUpper(Localization::GetTranslation(key).Str()); }

} // namespace

// --- One stat

void ArsenalStat::SetupBallStat(const IReadOnlyBindType<int32_t>& value, BallStatTypes type)
{
    _statTitleLbl->SetText(TitleOf(Client::Vocabulary::GetBallStatName(type)));
    _statImg->SetSprite(Client::LocalConfigHolder::Default().VisualItemsConfig->GetBallStatIcon(type));
    _tooltipButton->Description = Client::Vocabulary::GetBallStatTooltipMessage(type);
    Follow(value, HIGHEST_BALL_STAT);
    // The tap's handler sits in the same list as the value's binding, so one `Desetup` ends both.
    // A second setup without it would leave two handlers, and each tap would be raised twice.
    _subscriptions.Add(_tooltipButton->OnTooltipClick, [this, type] { OnBallTooltipClick.Raise(type); });
}

void ArsenalStat::SetupGearStat(const IReadOnlyBindType<int32_t>& value, PlayerStatTypes type)
{
    _statTitleLbl->SetText(TitleOf(Client::Vocabulary::GetPlayerStatName(type)));
    _statImg->SetSprite(Client::LocalConfigHolder::Default().VisualItemsConfig->GetStatSetup(type));
    _tooltipButton->Description = Client::Vocabulary::GetPlayerStatTooltipMessage(type);
    Follow(value, HIGHEST_GEAR_STAT);
    _subscriptions.Add(_tooltipButton->OnTooltipClick, [this, type] { OnGearTooltipClick.Raise(type); });
}

void ArsenalStat::Follow(const IReadOnlyBindType<int32_t>& value, int32_t highest)
{
    // The lambda keeps a reference to the value to ask for its previous number, so the value must
    // outlive this subscription.
    Bind(_subscriptions, value,
         [this, &value, highest](int32_t current) { ShowValue(current, value.GetPrev(), highest); });
}

void ArsenalStat::ShowValue(int32_t value, int32_t previous, int32_t highest)
{
    const auto share = [highest](int32_t stat) {
        // Both numbers become floats before the division, as whole numbers would give 0 for
        // everything below a full bar. A stat of 700 out of 600 counts as 600 and gives 1.
        return static_cast<float>(std::min(stat, highest)) / static_cast<float>(highest);
    };
    // Adding `highest - 1` rounds up, so that a small stat never reads as 0%. With a highest value
    // of 600, 1 gives (100 + 599) / 600 = 1, 301 gives 51, and 0 still gives 0. The clamp keeps
    // the result between 0 and 100.
    const int32_t percent = (std::clamp(value, 0, highest) * 100 + highest - 1) / highest;
    _statValueLbl->SetText(std::to_string(percent) + "%");
    UIProgressBarExtention& bar = _statProgressbar->Extension();
    // The bar is put back to the old share before it runs, so a change from 240 to 300 out of 600
    // moves it from 0.4 to 0.5.
    bar.SetCurrentValue(share(previous));
    bar.AnimationType = ProgressBarAnimationType::ConstantTime;
    bar.AnimationTime = BAR_SECONDS;
    bar.RunAnimatedProgress(share(value));
}

// --- All of them

void ArsenalPlayerStats::Setup(const Client::PlayerData& playerData, Client::ClientAnalytic& clientAnalytic)
{
    // Only the addresses are kept, so both objects must outlive the panel's use of them.
    _playerData = &playerData;
    _clientAnalytic = &clientAnalytic;
}

void ArsenalPlayerStats::ToBallsLayout()
{
    Clear();
    _arsenalStats.back()->Owner()->SetActive(false);
    for (size_t i = 0; i < std::size(BALL_ROWS); ++i) {
        const auto& row = BALL_ROWS[i];
        _arsenalStats[i]->SetupBallStat((_playerData->PlayerItemStats().*row.Value)(), row.Stat);
        // The handler outlives the loop, but `row` refers to an element of a constant table with
        // static storage, so the reference stays valid.
        _subscriptions.Add(_arsenalStats[i]->OnBallTooltipClick,
                           [this, &row](BallStatTypes) { _clientAnalytic->TrackEvent(row.TooltipEvent); });
    }
}

void ArsenalPlayerStats::ToGearsLayouot()
{
    Clear();
    // The balls' layout may have hidden the last widget, and this layout has a row for it.
    _arsenalStats.back()->Owner()->SetActive(true);
    for (size_t i = 0; i < std::size(GEAR_ROWS); ++i) {
        const auto& row = GEAR_ROWS[i];
        _arsenalStats[i]->SetupGearStat((_playerData->PlayerItemStats().*row.Value)(), row.Stat);
        _subscriptions.Add(_arsenalStats[i]->OnGearTooltipClick,
                           [this, &row](PlayerStatTypes) { _clientAnalytic->TrackEvent(row.TooltipEvent); });
    }
}

void ArsenalPlayerStats::Clear()
{
    // The panel lets go of the widgets' events before the widgets let go of their values. The null
    // test skips entries without a widget, which matters because this also runs on destruction.
    _subscriptions.Clear();
    for (const auto& stat : _arsenalStats)
        if (stat)
            stat->Desetup();
}

} // namespace UISystem
