/*
 * Declares the window that offers season levels for gold, as a slot for each offer, a view that
 * holds the slots, and a controller that decides what they show. Slots know only their tier and
 * report it when pressed; the controller looks up the offer, checks the gold and sends the
 * purchase.
 */
#pragma once

#include <cstdint>
#include <memory>

#include "core/services/Forward.h"
#include "core/services/PendingRequest.h"
#include "engine/base/Subscriptions.h"
#include "ui/windows/BaseController.h"
#include "ui/windows/BaseView.h"

namespace Engine {
class Label;
}
namespace Shared::Messages {
namespace Configs {
// The messages are used here only through references and shared pointers, so their full
// definitions are needed just in the source file.
struct RewardLevelConfig;
struct SeasonPassLevelUnlockTier;
} // namespace Configs
namespace RewardLine {
struct BuyRewardLevelsResponse;
}
} // namespace Shared::Messages

namespace UISystem {

class UIButton;

/// The slot of one offer, which sells a number of levels for gold.
class UnlockSeasonPassLevelSlot final : public Engine::Behaviour {
public:
    Engine::Event<int32_t> OnSlotBuyButtonClick; ///< Tells the tier.

    void Setup(const Shared::Messages::Configs::SeasonPassLevelUnlockTier& tierData);
    void SetAvailable(bool available);

    void OnEnabled() override;
    // Undoes OnEnabled, so a slot that is switched off and on again has a single click handler.
    void OnDisabled() override { _subscriptions.Clear(); }

    FIELDS(FIELD(_lblCount), FIELD(_lblTier), FIELD(_btnBuy))

private:
    Engine::Ref<Engine::Label> _lblCount;
    Engine::Ref<Engine::Label> _lblTier;
    Engine::Ref<UIButton> _btnBuy;
    // Stays 0 until Setup gives the slot its offer.
    int32_t _tier = 0;
    Engine::Subscriptions _subscriptions;
};

class UnlockSeasonPassLevelPopupView final : public BaseView {
public:
    Engine::Ref<UIButton> BtnClose;
    Engine::Ref<Engine::Label> LblGold;
    // Filled in this order with the offers sorted by rising gold cost.
    Engine::List<Engine::Ref<UnlockSeasonPassLevelSlot>> Slots;

    FIELDS(FIELDS_OF(BaseView), FIELD(BtnClose), FIELD(LblGold), FIELD(Slots, 3))
};

/// Sells levels of the season for gold.
class UnlockSeasonPassLevelPopupController final : public WindowController<UnlockSeasonPassLevelPopupView> {
public:
    Engine::Event<uint64_t> OnNotEnoughGoldToBuySeasonPassLevel; ///< Tells how much gold is missing.

    explicit UnlockSeasonPassLevelPopupController(Client::CoreLoop::CoreServices& services);

    /// Sets the offers. The window must be shown already.
    void Setup(const std::shared_ptr<Shared::Messages::Configs::RewardLevelConfig>& config);

protected:
    void OnWindowDidShow() override;

private:
    using Response = Shared::Messages::RewardLine::BuyRewardLevelsResponse;

    void HandleSlotBuyButtonClick(int32_t tier);
    void OnBuyRewardLevelResponse(const std::shared_ptr<Response>& answer);
    void UpdateButtons();

    Client::CoreLoop::CoreServices& _services;
    // Passes its answer to OnBuyRewardLevelResponse. Its waiting state decides whether the slots
    // can be bought from.
    Client::PendingRequest<Response> _purchase;
    // The config last given to Setup, shared with the caller and possibly null. A press finds its
    // offer here by tier, and with no config the press buys nothing.
    std::shared_ptr<Shared::Messages::Configs::RewardLevelConfig> _rewardLevelConfig;
};

} // namespace UISystem
