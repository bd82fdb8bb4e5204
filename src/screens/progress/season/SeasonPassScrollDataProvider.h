#pragma once

#include <cstdint>
#include <string>

#include "core/services/Forward.h"
#include "engine/base/Event.h"
#include "engine/base/Subscriptions.h"
#include "engine/base/Text.h"
#include "ui/scroll/ScrollViewData.h"

namespace Shared::Messages::RewardLine {
enum class RewardLineType : int32_t;
}

namespace UISystem {

class SeasonPassCell;
class SeasonPassNextLevelBuyButton;

/// The list of the season's levels.
class SeasonPassScrollDataProvider final : public Engine::Object,
                                           public IScrollViewDataSource,
                                           public IScrollViewDelegate {
public:
    Engine::Event<> OnSeasonPassUpdated; ///< The list shows old data.
    Engine::Event<const Engine::Text&> OnRewardCellClick; ///< Tells the id of the reward's template.

    explicit SeasonPassScrollDataProvider(Client::CoreLoop::CoreServices& services);

    /// The list follows the season between `Init` and `Clear`.
    void Init(SeasonPassNextLevelBuyButton* nextLevelBuyButton);
    void Clear();

    /// Gives the row of the level before the player's, or -1 when the list begins there anyway.
    int GetTargetCellIndex() const;

    int GetCellsCount() override;
    std::string GetCellTypeKeyForIndex(int /*index*/) override { return "SeasonPass"; }
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;

private:
    using RewardLineType = Shared::Messages::RewardLine::RewardLineType;

    void HandleFreeRewardCollectClicked(int32_t level);
    void HandlePaidRewardCollectClicked(int32_t level);
    void HandleRewardCellClicked(const Engine::Text& entityId, int32_t level, bool isFree);
    void HandleSeasonPassRewardClaimed(const Engine::Text& /*rewardId*/) { HandleSeasonPassUpdated(); }
    void HandleSeasonPassUpdated();
    void Track(const char* eventName, int32_t level, RewardLineType line) const;

    Client::CoreLoop::CoreServices& _services;
    Client::QuestModule& _questModule;
    Engine::Ref<SeasonPassNextLevelBuyButton> _nextLevelBuyButton;
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
