#include "ui/RegisterUiKit.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/picture/Material.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Font.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/Renderer.h"
#include "foundation/sound/SoundBehaviour.h"
#include "ui/scroll/UIDynamicGridView.h"
#include "ui/scroll/UISwipedPage.h"
#include "ui/unused/SceneBehaviours.h"
#include "ui/unused/SmallWidgets.h"
#include "ui/widgets/ItemFlow.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/PressedLip.h"
#include "ui/widgets/SmallWidgets.h"
#include "ui/widgets/TooltipButton.h"
#include "ui/widgets/TooltipWindow.h"
#include "ui/widgets/UIButtonAnimator.h"
#include "ui/widgets/UIButtonLinkedObjects.h"
#include "ui/widgets/UIParticles.h"
#include "ui/widgets/UIProgressBarView.h"
#include "ui/windows/CanvasHelper.h"
#include "ui/windows/DesignWidth.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/InfoPopup.h"
#include "ui/windows/RewardPopup.h"
#include "ui/windows/ServiceWindows.h"
#include "ui/windows/TextMeshLinkHandler.h"
#include "ui/windows/Touchable.h"
#include "ui/windows/TransferUi.h"
#include "ui/windows/UIDataCollector.h"
#include "ui/windows/UILabelMaterials.h"
#include "ui/windows/UIRootPanel.h"
#include "ui/windows/UIWindowAnimator.h"
#include "ui/windows/WindowMotion.h"

using namespace UISystem;

void RegisterUiKit(Engine::BehaviourRegistry& classes)
{
    classes.Add<CanvasHelper, DesignWidth, EffectView, Touchable, TransferUi, UIPageAnimator, UIRootPanel,
                UIWindowAnimator>();
    classes.Add<TextMeshLinkHandler, TransparentBlockerWindowView, UILabelMaterialLocalize, WaitingWindowView>();
    classes.Add<PressedLip, UIButton, UIButtonAnimator, UIButtonLinkedObject, UIButtonStyledLinkedObject, UIParticles,
                UIProgressBarView, UITabHolder>();
    classes.Add<BaseAlertButtons, InfoPopupView, RewardPopupView>();
    classes.Add<CoinFlow, ItemFlowView, TooltipButton, TooltipPosition, TooltipView, UIInfoBubble>();
    classes.Add<AvatarFitter, DelayedLayoutRebuild, HSVApplier, PatternBackScroll, PlayerNickname,
                PressHandFollowHelper, SlingshotMaxLoftLabel, TextTyping, UIHsvModifierUpdated, UIImageAnimation,
                UIShinyTransparent, VibrationButton, VisualTimer>();
    classes.Add<BallLockRotation, CameraDepthTexture, CameraLookAt, FollowMouse, LookAtMouse, RandIdle, Rotate,
                RotateToMouse, SceneAmbientLightPower, SplashText, SplashTextVariation>();
    classes.Add<UIDragAreaView, UIDynamicGridView, UIDynamicScrollView, UIScrollView, UIScrollViewCell, UISwipedPage>();
    classes.AddAssets<ChineseInputValidator, UIButtonStyle, UIDataCollector, UILabelMaterials>();
}
