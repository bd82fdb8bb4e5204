/*
 * Fills and wires two windows around special offers: one shows an offer's contents, the other
 * passes the player's answer on as events. Both connect their buttons only once the window is
 * shown, as the buttons belong to the view.
 */
#include "screens/shop/offers/SpecialOfferPopups.h"

#include "core/services/CoreServices.h"
#include "screens/arsenal/chests/ChestOpenCards.h"
#include "screens/shop/offers/SpecialOfferBody.h"
#include "ui/widgets/UIButton.h"

using Shared::Messages::Entities::Templates::SpecialOfferItemTemplate;

namespace UISystem {

void SpecialOfferInfoPopupController::OnWindowDidShow() { CloseWith({LocalView()->_btnCloseCross}); }

void SpecialOfferInfoPopupController::Setup(const SpecialOfferItemTemplate& itemTemplate)
{
    SpecialOfferInfoPopupView* view = LocalView();
    if (!view)
        return;
    // The bundle gives the cards, while silver and gold are separate amounts of the template, so
    // they are added before the holder gets the contents.
    ChestContents contents = CardsOfBundle(itemTemplate, _services.TemplateHolder());
    contents.Silver = itemTemplate.Silver;
    contents.Gold = itemTemplate.Gold;
    view->_objRewardHolder->Setup(contents, /*showCountLabel=*/true, _services);
    view->_objRewardHolder->ShowAllActiveItemCards();
}

void OneTimeSpecialOfferCloseController::OnWindowDidShow()
{
    _subscriptions.Add(LocalView()->_btnBackToPurchase->Command().OnClick,
                       [this](UIButton&) { OnBackToPurchase.Raise(); });
    _subscriptions.Add(LocalView()->_btnClose->Command().OnClick, [this](UIButton&) { OnClose.Raise(); });
}

} // namespace UISystem
