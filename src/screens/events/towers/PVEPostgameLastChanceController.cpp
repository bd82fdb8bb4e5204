#include "screens/events/towers/PVEPostgameLastChanceController.h"

#include "core/data/ConfigLocator.h"
#include "core/data/LocalConfigHolder.h"
#include "core/data/PlayerData.h"
#include "core/data/ProgressVisuals.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/fame/FameMessages.h"
#include "network/NetworkLayer.h"
#include "screens/events/towers/PVEMatchModule.h"
#include "screens/shop/RealMoneyPopups.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using Shared::Messages::Configs::PVESettingsConfig;
using Shared::Messages::Configs::RestartType;
using Shared::Messages::Fame::PurchaseSaveProgressRequest;
using Shared::Messages::Fame::PurchaseSaveProgressResponse;
using Shared::Messages::Placements::Configs::PlacementId;

namespace UISystem {

PVEPostgameLastChanceController::PVEPostgameLastChanceController(Client::CoreLoop::CoreServices& services,
                                                                 const Gameplay::PVEMatchModule& matchModule,
                                                                 std::string title)
    : _services(services)
    , _matchModule(matchModule)
    , _titleMsg(std::move(title))
    , _pVESettingsConfig([] {
        auto config = Client::ConfigLocator::BorrowTypedConfig<PVESettingsConfig>();
        return config ? config : std::make_shared<PVESettingsConfig>();
    }())
    , _payment(services.NetworkLayer(), {*this, &PVEPostgameLastChanceController::OnProgressSaved})
{
}

void PVEPostgameLastChanceController::OnWindowDidShow()
{
    const PVEPostgameLastChanceView& view = *LocalView();
    _subscriptions.Add(view._btnGiveup->Command().OnClick, [this](UIButton&) { GiveUp(); });
    _subscriptions.Add(view._btnRestart->Command().OnClick, [this](UIButton&) { Restart(); });
    _subscriptions.Add(view._btnRestartForAd->Command().OnClick, [this](UIButton&) { RestartForAd(); });
    _subscriptions.Add(view._btnPlayerGold->Command().OnClick, [this](UIButton&) { ShowGoldPopup(); });
    _subscriptions.Add(_services.AdIntegration().AdRewardForPlacementReceived,
                       [this](PlacementId placement, const auto& /*reward*/) {
                           if (placement == PlacementId::PveRestart)
                               Close(OnRestart);
                       });
    _subscriptions.Add(_services.AdIntegration().AdRewardForPlacementFailed, [this](PlacementId placement) {
        if (placement == PlacementId::PveRestart)
            ShowOffer(/*isForAd=*/false);
    });

    UpdateButtons(); // A player who has paid cannot give up as well. A line that stays silent ends by itself.
    view._lblPrice->SetText(std::to_string(_pVESettingsConfig->SaveProgressCost));
    view._lblTitle->SetText(_titleMsg);
    Client::IPlayerData& player = _services.PlayerData();
    const auto* avatar =
        Client::LocalConfigHolder::Default().VisualPlayerConfig->GetAvatarData(player.AvatarID().Get());
    if (avatar)
        view._imgPlayerAvatar->SetSprite(avatar->AvatarTexture);
    Bind(_subscriptions, player.CurrenryGold(), {*this, &PVEPostgameLastChanceController::OnGoldChanged});
    const auto& frame = _matchModule.CurrentFrame();
    ShowOffer(frame && frame->RestartType == RestartType::Ad
              && _services.AdIntegration().CanOfferReward(PlacementId::PveRestart));
}

void PVEPostgameLastChanceController::ShowOffer(bool isForAd)
{
    const PVEPostgameLastChanceView& view = *LocalView();
    view._btnRestartForAd->Owner()->SetActive(isForAd);
    view._btnRestart->Owner()->SetActive(!isForAd);
    view._btnPlayerGold->Owner()->SetActive(!isForAd);
}

// --- For gold

void PVEPostgameLastChanceController::Restart()
{
    Track("pve_lose_restart_tap");
    if (_services.PlayerData().CurrenryGold().Get() < _pVESettingsConfig->SaveProgressCost)
        return ShowGoldPopup();
    _payment.Send(std::make_shared<PurchaseSaveProgressRequest>());
    UpdateButtons();
}

void PVEPostgameLastChanceController::UpdateButtons()
{
    for (const auto& button : {LocalView()->_btnRestart, LocalView()->_btnGiveup})
        button->SetAvailable(!_payment.IsWaiting());
}

void PVEPostgameLastChanceController::OnProgressSaved(const std::shared_ptr<Response>& response)
{
    if (!IsActive())
        return;
    UpdateButtons();
    if (!response)
        return; // The player may try again.
    if (!response->Saved)
        return ShowGoldPopup();
    Track("pve_lose_restart_success");
    Close(OnRestart);
}

void PVEPostgameLastChanceController::OnGoldChanged(const uint64_t& gold)
{
    LocalView()->_lblPlayerGold->SetText(UIUtils::CurrencyFormat(gold));
}

void PVEPostgameLastChanceController::ShowGoldPopup()
{
    const uint64_t price = _pVESettingsConfig->SaveProgressCost;
    const uint64_t gold = _services.PlayerData().CurrenryGold().Get();
    BuyGoldPopupController::ShowMissing(_services, gold < price ? price - gold : price);
}

// --- The other answers

void PVEPostgameLastChanceController::RestartForAd()
{
    Track("pve_lose_watch_tap");
    if (!_services.AdIntegration().TryShowRewardedVideo(PlacementId::PveRestart))
        ShowOffer(/*isForAd=*/false);
}

void PVEPostgameLastChanceController::GiveUp()
{
    Track("pve_lose_giveup_tap");
    Close(OnGiveUP);
}

void PVEPostgameLastChanceController::Close(const Engine::Action<>& answer)
{
    const auto self = shared_from_this(); // Whoever hears the answer may drop the last reference to the window.
    const Engine::Action<> told = answer;
    told();
    WindowsPool::Instance().HideWindow(self);
}

void PVEPostgameLastChanceController::Track(const char* event)
{
    _services.ClientAnalytic().TrackEvent(event,
                                          {{"pve_level_id", _matchModule.PVELevel()->PVELevelId.Str()},
                                           {"pve_frame_order", _matchModule.CompletedFrames() + 1}});
}

} // namespace UISystem
