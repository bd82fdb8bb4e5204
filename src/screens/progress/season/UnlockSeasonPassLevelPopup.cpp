/*
 * Runs the window that sells season levels for gold. OnWindowDidShow connects the slots and the
 * gold label, and Setup then picks the offers that fit the levels left. A press travels from a
 * slot to the controller as a tier number, is checked against the player's gold and goes out as a
 * request. While that request is pending the buy buttons are unavailable, and a good answer closes
 * the window.
 */
#include "screens/progress/season/UnlockSeasonPassLevelPopup.h"

#include <algorithm>

#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/base/Format.h"
#include "engine/ui/Label.h"
#include "integrations/ClientAnalytic.h"
#include "model/season/SeasonMessages.h"
#include "model/season/SeasonPass.h"
#include "network/NetworkLayer.h"
#include "screens/progress/QuestModule.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"

using namespace Shared::Messages::RewardLine;
using Client::Localization;
using Shared::Messages::FindBy;
using Shared::Messages::Configs::RewardLevelConfig;
using Shared::Messages::Configs::SeasonPassLevelUnlockTier;

namespace UISystem {

// --- An offer

void UnlockSeasonPassLevelSlot::Setup(const SeasonPassLevelUnlockTier& tierData)
{
    _tier = tierData.Tier;
    _lblCount->SetText(Engine::Format("+{0}", tierData.LevelsCount));
    _lblTier->SetText(Localization::GetTranslation(tierData.LevelsCount > 1 ? "SeasonExtraTierPopUpTiers"
                                                                            : "SeasonExtraTierPopUpTier"));
    _btnBuy->SetText(std::to_string(tierData.GoldCost));
}

void UnlockSeasonPassLevelSlot::SetAvailable(bool available) { _btnBuy->SetAvailable(available); }

void UnlockSeasonPassLevelSlot::OnEnabled()
{
    // The tier is read at the moment of the press, so Setup may run after the slot is enabled and
    // may change the offer later.
    _subscriptions.Add(_btnBuy->Command().OnClick, [this](UIButton&) { OnSlotBuyButtonClick.Raise(_tier); });
}

// --- The window

UnlockSeasonPassLevelPopupController::UnlockSeasonPassLevelPopupController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _purchase(services.NetworkLayer(), {*this, &UnlockSeasonPassLevelPopupController::OnBuyRewardLevelResponse})
{
}

void UnlockSeasonPassLevelPopupController::OnWindowDidShow()
{
    UnlockSeasonPassLevelPopupView& view = *LocalView();
    CloseWith({view.BtnClose});
    for (const auto& slot : view.Slots)
        _subscriptions.Add(slot->OnSlotBuyButtonClick,
                           {*this, &UnlockSeasonPassLevelPopupController::HandleSlotBuyButtonClick});
    // The label is captured as its own reference and checked on each change, so the handler
    // doesn't depend on the view.
    Bind(_subscriptions, _services.PlayerData().CurrenryGold(), [label = view.LblGold](const uint64_t& gold) {
        if (label)
            label->SetText(UIUtils::CurrencyFormat(gold));
    });
}

void UnlockSeasonPassLevelPopupController::Setup(const std::shared_ptr<RewardLevelConfig>& config)
{
    _rewardLevelConfig = config;
    const UnlockSeasonPassLevelPopupView* view = LocalView();
    if (!view)
        return;
    const auto& season = _services.QuestModule().CurrentSeason();
    const auto last = season && !season->RewardLine.empty() ? season->RewardLine.back() : nullptr;
    // Offers that would go past the last level are hidden. With the last level 30 and the player
    // on 27, three levels remain: an offer of 3 is shown and one of 5 is not. Without a season
    // this is 0.
    const int32_t remaining = last ? last->RewardLevel - season->Level : 0;
    std::vector<std::shared_ptr<SeasonPassLevelUnlockTier>> tiers;
    if (config) {
        // Null entries have to go before the sort, which reads GoldCost through each pointer. Both
        // steps change the shared config itself, and offers of equal cost keep their order.
        std::erase(config->SeasonPassLevelUnlockTiers.Items(), nullptr);
        std::ranges::stable_sort(config->SeasonPassLevelUnlockTiers, {}, &SeasonPassLevelUnlockTier::GoldCost);
        tiers = config->SeasonPassLevelUnlockTiers.Items();
    }
    for (size_t i = 0; i < view->Slots.size(); ++i) {
        // Slots and offers are matched by index, so a hidden offer leaves its slot empty instead
        // of moving the next one up. Offers beyond the number of slots aren't shown.
        const bool isOffered = i < tiers.size() && tiers[i]->LevelsCount <= remaining;
        view->Slots[i]->Owner()->SetActive(isOffered);
        if (isOffered)
            view->Slots[i]->Setup(*tiers[i]);
    }
    UpdateButtons();
}

void UnlockSeasonPassLevelPopupController::UpdateButtons()
{
    // Needs a live view, which callers have to make sure of.
    for (const auto& slot : LocalView()->Slots)
        slot->SetAvailable(!_purchase.IsWaiting());
}

void UnlockSeasonPassLevelPopupController::HandleSlotBuyButtonClick(int32_t tier)
{
    // Tracked before the checks, so presses without enough gold count too.
    _services.ClientAnalytic().TrackEvent("spass_unlocktier_buy", {{"spass_unlocktier_buy_button_number", tier}});
    const auto offer = _rewardLevelConfig
        ? FindBy(_rewardLevelConfig->SeasonPassLevelUnlockTiers, &SeasonPassLevelUnlockTier::Tier, tier)
        : nullptr;
    if (!offer)
        return;
    const uint64_t gold = _services.PlayerData().CurrenryGold().Get();
    // A negative cost becomes 0 here, since converting it to an unsigned number would make it
    // huge.
    const auto cost = static_cast<uint64_t>(std::max(offer->GoldCost, 0));
    // With 150 gold and a cost of 200, the event tells 50. The subtraction can't wrap, because it
    // runs only when gold is below cost.
    if (gold < cost)
        return OnNotEnoughGoldToBuySeasonPassLevel.Raise(cost - gold);
    const auto request = std::make_shared<BuyRewardLevelsRequest>();
    request->Tier = tier;
    _purchase.Send(request);
    // Comes after Send, because the buttons follow the waiting state of the purchase.
    UpdateButtons();
}

void UnlockSeasonPassLevelPopupController::OnBuyRewardLevelResponse(const std::shared_ptr<Response>& answer)
{
    // A missing answer or an error keeps the window open for another try. The answer may come
    // after the window is gone, hence the check before the view is used.
    if (answer && !answer->Error)
        HideWindow();
    else if (IsActive())
        UpdateButtons();
}

} // namespace UISystem
