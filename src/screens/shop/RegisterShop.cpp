/*
 * Adds the view, card and cell classes of the store, its offers and its popups to the registry, so
 * that data files can name them.
 */
#include "screens/shop/RegisterShop.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Box.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/arsenal/chests/ChestOpenCards.h"
#include "screens/shop/AdCinemaWindow.h"
#include "screens/shop/BuySilverPopup.h"
#include "screens/shop/DonateDailyRulesWindow.h"
#include "screens/shop/RealMoneyPopups.h"
#include "screens/shop/TutorialAdOfferController.h"
#include "screens/shop/offers/SpecialOfferBody.h"
#include "screens/shop/offers/SpecialOfferController.h"
#include "screens/shop/offers/SpecialOfferERCard.h"
#include "screens/shop/offers/SpecialOfferMMBtn.h"
#include "screens/shop/offers/SpecialOfferPopups.h"
#include "screens/shop/store/ShopCardOfferCell.h"
#include "screens/shop/store/ShopCell.h"
#include "screens/shop/store/ShopConsumablesCell.h"
#include "screens/shop/store/ShopDonateDailyCell.h"
#include "screens/shop/store/ShopSpecialOfferCell.h"
#include "screens/shop/store/StoreMenuController.h"
#include "screens/system/RoomConsumables.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/scroll/UISwipedPage.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"

void RegisterShop(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    // These lists hold what data files describe, not the controllers, which are built in code with
    // their services. A new view or cell of these screens has to be added here before a data file
    // can use it.
    classes.Add<StoreMenuView, ShopAdCard, ShopAdFreeCell, ShopCardOfferCell, ShopCell, ShopConsumablesCell,
                ShopDonateDailyCell, ShopItemConsumableCell, ShopOfferCard, ShopSpecialOfferCell>();
    classes.Add<ShopItemCell, ShopItemCellWithBuy>();
    classes.Add<OneTimeSpecialOfferCloseView, SpecialOfferBody, SpecialOfferERCard, SpecialOfferInfoPopupView,
                SpecialOfferMMBtn, SpecialOfferView, TutorialAdOfferView>();
    // The slot needs an entry of its own beside the window, whose view refers to its slots by that
    // class.
    classes.Add<AdCinemaSlot, AdCinemaWindowView>();
    // RealMoneyPopupView itself is not listed. The three views derived from it are, each as a type
    // of its own, although they add no fields.
    classes.Add<BuyGoldPopupView, BuySilverPopupView, DonateDailyRulesWindowView, RemoveAdsPopupView,
                SeasonPassBuyPopupView>();
}
