#include "screens/match/result/RegisterMatchResult.h"

#include "engine/motion/Animator.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/GraphicEffect.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "foundation/scene/SceneBehaviours.h"
#include "screens/match/result/MatchResultFlowController.h"
#include "screens/match/result/PostGameView.h"
#include "ui/widgets/LabelWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIProgressBarView.h"

void RegisterMatchResult(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    classes.Add<PostGameScore, PostGameUserPic, PostGameView, MatchResultFlowView>();
}
