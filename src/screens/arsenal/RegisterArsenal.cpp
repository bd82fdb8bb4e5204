#include "screens/arsenal/RegisterArsenal.h"

#include "engine/motion/TweenAnimation.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/view/Camera.h"
#include "engine/view/SpriteRenderer.h"
#include "lane/scene/BallVisualBehaviour.h"
#include "screens/arsenal/ArsenalBallEquipController.h"
#include "screens/arsenal/ArsenalCells.h"
#include "screens/arsenal/ArsenalItemController.h"
#include "screens/arsenal/ArsenalItemStats.h"
#include "screens/arsenal/ArsenalMenuController.h"
#include "screens/arsenal/ArsenalPlayerStats.h"
#include "screens/arsenal/ArsenalScrollHolder.h"
#include "screens/arsenal/ArsenalScrollTabMover.h"
#include "screens/arsenal/BallPreview.h"
#include "screens/arsenal/ItemCardBallRotator.h"
#include "screens/arsenal/ItemCardView.h"
#include "screens/arsenal/ShopItemCell.h"
#include "screens/arsenal/buy/ChestStats.h"
#include "screens/arsenal/buy/ConsumableWindows.h"
#include "screens/arsenal/buy/ShopBuyWindow.h"
#include "screens/system/UniversalBuyButton.h"
#include "ui/scroll/UIDynamicScrollView.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"

void RegisterArsenal(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    classes.Add<ArsenalBallPreviewSpawner, BallPreviewPicture, UIBallPreviewHolder>();
    classes.Add<ItemCardBallRotator, ItemCardLevelBlock, ItemCardStatBlock, ItemCardView>();
    classes.Add<ArsenalBallEquipView, ArsenalItemView, ArsenalMenuView>();
    classes.Add<ArsenalItemInfoStat, ArsenalItemStatHolder, ArsenalPlayerStats, ArsenalStat>();
    classes.Add<ArsenalScrollHolder, ArsenalScrollTabMover>();
    classes.Add<ChestStats, ConsumableBuyWindowView, ConsumableInfoWindowView, ConsumableShopBuyWindowView,
                ShopBuyWindowView>();
    classes.Add<ArsenalBallPresetCell, ArsenalEquipPresetCell, ArsenalItemLineCell, ArsenalSectionTitleCell>();
}
