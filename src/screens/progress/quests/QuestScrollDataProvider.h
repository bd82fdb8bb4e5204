#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "ui/scroll/ScrollViewData.h"

namespace Shared::Messages {
namespace Configs {
struct AdRewardLineConfig;
}
namespace Quests {
struct QuestBase;
}
} // namespace Shared::Messages

namespace UISystem {

class QuestAdCell;
class QuestCell;

/// The list of the quest window: rewards for videos, then the quests of the day, then those of the week.
class QuestScrollDataProvider final : public Engine::Object, public IScrollViewDataSource, public IScrollViewDelegate {
public:
    Engine::Event<const Engine::Text&> OnAdRewardInfoClick; ///< Tells the id of the reward's template.
    Engine::Event<int> OnRewardClaimedOnCellIndex;
    Engine::Event<> OnQuestReloaded; ///< The list shows old data.

    explicit QuestScrollDataProvider(Client::CoreLoop::CoreServices& services);

    /// The list follows the quests between `Init` and `Clear`, and is empty at other times.
    void Init();
    void Clear();

    /// Gives the row of a quest, or -1 when there is none.
    int GetCellIndexForQuest(std::string_view templateId) const;

    int GetCellsCount() override { return static_cast<int>(_indexMap.size()); }
    std::string GetCellTypeKeyForIndex(int index) override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;

private:
    using QuestBase = Shared::Messages::Quests::QuestBase;

    enum class IndexType : int32_t { Title, Cell };
    enum class ContentType : int32_t { Ads, DailyQuest, WeeklyQuest };
    struct IndexData {
        IndexType Type{};
        ContentType CellType{};
        Engine::Text QuestId; ///< The quest's id, which is only set for the row of a quest.
    };

    void UpdateData();
    void AddSection(ContentType type, std::vector<std::shared_ptr<QuestBase>> quests);
    void Reload();

    void FillQuest(QuestCell& cell, const QuestBase& quest) const;
    void FillAds(QuestAdCell& cell) const;

    void HandleQuestCollectClicked(const Engine::Text& questId);
    void HandleQuestViewed(const Engine::Text& questId);
    void HandleAdRewardCollectClicked(const Engine::Text& id);
    void HandleAdRewardInfoClicked(const Engine::Text& rewardId);
    void HandleQuestRewardClaimed(const Engine::Text& questId);

    Client::CoreLoop::CoreServices& _services;
    Client::QuestModule& _questModule;
    std::shared_ptr<Shared::Messages::Configs::AdRewardLineConfig> _adRewardLineConfig;
    std::vector<IndexData> _indexMap; ///< The rows of the list.
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
