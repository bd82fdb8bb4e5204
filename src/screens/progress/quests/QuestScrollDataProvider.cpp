/*
 * Turns the quests and the rewards for watched videos into a flat list of rows for a scroll view,
 * and handles what is pressed in them. UpdateData builds the index of rows, and the other methods
 * look a row up there by its position and fetch the quest afresh from the module by its id. Init
 * has to run before rows are asked for. Changes in the module come back as events that rebuild the
 * index, and claims go out to the module, one at a time.
 */
#include "screens/progress/quests/QuestScrollDataProvider.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/Vocabulary.h"
#include "core/data/constants/Progress.h"
#include "core/services/CoreServices.h"
#include "engine/base/TypeName.h"
#include "engine/base/Utf.h"
#include "engine/picture/Sprite.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/ads/AdMessages.h"
#include "model/quests/Quests.h"
#include "model/season/SeasonPass.h"
#include "resources/ResourceSystem.h"
#include "screens/progress/QuestModule.h"
#include "screens/progress/RewardDescription.h"
#include "screens/progress/quests/QuestCells.h"

using namespace Shared::Messages::Quests;
using Client::Localization;
using Engine::EnumName;
using Engine::Text;
using Shared::Messages::AdRewardLineItem;
using Shared::Messages::FindBy;
using Shared::Messages::Configs::AdRewardLineConfig;

namespace UISystem {

namespace {

/// Gives a quest's rank in the list. Open quests come before those that are done with, and premium ones before the
/// others.
int RankOf(const QuestBase& quest)
{
    // This gives 3 for an open premium quest, 2 for another open one, 1 for a premium quest that
    // is done with and 0 for the rest.
    const bool isOpen = quest.State == QuestState::Running || quest.State == QuestState::Completed;
    return (isOpen ? 2 : 0) + (quest.QuestType == QuestType::Premium ? 1 : 0);
}

} // namespace

QuestScrollDataProvider::QuestScrollDataProvider(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _questModule(services.QuestModule())
    , _adRewardLineConfig(Client::ConfigLocator::GetTypedConfig<AdRewardLineConfig>())
{
}

void QuestScrollDataProvider::Init()
{
    // Clearing first lets Init be called again without handling each event twice.
    Clear();
    _subscriptions.Add(_questModule.OnQuestsUpdated, {*this, &QuestScrollDataProvider::Reload});
    // A claimed quest has its own handler, because listeners need the row where it stood and not
    // just word of a reload.
    _subscriptions.Add(_questModule.OnQuestRewardClaimed, {*this, &QuestScrollDataProvider::HandleQuestRewardClaimed});
    _subscriptions.Add(_questModule.OnAdRewardLineItemClaimed, {*this, &QuestScrollDataProvider::Reload});
    UpdateData();
}

void QuestScrollDataProvider::Clear()
{
    _subscriptions.Clear();
    _indexMap.clear();
}

void QuestScrollDataProvider::Reload()
{
    UpdateData();
    OnQuestReloaded.Raise();
}

// --- The rows

void QuestScrollDataProvider::UpdateData()
{
    std::vector<std::shared_ptr<QuestBase>> daily;
    std::vector<std::shared_ptr<QuestBase>> weekly;
    // Tutorial quests are gathered in a pass of their own, so they stand before the daily ones in
    // the same section. The stable sort in AddSection keeps that order among quests of equal rank.
    for (const auto& quest : _questModule.GetQuests())
        if (std::dynamic_pointer_cast<TutorialQuest>(quest))
            daily.push_back(quest);
    for (const auto& quest : _questModule.GetQuests())
        if (const auto timed = std::dynamic_pointer_cast<Quest>(quest)) {
            // A quest with some other duration gets no row.
            if (timed->DurationType == QuestDurationType::Daily)
                daily.push_back(quest);
            else if (timed->DurationType == QuestDurationType::WeeklyQuest)
                weekly.push_back(quest);
        }

    _indexMap.clear();
    if (_services.AdIntegration().HasProvider()
        && ProjectConfiguration::Instance().StaticData().BuildStore != BuildStore::China) {
        // The rows for videos carry no quest id. Searches by quest have to allow for that, as they
        // do for titles.
        _indexMap.push_back({IndexType::Title, ContentType::Ads, {}});
        _indexMap.push_back({IndexType::Cell, ContentType::Ads, {}});
    }
    AddSection(ContentType::DailyQuest, std::move(daily));
    AddSection(ContentType::WeeklyQuest, std::move(weekly));
}

void QuestScrollDataProvider::AddSection(ContentType type, std::vector<std::shared_ptr<QuestBase>> quests)
{
    // A section without quests gets no heading either.
    if (quests.empty())
        return;
    // The order is descending, so the highest rank comes first.
    std::ranges::stable_sort(quests, std::greater<>(), [](const auto& quest) { return RankOf(*quest); });
    _indexMap.push_back({IndexType::Title, type, {}});
    for (const auto& quest : quests)
        _indexMap.push_back({IndexType::Cell, type, quest->Id});
}

int QuestScrollDataProvider::GetCellIndexForQuest(std::string_view templateId) const
{
    // The result counts headings and the video rows too. With videos shown, their heading is 0,
    // their bar is 1, the daily heading is 2 and the first daily quest is 3.
    const auto row = std::ranges::find_if(_indexMap, [&](const IndexData& data) {
        // The module may no longer know a quest that is still in the index, so the lookup can come
        // back empty.
        const auto quest = data.QuestId.IsAbsent() ? nullptr : _questModule.GetQuest(data.QuestId);
        return quest && quest->TemplateId == templateId;
    });
    // No match gives -1, which callers must check before they use it as a row.
    return row == _indexMap.end() ? -1 : static_cast<int>(row - _indexMap.begin());
}

std::string QuestScrollDataProvider::GetCellTypeKeyForIndex(int index)
{
    // The index is not checked here, so it must lie from 0 to one less than the number of rows.
    const IndexData& row = _indexMap[static_cast<size_t>(index)];
    if (row.Type == IndexType::Title)
        return "Title";
    return row.CellType == ContentType::Ads ? "AdReward" : "Quest";
}

void QuestScrollDataProvider::UpdateCellAtIndex(UIScrollViewCell& cell, int index)
{
    if (index >= GetCellsCount())
        return; // There are fewer quests than before, and the list is reloaded soon.
    const IndexData& row = _indexMap[static_cast<size_t>(index)];
    // The class of the cell decides how it is filled, so it has to match the key that
    // GetCellTypeKeyForIndex gave for this row.
    if (auto* title = dynamic_cast<QuestSectionTitleCell*>(&cell)) {
        // The table is read by the number of the content type, so its lines must keep the order of
        // that enum. A new type needs a line here.
        static constexpr std::pair<const char*, const char*> TITLES[] = {
            {"QuestsAdRewards", "QuestsProgressResetsH"},
            {"QuestsDaily", "QuestsProgressResetsH"},
            {"QuestsWeekly", "QuestsProgressResetsMonday"},
        };
        const auto& [heading, reset] = TITLES[static_cast<size_t>(row.CellType)];
        title->Setup(Localization::GetTranslation(heading), Localization::GetTranslation(reset));
    } else if (auto* ads = dynamic_cast<QuestAdCell*>(&cell)) {
        FillAds(*ads);
    } else if (auto* questCell = dynamic_cast<QuestCell*>(&cell)) {
        // When the quest is gone from the module, the cell keeps its former content.
        if (const auto quest = _questModule.GetQuest(row.QuestId))
            FillQuest(*questCell, *quest);
    }
}

void QuestScrollDataProvider::FillQuest(QuestCell& cell, const QuestBase& quest) const
{
    // The same value goes into the title and the description. In the description it is {1}, after
    // the target as {0}.
    const int32_t room = Client::Vocabulary::GetQuestRoomForDescriptionByStat(quest.QuestStatAttribute);
    const Text description = Localization::GetTranslation(Client::Vocabulary::GetQuestDescriptionLocKey(quest.Name));
    const auto points =
        ResourceSystem::Instance()->LoadAsset<Engine::Sprite>(Game::Constants::REWARD_POINT_SPRITE_PATH);
    // The two rewards are the points and one chest, in that order, which is just the number that
    // QuestCell needs. A quest counts as complete only until its reward is claimed; after that it
    // is collected.
    cell.Setup({
        .Id = quest.Id,
        .Title = Localization::Format(quest.Name, room),
        .Description = Engine::Format(description, quest.TargetCounter, room),
        .CurrentValue = quest.ProgressCounter,
        .TargetValue = quest.TargetCounter,
        .Rewards = {{static_cast<int32_t>(quest.RewardPoints), points},
                    {1, Client::GetPackIcon(_services, quest.ChestTemplateId)}},
        .IsComplete = quest.State == QuestState::Completed,
        .IsCollected = quest.State == QuestState::Rewarded,
        .IsWaiting = _questModule.IsClaiming(),
        .IsPremium = quest.QuestType == QuestType::Premium,
    });
}

void QuestScrollDataProvider::FillAds(QuestAdCell& cell) const
{
    using enum QuestAdReward::AdRewardState;
    // Without the configuration the cell is left as it was.
    if (!_adRewardLineConfig)
        return;
    const auto& line = _services.PlayerData().AdRewardLine().Get();
    // A player without a line of rewards counts as having seen no videos, and every reward is then
    // not ready.
    const int32_t viewed = line ? line->AdsViewed : 0;
    std::vector<QuestAdReward::AdRewardData> rewards;
    for (const auto& reward : _adRewardLineConfig->RewardItems) {
        if (!reward)
            continue;
        const auto item = line ? FindBy(line->Items, &AdRewardLineItem::TemplateId, reward->Id) : nullptr;
        // The player's line must hold the item and the count must be reached. With 3 videos seen,
        // a reward at 2 that was claimed is collected, an unclaimed one at 3 is ready, and one at
        // 5 is not ready.
        const bool isReached = item && viewed >= reward->AdsToUnlock;
        rewards.push_back({*reward, Client::GetPackIcon(_services, reward->RewardId),
                           !isReached          ? NotReadyForCollect
                               : item->Claimed ? Collected
                                               : ReadyForCollect});
    }
    const int32_t sections = _adRewardLineConfig->RewardLineSectionCount;
    // With 3 videos and 10 sections the bar stands at 0.3. More videos than sections give a value
    // above 1, which the cell cuts off.
    cell.Setup(sections, sections > 0 ? static_cast<float>(viewed) / static_cast<float>(sections) : 0.0f, rewards);
}

void QuestScrollDataProvider::CellWillDraw(UIScrollViewCell& cell)
{
    if (auto* quest = dynamic_cast<QuestCell*>(&cell)) {
        cell.Handlers.Add(quest->OnQuestCollect, {*this, &QuestScrollDataProvider::HandleQuestCollectClicked});
        cell.Handlers.Add(quest->OnQuestViewed, {*this, &QuestScrollDataProvider::HandleQuestViewed});
        // A row may already be visible before its handlers are added, so it is asked once more
        // here, or that first view would go unnoticed.
        quest->CheckQuestVisibility();
    } else if (auto* ads = dynamic_cast<QuestAdCell*>(&cell)) {
        cell.Handlers.Add(ads->OnRewardInfoClick, {*this, &QuestScrollDataProvider::HandleAdRewardInfoClicked});
        cell.Handlers.Add(ads->OnRewardCollectClick, {*this, &QuestScrollDataProvider::HandleAdRewardCollectClicked});
    }
}

// --- What the player presses

void QuestScrollDataProvider::HandleQuestCollectClicked(const Text& questId)
{
    const auto quest = _questModule.GetQuest(questId);
    // The row may show an older state than the module has, so the quest is looked up again. A
    // second press during a claim ends here too.
    if (_questModule.IsClaiming() || !quest || quest->State != QuestState::Completed)
        return;
    const auto& season = _questModule.CurrentSeason();
    // A premium quest can be complete without the paid line of the season, but its reward is not
    // claimed until that line is unlocked.
    if (quest->QuestType == QuestType::Premium && !(season && season->PaidRewardLineUnlocked))
        return;
    // A quest that is not timed, such as a tutorial quest, can fail this cast, and its duration is
    // then sent as an empty text.
    const auto timed = std::dynamic_pointer_cast<Quest>(quest);
    _services.ClientAnalytic().TrackEvent(
        "quests_claim",
        {{"quest_id", quest->TemplateId.Str()},
         {"quest_duration", timed ? std::string(EnumName(timed->DurationType)) : std::string()},
         {"quest_type", Engine::ToLower(EnumName(quest->QuestType))}});
    _questModule.ClaimQuestReward(questId);
}

void QuestScrollDataProvider::HandleQuestViewed(const Text& questId) { _questModule.AddViewedQuest(questId); }

void QuestScrollDataProvider::HandleAdRewardCollectClicked(const Text& id)
{
    // Claims for videos and for quests share this one check, so neither starts while the other
    // waits for its answer.
    if (_questModule.IsClaiming())
        return;
    _services.ClientAnalytic().TrackEvent("ad_rewardline_reward_claim", {{"chest_template_id", id.Str()}});
    _questModule.ClaimAdRewardLineReward(id);
}

void QuestScrollDataProvider::HandleAdRewardInfoClicked(const Text& rewardId)
{
    _services.ClientAnalytic().TrackEvent("ad_rewardline_reward_info", {{"chest_template_id", rewardId.Str()}});
    // The press is tracked in any case, but only a reward with a chest icon path is passed on to
    // listeners.
    if (!Client::GetChestIconPath(_services, rewardId).empty())
        OnAdRewardInfoClick.Raise(rewardId);
}

void QuestScrollDataProvider::HandleQuestRewardClaimed(const Text& questId)
{
    // The row is looked up before UpdateData, since a claimed quest falls in rank and may move
    // down. Listeners get the old position, or 0 when the quest has no row, and the index is
    // rebuilt after they have run.
    const auto row = std::ranges::find(_indexMap, questId, &IndexData::QuestId);
    OnRewardClaimedOnCellIndex.Raise(row == _indexMap.end() ? 0 : static_cast<int>(row - _indexMap.begin()));
    UpdateData();
}

} // namespace UISystem
