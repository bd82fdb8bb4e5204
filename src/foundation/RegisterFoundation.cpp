#include "foundation/RegisterFoundation.h"

#include "engine/scene/BehaviourRegistry.h"
#include "foundation/scene/CollisionHandler.h"
#include "foundation/scene/NotifyAnimationChanged.h"
#include "foundation/scene/SceneBehaviours.h"
#include "foundation/sound/SoundBehaviour.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/sound/SoundsData.h"

void RegisterFoundation(Engine::BehaviourRegistry& classes)
{
    classes.Add<CollisionHandler, GameObjectDefender, GameObjectStateNotifier, GetStateInfo, I2Helper,
                NotifyAnimationChanged, SoundBehaviour, SoundManager, TestCompression>();
    classes.AddAssets<SoundsData>();
}
