/*
 * Keeps the top bar of the menu in step with the player's rating, silver and gold, and turns
 * clicks on it into events for others. When the window shows, it binds the labels to the player's
 * data, connects the buttons and puts its icons and labels into a provider shared with other code.
 * Last, it may set the figures back to what they were before the latest match. The provider is
 * emptied when the window hides.
 */
#include "screens/meta/TopMenuController.h"

#include <algorithm>

#include "core/data/PlayerData.h"
#include "core/data/VocabularyKeys.h"
#include "core/services/CoreServices.h"
#include "foundation/PlayerStorage.h"
#include "screens/system/SettingsController.h"
#include "tutorial/TutorialModule.h"
#include "ui/windows/UIUtils.h"

using Shared::Messages::MatchCompleted;

namespace UISystem {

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
    Bind(_subscriptions, player.CurrenrySilver(), {*this, &TopMenuController::ShowSilver});
    Bind(_subscriptions, player.CurrenryGold(), {*this, &TopMenuController::ShowGold});

    TopMenuView& view = *LocalView();
    _subscriptions.Add(view.UserPic->Command().OnClick, {*this, &TopMenuController::OnSettingsClick});
    _subscriptions.Add(view.BtnSilver->Command().OnClick, [this](UIButton&) { OnSilverButtonClicked.Raise(); });
    _subscriptions.Add(view.BtnGold->Command().OnClick, [this](UIButton&) { OnGoldButtonClicked.Raise(); });
    _subscriptions.Add(view.RatingTooltipButton->OnTooltipClick, [this] { OnRatingTooltipClicked.Raise(); });

    // Other holders of the provider reach these objects only while the window is shown, as
    // OnWindowDidHide resets them.
    _objectProvider = {view.SilverIcon, view.GoldIcon, view.RatingLbl->Rectangle(), view.SilverLbl, view.RatingLbl};
    // Comes after the bindings, so that a current value written by them cannot replace a lowered
    // one.
    CheckLastGameResult();
}

void TopMenuController::OnWindowDidHide() { _objectProvider = {}; }

void TopMenuController::ShowRating(const int32_t& rating) { LocalView()->RatingLbl->SetText(std::to_string(rating)); }

void TopMenuController::ShowSilver(const uint64_t& silver)
{
    LocalView()->SilverLbl->SetText(UIUtils::CurrencyFormat(silver));
}

void TopMenuController::ShowGold(const uint64_t& gold) { LocalView()->GoldLbl->SetText(UIUtils::CurrencyFormat(gold)); }

void TopMenuController::OnSettingsClick(UIButton& /*button*/)
{
    OnSettingsButtonClicked.Raise();
    WindowsPool::Instance().ShowWindow(_settingsController, WindowLayer::High);
}

// Changes only the labels, not the player's data, so the next change of a bound value writes the
// true figure again.
void TopMenuController::CheckLastGameResult()
{
    const Client::IPlayerData& player = _services.PlayerData();
    const auto match = player.LastMatchData().LastMatchCompleted().Get();
    // Leaves the current figures when there is no real match, when this match was the last one
    // shown, or during stage six of the tutorial.
    if (!match || match->RequestId == Shared::Messages::DEFAULT_REQUEST_ID
        || PlayerStorage::GetString(Client::Vocabulary::LAST_SHOWED_MATCH_GUID) == match->MatchId.ToString()
        || _services.TutorialModule().IsStageActive(Tutorial::TutorialStage::Six))
        return;
    const uint64_t silver = player.CurrenrySilver().Get();
    if (match->State == MatchCompleted::CompletedState::Win && match->Rewards) {
        // A rating of 1000 after a win of 30 is shown as 970, and the result does not go below 0.
        ShowRating(std::max(player.Rating().Get() - match->Rewards->AddRating, 0));
        // The min guards the unsigned subtraction: 500 silver with a reward of 200 shows 300, but
        // 100 silver with the same reward shows 0.
        ShowSilver(silver - std::min(silver, match->Rewards->AddSilver));
    }
    // Bought back with an advertisement after a defeat.
    if (const uint64_t returned = player.LastMatchData().ReturnedSilver)
        ShowSilver(silver - std::min(silver, returned));
}

} // namespace UISystem
