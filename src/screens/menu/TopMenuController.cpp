/*
 * Keeps the rating, silver and gold on screen in step with the player's data and passes taps on as
 * events. Both money counters show the balance less what Uncollected returns, so money in unopened
 * boxes stays out of sight. A changed balance counts up through OnSilverChanged or OnGoldChanged,
 * while FlyIn hands an amount to the counters when the bar can be seen. After a match that was not
 * shown yet, CheckLastGameResult puts older numbers back over the current ones.
 */
#include "screens/menu/TopMenuController.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "core/tutorial/TutorialModule.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/UserInterface.h"
#include "foundation/PlayerStorage.h"
#include "screens/system/SettingsController.h"
#include "ui/windows/WindowMotion.h"

using Shared::Messages::MatchCompleted;

namespace UISystem {

namespace {

/// Takes a part from a sum, or all when the part is more.
uint64_t Without(uint64_t sum, uint64_t part) { return sum - std::min(sum, part); }

} // namespace

TopMenuController::TopMenuController(Client::CoreLoop::CoreServices& services, MetaMenuObjectProvider& objectProvider)
    : _services(services)
    , _objectProvider(objectProvider)
    , _settingsController(std::make_shared<SettingsController>(services, /*inMetaState=*/true))
{
}

void TopMenuController::OnWindowDidShow()
{
    const Client::IPlayerData& player = _services.PlayerData();
    Bind(_subscriptions, player.Rating(), {*this, &TopMenuController::ShowRating});
    TopMenuView& view = *LocalView();
    // The counters get their label, icon and coin flow before ShowCollected below writes the first
    // numbers into them.
    _silver.Attach(*view.SilverLbl, *view.SilverIcon, *view.SilverFlow);
    _gold.Attach(*view.GoldLbl, *view.GoldIcon, *view.GoldFlow);
    // Silver and gold are bound silently because ShowCollected sets their first numbers at once.
    // Their handlers would count up from the previous balance instead.
    Bind(_subscriptions, player.CurrenrySilver(), {*this, &TopMenuController::OnSilverChanged}, /*silent=*/true);
    Bind(_subscriptions, player.CurrenryGold(), {*this, &TopMenuController::OnGoldChanged}, /*silent=*/true);
    ShowCollected();

    _subscriptions.Add(view.UserPic->Command().OnClick, {*this, &TopMenuController::OnSettingsClick});
    _subscriptions.Add(view.BtnSilver->Command().OnClick, [this](UIButton&) { OnSilverButtonClicked.Raise(); });
    _subscriptions.Add(view.BtnGold->Command().OnClick, [this](UIButton&) { OnGoldButtonClicked.Raise(); });
    _subscriptions.Add(view.RatingTooltipButton->OnTooltipClick, [this] { OnRatingTooltipClicked.Raise(); });

    // The provider is shared by reference, so filling it here lets its other users find the icons
    // and labels of this view.
    _objectProvider = {view.SilverIcon, view.GoldIcon, view.RatingLbl->Rectangle(), view.SilverLbl, view.RatingLbl};
    // Has to come last, since it overwrites numbers that the rating's binding and ShowCollected
    // have just put on the bar.
    CheckLastGameResult();
}

// Empties the shared provider so that it does not go on naming parts of a hidden view.
void TopMenuController::OnWindowDidHide() { _objectProvider = {}; }

void TopMenuController::ShowRating(const int32_t& rating) { LocalView()->RatingLbl->SetText(std::to_string(rating)); }

/// Gives what lies in boxes that were not opened yet.
RewardQueue::Money TopMenuController::Uncollected() const
{
    using Tutorial::TutorialModule;
    // What the coach's box holds is the player's from the start.
    return _services.TutorialModule().IsStageActive(Tutorial::TutorialStage::Third)
        ? RewardQueue::Money{.Silver = TutorialModule::FIRST_CHEST_SILVER}
        : _services.RewardQueue().Uncollected();
}

void TopMenuController::ShowCollected()
{
    const Client::IPlayerData& player = _services.PlayerData();
    const RewardQueue::Money uncollected = Uncollected();
    // The subtraction stops at zero, which matters for unsigned numbers: 100 silver with 150
    // uncollected shows 0 and does not wrap round to a huge value.
    _silver.Show(Without(player.CurrenrySilver().Get(), uncollected.Silver));
    _gold.Show(Without(player.CurrenryGold().Get(), uncollected.Gold));
}

void TopMenuController::OnSilverChanged(const uint64_t& silver)
{
    // The same uncollected sum is taken from both ends of the count. With 100 uncollected, a
    // change from 500 to 800 counts from 400 to 700.
    const uint64_t uncollected = Uncollected().Silver;
    _silver.CountUp(Without(_services.PlayerData().CurrenrySilver().GetPrev(), uncollected),
                    Without(silver, uncollected));
}

void TopMenuController::OnGoldChanged(const uint64_t& gold)
{
    const uint64_t uncollected = Uncollected().Gold;
    _gold.CountUp(Without(_services.PlayerData().CurrenryGold().GetPrev(), uncollected), Without(gold, uncollected));
}

/// Answers whether the bar is behind a window that fills the screen, or that will do so once it has faded in.
bool TopMenuController::IsCovered() const
{
    // Two tests are needed: the cover found for this camera tells of what hides the screen now,
    // and the search through the active windows finds animated pages sorted above the bar that may
    // still be fading in.
    const Engine::Canvas& canvas = *Engine::Canvas::Of(*LocalView()->Owner());
    const auto isPageAbove = [&](const WindowsPool::Window& window) {
        Engine::SceneObject* page = window->View() ? window->View()->Owner() : nullptr;
        return page && page->FindBehaviour<UIPageAnimator>() && Engine::Canvas::Of(*page)->Sorting() > canvas.Sorting();
    };
    const auto covers = Engine::UserInterface::Current().Covers();
    const Engine::DrawCover* cover = Engine::FindCover(covers, canvas.Camera());
    return (cover && cover->Sorting > canvas.Sorting())
        || std::ranges::any_of(WindowsPool::Instance().ActiveWindows(), isPageAbove);
}

void TopMenuController::FlyIn(uint64_t silver, uint64_t gold)
{
    // Even without the flight the counters have to reach the right totals, so they are set
    // directly.
    if (IsCovered())
        return ShowCollected(); // Nobody would see it fly.
    const Client::IPlayerData& player = _services.PlayerData();
    const RewardQueue::Money uncollected = Uncollected();
    const Engine::Vector3 middle = LocalView()->Owner()->Position();
    // The second argument is the total after the flight, read from the current balance. The
    // balance must therefore already include the silver that flies in, as it is not added here.
    _silver.FlyIn(silver, Without(player.CurrenrySilver().Get(), uncollected.Silver), middle);
    _gold.FlyIn(gold, Without(player.CurrenryGold().Get(), uncollected.Gold), middle);
}

void TopMenuController::OnSettingsClick(UIButton& /*button*/)
{
    OnSettingsButtonClicked.Raise();
    // The settings controller is made once in the constructor and shown again at every tap.
    WindowsPool::Instance().ShowWindow(_settingsController, WindowLayer::High);
}

void TopMenuController::CheckLastGameResult()
{
    // Leaves the bar as it is when there is no match, when the match carries the default request
    // id, when its id equals the stored one, or during the sixth tutorial stage.
    const Client::IPlayerData& player = _services.PlayerData();
    const auto match = player.LastMatchData().LastMatchCompleted().Get();
    if (!match || match->RequestId == Shared::Messages::DEFAULT_REQUEST_ID
        || PlayerStorage::GetString(Client::Vocabulary::LAST_SHOWED_MATCH_GUID) == match->MatchId.ToString()
        || _services.TutorialModule().IsStageActive(Tutorial::TutorialStage::Six))
        return;
    // This is the full balance, without the uncollected part taken off. If a win added 200 to
    // reach 1000, the counter shows 800. Should ReturnedSilver be set as well, the later Show
    // replaces that number. Gold keeps what ShowCollected gave it.
    const uint64_t silver = player.CurrenrySilver().Get();
    if (match->State == MatchCompleted::CompletedState::Win && match->Rewards) {
        // A rating of 120 after a gain of 30 goes back to 90, and the lower bound keeps it from
        // falling below 0.
        ShowRating(std::max(player.Rating().Get() - match->Rewards->AddRating, 0));
        _silver.Show(Without(silver, match->Rewards->AddSilver));
    }
    // This silver was bought back with an advertisement after a defeat.
    if (const uint64_t returned = player.LastMatchData().ReturnedSilver)
        _silver.Show(Without(silver, returned));
}

} // namespace UISystem
