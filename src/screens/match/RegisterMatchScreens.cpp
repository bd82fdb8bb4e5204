/*
 * Adds the behaviour classes of the match's screens to the registry in groups: the screen itself,
 * score labels, monitors, emoji chat, and ball choice with effects. A behaviour that is new to
 * these templates has to join one of the lists.
 */
#include "screens/match/RegisterMatchScreens.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/picture/Material.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/match/InGameController.h"
#include "screens/match/hud/FrameMonitorLabels.h"
#include "screens/match/unused/TutorialFameIngame.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButtonLinkedObjects.h"
#include "ui/windows/EffectView.h"
#include "ui/windows/Touchable.h"

using namespace UISystem;

void RegisterMatchScreens(Engine::BehaviourRegistry& classes)
{
    // The view also refers to types that are not added here, such as `SlingshotModule` and
    // `UIButton`.
    classes.Add<InGameView, InGameAnimator, OpponentTurnController, TurnNotifier, TutorialFameIngame>();
    classes.Add<FrameMonitorExtraScoreAnimatedLabel, FrameMonitorFrameScoreLabel, FrameMonitorThrowScoreAnimatedLabel,
                FrameMonitorTotalScoreLabel>();
    classes.Add<FrameMonitorAnimator, FrameMonitorScreen, FrameMonitorSlot, PinMonitorScreen, PlayerMonitorScreen,
                PlayerMonitorSlot, PlayerMonitorExtraEffectHolder>();
    // The bot's side of the chat is a plain object and no behaviour, so it is not in this list.
    classes.Add<InGameEmojiChatBubble, InGameEmojiChatButton, InGameEmojiChatOutput, InGameEmojiChatPanel,
                InGameEmojiChatPlayerInput>();
    classes.Add<BallButton, BallDescriptionPanel, BallSelectMenu, ExtraEffectFXHolder, FamePointFXHolder,
                GameResultFXHolder>();
}
