/*
 * Makes the panel's module and the four parts that it drives known to the registry in one call; a
 * further part that templates should hold has to join this list.
 */
#include "screens/match/famepoints/RegisterFamePoints.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/scene/BehaviourRegistry.h"
#include "engine/ui/Label.h"
#include "foundation/sound/SoundBehaviour.h"
#include "screens/match/famepoints/GameplayFamePointModule.h"
#include "ui/widgets/UIProgressBarView.h"

void RegisterFamePoints(Engine::BehaviourRegistry& classes)
{
    using namespace UISystem;
    classes.Add<GameplayFamePointBar, GameplayFamePointCounter, GameplayFamePointModule, GameplayFamePointResult,
                GameplayFamePointSource>();
}
