#include "screens/progress/quests/QuestWindowController.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Director.h"
#include "foundation/sound/SoundTypes.h"
#include "integrations/ClientAnalytic.h"
#include "model/ads/AdMessages.h"
#include "model/season/SeasonPass.h"
#include "resources/ResourceSystem.h"
#include "screens/arsenal/RewardInfo.h"
#include "screens/progress/QuestModule.h"
#include "screens/progress/quests/QuestTabHolder.h"
#include "screens/progress/season/SeasonPassCell.h"
#include "screens/progress/season/UnlockSeasonPassLevelPopup.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/ItemFlow.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/WindowsPool.h"

using namespace Shared::Messages::RewardLine;
using Client::ConfigLocator;
using Client::Localization;
using Engine::Color;
using Engine::Text;
using Shared::Messages::FindBy;
using Shared::Messages::Configs::RewardLevelConfig;
using Shared::Messages::Configs::SeasonsConfig;
using Shared::Messages::Models::PlayerSharedAdRewardLine;

namespace UISystem {

namespace {

constexpr int BAR_KEY = 0;
constexpr float NEXT_LEVEL_SECONDS = 0.15f; ///< The time after which the label's number changes in its animation.

} // namespace

QuestWindowController::QuestWindowController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _questModule(services.QuestModule())
    , _rewardLevelConfig(ConfigLocator::GetTypedConfig<RewardLevelConfig>())
    , _seasonsConfig(ConfigLocator::GetTypedConfig<SeasonsConfig>())
    , _questDataProvider(services)
    , _seasonPassDataProvider(services)
    , _flowController(std::make_shared<ItemFlowController>())
{
}

QuestWindowController::~QuestWindowController() = default;

// --- Showing and hiding

void QuestWindowController::OnWindowDidShow()
{
    _subscriptions.Clear();
    QuestWindowView& view = *LocalView();
    QuestTabHolder& tabs = *view.TabHolder;
    _subscriptions.Add(tabs.OnSeasonPassSectionClicked, {*this, &QuestWindowController::ShowSeasonPass});
    _subscriptions.Add(tabs.OnQuestsSectionClicked, {*this, &QuestWindowController::ShowQuests});
    _subscriptions.Add(view.NextLevelBuyHolder->OnNextLevelBuyClick,
                       {*this, &QuestWindowController::OnNextLevelBuyClick});
    CloseWith({view.BtnClose});
    Bind(
        _subscriptions, _services.PlayerData().AdRewardLine(),
        [this](const std::shared_ptr<PlayerSharedAdRewardLine>&) { ReloadList(); }, /*silent=*/true);
    _subscriptions.Add(_questDataProvider.OnRewardClaimedOnCellIndex,
                       {*this, &QuestWindowController::OnQuestRewardClaimed});
    _subscriptions.Add(_questDataProvider.OnQuestReloaded, {*this, &QuestWindowController::ReloadList});
    _subscriptions.Add(_questDataProvider.OnAdRewardInfoClick, {*this, &QuestWindowController::OnAdRewardInfoClick});
    _subscriptions.Add(_seasonPassDataProvider.OnSeasonPassUpdated,
                       {*this, &QuestWindowController::OnSeasonPassUpdated});
    _subscriptions.Add(_seasonPassDataProvider.OnRewardCellClick, {*this, &QuestWindowController::OnSeasonRewardClick});
    _subscriptions.Add(_flowController->OnFlowFirstReachEnd, {*this, &QuestWindowController::OnPointsArrived});
    _subscriptions.Add(_progressBarAnimationMachine.OnAnimationComplete,
                       {*this, &QuestWindowController::OnBarAnimationComplete});
    _subscriptions.Add(_seasonPassTimer.OnEnded, {*this, &QuestWindowController::OnSeasonEnded});
    _subscriptions.Add(_questModule.OnSeasonPassUpdated, [this] {
        const auto& season = _questModule.CurrentSeason();
        if (season && season->SeasonNumber != _seasonNumber)
            // The season is also shown above the quests, whose points are added only when they have flown there.
            ShowSeason();
    });
    _subscriptions.Add(_questModule.OnClaimChanged, [this] { LocalView()->ScrollView->ReloadData(); });
    _progressBarAnimationMachine.Reset(/*shouldRestart=*/false);
    _questModule.AddRewardPointUpdateDataListener();
    _subscriptions.OnClear({_questModule, &Client::QuestModule::RemoveRewardPointUpdateDataListener});

    if (std::exchange(InitialSection, SectionType::SeasonPass) == SectionType::Quests)
        tabs.ToQuestsSection(/*withNotify=*/true);
    else
        tabs.ToSeasonPassSection(/*withNotify=*/true);
    ShowSeason();
}

void QuestWindowController::OnWindowWillHide()
{
    _questModule.SaveViewedQuests();
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
    _progressBarAnimationMachine.Reset(/*shouldRestart=*/false);
    _progressBarAnimationMachine.Stop();
    _seasonPassTimer.Stop();
    _flowController->HideWindow();
    _questDataProvider.Clear();
    _seasonPassDataProvider.Clear();
    if (QuestWindowView* view = LocalView())
        view->ScrollView->Clear();
    if (const auto popup = std::exchange(_unlockSeasonPassLevelController, nullptr))
        popup->HideWindow();
}

// --- The two sections share one list

void QuestWindowController::ToQuestSection()
{
    if (QuestWindowView* view = LocalView())
        view->TabHolder->ToQuestsSection(/*withNotify=*/true);
}

void QuestWindowController::ToSeasonPassSection()
{
    if (QuestWindowView* view = LocalView())
        view->TabHolder->ToSeasonPassSection(/*withNotify=*/true);
}

void QuestWindowController::ShowQuests()
{
    _services.ClientAnalytic().TrackFirstSteps("rewards_quests");
    _seasonPassDataProvider.Clear();
    _questDataProvider.Init();
    ShowList(_questDataProvider);
}

void QuestWindowController::ShowSeasonPass()
{
    _services.ClientAnalytic().TrackEvent("rewards_spass");
    _questDataProvider.Clear();
    _seasonPassDataProvider.Init(LocalView()->NextLevelBuyHolder.Get());
    ShowList(_seasonPassDataProvider);
    ScrollToTargetLevel();
}

template <class Provider>
void QuestWindowController::ShowList(Provider& provider)
{
    QuestWindowView& view = *LocalView();
    view.NextLevelBuyHolder->ClearTrackedRT();
    view.ScrollView->Clear();
    view.ScrollView->Setup(provider, provider);
    view.ScrollView->ResetScroll();
}

void QuestWindowController::ScrollToTargetLevel()
{
    const int level = _seasonPassDataProvider.GetTargetCellIndex();
    if (level >= 0)
        LocalView()->ScrollView->ScrollToIndex(level, /*animated=*/false);
}

void QuestWindowController::ReloadList() { LocalView()->ScrollView->ReloadLayout(); }

UIScrollViewCell* QuestWindowController::GetQuestCell(std::string_view templateId) const
{
    const QuestWindowView* view = LocalView();
    return view ? view->ScrollView->GetCellForIndex(_questDataProvider.GetCellIndexForQuest(templateId)) : nullptr;
}

// --- The season above the list

void QuestWindowController::ShowSeason()
{
    if (const auto& season = _questModule.CurrentSeason()) {
        _seasonNumber = season->SeasonNumber;
        LocalView()->TabHolder->SwitchSeasonPassPurchaseStatus(season->PaidRewardLineUnlocked);
    }
    SetupRewardPointBar();
    SetupSeasonHeader();
}

void QuestWindowController::SetupRewardPointBar()
{
    QuestWindowView& view = *LocalView();
    int32_t nextLevel = 1;
    int32_t points = 0;
    int32_t size = 0;
    const auto& season = _questModule.CurrentSeason();
    if (season && _rewardLevelConfig) {
        int32_t start = 0;
        for (const auto& level : _rewardLevelConfig->RewardLevelTemplates) {
            if (!level)
                continue;
            nextLevel = level->Level;
            points = season->RewardPoints - start;
            size = level->RewardPoints - start;
            if (level->Level > season->Level)
                break;
            start = level->RewardPoints;
        }
    }
    view.LblNextLevel->SetText(std::to_string(nextLevel));
    view.ProgressBar->Reset();
    UIProgressBarExtention& bar = view.ProgressBar->Extension();
    bar.SetTitleType(ProgressBarTitleType::Value);
    bar.SetMaxValue(static_cast<float>(size));
    bar.SetCurrentValue(static_cast<float>(std::min(points, size))); // Points beyond the last level count for nothing.
}

void QuestWindowController::SetupSeasonHeader()
{
    const auto& season = _questModule.CurrentSeason();
    if (!season)
        return;
    QuestWindowView& view = *LocalView();
    if (const auto seasonTemplate =
            _seasonsConfig ? FindBy(_seasonsConfig->SeasonTemplates, &SeasonTemplate::Id, season->Id) : nullptr) {
        view.SeasonName->SetText(Localization::GetTranslation(seasonTemplate->Name));
        view.SeasonNumber->SetText(Localization::Format("SeasonRewardLineSeason", season->SeasonNumber));
    }
    if (const Client::SeasonsVisualData* visual = _services.TemplateHolder().GetVisualSeasonData(season->Id)) {
        view.ImgBackWall->SetColor(visual->Banner.empty() ? Color::WHITE.WithAlpha(0.0f) : Color::WHITE);
        if (!visual->Banner.empty())
            view.ImgBackWall->SetSprite(ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(
                Client::EntityTemplatesHolder::GetPathToSeasonPassBanner(visual->Banner)));
        if (const auto color = Color::Parse(visual->ColorLevelBack))
            view.TimerBack->SetColor(*color);
    }
    view.TimerBack->Owner()->SetActive(_seasonPassTimer.Start(
        season->ExpireTimestamp, {view.SeasonTimerHours, view.SeasonTimerMinutes, view.SeasonTimerSeconds}));
}

void QuestWindowController::OnSeasonPassUpdated()
{
    ShowSeason();
    LocalView()->NextLevelBuyHolder->ClearTrackedRT();
    ReloadList();
    ScrollToTargetLevel();
}

void QuestWindowController::OnSeasonEnded() { _questModule.CheckSeasonPass(); }

// --- The points of a claimed quest

void QuestWindowController::OnQuestRewardClaimed(int index)
{
    QuestWindowView& view = *LocalView();
    WindowsPool::Instance().ShowWindow(_flowController, Layer());
    if (!_flowController->IsActive())
        return OnPointsArrived();
    const UIScrollViewCell* cell = view.ScrollView->GetCellForIndex(index);
    _flowController->Play(cell ? cell->Owner() : nullptr, view.ProgressBar->Owner(),
                          ItemFlowController::FlowType::QuestPoint, SoundTypes::None);
}

void QuestWindowController::OnPointsArrived()
{
    using UpdateType = Client::QuestModule::RewardPointUpdateData::UpdateType;
    _flowController->HideWindow();
    _nextLevels.clear();
    const auto& steps = _questModule.RewardPointUpdateInfo();
    if (steps.empty())
        return OnBarAnimationComplete(BAR_KEY);
    for (const auto& step : steps) {
        const bool isLevelUp = step.Type == UpdateType::LevelUp;
        if (isLevelUp
            && !FindBy(_rewardLevelConfig->RewardLevelTemplates, &RewardLevelTemplate::Level, step.CurrentValue + 1))
            break; // The bar of the last level stays full.
        const auto size = static_cast<float>(step.LevelValue);
        AnimationStageInfo start;
        start.expAction = {
            .ProgressBar = LocalView()->ProgressBar,
            .currentValue = isLevelUp ? size : static_cast<float>(step.PrevValue),
            .maxValue = size,
            .targetValue = isLevelUp ? 0.0f : static_cast<float>(step.CurrentValue),
            .animationTime = isLevelUp ? 0.1f : 0.3f,
            .callback = {},
        };
        if (isLevelUp)
            start.customAction = [this, next = step.CurrentValue + 1] { StartNextLevelAnimation(next); };
        const auto info = std::make_shared<AnimatedProgressInfo>();
        info->animationTime = isLevelUp ? 0.3f : 0.4f;
        info->startStageInfo = std::move(start);
        _progressBarAnimationMachine.AddInfo(BAR_KEY, info);
    }
    _progressBarAnimationMachine.Start();
}

void QuestWindowController::StartNextLevelAnimation(int32_t nextLevel)
{
    _nextLevels.push_back(nextLevel);
    LocalView()->NextLevelAnimation->Restart();
    Director::Instance().StateScheduler().Schedule({*this, &QuestWindowController::ShowNextLevel}, NEXT_LEVEL_SECONDS);
}

void QuestWindowController::ShowNextLevel()
{
    if (_nextLevels.empty())
        return;
    LocalView()->LblNextLevel->SetText(std::to_string(_nextLevels.front()));
    _nextLevels.pop_front();
}

void QuestWindowController::OnBarAnimationComplete(int /*key*/)
{
    _progressBarAnimationMachine.Stop();
    ReloadList();
}

// --- Windows that it opens

void QuestWindowController::OnAdRewardInfoClick(const Text& rewardId)
{
    ShowRewardInfo(_services, rewardId, WindowLayer::High);
}

void QuestWindowController::OnSeasonRewardClick(const Text& rewardId) { ShowRewardInfo(_services, rewardId, Layer()); }

void QuestWindowController::OnNextLevelBuyClick()
{
    _services.ClientAnalytic().TrackEvent("spass_unlocktier_tap");
    if (!_unlockSeasonPassLevelController) {
        _unlockSeasonPassLevelController = std::make_shared<UnlockSeasonPassLevelPopupController>(_services);
        _unlockSeasonPassLevelController->OnNotEnoughGoldToBuySeasonPassLevel.Add(
            {*this, &QuestWindowController::OnNotEnoughGold});
    }
    WindowsPool::Instance().ShowWindow(_unlockSeasonPassLevelController, Layer());
    _unlockSeasonPassLevelController->Setup(_rewardLevelConfig);
}

} // namespace UISystem
