#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Event.h"
#include "engine/base/List.h"
#include "engine/base/Text.h"

namespace Shared::Messages {
namespace Configs {
struct AdRewardLineConfig;
struct RewardLevelConfig;
} // namespace Configs
namespace MainMenuChests {
struct ClaimAdRewardLineItemResponse;
}
namespace Models {
struct PlayerSharedQuests;
struct PlayerSharedRewardLine;
} // namespace Models
namespace Quests {
struct CheckQuestsResponse;
struct GetQuestRewardResponse;
struct QuestBase;
struct QuestsChangedIndirectResponse;
} // namespace Quests
namespace RewardLine {
enum class RewardLineType : int32_t;
struct GetSeasonPassRewardResponse;
struct SeasonVersion;
} // namespace RewardLine
struct PurchaseItemResponse;
} // namespace Shared::Messages

namespace UISystem {
class QuestPopupQueue;
}

namespace Client {

/// The player's quests, the season pass and the rewards for watched videos, which are all owned by the server. The
/// module asks for them, claims rewards, shows what was won, and tells those who show the state.
class QuestModule final : public Engine::Object {
public:
    using QuestBase = Shared::Messages::Quests::QuestBase;
    using SeasonVersion = Shared::Messages::RewardLine::SeasonVersion;

    /// One step of the season's bar after a claim.
    struct RewardPointUpdateData {
        enum class UpdateType : int32_t {
            AddRewardPoint, ///< The values are points within the level.
            LevelUp, ///< The values are levels.
        };
        UpdateType Type{};
        int32_t PrevValue = 0;
        int32_t CurrentValue = 0;
        int32_t LevelValue = 0; ///< The points that the level takes.
    };

    Engine::Event<> OnQuestsUpdated;
    Engine::Event<const Engine::Text&> OnQuestRewardClaimed; ///< Tells the quest's id, once its box is closed.
    Engine::Event<> OnSeasonPassUpdated;
    /// Tells the id of the reward's entity, which is empty when nothing came.
    Engine::Event<const Engine::Text&> OnSeasonPassRewardClaimed;
    Engine::Event<> OnAdRewardLineItemClaimed; ///< The reward was claimed, or the claim was refused.
    Engine::Event<> OnClaimChanged; ///< A claim of any kind was sent, or its answer has come.

    explicit QuestModule(CoreLoop::CoreServices& services);
    ~QuestModule();

    /// Answers whether the answer to a claim of any kind is awaited. Until then, nothing else can be claimed.
    bool IsClaiming() const;

    // --- Quests

    void CheckQuests();
    void ClaimQuestReward(const Engine::Text& questId);

    /// Gives the quests in the server's order.
    const std::vector<std::shared_ptr<QuestBase>>& GetQuests() const { return _quests; }
    int32_t QuestCount() const { return static_cast<int32_t>(_quests.size()); }
    /// Gives a quest, or null when there is none.
    std::shared_ptr<QuestBase> GetQuest(std::string_view questId) const;
    bool HasAnyCompletedQuests() const;
    bool HasUnviewedQuests() const;
    void AddViewedQuest(const Engine::Text& questId);
    void SaveViewedQuests() const;

    // --- The season pass

    void CheckSeasonPass();
    void ClaimSeasonPassFreeReward(int32_t level);
    void ClaimSeasonPassPaidReward(int32_t level);

    /// Gives the season, or null when there is none.
    const std::shared_ptr<SeasonVersion>& CurrentSeason() const { return _currentSeason; }
    bool HadUnclaimedRewardInCurrentSeasonPass() const;
    bool HadUnclaimedRewardInPreviousSeasonPass() const;

    /// Steps are only kept while somebody listens for them.
    void AddRewardPointUpdateDataListener() { ++_rewardPointUpdateDataListeners; }
    void RemoveRewardPointUpdateDataListener();
    /// Gives the steps of the last claimed quest.
    const std::vector<RewardPointUpdateData>& RewardPointUpdateInfo() const { return _rewardPointUpdateInfo; }

    // --- Rewards for watched videos

    void ClaimAdRewardLineReward(const Engine::Text& rewardTemplateId);
    bool HasAnyRewardForAds() const;

    // --- Banners that tell how quests move

    void StartShowQuestPopups();
    void StopShowQuestPopup(bool clearQueue);
    /// Shows a banner for developers.
    void TESTQuestPopup(std::string_view title, int64_t prevValue, int64_t currentValue, int64_t targetValue);

private:
    using RewardLineType = Shared::Messages::RewardLine::RewardLineType;

    void ClaimSeasonPassReward(int32_t level, RewardLineType line);

    void HandleCheckQuests(const std::shared_ptr<Shared::Messages::Quests::CheckQuestsResponse>& answer);
    void HandleQuestReward(const std::shared_ptr<Shared::Messages::Quests::GetQuestRewardResponse>& answer);
    void HandlePurchase(const std::shared_ptr<Shared::Messages::PurchaseItemResponse>& answer);
    void
    HandleSeasonPassReward(const std::shared_ptr<Shared::Messages::RewardLine::GetSeasonPassRewardResponse>& answer);
    void HandleQuestsMoved(const std::shared_ptr<Shared::Messages::Quests::QuestsChangedIndirectResponse>& push);
    void HandleAdReward(const std::shared_ptr<Shared::Messages::MainMenuChests::ClaimAdRewardLineItemResponse>& answer);
    void HandleQuestsChanged(const std::shared_ptr<Shared::Messages::Models::PlayerSharedQuests>& quests);
    void HandleRewardLineChanged(const std::shared_ptr<Shared::Messages::Models::PlayerSharedRewardLine>& line,
                                 const std::shared_ptr<Shared::Messages::Models::PlayerSharedRewardLine>& previous);

    bool IsViewed(const Engine::Text& questId) const;
    void UpdateQuests(const Engine::List<std::shared_ptr<QuestBase>>& quests, bool update);
    void UpdateSeasonPassOnQuestClaim(uint32_t rewardPoints);

    template <class Answer>
    void Claim(PendingRequest<Answer>& claim, const std::shared_ptr<Shared::Messages::BaseMessage>& request);

    CoreLoop::CoreServices& _services;
    PendingRequest<Shared::Messages::Quests::GetQuestRewardResponse> _questClaim;
    PendingRequest<Shared::Messages::RewardLine::GetSeasonPassRewardResponse> _seasonPassClaim;
    PendingRequest<Shared::Messages::MainMenuChests::ClaimAdRewardLineItemResponse> _adClaim;
    std::unique_ptr<UISystem::QuestPopupQueue> _questPopupQueue;
    // These configs are null before their first use.
    mutable std::shared_ptr<Shared::Messages::Configs::RewardLevelConfig> _rewardLevelConfig;
    mutable std::shared_ptr<Shared::Messages::Configs::AdRewardLineConfig> _adRewardLineConfig;

    std::vector<std::shared_ptr<QuestBase>> _quests;
    std::shared_ptr<SeasonVersion> _currentSeason;
    std::shared_ptr<SeasonVersion> _previousSeason;
    /// The season before its last change. Claimed quests move it on.
    std::shared_ptr<SeasonVersion> _currentSeasonPreviousState;
    std::vector<RewardPointUpdateData> _rewardPointUpdateInfo;
    int _rewardPointUpdateDataListeners = 0;
    std::vector<std::string> _viewedQuests; ///< The ids of the quests that the player has seen.
};

} // namespace Client
