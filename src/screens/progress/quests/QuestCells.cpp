/*
 * Fills the rows of the quest list from plain data and turns presses on them into events that
 * carry ids. The rows decide nothing about claims: they show the state they were given, and
 * whoever listens acts on the id. Button subscriptions live from OnEnabled to OnDisabled, while
 * Setup can run again and again on the same row. The row for watched videos passes the events of
 * its rewards on as its own.
 */
#include "screens/progress/quests/QuestCells.h"

#include <algorithm>

#include "core/data/Localization.h"
#include "engine/base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/Logger.h"
#include "ui/widgets/HSVHelper.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/UIUtils.h"

using Engine::SceneObject;
using Engine::Text;

namespace UISystem {

namespace {

/// Shows `count` copies of a template that is not seen itself, and makes more when they are needed.
std::vector<SceneObject*> ShowCopies(std::vector<Engine::Ref<SceneObject>>& copies, SceneObject& original, size_t count)
{
    // The copies are switched on one by one below, so the template stays hidden even when no copy
    // is wanted.
    original.SetActive(false);
    // Copies are added but not destroyed. After a call for 5, a call for 3 makes none, shows the
    // first three and hides the other two.
    while (copies.size() < count)
        copies.emplace_back(Engine::Instantiate(original, original.Parent()));
    std::vector<SceneObject*> shown;
    for (size_t i = 0; i < copies.size(); ++i) {
        copies[i]->SetActive(i < count);
        if (i < count)
            shown.push_back(copies[i].Get());
    }
    return shown;
}

/// Puts a mark on the bar at the end of a section.
void PlaceOnBar(SceneObject& mark, int32_t section, int32_t sectionCount)
{
    Engine::Rectangle& rectangle = Engine::Rectangle::Of(mark);
    // The place is a fraction of the parent's width: section 2 of 5 gives 0.4. Without sections
    // the mark goes to the left end instead of dividing by zero.
    const float x = sectionCount > 0 ? static_cast<float>(section) / static_cast<float>(sectionCount) : 0.0f;
    // Both anchors get the same x, so the mark is not stretched with the bar, and the offset of 0
    // then puts it right on that point.
    rectangle.SetAnchors({x, rectangle.AnchorMin().y}, {x, rectangle.AnchorMax().y});
    rectangle.SetAnchoredX(0.0f);
}

} // namespace

// --- Headings

void QuestSectionTitleCell::Setup(std::string_view title, std::string_view message)
{
    _lblTitle->SetText(title);
    _lblTimer->SetText(message);
}

// --- Quests

void QuestCell::Setup(const QuestData& quest)
{
    // The click and visibility handlers read this id when they run, so a reused row reports the
    // quest it shows now.
    _questID = quest.Id;
    _titleLbl->SetText(quest.Title);
    _descriptionLbl->SetText(quest.Description);

    // With too few rewards the icons and counts keep what they had, and the rest of the row is
    // still filled. Rewards after the second are not shown.
    if (quest.Rewards.size() < REWARDS_COUNT) {
        Logger::Global().LogError("Reward count less then {0}", REWARDS_COUNT);
    } else {
        const std::pair<Engine::Image*, Engine::Label*> places[] = {{_reward1Icon.Get(), _reward1Count.Get()},
                                                                    {_reward2Icon.Get(), _reward2Count.Get()}};
        for (size_t i = 0; i < REWARDS_COUNT; ++i) {
            places[i].first->SetSprite(quest.Rewards[i].Icon);
            places[i].second->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(quest.Rewards[i].Count)));
        }
    }

    // A current value of 3 and a target of 4 give 0.75. A target of 0 counts as a full bar.
    SetupProgress(quest.TargetValue > 0 ? static_cast<float>(quest.CurrentValue) / static_cast<float>(quest.TargetValue)
                                        : 1.0f);
    // The label is hidden only for a collected quest. A complete one shows the call to collect,
    // and a running one shows its count, such as 3/4.
    _questStatusLbl->Owner()->SetActive(quest.IsComplete || !quest.IsCollected);
    _questStatusLbl->SetText(quest.IsComplete ? Client::Localization::GetTranslation("ButtonCollectRewards").Str()
                                              : Engine::Format("{0}/{1}", quest.CurrentValue, quest.TargetValue));
    _collectBtn->Owner()->SetActive(quest.IsComplete);
    _collectBtn->SetAvailable(!quest.IsWaiting);
    _backShineImg->SetActive(quest.IsComplete);
    _progressBarBackShineImg->SetActive(quest.IsComplete);
    // This comes after SetupProgress, which tints by the bar's length, and has the last word. A
    // collected quest with a full bar therefore turns blue again, as only a waiting reward is
    // green.
    TintProgress(quest.IsComplete);
    _collectedGO->SetActive(quest.IsCollected);
    _objPremiumHolder->SetActive(quest.IsPremium);
}

void QuestCell::SetupProgress(float progress)
{
    _progressBar->SetProgress(std::clamp(progress, 0.0f, 1.0f));
    TintProgress(progress >= 1.0f);
}

void QuestCell::TintProgress(bool isGreen)
{
    HSVHelper::ApplyHSV(*_progressBarImgHSV, isGreen ? _greenImgBarSettings : _blueImgBarSettings);
}

void QuestCell::CheckQuestVisibility()
{
    // The id is raised on each call that finds the row visible, so listeners must expect the same
    // quest more than once.
    if (IsVisible())
        OnQuestViewed.Raise(_questID);
}

SceneObject* QuestCell::GetButtonTransform() const { return _collectBtn ? _collectBtn->Owner() : nullptr; }

void QuestCell::OnEnabled()
{
    UIScrollViewCell::OnEnabled();
    _subscriptions.Add(_collectBtn->Command().OnClick, [this](UIButton&) { OnQuestCollect.Raise(_questID); });
    _subscriptions.Add(OnVisibilityChanged, [this](UIScrollViewCell&) { CheckQuestVisibility(); });
}

void QuestCell::OnDisabled()
{
    _subscriptions.Clear();
    UIScrollViewCell::OnDisabled();
}

// --- Rewards for watched videos

void QuestAdReward::Setup(const AdRewardData& data)
{
    using enum AdRewardState;
    _item = data.Item;
    _state = data.State;
    _imgChestIcon->SetSprite(data.RewardIcon);
    _lblPosition->SetText(std::to_string(_item.AdsToUnlock));
    // The three states exclude one another, so one background at most is on. The number of videos
    // gives way once the reward is collected.
    for (const auto& object : _collectObjects)
        object->SetActive(_state == ReadyForCollect);
    _rewardShine->SetActive(_state == ReadyForCollect);
    _imgPositionBackNormal->SetActive(_state == NotReadyForCollect);
    _imgPositionBackReadyToCollect->SetActive(_state == ReadyForCollect);
    _imgPositionBackCollected->SetActive(_state == Collected);
    _lblPosition->Owner()->SetActive(_state != Collected);
}

void QuestAdReward::OnEnabled()
{
    _subscriptions.Add(_btnChest->Command().OnClick, [this](UIButton&) { HandleClick(); });
}

void QuestAdReward::HandleClick()
{
    // The two events carry different ids: a claim names the item on the bar, and the information
    // names the reward. A collected reward still answers with its information.
    if (_state == AdRewardState::ReadyForCollect)
        OnRewardCollectClicked.Raise(_item.Id);
    else
        OnRewardInfoClicked.Raise(_item.RewardId);
}

void QuestAdCell::Setup(int32_t sectionCount, float progress, const std::vector<QuestAdReward::AdRewardData>& rewards)
{
    _progressBar->SetProgress(std::clamp(progress, 0.0f, 1.0f));

    // ShowCopies returns exactly as many marks as there are rewards, in the same order, so one
    // index serves both lists.
    const auto marks = ShowCopies(_rewards, *_objDummyReward->Owner(), rewards.size());
    for (size_t i = 0; i < marks.size(); ++i) {
        PlaceOnBar(*marks[i], rewards[i].Item.AdsToUnlock, sectionCount);
        auto& reward = *marks[i]->FindBehaviour<QuestAdReward>();
        reward.Setup(rewards[i]);
        reward.OnRewardInfoClicked.Add({*this, &QuestAdCell::RaiseInfo});
        reward.OnRewardCollectClicked.Add({*this, &QuestAdCell::RaiseCollect});
    }
    // Separators stand only between sections: 5 sections need 4, at 0.2, 0.4, 0.6 and 0.8. The
    // lower limit keeps 0 sections from becoming a huge unsigned count.
    const auto separators =
        ShowCopies(_objSeparators, *_objDummySeparator, static_cast<size_t>(std::max(sectionCount - 1, 0)));
    for (size_t i = 0; i < separators.size(); ++i)
        PlaceOnBar(*separators[i], static_cast<int32_t>(i) + 1, sectionCount);
}

} // namespace UISystem
