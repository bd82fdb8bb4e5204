/*
 * Sells a missing amount of silver for gold. Setup stores the amount, ShowPrice derives the cost
 * from the config, and a tap on the buy button either sends the request or opens the gold popup
 * when gold is short. The answer starts the flight of the silver, whose end hides the window, or
 * leads to a new price. ShowPrice also decides whether the button can be used, so it runs again
 * after a purchase is sent and after it is answered.
 */
#include "screens/shop/BuySilverPopup.h"

#include <string>

#include "core/data/ConfigLocator.h"
#include "core/data/PlayerData.h"
#include "core/services/CoreServices.h"
#include "core/services/FailedAnswer.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundTypes.h"
#include "integrations/ClientAnalytic.h"
#include "model/shop/Shop.h"
#include "network/NetworkLayer.h"
#include "screens/shop/RealMoneyPopups.h"
#include "ui/widgets/ItemFlow.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/UIUtils.h"
#include "ui/windows/WindowsPool.h"

using Shared::Messages::BuySilverForGoldRequest;
using Shared::Messages::Configs::BuySilverForGoldConfig;

namespace UISystem {

BuySilverPopupController::BuySilverPopupController(Client::CoreLoop::CoreServices& services)
    : _services(services)
    , _purchase(services.NetworkLayer(), {*this, &BuySilverPopupController::OnBuySilverForGoldResponse})
    , _itemFlowController(std::make_shared<ItemFlowController>())
{
}

BuySilverPopupController::~BuySilverPopupController() = default;

void BuySilverPopupController::Setup(uint64_t neededSilver)
{
    // This may run before the first show: ShowPrice then finds no view and returns, and
    // OnWindowDidShow draws the price later.
    _neededSilver = neededSilver;
    ShowPrice();
}

void BuySilverPopupController::OnWindowDidShow()
{
    BuySilverPopupView& view = *LocalView();
    CloseWith({view.BtnClose, view.BtnCloseBack});
    _subscriptions.Add(view.BtnBuy->Command().OnClick, {*this, &BuySilverPopupController::HandleBuyCurrencyClick});
    const auto& player = _services.PlayerData();
    for (const auto& [balance, label] :
         {std::pair(&player.CurrenryGold(), view.LblGold), std::pair(&player.CurrenrySilver(), view.LblSilver)})
        Bind(_subscriptions, *balance, [label = label](uint64_t amount) {
            if (label)
                label->SetText(UIUtils::CurrencyFormat(amount));
        });
    ShowPrice();
    _subscriptions.Add(_itemFlowController->OnFlowEnded, {*this, &BuySilverPopupController::HandleGoldFlowEnded});
    TrackEvent("need_soft_popup_show");
}

void BuySilverPopupController::OnWindowWillHide()
{
    // The flag is cleared along with the flight, because ShowPrice would otherwise keep the buy
    // button disabled at the next show.
    _itemFlowController->HideWindow();
    _isSilverComing = false;
}

void BuySilverPopupController::ShowPrice()
{
    BuySilverPopupView* view = LocalView();
    if (!view)
        return;
    const auto config = Client::ConfigLocator::GetTypedConfig<BuySilverForGoldConfig>();
    // A missing config or a rate of 0 makes the price 0, which empties the price label and
    // disables the button.
    const uint32_t rate = config ? config->GetRateForSilver(_neededSilver) : 0;
    _goldToPurchase = rate > 0 ? BuySilverForGoldConfig::GetGoldForSilver(rate, _neededSilver) : 0;
    view->LblSilverToBuy->SetText(std::to_string(_neededSilver));
    view->LblGoldToPay->SetText(_goldToPurchase > 0 ? std::to_string(_goldToPurchase) : "");
    view->BtnBuy->SetAvailable(_goldToPurchase > 0 && !_purchase.IsWaiting() && !_isSilverComing);
}

void BuySilverPopupController::HandleBuyCurrencyClick(UIButton& /*button*/)
{
    TrackEvent("need_soft_popup_buy");
    // With 30 gold and a price of 50, the gold popup opens for the missing 20 and no request is
    // sent.
    if (const uint64_t gold = _services.PlayerData().CurrenryGold().Get(); gold < _goldToPurchase)
        return BuyGoldPopupController::ShowMissing(_services, _goldToPurchase - gold);
    const auto request = std::make_shared<BuySilverForGoldRequest>();
    // The amount is also noted apart, since Setup can change _neededSilver before the answer
    // arrives.
    request->RequiredSilver = _boughtSilver = _neededSilver;
    _purchase.Send(request);
    ShowPrice();
}

void BuySilverPopupController::OnBuySilverForGoldResponse(const std::shared_ptr<Response>& response)
{
    const bool isBought = response && !Client::HasFailed(*response);
    if (!IsActive())
        return;
    // The purchase must cover the present need. If 100 was bought and 250 is needed by now, the
    // need falls to 150 and the window stays open with the price for the rest.
    _isSilverComing = isBought && _boughtSilver >= _neededSilver;
    // The player has closed the window since, and come back for something dearer.
    if (isBought && !_isSilverComing)
        _neededSilver -= _boughtSilver;
    // Both the flag and the need have to be settled before this call, as the price and the state
    // of the button depend on them.
    ShowPrice();
    if (!_isSilverComing)
        return;
    TrackEvent("need_soft_popup_buy_success");
    WindowsPool::Instance().ShowWindow(_itemFlowController, Layer());
    _itemFlowController->Play(nullptr, LocalView()->ImgSilver.Get(), ItemFlowController::FlowType::Silver,
                              SoundTypes::None);
}

void BuySilverPopupController::TrackEvent(const char* name) const
{
    _services.ClientAnalytic().TrackEvent(name, {{"soft_lack", _neededSilver}});
}

} // namespace UISystem
