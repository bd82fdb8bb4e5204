#include "screens/shop/RealMoneyPopups.h"

#include "core/data/Localization.h"
#include "engine/ui/Label.h"
#include "ui/widgets/UIButton.h"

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

std::string BuyGoldPopupController::Text() const { return Localization::Format("ShopNeedMoreGold", _neededGold); }

} // namespace UISystem
