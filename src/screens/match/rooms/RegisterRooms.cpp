#include "screens/match/rooms/RegisterRooms.h"

#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Label.h"
#include "screens/match/MatchLoadingController.h"
#include "ui/widgets/UIProgressBarView.h"

using namespace UISystem;

void RegisterRooms(Engine::BehaviourRegistry& classes) { classes.Add<MatchLoadingView>(); }
