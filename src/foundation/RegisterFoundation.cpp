#include "foundation/RegisterFoundation.h"

#include "engine/scene/BehaviourRegistry.h"
#include "foundation/sound/SoundBehaviour.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/sound/SoundsData.h"

void RegisterFoundation(Engine::BehaviourRegistry& classes)
{
    classes.Add<SoundBehaviour, SoundManager>();
    classes.AddAssets<SoundsData>();
}
