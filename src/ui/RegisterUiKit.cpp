#include "ui/RegisterUiKit.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Font.h"
#include "engine/ui/Label.h"
#include "engine/ui/Material.h"
#include "engine/view/Renderer.h"
#include "ui/widgets/UIButtonAnimator.h"
#include "ui/widgets/UIButtonLinkedObjects.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/CanvasHelper.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/InfoPopup.h"
#include "ui/windows/ServiceWindows.h"
#include "ui/windows/TextMeshLinkHandler.h"
#include "ui/windows/Touchable.h"
#include "ui/windows/TransferUi.h"
#include "ui/windows/UIDataCollector.h"
#include "ui/windows/UILabelMaterials.h"
#include "ui/windows/UIRootPanel.h"
#include "ui/windows/UIWindowAnimator.h"

using namespace UISystem;

void RegisterUiKit(Engine::BehaviourRegistry& classes)
{
    classes.Add<CanvasHelper, EffectView, Touchable, TransferUi, UIRootPanel, UIWindowAnimator>();
    classes.Add<TextMeshLinkHandler, TransparentBlockerWindowView, UILabelMaterialLocalize, WaitingWindowView>();
    classes.Add<UIButton, UIButtonAnimator, UIButtonLinkedObject, UIButtonStyledLinkedObject, UIProgressBarView,
                UITabHolder>();
    classes.Add<BaseAlertButtons, InfoPopupView>();
    classes.AddAssets<UIButtonStyle, UIDataCollector, UILabelMaterials>();
}
