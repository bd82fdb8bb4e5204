/*
 * Lists the tutorial's scene behaviours and window views for the registry.
 */
#include "tutorial/RegisterTutorialGuide.h"

#include "engine/scene/BehaviourRegistry.h"
#include "tutorial/ComixUI.h"
#include "tutorial/ContextTutorialController.h"
#include "tutorial/InGameTutorialController.h"
#include "tutorial/MetaTutorialWindowController.h"
#include "tutorial/TutorialDelayedTapToContinue.h"

void RegisterTutorialGuide(Engine::BehaviourRegistry& classes)
{
    using namespace Tutorial;
    using namespace UISystem;
    classes.Add<ComixIntro, ComixPages, ComixUI, TutorialDelayedTapToContinue, TutorialRectBlocker, TutorialRectMask,
                TutorialSpinLine>();
    // The views are added and not their controllers, since it is the views that declare the fields
    // to be filled from data.
    classes.Add<ContextTutorialView, InGameTutorialView, MetaTutorialWindowView>();
}
