#include "screens/progress/leagues/LeaguePromotionModule.h"

#include "core/data/ConfigLocator.h"
#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/services/CoreServices.h"
#include "integrations/ClientAnalytic.h"
#include "model/entities/Entities.h"
#include "model/leagues/LeagueMessages.h"
#include "model/leagues/LeagueSeason.h"
#include "model/leagues/LeaguesConfig.h"
#include "network/NetworkLayer.h"
#include "resources/ResourceSystem.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/arsenal/RewardQueue.h"
#include "screens/progress/LeagueModule.h"
#include "screens/progress/leagues/LeagueInfoPopup.h"
#include "screens/progress/leagues/NewLeaguePopup.h"
#include "ui/windows/ServiceWindows.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages::Leagues;
using namespace UISystem;
using Shared::Messages::CurrencyType;
using Shared::Messages::Configs::LeaguesConfig;

namespace Client {

LeaguePromotionModule::LeaguePromotionModule(CoreLoop::CoreServices& services)
    : _services(services)
    , _request(services.NetworkLayer(), {*this, &LeaguePromotionModule::OnPromoteLeagueResponse})
{
    _request.OnLate.Add({*this, &LeaguePromotionModule::GiveUp});
}

LeaguePromotionModule::~LeaguePromotionModule() { StopWaiting(); }

// --- Whether

bool LeaguePromotionModule::FindStep(Step& step) const
{
    const auto& leagues = _services.PlayerData().Leagues().Get();
    if (!leagues || !leagues->CurrentLeagueInfo || !leagues->PreviousLeagueInfo)
        return false;
    const auto config = ConfigLocator::BorrowTypedConfig<LeaguesConfig>();
    const auto now = config ? config->GetById(leagues->CurrentLeagueInfo->LeagueId) : nullptr;
    const auto before = config ? config->GetById(leagues->PreviousLeagueInfo->LeagueId) : nullptr;
    if (now && before)
        step = {now->Order - before->Order, now->PromotionRange < 0};
    return now && before;
}

bool LeaguePromotionModule::ShouldShowLeaguePromotion() const
{
    if (_services.LeagueModule().UnseenPromotion)
        return true;
    Step step;
    if (!FindStep(step))
        return false;
    const auto& reward = _services.PlayerData().Leagues().Get()->PreviousLeagueInfo->Reward;
    return reward && !reward->Claimed && (step.Difference > 0 || (step.Difference == 0 && step.IsHighest));
}

// --- The way up

void LeaguePromotionModule::ShowLeaguePromotion()
{
    if (_services.LeagueModule().UnseenPromotion)
        return ShowLastSeason();
    _request.Send(std::make_shared<PromoteLeagueRequest>());
    // The blocker keeps the player from starting a match, as the leagues would open over the search for an opponent.
    WindowsPool::Instance().ShowTransparentBlocker();
    _waitingWindow = std::make_shared<WaitingWindowController>();
    WindowsPool::Instance().ShowWindow(_waitingWindow, WindowLayer::System);
}

void LeaguePromotionModule::GiveUp()
{
    StopWaiting();
    OnLeaguePromotionEnded.Raise();
}

void LeaguePromotionModule::StopWaiting()
{
    if (const auto window = std::exchange(_waitingWindow, nullptr)) {
        WindowsPool::Instance().HideWindow(window);
        WindowsPool::Instance().HideTransparentBlocker();
    }
}

void LeaguePromotionModule::OnPromoteLeagueResponse(const std::shared_ptr<PromoteLeagueResponse>& answer)
{
    if (!answer)
        return GiveUp();
    const bool isLate = !_waitingWindow;
    StopWaiting();
    if (answer->Error)
        return;
    if (isLate)
        _services.RewardQueue().WhenMenuIsFree({*this, &LeaguePromotionModule::ShowLastSeason});
    else
        ShowLastSeason();
}

void LeaguePromotionModule::ShowLastSeason()
{
    _services.ClientAnalytic().TrackEvent("leagues_show_newleague_popup");
    _leagueInfoPopup = std::make_shared<LeagueInfoPopupController>(_services);
    _leagueInfoPopup->OnWindowWasHidden.Add({*this, &LeaguePromotionModule::OnLastSeasonHidden});
    WindowsPool::Instance().ShowWindow(_leagueInfoPopup, WindowLayer::High);
    _leagueInfoPopup->ShowPreviousLeagueLayout();
}

void LeaguePromotionModule::OnLastSeasonHidden(BaseController& popup)
{
    popup.OnWindowWasHidden.Remove({*this, &LeaguePromotionModule::OnLastSeasonHidden});
    const auto promotion = std::exchange(_services.LeagueModule().UnseenPromotion, nullptr);
    const auto& rewards = promotion->Rewards;
    ChestOpenHelper(_services).OpenReward(rewards.empty() ? nullptr : rewards.front(), "league",
                                          {*this, &LeaguePromotionModule::ShowNewLeague});
}

std::shared_ptr<NewLeaguePopupController>
LeaguePromotionModule::MakeNewLeaguePopup(const LeagueVisualConfigData& visual)
{
    const auto& textures = *LocalConfigHolder::Default().VisualNewLeagueConfig;
    const auto popup = std::make_shared<NewLeaguePopupController>();
    popup->SetLeagueIcon(
        Localization::GetTranslation(visual.Name),
        ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(EntityTemplatesHolder::GetPathToLeagueIcon(visual.Icon)),
        textures.GetLeagueTexture(visual.Glow), textures.GetLeagueTexture(visual.GlossMask));
    return popup;
}

void LeaguePromotionModule::ShowNewLeague()
{
    Step step;
    const bool hasStayed = FindStep(step) && step.Difference == 0 && step.IsHighest;
    const auto& leagues = _services.PlayerData().Leagues().Get();
    const LeagueVisualConfigData* visual = hasStayed || !leagues || !leagues->CurrentLeagueInfo
        ? nullptr
        : _services.TemplateHolder().GetVisualLeagueData(leagues->CurrentLeagueInfo->LeagueId);
    if (!visual)
        return ShowLadder();
    _newLeaguePopup = MakeNewLeaguePopup(*visual);
    _newLeaguePopup->OnWindowWasHidden.Add({*this, &LeaguePromotionModule::OnNewLeagueHidden});
    WindowsPool::Instance().ShowWindow(_newLeaguePopup, WindowLayer::High);
}

void LeaguePromotionModule::OnNewLeagueHidden(BaseController& popup)
{
    popup.OnWindowWasHidden.Remove({*this, &LeaguePromotionModule::OnNewLeagueHidden});
    _newLeaguePopup.reset();
    ShowLadder();
}

void LeaguePromotionModule::ShowLadder()
{
    _leagueInfoPopup->OnWindowWasHidden.Add({*this, &LeaguePromotionModule::OnLadderHidden});
    WindowsPool::Instance().ShowWindow(_leagueInfoPopup, WindowLayer::High);
    _leagueInfoPopup->ShowLeaguePromotion();
}

void LeaguePromotionModule::OnLadderHidden(BaseController& popup)
{
    popup.OnWindowWasHidden.Remove({*this, &LeaguePromotionModule::OnLadderHidden});
    _leagueInfoPopup.reset();
    OnLeaguePromotionEnded.Raise();
}

void LeaguePromotionModule::TestShowLeaguePromotion()
{
    if (_waitingWindow || _leagueInfoPopup)
        return; // One promotion at a time.
    const auto answer = std::make_shared<PromoteLeagueResponse>(-1);
    answer->Rewards.push_back(
        ChestOpenHelper::CreateChestCardForCurrency(1400, CurrencyType::Silver, /*withTempChest=*/true));
    _services.LeagueModule().UnseenPromotion = answer;
    ShowLastSeason();
}

} // namespace Client
