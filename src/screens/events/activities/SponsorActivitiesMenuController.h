#pragma once

#include <map>
#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Subscriptions.h"
#include "engine/motion/Tween.h"
#include "screens/events/activities/SponsorActivitiesCells.h"
#include "screens/system/MenuPage.h"
#include "screens/system/MetaMenuObjectProvider.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/scroll/UISwipedPage.h"

namespace Shared::Messages {
namespace Configs {
struct PVELevelConfig;
}
namespace Fame {
struct GainDailyPVEGoldResponse;
}
} // namespace Shared::Messages

namespace UISystem {

class ItemFlowController;

class SponsorActivitiesMenuView final : public BaseView {
public:
    Engine::Ref<UISwipedPage> SwipedPage;
    Engine::Ref<UIButton> _btnInfo;
    Engine::Ref<UIButton> _btnFreeGold;
    Engine::Ref<UIDynamicScrollView> _scrollView;
    Engine::Ref<SponsorActivitiesCar> _car;

    FIELDS(FIELDS_OF(BaseView), FIELD(SwipedPage), FIELD(_btnInfo), FIELD(_btnFreeGold), FIELD(_scrollView),
           FIELD(_car))
};

/// The page with the player's career: a road that leads up from level to level of fame, past the steps whose towers
/// they may play. Once a day it has gold for free.
class SponsorActivitiesMenuController final : public MenuPage<SponsorActivitiesMenuView>,
                                              public IScrollViewDataSource,
                                              public IScrollViewDelegate {
public:
    /// Tells the fame level, the step and the tower.
    Engine::Event<int32_t, const Engine::Text&, const Engine::Text&> OnPVELevelStart;

    SponsorActivitiesMenuController(Client::CoreLoop::CoreServices& services,
                                    const MetaMenuObjectProvider& objectProvider);
    ~SponsorActivitiesMenuController() override;

    void SetPageActive(bool active) override;
    void OnPageFocus() override;

    int GetCellsCount() override { return static_cast<int>(_road.Cells.size()); }
    std::string GetCellTypeKeyForIndex(int index) override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    // --- The road

    void FillUnlockedItemMap();
    void OnFameInfoChanged();
    void UpdateCellDataList();
    void FillChestIconForStep(SponsorRoad::SponsorCellData& row) const;
    int64_t Followers() const;
    void ScrollToPlayer(bool animated);
    void ScrollToEnd();
    void PlayFirstShow();
    void HandleFirstShowAnimationStop();

    // --- The towers

    void HandleStepClicked(int32_t levelId, const Engine::Text& stepId);
    void OnTowerChosen(int32_t levelId, const Engine::Text& stepId, const Engine::Text& pveLevelId);
    void TryToShowLastPlayedStep();

    // --- The gold of the day

    void UpdateFreeGoldButton();
    void UpdateFreeGoldState();
    void OnFreeGoldClick(UIButton&);
    void OnFreeGoldGained(const std::shared_ptr<Shared::Messages::Fame::GainDailyPVEGoldResponse>& response);
    void OnInfoClick(UIButton&);
    void ShowSponsors();

    Client::CoreLoop::CoreServices& _services;
    const MetaMenuObjectProvider& _objectProvider;
    // The config of the fame levels, which is null when there are none.
    const std::shared_ptr<Shared::Messages::Configs::FameLevelConfig> _fameLevelConfig;
    const std::shared_ptr<Shared::Messages::Configs::PVELevelConfig> _pveLevelConfig;
    const std::shared_ptr<Shared::Messages::Configs::SponsorsConfig> _sponsorsConfig;
    const std::shared_ptr<ItemFlowController> _itemFlowController;

    Client::PendingRequest<Shared::Messages::Fame::GainDailyPVEGoldResponse> _freeGold;
    SponsorRoad _road;
    /// The items that a level has unlocked, by fame level.
    std::map<int32_t, SponsorActivitiesLevelCell::Items> _unlockedItemsMap;
    bool _isFirstShow; ///< The way from the road's end to the player was shown, now or ever.
    std::shared_ptr<Engine::Timeline> _firstShow;
};

} // namespace UISystem
