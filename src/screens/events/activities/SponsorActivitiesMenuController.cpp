/*
 * Runs the page with the road of fame, from the player's fame info to filled rows and the windows
 * behind them. A change of the fame info rebuilds the road and then reloads the list, whose cells
 * are filled by index from that road. Taps on cells come back through handlers and open the towers
 * or the sponsors, and the choice of a tower is raised to the outside as an event. Until the first
 * show has been played, focus on the page starts a ride from the end of the road to the player.
 * The gold button follows the same fame info, with a timer for the next day's gold.
 */
#include "screens/events/activities/SponsorActivitiesMenuController.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "core/data/ConfigLocator.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/ShortStat.h"
#include "core/data/constants/Player.h"
#include "core/services/CoreServices.h"
#include "core/services/SetPlayerAttribute.h"
#include "engine/base/TimeHelper.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundTypes.h"
#include "foundation/utilities/MathExtensions.h"
#include "integrations/ClientAnalytic.h"
#include "model/Lookups.h"
#include "model/entities/ChestTemplates.h"
#include "model/entities/Templates.h"
#include "model/fame/FameLevels.h"
#include "model/fame/FameMessages.h"
#include "model/fame/FameProgress.h"
#include "model/fame/Sponsors.h"
#include "model/fame/Towers.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ItemCardVisuals.h"
#include "screens/events/PlayerFame.h"
#include "screens/events/sponsors/SponsorWindow.h"
#include "screens/events/towers/TowerChooseScreenController.h"
#include "ui/widgets/ItemFlow.h"
#include "ui/windows/EffectView.h"

using namespace Shared::Messages;
using Client::ConfigLocator;
using Client::EntityTemplatesHolder;
using Client::LocalConfigHolder;
using Engine::Text;
using Entities::EntityType;
using Entities::Templates::IUpgradeableEntityTemplate;
using Entities::Templates::UnlockCondition;
using Models::Attributes::BooleanAttribute;

namespace UISystem {

using CellType = SponsorRoad::CellType;

namespace {

const std::string_view FIRST_SHOW_ATTRIBUTE =
    Engine::EnumName(Game::Constants::PlayerAttributsName::FirstShowSponsorActivities);

// An attribute that is missing or of another type counts as false, as the cast then gives null.
bool IsTrue(const std::shared_ptr<Models::Attributes::PlayerAbstractAttribute>& attribute)
{
    const auto value = std::dynamic_pointer_cast<BooleanAttribute>(attribute);
    return value && value->Value;
}

} // namespace

// Despite its name, _isFirstShow is true once the first show has been played: it starts from the
// saved attribute, and HandleFirstShowAnimationStop sets it at the end of the ride.
SponsorActivitiesMenuController::SponsorActivitiesMenuController(Client::CoreLoop::CoreServices& services,
                                                                 const MetaMenuObjectProvider& objectProvider)
    : _services(services)
    , _objectProvider(objectProvider)
    , _fameLevelConfig(ConfigLocator::GetTypedConfig<Configs::FameLevelConfig>())
    , _pveLevelConfig(ConfigLocator::GetTypedConfig<Configs::PVELevelConfig>())
    , _sponsorsConfig(ConfigLocator::GetTypedConfig<Configs::SponsorsConfig>())
    , _itemFlowController(std::make_shared<ItemFlowController>())
    , _freeGold(services.NetworkLayer(), {*this, &SponsorActivitiesMenuController::OnFreeGoldGained})
    , _isFirstShow(IsTrue(services.PlayerData().GetAttribute(FIRST_SHOW_ATTRIBUTE)))
{
}

SponsorActivitiesMenuController::~SponsorActivitiesMenuController() = default;

void SponsorActivitiesMenuController::OnWindowDidShow()
{
    // The items have to be collected before the list draws, since the level rows read them from
    // this map.
    FillUnlockedItemMap();
    SponsorActivitiesMenuView& view = *LocalView();
    view._car->Owner()->SetActive(false);
    view._scrollView->Setup(*this, *this);
    Bind(_subscriptions, _services.PlayerData().FameInfo(), [this](const auto&) { OnFameInfoChanged(); });
    view._scrollView->ResetScroll();
    _subscriptions.Add(view._btnInfo->Command().OnClick, {*this, &SponsorActivitiesMenuController::OnInfoClick});
    _subscriptions.Add(view._btnFreeGold->Command().OnClick,
                       {*this, &SponsorActivitiesMenuController::OnFreeGoldClick});
    TryToShowLastPlayedStep();
}

void SponsorActivitiesMenuController::OnWindowWillHide()
{
    // This drops the waiting update of the gold button, which would otherwise reach for the view
    // after the window is gone.
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    // A ride that is cut short still holds the blocker, so it is released here. The attribute is
    // not saved then, and the ride can play again another time.
    if (const auto firstShow = std::exchange(_firstShow, nullptr)) {
        firstShow->Kill();
        WindowsPool::Instance().HideTransparentBlocker();
    }
    if (const SponsorActivitiesMenuView* view = LocalView())
        view->_scrollView->Clear();
}

// --- The road

void SponsorActivitiesMenuController::FillUnlockedItemMap()
{
    // The window can be shown more than once, and without this the items would be added twice.
    _unlockedItemsMap.clear();
    for (const EntityType type : {EntityType::Character, EntityType::Shoes, EntityType::Glasses, EntityType::Gloves,
                                  EntityType::Workout, EntityType::Accessory, EntityType::Ball})
        for (const auto& item : _services.TemplateHolder().GetTemplatesOfType(type)) {
            const auto* unlocked = dynamic_cast<const IUpgradeableEntityTemplate*>(item.get());
            if (unlocked && unlocked->UnlockCondition == UnlockCondition::Fame)
                _unlockedItemsMap[unlocked->FameLevel].push_back(item);
        }
    // Items go by rising rarity, and those of the same rarity keep the order in which the types
    // and templates were gone through.
    for (auto& [level, items] : _unlockedItemsMap)
        std::ranges::stable_sort(items, {}, [](const auto& item) { return item->Rarity; });
}

int64_t SponsorActivitiesMenuController::Followers() const
{
    return Client::ShortStatOf(_services.PlayerData()).Followers;
}

void SponsorActivitiesMenuController::OnFameInfoChanged()
{
    UpdateFreeGoldState();
    // The rows have to be rebuilt before the reload, because the list reads their count, types and
    // contents from _road.
    UpdateCellDataList();
    LocalView()->_scrollView->ReloadData();
}

void SponsorActivitiesMenuController::UpdateCellDataList()
{
    // The old road goes first, so that a missing config leaves an empty road and not an outdated
    // one.
    _road = {};
    if (!_fameLevelConfig)
        return;
    // Followers are counted in 64 bits but the road takes 32, so 3,000,000,000 is cut to
    // 2,147,483,647 and does not turn negative.
    constexpr int64_t MOST = std::numeric_limits<int32_t>::max();
    const auto followers = static_cast<int32_t>(std::min(Followers(), MOST));
    _road = SponsorRoad::Build(*_fameLevelConfig, followers, _sponsorsConfig.get(),
                               _services.PlayerData().FameInfo().Get().get());
    for (auto& row : _road.Cells)
        if (row.Type == CellType::Step)
            FillChestIconForStep(row);
}

void SponsorActivitiesMenuController::FillChestIconForStep(SponsorRoad::SponsorCellData& row) const
{
    if (!row.IsUnlocked() || row.PVELevels.empty() || !_pveLevelConfig)
        return;
    // The chest shown is that of the first tower that is not won yet.
    auto next = std::ranges::find_if_not(
        row.PVELevels, [&](const Text& tower) { return Client::PlayerFame::IsTowerWon(row.StepProgress, tower); });
    // With all towers won the search ends behind the list, so it steps back to the last one. The
    // check for an empty list above makes this step possible.
    if (next == row.PVELevels.end())
        --next;
    const auto tower = _pveLevelConfig->GetPveLevel(*next);
    if (!tower)
        return;
    if (const auto chest = _services.TemplateHolder().GetVisualChestData(tower->ChestId))
        row.ChestIconName = chest->Icon;
    // The number counts from one: with three towers and just the first won, the second is next and
    // this gives 2.
    row.TowerType = static_cast<int32_t>(next - row.PVELevels.begin()) + 1;
}

std::string SponsorActivitiesMenuController::GetCellTypeKeyForIndex(int index)
{
    return std::string(Engine::EnumName(_road.Cells[static_cast<size_t>(index)].Type));
}

void SponsorActivitiesMenuController::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    const auto& row = _road.Cells[static_cast<size_t>(index)];
    const auto& visuals = LocalConfigHolder::Default();
    const Client::FameLevelVisualData* level = visuals.VisualFameLevelConfig->GetFameLvlData(row.LevelId);
    const Client::SponsorVisualData* sponsor = visuals.VisualSponsorConfig->GetSponsorData(row.SponsorId);
    const UIDynamicScrollView& list = *LocalView()->_scrollView;
    // Only a pull beyond the list's edge counts, and a negative share becomes zero. With a height
    // of 1000 and a share of 0.1, the ground goes on for 100 more.
    const float dragOffset =
        Engine::Rectangle::Of(*list.Owner()).Height() * std::max(list.DragElasticityOffsetPercent(), 0.0f);
    // The whole part of the progress is the row the player is on, and the rest the share of its
    // road. At 3.4, row 2 is full, row 3 is filled to 0.4 and row 4 is empty.
    const float place = _road.FollowersProgress - static_cast<float>(index);
    const float fill = std::clamp(place, 0.0f, 1.0f);

    if (auto* start = dynamic_cast<SponsorActivitiesStartCell*>(&cell)) {
        start->Setup(level, dragOffset, fill, visuals.VisualFameLevelConfig->StartFillerDecors);
    } else if (auto* finish = dynamic_cast<SponsorActivitiesFinishCell*>(&cell)) {
        finish->Setup(level, dragOffset, visuals.VisualFameLevelConfig->FinishFillerDecors);
        return; // The car never comes so far.
    } else if (auto* separator = dynamic_cast<SponsorActivitiesSeparatorCell*>(&cell)) {
        // A separator joins the grounds of two levels, so it needs a row after it and must not be
        // the last one of the road.
        const int32_t next = _road.Cells[static_cast<size_t>(index) + 1].LevelId;
        separator->Setup(level, visuals.VisualFameLevelConfig->GetFameLvlData(next), fill);
    } else if (auto* levelCell = dynamic_cast<SponsorActivitiesLevelCell*>(&cell); levelCell && level) {
        // A level that unlocks nothing gets an empty list here, as the map adds the missing entry.
        levelCell->Setup(*level, sponsor, row, fill, _unlockedItemsMap[row.LevelId], _services.TemplateHolder());
    } else if (auto* step = dynamic_cast<SponsorActivitiesStepCell*>(&cell); step && level) {
        const auto unviewed = _services.PlayerData().GetUnviewedActivities();
        const auto chest = row.ChestIconName.empty()
            ? nullptr
            : LoadItemSprite(EntityTemplatesHolder::GetPathToChestIcon(row.ChestIconName));
        step->Setup(*level, sponsor, row, fill, chest, std::ranges::find(unviewed, row.StepId) != unviewed.end());
    }
    // The upper bound is left out so that just one row takes the car: at exactly 4.0 it stands at
    // the start of row 4, and row 3, though full, does not claim it.
    if (auto* road = dynamic_cast<SponsorActivitiesCell*>(&cell); road && place >= 0.0f && place < 1.0f)
        road->PlaceCar(LocalView()->_car.Get(), Followers());
}

void SponsorActivitiesMenuController::CellWillDraw(UIScrollViewCell& cell)
{
    if (auto* step = dynamic_cast<SponsorActivitiesStepCell*>(&cell))
        cell.Handlers.Add(step->OnStepClick, {*this, &SponsorActivitiesMenuController::HandleStepClicked});
    if (auto* level = dynamic_cast<SponsorActivitiesLevelCell*>(&cell))
        cell.Handlers.Add(level->OnSponsorClick, {*this, &SponsorActivitiesMenuController::ShowSponsors});
}

// --- Where it stands

void SponsorActivitiesMenuController::ScrollToPlayer(bool animated)
{
    // The height is that of the row, of the sign of a level that was just reached below it, and of the buttons.
    constexpr float LOWEST = 624.0f + 206.0f + 160.0f;
    UIDynamicScrollView& list = *LocalView()->_scrollView;
    const float half = Engine::Rectangle::Of(*list.Owner()).Height() * 0.5f;
    // The target is the row after the player's, or the last row if there is none: at 3.4 it is row
    // 4.
    const int next = static_cast<int>(std::floor(_road.FollowersProgress)) + 1;
    // The offset is half of the list's height but at least 990, the sum of the three heights. A
    // list 2400 high gives 1200, and one 1600 high gives 990 instead of 800.
    list.ScrollToIndexWithOffset(std::min(next, GetCellsCount() - 1), {0.0f, std::max(half, LOWEST)}, animated);
}

void SponsorActivitiesMenuController::ScrollToEnd()
{
    LocalView()->_scrollView->ScrollToIndex(GetCellsCount() - 1, /*animated=*/false);
}

void SponsorActivitiesMenuController::SetPageActive(bool active)
{
    // A repeated call with the same state must not move the list from where the player has
    // scrolled it.
    if (active == IsPageActive())
        return;
    MenuPage::SetPageActive(active);
    if (!active || _road.Cells.empty())
        return;
    // Before the first show has been played the list waits at the end of the road, where the ride
    // begins.
    if (_isFirstShow)
        ScrollToPlayer(/*animated=*/false);
    else
        ScrollToEnd();
}

void SponsorActivitiesMenuController::OnPageFocus()
{
    MenuPage::OnPageFocus();
    // Focus can come again while the ride is on, and the check of _firstShow keeps a second one
    // from starting.
    if (_isFirstShow)
        LocalView()->_scrollView->ReloadData();
    else if (!_firstShow && !_road.Cells.empty())
        PlayFirstShow();
    UpdateFreeGoldButton();
}

void SponsorActivitiesMenuController::PlayFirstShow()
{
    constexpr float LOOK_SECONDS = 0.5f;
    WindowsPool::Instance().ShowTransparentBlocker();
    _subscriptions.Add(LocalView()->_scrollView->OnScrollStop,
                       {*this, &SponsorActivitiesMenuController::HandleFirstShowAnimationStop});
    // The jump comes before the timeline is made. If it raises a stop at once, _firstShow is still
    // null and the handler ignores it.
    ScrollToEnd();
    _firstShow = Engine::Timeline::Make();
    _firstShow->SetOwner(*this);
    _firstShow->AppendWait(LOOK_SECONDS);
    _firstShow->AppendCall([this] { ScrollToPlayer(/*animated=*/true); });
}

void SponsorActivitiesMenuController::HandleFirstShowAnimationStop()
{
    // The list also stops after ordinary scrolling. Only a stop during the ride finds a timeline
    // here, so the attribute is sent and the blocker released once.
    if (!std::exchange(_firstShow, nullptr))
        return;
    Client::SetPlayerAttribute<BooleanAttribute>(_services.NetworkLayer(), FIRST_SHOW_ATTRIBUTE, true);
    _isFirstShow = true;
    WindowsPool::Instance().HideTransparentBlocker();
}

// --- The towers

void SponsorActivitiesMenuController::HandleStepClicked(int32_t levelId, const Text& stepId)
{
    const Text id = stepId; // The id is copied, as the row that it belongs to may be filled anew.
    _services.ClientAnalytic().TrackEvent("pve_activity_tap", {{"pve_step_id", id.Str()}});
    // A level or step that the configs don't have ends the call without a window. This matters for
    // the last played step too, whose ids come from saved match data.
    const auto level = _fameLevelConfig ? _fameLevelConfig->GetFameLevelById(levelId) : nullptr;
    if (!level)
        return;
    const auto step = FindBy(level->FameSteps, &Configs::FameStep::FameStepId, id);
    if (!step)
        return;
    _services.PlayerData().MarkPVEActivityViewed(id);
    const auto window = std::make_shared<TowerChooseScreenController>(_services, step, levelId);
    window->OnPlayClicked.Add({*this, &SponsorActivitiesMenuController::OnTowerChosen});
    WindowsPool::Instance().ShowWindow(window, WindowLayer::Blocker);
}

void SponsorActivitiesMenuController::OnTowerChosen(int32_t levelId, const Text& stepId, const Text& pveLevelId)
{
    _services.ClientAnalytic().TrackEvent("pve_level_play_tap", {{"pve_level_id", pveLevelId.Str()}});
    OnPVELevelStart.Raise(levelId, stepId, pveLevelId);
    // The step is remembered so that the next show of this window can open its towers again
    // through TryToShowLastPlayedStep.
    _services.PlayerData().LastPVEMatchData().Setup(levelId, stepId);
}

void SponsorActivitiesMenuController::TryToShowLastPlayedStep()
{
    // This is a copy, so the ids stay the same while the step is opened. It goes the way of a tap,
    // and is tracked as one.
    const Client::LastPVEMatchData last = _services.PlayerData().LastPVEMatchData();
    if (!last.IsEmpty())
        HandleStepClicked(last.FameLvlID, last.ActivityID);
}

void SponsorActivitiesMenuController::ShowSponsors()
{
    WindowsPool::Instance().ShowWindow(std::make_shared<SponsorWindowController>(_services), WindowLayer::High);
}

void SponsorActivitiesMenuController::OnInfoClick(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("pve_rules");
    WindowsPool::Instance().ShowWindow(std::make_shared<PVERulesWindowController>(), WindowLayer::High);
}

// --- The gold of the day

void SponsorActivitiesMenuController::UpdateFreeGoldButton()
{
    const auto& fame = _services.PlayerData().FameInfo().Get();
    // Without fame info or gold info there is nothing to take, so the gold counts as gained and
    // the button stays off.
    const bool isGained = !fame || !fame->GoldInfo || fame->GoldInfo->IsGaned(TimeHelper::UnixNow());
    LocalView()->_btnFreeGold->SetState(isGained ? ButtonState::Disabled : ButtonState::Normal);
    LocalView()->_btnFreeGold->SetEnable(!isGained);
}

void SponsorActivitiesMenuController::UpdateFreeGoldState()
{
    // The action is made from the same object and method each time, so it matches the one
    // scheduled before, and no more than one update is left waiting.
    const Engine::Action<> update(*this, &SponsorActivitiesMenuController::UpdateFreeGoldState);
    Director::Instance().StateScheduler().Unschedule(update);
    UpdateFreeGoldButton();
    const auto& fame = _services.PlayerData().FameInfo().Get();
    const int32_t now = TimeHelper::UnixNow();
    // A timer is needed only while the gold is gained. It waits until the next gold, at least one
    // second: 60 if that is due at 1000 and now is 940, and 1 if it is due already.
    if (fame && fame->GoldInfo && fame->GoldInfo->IsGaned(now))
        Director::Instance().StateScheduler().Schedule(
            update, static_cast<float>(std::max(fame->GoldInfo->GetNextDailyGold() - now, 1)));
}

void SponsorActivitiesMenuController::OnFreeGoldClick(UIButton& button)
{
    // The button goes off before the request is sent, so that a second tap can't ask again while
    // the answer is on its way.
    button.SetState(ButtonState::Disabled);
    button.SetEnable(false);
    _services.ClientAnalytic().TrackEvent("pve_free_gold_tap");
    _freeGold.Send(std::make_shared<Fame::GainDailyPVEGoldRequest>());
}

void SponsorActivitiesMenuController::OnFreeGoldGained(const std::shared_ptr<Fame::GainDailyPVEGoldResponse>& response)
{
    // The answer may come after the window was closed, when there is no button left to update or
    // to let the coins fly from.
    if (!IsActive())
        return;
    if (!response || response->Error)
        return UpdateFreeGoldButton(); // The gold can be asked for again.
    _services.ClientAnalytic().TrackEvent("pve_free_gold_success");
    // The window of the flow has to be open before the coins are played in it. They fly from the
    // button to the gold counter, or get a null target if the provider has no counter.
    WindowsPool::Instance().ShowWindow(_itemFlowController, Layer());
    _itemFlowController->Play(LocalView()->_btnFreeGold->Owner(),
                              _objectProvider.GoldCoinRoot ? _objectProvider.GoldCoinRoot->Owner() : nullptr,
                              ItemFlowController::FlowType::Gold, SoundTypes::PVECollectFreeGold);
}

} // namespace UISystem
