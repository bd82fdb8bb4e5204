/*
 * Collects the behaviour classes of the whole client in one registry by calling the register
 * function of each area in turn. It keeps no state of its own: the caller's registry is passed
 * through by reference and filled.
 */
#include "app/RegisterClient.h"

#include "core/services/SceneRootHolder.h"
#include "devtools/RegisterDevtools.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Rectangle.h"
#include "integrations/RegisterIntegrations.h"
#include "lane/RegisterMatchScene.h"
#include "match/RegisterMatch.h"
#include "screens/arsenal/RegisterArsenal.h"
#include "screens/arsenal/chests/RegisterChests.h"
#include "screens/events/RegisterEvents.h"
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
#include "ui/widgets/UIButton.h"

namespace Client::CoreLoop {

// Has to run before a scene that names one of these behaviours is loaded. A new class normally
// joins the function of its area, and only a new area needs another include and call here.
void RegisterClient(Engine::BehaviourRegistry& classes)
{
    RegisterIntegrations(classes);
    RegisterSystemScreens(classes);
    RegisterProfile(classes);
    RegisterShop(classes);
    RegisterUiKit(classes);
    RegisterArsenal(classes);
    RegisterChests(classes);
    RegisterProgress(classes);
    RegisterMatchScene(classes);
    RegisterFamePoints(classes);
    RegisterMatchResult(classes);
    RegisterRooms(classes);
    RegisterMatchScreens(classes);
    RegisterMatch(classes);
    RegisterEvents(classes);
    RegisterTutorialGuide(classes);
    RegisterMetaScreens(classes);
    RegisterDevtools(classes);
    // This class is added directly, not through a function of an area.
    classes.Add<SceneRootHolder>();
}

} // namespace Client::CoreLoop
