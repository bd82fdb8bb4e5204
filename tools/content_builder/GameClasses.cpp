#include "tools/content_builder/GameClasses.h"

#include "engine/motion/RegisterMotion.h"
#include "engine/physics/RegisterPhysics.h"
#include "foundation/RegisterFoundation.h"

void RegisterGameClasses(Engine::BehaviourRegistry& classes)
{
    Engine::RegisterMotion(classes);
    Engine::RegisterPhysics(classes);
    RegisterFoundation(classes);
}
