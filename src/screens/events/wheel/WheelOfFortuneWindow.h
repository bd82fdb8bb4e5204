#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Subscriptions.h"
#include "engine/scene/Routine.h"
#include "model/events/WheelOfFortune.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Shared::Messages::Models {
struct PlayerSharedWheelOfFortuneTickets;
}

namespace WheelOfFortune {
class WheelController;
class WheelHolder;
class WheelLightController;
class WheelSpinButton;
} // namespace WheelOfFortune

namespace UISystem {

class FreeSpinForAdPopupController;
class UIButton;

class WheelOfFortuneView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<WheelOfFortune::WheelSpinButton> BtnSpin;
    Engine::Ref<WheelOfFortune::WheelHolder> WheelBack;
    Engine::Ref<WheelOfFortune::WheelController> Wheel;
    Engine::Ref<WheelOfFortune::WheelLightController> WheelLightController;
    Engine::Ref<Engine::SceneObject> ObjFreeRewardFX;
    Engine::Ref<Engine::SceneObject> ObjPaidRewardFX;
    Engine::Ref<Engine::SceneObject> ObjPaidWhirl; ///< The picture behind a wheel that costs something.

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(BtnSpin), FIELD(WheelBack), FIELD(Wheel),
           FIELD(WheelLightController), FIELD(ObjFreeRewardFX), FIELD(ObjPaidRewardFX), FIELD(ObjPaidWhirl))
};

/// A wheel with ten prizes: free for a ticket that comes by itself, else for one that is bought with gold. The server
/// draws the prize; the wheel turns at once, and stops at it. There is one for the whole visit to the menu.
class WheelOfFortuneController final : public WindowController<WheelOfFortuneView> {
public:
    Engine::Event<uint64_t> OnNotEnoughGoldToSpin; ///< Tells how much gold is missing.

    explicit WheelOfFortuneController(Client::CoreLoop::CoreServices& services);

protected:
    void OnWindowDidShow() override;
    void OnWindowWillHide() override;

private:
    using SpinnerType = Shared::Messages::WheelOfFortune::SpinnerType;
    using Contents = std::shared_ptr<Shared::Messages::WheelOfFortune::Requests::GetSpinnerItemsResponse>;
    using Tickets = std::shared_ptr<Shared::Messages::Models::PlayerSharedWheelOfFortuneTickets>;
    using SpinResponse = Shared::Messages::WheelOfFortune::Requests::SpinSpinnerResponse;
    using TicketResponse = Shared::Messages::WheelOfFortune::Requests::BuySpinnerTicketResponse;

    void Setup();
    void ToNormal();
    void ToPremium();
    void ShowButtons(bool shown);
    void HideRewardEffects();
    int32_t PaidTickets() const;

    void HandleSpinClicked();
    void Spin();
    bool IsAwaitingAnswer() const { return _ticketRequest.IsWaiting() || _spinRequest.IsWaiting(); }
    void Roll();
    void ShowWayOut();
    void OnTicketBought(const std::shared_ptr<TicketResponse>& response);
    void OnSpun(const std::shared_ptr<SpinResponse>& response);
    void HandleRollEnded();
    /// Shows what was won, and whatever else has waited while the wheel turned.
    void ReleaseRewards();
    void ToRest();
    Engine::Routine ShowReward();

    void HandleTicketsUpdated(const Tickets& tickets);
    void HandleRewardsUpdated(const Contents&);
    void HandleRewardClicked(const Engine::Text& templateId);

    void HandleCloseClicked(UIButton&);
    void HideAll();
    void HidePopup();

    Client::CoreLoop::CoreServices& _services;
    Client::PendingRequest<TicketResponse> _ticketRequest;
    Client::PendingRequest<SpinResponse> _spinRequest;
    /// The reward that was won, which is null while the wheel does not know it.
    std::shared_ptr<Shared::Messages::Entities::BaseEntity> _rewardEntity;
    std::shared_ptr<void> _noRewards; ///< Keeps other rewards from being shown while the wheel turns.
    Contents _shown; ///< The rewards on the segments. The server may have told newer ones since.
    SpinnerType _currentSpinType{};
    /// The offer of a turn for an advertisement, which is null until it is needed.
    std::shared_ptr<FreeSpinForAdPopupController> _freeSpinForAdController;
    /// The wheel may show new prizes. It must not from the start of a turn to its prize, as it would change under the
    /// player's eyes.
    bool _canUpdateVisual = true;
};

} // namespace UISystem
