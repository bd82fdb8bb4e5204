#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "screens/events/calendar/FreeCalendarScrollCell.h"
#include "ui/scroll/ScrollViewData.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class FreeCalendarChooseRewardPopupController;
class UIDynamicGridView;

class FreeCalendarWindowView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose; ///< The area all around the window.
    Engine::Ref<UIButton> BtnCloseCross;
    Engine::Ref<UIDynamicGridView> CellGrid;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(BtnCloseCross), FIELD(CellGrid))
};

/// Shows the days of the player's calendar. One is open at a time: after the one before it was claimed, and once the
/// server's time for it has come. There is one window for the whole visit to the menu.
class FreeCalendarWindowController final : public WindowController<FreeCalendarWindowView>,
                                           public IScrollViewDataSource,
                                           public IScrollViewDelegate {
public:
    using CalendarReward = FreeCalendarScrollCell::CalendarReward;

    explicit FreeCalendarWindowController(Client::CoreLoop::CoreServices& services)
        : _services(services)
    {
    }

    int GetCellsCount() override;
    void UpdateCellAtIndex(UIScrollViewCell& cell, int index) override;
    void CellWillDraw(UIScrollViewCell& cell) override;

    /// Describes a day's free reward, or its other one, for a cell.
    static FreeCalendarScrollCell::Day Describe(Client::CoreLoop::CoreServices& services, const CalendarReward& day,
                                                bool isForAd);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    void ScrollToCurrentDay();
    void OnCalendarUpdated();
    void HandleCellClick(int32_t day, bool isReadyToClaim);
    void HandleCellTimerEnded(int32_t) { OnCalendarUpdated(); }

    Client::CoreLoop::CoreServices& _services;
    /// The popup with a day's rewards, which is null before it is first needed.
    std::shared_ptr<FreeCalendarChooseRewardPopupController> _choosePopup;
};

} // namespace UISystem
