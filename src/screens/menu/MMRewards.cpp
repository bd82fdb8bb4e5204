#include "screens/menu/MMRewards.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/DisplayData.h"
#include "core/data/EntityTemplatesHolder.h"
#include "core/data/Localization.h"
#include "core/data/VocabularyKeys.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "model/season/SeasonPass.h"
#include "resources/ResourceSystem.h"
#include "screens/progress/QuestModule.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"

using Client::ConfigLocator;
using Client::EntityTemplatesHolder;
using Client::Localization;
using Shared::Messages::Configs::RewardLevelConfig;
using Shared::Messages::Configs::SeasonsConfig;

namespace UISystem {

namespace {

constexpr float REWARD_HUE = 0.0f; ///< The hue of the widget's art, as it was painted.
constexpr float PROGRESS_HUE = 0.5f;

} // namespace

void MMRewards::Setup(const Client::QuestModule& questModule, const EntityTemplatesHolder& templateHolder)
{
    _questModule = &questModule;
    _templateHolder = &templateHolder;
}

void MMRewards::UpdateRewardButton()
{
    const auto& season = _questModule->CurrentSeason();
    Owner()->SetActive(season != nullptr);
    if (!season)
        return;
    if (const Client::SeasonsVisualData* visual = _templateHolder->GetVisualSeasonData(season->Id))
        _pattern->SetSprite(ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(
            EntityTemplatesHolder::GetPathToSeasonPassPopupPrint(visual->PopupPrint)));

    const bool hasReward = _questModule->HadUnclaimedRewardInCurrentSeasonPass();
    _questBtnState = hasReward ? QuestButtonState::SeasonPassReward : QuestButtonState::Default;
    _highlight->SetActive(hasReward);
    _barObj->SetActive(!hasReward);
    _seasonPassBar->Owner()->SetActive(!hasReward);
    _sponsorHSV->Hue = hasReward ? REWARD_HUE : PROGRESS_HUE;
    if (hasReward) {
        _objShineHolder->Play();
        ClaimButton->SetText(Localization::GetTranslation(Client::Vocabulary::NEW_REWARD_LABEL));
        return;
    }
    _objShineHolder->Stop();
    const auto seasons = ConfigLocator::GetTypedConfig<SeasonsConfig>();
    Engine::Text name;
    if (seasons)
        for (const auto& candidate : seasons->SeasonTemplates)
            if (candidate->Id == season->Id)
                name = Localization::GetTranslation(candidate->Name);
    ClaimButton->SetText(name.Str() + Localization::GetTranslation("SeasonPassSeason").Str());
    SetupRewardPointBar();
}

void MMRewards::SetupRewardPointBar()
{
    const auto& season = *_questModule->CurrentSeason();
    const auto config = ConfigLocator::GetTypedConfig<RewardLevelConfig>();
    // The bar leads towards the next level, or shows the last one.
    int32_t level = 1, lower = 0, upper = 0;
    if (config)
        for (const auto& next : config->RewardLevelTemplates) {
            lower = std::exchange(upper, next->RewardPoints);
            level = next->Level;
            if (level > season.Level)
                break;
        }
    _seasonPassLvlLabel->SetText(std::to_string(level));
    _seasonPassBar->Extension().SetMaxValue(static_cast<float>(upper - lower));
    _seasonPassBar->Extension().SetCurrentValue(static_cast<float>(season.RewardPoints - lower));
}

} // namespace UISystem
