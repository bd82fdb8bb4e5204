#include "app/GameClasses.h"

#include "app/RegisterClient.h"
#include "core/data/RegisterGameData.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/physics/RegisterPhysics.h"
#include "engine/ui/RegisterUi.h"
#include "engine/view/RegisterView.h"
#include "foundation/RegisterFoundation.h"
#include "foundation/view/RegisterFoundationView.h"

void RegisterGameClasses(Engine::BehaviourRegistry& classes)
{
    Engine::RegisterMotion(classes);
    Engine::RegisterPhysics(classes);
    Engine::RegisterUi(classes);
    Engine::RegisterView(classes);
    RegisterFoundation(classes);
    RegisterFoundationView(classes);
    RegisterGameData(classes);
    Client::CoreLoop::RegisterClient(classes);
}
