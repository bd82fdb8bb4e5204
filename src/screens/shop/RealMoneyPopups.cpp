/*
 * Shows one text in a small popup. Derived controllers change it through the virtual Text(), which
 * ShowText reads again at each show and, for the gold popup, whenever Setup gives a new amount.
 */
#include "screens/shop/RealMoneyPopups.h"

#include "core/data/Localization.h"
#include "engine/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/windows/WindowsPool.h"

using Client::Localization;

namespace UISystem {

void RealMoneyPopupController::OnWindowDidShow()
{
    CloseWith({LocalView()->BtnClose, LocalView()->BtnCloseBack});
    ShowText();
}

void RealMoneyPopupController::ShowText()
{
    if (RealMoneyPopupView* view = LocalView())
        view->LblText->SetText(Text());
}

std::string RealMoneyPopupController::Text() const { return Localization::GetTranslation("ShopNotSoldHere").Str(); }

void BuyGoldPopupController::Setup(uint64_t neededGold)
{
    _neededGold = neededGold;
    ShowText();
}

void BuyGoldPopupController::ShowMissing(Client::CoreLoop::CoreServices& services, uint64_t gold)
{
    const auto popup = std::make_shared<BuyGoldPopupController>(services);
    // The amount is set before the window is shown, so the first text already names it.
    popup->Setup(gold);
    WindowsPool::Instance().ShowWindow(popup, WindowLayer::Blocker);
}

std::string BuyGoldPopupController::Text() const { return Localization::Format("ShopNeedMoreGold", _neededGold); }

} // namespace UISystem
