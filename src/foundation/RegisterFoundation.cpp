/*
 * Hands the registry one fixed list of behaviours and, in a separate call, the one asset type, and
 * keeps no state of its own. A class that is left out of these lists isn't registered here, even
 * if its header is included.
 */
#include "foundation/RegisterFoundation.h"

#include "engine/scene/BehaviourRegistry.h"
#include "foundation/scene/NotifyAnimationChanged.h"
#include "foundation/scene/SceneBehaviours.h"
#include "foundation/sound/SoundBehaviour.h"
#include "foundation/sound/SoundManager.h"
#include "foundation/sound/SoundsData.h"
#include "foundation/unused/CollisionHandler.h"
#include "foundation/unused/SceneBehaviours.h"

void RegisterFoundation(Engine::BehaviourRegistry& classes)
{
    classes.Add<CollisionHandler, GameObjectStateNotifier, NotifyAnimationChanged, SoundBehaviour, SoundManager,
                TestCompression, Toolbox::MiscTools::GameObjectDefender, Toolbox::MiscTools::GetStateInfo,
                Toolbox::MiscTools::I2Helper, Utilities::ParticleSystemDisabler>();
    classes.AddAssets<SoundsData>();
}
