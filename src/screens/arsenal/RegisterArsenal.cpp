#include "screens/arsenal/RegisterArsenal.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Camera.h"
#include "engine/view/SpriteRenderer.h"
#include "physics/scene/BallVisualBehaviour.h"
#include "screens/arsenal/ArsenalCells.h"
#include "screens/arsenal/BallPreview.h"
#include "screens/arsenal/ItemCardBallRotator.h"
#include "screens/arsenal/ItemCardView.h"
#include "ui/scroll/UIDragAreaView.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"

void RegisterArsenal(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    classes.Add<ArsenalBallPreviewSpawner, BallPreviewPicture, UIBallPreviewHolder>();
    classes.Add<ItemCardBallRotator, ItemCardLevelBlock, ItemCardStatBlock, ItemCardView>();
    classes.Add<ArsenalBallPresetCell, ArsenalEquipPresetCell, ArsenalItemLineCell, ArsenalSectionTitleCell>();
}
