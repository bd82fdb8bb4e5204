#include "app/GameClasses.h"

#include "core/data/RegisterGameData.h"
#include "core/services/SceneRootHolder.h"
#include "devtools/RegisterDevtools.h"
#include "engine/motion/RegisterMotion.h"
#include "engine/physics/RegisterPhysics.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/RegisterUi.h"
#include "engine/view/RegisterView.h"
#include "foundation/RegisterFoundation.h"
#include "foundation/view/RegisterFoundationView.h"
#include "integrations/RegisterIntegrations.h"
#include "lane/RegisterMatchScene.h"
#include "match/RegisterMatch.h"
#include "screens/arsenal/RegisterArsenal.h"
#include "screens/arsenal/chests/RegisterChests.h"
#include "screens/events/RegisterEvents.h"
#include "screens/events/towers/RegisterTowers.h"
#include "screens/match/RegisterMatchScreens.h"
#include "screens/match/famepoints/RegisterFamePoints.h"
#include "screens/match/result/RegisterMatchResult.h"
#include "screens/match/rooms/RegisterRooms.h"
#include "screens/menu/RegisterMetaScreens.h"
#include "screens/profile/RegisterProfile.h"
#include "screens/progress/RegisterProgress.h"
#include "screens/shop/RegisterShop.h"
#include "screens/system/RegisterSystemScreens.h"
#include "tutorial/RegisterTutorialGuide.h"
#include "ui/RegisterUiKit.h"

void RegisterGameClasses(Engine::BehaviourRegistry& classes)
{
    Engine::RegisterMotion(classes);
    Engine::RegisterPhysics(classes);
    Engine::RegisterUi(classes);
    Engine::RegisterView(classes);
    RegisterFoundation(classes);
    RegisterFoundationView(classes);
    RegisterGameData(classes);
    classes.Add<SceneRootHolder>();
    Client::RegisterIntegrations(classes);
    RegisterUiKit(classes);
    RegisterMatchScene(classes);
    RegisterSystemScreens(classes);
    RegisterArsenal(classes);
    RegisterChests(classes);
    RegisterShop(classes);
    RegisterProfile(classes);
    RegisterProgress(classes);
    RegisterFamePoints(classes);
    RegisterMatchScreens(classes);
    RegisterRooms(classes);
    RegisterMatchResult(classes);
    RegisterEvents(classes);
    RegisterTowers(classes);
    RegisterMetaScreens(classes);
    RegisterMatch(classes);
    RegisterTutorialGuide(classes);
    Client::RegisterDevtools(classes);
}
