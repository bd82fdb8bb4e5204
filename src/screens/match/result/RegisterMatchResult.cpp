#include "screens/match/result/RegisterMatchResult.h"

#include "engine/motion/Animator.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/view/VideoPlayer.h"
#include "foundation/scene/SceneBehaviours.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/match/chat/InGameEmojiChatOutput.h"
#include "screens/match/chat/InGameEmojiChatPlayerInput.h"
#include "screens/match/result/MatchResultFlowController.h"
#include "screens/match/result/PostGameAnimationHelper.h"
#include "screens/match/result/PostGameSilverMultiplier.h"
#include "screens/match/result/PostGameView.h"
#include "screens/system/SponsorFrame.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"

void RegisterMatchResult(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    classes.Add<PostGameAnimationHelper, PostGameMultiplierHolder, PostGameScore, PostGameSilverMultiplier,
                PostGameUserPic, PostGameView, MatchResultFlowView>();
}
