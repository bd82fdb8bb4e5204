#include "tutorial/guide/RegisterTutorialGuide.h"

#include "engine/scene/BehaviourRegistry.h"
#include "tutorial/guide/ComixUI.h"
#include "tutorial/guide/ContextTutorialController.h"
#include "tutorial/guide/InGameTutorialController.h"
#include "tutorial/guide/MetaTutorialWindowController.h"
#include "tutorial/guide/TutorialDelayedTapToContinue.h"

void RegisterTutorialGuide(Engine::BehaviourRegistry& classes)
{
    using namespace Tutorial;
    using namespace UISystem;
    classes.Add<ComixIntro, ComixPages, ComixUI, TutorialDelayedTapToContinue, TutorialRectBlocker, TutorialRectMask,
                TutorialSpinLine>();
    classes.Add<ContextTutorialView, InGameTutorialView, MetaTutorialWindowView>();
}
