#include "tutorial/guide/RegisterTutorialGuide.h"

#include "engine/scene/BehaviourRegistry.h"
#include "tutorial/guide/InGameTutorialController.h"

void RegisterTutorialGuide(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    classes.Add<InGameTutorialView>();
}
