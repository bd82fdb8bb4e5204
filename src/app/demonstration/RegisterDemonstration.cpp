/*
 * Adds the mirror and the throw to the registry, so that the scene can name them.
 */
#include "app/demonstration/RegisterDemonstration.h"

#include "app/demonstration/FloorMirror.h"
#include "app/demonstration/ThrowDemonstration.h"
#include "engine/scene/BehaviourRegistry.h"

void RegisterDemonstration(Engine::BehaviourRegistry& classes) { classes.Add<FloorMirror, ThrowDemonstration>(); }
