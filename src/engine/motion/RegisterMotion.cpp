/*
 * Makes the motion behaviours and their assets known to the registry, in two calls as behaviours
 * and assets are added separately.
 */
#include "engine/motion/RegisterMotion.h"

#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/TweenAnimation.h"
#include "engine/scene/BehaviourRegistry.h"

namespace Engine {

void RegisterMotion(BehaviourRegistry& classes)
{
    classes.Add<Animator, ClipPlayer, ParticleSystem, TweenAnimation>();
    classes.AddAssets<AnimationClip, AnimatorController>();
}

} // namespace Engine
