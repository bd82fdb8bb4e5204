#pragma once

#include "app/CoreLoopStateMachine.h"

namespace Gameplay {
class ObjectHolder;
}

namespace Client::CoreLoop {

/// Gives the objects of the match's scene, with those that the room adds to them.
Gameplay::ObjectHolder& FindObjectHolder(const CoreServices& context);

/// Unloads the room's lane and the match's scene.
void UnloadMatchScenes(const CoreServices& context);

} // namespace Client::CoreLoop
