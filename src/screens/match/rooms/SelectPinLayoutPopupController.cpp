#include "screens/match/rooms/SelectPinLayoutPopupController.h"

#include "core/data/ConfigLocator.h"
#include "core/data/Localization.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "engine/ui/Label.h"
#include "foundation/ProjectConfiguration.h"
#include "integrations/AdIntegration.h"
#include "integrations/ClientAnalytic.h"
#include "model/match/PinLayouts.h"
#include "model/match/Rooms.h"
#include "screens/shop/RealMoneyPopups.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using Client::ConfigLocator;
using Client::Localization;
using Engine::Text;
using Shared::Messages::Configs::PinLayoutConfig;
using Shared::Messages::Configs::RoomsConfig;

namespace UISystem {

// --- The racks

void SelectPinLayoutTab::SetupPattern(const Text& layoutId, const PinLayoutConfig* config)
{
    _pinLayoutId = layoutId;
    _pinLayout->SetupPattern(layoutId, config);
}

void SelectPinLayoutTab::SetSelected(bool isSelected)
{
    _button->SetEnable(!isSelected);
    _button->SetState(isSelected ? ButtonState::Selected : ButtonState::Normal);
    _objSelected->SetActive(isSelected);
}

void SelectPinLayoutTabHolder::SetupPatterns(const PinLayouts& layouts, const PinLayoutConfig* config)
{
    _dummyTab->Owner()->SetActive(false);
    for (const auto& tab : _tabs)
        tab->Owner()->SetActive(false);
    _selectedPinLayoutId = {};
    for (size_t i = 0; i < layouts.size(); ++i) {
        if (i == _tabs.size()) {
            Engine::SceneObject& object = Engine::Instantiate(*_dummyTab->Owner(), _dummyTab->Owner()->Parent());
            _tabs.emplace_back(object.FindBehaviour<SelectPinLayoutTab>());
            _tabs.back()->Button().Command().OnClick.Add({*this, &SelectPinLayoutTabHolder::SwitchToTab});
        }
        _tabs[i]->Owner()->SetActive(true);
        _tabs[i]->SetupPattern(layouts[i]->LayoutID, config);
    }
    if (!layouts.empty())
        SwitchToTab(_tabs.front()->Button());
}

void SelectPinLayoutTabHolder::SwitchToTab(UIButton& button)
{
    for (const auto& tab : _tabs) {
        const bool isSelected = &tab->Button() == &button;
        tab->SetSelected(isSelected);
        if (isSelected)
            _selectedPinLayoutId = tab->PinLayoutId();
    }
}

// --- The window

void SelectPinLayoutPopupController::OnWindowDidShow()
{
    _hasPlayed = false;
    SelectPinLayoutPopupView& view = *LocalView();
    _subscriptions.Add(view._btnPlay->Command().OnClick,
                       {*this, &SelectPinLayoutPopupController::HandlePlayPracticeClick});
    _subscriptions.Add(view._btnPremiumSeasonPass->Command().OnClick,
                       {*this, &SelectPinLayoutPopupController::HandlePremiumSeasonPassClick});
    CloseWith({view._btnClose});
    _subscriptions.Add(view._btnDebugPlay->Command().OnClick, [this](UIButton&) { Play(); });

    Client::AdIntegration& ads = _services.AdIntegration();
    _subscriptions.Add(ads.AdForPlacementLoaded, [this](PlacementId placement) {
        if (placement == PlacementId::Practice)
            SwitchForAds();
    });
    _subscriptions.Add(ads.AdRewardForPlacementReceived, [this](PlacementId placement, const auto&) {
        if (placement == PlacementId::Practice)
            Play();
    });
    Bind(_subscriptions, _services.PlayerData().IsPremiumAcive(),
         {*this, &SelectPinLayoutPopupController::OnPremiumChanged}, /*silent=*/true);
    _subscriptions.Add(_services.PlayerData().AdPlacementData().OnPlacementUpdated,
                       {*this, &SelectPinLayoutPopupController::SwitchForAds});
}

void SelectPinLayoutPopupController::Setup(int32_t roomId)
{
    _selectedRoomId = roomId;
    const auto rooms = ConfigLocator::BorrowTypedConfig<RoomsConfig>();
    const auto layouts = ConfigLocator::BorrowTypedConfig<PinLayoutConfig>();
    if (const auto room = rooms ? rooms->GetRoomDataOfFirst(roomId) : nullptr)
        LocalView()->_pinLayoutTabHolder->SetupPatterns(room->PinLayouts, layouts.get());
    SwitchForAds();
    LocalView()->_btnDebugPlay->Owner()->SetActive(ProjectConfiguration::Instance().UserDebugUIEnable);
}

bool SelectPinLayoutPopupController::IsPremium() const { return _services.PlayerData().IsPremiumAcive().Get(); }

void SelectPinLayoutPopupController::SwitchForAds()
{
    const bool isPremium = IsPremium();
    const bool isAdUsable = !isPremium && _services.AdIntegration().CanOfferReward(PlacementId::Practice);
    SelectPinLayoutPopupView& view = *LocalView();
    view._lblTitle->SetText(Localization::GetTranslation("PracticePopUpChoosePinsLayout"));
    view._lblMessage->SetText(Localization::GetTranslation(isPremium        ? "PracticePopUpEnjoyPracticeWithYo"
                                                               : isAdUsable ? "PracticePopUpWatchAdUsePractice"
                                                                            : "PracticePopUpPracticeUnavailable"));
    view._imgAds->SetActive(isAdUsable);
    view._imgPremium->SetActive(isPremium);
    view._imgHighlight->SetActive(isPremium);
    view._objSeasonPassHolder->SetActive(!isPremium);
    view._btnPlay->SetAvailable(isPremium || isAdUsable);
}

void SelectPinLayoutPopupController::HandlePlayPracticeClick(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent(
        "practice_practice",
        {{"room_id", _selectedRoomId},
         {"match_pins_layouts", LocalView()->_pinLayoutTabHolder->SelectedPinLayoutId().Str()}});
    if (IsPremium())
        Play();
    else
        _services.AdIntegration().TryShowRewardedVideo(PlacementId::Practice);
}

void SelectPinLayoutPopupController::HandlePremiumSeasonPassClick(UIButton& /*button*/)
{
    _services.ClientAnalytic().TrackEvent("practice_gopremium", {{"room_id", _selectedRoomId}});
    if (!_seasonPassBuyController) {
        _seasonPassBuyController = std::make_shared<SeasonPassBuyPopupController>(_services);
        _seasonPassBuyController->ShowSource = "practice";
    }
    WindowsPool::Instance().ShowWindow(_seasonPassBuyController, WindowLayer::High);
}

void SelectPinLayoutPopupController::Play()
{
    if (std::exchange(_hasPlayed, true))
        return;
    const Text layout = LocalView()->_pinLayoutTabHolder->SelectedPinLayoutId();
    OnPracticePlayClick.Raise(_selectedRoomId, layout);
}

} // namespace UISystem
