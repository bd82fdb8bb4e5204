#include "screens/shop/RegisterShop.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/shop/BuySilverPopup.h"
#include "screens/shop/DonateDailyRulesWindow.h"
#include "screens/shop/RealMoneyPopups.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"

void RegisterShop(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    classes.Add<BuyGoldPopupView, BuySilverPopupView, DonateDailyRulesWindowView, RemoveAdsPopupView,
                SeasonPassBuyPopupView>();
    classes.Add<ShopItemCell, ShopItemCellWithBuy>();
}
