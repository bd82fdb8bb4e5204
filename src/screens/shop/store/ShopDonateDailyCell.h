#pragma once

#include <memory>
#include <string_view>

#include "core/services/Forward.h"
#include "engine/base/Subscriptions.h"
#include "foundation/GameTimer.h"
#include "ui/scroll/UIScrollViewCell.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine
namespace Client {
class DonateDailyData;
}

namespace UISystem {

class UIButton;

/// The treasury gives gold and boosters right away, and gold every day. While the player has it, today's gold is
/// collected here.
class ShopDonateDailyCell final : public UIScrollViewCell {
public:
    Engine::UniqueEvent<> OnCollectClick;
    Engine::UniqueEvent<> OnTimerEnded; ///< The next day's gold is there.
    Engine::UniqueEvent<> OnInfoClick;

    void Setup(std::string_view title, bool isSeenBefore, const Client::EntityTemplatesHolder& templateHolder,
               const Client::DonateDailyData& donateDailyData);
    /// Shows whether today's gold is on its way.
    void SetWaiting(bool isWaiting);

    void OnCreated() override;
    void ShowView(int priority) override;
    void HideView() override;

    FIELDS(FIELDS_OF(UIScrollViewCell), FIELD(_lblTitle), FIELD(_imgCellBadge), FIELD(_lblMainMessage), FIELD(_btnInfo),
           FIELD(_lblTotalGold), FIELD(_imgTotalBoosterIcon), FIELD(_lblTotalBoosters), FIELD(_lblInstantGold),
           FIELD(_imgInstantBoosterIcon), FIELD(_lblInstantBooster), FIELD(_objInstantRewardCollected),
           FIELD(_objDailyRewardHolder), FIELD(_lblDailyGold), FIELD(_objDailyRewardCollected), FIELD(_lblTimer),
           FIELD(_btnCollect), FIELD(_objActiveHolder), FIELD(_objLeftDaysHolder), FIELD(_lblLeftDays))

private:
    void ShowRewards(const Client::EntityTemplatesHolder& templateHolder);
    void ShowPeriod(const Client::DonateDailyData& donateDailyData);
    void HandleTimerTick();
    void HandleTimerEnded() { OnTimerEnded.Raise(); }

    Engine::Ref<Engine::Label> _lblTitle;
    Engine::Ref<Engine::SceneObject> _imgCellBadge; ///< The badge is shown until the player has seen the cell.
    Engine::Ref<Engine::Label> _lblMainMessage;
    Engine::Ref<UIButton> _btnInfo;

    Engine::Ref<Engine::Label> _lblTotalGold;
    Engine::Ref<Engine::Image> _imgTotalBoosterIcon;
    Engine::Ref<Engine::Label> _lblTotalBoosters;
    Engine::Ref<Engine::Label> _lblInstantGold;
    Engine::Ref<Engine::Image> _imgInstantBoosterIcon;
    Engine::Ref<Engine::Label> _lblInstantBooster;
    Engine::Ref<Engine::SceneObject> _objInstantRewardCollected;
    Engine::Ref<Engine::SceneObject> _objDailyRewardHolder;
    Engine::Ref<Engine::Label> _lblDailyGold;
    Engine::Ref<Engine::SceneObject> _objDailyRewardCollected;
    Engine::Ref<Engine::Label> _lblTimer;
    Engine::Ref<UIButton> _btnCollect;

    // The holder is seen while the player has the treasury.
    Engine::Ref<Engine::SceneObject> _objActiveHolder;
    Engine::Ref<Engine::SceneObject> _objLeftDaysHolder;
    Engine::Ref<Engine::Label> _lblLeftDays;

    std::unique_ptr<GameTimer> _gameTimer; ///< Counts down to the next day's gold.
    Engine::Subscriptions _subscriptions;
};

} // namespace UISystem
