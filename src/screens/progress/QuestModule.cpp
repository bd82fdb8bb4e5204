/*
 * Holds the player's quests and season pass, claims their rewards and those for watched videos,
 * and queues the banners about quest progress. Quests come from several answers and from the
 * player's data, and all of them pass through UpdateQuests, which also trims the list of viewed
 * ones. The three kinds of claims share one lock, so a claim is sent only while none is waiting. A
 * claimed quest also moves a lagging copy of the season forward step by step, and those steps are
 * recorded while somebody listens for them.
 */
#include "screens/progress/QuestModule.h"

#include <algorithm>

#include "core/data/ConfigLocator.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/data/Vocabulary.h"
#include "core/services/CoreServices.h"
#include "core/services/FailedAnswer.h"
#include "foundation/PlayerStorage.h"
#include "model/ads/AdConfigs.h"
#include "model/ads/AdMessages.h"
#include "model/player/PlayerComponents.h"
#include "model/quests/QuestMessages.h"
#include "model/quests/Quests.h"
#include "model/season/SeasonMessages.h"
#include "model/season/SeasonPass.h"
#include "model/shop/InventoryMessages.h"
#include "network/NetworkLayer.h"
#include "screens/arsenal/ChestOpenHelper.h"
#include "screens/progress/quests/QuestPopup.h"

using namespace Shared::Messages;
using namespace Shared::Messages::MainMenuChests;
using namespace Shared::Messages::Quests;
using namespace Shared::Messages::RewardLine;
using Engine::Text;
using Shared::Messages::Configs::AdRewardLineConfig;
using Shared::Messages::Configs::RewardLevelConfig;
using Shared::Messages::Entities::ChestItem;
using Shared::Messages::Models::PlayerSharedQuests;
using Shared::Messages::Models::PlayerSharedRewardLine;
using UISystem::ChestOpenExtraData;
using UISystem::ChestOpenHelper;

namespace Client {

namespace {

/// Finds the first component of a class. The answer is null when there is none.
template <class Component>
std::shared_ptr<Component> FindComponent(const List<std::shared_ptr<IPlayerSharedComponent>>& components)
{
    for (const auto& component : components)
        if (auto found = std::dynamic_pointer_cast<Component>(component))
            return found;
    return nullptr;
}

template <class Config>
const std::shared_ptr<Config>& Kept(std::shared_ptr<Config>& config)
{
    // The config is loaded at first use and then kept in the caller's member. When it can't be
    // loaded the member stays null and the next call tries again, so callers have to check the
    // answer.
    if (!config)
        config = ConfigLocator::GetTypedConfig<Config>();
    return config;
}

bool HasWaitingReward(const SeasonVersion* season)
{
    const auto waits = [](const std::shared_ptr<RewardSlot>& slot) {
        return slot && slot->Status == RewardStatus::NotReceived;
    };
    return season && FindFirst(season->RewardLine, [&](const RewardLineItem& item) {
               return waits(item.FreeRewardSlot) || waits(item.PaidRewardSlot);
           });
}

} // namespace

QuestModule::QuestModule(CoreLoop::CoreServices& services)
    : _services(services)
    , _questClaim(services.NetworkLayer(), {*this, &QuestModule::HandleQuestReward})
    , _seasonPassClaim(services.NetworkLayer(), {*this, &QuestModule::HandleSeasonPassReward})
    , _adClaim(services.NetworkLayer(), {*this, &QuestModule::HandleAdReward})
    , _questPopupQueue(std::make_unique<UISystem::QuestPopupQueue>())
    , _viewedQuests(PlayerStorage::GetList(Vocabulary::VIEWED_QUESTS))
{
    // The viewed quests have been read from storage by now. They have to be there before any
    // handler can run, because UpdateQuests trims that list and saves it back, which would wipe
    // the stored one.
    Network::NetworkLayer& network = services.NetworkLayer();
    network.RegisterHandler<CheckQuestsResponse>({*this, &QuestModule::HandleCheckQuests});
    network.RegisterHandler<PurchaseItemResponse>({*this, &QuestModule::HandlePurchase});
    network.RegisterHandler<QuestsChangedIndirectResponse>({*this, &QuestModule::HandleQuestsMoved});
    const IPlayerData& player = services.PlayerData();
    player.RewardLine().Bind(ValueChangedDelegateWithPrevValue<std::shared_ptr<PlayerSharedRewardLine>>(
        *this, &QuestModule::HandleRewardLineChanged));
    player.Quests().Bind(
        ValueChangedDelegate<std::shared_ptr<PlayerSharedQuests>>(*this, &QuestModule::HandleQuestsChanged));
}

QuestModule::~QuestModule() = default;

// --- Claims of all kinds

bool QuestModule::IsClaiming() const
{
    return _questClaim.IsWaiting() || _seasonPassClaim.IsWaiting() || _adClaim.IsWaiting();
}

template <class Answer>
void QuestModule::Claim(PendingRequest<Answer>& claim, const std::shared_ptr<BaseMessage>& request)
{
    // A claim made while another of any kind is waiting is dropped without an event. The caller
    // has to make it again later.
    if (IsClaiming())
        return;
    claim.Send(request);
    OnClaimChanged.Raise();
}

// --- Quests

void QuestModule::CheckQuests() { _services.NetworkLayer().Ask<CheckQuestsRequest>(); }

void QuestModule::HandleCheckQuests(const std::shared_ptr<CheckQuestsResponse>& answer)
{
    if (!HasFailed(*answer))
        UpdateQuests(answer->Quests, /*update=*/true);
}

void QuestModule::HandleQuestsChanged(const std::shared_ptr<PlayerSharedQuests>& quests)
{
    if (quests)
        UpdateQuests(quests->Quests, /*update=*/false);
}

void QuestModule::HandlePurchase(const std::shared_ptr<PurchaseItemResponse>& answer)
{
    if (HasFailed(*answer))
        return;
    if (const auto quests = FindComponent<PlayerSharedQuests>(answer->ChangedComponents))
        UpdateQuests(quests->Quests, /*update=*/true);
}

void QuestModule::UpdateQuests(const List<std::shared_ptr<QuestBase>>& quests, bool update)
{
    _quests.assign(quests.begin(), quests.end());
    // Empty entries go first, because the code that walks the list, such as HasUnviewedQuests,
    // reads each quest without a check.
    std::erase(_quests, nullptr);
    if (_quests.empty())
        Logger::Global().LogError("QUEST COUT 0!!!");
    // Ids of quests that are gone are forgotten, so the stored list can't grow for ever. With
    // quests a and b and the viewed ids a and c, only a remains. An empty list of quests therefore
    // forgets them all.
    std::erase_if(_viewedQuests, [&](const std::string& id) { return !GetQuest(id); });
    SaveViewedQuests();
    if (update)
        OnQuestsUpdated.Raise();
}

std::shared_ptr<QuestBase> QuestModule::GetQuest(std::string_view questId) const
{
    return FindBy(_quests, &QuestBase::Id, questId);
}

bool QuestModule::HasAnyCompletedQuests() const
{
    return FindBy(_quests, &QuestBase::State, QuestState::Completed) != nullptr;
}

bool QuestModule::HasUnviewedQuests() const
{
    return std::ranges::any_of(_quests, [&](const auto& quest) { return !IsViewed(quest->Id); });
}

bool QuestModule::IsViewed(const Text& questId) const
{
    return std::ranges::find(_viewedQuests, questId.Str()) != _viewedQuests.end();
}

void QuestModule::AddViewedQuest(const Text& questId)
{
    // This changes only the list in memory. It reaches storage with SaveViewedQuests, which
    // UpdateQuests calls as well.
    if (!IsViewed(questId))
        _viewedQuests.push_back(questId);
}

void QuestModule::SaveViewedQuests() const
{
    PlayerStorage::SetList(Vocabulary::VIEWED_QUESTS, _viewedQuests, /*saveImmediately=*/true);
}

void QuestModule::ClaimQuestReward(const Text& questId)
{
    const auto request = std::make_shared<GetQuestRewardRequest>();
    request->QuestId = questId;
    Claim(_questClaim, request);
}

void QuestModule::HandleQuestReward(const std::shared_ptr<GetQuestRewardResponse>& answer)
{
    // A missing or failed answer and a reward that is not a chest all give null here. Then nothing
    // is opened and only OnClaimChanged is raised.
    const auto chest = answer && !HasFailed(*answer) ? std::dynamic_pointer_cast<ChestItem>(answer->Reward) : nullptr;
    if (chest) {
        const ChestOpenHelper helper(_services);
        ChestOpenExtraData extraData{.AnalyticData = helper.ChestAnalytics(chest->TemplateId, "quest")};
        // The quest has to be looked up before UpdateQuests replaces the list, as the claimed one
        // may be missing from the new list.
        extraData.IsTutorialQuest = std::dynamic_pointer_cast<TutorialQuest>(GetQuest(answer->QuestId)) != nullptr;
        // The box may wait for its turn until other quests are there.
        UpdateQuests(answer->ActiveQuests, /*update=*/false);
        // The points and the event wait for this callback, so the season moves on only when the
        // helper calls it. The answer is captured by value, which keeps it alive until then.
        helper.OpenChest(chest, extraData, [this, answer] {
            UpdateSeasonPassOnQuestClaim(answer->FamePoints);
            OnQuestRewardClaimed.Raise(answer->QuestId);
        });
    }
    OnClaimChanged.Raise();
}

// --- The season pass

void QuestModule::CheckSeasonPass() { _services.NetworkLayer().Ask<GetSeasonPassRequest>(); }

void QuestModule::HandleRewardLineChanged(const std::shared_ptr<PlayerSharedRewardLine>& line,
                                          const std::shared_ptr<PlayerSharedRewardLine>& previous)
{
    if (!line)
        return;
    _currentSeason = line->CurrentSeason;
    _previousSeason = line->PreviousSeason;
    // This state stays one change behind the current season, so that UpdateSeasonPassOnQuestClaim
    // can walk from the old points to the new ones. With the first data there is no earlier line,
    // and both members then share one season object.
    _currentSeasonPreviousState = (previous ? previous : line)->CurrentSeason;
    OnSeasonPassUpdated.Raise();
}

bool QuestModule::HadUnclaimedRewardInCurrentSeasonPass() const { return HasWaitingReward(_currentSeason.get()); }

bool QuestModule::HadUnclaimedRewardInPreviousSeasonPass() const { return HasWaitingReward(_previousSeason.get()); }

void QuestModule::ClaimSeasonPassFreeReward(int32_t level) { ClaimSeasonPassReward(level, RewardLineType::Free); }

void QuestModule::ClaimSeasonPassPaidReward(int32_t level) { ClaimSeasonPassReward(level, RewardLineType::Paid); }

void QuestModule::ClaimSeasonPassReward(int32_t level, RewardLineType line)
{
    // The request carries the current season's id, so rewards of the previous season can't be
    // claimed this way.
    if (!_currentSeason)
        return;
    const auto request = std::make_shared<GetSeasonPassRewardRequest>();
    request->SeasonId = _currentSeason->Id;
    request->RewardLevel = level;
    request->RewardLineType = line;
    Claim(_seasonPassClaim, request);
}

void QuestModule::HandleSeasonPassReward(const std::shared_ptr<GetSeasonPassRewardResponse>& answer)
{
    OnClaimChanged.Raise();
    // The event is raised after a failure too, so that whoever waits for the end of the claim
    // hears of it.
    if (!answer || HasFailed(*answer))
        return OnSeasonPassRewardClaimed.Raise("");
    Text claimed = "";
    // The season may have changed while the claim was on its way. An answer for another season
    // opens no reward and marks no slot, but its quests are still taken over.
    if (_currentSeason && _currentSeason->Id == answer->SeasonId) {
        const bool isFree = answer->RewardLineType == RewardLineType::Free;
        ChestOpenHelper(_services).OpenReward(answer->Reward, isFree ? "Free_pass" : "Paid_pass");
        for (const auto& item : _currentSeason->RewardLine) {
            if (!item || item->RewardLevel != answer->RewardLevel)
                continue;
            // The slot is changed in place, so HasWaitingReward sees the new status at once,
            // before the player's data arrives again. A level may lack a slot on either line,
            // hence the check.
            if (const auto& slot = isFree ? item->FreeRewardSlot : item->PaidRewardSlot)
                slot->Status = answer->RewardStatus;
        }
        claimed = answer->RewardEntityId;
    }
    UpdateQuests(answer->Quests, /*update=*/true);
    OnSeasonPassRewardClaimed.Raise(claimed);
}

void QuestModule::RemoveRewardPointUpdateDataListener()
{
    // The steps are kept as long as one listener remains: from 2 to 1 they stay, from 1 to 0 they
    // are cleared. A removal too many does nothing, so the count can't fall below zero.
    if (_rewardPointUpdateDataListeners > 0 && --_rewardPointUpdateDataListeners == 0)
        _rewardPointUpdateInfo.clear();
}

// Adds the points to the lagging season level by level. Say levels 1, 2 and 3 start at 0, 100 and
// 250 points, and a season at level 1 with 80 points gains 70. The target is 150. The first round
// records 80 to 100 of 100 and a rise from level 1 to 2; the second records 0 to 50 of 150 and
// ends at the target. Points in the records count from the start of their level, while the season
// holds the total.
void QuestModule::UpdateSeasonPassOnQuestClaim(uint32_t rewardPoints)
{
    using enum RewardPointUpdateData::UpdateType;
    const auto& season = _currentSeasonPreviousState;
    const auto& config = Kept(_rewardLevelConfig);
    if (!_currentSeason || !season || !config)
        return;
    const auto& levels = config->RewardLevelTemplates;
    const auto top = FindBest(levels, &RewardLevelTemplate::Level, std::greater_equal<>(), [](auto&) { return true; });
    if (!top || season->RewardPoints >= top->RewardPoints)
        return;
    // From here on, base is the template of the season's level. The end of each round keeps it so,
    // as the start of the level is read from it.
    auto base = FindBy(levels, &RewardLevelTemplate::Level, season->Level);
    if (!base)
        return;

    const bool isListenedTo = _rewardPointUpdateDataListeners > 0;
    if (isListenedTo)
        _rewardPointUpdateInfo.clear();
    // The sum is made in 64 bits, since the gain is unsigned and might not fit into 32 signed
    // ones. Capped at the top level's points, it is sure to fit again.
    const auto target = static_cast<int32_t>(
        std::min(season->RewardPoints + int64_t{rewardPoints}, static_cast<int64_t>(top->RewardPoints)));
    while (season->RewardPoints < target) {
        // A gap in the level templates ends the walk. The points and levels gained up to the gap
        // stay.
        const auto next = FindBy(levels, &RewardLevelTemplate::Level, season->Level + 1);
        if (!next)
            return;
        const int32_t start = base->RewardPoints;
        const int32_t size = next->RewardPoints - start;
        const int32_t reached = std::min(target, next->RewardPoints);
        if (isListenedTo)
            _rewardPointUpdateInfo.push_back({AddRewardPoint, season->RewardPoints - start, reached - start, size});
        season->RewardPoints = reached;
        // Reaching the threshold exactly is enough for the next level. The slot and the record are
        // handled before the level is raised, so Level + 1 is the level just gained in both.
        if (reached >= next->RewardPoints && season->Level < top->Level) {
            const auto item = FindBy(season->RewardLine, &RewardLineItem::RewardLevel, season->Level + 1);
            if (item && item->FreeRewardSlot)
                item->FreeRewardSlot->Status = RewardStatus::NotReceived;
            if (isListenedTo)
                _rewardPointUpdateInfo.push_back({LevelUp, season->Level, season->Level + 1, size});
            ++season->Level;
        }
        base = next;
    }
}

// --- Rewards for watched videos

void QuestModule::ClaimAdRewardLineReward(const Text& rewardTemplateId)
{
    const auto request = std::make_shared<ClaimAdRewardLineItemRequest>();
    request->TemplateId = rewardTemplateId;
    Claim(_adClaim, request);
}

void QuestModule::HandleAdReward(const std::shared_ptr<ClaimAdRewardLineItemResponse>& answer)
{
    OnClaimChanged.Raise();
    if (answer && !HasFailed(*answer))
        ChestOpenHelper(_services).OpenReward(answer->Reward, "ad_quest");
    // Raised whatever the outcome, so it tells that the claim is over and not that a reward was
    // given.
    OnAdRewardLineItemClaimed.Raise();
}

bool QuestModule::HasAnyRewardForAds() const
{
    const auto& line = _services.PlayerData().AdRewardLine().Get();
    const auto& config = Kept(_adRewardLineConfig);
    return line && config && FindFirst(config->RewardItems, [&](const auto& reward) {
               // A reward counts once enough videos were watched and while the player's own line
               // lists it as unclaimed. One that needs 3 videos counts at 3 views but not at 2,
               // and one that the line lacks does not count.
               const auto item = FindBy(line->Items, &AdRewardLineItem::TemplateId, reward.Id);
               return reward.AdsToUnlock <= line->AdsViewed && item && !item->Claimed;
           });
}

// --- Banners

void QuestModule::HandleQuestsMoved(const std::shared_ptr<QuestsChangedIndirectResponse>& push)
{
    if (push->Error)
        return;
    for (const auto& delta : push->Quests) {
        if (!delta)
            continue;
        // The message names quests by template and not by their own id. It only feeds the banners:
        // the counters come from the message, the target from the kept quest, and the quest itself
        // is not changed.
        const auto quest = FindBy(_quests, &QuestBase::TemplateId, delta->TemplateId);
        if (!quest) {
            Logger::Global().LogError("Can't find quest with template {0}", delta->TemplateId);
            continue;
        }
        const int32_t room = Vocabulary::GetQuestRoomForDescriptionByStat(quest->QuestStatAttribute);
        _questPopupQueue->Push(Localization::Format(quest->Name, room), delta->PreviousValue, delta->CurrentValue,
                               quest->TargetCounter, /*sponsorId=*/"");
    }
}

void QuestModule::StartShowQuestPopups() { _questPopupQueue->Start(); }

void QuestModule::StopShowQuestPopup(bool clearQueue) { _questPopupQueue->Stop(clearQueue); }

void QuestModule::TESTQuestPopup(std::string_view title, int64_t prevValue, int64_t currentValue, int64_t targetValue)
{
    // The title is shown as given. Unlike HandleQuestsMoved, this needs no quest and formats
    // nothing.
    _questPopupQueue->Push(title, prevValue, currentValue, targetValue, /*sponsorId=*/"");
}

} // namespace Client
