#pragma once

#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Subscriptions.h"
#include "model/ads/Placements.h"
#include "screens/events/calendar/FreeCalendarScrollCell.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace UISystem {

class FreeCalendarChooseRewardPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose; ///< The area all around the popup.
    Engine::Ref<UIButton> BtnCloseCross;
    Engine::Ref<FreeCalendarScrollCell> FreeCell;
    Engine::Ref<FreeCalendarScrollCell> AdCell;
    Engine::Ref<UIButton> BtnCollect;
    Engine::Ref<UIButton> BtnAdReward;
    /// The grey cover of the advertisement's button, while there is no advertisement.
    Engine::Ref<Engine::SceneObject> AdRewardGrayscaled;
    Engine::List<Engine::Ref<Engine::SceneObject>> OnlyWithAds; ///< These objects are only seen when there is a choice.

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(BtnCloseCross), FIELD(FreeCell), FIELD(AdCell),
           FIELD(BtnCollect), FIELD(BtnAdReward), FIELD(AdRewardGrayscaled), FIELD(OnlyWithAds))
};

/// Shows the open day of the calendar, with its reward for free, and the other one for an advertisement.
class FreeCalendarChooseRewardPopupController final : public WindowController<FreeCalendarChooseRewardPopupView> {
public:
    using CalendarReward = FreeCalendarScrollCell::CalendarReward;

    explicit FreeCalendarChooseRewardPopupController(Client::CoreLoop::CoreServices& services);

    /// Sets the day. It has to be called once the popup is shown.
    void Setup(std::shared_ptr<CalendarReward> reward);

protected:
    void OnWindowDidShow() override;

private:
    using PlacementId = Shared::Messages::Placements::Configs::PlacementId;
    using Reward = std::shared_ptr<Shared::Messages::Entities::BaseEntity>;
    using ClaimResponse = Orvel::Vesk::Serializer::Prototypes::Messages::Calendar::ClaimFreeCalendarRewardResponse;

    void UpdateAdButton();
    void HandleCollect(UIButton&);
    void HandleWatch(UIButton&);
    void TrackCollect(const char* type) const;

    void OnClaimed(const std::shared_ptr<ClaimResponse>& response);
    void OnAdChanged(PlacementId placement);
    void OnAdReward(PlacementId placement, const Reward& reward);

    void HandleFreeCellClick(int32_t, bool);
    void HandleAdCellClick(int32_t, bool);

    Client::CoreLoop::CoreServices& _services;
    Client::PendingRequest<ClaimResponse> _claimRequest;
    std::shared_ptr<CalendarReward> _reward;
};

} // namespace UISystem
